import { createHash } from 'node:crypto';
import { clockAt, HOUR, startsFrom } from './china-time.ts';

/** Between 0 and 1, and always the same for the same values. */
export function chanceOf(...values: (string | number)[]): number {
  return createHash('sha1').update(values.join()).digest().readUInt32BE() / 2 ** 32;
}

/** Kilowatt hours in each hour of an ordinary day: breakfast, lunch and a long evening. */
const ORDINARY_DAY = [
  5, 4, 3, 3, 4, 8, 22, 36, 28, 14, 10, 16, 28, 19, 12, 10, 15, 24, 35, 46, 37, 28, 17, 9,
];

/** The kilowatt hours that a socket used in the hour that begins then; none in an hour that is still to come. */
export function useInHour(plcCode: string, start: number): number {
  if (start > Date.now()) return 0;
  return (
    Math.round(ORDINARY_DAY[clockAt(start).getUTCHours()] * (0.4 + 1.2 * chanceOf(plcCode, start))) / 100
  );
}

export function useInDay(plcCode: string, start: number): number {
  const sum = startsFrom(start, 24, HOUR).reduce((used, hour) => used + useInHour(plcCode, hour), 0);
  return Number(sum.toFixed(2));
}
