import { PlcType } from '../../core/codes/device-codes';
import type { PlcControlJson } from '../../core/records/command';
import type {
  BoxRecord,
  PillowRecord,
  PlcRecord,
  PlcStatusRecord,
  SmartScene,
} from '../../core/records/home';
import type { Flag } from '../../core/records/session';
import type { IuStatusRecord } from '../../core/records/unit';

/** The kinds of devices with the names of their tabs, in the order of the tabs. The names are never translated. */
export const KINDS = {
  iu: '空调',
  deng: '灯控开关',
  cha: '智能插座',
  chuang: '窗帘开关',
  mian: '场景面板',
  pillow: '智能枕',
  box: '青萍空气检测仪',
} as const;
export type Kind = keyof typeof KINDS;

/** What every card has besides the record of its device. */
interface Placed {
  /** Empty for accessories of no known kind. */
  title: Kind | '';
  /** The room; the empty text when the device is in none. */
  groupId: number | '';
  groupName?: string;
}

/** An indoor unit: what it can do until its first state has arrived, then that state. */
export interface IuCard extends Placed, Partial<Omit<IuStatusRecord, 'iuId'>> {
  deviceType2: 'iu';
  /** In upper case. */
  iuId: string;
  tiroCode: string;
  systemNo: string;
  iuNo: string;
  iuName: string;
  /** Fan speeds that the unit offers. */
  modbus21?: string;
  updateTime?: number;
  haveStatus: boolean;
  offline?: boolean;
  /** 1 while its gateway upgrades its firmware. */
  otaFlg?: Flag;
  /** The class of the mode's picture; nothing until the state is known. */
  modeIcon?: string;
  modeName?: string;
  /** "-": the unit has no fan speeds. */
  windName?: string;
  /** The set temperature without its unit. */
  temp?: string;
}

/** The ways whose simple timers a card shows. */
export type TimedWay = 1 | 2 | 3;
export const TIMED_WAYS: readonly TimedWay[] = [1, 2, 3];

type TimerFields = {
  /** The service's clock when the home was loaded. */
  [K in `sysTime${TimedWay}`]?: number;
} & {
  /** Hours until the timer switches, in half hours; null while none runs. */
  [K in `timerStr${TimedWay}`]?: number | null;
} & {
  /** What the timer will switch to. */
  [K in `onoff${TimedWay}`]?: number;
};

/** An accessory: the record it was bound with, and its state. */
export interface PlcCard
  extends
    Placed,
    TimerFields,
    Partial<Omit<PlcRecord, 'groupName'>>,
    Partial<PlcStatusFields>,
    PlcControlJson {
  deviceType2: 'plc';
  plcCode: string;
  plcType: PlcType;
  plcName: string;
  tiroCode: string;
  /** Whether its gateway lets accessories work. */
  plcEnableFlg?: Flag | boolean;
  haveStatus: boolean;
  offline?: boolean;
}
type PlcStatusFields = Omit<PlcStatusRecord, keyof PlcRecord | keyof PlcControlJson>;

/** A smart pillow. Nobody knows whether it is online. */
export interface SbrCard extends Placed, Omit<PillowRecord, 'groupName'> {
  deviceType2: 'sbr';
}

/** An air monitor. */
export interface BoxCard extends Placed, Omit<BoxRecord, 'groupName'> {
  deviceType2: 'box';
  haveStatus: boolean;
  offline?: boolean;
  /** Counts as online because it was set up a moment ago. */
  onLineFake?: boolean;
  /** At most one scene of each linkage type; some only stand for a scene to be made. */
  smartList: SmartScene[];
}

export type DeviceCard = IuCard | PlcCard | SbrCard | BoxCard;

/** What identifies a card among all others of the home. */
export function cardKey(card: DeviceCard): string {
  switch (card.deviceType2) {
    case 'iu':
      return card.iuId;
    case 'plc':
      return card.plcCode;
    case 'sbr':
      return card.deviceMac;
    case 'box':
      return card.boxCode;
  }
}

export function cardName(card: DeviceCard): string {
  switch (card.deviceType2) {
    case 'iu':
      return card.iuName;
    case 'plc':
      return card.plcName;
    case 'sbr':
      return card.deviceName;
    case 'box':
      return card.boxName;
  }
}

export function kindOfAccessory(plcType: PlcType): Kind | '' {
  if (plcType >= PlcType.ONE_KEY_SCENE_PANEL && plcType <= PlcType.EIGHT_KEY_SCENE_PANEL) return 'mian';
  return ACCESSORY_KINDS[plcType] ?? '';
}

const ACCESSORY_KINDS: Partial<Record<PlcType, Kind>> = {
  [PlcType.ONE_KEY_LIGHT]: 'deng',
  [PlcType.TWO_KEY_LIGHT]: 'deng',
  [PlcType.THREE_KEY_LIGHT]: 'deng',
  [PlcType.FOUR_KEY_LIGHT]: 'deng',
  [PlcType.MONORAIL_CURTAIN]: 'chuang',
  [PlcType.DOUBLE_CURTAIN]: 'chuang',
  [PlcType.AMPERE_SOCKET_10]: 'cha',
  [PlcType.AMPERE_SOCKET_16]: 'cha',
};

export function isSocket(card: DeviceCard): card is PlcCard {
  return card.deviceType2 === 'plc' && card.title === 'cha';
}

const HALF_HOUR = 1_800_000;

/** Hours until a simple timer switches: always half an hour more than the whole half hours left. */
export function dealTimerDate(due: number, now: number): number {
  return 0.5 * (Math.floor(Math.max(0, due - now) / HALF_HOUR) + 1);
}
