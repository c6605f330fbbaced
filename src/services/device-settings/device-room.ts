import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { sameId } from '../../core/ids';
import { Questions } from '../../core/questions';
import type { GatewayRecord } from '../../core/records/home';
import { devicesOf, homeLists, unBindFilter } from '../rooms/room-devices';
import { RoomRequests } from '../rooms/room-requests';

/** Finds out whether a device is still in the room that it was believed to be in, and with how many others. */
@Injectable()
export class DeviceRoom {
  private readonly requests = inject(RoomRequests);
  private readonly destroyRef = inject(DestroyRef);
  private readonly questions = new Questions();
  private deviceList: GatewayRecord[] = [];

  /** Empty for a device in no room; nothing until that is known. */
  readonly groupName = signal<string | undefined>(undefined);
  /** Without air monitors; 0 until the device has been found there. */
  readonly groupDeviceCount = signal(0);

  async read(homeId: number, groupId: number, key: string): Promise<void> {
    const isNewest = this.questions.ask();
    const reply = await this.requests.readHome(homeId);
    if (!reply || !isNewest() || this.destroyRef.destroyed) return;
    if (reply.code === '200') this.deviceList = reply.data?.homeDetail?.deviceList ?? [];
    this.groupDeviceCount.set(0);
    const room = await this.requests.getRoom(homeId, groupId);
    if (!room || !isNewest()) return;
    const waiting = homeLists({ deviceList: this.deviceList }).plcList.filter(({ syncFlg }) =>
      sameId(syncFlg, 0),
    );
    const counted = devicesOf(unBindFilter(room, waiting)).filter(({ kind }) => kind !== 'box');
    const isHere = counted.some((device) => device.key === key);
    this.groupName.set(isHere ? room.groupName : '');
    this.groupDeviceCount.set(isHere ? counted.length : 0);
  }
}
