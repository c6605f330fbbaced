import { ChangeDetectionStrategy, Component, inject, input, linkedSignal, signal } from '@angular/core';
import { Overlay } from '../../../core/overlays/overlays';
import { CommonService } from '../../../services/common.service';
import { nameFault, noSigns, notAmong, notEmpty } from '../../../services/names';
import { MAX_ROOM_NUM, type RoomName, TOO_MANY_ROOMS } from '../../../services/rooms/room.service';
import { DialogCrossComponent } from '../../../core/overlays/dialog/dialog-cross.component';

const LONGEST_NAME = 10;

const QUICK_NAMES = [
  '主卧',
  '次卧',
  '客厅',
  '厨房',
  '客房',
  '书房',
  '娱乐室',
  '餐厅',
  '保姆房',
  '地下室',
  '衣帽间',
  '储物间',
];

/** Why a room cannot have this name among the home's other rooms. */
export function roomNameFault(name: string, others: readonly { groupName: string }[]): string | undefined {
  if (others.length >= MAX_ROOM_NUM) return TOO_MANY_ROOMS;
  const taken = others.map(({ groupName }) => groupName);
  return nameFault(
    name,
    notEmpty('房间名称不能为空'),
    noSigns('不支持输入特殊符号'),
    notAmong(taken, '房间名称重复，请修改名称'),
  );
}

/** Asks for the name of a room, a new one or one to be renamed. Whoever opened it sends the name. */
@Component({
  selector: 'page-create-room',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogCrossComponent],
  templateUrl: './create-room.modal.html',
  styleUrls: ['../../../core/overlays/dialog/dialog-box.scss', './create-room.modal.scss'],
})
export class CreateRoomModal {
  readonly pageTitle = input('新建房间');
  readonly inputText = input('');
  readonly inputPlaceHolder = input('请输入房间名称');
  readonly roomListTip = input('快捷命名');
  /** The home's rooms, without the one that gets another name. */
  readonly groupList = input<readonly { groupName: string }[]>([]);

  private readonly overlay = inject<Overlay<RoomName>>(Overlay);
  private readonly commonService = inject(CommonService);
  protected readonly quickNames = QUICK_NAMES;
  protected readonly longestName = LONGEST_NAME;
  protected readonly name = linkedSignal(() => this.inputText());
  /** Stays marked while the name is edited further. */
  protected readonly chosen = signal('');

  protected selectRoom(quickName: string): void {
    this.chosen.set(quickName);
    this.name.set(quickName);
  }

  protected cancel(): void {
    void this.overlay.close({ roomName: '' });
  }

  protected confirm(): void {
    const fault = roomNameFault(this.name(), this.groupList());
    if (fault) this.commonService.showToast(fault);
    else void this.overlay.close({ roomName: this.name() });
  }
}
