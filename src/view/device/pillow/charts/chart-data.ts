import { addDays } from 'date-fns/addDays';
import { setHours } from 'date-fns/setHours';
import { setMinutes } from 'date-fns/setMinutes';
import { NIGHT_BEGINS } from '../../../../services/pillow/sleep-figures';

export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;

type Time = Date | number;

/** A stage's segment, or something that was counted at a time and has no end. */
export interface PeriodItem {
  startTime: Time;
  endTime?: Time;
  value: number;
  color?: string;
  name?: string;
}

/** The rates that are normal. */
export interface Band {
  startValue: number;
  endValue: number;
}

/** Each chart says which lists it reads beside `chart`. */
export interface SleepChartInput<Lists = unknown> {
  dataSet: { chart: PeriodItem[] } & Lists;
}

/** In milliseconds. */
export type TimeRange = readonly [min: number, max: number];

export interface TimeAxisPlan {
  startTime: Time;
  /** The number of ticks. */
  segmentNumber: number;
  interval: number;
}

export interface ValueAxisPlan {
  minValue: number;
  /** The number of labels. */
  segmentNumber: number;
  interval: number;
}

export interface ValueLabel {
  value: number;
  /** From 0 for the first label to 1 for the last. */
  place: number;
}

export const millisecondToMinute = (milliseconds: number) => Math.round(milliseconds / MINUTE);

/** The charts' measures are those of a screen with three dots to the pixel. */
export const pxToRem = (dots: number) => dots / 3;

export const getHourForward = (time: Time) => +setMinutes(time, 0);

/** The hour after the latest end, but no later than the evening after the earliest start. */
export function getDynamicTimelineMaxValue(max: Time, min: Time): number {
  return Math.min(getHourForward(max) + HOUR, +setHours(addDays(min, 1), NIGHT_BEGINS));
}

/** The earliest start and the latest end; an item without an end counts for the start alone. */
export function getMinAndMaxByDate(items: readonly PeriodItem[]): TimeRange {
  const ends = items.flatMap(({ endTime }) => (endTime === undefined ? [] : +endTime));
  return [Math.min(...items.map(({ startTime }) => +startTime)), Math.max(...ends)];
}

/** How far along the range a time lies: 0 at its start, 1 at its end. */
export function xPointHandler(time: Time, [min, max]: TimeRange): number {
  return (+time - min) / (max - min);
}

export function createXAxisData({ startTime, segmentNumber, interval }: TimeAxisPlan): number[] {
  return Array.from({ length: segmentNumber }, (_, index) => +startTime + index * interval);
}

/** The largest first; mirrored, they rise again after the smallest. */
export function createYAxisData({ minValue, segmentNumber, interval }: ValueAxisPlan, mirrored = false) {
  const rising = Array.from({ length: segmentNumber }, (_, index) => minValue + index * interval);
  return [...rising.toReversed(), ...(mirrored ? rising.slice(1) : [])];
}

export function formatYAxisData(values: readonly number[]): ValueLabel[] {
  return values.map((value, index) => ({ value, place: index / (values.length - 1) }));
}
