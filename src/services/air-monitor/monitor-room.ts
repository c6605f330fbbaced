import { Injectable, inject, signal } from '@angular/core';
import { sameId } from '../../core/ids';
import { Questions } from '../../core/questions';
import { RoomRequests } from '../rooms/room-requests';
import type { MonitorAddress } from './air-monitor.service';

const MONITOR_KIND = '9';

export interface CountedRoom {
  groupId: number;
  groupName: string;
  /** Nothing until the room itself was read, like the next. */
  groupIuCount?: number;
  /** Accessories, synchronised or not, pillows and monitors, this one too. */
  groupSmartDeviceCount?: number;
}

/** The room that an air monitor stands in. Its settings page provides it. */
@Injectable()
export class MonitorRoom {
  readonly room = signal<CountedRoom | undefined>(undefined);
  /** Only then is it known that it stands in none. */
  readonly wasRead = signal(false);

  private readonly roomRequests = inject(RoomRequests);
  private readonly questions = new Questions();

  async getRoomData({ homeId, boxCode }: MonitorAddress): Promise<void> {
    const isNewest = this.questions.ask();
    const rooms = await this.roomRequests.getRooms(homeId);
    if (!rooms || !isNewest()) return;
    this.wasRead.set(true);
    const found = rooms.groupList?.find(({ boxList }) =>
      boxList?.some((box) => box.boxCode === boxCode && sameId(box.deviceType, MONITOR_KIND)),
    );
    if (!found) return this.room.set(undefined);
    const { groupId } = found;
    this.room.set({ groupId, groupName: found.groupName });

    const detail = await this.roomRequests.getRoom(homeId, groupId);
    if (!detail || !isNewest()) return;
    const { groupName, iuList, plcList, sbrList, boxList } = detail;
    if (!boxList?.some((box) => box.boxCode === boxCode)) return this.room.set(undefined);
    const groupSmartDeviceCount = (plcList?.length ?? 0) + (sbrList?.length ?? 0) + boxList.length;
    this.room.set({ groupId, groupName, groupIuCount: iuList?.length ?? 0, groupSmartDeviceCount });
  }
}
