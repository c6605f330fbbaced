import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { sameId } from '../../core/ids';
import type { Change } from '../../core/records/change';
import type { RoomRecord } from '../../core/records/home';
import type { RoomDetailOutDto, RoomListOutDto } from '../../core/records/room';
import { type HomeId, HomeWrites } from '../home/home-writes';
import type { Write, WriteOutcome } from '../requests/sure-writes';
import { areMade, movesBetween } from './room-moves';
import { RoomRequests } from './room-requests';

/** With this refusal the home has no such room any more. */
export const IS_GONE = ['202'];

export interface RoomOutcome<T = unknown> extends WriteOutcome<T> {
  /** The home's rooms, where they had to be read again. */
  rooms?: RoomRecord[];
}

/** Every change of rooms goes through here, so that each ends with what the service really holds, and is told. */
@Injectable({ providedIn: 'root' })
export class RoomChanges {
  private readonly requests = inject(RoomRequests);
  private readonly events = inject(EventBus);
  /** One for each home: a refusal may speak of a change whose answer was lost on another page. */
  private readonly homes = new HomeWrites(async (homeId): Promise<RoomRecord[] | undefined> => {
    const list = await this.requests.getRooms(homeId);
    return list && (list.groupList ?? []);
  });

  add(homeId: HomeId, groupName: string) {
    return this.write(
      { homeId, name: groupName },
      {
        send: () => this.requests.add(homeId, groupName),
        isDone: (rooms) => rooms.some((room) => room.groupName === groupName),
      },
    );
  }

  /** Gives a room the name and the devices of the later of two looks at it. */
  update(homeId: HomeId, before: RoomDetailOutDto, after: RoomDetailOutDto) {
    const { groupId: id, groupName: name } = after;
    const moves = movesBetween([before], [after]);
    return this.write(
      { homeId, id, name },
      {
        send: () => this.requests.update(homeId, after),
        isDone: (rooms) => {
          const room = rooms.find(({ groupId }) => sameId(groupId, id));
          return !!room && (name === before.groupName || name === room.groupName) && areMade(moves, [room]);
        },
        stale: IS_GONE,
      },
    );
  }

  saveAll(homeId: HomeId, before: readonly RoomDetailOutDto[], after: RoomListOutDto) {
    const moves = movesBetween(before, after.groupList);
    return this.write(
      { homeId },
      {
        send: () => this.requests.saveAll(homeId, after),
        isDone: (rooms) => areMade(moves, rooms),
        stale: IS_GONE,
      },
    );
  }

  remove(homeId: HomeId, room: Pick<RoomRecord, 'groupId' | 'updateTime'>) {
    return this.write(
      { homeId, id: room.groupId },
      {
        send: () => this.requests.remove(homeId, room),
        isDone: (rooms) => !rooms.some(({ groupId }) => sameId(groupId, room.groupId)),
        stale: IS_GONE,
      },
    );
  }

  private async write<T>(
    change: Omit<Change, 'kind'> & { homeId: HomeId },
    write: Write<T, RoomRecord[]>,
  ): Promise<RoomOutcome<T>> {
    const { isDone, reply, held } = await this.homes.write(change.homeId, write);
    if (isDone) this.events.publish('changed', { kind: 'room', ...change });
    return { isDone, reply, rooms: held };
  }
}
