/*
 * Shows the title and index of a report and offers three places to send its link to. The report
 * page supplies title, index and month, while the user's id and name are read from storage once,
 * when the dialog is made. A tap joins these into a link and hands it to Sharing with a
 * description. How that ended goes to the log alone.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import cameraIris from '@mdi/svg/svg/camera-iris.svg' with { loader: 'text' };
import sinaWeibo from '@mdi/svg/svg/sina-weibo.svg' with { loader: 'text' };
import wechat from '@mdi/svg/svg/wechat.svg' with { loader: 'text' };
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Logger } from '../../../platform/logger';
import { type ShareTarget, Sharing } from '../../../platform/other-apps/sharing';
import { CommonService } from '../../../services/common.service';
import { shareLink } from '../../../services/energy/share-link';
import { UrlService } from '../../../services/requests/url.service';
import { StoredLogins } from '../../../services/session/stored-logins';
import { StorageService } from '../../../services/storage.service';
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';
import { IndexRingComponent } from './index-ring.component';

// Registered on import, under the names that the targets below use; a name has to be changed in
// both places.
addPictures({ wx_logo: wechat, weibo_logo: sinaWeibo, wx_pengyouquan: cameraIris });

const TARGETS: { target: ShareTarget; label: string; picture: string }[] = [
  { target: 'chat', label: 'ENERGY_REPORT.WEIXIN', picture: 'wx_logo' },
  { target: 'weibo', label: 'ENERGY_REPORT.WEIBO', picture: 'weibo_logo' },
  { target: 'timeline', label: 'ENERGY_REPORT.PENGYOUQUAN', picture: 'wx_pengyouquan' },
];

/** Sends the link to a monthly report to other apps. It stays open for the next one, and tells no outcome. */
@Component({
  selector: 'page-share',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IndexRingComponent, PictureComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="icon-button"
      [attr.aria-label]="'NAMES.CLOSE' | translate"
      (click)="closePage()"
    >
      <app-picture name="icon_close" />
    </button>
    <section>
      <h2>{{ title() }}</h2>
      <p>{{ 'ENERGY_REPORT.REMARK_7' | translate }}</p>
      <app-index-ring [index]="wholeIndex()" />
    </section>
    <p>{{ 'ENERGY_REPORT.REMARK_8' | translate }}</p>
    <div class="targets">
      @for (one of targets; track one) {
        <button type="button" (click)="share(one.target)">
          <app-picture [name]="one.picture" />
          {{ one.label | translate }}
        </button>
      }
    </div>
  `,
  styleUrl: './share.page.scss',
})
export class SharePage extends BaseComponent {
  readonly title = input('');
  readonly energyIndex = input(0);
  /** "1" to "12". */
  readonly month = input('');

  private readonly sharing = inject(Sharing);
  private readonly logger = inject(Logger);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly storage = inject(StorageService);
  /**
   * The name is the user's own, else the mobile number of the stored login, else empty; an empty
   * user name also falls through. This has to stay in a field initialiser, because inject works
   * only while the component is being made, and below the storage field, because fields are set in
   * order.
   */
  private readonly user = {
    userId: this.storage.get('userId') ?? '',
    nickName: this.storage.get('userinfo')?.userName || inject(StoredLogins).read()?.mobileNum || '',
  };

  protected readonly targets = TARGETS;
  /**
   * The ring and the link use this same number: 12.4 becomes 12 and 12.5 becomes 13.
   */
  protected readonly wholeIndex = computed(() => Math.round(this.energyIndex()));

  protected async share(target: ShareTarget): Promise<void> {
    const shareUrl = this.urlService.getShareUrl();
    // Only the demonstration has no such address.
    if (!shareUrl) return this.commonService.showToast(this.text('ENERGY_REPORT.SHARE_ERR1'));
    // The link is built inside the try as well, so a failure there is logged like a failed share
    // and the tap never ends in an unhandled rejection.
    try {
      await this.sharing.share(target, {
        url: shareLink(shareUrl, { ...this.user, month: this.month(), energyIndex: this.wholeIndex() }),
        description: this.text('ENERGY_REPORT.MY_REPORT'),
        messageExt: 'NB-IOT节能报告测试',
      });
      this.logger.info('分享成功');
    } catch (error) {
      this.logger.warn('分享失败', error);
    }
  }
}
