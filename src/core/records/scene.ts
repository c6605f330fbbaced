import type { PlcType } from '../codes/device-codes';
import type { PillowRecord, PlcRecord, SceneIuAction, ScenePlcAction, SmartScene } from './home';
import type { Flag } from './session';
import type { IuFunctionRecord } from './unit';

/** What a scene's card says in place of a room, in every language. */
export const NO_ROOM = '未加入房间';

/** States and codes arrive as numbers or as their texts; they are compared by value. */
export type Code = number | string;

/** What an indoor unit is to do, as the pages of scenes hold and edit it. */
export interface UnitTarget {
  onoff?: Code;
  mode?: Code;
  wind?: Code;
  temp?: number;
  humi?: number;
  afCtrl?: string;
  /** "0" automatic, "1" to "7" a position, "-" a louvre that the unit lacks. */
  adCtrl1?: string | null;
  adCtrl2?: string | null;
  adCtrl3?: string | null;
  adCtrl4?: string | null;
}

export const LOUVRE_FIELDS = ['adCtrl1', 'adCtrl2', 'adCtrl3', 'adCtrl4'] as const;

/** A unit in a scene's detail: its record, its action, and the action's values once more as fields of their own. */
export interface SceneIuEntry
  extends SceneIuAction, UnitTarget, Partial<Omit<IuFunctionRecord, keyof SceneIuAction>> {
  tempUp?: number;
  curveMode?: number;
  /** The key of the name of its first way of directing the air. */
  boardWindDirectionName?: string;
  canChangeSetting?: boolean;
}

/** An accessory in a scene's detail, with the names that its card shows. */
export interface ScenePlcEntry extends ScenePlcAction, Partial<Omit<PlcRecord, keyof ScenePlcAction>> {
  canChangeSetting?: boolean;
}

export interface SceneDetail extends SmartScene {
  iuList?: SceneIuEntry[];
  plcList?: ScenePlcEntry[];
}

/** When an action of a sleep curve takes place. */
export enum SleepTypeEnum {
  BEFORE_SLEEP = 2,
  IN_SLEEPPING = 3,
  AFTER_SLEEP = 4,
}

/** What devices do while somebody sleeps on one pillow. A device is listed once for each phase that it acts in. */
export interface SleepCurve {
  curveId: number;
  curveName: string;
  openFlg?: Flag;
  updateTime?: number;
  sbrList?: (Pick<PillowRecord, 'deviceMac'> & Partial<PillowRecord>)[];
  iuList?: SceneIuEntry[];
  plcList?: ScenePlcEntry[];
}

/** A unit as the device picker hands it back. */
export interface PickedUnit extends IuFunctionRecord {
  groupName: string;
  deviceType: string;
  selected: boolean;
}

export interface PickedAccessory extends PlcRecord {
  groupName: string;
  selected: boolean;
}

/** A weekday on which a new scene repeats: its name without "every", and 1 for Monday to 7 for Sunday. */
export interface RepeatDayEntry {
  chinese: string;
  code: number;
}

/** What the off-timer picker hands back. */
export interface OffTimerChoice {
  /** 0: no timer. */
  hour: number;
  switchNo: number;
  /** The very entry that the picker was given. */
  lightDevice: { plcCode: string; plcType: PlcType };
}
