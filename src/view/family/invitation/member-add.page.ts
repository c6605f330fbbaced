/*
 * Shows a code for joining the home and saves it to the photo album on request. The code is
 * requested when the page opens and again at a fixed interval, until the page has been left. The
 * user's picture comes from storage and is read again on entering and when an avatar event
 * arrives. Saving uses the code on display at that moment.
 */
import { ChangeDetectionStrategy, Component, type OnInit, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { PhotoAlbum } from '../../../platform/camera/photo-album';
import { UserRecord } from '../../../services/account/user-record';
import { CommonService } from '../../../services/common.service';
import { DeviceService } from '../../../services/device/device.service';
import { HomeRequests } from '../../../services/family/home-requests';
import { StorageService } from '../../../services/storage.service';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { Logger } from '../../../platform/logger';
import { darkPage } from '../../../ui/scan-window/dark-page';
import { MemberPictureComponent } from '../member-picture.component';

/** For so long the service accepts a code. */
const CODE_LIFE = 20 * 60_000;
const LONGEST_WAIT = 10_000;
/**
 * Handed to requests.tell along with the reply. The code 200, with which getData goes on, is not
 * among them.
 */
const REFUSED = ['400', '500', '201', '202', '203', '204', '205', '206', '207', '208'];

/** Shows the code with which others join a home, and saves it for sending on. */
@Component({
  selector: 'page-member-add',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MemberPictureComponent, PageHeaderComponent, PictureComponent, TranslatePipe],
  providers: [HomeRequests],
  templateUrl: './member-add.page.html',
  styleUrl: './member-add.page.scss',
})
export class MemberAddPage extends BaseComponent implements OnInit {
  readonly homeId = input<number | string>();
  readonly familyName = input<string>();

  private readonly requests = inject(HomeRequests);
  private readonly userRecord = inject(UserRecord);
  private readonly storage = inject(StorageService);
  private readonly deviceService = inject(DeviceService);
  private readonly logger = inject(Logger);
  private readonly photoAlbum = inject(PhotoAlbum);
  private readonly commonService = inject(CommonService);
  private readonly saving = new Busy();

  /** Empty while there is no real code. */
  protected readonly QRCode = signal('');
  protected readonly hasAsked = signal(false);
  protected readonly headImg = signal<string | null>(null);

  constructor() {
    super();
    darkPage();
    this.subscribe('avatarIsChange', () => this.readAvatar());
  }

  ngOnInit(): void {
    void this.getData();
    // Runs each 1,200,000 ms, the life of a code, so a new one is requested when the old one ends.
    // The name is what ionViewDidLeave stops it by.
    this.timers.every(CODE_LIFE, () => void this.getData(), 'refresh');
  }

  ionViewWillEnter(): void {
    // The stored picture is shown at once; reading the user's record goes on without holding it
    // up.
    this.readAvatar();
    void this.userRecord.read();
  }

  /** Not sooner: a swipe back may still be given up. */
  ionViewDidLeave(): void {
    this.timers.stop('refresh');
  }

  private async getData(): Promise<void> {
    const reply = await this.whileLoading(
      this.requests.get<{ QRCode?: string } | null>('FAMILY_SHARE', { homeId: this.homeId() }, LONGEST_WAIT),
    );
    this.hasAsked.set(true);
    this.requests.tell(reply, REFUSED);
    // A failed refresh ends here and leaves the earlier code on the page.
    if (reply?.code !== '200' || !reply.data) return;
    // The reply holds bare base64, which an image can show only with this prefix. A good reply
    // without a code empties the field, so that the prefix never stands alone.
    this.QRCode.set(reply.data.QRCode ? `data:image/png;base64,${reply.data.QRCode}` : '');
  }

  private readAvatar(): void {
    this.headImg.set(this.storage.get('userAvatar'));
  }

  protected savePhoto(): Promise<void> {
    return this.saving.run(() => this.saveToAlbum());
  }

  private async saveToAlbum(): Promise<void> {
    // Taken before the waits below, so a refresh in between does not change what is saved.
    const picture = this.QRCode();
    try {
      // Thrown into the catch below, so a missing code ends with the same log entry and message as
      // a failed save.
      if (!picture) throw new Error('There is no code.');
      // Without the permission it ends here, with neither of the two messages.
      if (!(await this.deviceService.getPer())) return;
      // The time in milliseconds gives repeated saves different names.
      await this.photoAlbum.save(picture, `invitation-${Date.now()}`);
      this.commonService.showToast('保存成功');
    } catch (error) {
      this.logger.warn(`The invitation is not saved: ${error}`);
      this.commonService.showToast('保存失败');
    }
  }
}
