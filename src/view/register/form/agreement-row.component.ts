import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  type OnDestroy,
  type OnInit,
  inject,
  input,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageStack } from '../../../core/navigation/page-stack';
import { CommonService } from '../../../services/common.service';
import { UsagePolicy } from '../../../services/session/usage-policy';
import { StorageService } from '../../../services/storage.service';
import { TickBoxComponent } from '../../../ui/tick-box/tick-box.component';
import type { AgreementForm } from '../user-agreement/user-agreement.page';
import type { RegistrationForm } from './registration-form';

/** The tick under a form by which the user accepts the terms. They have to be opened from that form first. */
@Component({
  selector: 'app-agreement-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NgTemplateOutlet, TickBoxComponent, TranslatePipe],
  templateUrl: './agreement-row.component.html',
  styleUrl: './agreement-row.component.scss',
})
export class AgreementRowComponent implements OnInit, OnDestroy {
  readonly form = input.required<RegistrationForm>();
  readonly pageName = input.required<AgreementForm>();
  private readonly pages = inject(PageStack);
  private readonly commonService = inject(CommonService);
  private readonly storageService = inject(StorageService);
  private readonly usagePolicy = inject(UsagePolicy);

  ngOnInit(): void {
    // The form below this one, or one of an earlier run, may have left the mark.
    this.storageService.remove('agreement');
    void this.getPolicies();
  }

  ngOnDestroy(): void {
    this.storageService.remove('agreement');
  }

  protected checkValue(): void {
    if (this.storageService.get('agreement') === '1') this.form().isChecked.update((isChecked) => !isChecked);
    else this.commonService.showToast('请先阅读软件使用条款');
  }

  protected userAgreement(): void {
    void this.pages.push('UserAgreementPage', { pageName: this.pageName() });
  }

  private async getPolicies(): Promise<void> {
    const reply = await this.usagePolicy.refresh().catch(() => undefined);
    if (!reply) return;
    this.form().policyVersion.set(this.usagePolicy.version);
    if (reply.code !== '200' && reply.code !== '201') this.commonService.showToast(reply.message);
  }
}
