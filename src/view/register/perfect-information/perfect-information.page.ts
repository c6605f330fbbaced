import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import account from '@mdi/svg/svg/account.svg' with { loader: 'text' };
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { PageOverlays } from '../../../core/overlays/page-overlays';
import { UserRecord } from '../../../services/account/user-record';
import { CommonService } from '../../../services/common.service';
import { HttpService } from '../../../services/requests/http.service';
import { UrlService } from '../../../services/requests/url.service';
import { isNickname } from '../../../services/session/rules';
import { Session } from '../../../services/session/session';
import { StorageService } from '../../../services/storage.service';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';

addPictures({ head: account });

/** Asks new users for the name that after-sales service calls them by, and for how they want to appear. */
@Component({
  selector: 'page-perfect-information',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldComponent, PageHeaderComponent, PictureComponent, TranslatePipe],
  templateUrl: './perfect-information.page.html',
  styleUrl: './perfect-information.page.scss',
})
export class PerfectInformationPage extends BaseComponent {
  private readonly overlays = inject(PageOverlays);
  private readonly storageService = inject(StorageService);
  private readonly session = inject(Session);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly userRecord = inject(UserRecord);
  private readonly userId = this.session.user?.userId;

  protected readonly headImg = signal<string | null>(null);
  protected readonly realName = signal('');
  protected readonly userName = signal('');
  protected readonly sex = signal<'1' | '2'>('1');
  protected readonly wrongName = signal('');
  protected readonly isSaving = signal(false);

  constructor() {
    super();
    this.subscribe('avatarIsChange', () => this.headImg.set(this.storageService.get('userAvatar')));
  }

  protected selectAvatar(): void {
    this.overlays.show('ChoosePhotoPage', {}, 'sheet');
  }

  protected async upload(): Promise<void> {
    // The nickname has no line of its own for what is wrong with it.
    if (!this.realName() || !this.userName()) return this.wrongName.set(this.text('SERVE.RIGHT_NAME'));
    if (!isNickname(this.userName())) return this.commonService.showToast(this.text('COMMON.ERROR_EMOJI'));
    if (this.isSaving()) return;
    this.isSaving.set(true);
    try {
      await this.save();
    } catch {
      // The user has been told, and may try again.
    } finally {
      this.isSaving.set(false);
    }
  }

  private async save(): Promise<void> {
    const { userId } = this;
    const isSaved = await this.userRecord.change({
      realName: this.realName(),
      sex: this.sex(),
      userName: this.userName(),
    });
    if (!isSaved || !this.isOnTop) return;
    void this.pages.push('FamilyChoicePage');
    const avatar = await this.httpService.httpGet<{ avatar?: string }>(
      this.urlService.getUrl('AVATAR', { userId }),
    );
    if (avatar.code === '200') this.headImg.set(avatar.data?.avatar || null);
  }
}
