import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { Cancellation } from '../../../services/account/cancellation';
import { CommonService } from '../../../services/common.service';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { TickBoxComponent } from '../../../ui/tick-box/tick-box.component';
import { WelcomeComponent } from '../../../ui/welcome/welcome.component';

/** The first step to a cancelled account: the conditions, the agreement, and the checks of both. */
@Component({
  selector: 'page-application-cancellation',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, TickBoxComponent, WelcomeComponent],
  templateUrl: './application-cancellation.page.html',
  styleUrl: './cancellation.scss',
  host: { lang: 'zh-CN' },
})
export class ApplicationCancellationPage extends BaseComponent {
  private readonly cancellation = inject(Cancellation);
  private readonly commonService = inject(CommonService);

  protected readonly isChecked = signal(false);
  protected readonly checking = new Busy();

  constructor() {
    super();
    this.subscribe('applicationCancellation', () => void this.closePage());
  }

  protected async application(): Promise<void> {
    if (!this.isChecked()) return this.commonService.showToast('请您先阅读并同意《重要提醒》');
    await this.checking.run(async () => {
      const isPossible = await this.cancellation.isPossible();
      if (isPossible === undefined || !this.isOnTop) return;
      await this.pages.push(isPossible ? 'AuthenticationPage' : 'ApplicationFailPage');
    });
  }
}
