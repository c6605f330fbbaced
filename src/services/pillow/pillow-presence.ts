import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { Timers } from '../../core/timers';
import { Bluetooth } from '../../platform/bluetooth';
import { Logger } from '../../platform/logger';
import { NetUdpPlugin } from '../../platform/net-udp-plugin';
import { CommonService } from '../common.service';

const SEARCH_LIMIT = 20_000;

/** Whether a pillow is in reach: it is only looked for, never connected to. Its page provides this. */
@Injectable()
export class PillowPresence {
  private readonly bluetooth = inject(Bluetooth);
  private readonly plugin = inject(NetUdpPlugin);
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();

  readonly deviceStatus = signal<'' | '连接中...' | '在线' | '离线'>('');
  private mac = '';
  private isLeft = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      // The end of a session takes a page away without its leaving.
      if (!this.isLeft) this.stopScan();
      if (this.deviceStatus() !== '在线') return;
      this.tell(() => this.plugin.disconnectBluetoothDevice({ mac: this.mac }));
    });
  }

  async open(mac: string): Promise<void> {
    this.mac = mac;
    const isOn = await this.bluetooth.isEnabled().catch(() => undefined);
    this.logger.info(`Bluetooth for the pillow is on: ${isOn ?? 'unknown'}`);
    if (isOn === undefined) return;
    this.deviceStatus.set(isOn ? '连接中...' : '离线');
    if (isOn) this.connectBluetoothDevice();
    else if (!this.isLeft) this.commonService.showToast('请先开启蓝牙!');
  }

  /** For good: the status stays as it is, or runs into its limit. */
  stopScan(): void {
    this.isLeft = true;
    this.tell(() => this.plugin.stopBluetoothScan());
  }

  /** The scan outlasts the limit, so a pillow that is found late still comes online. */
  private connectBluetoothDevice(): void {
    if (this.mac) this.timers.after(SEARCH_LIMIT, () => this.deviceStatus.set('离线'), 'online');
    if (this.isLeft) return;
    this.tell(() => this.plugin.stopBluetoothScan());
    if (this.mac) this.tell(() => this.plugin.getBluetoothDeviceList((device) => this.found(device?.mac)));
  }

  private found(mac = ''): void {
    this.logger.info(`The scan for the pillow ${this.mac} found ${mac}`);
    if (mac.replaceAll(':', '') !== this.mac) return;
    this.deviceStatus.set('在线');
    this.timers.stop('online');
  }

  /** Where the plugin is missing, its operations throw. */
  private tell(operation: () => void): void {
    try {
      operation();
    } catch (error) {
      this.logger.warn(`The pillow cannot be looked for: ${error}`);
    }
  }
}
