/*
 * Lets the user tick devices from an offer and delivers them in one of two ways. For room
 * management the choice is published as 'getSelected' and saved later by that page; otherwise the
 * opener's `save` function is called and its outcome decides whether the page closes. `tiles`
 * supplies the device objects, `chosen` collects those very objects, and `saveAdd` picks the way.
 * `isBusy` and `isClosing` together keep a choice from being delivered twice.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import type { RoomDetailOutDto, UnSelectDevice } from '../../../core/records/room';
import { CommonService } from '../../../services/common.service';
import type { WriteOutcome } from '../../../services/requests/sure-writes';
import { type RoomDevice, offeredDevices, selectionOf } from '../../../services/rooms/room-devices';
import { ROOM_FAILURES, ROOM_REFUSALS } from '../../../services/rooms/room-requests';
import { DeviceTileComponent } from '../../../ui/device-tile/device-tile.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { pickerPicture } from '../room-pictures';

/** Picks devices that are in no room for one room, and has them saved there, or hands them to room management. */
@Component({
  selector: 'page-select-device',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DeviceTileComponent, PageHeaderComponent],
  template: `
    <app-page-header [asksFirst]="true" (back)="goBack()" />
    <h2 aria-live="polite">
      已选择<span class="figure">{{ chosen().length }}</span
      >个设备
    </h2>
    <main>
      <div class="group two-up">
        @for (tile of tiles(); track tile.device.key) {
          <app-device-tile
            [picture]="tile.picture"
            [name]="tile.device.name ?? ''"
            [room]="tile.room"
            [selected]="chosen().includes(tile.device)"
            (selectedChange)="selectDevice(tile.device)"
          />
        }
      </div>
    </main>
    <div class="footer">
      <button type="button" class="button" [attr.aria-busy]="isBusy()" (click)="saveAdd()">确定</button>
    </div>
  `,
  styles: `
    h2 {
      padding: 0 var(--space-edge) var(--space-lines);
      font: var(--type-heading);
      font-weight: var(--weight-strong);
    }
    .figure {
      display: inline-block;
      min-width: 36px;
      font: var(--figure-card);
      font-size: 30px;
      text-align: center;
    }
    .group {
      padding-top: 6px;
    }
  `,
})
export class SelectDevicePage extends BaseComponent {
  /** The room to fill, as its opener holds it. It is never changed here. */
  readonly roomDetailOutDto = input.required<RoomDetailOutDto>();
  /**
   * The devices on offer. Left out, it is passed on as undefined to `offeredDevices`.
   */
  readonly unSelectDevice = input<UnSelectDevice>();
  readonly fromPage = input<'roomManage'>();
  /** Saves the room with the picked devices. Room management saves later. */
  readonly save = input<(picked: RoomDevice[]) => Promise<WriteOutcome<unknown>>>();

  private readonly commonService = inject(CommonService);

  /**
   * The room name is read through a cast because the device type does not promise one; a tile
   * without it gets undefined.
   */
  protected readonly tiles = computed(() =>
    offeredDevices(this.unSelectDevice()).map((device) => ({
      device,
      picture: pickerPicture(device),
      room: (device.entry as { groupName?: string }).groupName,
    })),
  );
  /** In the order of the taps. */
  protected readonly chosen = signal<RoomDevice[]>([]);
  /** While the save runs and while the page closes: a further tap would give the room its devices twice. */
  protected readonly isBusy = signal(false);
  /**
   * Set by `goBack` and not taken back, since the page is on its way out from then on.
   */
  private isClosing = false;

  constructor() {
    super();
    // The 'selectDevice' event closes the page just as the back button does, without delivering a
    // choice.
    this.subscribe('selectDevice', () => this.goBack());
    // The listener in room management is meant for one visit to this page, so the topic is
    // released when the page goes, whether or not anything was chosen.
    this.destroyRef.onDestroy(() => this.events.unsubscribe('getSelected'));
  }

  protected selectDevice(device: RoomDevice): void {
    // Devices are compared by identity, so `chosen` has to hold the same objects as `tiles`.
    // Tapping A, B and A again leaves B alone. A new array is made each time, because a signal
    // takes no notice of one changed in place.
    this.chosen.update((chosen) =>
      chosen.includes(device) ? chosen.filter((other) => other !== device) : [...chosen, device],
    );
  }

  protected async saveAdd(): Promise<void> {
    // Closing takes a moment during which the button can still be tapped, so this checks for
    // closing as well as for a running save.
    if (this.isBusy() || this.isClosing) return;
    if (!this.chosen().length) return this.commonService.showToast('请选择设备添加');
    // Any opener other than room management has the devices saved at once, and the page then stays
    // open until the outcome is known.
    if (this.fromPage() !== 'roomManage') return this.updateRoom();
    // Has to go out before the page closes, because the topic is released when the page is
    // destroyed.
    this.events.publish('getSelected', selectionOf(this.chosen()));
    this.goBack();
  }

  private async updateRoom(): Promise<void> {
    this.isBusy.set(true);
    // Without a `save` function the outcome is undefined: no message is shown and the page stays
    // open.
    const outcome = await this.save()?.(this.chosen());
    // No tap can slip in between this and `goBack` below, which sets `isClosing` in the same run
    // without waiting.
    this.isBusy.set(false);
    const reply = outcome?.reply;
    if (outcome?.isDone) {
      this.commonService.showToast('添加成功');
      this.goBack();
    } else if (reply && [...ROOM_REFUSALS, ...ROOM_FAILURES].includes(reply.code)) {
      // Just the codes listed as room refusals or failures are reported here; after any other
      // failure the page stays open with its choice and says nothing. A reply without a message
      // leaves the text ending after the comma.
      this.commonService.showToast(`添加失败，${reply.message ?? ''}`);
    }
  }

  protected goBack(): void {
    this.isClosing = true;
    void this.closePage();
  }
}
