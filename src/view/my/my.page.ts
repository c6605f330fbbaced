import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { StaticVariable } from '../../core/static-variable';
import { LogOut } from '../../services/session/log-out';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { PlannedNoticeComponent } from '../../ui/planned-notice/planned-notice.component';

/** The user's own place. */
@Component({
  selector: 'page-my',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PlannedNoticeComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'TAB.MY' | translate" [hasBack]="false" />
    <main>
      <app-planned-notice subject="ACCOUNT">
        <button type="button" id="exitBtn" class="button second" (click)="outConfirm()">
          {{ (isShowModel ? 'HOME.EXIT_TRY' : 'SETTING.BUTTON.LOGOUT') | translate }}
        </button></app-planned-notice
      >
    </main>
  `,
})
export class MyPage extends BaseComponent {
  protected readonly isShowModel = StaticVariable.isShowModel;
  private readonly logOut = inject(LogOut);

  protected async outConfirm(): Promise<void> {
    if (await this.showConfirm('是否退出登录？')) await this.logOut.exit();
  }
}
