import { Injectable, inject } from '@angular/core';
import { eachDayOfInterval } from 'date-fns/eachDayOfInterval';
import { endOfMonth } from 'date-fns/endOfMonth';
import { isSameDay } from 'date-fns/isSameDay';
import { startOfDay } from 'date-fns/startOfDay';
import { startOfMonth } from 'date-fns/startOfMonth';
import type { DayScore, OfNight } from '../../core/records/sleep';
import { SleepRequests, isRefused, reportIn } from './sleep-requests';

/** The one number of a day, such as the score of its night. */
export interface DayValue {
  date: Date;
  value: number;
}

/** A day, perhaps with a time of day, but without a time zone. */
const LOCAL_TEXT = /^(\d{4})[-/](\d\d?)[-/](\d\d?)(?:[T ][\d:.]+)?$/;

/** The local midnight of a day that arrives as milliseconds or as a text; a browser reads "2026-03-03" as UTC. */
export function localDay(date: string | number | Date): Date {
  const written = typeof date === 'string' && LOCAL_TEXT.exec(date);
  if (written) return new Date(Number(written[1]), Number(written[2]) - 1, Number(written[3]));
  return startOfDay(Number(date) || date);
}

export function daysOfMonth(month: Date): Date[] {
  return eachDayOfInterval({ start: startOfMonth(month), end: endOfMonth(month) });
}

/** For each of the days, the entries that fall on it. */
export function entriesByDay<T extends OfNight>(days: readonly Date[], list: readonly T[]): T[][] {
  const nights = list.map(({ date }) => localDay(date));
  return days.map((day) => list.filter((_, index) => isSameDay(nights[index], day)));
}

/** For each of the days, what its last entry says, or 0. */
export function valuesByDay<T extends OfNight>(
  days: readonly Date[],
  list: readonly T[],
  valueOf: (entry: T, day: Date) => number,
): number[] {
  return entriesByDay(days, list).map(
    (entries, index) => (entries.length && valueOf(entries.at(-1)!, days[index])) || 0,
  );
}

/** One entry for each day of the month: its last score, or 0. */
export function scoresOfMonth(month: Date, scoreList: readonly DayScore[]): DayValue[] {
  const days = daysOfMonth(month);
  return valuesByDay(days, scoreList, ({ score }) => score).map((value, index) => ({
    date: days[index],
    value,
  }));
}

@Injectable({ providedIn: 'root' })
export class MonthScores {
  private readonly requests = inject(SleepRequests);

  /** A pillow's sleep scores in the month of that date: null without a report, and nothing when they were refused. */
  async read(
    homeId: number | string | undefined,
    mac: string,
    month: Date,
  ): Promise<DayValue[] | null | undefined> {
    const reply = await this.requests.read({ homeId, mac }, 'MONTH', startOfMonth(month));
    if (isRefused(reply)) return undefined;
    const scoreList = reportIn(reply)?.scoreList;
    return scoreList ? scoresOfMonth(month, scoreList) : null;
  }
}
