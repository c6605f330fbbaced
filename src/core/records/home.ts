import type { PlcType } from '../codes/device-codes';
import type { IuControlJson, PlcControlJson } from './command';
import type { SleepCurve, SleepTypeEnum } from './scene';
import type { RoomBoxItem, RoomIuItem, RoomPlcItem, RoomSbrItem } from './room';
import type { LinkageFields } from './linkage';
import type { Flag } from './session';
import type { IuFunctionRecord, IuStatusRecord } from './unit';

/** An accessory of a gateway as it was bound. Ways and panel keys are numbered from 1. */
export interface PlcRecord {
  plcCode: string;
  plcType: PlcType;
  plcName: string;
  plcName1?: string;
  plcName2?: string;
  plcName3?: string;
  plcName4?: string;
  tiroCode: string;
  groupName?: string;
  /** The same, for the pages that add and release it. */
  plcGroupName?: string;
  /** "0": the gateway has not taken the accessory over yet. */
  syncFlg?: Flag;
  onlineFlg?: Flag;
  almFlg?: Flag;
  /** What a socket's alarm is about. */
  plugAlarmName?: string;
  timerSimpleFlg1?: Flag;
  timerSimpleFlg2?: Flag;
  timerSimpleFlg3?: Flag;
  timerSimpleFlg4?: Flag;
  timerSimpleMinute1?: number | null;
  timerSimpleMinute2?: number | null;
  timerSimpleMinute3?: number | null;
  timerSimpleMinute4?: number | null;
  timerSimpleTime1?: number | null;
  timerSimpleTime2?: number | null;
  timerSimpleTime3?: number | null;
  timerSimpleTime4?: number | null;
  /** What the timer of that way will set. */
  ctrlJson1?: PlcControlJson;
  ctrlJson2?: PlcControlJson;
  ctrlJson3?: PlcControlJson;
  ctrlJson4?: PlcControlJson;
  panel1SmartId?: number | null;
  panel2SmartId?: number | null;
  panel3SmartId?: number | null;
  panel4SmartId?: number | null;
  panel1SmartName?: string | null;
  panel2SmartName?: string | null;
  panel3SmartName?: string | null;
  panel4SmartName?: string | null;
  panel1SmartType?: string | null;
  panel2SmartType?: string | null;
  panel3SmartType?: string | null;
  panel4SmartType?: string | null;
  /** The service's clock, where this one accessory was asked for. */
  systemTime?: number;
  updateTime?: number;
}

/** The live state of an accessory; only the ways of its kind are present. */
export interface PlcStatusRecord extends PlcControlJson {
  plcCode: string;
  plcType: PlcType;
  tiroCode: string;
  onlineFlg: Flag;
  plugElecValue?: number;
  plugVoltage?: number;
  plugElectricCurrent?: number;
  plugPower?: number;
  plugAlarm?: Flag;
  plugAlarmName?: string;
  timestamp: number;
}

/** An air monitor. */
export interface BoxRecord {
  boxCode: string;
  boxName: string;
  /** "1201" the Wi-Fi model, "1203" the lite model. */
  subType: string;
  /** "9"; a room's entry has it as `deviceType`. */
  type?: string;
  version?: string;
  groupName?: string;
  onlineFlg?: Flag;
  timestamp?: number;
  updateTime?: number;
}

/** A smart pillow. */
export interface PillowRecord {
  deviceMac: string;
  deviceName: string;
  deviceCode?: string;
  deviceType?: string;
  groupName?: string;
  updateTime?: number;
}

/** A gateway unit with the indoor units and accessories behind it. */
export interface GatewayRecord {
  tiroCode: string;
  tiroName?: string;
  /** Kind of gateway, passed on as `deviceType`. */
  type: string;
  homeId?: number;
  /** Of its radio module. */
  version?: string;
  /** Of its firmware. */
  versionMcu?: string;
  versionModbusProtocol?: number | null;
  plcGatewayMac?: string | number | null;
  plcEnableFlg?: Flag;
  batteryStatus?: Flag;
  otaFlg?: Flag;
  updateTime?: number;
  iuList?: IuFunctionRecord[];
  plcList?: PlcRecord[];
}

export interface RoomRecord {
  homeId?: number;
  groupId: number;
  groupName: string;
  groupType?: string;
  updateTime?: number;
  iuList: RoomIuItem[];
  plcList: RoomPlcItem[];
  boxList?: RoomBoxItem[];
  sbrList?: RoomSbrItem[];
}

export interface MemberRecord {
  userId: number;
  userName: string;
  avatar?: string;
  createTime?: number;
  /** Each member has a stamp of their own for the home, as they have a name of their own for it. */
  updateTime?: number;
}

export interface SceneIuAction {
  tiroCode: string;
  iuId: string;
  systemNo: string;
  iuNo: string;
  iuSn?: string;
  iuType?: string;
  smartId?: number | '';
  /** The `type` of its gateway. */
  deviceType?: string;
  /** In sleep curves only. */
  ctrlPhase?: SleepTypeEnum;
  ctrlJson: IuControlJson;
}

export interface ScenePlcAction {
  tiroCode: string;
  plcCode: string;
  plcType: PlcType;
  smartId?: number | '';
  /** In sleep curves only. */
  ctrlPhase?: SleepTypeEnum;
  ctrlJson: PlcControlJson;
}

/** A scene. Its `type` is one character that decides what starts it. */
export interface SmartScene extends LinkageFields {
  smartId: number | '';
  smartName: string;
  type: string;
  homeId?: number;
  openFlg: Flag;
  favoriteFlg: Flag;
  timeRule?: string;
  updateTime?: number;
  iuList?: SceneIuAction[];
  plcList?: ScenePlcAction[];
  curveList?: SleepCurve[];
  ctrlJsonArray?: unknown[];
  brand?: string;
  sort?: number;
  createTime?: number;
  boxCode?: string;
  /** A recommended scene that the user has not set up yet. */
  isFirstUse?: boolean;
  /** Stands for a linkage scene that does not exist yet. */
  falseFlg?: boolean;
}

/** A home with everything in it. Lists that the service leaves out count as empty. */
export interface HomeDetail {
  homeId: number;
  homeName: string;
  adminId?: number;
  regionCode?: string;
  /** Province, city and district, separated by single blanks. */
  position1?: string;
  position2?: string;
  /** Not sent by the service: the second part of `position1`. */
  positionCity?: string;
  positionLng?: number;
  positionLat?: number;
  leaveMode?: Flag;
  sysTime?: number;
  updateTime?: number;
  commonSmartFlg?: Flag;
  plcSmartFlg?: Flag;
  /** "2" while the after-sales service calls by itself, "1" while it does not. */
  activeServiceFlg?: string;
  /** What its sockets have used, in kW·h; the limit for that, and "1" while its reminder is on. */
  plugTotalPower?: number;
  energyLimitPlug?: number;
  energyLimitPlugFlg?: string;
  deviceList?: GatewayRecord[];
  groupList?: RoomRecord[];
  smartList?: SmartScene[];
  userList?: MemberRecord[];
  boxList?: BoxRecord[];
  sbrList?: PillowRecord[];
}

/** The states that changed since the query's timestamps; an absent list means that nothing did. */
export interface StatusReply {
  statusList?: { tiroCode: string; otaFlg?: Flag; values: IuStatusRecord[] }[];
  plcStatusList?: PlcStatusRecord[];
  boxStatusList?: { boxCode: string; timestamp: number; onlineFlg: Flag }[];
}

export interface WeatherRecord {
  cid?: string;
  /** Observation: time, temperature, humidity, weather code. */
  l: { createTimeStr: string | null; l1: string; l2: string; l5: string };
  /** Air: PM2.5, air-quality index. */
  p?: { p1: string; p2: string } | null;
}

/** The firmware offers of one gateway. */
export interface OtaStrategy {
  deviceCode: string;
  deviceType?: string;
  /** "0": an upgrade is offered. "1": it is under way. */
  otaFlg?: Flag;
  autoOta?: Flag;
  statusProgress?: string;
  otaList?: OtaItem[] | null;
}

/** One package of firmware. */
export interface OtaItem {
  otaId: string | number;
  /** "4": for the firmware that shows as `versionMcu`. */
  otaType?: string;
  otaDesc: string;
  /** "1": it still has to be downloaded to the gateway. */
  otaProcess: string;
  /** "1": it is offered unasked. */
  popupFlg: Flag;
}

/** Whether a gateway could be reached when it was last asked. */
export interface GatewayOnline {
  tiroCode: string;
  lastOnline: boolean | Flag;
}
