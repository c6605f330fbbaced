import { sameId } from '../../core/ids';
import type { ChangedKind } from '../../core/records/change';
import type { HomeDetail, PlcRecord, RoomRecord } from '../../core/records/home';
import type {
  RoomBoxItem,
  RoomDetailOutDto,
  RoomIuItem,
  RoomLists,
  RoomPlcItem,
  RoomSbrItem,
  SelectedDevices,
  UnSelectDevice,
} from '../../core/records/room';
import type { PlacedKind } from '../home/home-index';

/** One entry of the four lists, with what all kinds have in common. */
export type RoomDevice = { key: string; name?: string } & (
  | { kind: 'iu'; entry: RoomIuItem }
  | { kind: 'plc'; entry: RoomPlcItem }
  | { kind: 'sbr'; entry: RoomSbrItem }
  | { kind: 'box'; entry: RoomBoxItem }
);

/** How a change names the kinds of devices. */
export const CHANGED_KINDS: Record<PlacedKind, ChangedKind> = {
  iu: 'unit',
  plc: 'accessory',
  sbr: 'pillow',
  box: 'monitor',
};

/** What identifies a device among all of its home, whatever the case of its code. */
export const deviceKey = (kind: PlacedKind, code: string | undefined) => `${kind} ${code?.toUpperCase()}`;

/** Units first, then accessories, pillows and monitors. */
export function devicesOf({ iuList, plcList, sbrList, boxList }: Partial<RoomLists>): RoomDevice[] {
  const device = <K extends PlacedKind, E>(kind: K, entry: E, code: string, name?: string) => ({
    kind,
    entry,
    name,
    key: deviceKey(kind, code),
  });
  return [
    ...(iuList ?? []).map((unit) => device('iu', unit, unit.iuId, unit.iuName)),
    ...(plcList ?? []).map((accessory) => device('plc', accessory, accessory.plcCode, accessory.plcName)),
    ...(sbrList ?? []).map((pillow) => device('sbr', pillow, pillow.deviceMac, pillow.deviceName)),
    ...(boxList ?? []).map((monitor) => device('box', monitor, monitor.boxCode, monitor.boxName)),
  ];
}

/** The way back: each kind in the order given. */
export function listsOf(devices: readonly RoomDevice[]): RoomLists {
  return {
    iuList: devices.flatMap(({ kind, entry }) => (kind === 'iu' ? entry : [])),
    plcList: devices.flatMap(({ kind, entry }) => (kind === 'plc' ? entry : [])),
    sbrList: devices.flatMap(({ kind, entry }) => (kind === 'sbr' ? entry : [])),
    boxList: devices.flatMap(({ kind, entry }) => (kind === 'box' ? entry : [])),
  };
}

export const keysOf = (lists: Partial<RoomLists>) => new Set(devicesOf(lists).map(({ key }) => key));

export function withDevices<T extends RoomLists>(room: T, added: readonly RoomDevice[]): T {
  return { ...room, ...listsOf([...devicesOf(room), ...added]) };
}

export function withoutDevice<T extends RoomLists>(room: T, key: string): T {
  return { ...room, ...listsOf(devicesOf(room).filter((device) => device.key !== key)) };
}

/** The records of all devices of a home, gateway by gateway. */
export function homeLists({ deviceList, sbrList, boxList }: Partial<HomeDetail>) {
  return {
    iuList: (deviceList ?? []).flatMap(({ iuList }) => iuList ?? []),
    plcList: (deviceList ?? []).flatMap(({ plcList }) => plcList ?? []),
    sbrList: sbrList ?? [],
    boxList: boxList ?? [],
  };
}

/** The accessories that their gateways have not taken over yet. No room shows, counts or saves them. */
export function unBindPlcOf(home: Partial<HomeDetail>): PlcRecord[] {
  return homeLists(home).plcList.filter(({ syncFlg }) => !sameId(syncFlg, 1));
}

/** A room as pages hold it: with all four lists, and without these accessories. */
export function unBindFilter(room: RoomRecord, unBindPlcList: RoomPlcItem[]): RoomDetailOutDto {
  const unbound = keysOf({ plcList: unBindPlcList });
  return { ...room, ...listsOf(devicesOf(room).filter(({ key }) => !unbound.has(key))) } as RoomDetailOutDto;
}

/** Those of a home's devices that could join a room: synchronised, and in none of these. */
export function getUnSelectDevice(
  devices: RoomLists,
  rooms: readonly Partial<RoomLists>[],
  unBindPlcList: RoomPlcItem[],
): RoomLists {
  const taken = new Set([...rooms, { plcList: unBindPlcList }].flatMap((lists) => [...keysOf(lists)]));
  return listsOf(devicesOf(devices).filter(({ key }) => !taken.has(key)));
}

/** What the picker is opened with; nothing when there is nothing to pick. */
export function offerOf(lists: RoomLists): UnSelectDevice | undefined {
  if (!devicesOf(lists).length) return undefined;
  const { iuList, plcList, sbrList, boxList } = lists;
  return { unSelectIu: iuList, unSelectPlc: plcList, unSelectSbr: sbrList, unSelectBox: boxList };
}

export function offeredDevices(offer: Partial<UnSelectDevice> = {}): RoomDevice[] {
  const { unSelectIu: iuList, unSelectPlc: plcList, unSelectSbr: sbrList, unSelectBox: boxList } = offer;
  return devicesOf({ iuList, plcList, sbrList, boxList });
}

/** What the picker hands back. */
export function selectionOf(chosen: readonly RoomDevice[]): SelectedDevices {
  const { iuList, plcList, sbrList, boxList } = listsOf(chosen);
  return {
    selectDeviceList: iuList,
    selectPlcDeviceList: plcList,
    selectSbrDeviceList: sbrList,
    selectBoxDeviceList: boxList,
  };
}

export function selectedDevices(selection: SelectedDevices): RoomDevice[] {
  return devicesOf({
    iuList: selection.selectDeviceList,
    plcList: selection.selectPlcDeviceList,
    sbrList: selection.selectSbrDeviceList,
    boxList: selection.selectBoxDeviceList,
  });
}

/** The entries by which chosen records join a room. */
export function asEntries(chosen: readonly RoomDevice[]): RoomDevice[] {
  const { iuList, plcList, sbrList, boxList } = listsOf(chosen);
  return devicesOf({
    iuList: iuList.map(({ systemNo, iuSn, iuNo, iuId, tiroCode, iuType }) => {
      return { systemNo, iuSn, iuNo, iuId, tiroCode, iuType, deviceType: '0' };
    }),
    plcList: plcList.map(({ plcCode, tiroCode, plcType }) => ({ plcCode, tiroCode, plcType })),
    sbrList: sbrList.map(({ deviceMac, deviceType }) => ({ deviceMac, deviceType })),
    boxList: boxList.map(({ boxCode, type, subType }) => ({ boxCode, deviceType: type, subType })),
  });
}

/** The same entries with the same fields in the same order. The order of the fields does not count. */
export function isUnchanged(one: RoomLists, other: RoomLists): boolean {
  const text = (lists: RoomLists) =>
    JSON.stringify(devicesOf(lists).map(({ entry }) => Object.entries(entry).sort()));
  return text(one) === text(other);
}
