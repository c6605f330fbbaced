import { ChangeDetectionStrategy, Component, type OnInit, inject, input, signal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { StorageService } from '../../../services/storage.service';
import { UsagePolicy } from '../../../services/session/usage-policy';
import { MarkupComponent } from '../../../core/markup/markup.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PictureComponent } from '../../../core/picture/picture.component';

/** The forms that may be sent only after the terms were opened from them. */
export type AgreementForm = 'register' | 'WeixinValidatePhonePage';

/** The terms of use. */
@Component({
  selector: 'page-user-agreement',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonSpinner, MarkupComponent, NotLoadedComponent, PictureComponent, TranslatePipe],
  templateUrl: './user-agreement.page.html',
  styleUrl: './user-agreement.page.scss',
})
export class UserAgreementPage extends BaseComponent implements OnInit {
  /** The form that the terms were opened from, if any. */
  readonly pageName = input<AgreementForm>();
  private readonly storageService = inject(StorageService);
  private readonly usagePolicy = inject(UsagePolicy);

  protected readonly content = signal<string | undefined>(undefined);
  protected readonly isLoading = signal(true);

  ngOnInit(): void {
    void this.getPolicies();
    if (this.pageName()) this.storageService.set('agreement', '1');
  }

  protected back(): void {
    void this.closePage();
  }

  protected readonly getPolicies = async (): Promise<void> => {
    this.isLoading.set(true);
    try {
      const { code } = await this.usagePolicy.refresh();
      if (code !== '200' && code !== '201') return await this.closePage();
      this.content.set(this.usagePolicy.stored?.content);
    } catch {
      // The user has been told.
    } finally {
      this.isLoading.set(false);
    }
  };
}
