import { addDays } from 'date-fns/addDays';
import { addMonths } from 'date-fns/addMonths';
import { getDaysInMonth } from 'date-fns/getDaysInMonth';
import { lightFormat } from 'date-fns/lightFormat';
import { startOfDay } from 'date-fns/startOfDay';
import { startOfMonth } from 'date-fns/startOfMonth';
import { startOfWeek } from 'date-fns/startOfWeek';
import { sameId } from '../../core/ids';
import type { BoxIndexPoint } from '../../core/records/air-monitor';
import { rounded } from './readings';

/** 1 a day, 2 a week, 3 a month. */
export type ChartType = 1 | 2 | 3;

export interface Period {
  chartType: ChartType;
  /** Its first local midnight. */
  start: Date;
}

interface PeriodKind {
  queryRange: 'day' | 'week' | 'month';
  startOf: (date: Date) => Date;
  step: (start: Date, by: number) => Date;
  label: (start: Date) => string;
  xData: (start: Date) => string[];
}

const dotted = (date: Date) => lightFormat(date, 'yyyy.MM.dd');
const countTo = (last: number) => Array.from({ length: last }, (_, index) => String(index + 1));

export const PERIODS: Record<ChartType, PeriodKind> = {
  1: { queryRange: 'day', startOf: startOfDay, step: addDays, label: dotted, xData: () => countTo(23) },
  2: {
    queryRange: 'week',
    startOf: (date) => startOfWeek(date, { weekStartsOn: 1 }),
    step: (monday, by) => addDays(monday, 7 * by),
    label: (monday) => `${dotted(monday)}-${dotted(addDays(monday, 6))}`,
    xData: () => [...'一二三四五六日'].map((weekday) => `周${weekday}`),
  },
  3: {
    queryRange: 'month',
    startOf: startOfMonth,
    step: addMonths,
    label: (first) => lightFormat(first, 'yyyy.MM'),
    xData: (first) => countTo(getDaysInMonth(first)),
  },
};

export function periodAround(chartType: ChartType, date: Date): Period {
  return { chartType, start: PERIODS[chartType].startOf(date) };
}

/** A value for each of so many places, which the points count from 1. In a history a 0 is no value. */
export function historyValues(
  places: number,
  points: readonly BoxIndexPoint[],
  decimals: number,
): (number | null)[] {
  return countTo(places).map((place) => {
    const value = Number(points.find(({ label }) => sameId(label, place))?.value);
    return value ? rounded(value, decimals) : null;
  });
}

/** A value for each day of a monthly report. Here a 0 is one. */
export function reportValues(days: number, text: string | null | undefined): (number | null)[] {
  const entries = text?.split(',') ?? [];
  return Array.from({ length: days }, (_, day) => {
    const value = parseFloat(entries[day]);
    return Number.isNaN(value) ? null : value;
  });
}

export function highestOf(values: readonly (number | null)[]): number {
  return Math.max(0, ...values.map((value) => value ?? 0));
}

/** No line leads to a value between two gaps, so that only a point of its own can show it. */
export function isAlone(values: readonly unknown[], place: number): boolean {
  const has = (at: number) => (values[at] ?? null) !== null;
  return has(place) && !has(place - 1) && !has(place + 1);
}
