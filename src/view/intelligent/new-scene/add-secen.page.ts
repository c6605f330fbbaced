import {
  ChangeDetectionStrategy,
  Component,
  type WritableSignal,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { PageOverlays } from '../../../core/overlays/page-overlays';
import type { SmartScene } from '../../../core/records/home';
import type { RepeatDayEntry } from '../../../core/records/scene';
import { CommonService } from '../../../services/common.service';
import { CurrentHome } from '../../../services/home/current-home';
import { nameFault, noLongerThan, noSigns, notAmong, notEmpty } from '../../../services/names';
import {
  type AccessoryEntry,
  type UnitEntry,
  accessoryAction,
  accessoryAsItIs,
  unitAction,
  unitAsItIs,
  withWayToggled,
} from '../../../services/scenes/new-scene';
import { SceneCreation } from '../../../services/scenes/scene-creation';
import { SceneModeImgService } from '../../../services/scenes/scene-mode-img.service';
import { writeTimeRule } from '../../../services/scenes/time-rule';
import { StorageService } from '../../../services/storage.service';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { AccessoryCardComponent } from '../../../ui/scene-cards/accessory-card.component';
import { inCardOrder, unitCardLook } from '../../../ui/scene-cards/card-looks';
import { UnitCardComponent } from '../../../ui/scene-cards/unit-card.component';
import { SceneRowsComponent } from '../../../ui/scene-rows/scene-rows.component';
import { ScrollEndsTypingDirective } from '../../../ui/scroll-ends-typing.directive';
import { WheelPickers } from '../../../ui/wheel-picker/wheel-pickers';
import { accessoryLook } from './accessory-look';

/** Puts a new manual or timed scene together. Every device starts as it is now. */
@Component({
  selector: 'page-add-secen',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    AccessoryCardComponent,
    NothingComponent,
    PageHeaderComponent,
    SceneRowsComponent,
    ScrollEndsTypingDirective,
    TranslatePipe,
    UnitCardComponent,
  ],
  templateUrl: './add-secen.page.html',
  styles: `
    main {
      padding-top: var(--space-lines);
    }
  `,
})
export class AddSecenPage extends BaseComponent {
  /** 1 a manual scene, 2 a timed one. */
  readonly secen_mode = input.required<1 | 2>();
  /** The home's scenes, whose names are taken. */
  readonly smartList = input<readonly SmartScene[]>();
  private readonly sceneCreation = inject(SceneCreation);
  private readonly pictures = inject(SceneModeImgService);
  private readonly pageOverlays = inject(PageOverlays);
  private readonly wheelPickers = inject(WheelPickers);
  private readonly storageService = inject(StorageService);
  private readonly currentHome = inject(CurrentHome);
  private readonly commonService = inject(CommonService);

  protected readonly isTimed = computed(() => this.secen_mode() === 2);
  private readonly save_secen_mode = computed(() => (this.isTimed() ? '6' : '5'));
  protected readonly smartName = signal('');
  protected readonly showTime = signal('');
  /** Nothing until the days have been asked for. */
  private readonly repeatDayList = signal<RepeatDayEntry[] | undefined>(undefined);
  protected readonly iuList = signal<UnitEntry[]>([]);
  protected readonly plcList = signal<AccessoryEntry[]>([]);

  protected readonly unitCards = computed(() =>
    this.iuList().map((entry) => ({ entry, look: unitCardLook(entry, this.pictures) })),
  );
  protected readonly accessoryCards = computed(() =>
    inCardOrder(this.plcList()).map((entry) => ({ entry, look: accessoryLook(entry) })),
  );
  protected readonly showRepeatDay = computed(() => {
    const days = this.repeatDayList();
    if (!days) return '';
    if (!days.length) return this.text('SCENE.NO_REPEAT');
    if (days.map(({ code }) => code).join() === '1,2,3,4,5') return this.text('SCENE.WEEK_DAY');
    return this.text('SCENE.WEEKLY') + days.map(({ chinese }) => chinese).join('、');
  });

  /** Stays set after a success, while the page closes. */
  private isSaving = false;
  private readonly busy = new Busy();

  constructor() {
    super();
    this.pages.keepFromSwipe(this.element);
    this.subscribe('selectIuList', (units) => {
      const cards = this.storageService.get('iuList') ?? [];
      this.iuList.set(units.map((unit) => unitAsItIs(unit, cards)));
    });
    this.subscribe('selectPlcList', (accessories) => {
      const cards = this.storageService.get('plcList') ?? [];
      this.plcList.set(accessories.map((accessory) => accessoryAsItIs(accessory, cards)));
    });
    this.subscribe('repeatDayList', (days) => this.repeatDayList.set(days));
    this.subscribe('detail2', () => void this.registerBackEvent());
  }

  ionViewWillLeave(): void {
    this.wheelPickers.cancelAll();
  }

  protected async clickSelectTime(): Promise<void> {
    const start = this.showTime() || new Date().toTimeString().slice(0, 5);
    const time = await this.busy.run(() => this.wheelPickers.askTime('时间', start, { isChinese: true }));
    if (time) this.showTime.set(time);
  }

  protected showSelectWeek(): void {
    void this.pages.push('RepeatPage', { repeatDayList: this.repeatDayList() ?? [] });
  }

  protected addDevice(): void {
    const [iuList, plcList, smartType] = [this.iuList(), this.plcList(), this.save_secen_mode()];
    void this.pages.push('AddDevicePage', { iuList, plcList, smartType });
  }

  /** The editor writes into the entry itself. */
  protected async showDetail(entry: UnitEntry): Promise<void> {
    await this.busy.run(() => this.pageOverlays.show('IuDetailPage', { entry }, 'sheet').answer);
    this.iuList.update((entries) => [...entries]);
  }

  protected changeType(entry: AccessoryEntry, way: number): void {
    this.plcList.update((entries) =>
      entries.map((one) => (one.plcCode === entry.plcCode ? withWayToggled(one, way) : one)),
    );
  }

  protected async remove<T>(list: WritableSignal<T[]>, entry: T): Promise<void> {
    if (await this.busy.run(() => this.showConfirm(this.text('SCENE.SURE_DELETE_AIR')))) {
      list.update((entries) => entries.filter((one) => one !== entry));
    }
  }

  protected async registerBackEvent(): Promise<void> {
    const buttons = { left: this.text('COMMON.CANCEL'), right: this.text('COMMON.OK') };
    if (await this.busy.run(() => this.showConfirm(this.text('SCENE.SURE_ABANDON_EDITSCENE'), buttons))) {
      await this.closePage();
    }
  }

  protected async done(): Promise<void> {
    if (this.isSaving) return;
    const fault = this.whatIsMissing();
    if (fault) return this.commonService.showToast(this.text(fault));
    const gateways = this.currentHome.loaded()?.deviceList ?? [];
    const timing = { time: this.showTime(), days: this.repeatDayList()?.map(({ code }) => code) ?? [] };
    this.isSaving = true;
    this.isSaving = await this.sceneCreation.create({
      smartName: this.smartName(),
      type: this.save_secen_mode(),
      iuList: this.iuList().map((unit) => unitAction(unit, gateways)),
      plcList: this.plcList().map(accessoryAction),
      ...(this.isTimed() && { openFlg: '1', timeRule: writeTimeRule(timing) }),
    });
    if (this.isSaving && !this.destroyRef.destroyed) await this.pages.popToRoot();
  }

  /** The key of the text that says why the scene cannot be sent. */
  private whatIsMissing(): string | undefined {
    const sameType = this.smartList()?.filter(({ type }) => type === this.save_secen_mode()) ?? [];
    const fault = nameFault(
      this.smartName(),
      notAmong(
        sameType.map(({ smartName }) => smartName),
        'SCENE.SCENE_NAME_DUPLICATE',
      ),
      notEmpty('SCENE.SCENE_NAME_NULL'),
      noSigns('COMMON.ERROR_EMOJI'),
      noLongerThan(10, 'SCENE.VALID_NAME'),
    );
    if (fault) return fault;
    if (!this.iuList().length && !this.plcList().length) return 'SERVE.ADD_FAIL_2';
    return this.isTimed() && !this.showTime() ? 'SERVE.ADD_FAIL_3' : undefined;
  }
}
