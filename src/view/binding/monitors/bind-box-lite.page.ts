/*
 * Shows the step that `LiteMonitorSetup` has reached and moves it on where the page has a say.
 * Once the monitor has joined the network, the flow either ends with a toast, for a change of
 * router, or goes on to the naming step. From there `toFinished` binds the monitor by its `mac`
 * through `MonitorBinding`, then returns to the root page or shows the failed step. Setup and
 * binding are provided by the page, so both belong to this visit alone.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { BaseComponent } from '../../../core/base-component';
import { RoomChoice } from '../../../services/binding/room-choice';
import { Steps } from '../../../services/binding/steps';
import { LiteMonitorSetup, type LiteStep } from '../../../services/binding/wireless/lite-monitor-setup';
import { MonitorBinding, RETURN_DELAY } from '../../../services/binding/wireless/monitor-binding';
import { CommonService } from '../../../services/common.service';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { DeviceNamingComponent } from '../parts/device-naming.component';
import { homeToAddTo } from '../parts/home-to-add-to';
import { ProgressBarComponent } from '../parts/progress-bar.component';
import { SearchRingComponent } from '../parts/search-ring.component';
import { WifiFormComponent } from '../parts/wifi-form.component';

/**
 * The record has a key for each `LiteStep`, so a new step does not compile until it has a title
 * here.
 */
const TITLES: Record<LiteStep, string> = {
  scanning: '',
  notFound: '搜索青萍空气检测仪lite',
  network: '连接Wi-Fi',
  waiting: '连接Wi-Fi中',
  handingOver: '绑定青萍空气检测仪lite',
  failed: '绑定青萍空气检测仪lite',
  naming: '青萍空气检测仪lite',
};

/** From which per cent on each stage shows, and from which on it is done. */
const STAGES = [
  { label: '连接空气盒子热点', from: 0, done: 0 },
  { label: '配置网络信息', from: 0, done: 0 },
  { label: '切换Wi-Fi', from: 0, done: 50 },
  { label: '保存设备信息', from: 50, done: 100 },
];

/** Adds an air monitor of the lite model to a home, or moves one to another router. */
@Component({
  selector: 'page-bind-box-lite',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DeviceNamingComponent,
    IonSpinner,
    PageHeaderComponent,
    PictureComponent,
    ProgressBarComponent,
    SearchRingComponent,
    WifiFormComponent,
  ],
  providers: [LiteMonitorSetup, MonitorBinding, RoomChoice],
  templateUrl: './bind-box-lite.page.html',
  styleUrls: ['../step-page.scss', './bind-box-lite.page.scss'],
})
export class BindBoxLitePage extends BaseComponent implements OnInit {
  readonly homeId = input<number | string>();
  /** Ends once the monitor is in the network. */
  readonly isChangeRouter = input(false);

  protected readonly setup = inject(LiteMonitorSetup);
  protected readonly binding = inject(MonitorBinding);
  private readonly commonService = inject(CommonService);
  private readonly steps = new Steps();
  protected readonly stages = STAGES;
  protected readonly pageTitle = computed(() => TITLES[this.setup.step()]);
  /**
   * Ends in the last four characters of the `mac`: one that ends in "A1B2" gives a label ending in
   * "-A1B2". Until a monitor is known, the label stops at the hyphen.
   */
  protected readonly deviceLabel = computed(
    () => `Corvel-AirBox-${this.setup.monitor()?.mac.slice(-4) ?? ''}`,
  );
  protected readonly isWifiOpen = signal(true);

  ngOnInit(): void {
    this.binding.open(homeToAddTo(this.homeId()), 1203);
    // `leave` is also called in `ionViewDidLeave`, so it has to bear being called twice.
    this.destroyRef.onDestroy(() => this.setup.leave());
    void this.setup.start();
  }

  ionViewDidLeave(): void {
    this.setup.leave();
  }

  protected async jumpConWifi(): Promise<void> {
    // Without success the page changes nothing itself, and the step stays as the setup has left
    // it.
    if (!(await this.setup.jumpConWifi())) return;
    // A monitor that is new to the home still needs its name and room, while one that changes its
    // router is finished here.
    if (!this.isChangeRouter()) return this.setup.step.set('naming');
    this.commonService.showToast('更换路由器成功');
    await this.closePage();
  }

  protected async toFinished(): Promise<void> {
    if (!this.binding.mayBind()) return;
    const reply = await this.steps.reply(this.whileLoading(this.bind()));
    this.commonService.showToast(reply ? reply.message : '绑定失败');
    // A reply has its message shown for `RETURN_DELAY` before the page goes; without a reply the
    // failed step takes over at once.
    if (reply) this.timers.after(RETURN_DELAY, () => void this.pages.popToRoot());
    else this.setup.step.set('failed');
  }

  private async bind() {
    // Needs a monitor in the setup, so it may run only after one was found.
    const reply = await this.binding.bind(this.setup.monitor()!.mac);
    if (reply?.code === '200') {
      // Only the code "200" gets here. The readings are kept first, before the Bluetooth
      // connection is given up.
      this.setup.keepReadings();
      this.setup.disConnectBlue();
    }
    return reply;
  }
}
