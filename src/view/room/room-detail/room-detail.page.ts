import { ChangeDetectionStrategy, Component, type OnInit, forwardRef, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { isPresent } from '../../../core/ids';
import type { PlcData } from '../../../services/accessories/ways';
import { CommonService } from '../../../services/common.service';
import { CommandDialogs } from '../../../services/control/command-dialogs';
import { type DeviceCard, cardName } from '../../../services/home/device-card';
import { OpenRoom, keyOfCard } from '../../../services/rooms/open-room';
import type { StateCard } from '../../../services/rooms/room-cards';
import { RoomControl } from '../../../services/rooms/room-control';
import { StorageService } from '../../../services/storage.service';
import { CardActions } from '../../../ui/device-card/card-actions';
import { DeviceCardComponent } from '../../../ui/device-card/device-card.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { onParting } from '../parting';
import { RoomCountsComponent } from '../room-counts.component';

/** One room: how warm it is, what is in it and what that does. Devices are switched, taken out and added here. */
@Component({
  selector: 'page-room-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DeviceCardComponent,
    NotLoadedComponent,
    PageHeaderComponent,
    PictureComponent,
    RoomCountsComponent,
    TranslatePipe,
  ],
  providers: [
    CommandDialogs,
    OpenRoom,
    RoomControl,
    { provide: CardActions, useExisting: forwardRef(() => RoomDetailPage) },
  ],
  templateUrl: './room-detail.page.html',
  styleUrl: './room-detail.page.scss',
  host: { class: 'cooling' },
})
export class RoomDetailPage extends BaseComponent implements OnInit {
  /** The room's id. */
  readonly roomItem = input<number | string>();
  /** Without a `fromPage`, the home that the list of rooms has stored stands in. */
  readonly homeId = input<number | string>();
  readonly fromPage = input<'deviceSetPage' | 'QpControlSetPage'>();
  readonly isEdit = input<boolean>();
  /** An accessory of the demonstration or the virtual experience, alone in its room. */
  readonly sample = input<PlcData>();

  protected readonly room = inject(OpenRoom);
  private readonly control = inject(RoomControl);
  readonly switching = this.control.switching;
  private readonly commonService = inject(CommonService);
  private readonly storageService = inject(StorageService);
  protected readonly keyOf = keyOfCard;
  protected readonly nameOf = cardName;

  private readonly part = onParting(() => {
    this.storageService.remove('roomDetailOutDto');
    this.events.publish('refreshRoom');
  });

  ngOnInit(): void {
    // A copy that a sign-out left behind is another room's.
    this.storageService.remove('roomDetailOutDto');
    this.subscribe('roomDetail', () => this.goBack());
    this.room.isEdit.set(!!this.isEdit());
    const sample = this.sample();
    if (sample) return this.room.showSample(sample);

    const homeId = this.homeId() ?? (this.fromPage() ? undefined : this.storageService.get('roomHomeId'));
    if (!isPresent(homeId)) return;
    this.storageService.set('roomHomeId', homeId);
    const roomItem = this.roomItem();
    if (isPresent(roomItem)) this.storageService.set('roomGroupId', Number(roomItem));
    void this.room.open(homeId, this.storageService.get('roomGroupId') ?? 0);
  }

  /** Switches an indoor unit or a socket. */
  preControlAir(card: StateCard): void {
    void this.control.preControlAir(card);
  }

  protected readonly reload = () => this.room.load();

  protected editDevice(): void {
    this.room.isEdit.set(true);
  }

  protected async delDevice(card: DeviceCard): Promise<void> {
    if (await this.showConfirm('确定删除设备？')) this.room.takeOut(card);
  }

  /** What was taken out is saved together with what is picked. */
  protected addDevice(): void {
    const roomDetailOutDto = this.room.roomDetailOutDto();
    const unSelectDevice = this.room.getUnSelectDevice();
    if (!roomDetailOutDto || !unSelectDevice) return this.commonService.showToast('暂无可添加设备');
    this.storageService.set('roomDetailOutDto', roomDetailOutDto);
    void this.pages.push('SelectDevicePage', {
      roomDetailOutDto,
      unSelectDevice,
      save: (picked) => this.room.add(picked),
    });
  }

  /** What was not saved is dropped. */
  protected goBack(): void {
    this.part();
    void this.closePage();
  }
}
