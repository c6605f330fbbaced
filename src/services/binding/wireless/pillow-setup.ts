import { Injectable, inject, signal } from '@angular/core';
import { sameId } from '../../../core/ids';
import { Loader } from '../../../core/overlays/loader';
import { settings } from '../../../core/settings';
import { Bluetooth } from '../../../platform/bluetooth';
import { NetUdpPlugin } from '../../../platform/net-udp-plugin';
import { CommonService } from '../../common.service';
import { HttpService } from '../../requests/http.service';
import { UrlService } from '../../requests/url.service';
import { BOUND, BoundDevices } from '../bound-devices';
import { Steps } from '../steps';
import { DeviceLog } from './device-log';
import { WifiAccess } from './wifi-access';

const SCAN_LIMIT = 20_000;

export type PillowStep = 'notFound' | 'choosing' | 'failed' | 'network' | 'naming';

interface Pillow {
  name: string;
  mac: string;
}

/** Finds pillows over Bluetooth, hands one a Wi-Fi network and adds it to a home. */
@Injectable()
export class PillowSetup {
  private readonly plugin = inject(NetUdpPlugin);
  private readonly bluetooth = inject(Bluetooth);
  private readonly http = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly devices = inject(BoundDevices);
  private readonly commonService = inject(CommonService);
  private readonly log = new DeviceLog('Pillow');
  private readonly steps = new Steps();
  private isOpen = false;
  private isScanning = false;
  /** From the start of a connection on, the reports of the scan only fill the list. */
  private hasChosen = false;

  readonly step = signal<PillowStep>('choosing');
  readonly loader = new Loader();
  readonly bluetoothList = signal<readonly Pillow[]>([]);
  readonly selected = signal<Pillow | undefined>(undefined);
  readonly connected = signal<Pillow | undefined>(undefined);
  readonly wifi = new WifiAccess();

  async enter(): Promise<void> {
    if (this.isOpen) return;
    this.isOpen = true;
    const isEnabled = await this.steps.reply(this.bluetooth.isEnabled());
    this.log.write(`Bluetooth is on: ${isEnabled}`);
    if (isEnabled) this.scan();
    else if (isEnabled === false) this.show('notFound');
  }

  leave(): void {
    this.isOpen = false;
    this.steps.giveUp();
    this.loader.hide();
    if (this.isScanning) this.plugin.stopBluetoothScan(...this.log.outcomeOf('stopping the scan'));
    this.isScanning = false;
    const pillow = this.connected();
    this.connected.set(undefined);
    if (pillow) this.disConnectDevice(pillow);
  }

  toConnectDevice(): void {
    const pillow = this.selected();
    if (!pillow) return this.commonService.showToast('请先选中要绑定的蓝牙设备');
    this.hasChosen = true;
    this.loader.show();
    const take = this.steps.guard((record: Pillow) =>
      this.takeConnection({ ...pillow, ...record }, pillow.mac),
    );
    this.plugin.connectBluetoothDevice(
      { mac: pillow.mac },
      // One that answers after the page was left must not stay connected.
      (record) => (this.isOpen ? take(record) : this.disConnectDevice(pillow)),
      // A connection that is lost later is reported here too.
      this.steps.guard(() => this.step() === 'choosing' && this.fail('连接失败!')),
    );
  }

  addWifi(): void {
    if (this.wifi.fault) return this.commonService.showToast(this.wifi.fault);
    this.loader.show();
    this.plugin.addVBluetoothWifi(
      { ...this.wifi.fields, mac: this.connected()?.mac },
      this.steps.guard(() => {
        this.commonService.showToast('配网成功');
        this.show('naming');
      }),
      this.steps.guard(() => this.step() === 'naming' || this.fail('配网失败')),
    );
  }

  resetClick(): void {
    if (this.connected()) this.show('network');
    else this.scan();
  }

  /** True once the service has answered, whatever it said. */
  async bindZuzov(homeId: number | string, deviceName: string, groupId: number): Promise<boolean> {
    const pillow = this.connected();
    if (!pillow) return false;
    const deviceMac = pillow.mac.replaceAll(':', '');
    const body = {
      homeId,
      brand: '1',
      deviceCode: pillow.name,
      deviceMac,
      deviceType: '1',
      deviceName,
      groupId,
    };
    this.loader.show();
    const digitsOf = (mac: string) => mac.replaceAll(':', '').toUpperCase();
    const request = this.devices
      .write(
        homeId,
        { kind: 'pillow', id: deviceMac },
        {
          send: () => this.http.httpPost(this.urlService.getUrl('ADD_ZUZOV', body), body),
          isDone: ({ sbrList }) => !!sbrList?.some((one) => digitsOf(one.deviceMac) === digitsOf(pillow.mac)),
        },
      )
      .then(({ isDone, reply }) => (isDone && reply?.code !== '200' ? BOUND : reply));
    void request.then((reply) =>
      reply ? this.reportVersion(homeId, pillow) : this.log.write('binding: no answer'),
    );
    const reply = await this.steps.reply(request);
    this.loader.hide();
    this.commonService.showToast(reply ? reply.message : '绑定失败');
    return !!reply;
  }

  private scan(): void {
    this.hasChosen = false;
    this.bluetoothList.set([]);
    this.selected.set(undefined);
    this.step.set('choosing');
    this.loader.showReading();
    this.isScanning = true;
    this.steps.after(SCAN_LIMIT, () => this.show('notFound'), 'scan');
    this.plugin.getBluetoothDeviceList(this.steps.guard(({ mac }) => this.takeReport(mac)));
  }

  private takeReport(mac: string): void {
    this.steps.stop('scan');
    if (!this.bluetoothList().some((pillow) => pillow.mac === mac)) {
      this.log.write('found');
      this.bluetoothList.update((list) => [...list, { mac, name: `Vx-ZUZOV-${mac.slice(-4)}` }]);
    }
    if (this.hasChosen) return;
    this.step.set('choosing');
    this.loader.hide();
  }

  private takeConnection(pillow: Pillow, mac: string): void {
    this.connected.set(pillow);
    this.show('network');
    const url = settings.isDevelopmentBuild ? settings.pillowDevelopmentHost : settings.pillowHost;
    this.plugin.settingBluetoothSeverUrl({ mac, url }, ...this.log.outcomeOf('telling it its server'));
  }

  /** Goes on after the page was left. */
  private reportVersion(homeId: number | string, pillow: Pillow): void {
    const [done, failed] = this.log.outcomeOf('reporting its version');
    const report = (deviceVersion?: string) => {
      const body = { homeId, mac: pillow.mac.replaceAll(':', ''), deviceVersion };
      this.http.httpPut(this.urlService.getUrl('UPDATE_ZUZOV_VERSION', body), body).then(done, failed);
    };
    this.plugin.findBluetoothVersion(
      { mac: pillow.mac },
      (answer) => report(answer?.params?.version),
      failed,
    );
  }

  private disConnectDevice({ mac }: Pillow): void {
    const [done, failed] = this.log.outcomeOf('disconnecting');
    this.plugin.deviceStateIsDisconnected(
      { mac },
      (state) => sameId(state?.value, 0) || this.plugin.disconnectBluetoothDevice({ mac }, done, failed),
      failed,
    );
  }

  private fail(message: string): void {
    this.commonService.showToast(message);
    this.show('failed');
  }

  private show(step: PillowStep): void {
    this.log.write(step);
    this.step.set(step);
    this.loader.hide();
  }
}
