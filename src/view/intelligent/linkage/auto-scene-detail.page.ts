import play from '@mdi/svg/svg/play.svg' with { loader: 'text' };
import stop from '@mdi/svg/svg/stop.svg' with { loader: 'text' };
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { PageOverlays } from '../../../core/overlays/page-overlays';
import { Questions } from '../../../core/questions';
import type { BoxRecord, SmartScene } from '../../../core/records/home';
import type { LinkageUnit, TimeWindow } from '../../../core/records/linkage';
import { CommonService } from '../../../services/common.service';
import { nameFault, noLongerThan, noSigns, notEmpty } from '../../../services/names';
import type { HttpError } from '../../../services/requests/http-error';
import { STALE } from '../../../services/requests/sure-writes';
import { follow } from '../../../services/scene-editing/follow';
import { FreshHome } from '../../../services/scene-editing/fresh-home';
import type { LinkageType } from '../../../services/scenes/linkage/air-box-linkage-tables';
import {
  type LinkageDraft,
  asStored,
  followed,
  loaded,
  missingRule,
  rowsOfStart,
  rowsOfStop,
  summary,
  withStart,
  withStop,
  withUnits,
  withoutUnit,
} from '../../../services/scenes/linkage/linkage-draft';
import { LinkageRequests } from '../../../services/scenes/linkage/linkage-requests';
import { unitsOfHome, withState } from '../../../services/scenes/linkage/linkage-units';
import type { LinkageRows } from '../../../services/scenes/linkage/setting-rows';
import { ALL_DAY, isAllDay, windowInSeconds, windowOf } from '../../../services/scenes/linkage/time-window';
import { sceneIn } from '../../../services/scenes/scene-writes';
import { StorageService } from '../../../services/storage.service';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';
import { Logger } from '../../../platform/logger';
import { SceneCardComponent } from '../../../ui/scene-cards/scene-card.component';
import { SceneRowsComponent } from '../../../ui/scene-rows/scene-rows.component';
import { TickBoxComponent } from '../../../ui/tick-box/tick-box.component';

addPictures({ icon_start: play, icon_stop: stop });

const NAME_RULES = [
  notEmpty('场景名称不能为空'),
  noSigns('不支持输入特殊符号'),
  noLongerThan(20, '最多可输入20个字符'),
];

/** A scene in which an air monitor starts and stops indoor units. Its own texts are Chinese in every language. */
@Component({
  selector: 'page-auto-scene-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    NotLoadedComponent,
    PageHeaderComponent,
    PictureComponent,
    SceneCardComponent,
    SceneRowsComponent,
    TickBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './auto-scene-detail.page.html',
  styleUrl: './auto-scene-detail.page.scss',
})
export class AutoSceneDetailPage extends BaseComponent implements OnInit {
  /** A stored scene, or the placeholder of one. */
  readonly smartScene = input.required<SmartScene>();
  /** The list hands it to every editor; this one lets scenes share a name. */
  readonly smartList = input<readonly SmartScene[]>();
  private readonly requests = inject(LinkageRequests);
  private readonly freshHome = inject(FreshHome);
  private readonly pageOverlays = inject(PageOverlays);
  private readonly storageService = inject(StorageService);
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);

  protected readonly smartName = linkedSignal(() => this.smartScene().smartName);
  private readonly window = linkedSignal(() => windowOf(this.smartScene()));
  /** Hours that the user has asked for show as such, be they the whole day. */
  private readonly showsHours = signal(false);
  protected readonly fullDayCheck = computed(() => isAllDay(this.window()) && !this.showsHours());
  protected readonly effectiveTime = computed(() => {
    const window = this.window();
    return window ? `${window.sTime}-${window.eTime}` : '';
  });
  protected readonly monitor = signal<BoxRecord | undefined>(undefined);
  protected readonly draft = linkedSignal<LinkageDraft>(() => ({
    type: this.smartScene().type as LinkageType,
    units: [],
  }));
  protected readonly halves = computed(() => [
    { isStart: true, name: '启动设定', text: summary(rowsOfStart(this.draft()), '或') || '请添加启动条件' },
    { isStart: false, name: '停止设定', text: summary(rowsOfStop(this.draft()), '且') || '请添加停止条件' },
  ]);

  /** As the service has it. */
  private readonly stored = linkedSignal(() => this.smartScene());
  /** Until the stored units and rules are on the page, none can be changed, and a save leaves them as they are. */
  protected readonly isThere = signal(false);
  protected readonly hasFailed = signal(false);
  /** The stored units and rules, before the user changed any. */
  private loadedDraft?: LinkageDraft;
  private readonly questions = new Questions();
  /** Stays set after a success, while the page closes. */
  private isSaving = false;
  private readonly busy = new Busy();

  constructor() {
    super();
    this.subscribe('effectiveTime', (window) => this.setWindow(window, true));
    this.subscribe('selectIuListBoxScene', ({ selectIuList }) => this.takeUnits(selectIuList));
  }

  ngOnInit(): void {
    const { boxCode } = this.smartScene();
    void this.requests
      .monitor(boxCode)
      .then((reply) => reply?.code === '200' && this.monitor.set(reply.data));
    void this.loadUnits();
  }

  protected readonly loadUnits = (): Promise<void> => this.takeStored(this.stored());

  /** What the user has changed stays. */
  private async takeStored(now: SmartScene): Promise<void> {
    const isNewest = this.questions.ask();
    const draft = await this.readDraft(now);
    // What cannot come whole does not come: the page keeps what it had, and the service tells of the change again.
    if (draft ? !isNewest() : this.isThere()) return;
    const before = this.stored();
    this.stored.set(now);
    follow(this.smartName, before.smartName, now.smartName);
    follow(this.window, windowOf(before), windowOf(now));
    this.hasFailed.set(!draft);
    if (!draft) return;
    this.draft.update((edited) => followed(edited, this.loadedDraft ?? edited, draft));
    this.loadedDraft = draft;
    this.isThere.set(true);
  }

  /** The units and rules of a stored scene. Nothing comes back without the home that has the units. */
  private async readDraft(scene: SmartScene): Promise<LinkageDraft | undefined> {
    const iuIds = scene.iuList?.map(({ iuId }) => iuId) ?? [];
    if (!iuIds.length) return { type: scene.type as LinkageType, units: [] };
    const reply = await this.whileReading(this.freshHome.ask());
    if (reply?.code !== '200') return this.tell(reply?.message);
    const cards = this.storageService.get('iuList') ?? [];
    const home = reply.data?.homeDetail;
    const units = home && unitsOfHome(home, iuIds).map((unit) => withState(unit, cards));
    return units && loaded(scene, units);
  }

  protected setTime(): void {
    void this.pages.push('TimePage', { sTime: '', eTime: '', ...this.window() });
  }

  protected changeFullDayCheck(isTicked: boolean): void {
    this.setWindow(ALL_DAY, !isTicked);
  }

  private setWindow(window: TimeWindow, showsHours: boolean): void {
    this.window.set(window);
    this.showsHours.set(showsHours);
  }

  protected async addDevice(): Promise<void> {
    const scene = this.stored();
    const reply = await this.whileReading(this.requests.allowedUnits(scene));
    if (!reply || !this.isOnTop) return;
    const allIuIdList = reply.code === '200' ? reply.data?.iuList : undefined;
    // A choice among none would take every unit out of the scene.
    if (!allIuIdList) return this.tell('暂无设备');
    await this.pages.push('AutoSecenAddDevicePage', {
      selectIuIdList: this.draft().units.map(({ iuId }) => iuId),
      allIuIdList,
      smartId: scene.smartId,
      smartType: scene.type,
      ...{ boxCode: scene.boxCode, allBoxCodeList: [], falseFlg: scene.falseFlg, curveAddType: 0 },
    });
  }

  private takeUnits(units: LinkageUnit[]): void {
    this.logger.debug(`Linkage units: ${JSON.stringify(units)}`);
    this.draft.update((draft) => withUnits(draft, units));
  }

  protected async deleteIu(iuId: string): Promise<void> {
    if (await this.busy.run(() => this.showConfirm('确认要删除设备吗？'))) {
      this.draft.update((draft) => withoutUnit(draft, iuId));
    }
  }

  protected async presentModal(isStart: boolean): Promise<void> {
    const draft = this.draft();
    if (!draft.units.length) return this.tell('请先选择设备');
    if (!isStart && !draft.start) return this.tell('请先添加启动条件');
    const [start, stop] = [rowsOfStart(draft), rowsOfStop(draft)];
    const params = {
      openSet: isStart ? ('1' as const) : ('0' as const),
      sceneType: draft.type,
      subType: this.monitor()?.subType,
      selectIuList: draft.units,
      ...{ condBeginList: start.cond, setBeginList: start.set, condEndList: stop.cond, setEndList: stop.set },
    };
    const rows = await this.busy.run(() => this.pageOverlays.show('SetModulePage', params, 'sheet').answer);
    if (!rows) return;
    this.logger.debug(`Linkage rows: ${JSON.stringify(rows)}`);
    this.draft.update((present) => (isStart ? withStart : withStop)(present, rows as LinkageRows));
  }

  protected async addOrUpdateScene(): Promise<void> {
    if (this.isSaving) return;
    const [scene, smartName, window] = [this.stored(), this.smartName(), this.window()];
    const fault =
      nameFault(smartName, ...NAME_RULES) ?? (window ? missingRule(this.draft()) : '请选择生效时间');
    if (fault || !window) return this.tell(fault);
    const rules = this.isThere() ? asStored(this.draft()) : {};
    const edited = { ...scene, ...rules, ...windowInSeconds(window), timeRule: '', smartName };
    this.isSaving = true;
    const { isDone, reply, held, error } = await this.requests.save(edited);
    this.isSaving = isDone;
    if (isDone) {
      this.tell(reply?.code === '200' ? reply.message : this.text('COMMON.SAVE_SUCCESS'));
      return this.closePage();
    }
    this.tell(reply?.message ?? (error as HttpError | undefined)?.error?.message);
    const now = reply?.code === STALE && sceneIn(held, scene);
    if (now) await this.takeStored(now);
  }

  private tell(text: string | undefined): undefined {
    this.commonService.showToast(text);
  }
}
