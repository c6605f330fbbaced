import { Injectable, inject, signal } from '@angular/core';
import { sameId } from '../../core/ids';
import { Questions } from '../../core/questions';
import type { RoomRecord } from '../../core/records/home';
import { RoomRequests } from '../rooms/room-requests';
import { RoomService } from '../rooms/room.service';

/** The rooms of a home, of which the user chooses one for a new device, or makes one. */
@Injectable()
export class RoomChoice {
  private readonly requests = inject(RoomRequests);
  private readonly roomService = inject(RoomService);
  private readonly questions = new Questions();
  private homeId: number | string = 0;
  private newGroupId?: number;

  /** Nothing until they have come. */
  readonly roomList = signal<readonly RoomRecord[] | undefined>(undefined);
  readonly hasFailed = signal(false);
  readonly chosen = signal<RoomRecord | undefined>(undefined);

  /** Begins with none chosen. */
  open(homeId: number | string): void {
    this.homeId = homeId;
    this.newGroupId = undefined;
    this.chosen.set(undefined);
    void this.load();
  }

  /** Ends with the service's answer; the new room comes back chosen a moment later. */
  async create(groupName: string): Promise<void> {
    const groupId = await this.roomService.addRoom(groupName, this.homeId);
    if (groupId === undefined) return;
    this.newGroupId = groupId;
    void this.load();
  }

  /** An older list would lack the room that was just made, so it does not outlive a failure. */
  readonly load = async (): Promise<void> => {
    const isNewest = this.questions.ask();
    const list = await this.requests.getRooms(this.homeId);
    if (!isNewest()) return;
    const rooms = list && (list.groupList ?? []);
    const roomOf = (id?: number) => rooms?.find(({ groupId }) => sameId(groupId, id));
    this.roomList.set(rooms);
    this.hasFailed.set(!rooms);
    this.chosen.update((chosen) => roomOf(this.newGroupId) ?? roomOf(chosen?.groupId));
  };
}
