import { Injectable, inject } from '@angular/core';
import { Bridge } from './bridge';
import { Phone } from './phone';

export type AndroidPermission =
  'ACCESS_FINE_LOCATION' | 'RECORD_AUDIO' | 'READ_PHONE_STATE' | 'CAMERA' | 'WRITE_EXTERNAL_STORAGE';

/** From this version on every app may store pictures, and the question for that permission is always refused. */
const STORES_FREELY = 13;

/** Android's own questions for a permission. Other systems lack the plugin, and every answer fails. */
@Injectable({ providedIn: 'root' })
export class AndroidPermissions {
  private readonly bridge = inject(Bridge);
  private readonly phone = inject(Phone);

  async has(permission: AndroidPermission): Promise<boolean> {
    if (await this.isNeedless(permission)) return true;
    return this.bridge.ask('AndroidPermissions', 'has', permission);
  }

  /** Asks the user. */
  async request(permission: AndroidPermission): Promise<boolean> {
    if (await this.isNeedless(permission)) return true;
    return this.bridge.ask('AndroidPermissions', 'request', permission);
  }

  private async isNeedless(permission: AndroidPermission): Promise<boolean> {
    if (permission !== 'WRITE_EXTERNAL_STORAGE' || this.phone.isNotAndroid) return false;
    return parseInt(await this.phone.osVersion(), 10) >= STORES_FREELY;
  }
}
