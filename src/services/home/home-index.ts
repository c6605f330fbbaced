import { sameId } from '../../core/ids';
import type { GatewayRecord, HomeDetail, PlcRecord, RoomRecord } from '../../core/records/home';
import type { IuFunctionRecord } from '../../core/records/unit';

/** Whose place in the rooms is asked for. */
export type PlacedKind = 'iu' | 'plc' | 'sbr' | 'box';

const CODES: Record<PlacedKind, (room: RoomRecord) => string[] | undefined> = {
  iu: ({ iuList }) => iuList?.map(({ iuId }) => iuId),
  plc: ({ plcList }) => plcList?.map(({ plcCode }) => plcCode),
  sbr: ({ sbrList }) => sbrList?.map(({ deviceMac }) => deviceMac),
  box: ({ boxList }) => boxList?.map(({ boxCode }) => boxCode),
};

interface Position {
  groupId: number;
  /** Counted through all rooms. */
  order: number;
}

/** Finds the records and rooms of a home's devices by their codes, whatever the letters' case. */
export class HomeIndex {
  private readonly gateways: Map<string, GatewayRecord>;
  private readonly units: Map<string, IuFunctionRecord>;
  private readonly accessories: Map<string, PlcRecord>;
  private readonly positions: Record<PlacedKind, Map<string, Position>>;

  constructor({ deviceList = [], groupList = [] }: Pick<HomeDetail, 'deviceList' | 'groupList'>) {
    this.gateways = byCode(deviceList, ({ tiroCode }) => tiroCode);
    this.units = byCode(
      deviceList.flatMap(({ iuList }) => iuList ?? []),
      ({ iuId }) => iuId,
    );
    this.accessories = byCode(
      deviceList.flatMap(({ plcList }) => plcList ?? []),
      ({ plcCode }) => plcCode,
    );
    this.positions = {
      iu: positions(groupList, CODES.iu),
      plc: positions(groupList, CODES.plc),
      sbr: positions(groupList, CODES.sbr),
      box: positions(groupList, CODES.box),
    };
  }

  gateway = (tiroCode: string | undefined) => this.gateways.get(key(tiroCode));
  unit = (iuId: string | undefined) => this.units.get(key(iuId));
  accessory = (plcCode: string) => this.accessories.get(key(plcCode));

  /** The room that lists the device, or the empty text. */
  groupIdOf(kind: PlacedKind, code: string): number | '' {
    return this.positions[kind].get(key(code))?.groupId ?? '';
  }

  /** Puts devices in the order of the rooms' lists. Those in no room come first; equal ones keep their order. */
  inRoomOrder<T>(kind: PlacedKind, devices: readonly T[], codeOf: (device: T) => string): T[] {
    const orderOf = (device: T) => this.positions[kind].get(key(codeOf(device)))?.order ?? -1;
    return devices.toSorted((one, other) => orderOf(one) - orderOf(other));
  }
}

const key = (code: string | undefined) => String(code).toUpperCase();

/** The first record of each code counts. */
function byCode<T>(records: readonly T[], codeOf: (record: T) => string): Map<string, T> {
  return new Map(records.map((record) => [key(codeOf(record)), record] as const).reverse());
}

function positions(
  rooms: readonly RoomRecord[],
  codesOf: (room: RoomRecord) => string[] | undefined,
): Map<string, Position> {
  const placed = rooms.flatMap((room) =>
    (codesOf(room) ?? []).map((code) => ({ code, groupId: room.groupId })),
  );
  return new Map(
    placed.map(({ code, groupId }, order) => [key(code), { groupId, order }] as const).reverse(),
  );
}

/** What a home's record lacks to be worked with: absent lists, one case of letters, and only bound accessories. */
export function readyForUse(home: HomeDetail): HomeDetail {
  return {
    ...home,
    deviceList: (home.deviceList ?? []).map((gateway) => ({
      ...gateway,
      iuList: gateway.iuList
        ?.filter(({ iuId }) => iuId)
        .map((unit) => ({ ...unit, iuId: unit.iuId.toUpperCase() })),
      plcList: gateway.plcList?.filter(({ syncFlg }) => sameId(syncFlg, 1)),
    })),
    groupList: (home.groupList ?? []).map((room) => ({ ...room, boxList: room.boxList ?? [] })),
    boxList: home.boxList ?? [],
    sbrList: home.sbrList ?? [],
  };
}
