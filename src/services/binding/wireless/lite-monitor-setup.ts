import { Injectable, inject, signal } from '@angular/core';
import { Bluetooth } from '../../../platform/bluetooth';
import { type MonitorFound, NetUdpPlugin } from '../../../platform/net-udp-plugin';
import { Phone } from '../../../platform/phone';
import { CommonService } from '../../common.service';
import { StorageService } from '../../storage.service';
import { Progress } from '../progress';
import { Steps } from '../steps';
import { DeviceLog } from './device-log';
import { WifiAccess, networksOf } from './wifi-access';

const SCAN_LIMIT = 30_000;
const CONNECTION_LIMIT = 10_000;
const LIST_LIMIT = 15_000;
const WAIT_BEFORE_HAND_OVER = 3000;
/** Long enough to see that a stage is done. */
const STAGE_TIME = 1000;

export type LiteStep = 'scanning' | 'notFound' | 'network' | 'waiting' | 'handingOver' | 'failed' | 'naming';

/** Finds a lite monitor over Bluetooth and hands it a Wi-Fi network. */
@Injectable()
export class LiteMonitorSetup {
  private readonly plugin = inject(NetUdpPlugin);
  private readonly bluetooth = inject(Bluetooth);
  private readonly phone = inject(Phone);
  private readonly storage = inject(StorageService);
  private readonly commonService = inject(CommonService);
  private readonly log = new DeviceLog('Lite monitor');
  private readonly steps = new Steps();
  private isScanning = false;
  private isConnected = false;
  private mustLetGo = false;

  readonly step = signal<LiteStep>('scanning');
  readonly status = signal('正在扫描设备');
  /** Of the step that shows. */
  readonly progress = new Progress(this.steps);
  readonly monitor = signal<MonitorFound | undefined>(undefined);
  readonly wifi = new WifiAccess();
  readonly wifiList = signal<readonly string[]>([]);
  readonly isListing = signal(false);

  async start(): Promise<void> {
    const isEnabled = await this.steps.reply(this.bluetooth.isEnabled());
    this.log.write(`Bluetooth is on: ${isEnabled}`);
    if (isEnabled) this.scan();
    else if (isEnabled === false) this.commonService.showToast('请先开启蓝牙!');
  }

  getWifi(): void {
    const end = (message?: string) => {
      this.steps.stop('list');
      this.isListing.set(false);
      this.commonService.showToast(message);
    };
    if (!this.isListing()) this.steps.after(LIST_LIMIT, () => end('获取Wi-Fi列表超时'), 'list');
    this.isListing.set(true);
    this.plugin.getWifiList(
      this.steps.guard((list) => {
        this.wifiList.set(networksOf(String(list ?? '')));
        end();
      }),
      this.steps.guard(() => end('获取Wi-Fi列表失败')),
    );
  }

  chooseWifi(name: string): void {
    this.wifi.ssid.set(name);
    this.wifi.password.set('');
  }

  /** True once the monitor is in the network. */
  async jumpConWifi(): Promise<boolean> {
    this.commonService.showToast(this.wifi.fault);
    if (this.wifi.fault || this.step() !== 'network') return false;
    this.step.set('waiting');
    this.progress.run(50, WAIT_BEFORE_HAND_OVER / 2);
    await this.steps.wait(WAIT_BEFORE_HAND_OVER);
    return this.addOtherNet();
  }

  /** The service has no readings of its own yet; those of the scan stand in for a while. */
  keepReadings(): void {
    const { humi, temp, pm25, pm100, co2 } = this.monitor()!;
    this.storage.set('boxLiteInfo', { humi, temp, pm25, pm100, co2, timestamp: Date.now() });
  }

  leave(): void {
    this.steps.giveUp();
    this.stopScan();
    this.disConnectBlue();
  }

  disConnectBlue(): void {
    if (!this.mustLetGo) return;
    this.mustLetGo = this.isConnected = false;
    const operation = this.phone.isIos ? 'disconnectBluetoothDeviceQingping' : 'disconnectBluetoothDevice';
    this.plugin[operation]({ mac: this.monitor()?.wifimac }, ...this.log.outcomeOf('disconnecting'));
  }

  private scan(): void {
    this.isScanning = true;
    this.steps.after(SCAN_LIMIT, () => this.findNothing('no report'), 'limit');
    this.plugin.getBluetoothDeviceListQingping(
      this.steps.guard((monitor) => this.isConnected || this.connect(monitor)),
      this.steps.guard(() => this.isScanning && this.findNothing('the scan failed')),
    );
  }

  private connect(monitor: MonitorFound): void {
    this.log.write('found');
    if (!this.monitor()) this.steps.after(CONNECTION_LIMIT, () => this.findNothing('no connection'), 'limit');
    this.monitor.set(monitor);
    this.mustLetGo = true;
    this.stopScan();
    this.progress.stopAt(50);
    this.status.set('正在建立会话');
    this.plugin.connectQingping(
      { mac: monitor.mac },
      this.steps.guard(() => this.connected()),
      this.steps.guard(() => this.findNothing('the connection failed')),
    );
  }

  private connected(): void {
    if (this.isConnected) return;
    this.log.write('connected');
    this.isConnected = true;
    this.progress.stopAt(100);
    this.status.set('正在读取设备信息');
    const toNetworks = () => {
      this.step.set('network');
      this.getWifi();
    };
    this.steps.after(STAGE_TIME, toNetworks, 'limit');
  }

  /** A monitor that has joined the network no longer needs Bluetooth, and may drop it. */
  private findNothing(why: string): void {
    this.log.write(why);
    if (!['scanning', 'notFound', 'network'].includes(this.step())) return;
    this.isConnected = false;
    this.steps.stop('limit');
    this.step.set('notFound');
    this.stopScan();
  }

  private async addOtherNet(): Promise<boolean> {
    this.step.set('handingOver');
    this.progress.stopAt(25);
    const answer = await this.steps.reply(
      new Promise<{ status: boolean }>((...ask) =>
        this.plugin.addVBluetoothWifiQingping(this.wifi.fields, ...ask),
      ),
    );
    this.log.write(`network taken: ${!!answer?.status}`);
    this.commonService.showToast(answer?.status ? '配网成功' : '配网失败');
    if (!answer?.status) {
      this.step.set('failed');
      return false;
    }
    for (const percent of [50, 100]) {
      this.progress.stopAt(percent);
      await this.steps.wait(STAGE_TIME);
    }
    return true;
  }

  private stopScan(): void {
    if (this.isScanning) this.plugin.stopBluetoothScanQingping(...this.log.outcomeOf('stopping the scan'));
    this.isScanning = false;
  }
}
