import { PlcType } from '../../core/codes/device-codes';
import { sameId, sameIuId } from '../../core/ids';
import type { IuControlJson, PlcControlJson } from '../../core/records/command';
import type { GatewayRecord, SceneIuAction, ScenePlcAction } from '../../core/records/home';
import {
  LOUVRE_FIELDS,
  type PickedAccessory,
  type PickedUnit,
  type UnitTarget,
} from '../../core/records/scene';
import type { IuCard, PlcCard } from '../home/device-card';
import { WAYS } from '../accessories/ways';
import { given, hasLouvres, isOn, wholeNumber } from './scene-codes';

/** The devices of a scene that is being put together, each with what it is to do. */
export type UnitEntry = PickedUnit & UnitTarget;
export type AccessoryEntry = PickedAccessory & PlcControlJson;

const LAMPS = ['onoffLamp1', 'onoffLamp2', 'onoffLamp3', 'onoffLamp4'] as const;
const OTHER_WAYS = ['onoffCurtain1', 'onoffCurtain2', 'onoffPlug'] as const;

function valuesOf<T extends object, K extends keyof T>(record: T, fields: readonly K[]) {
  return given(Object.fromEntries(fields.map((field) => [field, record[field]])) as Pick<T, K>);
}

/** A unit starts as its card on the dashboard shows it. */
export function unitAsItIs(unit: PickedUnit, cards: readonly IuCard[]): UnitEntry {
  const card = cards.find(({ iuId }) => sameIuId(iuId, unit.iuId));
  if (!card) return { ...unit };
  const [onoff, mode, wind] = [card.iu28Onoff, card.iu29Mode, card.iu30Wind].map((code) => code?.toString());
  const louvres = hasLouvres(unit.modbus20) && { afCtrl: card.iu36, adCtrl1: card.iu33Ad1 };
  return { ...unit, onoff, mode, wind, temp: card.iu31Temp, ...louvres };
}

export function accessoryAsItIs(accessory: PickedAccessory, cards: readonly PlcCard[]): AccessoryEntry {
  const card = cards.find(({ plcCode }) => plcCode === accessory.plcCode);
  if (!card) return accessory;
  const { tiroCode, plcType } = card;
  return { ...accessory, tiroCode: String(tiroCode), plcType, ...valuesOf(card, [...LAMPS, ...OTHER_WAYS]) };
}

/** The ways that can be set here: of a lamp with four, the first two. */
export function shownWays({ plcType }: AccessoryEntry): readonly (keyof PlcControlJson)[] {
  return WAYS[sameId(plcType, PlcType.FOUR_KEY_LIGHT) ? PlcType.TWO_KEY_LIGHT : plcType] ?? [];
}

/** Ways count from 1. One whose state is not known comes on. */
export function withWayToggled(accessory: AccessoryEntry, way: number): AccessoryEntry {
  const field = shownWays(accessory)[way - 1];
  return field ? { ...accessory, [field]: isOn(accessory[field]) ? 0 : 1 } : accessory;
}

/** What the accessory's own simple timer will do on a way, such as "1:30后关闭". */
export function simpleTimerNote(accessory: AccessoryEntry, way: 1 | 2 | 3): string | undefined {
  const minutes = accessory[`timerSimpleMinute${way}`];
  if (!isOn(accessory[`timerSimpleFlg${way}`]) || !minutes) return undefined;
  const then = isOn(accessory[shownWays(accessory)[way - 1]]) ? '关闭' : '开启';
  return `${Math.floor(minutes / 60)}:${minutes % 60}后${then}`;
}

export function unitAction(unit: UnitEntry, gateways: readonly GatewayRecord[]): SceneIuAction {
  const { iuId, tiroCode, systemNo, iuNo, iuSn, iuType } = unit;
  const deviceType = gateways.find((gateway) => sameId(gateway.tiroCode, tiroCode))?.type ?? unit.deviceType;
  const [onoff, wind, mode] = [unit.onoff, unit.wind, unit.mode].map(wholeNumber);
  const temp = unit.temp ?? undefined;
  // The service expects the unit's capabilities in `afCtrl`, not the functions that run.
  const ctrlJson: IuControlJson = hasLouvres(unit.modbus20)
    ? {
        onoff,
        temp,
        wind,
        mode,
        ...valuesOf({ ...unit, afCtrl: unit.modbus19 }, ['humi', 'afCtrl', ...LOUVRE_FIELDS]),
      }
    : { onoff, temp, tempUp: 0, tempDown: 0, wind, mode };
  return { iuId, tiroCode, systemNo, iuNo, iuSn, iuType, deviceType, ctrlJson };
}

export function accessoryAction(accessory: AccessoryEntry): ScenePlcAction {
  const { tiroCode, plcCode, plcType } = accessory;
  const noTimers = { onoffLamp3Minute: 0, onoffLamp4Minute: 0 };
  const ctrlJson = { ...valuesOf(accessory, LAMPS), ...noTimers, ...valuesOf(accessory, OTHER_WAYS) };
  return { tiroCode, plcCode, plcType, ctrlJson };
}
