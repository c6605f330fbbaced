/*
 * Shows one accessory and passes the user's actions on to the services that carry them out.
 * ngOnInit() hands the page's inputs to AccessoryControl, and from then on the class reads the
 * current state from ShownAccessory, from which the computed values for the drawings follow. The
 * services are provided by this component, so the page and its child components work on the same
 * instances. Events about changes made elsewhere either update the name in place or make the
 * control look again.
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
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { PlcType } from '../../../core/codes/device-codes';
import { Overlays } from '../../../core/overlays/overlays';
import { AccessoryControl } from '../../../services/accessories/accessory-control';
import { ShownAccessory } from '../../../services/accessories/shown-accessory';
import { SocketTrend } from '../../../services/accessories/socket-trend';
import { type SimpleTimerResult, WayTimers } from '../../../services/accessories/way-timers';
import {
  type PanelKey,
  type PlcData,
  type PlcWayInfo,
  ROOM_PICTURES,
  keysOf,
  roomPictureOf,
} from '../../../services/accessories/ways';
import { CommandDialogs } from '../../../services/control/command-dialogs';
import { kindOfAccessory } from '../../../services/home/device-card';
import { CarouselComponent } from '../../../ui/carousel/carousel.component';
import { SlideDirective } from '../../../ui/carousel/slide.directive';
import { TrendChartComponent } from '../../../ui/chart/trend-chart.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { SegmentsComponent } from '../../../ui/segments/segments.component';
import { UnitLightComponent } from '../../../ui/unit-light/unit-light.component';
import { CurtainComponent } from '../drawings/curtain.component';
import { LampRoomComponent } from '../drawings/lamp-room.component';
import { SocketComponent } from '../drawings/socket.component';
import { PanelKeysComponent } from './panel-keys.component';
import { SimpleTimerComponent } from './simple-timer.component';
import { WaysComponent } from './ways.component';

/** The page of a lamp switch, curtain, socket or scene panel. Its own texts are Chinese in every language. */
@Component({
  selector: 'page-control-plc',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CarouselComponent,
    CurtainComponent,
    LampRoomComponent,
    PageHeaderComponent,
    PanelKeysComponent,
    PictureComponent,
    SegmentsComponent,
    SlideDirective,
    SocketComponent,
    TranslatePipe,
    TrendChartComponent,
    UnitLightComponent,
    WaysComponent,
  ],
  providers: [AccessoryControl, CommandDialogs, ShownAccessory, SocketTrend, WayTimers],
  templateUrl: './control-plc.page.html',
  styleUrl: './control-plc.page.scss',
  host: { class: 'cooling' },
})
export class ControlPlcPage extends BaseComponent implements OnInit {
  /**
   * Read once, when the page opens. Later code must use accessory.iuData(), which also has changes
   * such as a new name.
   */
  readonly iuData = input.required<PlcData>();
  readonly deviceType = input<string | number>();
  readonly versionModbusProtocol = input<number>();
  readonly plcGatewayMac = input<string>();
  readonly virtualExperience = input<boolean>();
  // What the pages of all devices are opened with, and this one has no use for.
  readonly addFamilyFlag = input<number>();
  readonly flag = input<number>();
  readonly functionDiscover = input<boolean>();
  readonly groupx = input<number | string>();
  readonly homeDetail = input<unknown>();
  readonly iuFunction = input<unknown>();

  protected readonly accessory = inject(ShownAccessory);
  protected readonly trend = inject(SocketTrend);
  private readonly control = inject(AccessoryControl);
  private readonly wayTimers = inject(WayTimers);
  private readonly overlays = inject(Overlays);

  protected readonly ways = this.accessory.ways;
  protected readonly kind = computed(() => kindOfAccessory(this.accessory.iuData().plcType));
  /**
   * One way that is on is enough: ways at 0, 1 and 0 give true, and an empty list gives false.
   */
  protected readonly isOn = computed(() => this.ways().some(({ onoff }) => onoff === 1));
  protected readonly isStrong = computed(() => this.accessory.iuData().plcType === PlcType.AMPERE_SOCKET_16);
  protected readonly smartList = computed(() => keysOf(this.accessory.iuData()));
  protected readonly dengguangType = computed(() => roomPictureOf(this.ways()));
  /**
   * Holds one character for each lamp of the drawing. A single way that is on gives true, then 1,
   * then "1", and one that is off gives "0". Any other number of ways takes its string from the
   * table of room pictures.
   */
  protected readonly lamps = computed(() =>
    this.ways().length === 1 ? String(Number(this.isOn())) : ROOM_PICTURES[this.dengguangType()],
  );
  protected readonly slide = signal(0);

  constructor() {
    super();
    // A panel key got its scene only after its page had been left.
    this.subscribe('changed', ({ kind, id, by }) => {
      // Changes that carry this page's own sign are skipped, since the page made them itself.
      // While another page lies on top nothing is fetched either, as ionViewWillEnter() looks
      // again on entering.
      const isThis = kind === 'accessory' && id === this.accessory.iuData().plcCode;
      if (isThis && by !== this.accessory.sign && this.isOnTop) void this.control.lookAgain();
    });
  }

  /**
   * The opening has to wait for this hook, because a required input cannot be read in the
   * constructor.
   */
  ngOnInit(): void {
    this.control.open(
      this.iuData(),
      {
        deviceType: this.deviceType(),
        versionModbusProtocol: this.versionModbusProtocol(),
        plcGatewayMac: this.plcGatewayMac(),
      },
      this.virtualExperience(),
    );
    // Takes over a new name without fetching anything. Unlike the subscription in the constructor
    // it has no check of the sender, so this page's own renaming is applied too. Changes without a
    // name are passed over.
    this.subscribe('changed', ({ kind, id, name: plcName }) => {
      const isThis = kind === 'accessory' && id === this.accessory.iuData().plcCode;
      if (isThis && plcName) this.accessory.change({ plcName });
    });
    this.subscribe('reception', () => void this.control.lookAgain());
  }

  /**
   * Refreshes the state on entering the page, for example after a scene was chosen for a key on
   * the page pushed by setSmart().
   */
  ionViewWillEnter(): void {
    void this.control.lookAgain({});
  }

  protected async editPlcWayName(way: PlcWayInfo): Promise<void> {
    const name = await this.showPrompt(`${way.plcName} 命名`, {
      field: { label: '名称', value: way.plcName, placeholder: '请输入名称' },
      left: '取消',
      right: '确定',
    });
    // Undefined means that the prompt was left without an answer, and the name then stays.
    if (name !== undefined) await this.control.rename(way, name);
  }

  protected async setSimpleTimer(wayInfo: PlcWayInfo): Promise<void> {
    // Keeps a second tap from stacking another dialog on the one that is open.
    if (this.overlays.isOpen('dialog')) return;
    const dialog = this.overlays.show<SimpleTimerResult, SimpleTimerComponent>(SimpleTimerComponent, {
      look: 'dialog',
      closesBeside: true,
      inputs: { wayInfo },
    });
    const result = await dialog.answer;
    // The dialog closes without a value when the user cancels, and no timer is set then. Otherwise
    // the result already has the way, the target state and the minutes.
    if (result) await this.wayTimers.setSimpleTimer(result);
  }

  protected async deletetSimpleTimer(way: PlcWayInfo): Promise<void> {
    // In the trial the question is skipped, because the first operand already decides. Otherwise
    // the timer is deleted only after the user confirms.
    const isWanted =
      this.accessory.isTrial ||
      (await this.showConfirm('是否删除简易定时?', { left: '取消', right: '确定' }));
    if (isWanted) await this.wayTimers.deletetSimpleTimer(way);
  }

  /**
   * Tab 0 stands for today and any other tab for the month. The figures are fetched on each call,
   * and the promise is not awaited here.
   */
  protected showTrend(tab: number): void {
    void (tab ? this.trend.getMonthTrend() : this.trend.getTodayTrend());
  }

  protected setSmart(smart: PanelKey): void {
    // Passes the accessory as it is now and not the input that the page was opened with, so the
    // chooser starts from the current keys.
    void this.pages.push('SelectSmartPage', { smart, iuData: this.accessory.iuData() });
  }

  protected toIuSetting(): void {
    const accessory = this.accessory.iuData();
    const { plcCode, plcName, tiroCode, tiroName, groupId, groupName, updateTime } = accessory;
    // Only the listed fields go to the settings page. The whole accessory is added as a sample in
    // the trial alone; otherwise sample is undefined.
    void this.pages.push('DeviceSetPage', {
      ...{ plcCode, plcName, tiroCode, tiroName, groupId, groupName, updateTime },
      homeId: this.accessory.homeId,
      deviceType: this.deviceType(),
      deviceType2: 'plc',
      virtualExperience: this.accessory.isTrial,
      sample: this.accessory.isTrial ? accessory : undefined,
    });
  }
}
