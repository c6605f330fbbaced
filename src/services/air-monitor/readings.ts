import { MonitorModel } from '../../core/codes/device-codes';
import type { ReadingField } from '../../core/records/air-monitor';

/** The number by which pages and the service name a reading. */
export const PM25 = 1;
export const CO2 = 2;
export const TEMP = 4;
export const HUMI = 5;
export const TVOC = 7;
export const PM10 = 8;
export type ReadingCode = typeof PM25 | typeof CO2 | typeof TEMP | typeof HUMI | typeof TVOC | typeof PM10;

/** The one reading that a model has and the other lacks. */
export const OWN_READING: Partial<Record<string, typeof TVOC | typeof PM10>> = {
  [MonitorModel.WIFI]: TVOC,
  [MonitorModel.LITE]: PM10,
};

export interface Level {
  /** Chinese in every language. */
  text: string;
  color: string;
  /** The highest value of this level, or the lowest of the next; the last level has neither. */
  upTo?: number;
  below?: number;
}

export interface Reading {
  /** What its charts are called. */
  type: 'PM25' | 'CO2' | 'TEMP' | 'HUMI' | 'TVOC' | 'PM10';
  field: ReadingField;
  /** Keys of texts: on its card, above its own pages, and its explanation in a line. */
  name: string;
  title: string;
  remark: string;
  unit: string;
  decimals: number;
  levels: readonly Level[];
}

const COLD = '#4597df';
const HOT = '#ff8080';
const COMFORT = { text: '舒适', color: '#23c9c0' };

const dustLevels = (...bounds: number[]): Level[] =>
  [
    { text: '优', color: '#00e403' },
    { text: '良', color: '#ffba00' },
    { text: '轻度污染', color: '#fc7f02' },
    { text: '中度污染', color: '#fe0101' },
    { text: '重度污染', color: '#cc0068' },
    { text: '严重污染', color: '#7b0224' },
  ].map((level, index) => ({ ...level, upTo: bounds[index] }));

const GAS_GREEN = '#01e303';
const gasLevels = (raised: number, high: number): Level[] => [
  { text: '浓度略高', color: '#ffba00', upTo: raised },
  { text: '浓度较高', color: '#f90200', upTo: high },
  { text: '严重超高', color: '#7c0123' },
];

const pollutant = (type: Reading['type']) => ({
  type,
  name: `QP.${type}`,
  title: `QP.${type}`,
  remark: `QP.${type}_MSG`,
});
const climate = { title: 'QP.TEMP_HUMIDITY', remark: 'QP.TEMP_HUMI_MSG', decimals: 1 };

export const READINGS: Record<ReadingCode, Reading> = {
  [PM25]: {
    ...pollutant('PM25'),
    field: 'qp_pm25',
    unit: 'μg/m³',
    decimals: 1,
    levels: dustLevels(35, 75, 115, 150, 250),
  },
  [PM10]: {
    ...pollutant('PM10'),
    field: 'qp_pm100',
    unit: 'μg/m³',
    decimals: 1,
    levels: dustLevels(50, 150, 250, 350, 420),
  },
  [CO2]: {
    ...pollutant('CO2'),
    field: 'qp_co2',
    unit: 'ppm',
    decimals: 1,
    levels: [{ text: '正常', color: GAS_GREEN, upTo: 1000 }, ...gasLevels(2000, 3000)],
  },
  [TVOC]: {
    ...pollutant('TVOC'),
    field: 'qp_tvoc',
    unit: 'mg/m³',
    decimals: 2,
    levels: [
      { text: '优', color: GAS_GREEN, upTo: 0.3 },
      { text: '良', color: GAS_GREEN, upTo: 1 },
      ...gasLevels(3, 9),
    ],
  },
  [TEMP]: {
    ...climate,
    type: 'TEMP',
    field: 'qp_temp',
    name: 'QP.TEMP',
    unit: '℃',
    levels: [
      { text: '低温', color: COLD, below: 20 },
      { ...COMFORT, upTo: 26.5 },
      { text: '高温', color: HOT },
    ],
  },
  [HUMI]: {
    ...climate,
    type: 'HUMI',
    field: 'qp_humi',
    name: 'QP.HUMIDITY',
    unit: '%',
    levels: [
      { text: '干燥', color: HOT, below: 30 },
      { ...COMFORT, upTo: 50 },
      { text: '潮湿', color: COLD },
    ],
  },
};

/** Temperature and humidity share one view, which has no history. */
export const isClimate = (code: ReadingCode) => code === TEMP || code === HUMI;

/** The level of a value; one that is missing counts as 0. */
export function getIndexLevelInfo(value: number | null | undefined, code: ReadingCode): Level {
  const known = Number(value) || 0;
  return READINGS[code].levels.find(
    ({ upTo = Infinity, below = Infinity }) => known <= upTo && known < below,
  )!;
}

/** A 5 in the next place goes up, as where the number is shown. */
export function rounded(value: number, decimals: number): number {
  return Math.round(Number((value * 10 ** decimals).toPrecision(12))) / 10 ** decimals;
}
