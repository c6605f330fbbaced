/*
 * Keeps the edits of one scene or sleep curve in signals and a SceneDraft until the user saves or
 * deletes. HeldScene, provided per page, does the reading and writing; whenever its detail signal
 * brings a scene, an effect merges that scene beneath what the user has changed. Pages opened from
 * here answer through events, which ngOnInit subscribes to before anything is read. Saving and
 * deleting all finish in one method, which closes the page after the first success and otherwise
 * leaves it open for another try.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { format } from 'date-fns/format';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { SceneType } from '../../../core/codes/scene-types';
import type { SmartScene } from '../../../core/records/home';
import type { SceneDetail, SleepCurve } from '../../../core/records/scene';
import { StaticVariable } from '../../../core/static-variable';
import { CommonService } from '../../../services/common.service';
import { CurrentHome } from '../../../services/home/current-home';
import { editingMode } from '../../../services/scene-editing/editing-modes';
import { type WriteOutcome, STALE } from '../../../services/requests/sure-writes';
import { namedCurves } from '../../../services/scene-editing/curve-names';
import { follow } from '../../../services/scene-editing/follow';
import { FreshHome } from '../../../services/scene-editing/fresh-home';
import { HeldScene, curveIn } from '../../../services/scene-editing/held-scene';
import { LONGEST_NAME, curveFault, sceneFault } from '../../../services/scene-editing/scene-bodies';
import { SceneDraft } from '../../../services/scene-editing/scene-draft';
import {
  type Caches,
  type Owner,
  loadedAccessories,
  loadedUnits,
  pickedAccessories,
  pickedUnits,
} from '../../../services/scene-editing/scene-entries';
import { readTimeRule, repeatLabel } from '../../../services/scenes/time-rule';
import { StorageService } from '../../../services/storage.service';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { SceneRowsComponent } from '../../../ui/scene-rows/scene-rows.component';
import { ScrollEndsTypingDirective } from '../../../ui/scroll-ends-typing.directive';
import { WheelPickers } from '../../../ui/wheel-picker/wheel-pickers';
import { SceneDevicesComponent } from './scene-devices.component';

/** The refusals of a scene that the user is told. */
const TOLD = [STALE, '201', '202', '203', '204', '400', '500'];

/** Edits one scene, or one sleep curve. Nothing reaches the service before the user finishes. */
@Component({
  selector: 'page-scene-detail',
  providers: [HeldScene],
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FormFieldComponent,
    NotLoadedComponent,
    PageHeaderComponent,
    PictureComponent,
    SceneDevicesComponent,
    SceneRowsComponent,
    ScrollEndsTypingDirective,
    TranslatePipe,
  ],
  templateUrl: './scene-detail.page.html',
  styleUrl: './scene-detail.page.scss',
})
export class SceneDetailPage extends BaseComponent implements OnInit {
  /** As the list has it; for a curve, the sleep management scene. */
  readonly smartScene = input.required<SmartScene>();
  readonly smartList = input<readonly SmartScene[]>();
  /** Absent for a new curve. It is only read: edits that are given up leave nothing behind. */
  readonly curve = input<SleepCurve>();

  private readonly held = inject(HeldScene);
  private readonly freshHome = inject(FreshHome);
  private readonly currentHome = inject(CurrentHome);
  private readonly storageService = inject(StorageService);
  private readonly commonService = inject(CommonService);
  private readonly wheelPickers = inject(WheelPickers);

  protected readonly longestName = LONGEST_NAME;
  /**
   * The draft hangs on the smartScene input: another scene object there makes a new, empty draft
   * and drops the entries of the old one.
   */
  protected readonly draft = computed(() => new SceneDraft(this.smartScene().type));
  protected readonly mode = computed(() => editingMode(this.draft().type));
  protected readonly isCurve = computed(() => this.draft().type === SceneType.SLEEP_MANAGEMENT);
  protected readonly isAutomatic = computed(() => this.draft().type === SceneType.AUTOMATIC);
  protected readonly title = computed(() => {
    if (!this.isCurve()) return this.smartScene().smartName;
    return this.curve() ? '编辑场景' : '添加场景';
  });

  protected readonly smartName = signal('');
  /**
   * Starts from the curve input and can then be written like a plain signal; another curve object
   * there resets it.
   */
  protected readonly curveName = linkedSignal(() => this.curve()?.curveName ?? '');
  protected readonly selectSbr = linkedSignal(() => this.curve()?.sbrList?.[0]);
  protected readonly iptTime = signal('');
  /**
   * Undefined means that no days are known, and the label is then the general weekly text. An
   * empty array still goes through repeatLabel.
   */
  private readonly preWeekDays = signal<number[] | undefined>(undefined);
  protected readonly repeatDay = computed(() => {
    const days = this.preWeekDays();
    const language = this.translate.getCurrentLang() === 'en_US' ? 'en_US' : 'zh_CN';
    return days ? repeatLabel(days, language, (key) => this.text(key)) : this.text('SCENE.WEEKLY');
  });

  /** Whether leaving asks first. */
  private isClick = false;
  /**
   * Starts as the current home and gives way to the homeId of the loaded scene if that has one.
   */
  private homeId = StaticVariable.currentHomeId;
  private smartId: SmartScene['smartId'] = '';
  private loaded?: SceneDetail;
  /** Why the scene is not there, once that is known. */
  protected readonly loadFailure = signal<string | undefined>(undefined);
  /** Before that nothing can be changed. A stored curve that was not read again shows as the list had it. */
  protected readonly isThere = computed(
    () => !!this.held.detail() || (this.isCurve() && (!this.curve() || !!this.loadFailure())),
  );
  /**
   * True from the moment a new curve is sent, and for good once it has been created.
   */
  private isCreating = false;
  private hasEnded = false;
  private readonly asking = new Busy();

  constructor() {
    super();
    // show reads and writes signals such as the draft and the curve's name. Without untracked they
    // would become dependencies, and an edit would run the merge again.
    effect(() => {
      const scene = this.held.detail();
      if (scene) untracked(() => this.show(scene));
    });
  }

  /**
   * Sets up the event handlers, then opens the held scene, then reads. The order matters, because
   * the read takes no arguments and relies on the ids given to open.
   */
  ngOnInit(): void {
    this.smartId = this.smartScene().smartId;
    this.subscribe('detail', () => void this.registerBackEvent());
    // The flags become day numbers counted from 1: true, false, true gives 1 and 3.
    this.subscribe('updateRepeatDaySuccess', (days) =>
      this.preWeekDays.set(days.flatMap((isChosen, index) => (isChosen ? index + 1 : []))),
    );
    this.subscribe('selectIuList', (picked) =>
      this.draft().pick(pickedUnits(picked, this.owner(), this.caches()), undefined),
    );
    this.subscribe('selectPlcList', (picked) =>
      this.draft().pick(undefined, pickedAccessories(picked, this.owner(), this.caches())),
    );
    // A curve has one pillow, so only the first is taken; an empty choice clears the selection.
    this.subscribe('selectSbrList', ([pillow]) => this.selectSbr.set(pillow));
    // An event without an id keeps the present one.
    this.subscribe('smartId', (smartId) => (this.smartId = smartId ?? this.smartId));
    this.subscribe('light-hour', (choice) => this.draft().setOffTimer(choice));
    this.held.open(this.homeId, this.smartId);
    // A new curve takes nothing from its scene.
    if (!this.isCurve() || this.curve()) void this.getSceneDetail();
  }

  ionViewWillLeave(): void {
    this.wheelPickers.cancelAll();
  }

  /**
   * Leaves at once if nothing was begun, and otherwise only after the right button of the
   * question. Any other outcome, a missing answer included, stays on the page. If this page is not
   * on top, the stack is popped without asking.
   */
  protected async registerBackEvent(): Promise<void> {
    if (!this.isOnTop) return this.pages.pop();
    if (this.isClick) {
      const answer = await this.asking.run(() =>
        this.showCustomConfirm({
          mark: undefined,
          message: this.text('SCENE.SURE_ABANDON_EDITSCENE'),
          left: this.text('COMMON.CANCEL'),
          right: this.text('COMMON.OK'),
        }),
      );
      if (answer?.button !== 'right') return;
    }
    await this.closePage();
  }

  /**
   * Called when an edit begins, not when it ends, so a picker that is opened and cancelled also
   * makes leaving ask. Nothing in this class takes the mark back.
   */
  protected markEdited(): void {
    this.isClick = true;
    this.pages.keepFromSwipe(this.element);
  }

  protected getValue(name: string): void {
    this.markEdited();
    (this.isCurve() ? this.curveName : this.smartName).set(name);
  }

  protected async setDate(): Promise<void> {
    this.markEdited();
    if (this.wheelPickers.isOpen) return;
    // Without a time the wheels start at the present one, as in 07:05. If the picker brings back
    // no time, the old value stays.
    const start = this.iptTime() || format(new Date(), 'HH:mm');
    const time = await this.wheelPickers.askTime(this.text('SCENE.TIME'), start, { isChinese: true });
    if (time) this.iptTime.set(time);
  }

  protected setRepeat(): void {
    this.markEdited();
    void this.pages.push('RepeatPage', {
      repeatDayList: (this.preWeekDays() ?? []).map((code) => ({ code })),
    });
  }

  /** 0 for the devices, 1 for a curve's pillow. */
  protected addDevice(curveAddType: 0 | 1): void {
    // The picker gets one flat list of units and one of accessories, whatever section they stand
    // in. Its choice comes back through the selectIuList, selectPlcList and selectSbrList events.
    this.markEdited();
    const sections = this.draft().sections();
    const pillow = this.selectSbr();
    void this.pages.push('AddDevicePage', {
      iuList: sections.flatMap(({ units }) => units),
      plcList: sections.flatMap(({ accessories }) => accessories),
      sbrList: pillow ? [pillow] : [],
      smartId: this.smartId,
      smartType: this.draft().type,
      curveAddType,
    });
  }

  /**
   * Saves a scene that is not a curve. It refuses while the scene is not there, then lets
   * sceneFault check the input together with the list of scenes, and sends only if no fault key
   * comes back.
   */
  protected async done(): Promise<void> {
    if (!this.isThere()) return this.commonService.showToast(this.loadFailure());
    const scene = {
      homeId: this.homeId,
      smartId: this.smartId,
      smartName: this.smartName(),
      time: this.iptTime(),
      days: this.preWeekDays() ?? [],
      draft: this.draft(),
    };
    const fault = sceneFault(scene, this.smartList() ?? []);
    if (fault) return this.commonService.showToast(this.text(fault));
    this.end(await this.held.update(scene), { told: TOLD });
  }

  /**
   * Creates or updates a curve; without a stored curve there is no curveId, and a second tap could
   * create a second one. The flag prevents that, and is set only after the fault check so that a
   * faulty input does not lock the button.
   */
  protected async doneCurve(): Promise<void> {
    if (this.isCreating || !this.isThere()) return;
    const stored = this.curve();
    const curve = {
      homeId: this.homeId,
      curveId: stored?.curveId,
      updateTime: stored?.updateTime,
      curveName: this.curveName(),
      pillow: this.selectSbr(),
      draft: this.draft(),
    };
    const fault = curveFault(curve);
    if (fault) return this.commonService.showToast(this.text(fault));
    this.isCreating = !stored;
    const outcome = await this.held.saveCurve(curve);
    // A failed creation frees the button for another try.
    if (!outcome.isDone) this.isCreating = false;
    this.end(outcome, { success: stored ? '睡眠联动场景更新成功' : '睡眠联动场景创建成功' });
  }

  /**
   * The question runs through the same Busy as the one on leaving. Of the refusals, only a stale
   * scene is told to the user.
   */
  protected async toDelete(): Promise<void> {
    this.markEdited();
    if (!(await this.asking.run(() => this.showConfirm(this.text('SCENE.SURE_DELETE_SCENE'))))) return;
    const outcome = await this.held.remove(this.smartScene());
    this.end(outcome, { success: this.text('SCENE.DELETE_SUCCESS'), told: [STALE] });
  }

  /**
   * No list of codes is given to end, so the message of any refusal that brings a reply is shown.
   */
  protected async toDeleteCurve(curve: SleepCurve): Promise<void> {
    this.end(await this.held.deleteCurve(curve), { success: '睡眠联动场景删除成功' });
  }

  /** The first success closes the page; what a second tap brings after that is of no interest. */
  private end(
    { isDone, reply }: WriteOutcome<unknown>,
    { success, told }: { success?: string; told?: string[] },
  ) {
    // hasEnded stays false after a failure, so the next attempt is handled in full. A failure
    // shows its message only if there is a reply, and if its code is in told whenever told is
    // given.
    if (this.hasEnded) return;
    this.hasEnded = isDone;
    if (isDone) {
      this.commonService.showToast(success);
      void this.closePage();
    } else if (reply && (told?.includes(reply.code) ?? true)) {
      this.commonService.showToast(reply.message);
    }
  }

  /**
   * Reads the scene, and can be run again after a failure. The form is not filled here on success:
   * that happens in the constructor's effect. An arrow function in a field keeps its this when it
   * is handed on.
   */
  protected readonly getSceneDetail = async (): Promise<void> => {
    const reply = await this.whileReading(this.held.read());
    // The page may have gone while the reply was on its way.
    if (this.destroyRef.destroyed) return;
    if (reply?.code !== '200' || !reply.data) {
      // The service's own message is used only for a code other than 200. No reply, or a 200
      // without data, gives the network text.
      this.loadFailure.set((reply?.code !== '200' && reply?.message) || this.text('COMMON.CHECK_NET'));
      // A stored curve falls back to the devices from the list. Together with loadFailure this
      // makes isThere true, so it can be edited, while an ordinary scene stays closed.
      const curve = this.curve();
      if (curve) this.showDevices(curve);
      return;
    }
    this.loadFailure.set(undefined);
    // Comes after the failure is cleared, so the scene can be edited while the home is still being
    // read.
    const home = await this.freshHome.read();
    this.draft().refreshSteps(home?.deviceList?.[0]);
  };

  /** What the user has changed by then stays. */
  private show(scene: SceneDetail): void {
    // The scene shown before is the yardstick for what the user changed. With 'old' loaded and
    // 'new' typed, the name differs from the earlier one, so a second read leaves 'new' standing.
    const before = this.loaded;
    this.loaded = scene;
    this.homeId = scene.homeId ?? this.homeId;
    this.smartId = scene.smartId;
    const [was, is] = [readTimeRule(before?.timeRule), readTimeRule(scene.timeRule)];
    follow(this.smartName, before?.smartName ?? '', scene.smartName ?? '');
    follow(this.iptTime, was?.time ?? '', is?.time ?? '');
    follow(this.preWeekDays, was?.days, is?.days);
    // The devices are replaced as a whole, and only while the draft is untouched. A typed name
    // alone does not hold back units that somebody else added.
    if (this.isCurve()) this.showCurve(before, scene);
    else if (!this.draft().isTouched) this.showDevices(scene);
  }

  /**
   * Merges the stored curve into the form as show does for a scene. A new curve has no counterpart
   * in the list and is left alone.
   */
  private showCurve(before: SceneDetail | undefined, scene: SceneDetail): void {
    const listed = this.curve();
    if (!listed) return;
    // On the first read no earlier scene exists, so the curve from the list is what changes are
    // measured against.
    const was = curveIn(before, listed.curveId) ?? listed;
    const home = this.currentHome.read();
    // The list names a pillow that the stored home may not have yet.
    const sbrList = [...(home?.sbrList ?? []), ...(listed.sbrList ?? [])];
    const [curve] = namedCurves([curveIn(scene, listed.curveId) ?? listed], { ...home, sbrList });
    follow(this.curveName, was.curveName, curve.curveName);
    // The pillow follows the stored curve only while the selected one still has the address of the
    // earlier one. If the user has picked another, or cleared it, that stays.
    if (this.selectSbr()?.deviceMac === was.sbrList?.[0]?.deviceMac) this.selectSbr.set(curve.sbrList?.[0]);
    if (!this.draft().isTouched) this.showDevices(curve);
  }

  /** The draft's entries change in place, and what is stored must not. */
  private showDevices(stored: SceneDetail | SleepCurve): void {
    const actions = structuredClone(stored);
    const caches = this.caches();
    // Both lists are replaced together, and a list that is absent counts as empty, so no entry of
    // the earlier state is left over.
    this.draft().iuList.set(loadedUnits(actions.iuList ?? [], caches, StaticVariable.isShowModel));
    this.draft().plcList.set(loadedAccessories(actions.plcList ?? [], caches));
  }

  /**
   * Built anew for each event, because smartId can change while the page is open.
   */
  private owner(): Owner {
    return { type: this.draft().type, smartId: this.smartId, isCurve: this.isCurve() };
  }

  /**
   * Read at the time of use, so a choice that comes back later meets the home and the stored lists
   * as they are then.
   */
  private caches(): Caches {
    return {
      homeDetail: this.currentHome.read(),
      capabilities: this.storageService.get('iuAllListToSmart:'),
      iuList: this.storageService.get('iuList'),
      plcList: this.storageService.get('plcList'),
    };
  }
}
