import { SceneType } from '../../../core/codes/scene-types';
import { isPresent } from '../../../core/ids';
import type { IuControlJson } from '../../../core/records/command';
import type { SmartScene } from '../../../core/records/home';
import type { BoxCondition, EndBehaviour, LinkageUnit, ReadingField } from '../../../core/records/linkage';
import { SceneWind } from '../scene-codes';
import { type LinkageType, inRowOrder, rowOf } from './air-box-linkage-tables';
import { commonLimits, hasAutoWind, withLimits } from './linkage-units';
import { HUMIDITY, type LinkageRows } from './setting-rows';

/** The units and rules of a linkage scene while they are edited. Every change makes a new one. */
export interface LinkageDraft {
  type: LinkageType;
  units: readonly LinkageUnit[];
  /** All units take the same setting. */
  start?: { conditions: BoxCondition[]; ctrlJson: IuControlJson };
  stop?: { conditions: BoxCondition[]; endBehaviour: EndBehaviour };
}

/** A stored scene with those of its units that the home still has, its temperatures fitted to what they can do. */
export function loaded(scene: SmartScene, found: readonly LinkageUnit[]): LinkageDraft {
  const type = scene.type as LinkageType;
  const units = found.map((unit) => withLimits(unit, type));
  const { coolLow, heatHigh } = commonLimits(units);
  const fit = (degrees: number) =>
    type === SceneType.WINTER ? Math.min(degrees, heatHigh) : Math.max(degrees, coolLow);
  const fitted = (conditions: BoxCondition[]) =>
    conditions.map((one) => (one.field === 'qp_temp' ? { ...one, value: fit(one.value) } : one));

  const { condBegin, condEnd, endBehaviour = 'OFF' } = scene.boxSceneJson ?? {};
  const ctrlJson = { ...scene.iuList?.[0]?.ctrlJson };
  if (type !== SceneType.CLEANING && isPresent(ctrlJson.temp)) ctrlJson.temp = fit(ctrlJson.temp);
  return {
    type,
    units,
    start: condBegin?.conditions?.length ? { conditions: fitted(condBegin.conditions), ctrlJson } : undefined,
    stop: condEnd?.conditions?.length ? { conditions: fitted(condEnd.conditions), endBehaviour } : undefined,
  };
}

/** The picked units replace the others. Where one of them lacks the automatic fan speed, the start takes the low one. */
export function withUnits(draft: LinkageDraft, picked: readonly LinkageUnit[]): LinkageDraft {
  const { type, start } = draft;
  const units = picked.map((unit) => withLimits(unit, type));
  if (start?.ctrlJson.wind !== SceneWind.WIND_AUTO || units.every(hasAutoWind)) return { ...draft, units };
  return { ...draft, units, start: { ...start, ctrlJson: { ...start.ctrlJson, wind: SceneWind.WIND_LOW } } };
}

/** With the last unit the rules go too. */
export function withoutUnit(draft: LinkageDraft, iuId: string): LinkageDraft {
  const units = draft.units.filter((unit) => unit.iuId !== iuId);
  return units.length ? { ...draft, units } : { type: draft.type, units };
}

export function withStart(draft: LinkageDraft, { cond, set }: LinkageRows): LinkageDraft {
  const conditions = conditionsOf(cond, draft.type === SceneType.WINTER ? 'le' : 'ge');
  const levelOf = (field: string) => Number(set.find(({ index }) => index === field)?.level ?? 0);
  const setting = { temp: levelOf('temp'), wind: levelOf('wind'), mode: levelOf('mode') };
  const ctrlJson = { onoff: 1, ...(draft.type !== SceneType.CLEANING && setting) };
  return startedBy(draft, { conditions, ctrlJson });
}

function startedBy(draft: LinkageDraft, start: NonNullable<LinkageDraft['start']>): LinkageDraft {
  const stops = draft.stop?.conditions.flatMap((stop) => beyondStart(draft, stop, start.conditions));
  const stop = draft.stop && stops?.length ? { ...draft.stop, conditions: stops } : undefined;
  return { ...draft, start, stop };
}

/** A newer scene, in which everything stays that the user has changed since the one before was loaded. */
export function followed(edited: LinkageDraft, before: LinkageDraft, now: LinkageDraft): LinkageDraft {
  const own = (['units', 'start', 'stop'] as const).filter(
    (part) => JSON.stringify(edited[part]) !== JSON.stringify(before[part]),
  );
  if (!own.length) return now;
  const next = { ...now, ...Object.fromEntries(own.map((part) => [part, edited[part]])) };
  return next.start ? startedBy(next, next.start) : next;
}

export function withStop(draft: LinkageDraft, { cond, set }: LinkageRows): LinkageDraft {
  const conditions = conditionsOf(cond, draft.type === SceneType.WINTER ? 'ge' : 'le');
  return { ...draft, stop: { conditions, endBehaviour: set[0].level as EndBehaviour } };
}

const conditionsOf = (rows: LinkageRows['cond'], cmp: BoxCondition['cmp']): BoxCondition[] =>
  rows.map(({ index, level }) => ({ field: index as ReadingField, cmp, value: Number(level) }));

/** A stop that the start has reached moves one step beyond it. One whose reading no longer starts the scene goes. */
function beyondStart(
  { type, units }: LinkageDraft,
  stop: BoxCondition,
  starts: BoxCondition[],
): BoxCondition[] {
  const start = starts.find(({ field }) => field === stop.field)?.value;
  if (start === undefined) return [];
  const { coolLow, heatHigh } = commonLimits(units);
  if (type === SceneType.WINTER)
    return [start < stop.value ? stop : { ...stop, value: Math.min(start + 1, heatHigh) }];
  const floor = { G: coolLow, J: HUMIDITY.lowest, K: 1 }[type];
  return [start > stop.value ? stop : { ...stop, value: Math.max(start - 1, floor) }];
}

const MEASURES: Partial<Record<ReadingField, string>> = { qp_temp: '温度', qp_humi: '湿度' };

function conditionRows(conditions: readonly BoxCondition[], direction: string): LinkageRows['cond'] {
  return conditions.map(({ field, value }) => {
    const row = rowOf(field, value);
    return MEASURES[field] ? { ...row, name: MEASURES[field] + direction } : row;
  });
}

export function rowsOfStart({ type, start }: LinkageDraft): LinkageRows {
  if (!start) return { cond: [], set: [] };
  const settings = (['mode', 'temp', 'wind'] as const)
    .filter((field) => isPresent(start.ctrlJson[field]))
    .map((field) => rowOf(field, start.ctrlJson[field]));
  const cond = conditionRows(start.conditions, type === SceneType.WINTER ? '低于' : '高于');
  return { cond, set: type === SceneType.CLEANING ? [rowOf('onoff')] : settings };
}

export function rowsOfStop({ type, stop }: LinkageDraft): LinkageRows {
  if (!stop) return { cond: [], set: [] };
  const cond = conditionRows(stop.conditions, type === SceneType.WINTER ? '高于' : '低于');
  return { cond, set: [rowOf('linkage', stop.endBehaviour)] };
}

/** Such as "温度低于25℃，关机"; empty without rows. */
export function summary({ cond, set }: LinkageRows, joint: '或' | '且'): string {
  const when = inRowOrder(cond).map(({ name, value, unit }) => `${name}${value}${unit}`);
  return [when.join(` ${joint} `), ...set.map(({ value, unit }) => `${value}${unit}`)].join('，');
}

/** What still has to be set before the scene can be saved. */
export function missingRule({ units, start, stop }: LinkageDraft): string | undefined {
  if (!units.length) return undefined;
  if (!start) return '请设置启动设定';
  return stop ? undefined : '请设置停止设定';
}

/** The units and rules as the service stores them. A unit's own present setting is no part of the scene. */
export function asStored({ units, start, stop }: LinkageDraft): Pick<SmartScene, 'iuList' | 'boxSceneJson'> {
  if (!units.length || !start || !stop) return { iuList: [], boxSceneJson: {} };
  const leftOut = { mode: undefined, wind: undefined, temp: undefined };
  return {
    iuList: units.map((unit) => ({
      ...unit,
      ...leftOut,
      onoff: unit.onoff?.toString(),
      ctrlJson: start.ctrlJson,
    })),
    boxSceneJson: {
      condBegin: { conditions: start.conditions, join: 'OR' },
      condEnd: { conditions: stop.conditions, join: 'AND' },
      endBehaviour: stop.endBehaviour,
    },
  };
}
