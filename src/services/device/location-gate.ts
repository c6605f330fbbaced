import { type DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Dialogs } from '../../core/overlays/dialogs';
import { Logger } from '../../platform/logger';
import { Phone } from '../../platform/phone';
import { DeviceService } from './device.service';

/**
 * "open": the position may be asked for. "undecided": so it may, but iOS has not asked the user yet. "declined": it
 * may not, and the user wants to go on without. "closed": the user has gone to the settings, or has not answered.
 */
export type LocationPassage = 'open' | 'undecided' | 'declined' | 'closed';

/**
 * What each caller asks on iOS: whether the app is allowed to locate, with the settings that a refusal leads to;
 * whether the phone locates at all, as Android is always asked; or nothing.
 */
const ON_IOS = {
  dashboard: 'permission, app settings',
  homeList: 'permission, app settings',
  firstChoice: 'permission, app settings',
  control: 'permission, location settings',
  virtual: 'permission, location settings',
  map: 'service',
  toMap: 'nothing',
} as const;
export type LocationCaller = keyof typeof ON_IOS;

/** Stands before everything that starts from the phone's position. */
@Injectable({ providedIn: 'root' })
export class LocationGate {
  private readonly deviceService = inject(DeviceService);
  private readonly phone = inject(Phone);
  private readonly dialogs = inject(Dialogs);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);

  /** Asks the user to switch the position on where it is off. The question closes with the page that is its `asker`. */
  async pass(caller: LocationCaller, asker?: DestroyRef): Promise<LocationPassage> {
    const state = await this.state(caller);
    if (asker?.destroyed) return 'closed';
    if (state !== 'off') return state;
    const message = this.translate.instant('COMMON.CONFIG_MSG');
    const answer = await this.dialogs.customConfirm({ message }, asker);
    if (answer?.button === 'right') this.openSettings(caller);
    return answer?.button === 'left' ? 'declined' : 'closed';
  }

  private async state(caller: LocationCaller): Promise<LocationPassage | 'off'> {
    const { isAndroid, isIos } = this.phone;
    // A browser asks for itself.
    if (!isAndroid && (!isIos || ON_IOS[caller] === 'nothing')) return 'open';
    if (isAndroid || ON_IOS[caller] === 'service')
      return (await this.deviceService.isLocationEnabled()) ? 'open' : 'off';
    try {
      const allowed = await this.deviceService.checkIOSAuthorization('location');
      if (allowed === 'NotDetermined') return 'undecided';
      return allowed === 'refused' ? 'off' : 'open';
    } catch (error) {
      this.logger.warn(String(error));
      return 'closed';
    }
  }

  private openSettings(caller: LocationCaller): void {
    if (this.phone.isIos && ON_IOS[caller] === 'permission, app settings') this.deviceService.toWifiSetting();
    else this.deviceService.toLocationSetting();
  }
}
