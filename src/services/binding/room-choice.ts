import { Injectable, inject, signal } from '@angular/core';
import { sameId } from '../../core/ids';
import type { RoomRecord } from '../../core/records/home';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { RoomService } from '../rooms/room.service';
import { Steps } from './steps';

/** The rooms of a home, of which the user chooses one for a new device, or makes one. */
@Injectable()
export class RoomChoice {
  private readonly http = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly roomService = inject(RoomService);
  private readonly steps = new Steps();
  private homeId: number | string = 0;

  readonly roomList = signal<readonly RoomRecord[]>([]);
  readonly chosen = signal<RoomRecord | undefined>(undefined);

  /** Begins with none chosen. */
  open(homeId: number | string): void {
    this.homeId = homeId;
    this.chosen.set(undefined);
    void this.getRoomList();
  }

  /** Ends with the service's answer; the new room comes back chosen a moment later. */
  async create(groupName: string): Promise<void> {
    const creation = this.roomService.addRoom(groupName, this.homeId);
    void this.steps.reply(creation).then((groupId) => {
      if (groupId !== undefined) void this.getRoomList(groupId);
    });
    await creation;
  }

  private async getRoomList(newGroupId?: number): Promise<void> {
    const address = this.urlService.getUrl('GET_GROUPS_LIST', { homeId: this.homeId });
    const reply = await this.steps.reply(this.http.httpGet<{ groupList?: RoomRecord[] } | null>(address));
    if (reply?.code !== '200') return;
    const rooms = reply.data?.groupList ?? [];
    const roomOf = (id?: number) => rooms.find(({ groupId }) => sameId(groupId, id));
    this.roomList.set(rooms);
    this.chosen.update((chosen) => roomOf(newGroupId) ?? roomOf(chosen?.groupId));
  }
}
