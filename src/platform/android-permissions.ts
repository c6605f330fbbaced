import { Injectable, inject } from '@angular/core';
import { Bridge } from './bridge';

export type AndroidPermission =
  'ACCESS_FINE_LOCATION' | 'RECORD_AUDIO' | 'READ_PHONE_STATE' | 'CAMERA' | 'WRITE_EXTERNAL_STORAGE';

/** Android's own questions for a permission. Other systems lack the plugin, and every answer fails. */
@Injectable({ providedIn: 'root' })
export class AndroidPermissions {
  private readonly bridge = inject(Bridge);

  /** Newer versions no longer know the permission to store and answer that it is granted. */
  has(permission: AndroidPermission): Promise<boolean> {
    return this.bridge.ask('AndroidPermissions', 'has', permission);
  }

  /** Asks the user. */
  request(permission: AndroidPermission): Promise<boolean> {
    return this.bridge.ask('AndroidPermissions', 'request', permission);
  }
}
