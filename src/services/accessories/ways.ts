import { PlcType } from '../../core/codes/device-codes';
import { isPresent, sameId } from '../../core/ids';
import { twoDigits } from '../../core/numbers';
import type { PlcControlJson } from '../../core/records/command';
import type { PlcRecord } from '../../core/records/home';

export type WayNumber = 1 | 2 | 3 | 4;

const { ONE_KEY_LIGHT, TWO_KEY_LIGHT, THREE_KEY_LIGHT, FOUR_KEY_LIGHT } = PlcType;
const { MONORAIL_CURTAIN, DOUBLE_CURTAIN, AMPERE_SOCKET_10, AMPERE_SOCKET_16 } = PlcType;

/** The ways of each kind of accessory, as commands and timers name them. */
export const WAYS: Partial<Record<PlcType, readonly (keyof PlcControlJson)[]>> = {
  [ONE_KEY_LIGHT]: ['onoffLamp1'],
  [TWO_KEY_LIGHT]: ['onoffLamp1', 'onoffLamp2'],
  [THREE_KEY_LIGHT]: ['onoffLamp1', 'onoffLamp2', 'onoffLamp3'],
  [FOUR_KEY_LIGHT]: ['onoffLamp1', 'onoffLamp2', 'onoffLamp3', 'onoffLamp4'],
  [MONORAIL_CURTAIN]: ['onoffCurtain1'],
  [DOUBLE_CURTAIN]: ['onoffCurtain1', 'onoffCurtain2'],
  [AMPERE_SOCKET_10]: ['onoffPlug'],
  [AMPERE_SOCKET_16]: ['onoffPlug'],
};

/** An accessory as its own page holds it: its record, the states of its ways as far as they are known, and its place. */
export interface PlcData extends PlcRecord, PlcControlJson {
  homeId?: number;
  groupId?: number | string;
  tiroName?: string;
}

export interface PlcWayInfo {
  way: WayNumber;
  plcName: string;
  plcType: PlcType;
  controlName: keyof PlcControlJson;
  /** 1 on or open, 0 off or closed; nothing until the accessory has said. */
  onoff?: number;
  /** When its simple timer switches, on the service's clock; nothing while it has none. */
  timerSimpleTime?: number;
  /** What that timer will set. */
  ctrlJson?: PlcControlJson;
}

/** A key of a scene panel and the scene that it runs, if any. */
export interface PanelKey {
  index: number;
  smartId?: number | null;
  smartName?: string | null;
  type?: string;
}

/** What the simple timer of a way will set: 1, 0, or nothing for a way without a timer. */
export function getPlcOnOffX(accessory: PlcRecord, way: WayNumber): number | undefined {
  const field = WAYS[accessory.plcType]?.[way - 1];
  return field && accessory[`ctrlJson${way}`]?.[field];
}

/** The states of the accessory's ways as numbers. One that is not known is left out: sent as 0, it would switch. */
export function statesOf(plcType: PlcType, source: PlcControlJson): PlcControlJson {
  const known = (WAYS[plcType] ?? []).filter((field) => isPresent(source[field]));
  return Object.fromEntries(known.map((field) => [field, Number(source[field])]));
}

export function waysOf(record: PlcData): PlcWayInfo[] {
  return (WAYS[record.plcType] ?? []).map((controlName, index) => {
    const way = (index + 1) as WayNumber;
    const hasTimer = sameId(record[`timerSimpleFlg${way}`], 1);
    return {
      way,
      plcName: record[`plcName${way}`] ?? '',
      plcType: record.plcType,
      controlName,
      onoff: record[controlName],
      timerSimpleTime: (hasTimer && record[`timerSimpleTime${way}`]) || undefined,
      ctrlJson: record[`ctrlJson${way}`],
    };
  });
}

/** Only the panel with four keys has any. */
export function keysOf(record: PlcRecord): PanelKey[] {
  if (!sameId(record.plcType, PlcType.FOUR_KEY_SCENE_PANEL)) return [];
  return ([1, 2, 3, 4] as const).map((key, index) => ({
    index,
    smartId: record[`panel${key}SmartId`],
    smartName: record[`panel${key}SmartName`],
    type: record[`panel${key}SmartType`]?.toString(),
  }));
}

/** The pictures of a room by their number: for each lamp in it, whether it is lit. */
export const ROOM_PICTURES = '00 11 10 01 000 100 010 001 110 101 011 111'.split(' ');

/** A switch with four ways has no pictures of its own, and keeps the first. */
export function roomPictureOf(ways: readonly PlcWayInfo[]): number {
  return Math.max(0, ROOM_PICTURES.indexOf(ways.map(({ onoff }) => (onoff === 1 ? 1 : 0)).join('')));
}

/** The time left as "07:59:12". */
export function dealTimerDate(due: number, now: number): string {
  const seconds = Math.floor(Math.max(0, due - now) / 1000);
  return [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60].map(twoDigits).join(':');
}
