import { addDays } from 'date-fns/addDays';
import { isValid } from 'date-fns/isValid';
import { lightFormat } from 'date-fns/lightFormat';
import { setHours } from 'date-fns/setHours';
import { startOfDay } from 'date-fns/startOfDay';
import { isPresent } from '../../core/ids';
import type { DayScore, DaySleepReport, HourlyRates, SleepBin } from '../../core/records/sleep';
import { localDay } from './month-scores';

const MINUTES_A_DAY = 24 * 60;
/** A night lasts from this hour of its date until the same hour of the next. */
export const NIGHT_BEGINS = 18;

export const weekFormatToLocalWeek = (weekday: number) => '日一二三四五六'[weekday];

/** "7h5". */
export const shortDuration = (minutes: number) => `${Math.floor(minutes / 60)}h${Math.floor(minutes % 60)}`;

/** "7小时5分钟". */
export const toHourMinute = (minutes: number) =>
  `${Math.floor(minutes / 60)}小时${Math.floor(minutes % 60)}分钟`;

export const formatSecond = (seconds: number) => toHourMinute((seconds / 60) % MINUTES_A_DAY);

export const totalOf = (bins?: SleepBin[]) => (bins ?? []).reduce((sum, { value }) => sum + (value || 0), 0);

export function extremesOf(rates?: HourlyRates): { max?: number; min?: number } {
  return rates?.num?.length ? { max: Math.max(...rates.num), min: Math.min(...rates.num) } : {};
}

export type Trend = 'up' | 'down';

/** None when the two are equal, or one of them is missing. */
export function tendency(now?: number, before?: number): Trend | undefined {
  if (!now || !before || now === before) return undefined;
  return now > before ? 'up' : 'down';
}

/** The four times of a night as they are written; one that the report does not give is missing. */
export function keyTimes(report: DaySleepReport) {
  const { go_to_bed_time, time_start, time_end, wake_up_time, deep, light, rem } = report;
  const clock = (seconds?: number) => (seconds ? lightFormat(seconds * 1000, 'HH:mm') : undefined);
  const between = (from: number, to: number) =>
    ((((to - from) / 60) % MINUTES_A_DAY) + MINUTES_A_DAY) % MINUTES_A_DAY;
  const asleep = [deep, rem, light].reduce((sum, stage) => sum + (stage?.value ?? 0), 0);
  return {
    fallingAsleep:
      go_to_bed_time && time_start ? shortDuration(between(go_to_bed_time, time_start)) : undefined,
    bedtime: clock(go_to_bed_time),
    duration: time_start && time_end && (deep || light || rem) ? shortDuration(asleep) : undefined,
    waking: clock(wake_up_time),
  };
}

/** Puts each rate at its hour, on the night's own date or on the next. */
export function ratePoints(night: Date, rates?: HourlyRates): { startTime: Date; value: number }[] {
  const hours = rates?.time ?? [];
  const isRising = hours.every((hour, index) => !hours[index + 1] || hour < hours[index + 1]);
  const lastOfEvening = hours.findIndex((hour, index) => !(hour < hours[index + 1]));
  return (rates?.num ?? []).slice(0, hours.length).map((value, index) => {
    const isEvening = isRising ? hours[index] >= NIGHT_BEGINS : index <= lastOfEvening;
    return { startTime: setHours(addDays(startOfDay(night), isEvening ? 0 : 1), hours[index]), value };
  });
}

/** "06 周一". Of equal scores the first wins; an entry that lacks its score or its day cannot. */
export function bestNight(list: readonly DayScore[]): string | undefined {
  const scores = list.filter(({ date, score }) => isPresent(score) && date && isValid(localDay(date)));
  if (!scores.length) return undefined;
  const day = localDay(scores.reduce((best, one) => (one.score > best.score ? one : best)).date);
  return `${lightFormat(day, 'dd')} 周${weekFormatToLocalWeek(day.getDay())}`;
}
