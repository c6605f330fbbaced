/*
 * Turns sketches of homes, in which devices, rooms and scenes are linked by name, into the records
 * that the cloud state holds. One Sample is handed down through the builders: home records travel
 * back as return values, while the readings of devices and the codes of offline gateways are
 * written into it on the way. Within a home the order is fixed. Gateways come first, because rooms
 * and scenes pick from their devices, and panel keys come after the scenes, because they copy
 * scene ids.
 */
import type { PlcType } from '../../src/core/codes/device-codes.ts';
import type { IuControlJson, PlcControlJson } from '../../src/core/records/command.ts';
import type {
  BoxRecord,
  GatewayRecord,
  HomeDetail,
  PillowRecord,
  PlcRecord,
  PlcStatusRecord,
  RoomRecord,
  SmartScene,
} from '../../src/core/records/home.ts';
import type { LinkageFields } from '../../src/core/records/linkage.ts';
import type { IuFunctionRecord, IuStatusRecord } from '../../src/core/records/unit.ts';
import { DAY } from '../china-time.ts';
import { accessoriesBehind, unitsBehind } from '../devices-of.ts';
import type { CloudState } from '../state.ts';
import { unitModels } from './models.ts';

/** A home as it is written down in `homes.ts`: devices and scenes name each other and their rooms. */
export interface HomeSketch {
  id: number;
  name: string;
  place: Pick<HomeDetail, 'regionCode' | 'position1' | 'position2' | 'positionLng' | 'positionLat'>;
  /**
   * Needs at least one entry, since the first becomes the home's admin without a check.
   */
  members: { userId: number; userName: string; avatar?: string }[];
  /**
   * A device's room has to repeat one of these names exactly, or no room will list the device.
   */
  rooms?: string[];
  gateways?: GatewaySketch[];
  monitors?: (Pick<BoxRecord, 'boxCode' | 'boxName' | 'subType' | 'version'> & {
    room?: string;
    offline?: boolean;
  })[];
  pillows?: (PillowRecord & { room?: string })[];
  scenes?: SceneSketch[];
}

export interface GatewaySketch {
  code: string;
  name: string;
  /**
   * Only puts the code into offlineGateways; the gateway's record and the readings of its units
   * are built as usual.
   */
  offline?: boolean;
  /** Its battery was never taken out. */
  battery?: boolean;
  units?: UnitSketch[];
  accessories?: AccessorySketch[];
}

export interface UnitSketch {
  /**
   * Scenes find a unit by this name and take the first match, so it should be unique within the
   * home, not just behind its gateway.
   */
  name: string;
  room?: string;
  model: keyof typeof unitModels;
  /**
   * Laid over the default reading, so only what differs is written down.
   */
  status?: Partial<IuStatusRecord>;
}

export interface AccessorySketch {
  /** Made up from its gateway's unless given. */
  code?: string;
  name: string;
  room?: string;
  type: PlcType;
  /** The names of its ways. */
  ways?: string[];
  /**
   * Goes to the live reading, whereas `record` below goes to the home's record. Neither fills in
   * the other, so an accessory that is offline sets onlineFlg in both: the number 0 here, the text
   * '0' there.
   */
  status?: Partial<PlcStatusRecord>;
  record?: Partial<PlcRecord>;
  /** The scene that each key of a panel runs; the empty text leaves a key free. */
  keys?: string[];
}

export interface SceneSketch {
  id: number;
  name: string;
  type: string;
  favorite?: boolean;
  open?: boolean;
  timeRule?: string;
  boxCode?: string;
  linkage?: LinkageFields;
  units?: Record<string, IuControlJson>;
  accessories?: Record<string, PlcControlJson>;
  /** The sleep curves of a sleep management scene. */
  curves?: CurveSketch[];
}

/**
 * What a whole scene and one phase of a sleep curve have in common, so buildScene can treat both
 * with the same helpers.
 */
type Actions = Pick<SceneSketch, 'units' | 'accessories'>;

export interface CurveSketch {
  name: string;
  pillow: Pick<PillowRecord, 'deviceMac' | 'deviceType'>;
  /** By `ctrlPhase`: 2 before sleep, 3 in sleep, 4 after waking. */
  phases: Record<number, Actions>;
}

/** The ways of each kind of accessory; scene panels have none. */
export const waysOf: Partial<Record<PlcType, (keyof PlcControlJson)[]>> = {
  2: ['onoffLamp1'],
  3: ['onoffLamp1', 'onoffLamp2'],
  4: ['onoffLamp1', 'onoffLamp2', 'onoffLamp3'],
  5: ['onoffLamp1', 'onoffLamp2', 'onoffLamp3', 'onoffLamp4'],
  6: ['onoffCurtain1'],
  7: ['onoffCurtain1', 'onoffCurtain2'],
  8: ['onoffPlug'],
  9: ['onoffPlug'],
};

export type Sample = Pick<CloudState, 'homes' | 'units' | 'accessories' | 'monitors' | 'offlineGateways'>;

/**
 * Readings of all homes share the same tables, keyed by device code. A code that occurs in two
 * homes would leave only the later reading.
 */
export function buildSample(sketches: HomeSketch[], now: number): Sample {
  const sample: Sample = { homes: [], units: {}, accessories: {}, monitors: {}, offlineGateways: [] };
  for (const sketch of sketches) sample.homes.push(buildHome(sketch, sample, now));
  return sample;
}

function buildHome(sketch: HomeSketch, sample: Sample, now: number): HomeDetail {
  const gateways = (sketch.gateways ?? []).map((gateway) => buildGateway(gateway, sketch.id, sample, now));
  const units = unitsBehind(gateways);
  const accessories = accessoriesBehind(gateways);
  // The room is taken out of the monitor because the record calls it groupName, and `offline`
  // because it is expressed by onlineFlg and an older reading.
  const boxList = (sketch.monitors ?? []).map(({ room = '', offline, ...monitor }): BoxRecord => {
    // An offline monitor's last reading is dated one day back, while its record in the home still
    // carries the present time.
    sample.monitors[monitor.boxCode] = {
      boxCode: monitor.boxCode,
      timestamp: offline ? now - DAY : now,
      onlineFlg: offline ? 0 : 1,
    };
    return {
      ...monitor,
      type: '9',
      version: '4.1.8',
      groupName: room,
      onlineFlg: offline ? 0 : 1,
      timestamp: now,
      updateTime: now,
    };
  });
  const sbrList = (sketch.pillows ?? []).map(({ room = '', ...pillow }): PillowRecord => ({
    ...pillow,
    groupName: room,
    updateTime: now,
  }));

  const groupList = (sketch.rooms ?? []).map((groupName, index): RoomRecord => {
    const here = (device: { groupName?: string }) => device.groupName === groupName;
    // Room ids are made from the home's: the first room of home 1001 is 100101, the seventh
    // 100107. Past 100 rooms they would run into those of home 1002. Math.abs keeps them positive
    // for a negative home id.
    return {
      homeId: sketch.id,
      groupId: Math.abs(sketch.id) * 100 + index + 1,
      groupName,
      groupType: '1',
      updateTime: now,
      iuList: units.filter(here).map(({ tiroCode, iuId }) => ({ tiroCode, iuId })),
      plcList: accessories
        .filter(here)
        .map(({ tiroCode, plcCode, plcType }) => ({ tiroCode, plcCode, plcType })),
      boxList: boxList
        .filter(here)
        .map(({ boxCode, type, subType }) => ({ boxCode, deviceType: type, subType })),
      sbrList: sbrList.filter(here).map(({ deviceMac, deviceType }) => ({ deviceMac, deviceType })),
    };
  });

  // Needs the finished units and accessories, as each action copies the address of its device.
  const smartList = (sketch.scenes ?? []).map((scene) =>
    buildScene(scene, sketch.id, units, accessories, now),
  );
  // A second pass over the sketches, because a panel's record exists before the scenes that its
  // keys refer to. The record is changed in place, so the keys show up in the home only while
  // accessoriesBehind hands out the gateways' own records.
  for (const panel of (sketch.gateways ?? []).flatMap((gateway) => gateway.accessories ?? [])) {
    const record = accessories.find(({ plcName }) => plcName === panel.name);
    panel.keys?.forEach((name, index) => {
      // A free key is skipped but still counted, so the keys after it keep their numbers.
      if (!name) return;
      // A name without a scene does not fail: the key keeps the name, and its id and type stay
      // undefined.
      const scene = smartList.find(({ smartName }) => smartName === name);
      const key = `panel${index + 1}`;
      Object.assign(record!, {
        [`${key}SmartId`]: scene?.smartId,
        [`${key}SmartName`]: name,
        [`${key}SmartType`]: scene?.type,
      });
    });
  }

  return {
    homeId: sketch.id,
    homeName: sketch.name,
    adminId: sketch.members[0].userId,
    ...sketch.place,
    leaveMode: '0',
    activeServiceFlg: '1',
    sysTime: now,
    updateTime: now,
    commonSmartFlg: '1',
    plcSmartFlg: gateways.some(({ plcEnableFlg }) => plcEnableFlg === 1) ? '1' : '0',
    deviceList: gateways,
    groupList,
    smartList,
    userList: sketch.members.map((member, index) => {
      // Members joined a day apart in the order of the sketch: of two, the first came two days
      // before now and the second one day before.
      const createTime = now - (sketch.members.length - index) * DAY;
      return { avatar: '', ...member, createTime, updateTime: createTime };
    }),
    boxList,
    sbrList,
  };
}

function buildGateway(sketch: GatewaySketch, homeId: number, sample: Sample, now: number): GatewayRecord {
  if (sketch.offline) sample.offlineGateways.push(sketch.code);
  // The presence of the list counts, not its length: an empty array also makes the gateway a host,
  // with a MAC and plcEnableFlg 1. Leave the field out for a gateway without accessories. Code
  // 861500041001001 gives the MAC A4C138001001.
  const hostsAccessories = !!sketch.accessories;
  return {
    tiroCode: sketch.code,
    tiroName: sketch.name,
    type: '1',
    homeId,
    version: '2.3.1',
    versionMcu: '1.0.6',
    versionModbusProtocol: hostsAccessories ? 11 : 9,
    plcGatewayMac: hostsAccessories ? `A4C138${sketch.code.slice(-6)}` : null,
    plcEnableFlg: hostsAccessories ? 1 : 0,
    batteryStatus: sketch.battery ? '1' : '0',
    otaFlg: '0',
    updateTime: now,
    iuList: (sketch.units ?? []).map((unit, index) => buildUnit(unit, index, sketch, sample, now)),
    plcList: (sketch.accessories ?? []).map((accessory, index) =>
      buildAccessory(accessory, index, sketch, sample, now),
    ),
  };
}

function buildUnit(
  sketch: UnitSketch,
  index: number,
  gateway: GatewaySketch,
  sample: Sample,
  now: number,
): IuFunctionRecord {
  // The position becomes two hexadecimal digits, so the eleventh unit, index 10, is '0a'. From 256
  // on there would be three digits. Reordering the units of a sketch changes their ids.
  const address = { tiroCode: gateway.code, systemNo: '00', iuNo: index.toString(16).padStart(2, '0') };
  const iuId = address.tiroCode + address.systemNo + address.iuNo;
  // The key is in upper case while iuId inside keeps its small letters, so a lookup has to convert
  // first: unit '0a' is stored under an ending of '0A'.
  sample.units[iuId.toUpperCase()] = {
    roundTime: now,
    ...address,
    iuId,
    iu28Onoff: 1,
    iu29Mode: 1,
    iu30Wind: 2,
    iu31Temp: 26,
    iu32Humi: 0,
    iu33Ad1: '1',
    iu33Ad2: '1',
    iu33Ad3: '1',
    iu33Ad4: '1',
    iu34Status01: 1,
    iu34Status4: 0,
    iu35Alarm: '00',
    iu36: '0000000000000000',
    iu37Bit1Rg: 0,
    iu37Bit78: '00',
    iu39Ti: 28,
    ...sketch.status,
  };
  return {
    iuId,
    ...address,
    iuName: sketch.name,
    iuSn: `SN${iuId.slice(-10).toUpperCase()}`,
    ...unitModels[sketch.model],
    groupName: sketch.room ?? '',
    updateTime: now,
  };
}

/**
 * Writes the reading into the sample and returns the record for the home. Without a code of its
 * own, the sketch needs an index that is not yet taken behind this gateway, or it replaces the
 * other accessory's reading.
 */
export function buildAccessory(
  sketch: AccessorySketch,
  index: number,
  gateway: GatewaySketch,
  sample: Sample,
  now: number,
): PlcRecord {
  // The last eight digits of the gateway's code, then 0xa0 plus the index as four digits: the
  // first accessory behind 861500041001001 is 4100100100A0, the eighth 4100100100A7.
  const plcCode =
    sketch.code ?? `${gateway.code.slice(-8)}${(0xa0 + index).toString(16).toUpperCase().padStart(4, '0')}`;
  const address = { plcCode, plcType: sketch.type, tiroCode: gateway.code };
  // Types without an entry, such as 13, get no switch fields at all.
  const ways = waysOf[sketch.type] ?? [];
  const readings =
    ways[0] === 'onoffPlug'
      ? { plugElecValue: 0, plugVoltage: 0, plugElectricCurrent: 0, plugPower: 0, plugAlarm: 0 }
      : {};
  // Later spreads win: everything starts at 0 and online, then the sketch's status replaces what
  // it names, as with a plug that is on and draws 29.
  sample.accessories[plcCode] = {
    ...address,
    onlineFlg: 1,
    ...Object.fromEntries(ways.map((way) => [way, 0])),
    ...readings,
    timestamp: now,
    ...sketch.status,
  };
  const record: PlcRecord = {
    ...address,
    plcName: sketch.name,
    groupName: sketch.room ?? '',
    plcGroupName: sketch.room ?? '',
    syncFlg: '1',
    onlineFlg: '1',
    almFlg: '0',
    updateTime: now,
  };
  // All four slots are filled whatever the type, so a lamp with two ways has names in 1 and 2 and
  // blanks in 3 and 4.
  for (const number of [1, 2, 3, 4] as const) {
    record[`plcName${number}`] = sketch.ways?.[number - 1] ?? '';
    record[`timerSimpleFlg${number}`] = '0';
    record[`timerSimpleMinute${number}`] = null;
    record[`timerSimpleTime${number}`] = null;
  }
  // Comes last so that a sketch can replace any default, including the timers set just above.
  return Object.assign(record, sketch.record);
}

function buildScene(
  sketch: SceneSketch,
  homeId: number,
  units: IuFunctionRecord[],
  accessories: PlcRecord[],
  now: number,
): SmartScene {
  // Without a phase the spread adds nothing, so the actions of an ordinary scene have no ctrlPhase
  // field.
  const unitActions = (actions: Actions, ctrlPhase?: number) =>
    Object.entries(actions.units ?? {}).map(([name, ctrlJson]) => {
      // A name that fits no unit of this home throws here and stops the whole sample from being
      // built, so a misspelt scene shows at once. Accessories behave alike.
      const { tiroCode, iuId, systemNo, iuNo, iuSn, iuType } = units.find(({ iuName }) => iuName === name)!;
      return { tiroCode, iuId, systemNo, iuNo, iuSn, iuType, ctrlJson, ...(ctrlPhase && { ctrlPhase }) };
    });
  const accessoryActions = (actions: Actions, ctrlPhase?: number) =>
    Object.entries(actions.accessories ?? {}).map(([name, ctrlJson]) => {
      const { tiroCode, plcCode, plcType } = accessories.find(({ plcName }) => plcName === name)!;
      return { tiroCode, plcCode, plcType, ctrlJson, ...(ctrlPhase && { ctrlPhase }) };
    });
  // Curve ids come from the scene's: scene 10 has 100, 101 and so on, with room for ten before
  // those of scene 11. Object.entries gives the phases as text, hence the conversion to numbers.
  return {
    smartId: sketch.id,
    smartName: sketch.name,
    type: sketch.type,
    homeId,
    openFlg: sketch.open ? '1' : '0',
    favoriteFlg: sketch.favorite ? '1' : '0',
    timeRule: sketch.timeRule ?? '',
    updateTime: now,
    boxCode: sketch.boxCode,
    ...sketch.linkage,
    curveList: sketch.curves?.map(({ name, pillow, phases }, index) => ({
      curveId: sketch.id * 10 + index,
      curveName: name,
      openFlg: '0',
      updateTime: now,
      sbrList: [pillow],
      iuList: Object.entries(phases).flatMap(([phase, actions]) => unitActions(actions, Number(phase))),
      plcList: Object.entries(phases).flatMap(([phase, actions]) => accessoryActions(actions, Number(phase))),
    })),
    iuList: unitActions(sketch),
    plcList: accessoryActions(sketch),
  };
}
