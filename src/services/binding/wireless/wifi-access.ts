import { signal } from '@angular/core';

/** The network that a device is to join. It goes to the device alone: into no log and no storage. */
export class WifiAccess {
  readonly ssid = signal('');
  readonly password = signal('');

  get fault(): string | undefined {
    return this.ssid() && this.password() ? undefined : '请输入网络账号和密码';
  }

  /** As the plugin takes it. */
  get fields() {
    return { wifiName: this.ssid(), psd: this.password() };
  }
}

/** The names in a monitor's list of networks, each once. */
export function networksOf(list: string): string[] {
  return [...new Set(list.replaceAll('"', '').split(','))].filter(Boolean);
}
