/*
 * Offers the devices of a freshly read home for ticking and publishes the choice once the page has
 * closed. The offer and the ticks are kept apart: `offer` is replaced at each successful reading,
 * while `ticks` holds keys that start from the inputs and change with taps. The shown tiles, the
 * count and the state of "all" are computed from the two. `done` matches the ticks against the
 * offer again, so a ticked device that the home no longer offers is not published.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { CommonService } from '../../../services/common.service';
import {
  type DeviceOffer,
  type Offered,
  accessoryKey,
  byKey,
  deviceOffer,
  pillowKey,
  ticked,
  unitKey,
} from '../../../services/scene-editing/device-offer';
import { FreshHome } from '../../../services/scene-editing/fresh-home';
import { StorageService } from '../../../services/storage.service';
import { DevicePickerComponent, type PickerTile } from '../../../ui/device-picker/device-picker.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { accessoryKindPicture } from '../../../ui/picture/device-pictures';

/** The devices of a scene, or the pillow of a sleep curve. The choice goes to the page below by the event bus. */
@Component({
  selector: 'page-add-device',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DevicePickerComponent, NotLoadedComponent, PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'SERVE.ADD_AIR' | translate">
      <button type="button" class="text-button finish" (click)="done()">{{ 'FINISH' | translate }}</button>
    </app-page-header>
    <app-device-picker
      [rooms]="rooms()"
      [tiles]="tiles()"
      [count]="picksPillow() ? undefined : selectedDeviceNum()"
      [allSelected]="selected()"
      [(room)]="index"
      (pick)="select($event)"
      (pickAll)="selectAllDevice()"
    >
      @if (hasFailed()) {
        <app-not-loaded [again]="getIuList" />
      } @else if (!offer()) {
        <div class="awaited"></div>
      }
    </app-device-picker>
  `,
})
export class AddDevicePage extends BaseComponent {
  /** What is chosen so far. */
  readonly iuList = input<readonly { iuId: string }[]>();
  /**
   * Accessories and pillows go into the same set of ticks as the units, each under the key made by
   * its own function.
   */
  readonly plcList = input<readonly { plcCode: string }[]>();
  readonly sbrList = input<readonly { deviceMac: string }[]>();
  /** Only handed back. */
  readonly smartId = input<number | ''>();
  /** Every type of scene is offered the same devices. */
  readonly smartType = input<string>();
  /** 1 chooses a pillow. */
  readonly curveAddType = input<number>();

  private readonly freshHome = inject(FreshHome);
  private readonly storageService = inject(StorageService);
  private readonly commonService = inject(CommonService);

  /**
   * Undefined until the first successful reading; a later one that fails leaves the old offer
   * standing.
   */
  protected readonly offer = signal<DeviceOffer | undefined>(undefined);
  /**
   * Starts from the inputs and is then changed by taps. If an input changes, the set is built anew
   * and the taps are lost.
   */
  private readonly ticks = linkedSignal<ReadonlySet<string>>(
    () =>
      new Set([
        ...(this.iuList() ?? []).map(unitKey),
        ...(this.plcList() ?? []).map(accessoryKey),
        ...(this.sbrList() ?? []).map(pillowKey),
      ]),
  );
  /**
   * Set by the first accepted tap on finish, so that a second one during closing does not publish
   * again.
   */
  private isDone = false;

  protected readonly hasFailed = signal(false);
  /** The room that shows, or -1. */
  protected readonly index = signal(-1);
  protected readonly picksPillow = computed(() => this.curveAddType() === 1);
  protected readonly rooms = computed(() => this.offer()?.groupList.map(({ groupName }) => groupName) ?? []);
  private readonly shown = computed(() => {
    // At -1 no group is found and all devices of the home are shown; the same holds for a place
    // past the last room, as after a reading that brought fewer rooms.
    const devices = this.offer()?.groupList[this.index()]?.devices ?? this.offer()?.all ?? [];
    // Keeps just the pillows when a pillow is being picked, and everything but pillows otherwise.
    return devices.filter(({ kind }) => (kind === 'sbr') === this.picksPillow());
  });
  /**
   * One tile for each shown device in the same order, which lets `select` use a tile's position as
   * a place in `shown`.
   */
  protected readonly tiles = computed(() =>
    this.shown().map((one) => tileOf(one, this.ticks().has(one.key))),
  );
  /**
   * Counts over the whole home and not just the room that shows. Pillows, and ticks for devices no
   * longer on offer, are left out: of 5 ticks with one such device, 4 count.
   */
  protected readonly selectedDeviceNum = computed(
    () => this.offer()?.all.filter(({ kind, key }) => kind !== 'sbr' && this.ticks().has(key)).length,
  );
  /** A home without devices counts as wholly chosen, a room without any does not. */
  protected readonly selected = linkedSignal(() => {
    const tiles = this.tiles();
    // Worked out anew when the tiles change; between those times `selectAllDevice` may set it by
    // hand.
    return tiles.length ? tiles.every(({ selected }) => selected) : this.index() < 0 && !!this.offer();
  });

  ionViewWillEnter(): void {
    // Ionic calls this at each entering, so the home is read again when the user comes back to the
    // page. The ticks are not touched by it.
    void this.getIuList();
  }

  protected select(position: number): void {
    const { kind, key } = this.shown()[position];
    // A pillow takes the place of another one, while other devices are ticked independently.
    if (kind === 'sbr') this.selectAlSbr(key);
    else this.tick([key], !this.ticks().has(key));
  }

  protected selectAllDevice(): void {
    const keys = this.shown().map(({ key }) => key);
    // Touches just the devices that show, so ticks made in other rooms stay. If 2 of 3 are ticked,
    // all 3 become ticked; if all 3 are, they are cleared.
    if (keys.length) this.tick(keys, !this.selected());
    else this.selected.update((selected) => !selected);
  }

  protected async done(): Promise<void> {
    const offer = this.offer();
    // An empty choice would take every device out of the scene.
    if (!offer) return this.closePage();
    // Whole records from the offer, not keys: the listeners receive what the home has just said
    // about the units.
    const units = ticked(offer.allIuList, unitKey, this.ticks());
    const cards = byKey(this.storageService.get('iuList'), unitKey);
    // Looks for the first picked unit whose stored card has no status. A unit without any stored
    // card does not hold up the choice.
    const silent = units.map((unit) => cards.get(unitKey(unit))).find((card) => card && !card.haveStatus);
    if (silent) return this.commonService.showToast(silent.iuName + this.text('ADD_DEVICE.TOAST_1'));
    // Checked after the refusal above, so a refused choice can be corrected and sent again.
    if (this.isDone) return;
    this.isDone = true;

    // Taken before the wait, so the choice stays as it was when finish was tapped. `tick` replaces
    // the set instead of changing it, so this one keeps its content.
    const ticks = this.ticks();
    // The events follow the closing, so the page below hears them after this one has gone.
    await this.closePage();
    if (this.picksPillow()) {
      this.events.publish('selectSbrList', ticked(offer.sbrList, pillowKey, ticks));
    } else {
      this.events.publish('selectIuList', units);
      this.events.publish('selectPlcList', ticked(offer.allPlcList, accessoryKey, ticks));
    }
    // Sent last and for either kind of choice, after the devices it belongs to.
    this.events.publish('smartId', this.smartId());
  }

  protected readonly getIuList = async (): Promise<void> => {
    const home = await this.freshHome.read();
    const iuList = this.storageService.get('iuList') ?? [];
    const plcList = this.storageService.get('plcList') ?? [];
    if (home) this.offer.set(deviceOffer(home, { iuList, plcList }));
    // A failed reading shows as a failure just when there is no earlier offer to go on with.
    this.hasFailed.set(!this.offer());
  };

  /** One pillow at most. */
  private selectAlSbr(key: string): void {
    // Read before the pillows are cleared, or a second tap on the same pillow would tick it again
    // instead of taking it off. With A ticked, tapping A leaves none and tapping B leaves B.
    const wasTicked = this.ticks().has(key);
    // Found by how their keys begin and not through the offer, so a pillow ticked by the input but
    // no longer on offer is cleared as well.
    const pillows = [...this.ticks()].filter((other) => other.startsWith(pillowKey({ deviceMac: '' })));
    this.tick(pillows, false);
    this.tick([key], !wasTicked);
  }

  private tick(keys: readonly string[], isTicked: boolean): void {
    // A copy is needed: the signal would not notice a change inside the same set.
    const ticks = new Set(this.ticks());
    for (const key of keys) ticks[isTicked ? 'add' : 'delete'](key);
    this.ticks.set(ticks);
  }
}

function tileOf({ kind, name, room, plcType }: Offered, selected: boolean): PickerTile {
  // All three pictures are worked out before one is taken, so the accessory lookup also runs for
  // kinds that have no `plcType`.
  const picture = { iu: 'indoor_unit', sbr: 'pillow', plc: accessoryKindPicture(plcType!) }[kind];
  // A device without a picture is shown without its room as well.
  return { name, picture, room: picture && room, selected };
}
