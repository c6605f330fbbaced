/*
 * Turns a home's records into the lists a device picker shows: one flat list and one per room.
 * Each device gets a key built from its kind and id, and these keys join the gateways' records,
 * the rooms' entries and the dashboard's cards. `deviceOffer` builds both views, and `ticked`
 * later uses the same kind of key to turn the user's choice back into records. The input records
 * are copied, not changed.
 */
import { sameId } from '../../core/ids';
import type { HomeDetail, PillowRecord, RoomRecord } from '../../core/records/home';
import { NO_ROOM, type PickedAccessory, type PickedUnit } from '../../core/records/scene';
import type { PlcType } from '../../core/codes/device-codes';
import type { IuFunctionRecord } from '../../core/records/unit';
import type { IuCard, PlcCard } from '../home/device-card';
import { dealDeviceListBySmartType } from '../scenes/scene-defaults';

/** A device as one view of the picker shows it. */
export interface Offered {
  kind: 'iu' | 'plc' | 'sbr';
  /** The same in every view. */
  key: string;
  name: string;
  room: string;
  /**
   * Set for accessories only.
   */
  plcType?: PlcType;
}

/** What a home offers to a scene. */
export interface DeviceOffer {
  allIuList: PickedUnit[];
  allPlcList: PickedAccessory[];
  sbrList: PillowRecord[];
  all: Offered[];
  groupList: { groupName: string; devices: Offered[] }[];
}

/** The dashboard's cards. */
export interface KnownCards {
  iuList: readonly IuCard[];
  plcList: readonly PlcCard[];
}

/**
 * Ids differing only in case meet in one key: "ab1" and "AB1" both give "iu AB1". The prefix keeps
 * a unit apart from an accessory or pillow with the same id. The other two keys keep their case.
 */
export const unitKey = ({ iuId }: { iuId: string }) => `iu ${iuId?.toUpperCase()}`;
export const accessoryKey = ({ plcCode }: { plcCode: string }) => `plc ${plcCode}`;
export const pillowKey = ({ deviceMac }: { deviceMac: string }) => `sbr ${deviceMac}`;

/** By key; of several records with one key, the last. */
export function byKey<T>(
  records: readonly T[] | null | undefined,
  keyOf: (record: T) => string,
): Map<string, T> {
  // A missing list gives an empty map. A repeated key takes the later record but keeps its first
  // place in the order.
  return new Map(records?.map((record) => [keyOf(record), record]));
}

/** The name of the room that lists a device, by the device's key. */
export function roomNames(rooms: readonly RoomRecord[] | null | undefined): (key: string) => string {
  // A device listed in two rooms gets the name of the later one.
  const names = new Map(
    rooms?.flatMap(({ groupName, iuList, plcList, sbrList }) =>
      [
        ...(iuList ?? []).map(unitKey),
        ...(plcList ?? []).map(accessoryKey),
        ...(sbrList ?? []).map(pillowKey),
      ].map((key) => [key, groupName] as const),
    ),
  );
  return (key) => names.get(key) ?? NO_ROOM;
}

/** Every unit and pillow, and the accessories that a gateway has taken over. Scene panels are not among them. */
export function deviceOffer(home: HomeDetail, cards: KnownCards): DeviceOffer {
  const gateways = home.deviceList ?? [];
  const roomOf = roomNames(home.groupList);
  const accessories = gateways.flatMap(({ plcList }) => plcList ?? []);
  // Units carry no room of their own, so it is looked up by key. A unit whose `deviceType` is
  // missing or empty takes its gateway's `type`.
  const allIuList = gateways.flatMap(({ iuList, type }) =>
    (iuList ?? []).map((unit: IuFunctionRecord & { deviceType?: string }) => ({
      ...unit,
      groupName: roomOf(unitKey(unit)),
      deviceType: unit.deviceType || type,
      selected: false,
    })),
  );
  // Accessories whose `syncFlg` is not 1 are dropped before the rest is arranged.
  const allPlcList = dealDeviceListBySmartType(accessories.filter(({ syncFlg }) => sameId(syncFlg, 1))).map(
    (accessory) => ({ ...accessory, groupName: roomOf(accessoryKey(accessory)), selected: false }),
  );
  const sbrList = home.sbrList ?? [];

  const unitCards = byKey(cards.iuList, unitKey);
  const accessoryCards = byKey(cards.plcList, accessoryKey);
  // Built from all accessories, not just the offered ones, so that a room can tell one not taken
  // over from one that no gateway lists.
  const records = byKey(accessories, accessoryKey);
  const pillows = byKey(sbrList, pillowKey);
  // A room's unit shows only if the dashboard has a card for it, and then with the card's name.
  // The `sbrList` here is the room's own and hides the home's, which is reached through `pillows`.
  const inRoom = ({ groupName: room, iuList, plcList, sbrList }: RoomRecord): Offered[] => [
    ...(iuList ?? []).flatMap((entry) => unitCards.get(unitKey(entry)) ?? []).map((one) => unit(one, room)),
    ...dealDeviceListBySmartType([...(plcList ?? [])]).flatMap((entry) => {
      const record = records.get(accessoryKey(entry));
      // Only a known record with another `syncFlg` removes the accessory. Without a record, the
      // room's entry is enough to show it.
      if (record && !sameId(record.syncFlg, 1)) return [];
      // Later spreads win: the card's name beats the room entry's, which beats the gateway
      // record's.
      return accessory({ ...record, ...entry, ...accessoryCards.get(accessoryKey(entry)) }, room);
    }),
    ...(sbrList ?? []).map((entry) => pillow({ ...entry, ...pillows.get(pillowKey(entry)) }, room)),
  ];

  return {
    allIuList,
    allPlcList,
    sbrList,
    all: [
      ...allIuList.map((one) => unit(one, one.groupName)),
      ...allPlcList.map((one) => accessory(one, one.groupName)),
      ...sbrList.map((one) => pillow(one, one.groupName || roomOf(pillowKey(one)))),
    ],
    groupList: (home.groupList ?? []).map((room) => ({ groupName: room.groupName, devices: inRoom(room) })),
  };
}

/** The records of the ticked devices, each device once. */
export function ticked<T>(records: readonly T[], keyOf: (record: T) => string, ticks: ReadonlySet<string>) {
  // Compared by identity below, so only the last record of a key passes. With records a1, b, a2,
  // where a1 and a2 share a ticked key, only a2 comes back.
  const last = byKey(records, keyOf);
  return records
    .filter((record) => ticks.has(keyOf(record)) && last.get(keyOf(record)) === record)
    .map((record) => ({ ...record, selected: true }));
}

function unit(record: { iuId: string; iuName: string }, room: string): Offered {
  return { kind: 'iu', key: unitKey(record), name: record.iuName, room };
}

/**
 * A missing name becomes an empty string, since `Offered` needs one.
 */
function accessory(record: { plcCode: string; plcType: PlcType; plcName?: string }, room: string): Offered {
  return {
    kind: 'plc',
    key: accessoryKey(record),
    name: record.plcName ?? '',
    room,
    plcType: record.plcType,
  };
}

function pillow(record: { deviceMac: string; deviceName?: string }, room: string): Offered {
  return { kind: 'sbr', key: pillowKey(record), name: record.deviceName ?? '', room };
}
