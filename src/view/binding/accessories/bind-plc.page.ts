/*
 * Runs the adding of accessories as a page around `AccessoryBatch` and `AccessorySync`, which are
 * provided here and so live as long as the page. The state of the batch decides the title and
 * whether leaving needs a confirmation. The page starts in one of two ways: it fetches the
 * gateways, or it takes a given list and synchronises that at once. Codes come in from the scanner
 * page, and events from elsewhere in the app call the same methods as the buttons.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  effect,
  inject,
  input,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { BaseComponent } from '../../../core/base-component';
import { TABS, Tabs } from '../../../core/navigation/tabs';
import type { PlcCheckResult } from '../../../core/records/binding';
import type { PlcRecord } from '../../../core/records/home';
import { keepScreenAwake } from '../../../platform/screen/screen-awake';
import { AccessoryBatch, type BatchState } from '../../../services/binding/accessories/accessory-batch';
import type { PlcBatchItem } from '../../../services/binding/accessories/accessory-kinds';
import { AccessorySync } from '../../../services/binding/accessories/accessory-sync';
import { RoomChoice } from '../../../services/binding/room-choice';
import { DeviceTileComponent } from '../../../ui/device-tile/device-tile.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { Logger } from '../../../platform/logger';
import { DeviceNamingComponent } from '../parts/device-naming.component';
import { DeviceRowComponent } from '../parts/device-row.component';
import { ProgressBarComponent } from '../parts/progress-bar.component';
import { SearchRingComponent } from '../parts/search-ring.component';
import { getPlcInfoIcon } from './accessory-picture';

/**
 * Milliseconds between the return of the app to the foreground and the way back to the root page.
 */
const RETURN_DELAY = 800;

/**
 * The record type demands a title for every state, so a new state does not compile until it has
 * one here.
 */
const TITLES: Record<BatchState, string> = {
  loading: '',
  notLoaded: '添加智能家居设备',
  unitChoice: '请选择所属的Ovaro中央空调',
  noUnit: '添加智能家居设备',
  identifying: '设备扫描中',
  adding: '添加设备',
  list: '设备列表',
  synchronising: '设备同步中',
  result: '设备列表',
};

/** Adds lamps, curtains, sockets and panels behind a gateway, or hands it those that it has not taken over yet. */
@Component({
  selector: 'page-bind-plc',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DeviceNamingComponent,
    DeviceRowComponent,
    DeviceTileComponent,
    IonSpinner,
    NotLoadedComponent,
    NothingComponent,
    PageHeaderComponent,
    PictureComponent,
    ProgressBarComponent,
    SearchRingComponent,
  ],
  providers: [AccessoryBatch, AccessorySync, RoomChoice],
  templateUrl: './bind-plc.page.html',
  styleUrls: ['../step-page.scss', './bind-plc.page.scss'],
})
export class BindPlcPage extends BaseComponent implements OnInit {
  readonly homeId = input<number | string | undefined>(0);
  /** Synchronises the accessories of the list at once, all of one gateway with this protocol. */
  readonly reUploadPlc = input(false);
  readonly reUploadPlcList = input<readonly PlcRecord[]>([]);
  readonly versionModbusProtocol = input<number | null>();

  protected readonly batch = inject(AccessoryBatch);
  protected readonly sync = inject(AccessorySync);
  private readonly tabs = inject(Tabs);
  private readonly logger = inject(Logger);
  protected readonly pageTitle = computed(() => TITLES[this.batch.state()]);
  protected readonly pictureOf = getPlcInfoIcon;
  /**
   * Only the finished list holds work that a careless step back would lose; the swipe lock and
   * `clickBack` both rely on this.
   */
  private readonly asksFirst = computed(() => this.batch.state() === 'list');

  constructor() {
    super();
    keepScreenAwake();
    // Runs again whenever `asksFirst` changes, so the swipe is held back exactly while a question
    // would be due, since a swipe could not ask it.
    effect(() => this.pages.keepFromSwipe(this.element, this.asksFirst()));
    // Published by BindNbPage after it has bound a gateway and returned here; the gateways are
    // then read anew.
    this.subscribe('addPlcNbSuccess', () => void this.batch.getNBList());
    this.subscribe('plcCodeGetSuccess', (checked) => this.takeCode(checked));
    this.subscribe('BindPlcPageEventBack', () => void this.clickBack());
    this.subscribe('backstage', () => this.logger.info('Adding accessories: the app is in the background.'));
    this.subscribe('reception', () => {
      // A synchronisation that became overdue while the app was in the background is not resumed;
      // the user is taken to the root page instead.
      if (this.sync.isOverdue) this.timers.after(RETURN_DELAY, () => void this.pages.popToRoot());
    });
  }

  /**
   * The home id must be set before either way begins, because the batch works with its own copy.
   * Without `reUploadPlc` the gateways are fetched; with it, an empty list closes the page, since
   * there is nothing to synchronise.
   */
  ngOnInit(): void {
    this.batch.homeId = this.homeId() ?? 0;
    if (!this.reUploadPlc()) return void this.batch.getNBList();
    if (!this.reUploadPlcList()?.length) return void this.closePage();
    // The list has to be in the batch before the synchronisation is started.
    this.batch.bringAlong(this.reUploadPlcList(), this.versionModbusProtocol());
    void this.sync.notifyPlcDevUpData();
  }

  /** Nothing is asked any more; whoever comes back finds the way to upload again. */
  ionViewDidLeave(): void {
    this.sync.bindPlcFailed();
  }

  protected scanPlcDevQrCode(): void {
    // Without a host for the next accessory the scanner stays closed, as it needs the code of that
    // gateway.
    const host = this.batch.hostForNext();
    if (!host) return;
    void this.pages.push('ScanNBCodePage', {
      homeId: this.batch.homeId,
      tiroCode: host.tiroCode,
      callbackFunction: (checked) => this.takeCode(checked),
      pageName: 'BindPlcPage',
    });
  }

  /**
   * `onlyBindNb` makes that page return here once the gateway is bound, instead of going on to
   * name the indoor units.
   */
  protected addNewNbDev(): void {
    void this.pages.push('BindNbPage', { homeId: this.batch.homeId, step: 1, onlyBindNb: true });
  }

  protected async deletePlcDev(item: PlcBatchItem): Promise<void> {
    const question = '解除绑定PLC后，该家庭中将不再显示和当前PLC相关的场景、列表等信息，确定解除绑定？';
    if (await this.showConfirm(question)) await this.batch.deletePlcDev(item);
  }

  protected async bindOk(): Promise<void> {
    if (this.reUploadPlc()) return this.closePage();
    // The transition is shown only if the home tab is already selected; otherwise the tab changes
    // right after, and the movement would play on a tab about to be left.
    await this.pages.popToRoot({ animated: this.tabs.selected() === TABS.home });
    this.tabs.select(TABS.home);
  }

  protected async clickBack(): Promise<void> {
    if (!this.asksFirst() || (await this.showConfirm('是否放弃当前操作？'))) await this.closePage();
  }

  /** A scanner that was given up hands back an empty text. */
  private takeCode(checked: PlcCheckResult | string): void {
    // Error texts and empty texts are both strings and are dropped here, so the batch receives
    // nothing but check results.
    if (typeof checked !== 'string') void this.batch.takeCode(checked);
  }
}
