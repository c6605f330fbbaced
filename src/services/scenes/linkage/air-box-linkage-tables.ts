import type { EndBehaviour, ReadingField } from '../../../core/records/linkage';

export type LinkageType = 'G' | 'H' | 'J' | 'K';
export type SettingField = 'mode' | 'temp' | 'wind' | 'onoff' | 'linkage';

/** One line of the start or the stop. Its texts are Chinese in every language. */
export interface LinkageSettingRow {
  index: ReadingField | SettingField;
  name: string;
  unit: string;
  /** The choices as they are shown, and the code of each. Those of numbers depend on the units. */
  range: readonly (string | number)[];
  rangeCode: readonly (string | number)[];
  /** The choice that is shown, and its code. */
  value: string | number;
  level: string | number;
}

type Entry = Omit<LinkageSettingRow, 'index'>;

const modeCode: Partial<Record<number, string>> = { 1: '制冷', 2: '除湿', 3: '送风', 4: '制热' };
const windCode = ['自动', '高风', '中风', '低风', '超高风', '超低风', '静音', '微风'];
const BoxSecenLinkage: Record<EndBehaviour, string> = {
  OFF: '关机',
  RETAIN: '继续保持',
  RESTORE: '恢复联动前状态',
};

/** From the weakest to the strongest, then automatic. */
const windDefaultSort = [7, 5, 3, 2, 1, 4, 0];

function numeric(name: string, unit: string, level: number): Entry {
  return { name, unit, range: [], rangeCode: [], value: level, level };
}

function choices<Code extends string | number>(
  name: string,
  rangeCode: readonly Code[],
  names: Partial<Record<Code, string>>,
  level: Code,
): Entry {
  return {
    name,
    unit: '',
    range: rangeCode.map((code) => names[code]!),
    rangeCode,
    value: names[level]!,
    level,
  };
}

/** Level 0 keeps a reading out of the condition. */
function levels(name: string, names: string[], level: number): Entry {
  const all = ['无', ...names];
  return choices<number>(name, [...all.keys()], all, level);
}

const DUST = ['优', '良', '轻度污染', '中度污染', '重度污染', '严重污染'];

/** The readings, in the order of their rows. */
const indexObj: Record<ReadingField, Entry> = {
  qp_temp: numeric('温度高于', '℃', 26),
  qp_humi: numeric('湿度', '%', 60),
  qp_pm25Level: levels('PM2.5', DUST, 4),
  qp_co2Level: levels('CO₂', ['正常', '浓度略高', '浓度较高', '严重超高'], 3),
  qp_pm100Level: levels('PM10', DUST, 4),
  qp_tvocLevel: levels('TVOC', ['优', '良', '浓度略高', '浓度较高', '严重超高'], 4),
};

/** What a start sets. */
const iuSetObj = {
  mode: choices<number>('空调模式', [1, 2, 3, 4], modeCode, 1),
  temp: numeric('温度设定', '℃', 26),
  wind: choices<number>('风量', windDefaultSort, windCode, 3),
};
const iuSetKObj = { onoff: choices('联动执行', [1], { 1: '开机净化' }, 1) };

/** What follows the stop. */
const iuCloseObj = {
  linkage: choices<EndBehaviour>('联动执行', ['OFF', 'RETAIN', 'RESTORE'], BoxSecenLinkage, 'OFF'),
};

/** The words and defaults of the scenes that an air monitor starts. */
export const AirBoxLinkageTables = {
  indexObj,
  iuSetObj,
  iuSetKObj,
  iuCloseObj,
  modeCode,
  windCode,
  BoxSecenLinkage,
} as const;

const ENTRIES = { ...indexObj, ...iuSetObj, ...iuSetKObj, ...iuCloseObj };

/** A new row of the tables that stands at this code. */
export function rowOf(index: LinkageSettingRow['index'], level = ENTRIES[index].level): LinkageSettingRow {
  const entry = ENTRIES[index];
  // Mute has a name, although no row offers it.
  const name =
    index === 'wind' ? windCode[Number(level)] : entry.range[entry.rangeCode.map(String).indexOf(`${level}`)];
  return { ...entry, index, level, value: name ?? level };
}

export function inRowOrder(rows: readonly LinkageSettingRow[]): LinkageSettingRow[] {
  return Object.keys(ENTRIES).flatMap((index) => rows.filter((row) => row.index === index));
}
