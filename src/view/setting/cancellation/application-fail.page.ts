import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { WelcomeComponent } from '../../../ui/welcome/welcome.component';

/** Says that the account cannot be cancelled now. It names both reasons, whichever holds. */
@Component({
  selector: 'page-application-fail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent, WelcomeComponent],
  template: `
    <app-page-header [asksFirst]="true" (back)="back()" />
    <main>
      <app-welcome heading="注销无法完成！">
        <p class="lead">由于以下原因，暂时无法注销账号</p>
        <div class="card rows">
          <p class="row">
            <span class="name">1、当前账号存在安全风险，无法注销<small>一个月内修改ID</small></span>
          </p>
          <button type="button" class="row" (click)="pages.push('MyReservePage')">
            <span class="name">2 当前有未完成的订单</span>
            <app-picture name="icon_next" />
          </button>
        </div>
      </app-welcome>
    </main>
  `,
  styleUrl: './cancellation.scss',
  host: { lang: 'zh-CN' },
})
export class ApplicationFailPage extends BaseComponent {
  constructor() {
    super();
    this.subscribe('applicationFail', () => this.back());
    // A swipe leads where the arrow does.
    void this.pages.removeBelow('ApplicationFailPage');
  }

  protected back(): void {
    void this.pages.popToRoot();
  }
}
