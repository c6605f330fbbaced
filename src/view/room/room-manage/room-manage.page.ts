/*
 * Lets the user rearrange the devices of a home's rooms in a `RoomPlan` and send the result in one
 * save. A held card, the picker and the remove marks all end in `plan.move` or `plan.add`, which
 * alter the plan until `saveAll` sends it. Adding, renaming and deleting a room go to
 * `RoomService` at once; renaming and deleting first want unsaved moves settled. A 'changed' event
 * for this home's rooms loads the plan anew, which also lets go of a held card.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  type OnInit,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { sameId } from '../../../core/ids';
import type { RoomDetailOutDto } from '../../../core/records/room';
import { CommonService } from '../../../services/common.service';
import { type RoomDevice, devicesOf, offerOf, selectedDevices } from '../../../services/rooms/room-devices';
import { RoomPlan } from '../../../services/rooms/room-plan';
import { MAX_ROOM_NUM, RoomService, TOO_MANY_ROOMS } from '../../../services/rooms/room.service';
import { MenuComponent } from '../../../ui/menu/menu.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { CardDrag } from './card-drag';
import { RoomBlockComponent } from './room-block.component';

/** A menu that opens nearer than this to the bottom of the window is brought up first. */
const MENU_ROOM = 360;

/** All rooms of a home at once. Devices are moved between them and saved together; rooms change at once. */
@Component({
  selector: 'page-room-manage',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    MenuComponent,
    NotLoadedComponent,
    PageHeaderComponent,
    PictureComponent,
    RoomBlockComponent,
    TranslatePipe,
  ],
  providers: [RoomPlan],
  templateUrl: './room-manage.page.html',
  styleUrl: './room-manage.page.scss',
})
export class RoomManagePage extends BaseComponent implements OnInit {
  readonly homeId = input.required<number | string>();

  protected readonly plan = inject(RoomPlan);
  private readonly roomService = inject(RoomService);
  private readonly commonService = inject(CommonService);
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');
  protected readonly drag = new CardDrag();

  protected readonly hasAsked = signal(false);
  protected readonly isEdit = signal(false);
  /** The ids of the rooms whose cards have remove marks. */
  protected readonly showTrash = signal<number[]>([]);
  /** The place of the room whose menu is open. */
  protected readonly menuIsClick = signal<number | undefined>(undefined);
  /** The rooms rest meanwhile: a move that the save does not hold would be lost with the next load. */
  protected readonly saving = new Busy();
  /**
   * Ends the subscription made by the last `addFacilities`; undefined until the picker was opened
   * once.
   */
  private stopHearingPicker?: () => void;

  ngOnInit(): void {
    // Subscribed before the first load, so a change that comes while that load runs is answered
    // with another one. Changes in other homes are ignored.
    this.subscribe('changed', ({ kind, homeId }) => {
      if (kind === 'room' && sameId(homeId, this.homeId())) void this.load();
    });
    void this.load();
  }

  protected readonly load = async (): Promise<void> => {
    // An event or a retry may call this after the page is gone; nothing is read then.
    if (this.destroyRef.destroyed) return;
    await this.whileReading(this.plan.load(this.homeId()));
    // Set after the reading has ended, so that an empty plan can be told from one not yet asked
    // for.
    this.hasAsked.set(true);
    // What was measured for a card that is held is no longer true.
    this.drag.drop();
  };

  // Moving devices

  protected press(card: HTMLElement, from: number): void {
    // Holding a card is enough to enter editing: every room gets its remove marks and an open menu
    // closes before the drag starts.
    this.editAll();
    this.hide();
    const list = this.list().nativeElement;
    // The room elements are looked up at each press, so rooms that came or went since the last one
    // are counted rightly.
    this.drag.press(card, from, list, [...list.querySelectorAll<HTMLElement>('.room')]);
  }

  protected outTouch(device: RoomDevice | undefined, from: number): void {
    // The drag is ended even when the touch was cancelled and no device came. The target is
    // compared with undefined because 0 is a real place, that of the first room.
    const to = this.drag.drop();
    if (device && to !== undefined) this.plan.move(device, from, to);
  }

  protected addFacilities(index: number): void {
    const unSelectDevice = offerOf(this.plan.unSelectDevice());
    if (!unSelectDevice) return this.commonService.showToast('暂无可添加设备');
    // A listener left from an earlier opening would add the same selection to its own room as
    // well, so it is stopped before the next one is set up.
    this.stopHearingPicker?.();
    // The picker publishes its choice just before it closes, so the listener has to stand before
    // the page is pushed. `index` stays that of the room whose button was tapped.
    this.stopHearingPicker = this.subscribe('getSelected', (selection) => {
      this.editAll();
      this.plan.add(selectedDevices(selection), index);
    });
    const roomDetailOutDto = this.plan.rooms()[index];
    void this.pages.push('SelectDevicePage', { unSelectDevice, fromPage: 'roomManage', roomDetailOutDto });
  }

  protected showRemoveFacilitiesIcon(room: RoomDetailOutDto): void {
    if (!devicesOf(room).length) return this.commonService.showToast('没有设备可以删除');
    // Adds this room to those that already show marks, unlike `editAll`, which marks all of them.
    this.showTrash.update((rooms) => [...rooms, room.groupId]);
    this.isEdit.set(true);
  }

  protected async delDevice(device: RoomDevice, from: number): Promise<void> {
    if (!(await this.showConfirm('确定删除设备？'))) return;
    // The place after the last room stands for no room: with 3 rooms at 0 to 2 the device goes to
    // 3. The home itself learns of it at the next save.
    this.plan.move(device, from, this.plan.rooms().length);
    this.isEdit.set(true);
  }

  protected saveGroup(): Promise<void> {
    // The save from `askToSave` also runs through here, so that `saving` covers it too.
    return this.saving.run(() => this.saveAll());
  }

  private async saveAll(): Promise<void> {
    // Moves that cancel each other out leave the plan as it was read; editing then ends without a
    // request.
    if (this.plan.isAsRead()) return this.endEdit('没有数据更改');
    const { isDone, refusal } = await this.plan.save(this.homeId());
    // A refused save leaves the edit mode, the marks and `pageIsChange` as they are, so the user
    // can try again with the same moves.
    if (isDone) this.endEdit('保存成功');
    else this.commonService.showToast(refusal);
  }

  private editAll(): void {
    this.isEdit.set(true);
    this.showTrash.set(this.plan.rooms().map(({ groupId }) => groupId));
  }

  private endEdit(outcome: string): void {
    this.commonService.showToast(outcome);
    this.isEdit.set(false);
    this.showTrash.set([]);
    // Without this, `goBack`, `editRoom` and `removeRoom` would go on asking about changes that
    // are settled.
    this.plan.pageIsChange = false;
  }

  /** Returns whether the user refused to save; the cross is no answer. */
  private async askToSave(): Promise<boolean> {
    // 'right' saves and 'left' refuses; a closed question gives no answer and does neither. After
    // 'right' the result is false whether or not the save succeeded.
    const answer = await this.showCustomConfirm({ message: '您的房间信息已修改，是否保存修改？' });
    if (answer?.button === 'right') await this.saveGroup();
    return answer?.button === 'left';
  }

  protected async goBack(): Promise<void> {
    // With unsaved changes the page closes on a refusal alone. After a successful save it stays
    // open, and the next tap on back closes it without a question.
    if (!this.plan.pageIsChange || (await this.askToSave())) await this.closePage();
  }

  // Rooms

  protected async addRoom(): Promise<void> {
    // The limit is checked before the name is asked for, so the user does not type one in vain.
    if (this.plan.rooms().length >= MAX_ROOM_NUM) return this.commonService.showToast(TOO_MANY_ROOMS);
    const groupName = await this.roomService.askRoomName(this.plan.rooms());
    if (!groupName) return;
    // The new room is not put into the plan here; it appears when a 'changed' event makes `load`
    // read the home again.
    await this.roomService.addRoom(groupName, this.homeId(), '');
  }

  protected async editRoom(room: RoomDetailOutDto): Promise<void> {
    // Unsaved moves come first: the user is asked about them and the rename is dropped, so it
    // takes another tap afterwards. `plan.take` is passed as a bare function to receive the rooms.
    if (this.plan.pageIsChange) await this.askToSave();
    else await this.roomService.renameAmong(this.plan.rooms(), room, this.homeId(), this.plan.take);
  }

  protected async removeRoom(room: RoomDetailOutDto): Promise<void> {
    // As with renaming, the question about unsaved moves takes the place of the deletion and does
    // not lead on to it.
    if (this.plan.pageIsChange) return void (await this.askToSave());
    if (!(await this.showConfirm(this.text('ROOM_MANAGE.DELETE_ROOM')))) return;
    await this.roomService.removeAndTell(room, this.homeId(), this.plan.take);
  }

  // The menu of a room. Its button keeps its tap to itself; any other tap closes it.

  protected openMenu(index: number, tap: MouseEvent): void {
    // Without this the same tap would also count as one outside the menu and close what it has
    // just opened.
    tap.stopPropagation();
    if (this.menuIsClick() === index) return this.hide();
    // In a window 800 high, a tap at 500 leaves 300, less than 360, and the list scrolls; a tap at
    // 400 leaves 400 and it stays. `currentTarget` is valid just while the event is being handled,
    // so it is read at once.
    if (window.innerHeight - tap.clientY < MENU_ROOM) this.bringToMiddle(tap.currentTarget as HTMLElement);
    this.menuIsClick.set(index);
  }

  protected hide(): void {
    this.menuIsClick.set(undefined);
  }

  /** Moves the list alone; `scrollIntoView` would also move the page in its frame. */
  private bringToMiddle(button: HTMLElement): void {
    const { top, height } = button.getBoundingClientRect();
    // Brings the button's centre to the window's centre. For a button of height 40 at 700 in a
    // window of 800 this is 700 + (40 - 800) / 2 = 320, which puts its top at 380 and its centre
    // at 400.
    this.list().nativeElement.scrollBy({ top: top + (height - window.innerHeight) / 2, behavior: 'smooth' });
  }
}
