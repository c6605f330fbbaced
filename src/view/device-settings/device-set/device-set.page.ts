/*
 * Shows one device's name, number and room, and passes each change on to a service provided for
 * this page alone. The inputs are first reduced to a kind, a code and an editable name. `ngOnInit`
 * hands these to `DeviceRename`, `DeviceRoom` and, for a pillow, `PillowLink`, so it has to run
 * before saving or opening the room. Each entry to the view reads the room again if there is one
 * to read. In the virtual experience the home id is withheld from the rename, and the room is not
 * read.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { isPresent } from '../../../core/ids';
import { StaticVariable } from '../../../core/static-variable';
import type { PlcData } from '../../../services/accessories/ways';
import { CommonService } from '../../../services/common.service';
import { DeviceRename } from '../../../services/device-settings/device-rename';
import { DeviceRoom } from '../../../services/device-settings/device-room';
import { PillowLink } from '../../../services/device-settings/pillow-link';
import { nameFault, noLongerThan, noSigns, notEmpty } from '../../../services/names';
import { deviceKey } from '../../../services/rooms/room-devices';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { ScrollEndsTypingDirective } from '../../../ui/scroll-ends-typing.directive';

/**
 * Used by the check in `save` and, through `longestName`, by the template, so both work with the
 * same limit.
 */
const LONGEST_NAME = 10;

/** A unit's, an accessory's or a pillow's name, number and room; for a pillow also its battery and its adjustment. */
@Component({
  selector: 'page-device-set',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FormFieldComponent,
    PageHeaderComponent,
    PictureComponent,
    ScrollEndsTypingDirective,
    TranslatePipe,
  ],
  providers: [DeviceRename, DeviceRoom, PillowLink],
  templateUrl: './device-set.page.html',
  styleUrl: './device-set.page.scss',
})
export class DeviceSetPage extends BaseComponent implements OnInit {
  // See `DeviceSetParams`.
  readonly deviceType2 = input<'iu' | 'plc' | 'sbr'>();
  readonly homeId = input<number | string>();
  readonly iuName = input<string>();
  readonly plcName = input<string>();
  readonly iuId = input<string>();
  readonly plcCode = input<string>();
  readonly systemNo = input<string>();
  readonly iuNo = input<string>();
  readonly tiroCode = input<string>();
  readonly tiroName = input<string>();
  readonly updateTime = input<number | ''>();
  readonly groupId = input<number | string>();
  readonly groupName = input<string>();
  readonly virtualExperience = input<boolean>();
  /** The accessory that is tried out there: its room holds nothing else. */
  readonly sample = input<PlcData>();
  readonly mac = input<string>();
  readonly blueStatus = input<string>();
  // Openers hand these on with the rest; they mean nothing here.
  readonly groupx = input<unknown>();
  readonly deviceType = input<unknown>();

  protected readonly room = inject(DeviceRoom);
  protected readonly pillow = inject(PillowLink);
  private readonly deviceRename = inject(DeviceRename);
  private readonly commonService = inject(CommonService);

  protected readonly longestName = LONGEST_NAME;
  /**
   * A missing type counts as an indoor unit.
   */
  protected readonly kind = computed(() => this.deviceType2() ?? 'iu');
  /**
   * Writable, so it holds what the user types; it starts again from the input's name if that input
   * changes.
   */
  protected readonly name = linkedSignal(
    () => (this.kind() === 'plc' ? this.plcName() : this.iuName()) ?? '',
  );
  /**
   * Pillows take the `iuId` branch too; only 'plc' reads `plcCode`.
   */
  private readonly code = computed(() => (this.kind() === 'plc' ? this.plcCode() : this.iuId()) ?? '');
  /**
   * System 3 and unit 12 give "3-12"; the other kinds show their code instead.
   */
  protected readonly iuNumber = computed(() =>
    this.kind() === 'iu' ? `${this.systemNo() ?? ''}-${this.iuNo() ?? ''}` : this.code(),
  );
  /** 0 when no room is known. */
  private readonly roomId = computed(() => parseInt(String(this.groupId()), 10) || 0);
  /** The samples of the virtual experience are in no home. */
  private readonly hasRoomToRead = computed(() => !!this.roomId() && !this.virtualExperience());
  /**
   * Filled in `ngOnInit`, because the inputs have no values yet while the fields are initialised.
   */
  private ownHomeId = 0;
  private isSaving = false;

  ngOnInit(): void {
    this.ownHomeId = Number(isPresent(this.homeId()) ? this.homeId() : StaticVariable.currentHomeId);
    this.deviceRename.open({
      deviceType2: this.kind(),
      homeId: this.virtualExperience() ? undefined : this.ownHomeId,
      code: this.code(),
      name: this.name(),
      tiroCode: this.tiroCode(),
      updateTime: this.updateTime(),
    });
    // An empty name falls through as well: `undefined` while a read is still to come, '' when none
    // will follow.
    this.room.groupName.set(this.groupName() || (this.hasRoomToRead() ? undefined : ''));
    // No read supplies a count for a sample, and `goRoom` refuses to open a room without one.
    if (this.sample()) this.room.groupDeviceCount.set(1);
    // Only the string '0' gives true; a missing status gives false.
    if (this.kind() === 'sbr') void this.pillow.open(this.mac(), this.blueStatus() === '0');
  }

  ionViewWillEnter(): void {
    this.pillow.enter();
    if (!this.hasRoomToRead()) return;
    void this.room.read(this.ownHomeId, this.roomId(), deviceKey(this.kind(), this.code()));
  }

  ionViewWillLeave(): void {
    this.pillow.leave();
  }

  protected async save(): Promise<void> {
    const name = this.name();
    if (this.isSaving) return;
    // An unchanged name closes the page without a request, except in the virtual experience, where
    // it still goes through the checks and `rename`.
    if (!this.virtualExperience() && name === this.deviceRename.name) return this.closePage();
    const fault = nameFault(
      name,
      noSigns(this.text('COMMON.ERROR_EMOJI')),
      notEmpty(this.text('DEVICE_MANAGEMENT.MSG_1')),
      noLongerThan(LONGEST_NAME, this.text('DEVICE_MANAGEMENT.MSG_2')),
    );
    if (fault) return this.commonService.showToast(fault);

    // Set before the first await, so that a second tap during the request returns at the top.
    this.isSaving = true;
    const request = this.deviceRename.rename(name);
    // A falsy result unlocks the page for another try. A truthy one leaves it locked while the
    // message shows and the page closes, so the same name is not sent twice.
    this.isSaving = !!(await (this.kind() === 'plc' ? request : this.whileLoading(request)));
    if (!this.isSaving) return;
    this.commonService.showToast(this.text('COMMON.SAVE_SUCCESS'));
    await this.closePage();
  }

  protected goRoom(): void {
    // Stops at 0 and also while the count is not known.
    if (!this.room.groupDeviceCount()) return;
    const home = this.virtualExperience() ? { sample: this.sample() } : { homeId: this.ownHomeId };
    void this.pages.push('RoomDetailPage', { roomItem: this.roomId(), fromPage: 'deviceSetPage', ...home });
  }

  /** The adjustment opens only while the pillow is connected. */
  protected async jumpPage(): Promise<void> {
    // The page may have been closed during the wait, and must then neither navigate nor start a
    // connection.
    if (!(await this.pillow.isBluetoothOn()) || this.destroyRef.destroyed) return;
    // Read after the wait, so that it is the state of this moment and not that of the tap.
    const { connectDevice } = this.pillow;
    if (connectDevice === 'connected') return this.pages.push('AdjustPage', { mac: this.mac()! });
    if (connectDevice === 'connecting') return this.commonService.showToast('设备连接中,请稍后..');
    this.showLoader();
    this.pillow.connect(
      () => {
        this.hideLoader();
        // Starts over instead of pushing directly: Bluetooth and the connection state are checked
        // again before the adjustment opens.
        void this.jumpPage();
      },
      () => {
        this.hideLoader();
        this.commonService.showToast('请将手机靠近智能枕，保持蓝牙在线时进行调节,请稍后再试');
      },
    );
  }

  /** Only the arrow ends the connection to a pillow. */
  protected back(): void {
    this.pillow.disconnect();
    void this.closePage();
  }
}
