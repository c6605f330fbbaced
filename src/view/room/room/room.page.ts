/*
 * Reads a home and then its rooms, and shows the rooms after `unBindFilter` has compared them with
 * the home's unbound accessories. `ngOnInit` first settles which home is meant, and all later
 * requests use that id. Lists reach the screen through `show`, from the page's own reading or from
 * the room service after a rename or deletion. `questions` keeps a late list from replacing a
 * newer one.
 */
import { ChangeDetectionStrategy, Component, type OnInit, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { sameId } from '../../../core/ids';
import { Questions } from '../../../core/questions';
import type { PlcRecord, RoomRecord } from '../../../core/records/home';
import type { RoomDetailOutDto } from '../../../core/records/room';
import { StaticVariable } from '../../../core/static-variable';
import { unBindFilter, unBindPlcOf } from '../../../services/rooms/room-devices';
import { RoomRequests } from '../../../services/rooms/room-requests';
import { RoomService } from '../../../services/rooms/room.service';
import { StorageService } from '../../../services/storage.service';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { onParting } from '../parting';
import { RoomCountsComponent } from '../room-counts.component';

/** The rooms of a home with what is in them: open one, rename it, delete it. */
@Component({
  selector: 'page-room',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NotLoadedComponent, PageHeaderComponent, PictureComponent, RoomCountsComponent, TranslatePipe],
  templateUrl: './room.page.html',
  styleUrl: './room.page.scss',
})
export class RoomPage extends BaseComponent implements OnInit {
  readonly fromPage = input<'devicePage' | 'familyDetailPage'>();
  /** Only the home's own page names one; the dashboard means the current home. */
  readonly homeId = input<number | string>();

  private readonly requests = inject(RoomRequests);
  private readonly roomService = inject(RoomService);
  private readonly storageService = inject(StorageService);

  protected readonly rooms = signal<RoomDetailOutDto[]>([]);
  /** A home may have no rooms. */
  protected readonly wasRead = signal(false);
  protected readonly hasFailed = signal(false);
  /**
   * Settled once in `ngOnInit` and kept, even if the current home changes while the page is open.
   */
  private shownHomeId: number | string = '';
  private isFromHomeDetail = false;
  /**
   * Filled by `load` alone; later readings of the rooms are filtered with the same records.
   */
  private unBindPlcList: PlcRecord[] = [];
  private readonly questions = new Questions();

  /**
   * Takes back the home id stored by `ngOnInit`, and tells the home's own page that the user has
   * returned, if that is where the page was opened from.
   */
  private readonly part = onParting(() => {
    this.storageService.remove('roomHomeId');
    if (this.isFromHomeDetail) this.events.publish('BACK_FROM_ROOM');
  });

  ngOnInit(): void {
    const fromPage = this.fromPage();
    // An opening without `fromPage` leaves the stored value alone, and the next line then goes by
    // the one from before.
    if (fromPage) this.storageService.set('fromPage', fromPage);
    this.isFromHomeDetail = this.storageService.get('fromPage') === 'familyDetailPage';
    // Opened from 'familyDetailPage' with home 7 the page shows home 7; opened from 'devicePage'
    // it shows the current home, whatever `homeId` says.
    this.shownHomeId = this.isFromHomeDetail ? (this.homeId() ?? '') : StaticVariable.currentHomeId;
    this.storageService.set('roomHomeId', this.shownHomeId);
    this.subscribe('room', () => this.goBack());
    this.subscribe('refreshRoom', () => void this.getRoomData());
    this.subscribe('changed', ({ kind, homeId }) => {
      if (kind !== 'room' || !sameId(homeId, this.shownHomeId)) return;
      // A list asked for before the change may still lack it, so it is made out of date before a
      // new one is asked for.
      this.questions.outdate();
      void this.getRoomData();
    });
    void this.load();
  }

  protected readonly load = async (): Promise<void> => {
    const home = await this.requests.getFamilyDetail(this.shownHomeId);
    // Without the home the rooms are not asked for, since they could not be compared with its
    // unbound accessories.
    if (!home) return this.hasFailed.set(true);
    // Has to be set before the rooms are read, because `show` filters with it.
    this.unBindPlcList = unBindPlcOf(home);
    await this.getRoomData();
  };

  private async getRoomData(): Promise<void> {
    if (this.destroyRef.destroyed) return;
    const isNewest = this.questions.ask();
    const list = await this.requests.getRooms(this.shownHomeId);
    // The list was overtaken by a newer question or by rooms that `takeReread` brought, and is
    // dropped. Example: two events ask twice, the second answer comes first, and the first is then
    // ignored.
    if (list && !isNewest()) return;
    this.hasFailed.set(!list);
    // An answer without `groupList` counts as a home with no rooms.
    if (list) this.show(list.groupList ?? []);
  }

  private show(rooms: RoomRecord[]): void {
    // Set for an empty list too, which tells a home without rooms from one not read yet.
    this.wasRead.set(true);
    this.rooms.set(rooms.map((room) => unBindFilter(room, this.unBindPlcList)));
  }

  /**
   * Receives the rooms from the room service. It is an arrow function because it is handed over
   * without its page. A reading still under way is made out of date, or its older list would undo
   * the rename or deletion on the screen.
   */
  private readonly takeReread = (rooms: RoomRecord[]): void => {
    this.questions.outdate();
    this.show(rooms);
  };

  protected goDetail({ groupId }: RoomDetailOutDto): void {
    // Passes the ids and not the room, whose lists have been through the filter here.
    void this.pages.push('RoomDetailPage', { roomItem: groupId, homeId: this.shownHomeId });
  }

  protected editRoom(room: RoomDetailOutDto): Promise<void> {
    return this.roomService.renameAmong(this.rooms(), room, this.shownHomeId, this.takeReread);
  }

  protected async delRoom(room: RoomDetailOutDto): Promise<void> {
    if (!(await this.showConfirm(this.text('ROOM_MANAGE.DELETE_ROOM')))) return;
    await this.roomService.removeAndTell(room, this.shownHomeId, this.takeReread);
  }

  protected toManage(): void {
    void this.pages.push('RoomManagePage', { homeId: this.shownHomeId });
  }

  protected goBack(): void {
    // Parting does not wait for the page to finish closing.
    void this.closePage();
    this.part();
  }
}
