import { MonitorModel } from '../../../core/codes/device-codes';
import { MODE_CODE } from '../../../core/codes/device-dictionary';
import { SceneType } from '../../../core/codes/scene-types';
import type { LinkageUnit, ReadingField } from '../../../core/records/linkage';
import { type LinkageSettingRow, type LinkageType, inRowOrder, rowOf } from './air-box-linkage-tables';
import { commonLimits, offeredWinds } from './linkage-units';

/** One half of a linkage scene: when, and what the units do then. */
export interface LinkageRows {
  cond: LinkageSettingRow[];
  set: LinkageSettingRow[];
}

export interface RowSources {
  sceneType: LinkageType;
  /** The monitor's model. */
  subType?: string;
  units: readonly LinkageUnit[];
  /** What the scene has so far; either list may be empty. */
  start: LinkageRows;
  stop: LinkageRows;
}

export const HUMIDITY = { lowest: 35, highest: 90 };
const MODES = { G: MODE_CODE.MODE_COLD, H: MODE_CODE.MODE_HOT, J: MODE_CODE.MODE_WET };

const pollutants = (subType?: string): ReadingField[] => [
  'qp_pm25Level',
  'qp_co2Level',
  subType === MonitorModel.WIFI ? 'qp_tvocLevel' : 'qp_pm100Level',
];

/** The rows of the start with what each may take. */
export function startRows({ sceneType, subType, units, start }: RowSources): LinkageRows {
  if (sceneType === SceneType.CLEANING) {
    const fields = levelFields(subType, start);
    return filled({ cond: fields.map((field) => rowOf(field)), set: [rowOf('onoff')] }, start);
  }
  const { coolLow, coolHigh, heatLow, heatHigh } = commonLimits(units);
  const [low, high] = sceneType === SceneType.WINTER ? [heatLow, heatHigh] : [coolLow, coolHigh];
  const cond = {
    G: between(rowOf('qp_temp'), low, high),
    H: { ...between(rowOf('qp_temp', 20), low, high), name: '温度低于' },
    J: between(rowOf('qp_humi'), HUMIDITY.lowest, HUMIDITY.highest),
  }[sceneType];
  const set = [
    only(rowOf('mode', MODES[sceneType]), (mode) => mode === MODES[sceneType]),
    between(rowOf('temp'), low, high),
    only(rowOf('wind'), (wind) => offeredWinds(units).includes(wind)),
  ];
  return filled({ cond: [cond], set }, start);
}

/** The rows of the stop, which offer only what lies beyond the start. */
export function stopRows({ sceneType, subType, units, start, stop }: RowSources): LinkageRows {
  const startOf = (field: ReadingField) =>
    Number(start.cond.find(({ index }) => index === field)?.level ?? 0);
  const { coolLow, heatHigh } = commonLimits(units);
  const [below, above, drier] = [startOf('qp_temp') - 1, startOf('qp_temp') + 1, startOf('qp_humi') - 1];
  const cooledTo = below < 16 ? 16 : Math.max(below, coolLow);
  const warmedTo = Math.max(23, Math.min(above, heatHigh));
  const cond = {
    G: [{ ...between(rowOf('qp_temp', below >= 23 ? 23 : cooledTo), coolLow, below), name: '温度低于' }],
    H: [between(rowOf('qp_temp', warmedTo), above, heatHigh)],
    J: [{ ...between(rowOf('qp_humi', Math.min(40, drier)), HUMIDITY.lowest, drier), name: '湿度低于' }],
    K: levelFields(subType, stop).map((field) => cleanerThan(field, startOf(field))),
  }[sceneType];
  return filled({ cond, set: [rowOf('linkage')] }, stop);
}

/** The next choice of a row. At its ends, and from a value that is not among the choices, it stays. */
export function stepped(row: LinkageSettingRow, step: -1 | 1): LinkageSettingRow {
  const place = row.range.map(String).indexOf(String(row.value));
  const level = place < 0 ? undefined : row.rangeCode[place + step];
  return level === undefined ? row : { ...row, level, value: row.range[place + step] };
}

/** The three levels that the monitor measures, unless the scene has three already. */
function levelFields(subType: string | undefined, { cond }: LinkageRows): ReadingField[] {
  const own = cond.map(({ index }) => index as ReadingField);
  return own.length >= 3 ? own : [...new Set([...own, ...pollutants(subType)])];
}

function cleanerThan(field: ReadingField, startLevel: number): LinkageSettingRow {
  const top = startLevel && Math.max(1, startLevel - 1);
  const good = field === 'qp_co2Level' ? 1 : 2;
  return only(rowOf(field, Math.min(good, top)), (level) => level <= top);
}

/** What the scene has stands in place of the defaults. A level that it left out shows as none. */
function filled(defaults: LinkageRows, own: LinkageRows): LinkageRows {
  const fill = (rows: LinkageSettingRow[], chosen: LinkageSettingRow[]) =>
    inRowOrder(rows).map((row) => {
      const isLeftOut = chosen.length && row.index.endsWith('Level');
      const given =
        chosen.find(({ index }) => index === row.index) ?? (isLeftOut ? rowOf(row.index, 0) : row);
      return { ...given, range: row.range, rangeCode: row.rangeCode };
    });
  return { cond: fill(defaults.cond, own.cond), set: fill(defaults.set, own.set) };
}

function between(row: LinkageSettingRow, low: number, high: number): LinkageSettingRow {
  const length = Number.isFinite(high - low) ? high - low + 1 : 0;
  const range = Array.from({ length }, (_, step) => low + step);
  return { ...row, range, rangeCode: range };
}

function only(row: LinkageSettingRow, isOffered: (code: number) => boolean): LinkageSettingRow {
  const keeps = (_: unknown, place: number) => isOffered(Number(row.rangeCode[place]));
  return { ...row, range: row.range.filter(keeps), rangeCode: row.rangeCode.filter(keeps) };
}
