import { Injectable, computed, inject, signal } from '@angular/core';
import type { HomeDetail, PlcRecord } from '../../core/records/home';
import type { RoomDetailOutDto, RoomListOutDto, RoomLists } from '../../core/records/room';
import { HomeIndex, type PlacedKind } from '../home/home-index';
import {
  type RoomDevice,
  devicesOf,
  getUnSelectDevice,
  homeLists,
  isUnchanged,
  listsOf,
  unBindFilter,
  unBindPlcOf,
  withDevices,
  withoutDevice,
} from './room-devices';
import { RoomRequests } from './room-requests';

const NAME_FIELDS: Record<PlacedKind, string> = {
  iu: 'iuName',
  plc: 'plcName',
  sbr: 'deviceName',
  box: 'boxName',
};

/** All rooms of a home while devices are moved between them. Nothing reaches the service before the save. */
@Injectable()
export class RoomPlan {
  private readonly requests = inject(RoomRequests);

  readonly roomListOutDto = signal<RoomListOutDto>({ groupList: [] });
  readonly rooms = computed(() => this.roomListOutDto().groupList);
  /** Until then nothing is known of the devices without a room either. */
  readonly wasRead = signal(false);
  /** The rooms as they were read. */
  private roomBackup: RoomDetailOutDto[] = [];
  /** Every device of the home, as it would join a room. */
  private readonly entries = signal<RoomLists>(listsOf([]));
  private readonly unBindPlcList = signal<PlcRecord[]>([]);
  readonly unSelectDevice = computed(() =>
    getUnSelectDevice(this.entries(), this.rooms(), this.unBindPlcList()),
  );
  /** A device was moved since the last save, if only there and back. */
  pageIsChange = false;

  /** Unless both the home and its rooms can be read, everything stays. */
  async load(homeId: number | string): Promise<void> {
    const home = await this.requests.getFamilyDetail(homeId);
    const list = home && (await this.requests.getRooms(homeId));
    if (!list) return;
    this.unBindPlcList.set(unBindPlcOf(home));
    this.entries.set(entriesOf(home));
    const names = new Map(devicesOf(this.entries()).map(({ key, name }) => [key, name]));
    this.roomBackup = (list.groupList ?? []).map((room) =>
      withFields(unBindFilter(room, this.unBindPlcList()), ({ kind, key }) =>
        names.has(key) ? { [NAME_FIELDS[kind]]: names.get(key) } : {},
      ),
    );
    this.roomListOutDto.set({ ...list, groupList: this.roomBackup });
    this.wasRead.set(true);
  }

  isAsRead(): boolean {
    return this.rooms().every((room, index) => isUnchanged(room, this.roomBackup[index]));
  }

  /** Rooms go by their place in the list; the place after the last stands for no room. */
  move(device: RoomDevice, from: number, to: number): void {
    const nowhere = this.rooms().length;
    this.change((room, index) => (index === from ? withoutDevice(room, device.key) : room));
    if (to !== nowhere) this.add([device], to);
    else if (device.kind === 'sbr' || device.kind === 'box') {
      // These wait at the end of their kind, as they were; units and accessories go back to their places in the home.
      this.entries.update((entries) => withDevices(withoutDevice(entries, device.key), [device]));
    }
    if (from !== nowhere) return;
    this.change((room) =>
      withFields(room, ({ kind }) => (kind === device.kind ? { iugroupName: room.iugroupName ?? '' } : {})),
    );
  }

  add(devices: readonly RoomDevice[], to: number): void {
    this.change((room, index) => (index === to ? withDevices(room, devices) : room));
  }

  private change(changed: (room: RoomDetailOutDto, index: number) => RoomDetailOutDto): void {
    this.roomListOutDto.update((list) => ({ ...list, groupList: list.groupList.map(changed) }));
    this.pageIsChange = true;
  }
}

function entriesOf(home: HomeDetail): RoomLists {
  const { iuList, plcList, sbrList, boxList } = homeLists(home);
  const records = new HomeIndex(home);
  return {
    iuList: iuList.map(({ iuName, iuId, iuType, tiroCode, systemNo, iuNo, iuSn }) => {
      const deviceType = String(records.gateway(tiroCode)?.type ?? '');
      return { iuName, iuId, iuType, tiroCode, deviceType, systemNo, iuNo, iuSn };
    }),
    plcList: plcList.map(({ plcName, plcCode, plcType, tiroCode }) => ({
      plcName,
      plcCode,
      plcType,
      tiroCode,
    })),
    sbrList,
    boxList,
  };
}

/** The room with further fields in its entries. */
function withFields(room: RoomDetailOutDto, fieldsOf: (device: RoomDevice) => object): RoomDetailOutDto {
  const devices = devicesOf(room).map(
    (device) => ({ ...device, entry: { ...device.entry, ...fieldsOf(device) } }) as RoomDevice,
  );
  return { ...room, ...listsOf(devices) };
}
