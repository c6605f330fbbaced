import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { Timers } from '../../core/timers';
import { Bluetooth } from '../../platform/bluetooth';
import { Logger } from '../../platform/logger';
import { NetUdpPlugin } from '../../platform/net-udp-plugin';
import { CommonService } from '../common.service';

const CONNECT_DELAY = 1500;
const CONNECT_LIMIT = 15_000;

/** The Bluetooth connection between a pillow and its settings page, which provides it. */
@Injectable()
export class PillowLink {
  private readonly bluetooth = inject(Bluetooth);
  private readonly plugin = inject(NetUdpPlugin);
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();
  private readonly destroyRef = inject(DestroyRef);

  /** The battery level; 0 until it has been read. */
  readonly progress = signal(0);
  /** Stands in for a level that is not known. */
  readonly powerStatusStr = signal('连接中');
  connectDevice: 'connecting' | 'connected' | 'failed' = 'connecting';
  private mac?: string;
  /** While another page covers the settings, the pillow's answers count for nothing. */
  private isLeavePage = false;
  private hasMissedAnswer = false;

  constructor() {
    this.destroyRef.onDestroy(() => this.leave());
  }

  /** A pillow that was out of reach a moment ago is tried all the same. */
  async open(mac: string | undefined, wasOutOfReach: boolean): Promise<void> {
    this.mac = mac;
    const giveUp = () => this.powerStatusStr.set('连接失败');
    if (wasOutOfReach) giveUp();
    else this.timers.after(CONNECT_LIMIT, giveUp, 'connecting');
    if (await this.isBluetoothOn()) this.timers.after(CONNECT_DELAY, () => this.getPower());
  }

  /** Without a new attempt, an answer that was missed would leave the pillow "connecting" for good. */
  enter(): void {
    this.isLeavePage = false;
    if (this.hasMissedAnswer && this.connectDevice === 'connecting') this.getPower();
    this.hasMissedAnswer = false;
  }

  leave(): void {
    this.isLeavePage = true;
  }

  /** Asks the user to switch it on when it is not. */
  async isBluetoothOn(): Promise<boolean> {
    const isOn = await this.bluetooth.isEnabled().catch(() => false);
    if (!isOn) this.commonService.showToast('请先开启蓝牙!');
    return isOn;
  }

  /** The plugin may answer more than once; a failure after a success is not about this attempt. */
  connect(connected: () => void, failed: () => void): void {
    const whileShown = (action: () => void) => () => {
      if (this.isLeavePage) this.hasMissedAnswer = true;
      else action();
    };
    const succeed = () => {
      if (this.destroyRef.destroyed) return this.letGo();
      whileShown(() => {
        this.connectDevice = 'connected';
        connected();
      })();
    };
    const fail = whileShown(() => {
      if (this.connectDevice === 'connected') return;
      this.connectDevice = 'failed';
      failed();
    });
    this.call(() => this.plugin.connectBluetoothDevice({ mac: this.mac }, succeed, fail), fail);
  }

  /** Nobody waits for the answers. */
  disconnect(): void {
    this.timers.stopAll();
    if (this.connectDevice === 'connected') this.letGo();
  }

  private letGo(): void {
    const { mac } = this;
    if (!mac) return;
    this.plugin.deviceStateIsDisconnected({ mac }, ({ value }) => {
      if (value === '0') return;
      this.connectDevice = 'connecting';
      this.plugin.disconnectBluetoothDevice({ mac });
    });
  }

  private getPower(): void {
    if (!this.mac) return;
    this.connect(
      () => this.getPower2(),
      () => this.commonService.showToast('获取电量失败'),
    );
  }

  private getPower2(): void {
    this.plugin.realBluetoothTimeData(
      (answer) => this.progress.set(Number(answer?.params?.power) || 0),
      (error) => this.logger.warn('The battery of a pillow cannot be read.', error),
    );
  }

  /** Where the plugin is missing, its operations throw. */
  private call(operation: () => void, failed: () => void): void {
    try {
      operation();
    } catch (error) {
      this.logger.warn('A pillow cannot be asked.', error);
      failed();
    }
  }
}
