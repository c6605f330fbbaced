import { eachDayOfInterval } from 'date-fns/eachDayOfInterval';
import { endOfMonth } from 'date-fns/endOfMonth';
import { endOfWeek } from 'date-fns/endOfWeek';
import { isSameDay } from 'date-fns/isSameDay';
import { startOfMonth } from 'date-fns/startOfMonth';
import { startOfWeek } from 'date-fns/startOfWeek';
import type { DayValue } from '../../services/pillow/month-scores';

export interface CalendarCell {
  /** The day of the month. */
  date: number;
  value?: number;
  isCurrentDay: boolean;
  /** The day only fills up the first or the last week. */
  isOtherMonth: boolean;
  /** Its local midnight. */
  time: Date;
}

/** The whole weeks around the month of `currentDay`; they start on Sunday (0) or on Monday (1). */
export function monthGrid(
  currentDay: Date,
  weekStartsOn: 0 | 1,
  data: readonly DayValue[],
): CalendarCell[][] {
  const cells = eachDayOfInterval({
    start: startOfWeek(startOfMonth(currentDay), { weekStartsOn }),
    end: endOfWeek(endOfMonth(currentDay), { weekStartsOn }),
  }).map((time) => ({
    date: time.getDate(),
    value: data.findLast(({ date }) => isSameDay(date, time))?.value,
    isCurrentDay: isSameDay(time, currentDay),
    isOtherMonth: time.getMonth() !== currentDay.getMonth(),
    time,
  }));
  return Array.from({ length: cells.length / 7 }, (_, week) => cells.slice(7 * week, 7 * week + 7));
}

/** Where an arrow leads: to the last day of the neighbouring month, but across New Year to its first. */
export function neighbourMonth(day: Date, by: -1 | 1): Date {
  const first = new Date(day.getFullYear(), day.getMonth() + by, 1);
  if (first.getFullYear() !== day.getFullYear()) return first;
  return new Date(first.getFullYear(), first.getMonth() + 1, 0);
}
