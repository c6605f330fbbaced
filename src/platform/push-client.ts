import { Injectable, inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { Bridge } from './bridge';

/** What the cloud service sends along with a push message. */
export interface PushMessage {
  msgType: string;
  msgGroup?: string;
  msg?: string;
  msgEn?: string;
  homeId?: number | string;
  token?: string;
  positionLng?: number;
  positionLat?: number;
  position1?: string;
  position2?: string;
  updateTime?: number;
  attitude?: number;
}

/** The push service's client. In a plain browser every answer fails with `PluginMissing` and no message comes. */
@Injectable({ providedIn: 'root' })
export class PushClient {
  private readonly bridge = inject(Bridge);

  readonly notificationOpened: Observable<PushMessage> = this.bridge.listen('Push', 'notificationOpened');
  readonly notificationReceived: Observable<PushMessage> = this.bridge.listen('Push', 'notificationReceived');
  readonly messageReceived: Observable<PushMessage> = this.bridge.listen('Push', 'messageReceived');

  /** iOS only, before `init`. */
  start = () => this.tell('start');
  init = () => this.tell('init');
  resume = () => this.tell('resume');

  /** The number on the app's icon, and the one that the push service keeps. */
  setBadge = (count: number) => this.tell('setBadge', count);
  setServiceBadge = (count: number) => this.tell('setServiceBadge', count);

  /** The name by which the cloud service reaches this phone; empty while there is none yet. */
  registrationId(): Promise<string> {
    return this.bridge.ask('Push', 'registrationId');
  }

  // The client tells these requests apart by a number that grows.
  setAlias = (alias: string) => this.tell('setAlias', Date.now(), alias);
  deleteAlias = () => this.tell('deleteAlias', Date.now());
  setTags = (tags: string[]) => this.tell('setTags', Date.now(), tags);
  addTags = (tags: string[]) => this.tell('addTags', Date.now(), tags);
  cleanTags = () => this.tell('cleanTags', Date.now());

  private tell(action: string, ...args: unknown[]): Promise<void> {
    return this.bridge.ask('Push', action, ...args);
  }
}
