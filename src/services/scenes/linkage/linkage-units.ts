import { SceneType } from '../../../core/codes/scene-types';
import { sameIuId } from '../../../core/ids';
import type { HomeDetail } from '../../../core/records/home';
import type { LinkageUnit } from '../../../core/records/linkage';
import { NO_ROOM } from '../../../core/records/scene';
import type { IuCard } from '../../home/device-card';
import { isSet, isSupported, unitLimits } from '../../unit/registers';
import type { LinkageType } from './air-box-linkage-tables';

const AUTO_WIND_PLACE = 11;

/** Those of the home's units that are named, in the home's order, each with its room and its kind of gateway. */
export function unitsOfHome(home: HomeDetail, iuIds: readonly string[]): LinkageUnit[] {
  const roomOf = (iuId: string) =>
    home.groupList?.findLast(({ iuList }) => iuList?.some((unit) => sameIuId(unit.iuId, iuId)));
  return (home.deviceList ?? []).flatMap(({ type, iuList }) =>
    (iuList ?? [])
      .filter(({ iuId }) => iuIds.some((named) => sameIuId(named, iuId)))
      .map((unit) => ({ ...unit, groupName: roomOf(unit.iuId)?.groupName ?? NO_ROOM, deviceType: type })),
  );
}

export const cardOf = ({ iuId }: LinkageUnit, cards: readonly IuCard[]) =>
  cards.find((card) => sameIuId(card.iuId, iuId));

/** The unit with the state that its card on the dashboard shows. One without a card stays as it is. */
export function withState(unit: LinkageUnit, cards: readonly IuCard[]): LinkageUnit {
  const card = cardOf(unit, cards);
  if (!card) return unit;
  const { iu29Mode: mode, iu30Wind: wind, temp, iu28Onoff: onoff } = card;
  return { ...unit, mode, wind, temp, onoff, iuType: card.iuType ?? unit.iuType };
}

/** Takes what the installer has locked away off the end of the range that this type of scene uses. */
export function withLimits(unit: LinkageUnit, type: LinkageType): LinkageUnit {
  const { codeAdd, heatLess } = unitLimits(unit.modbus5766);
  if (type === SceneType.CLEANING) return unit;
  const [limit, change] =
    type === SceneType.WINTER ? (['heatMax', -heatLess] as const) : (['coldMin', codeAdd] as const);
  return change && unit[limit] ? { ...unit, [limit]: Number(unit[limit]) + change } : unit;
}

/** The temperatures that all the units can be set to. A unit that names no limit narrows nothing. */
export function commonLimits(units: readonly LinkageUnit[]) {
  const of = (limit: 'coldMin' | 'coldMax' | 'heatMin' | 'heatMax') =>
    units.map((unit) => Number(unit[limit])).filter(Boolean);
  return {
    coolLow: Math.max(...of('coldMin')),
    coolHigh: Math.min(...of('coldMax')),
    heatLow: Math.max(...of('heatMin')),
    heatHigh: Math.min(...of('heatMax')),
  };
}

const hasSpeed = ({ modbus21 }: LinkageUnit, code: number) => isSupported(modbus21, modbus21?.length - code);

export const hasAutoWind = (unit: LinkageUnit) =>
  hasSpeed(unit, 1) && (isSet(unit.modbus20, AUTO_WIND_PLACE) || unit.iu30Wind === '0');

/** On a unit with the automatic speed and no second one, the first stands for automatic alone. */
function getWindCode(unit: LinkageUnit): number[] {
  const speeds = [1, 2, 3, 4, 5, 6, 7, 8].filter((code) => hasSpeed(unit, code));
  if (!hasAutoWind(unit)) return speeds;
  return [0, ...speeds.filter((code) => code !== 1 || speeds.includes(2))];
}

/** The fan speeds that two of the units have; where they share none, all that any has. */
export function offeredWinds(units: readonly LinkageUnit[]): number[] {
  const pool = units.flatMap(getWindCode);
  const shared = pool.filter((code, place) => pool.indexOf(code) !== place);
  return shared.length ? shared : pool;
}
