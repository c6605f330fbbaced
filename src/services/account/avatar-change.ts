import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { EventBus } from '../../core/event-bus';
import { type PhotoSource, Photos } from '../../platform/camera/photos';
import { CommonService } from '../common.service';
import { CameraGate } from '../device/camera-gate';
import { Session } from '../session/session';
import { UserRecord } from './user-record';

/** In characters of Base64. */
const LARGEST = 16_700_000;

/** The way of a new picture from the camera or the album to the service. The chooser has closed by the time it begins. */
@Injectable({ providedIn: 'root' })
export class AvatarChange {
  private readonly cameraGate = inject(CameraGate);
  private readonly photos = inject(Photos);
  private readonly session = inject(Session);
  private readonly userRecord = inject(UserRecord);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly events = inject(EventBus);

  async takeFrom(source: PhotoSource): Promise<void> {
    const isSameSession = this.session.mark();
    if (source === 'camera' && !(await this.cameraGate.pass())) return;
    const png = isSameSession() ? await this.photos.take(source) : undefined;
    if (png === undefined || !isSameSession()) return;
    if (png && png.length <= LARGEST) return this.upload(`data:image/png;base64,${png}`);
    const fault = png ? 'SELECT_AVATAR.PIC_TOO_BIG' : 'SELECT_AVATAR.PIC_INPUT';
    this.commonService.showToast(this.translate.instant(fault));
  }

  private async upload(avatar: string): Promise<void> {
    if (!(await this.userRecord.change({ avatar }))) return;
    this.events.publish('avatarIsChange');
    if ((await this.userRecord.readAvatar()) !== undefined) this.events.publish('avatarIsChange');
  }
}
