import { Injectable, computed, inject, signal } from '@angular/core';
import { Questions } from '../../core/questions';
import type { HomeDetail, PlcRecord, RoomRecord } from '../../core/records/home';
import type { RoomDetailOutDto, RoomListOutDto, RoomLists } from '../../core/records/room';
import { HomeIndex, type PlacedKind } from '../home/home-index';
import { STALE } from '../requests/sure-writes';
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
import { IS_GONE, RoomChanges } from './room-changes';
import { movesBetween, withMoves } from './room-moves';
import { RoomRequests } from './room-requests';

/** With this refusal the home has one of the devices no more. */
const IS_RELEASED = '217';
const CHANGED_MEANWHILE = [STALE, ...IS_GONE, IS_RELEASED];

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
  private readonly changes = inject(RoomChanges);
  private readonly questions = new Questions();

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
    const isNewest = this.questions.ask();
    const home = await this.requests.getFamilyDetail(homeId);
    const list = home && (await this.requests.getRooms(homeId));
    if (!list || !isNewest()) return;
    this.unBindPlcList.set(unBindPlcOf(home));
    this.entries.set(entriesOf(home));
    this.roomListOutDto.update((held) => ({ ...list, groupList: held.groupList }));
    this.show(list.groupList ?? []);
    this.wasRead.set(true);
  }

  /** Takes over rooms that had to be read again. */
  readonly take = (rooms: RoomRecord[]): void => {
    this.questions.outdate();
    this.show(rooms);
  };

  /** What was moved since the last look stays moved, unless it has left the home. */
  private show(rooms: RoomRecord[]): void {
    const names = new Map(devicesOf(this.entries()).map(({ key, name }) => [key, name]));
    const moves = new Map([...movesBetween(this.roomBackup, this.rooms())].filter(([key]) => names.has(key)));
    this.roomBackup = rooms.map((room) =>
      withFields(unBindFilter(room, this.unBindPlcList()), ({ kind, key }) =>
        names.has(key) ? { [NAME_FIELDS[kind]]: names.get(key) } : {},
      ),
    );
    const groupList = moves.size ? withMoves(this.roomBackup, moves) : this.roomBackup;
    this.roomListOutDto.update((list) => ({ ...list, groupList }));
  }

  /** Whether the service has all rooms as they are here now. If not, `refusal` is what it wants to be told. */
  async save(homeId: number | string): Promise<{ isDone: boolean; refusal?: string }> {
    const sent = this.roomListOutDto();
    const { isDone, reply, rooms } = await this.changes.saveAll(homeId, this.roomBackup, sent);
    if (isDone) this.roomBackup = sent.groupList;
    if (rooms) this.take(rooms);
    if (reply?.code === IS_RELEASED) await this.load(homeId);
    const isTold = !!reply && CHANGED_MEANWHILE.includes(reply.code);
    return { isDone, refusal: isTold ? reply.message : undefined };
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
