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
import { SceneType } from '../../../core/codes/scene-types';
import { sameIuId } from '../../../core/ids';
import type { LinkageUnit } from '../../../core/records/linkage';
import { CommonService } from '../../../services/common.service';
import { FreshHome } from '../../../services/scene-editing/fresh-home';
import { cardOf, unitsOfHome, withState } from '../../../services/scenes/linkage/linkage-units';
import { StorageService } from '../../../services/storage.service';
import { DevicePickerComponent } from '../../../ui/device-picker/device-picker.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';

/** The units that a linkage scene drives. The count, "all" and the answer go by the units that show. */
@Component({
  selector: 'page-auto-secen-add-device',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DevicePickerComponent, NotLoadedComponent, NothingComponent, PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'SERVE.ADD_AIR' | translate">
      <button type="button" class="text-button finish" (click)="done()">{{ 'FINISH' | translate }}</button>
    </app-page-header>
    <app-device-picker
      [rooms]="groupList()"
      [tiles]="tiles()"
      [count]="allIuListCopy()?.length ? chosen().length : undefined"
      [allSelected]="selected()"
      [(room)]="index"
      (pick)="selectDevice($event)"
      (pickAll)="selectAllDevice()"
    >
      @if (smartType() === CLEANING) {
        <p>智能净化功能仅对带有健康模块的空调或全热交换器有效</p>
      }
      @if (hasFailed()) {
        <app-not-loaded [again]="getFamilInfo" />
      } @else if (!allIuListCopy()) {
        <div class="awaited"></div>
      } @else if (hasNoUnits()) {
        <app-nothing picture="nothing-devices" [text]="'FAMILY_DETAIL.NO_AIR' | translate" />
      }
    </app-device-picker>
  `,
  styles: `
    p {
      padding: 0 var(--space-edge) var(--space-parts);
      color: var(--text-quiet);
      font: var(--type-label);
    }
  `,
})
export class AutoSecenAddDevicePage extends BaseComponent implements OnInit {
  /** The units that the scene has, and those that it may take. */
  readonly selectIuIdList = input<readonly string[]>();
  readonly allIuIdList = input<readonly string[]>();
  /** Only handed back. */
  readonly smartId = input<number | ''>();
  readonly smartType = input<string>();
  protected readonly CLEANING = SceneType.CLEANING;
  /** Taken along, but of no weight: a scene's monitor is fixed, and only units are chosen here. */
  readonly boxCode = input<string>();
  readonly allBoxCodeList = input<readonly string[]>();
  readonly falseFlg = input<boolean>();
  readonly curveAddType = input<number>();
  private readonly freshHome = inject(FreshHome);
  private readonly storageService = inject(StorageService);
  private readonly commonService = inject(CommonService);

  /** Nothing until the home has loaded. */
  protected readonly allIuListCopy = signal<LinkageUnit[] | undefined>(undefined);
  protected readonly groupList = signal<string[]>([]);
  protected readonly hasFailed = signal(false);
  protected readonly hasNoUnits = signal(false);
  /** The room that shows, or -1. */
  protected readonly index = signal(-1);

  private readonly allIuList = computed(() => {
    const room = this.groupList()[this.index()];
    return this.allIuListCopy()?.filter(({ groupName }) => this.index() < 0 || groupName === room) ?? [];
  });
  protected readonly tiles = computed(() =>
    this.allIuList().map(({ iuName, groupName, selected = false }) => ({
      name: iuName,
      room: groupName,
      picture: 'indoor_unit',
      selected,
    })),
  );
  protected readonly chosen = computed(() => this.allIuList().filter(({ selected }) => selected));
  protected readonly selected = computed(
    () => !!this.chosen().length && this.chosen().length === this.allIuList().length,
  );
  private isDone = false;

  ngOnInit(): void {
    void this.getFamilInfo();
  }

  protected readonly getFamilInfo = async (): Promise<void> => {
    const reply = await this.freshHome.ask();
    const home = reply?.code === '200' ? reply.data?.homeDetail : undefined;
    this.hasFailed.set(!home);
    if (!home) return;
    const units = unitsOfHome(home, this.allIuIdList() ?? []).map((unit) => ({
      ...unit,
      selected: !!this.selectIuIdList()?.some((iuId) => sameIuId(iuId, unit.iuId)),
    }));
    const rooms = new Set(home.groupList?.map(({ groupName }) => groupName));
    this.groupList.set([...rooms].filter((room) => units.some(({ groupName }) => groupName === room)));
    this.allIuListCopy.set(units);
    this.hasNoUnits.set(!units.length);
  };

  protected selectDevice(position: number): void {
    const unit = this.allIuList()[position];
    this.select([unit], !unit.selected);
  }

  protected selectAllDevice(): void {
    this.select(this.allIuList(), !this.selected());
  }

  private select(units: readonly LinkageUnit[], selected: boolean): void {
    this.allIuListCopy.update((all) =>
      all?.map((unit) => (units.includes(unit) ? { ...unit, selected } : unit)),
    );
  }

  protected async done(): Promise<void> {
    // An empty choice would take every unit out of the scene.
    if (!this.allIuListCopy()) return this.closePage();
    const cards = this.storageService.get('iuList') ?? [];
    const silent = this.chosen()
      .map((unit) => cardOf(unit, cards))
      .find((card) => card && !card.haveStatus);
    if (silent) return this.commonService.showToast(silent.iuName + this.text('ADD_DEVICE.TOAST_1'));
    if (this.isDone) return;
    this.isDone = true;
    const selectIuList = this.chosen().map((unit) => withState(unit, cards));
    await this.closePage();
    this.events.publish('selectIuListBoxScene', { smartId: this.smartId(), selectIuList });
  }
}
