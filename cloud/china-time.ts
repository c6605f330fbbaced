export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** The service counts hours and days by China's clock, wherever its stand-in runs. */
const AHEAD_OF_UTC = 8 * HOUR;

/** When the day begins that is written "20240310" or "2024-03-10", or the month that is written "202403". */
export function startOf(date: string): number {
  const [, year, month, day = '1'] = /^(\d{4})-?(\d\d)(?:-?(\d\d))?$/.exec(date) ?? [];
  return Date.UTC(Number(year), Number(month) - 1, Number(day)) - AHEAD_OF_UTC;
}

/** The clock at that moment, to be read with the UTC methods of a date. */
export function clockAt(time: number): Date {
  return new Date(time + AHEAD_OF_UTC);
}

/** When each of so many hours or days begins. */
export function startsFrom(start: number, count: number, length: number): number[] {
  return Array.from({ length: count }, (_, index) => start + index * length);
}

/** When each day begins of the month that begins at `start`. */
export function daysOfMonth(start: number): number[] {
  return startsFrom(start, 31, DAY).filter(
    (day) => clockAt(day).getUTCMonth() === clockAt(start).getUTCMonth(),
  );
}

/** So many months before the one of that moment, as "202205", the newest first. */
export function monthsBefore(time: number, count: number): string[] {
  const now = clockAt(time);
  return Array.from({ length: count }, (_, back) => {
    const month = new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() - back - 1));
    return month.toISOString().slice(0, 7).replace('-', '');
  });
}
