import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Dialogs } from '../../core/overlays/dialogs';
import { PageStack } from '../../core/navigation/page-stack';
import { LogFile } from '../../platform/log-file';
import { Phone } from '../../platform/phone';
import { DeviceService } from '../device/device.service';

/** From where a home is created. The two places differ on iOS. */
export type CreationPlace = 'dashboard' | 'control';

/** Opens the creation of a home, which starts from the phone's position if it may. */
@Injectable()
export class HomeCreation {
  private readonly pages = inject(PageStack);
  private readonly dialogs = inject(Dialogs);
  private readonly deviceService = inject(DeviceService);
  private readonly phone = inject(Phone);
  private readonly translate = inject(TranslateService);
  private readonly log = inject(LogFile);

  async toFamilyAdd(place: CreationPlace): Promise<void> {
    const params = this.phone.isIos && place === 'dashboard' ? ({ newUser: 1 } as const) : {};
    const hasPosition = await this.hasPosition();
    if (hasPosition === undefined) return;
    if (hasPosition) return this.pages.push('FamilyAddPage', params);
    const answer = await this.dialogs.customConfirm({ message: this.translate.instant('COMMON.CONFIG_MSG') });
    if (answer?.button === 'left') await this.pages.push('FamilyAddPage', { defaultAddress: 1, ...params });
    if (answer?.button === 'right') this.openSettings(place);
  }

  private openSettings(place: CreationPlace): void {
    if (this.phone.isIos && place === 'dashboard') this.deviceService.toWifiSetting();
    else this.deviceService.toLocationSetting();
  }

  /** Nothing when an iOS phone cannot tell. A browser asks for itself. */
  private async hasPosition(): Promise<boolean | undefined> {
    if (this.phone.isAndroid) return this.deviceService.isLocationEnabled();
    if (!this.phone.isIos) return true;
    try {
      return (await this.deviceService.checkIOSAuthorization('location')) !== 'refused';
    } catch (error) {
      this.log.write(String(error));
      return undefined;
    }
  }
}
