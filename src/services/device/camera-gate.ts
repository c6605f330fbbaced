import { type DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Dialogs } from '../../core/overlays/dialogs';
import { Logger } from '../../platform/logger';
import { Phone } from '../../platform/phone';
import { CommonService } from '../common.service';
import { DeviceService } from './device.service';

/** Stands before everything that needs the camera. */
@Injectable({ providedIn: 'root' })
export class CameraGate {
  private readonly deviceService = inject(DeviceService);
  private readonly phone = inject(Phone);
  private readonly dialogs = inject(Dialogs);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);

  /**
   * Whether the camera may be used. A user who has refused it is offered the way to the phone's settings; that
   * question closes with the page that is its `asker`, for which the answer is no once it is gone. `beforeAsking`
   * lets that page take away what would cover the question.
   */
  async pass(asker?: DestroyRef, beforeAsking?: () => void): Promise<boolean> {
    try {
      if (await this.isAllowed()) return !asker?.destroyed;
      beforeAsking?.();
      await this.offerSettings(asker);
    } catch (error) {
      this.logger.warn(String(error));
    }
    return false;
  }

  private async isAllowed(): Promise<boolean> {
    if (this.phone.isAndroid) return this.deviceService.getCameraPermission();
    // A browser asks for itself.
    if (!this.phone.isIos) return true;
    return (await this.deviceService.checkIOSAuthorization('camera')) === 'granted';
  }

  private async offerSettings(asker?: DestroyRef): Promise<void> {
    const { isAndroid } = this.phone;
    const message = this.translate.instant(isAndroid ? 'PERMISSION.NO_CAMERA_PERMISSION' : 'CAMERA_MSG');
    const answer = await this.dialogs.customConfirm({ message }, asker);
    if (answer?.button === 'right') {
      if (isAndroid) this.deviceService.toSystemSettingPage(0);
      else this.deviceService.toWifiSetting();
    }
    if (answer?.button === 'left' && !isAndroid) this.commonService.showToast(message);
  }
}
