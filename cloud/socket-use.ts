import { createHash } from 'node:crypto';
import { sum, toDecimals } from '../src/core/numbers.ts';
import type { HomeDetail, PlcRecord } from '../src/core/records/home.ts';
import { clockAt, DAY, HOUR, startsFrom } from './china-time.ts';
import { currentTime } from './clock.ts';
import { accessoriesBehind } from './devices-of.ts';

/** Between 0 and 1, and always the same for the same values. */
export function chanceOf(...values: (string | number)[]): number {
  return createHash('sha1').update(values.join()).digest().readUInt32BE() / 2 ** 32;
}

/** Kilowatt hours in each hour of an ordinary day: breakfast, lunch and a long evening. */
const ORDINARY_DAY = [
  5, 4, 3, 3, 4, 8, 22, 36, 28, 14, 10, 16, 28, 19, 12, 10, 15, 24, 35, 46, 37, 28, 17, 9,
];

/** Six months, however long they are. */
export const DAYS_OF_USE = 184;

/** One that waits to be uploaded is not in use yet. */
export function socketsOf({ deviceList = [] }: HomeDetail): PlcRecord[] {
  return accessoriesBehind(deviceList).filter(
    ({ plcType, syncFlg }) => [8, 9].includes(plcType) && syncFlg === '1',
  );
}

/** Without the noise that adding fractions leaves. */
export const sumOf = (uses: number[]) => toDecimals(sum(uses), 2);

/** The kilowatt hours that a socket used in the hour that begins then; none long ago, and none in an hour to come. */
export function useInHour(plcCode: string, start: number, now = currentTime()): number {
  if (start > now || start < now - DAYS_OF_USE * DAY) return 0;
  return (
    Math.round(ORDINARY_DAY[clockAt(start).getUTCHours()] * (0.4 + 1.2 * chanceOf(plcCode, start))) / 100
  );
}

export function useInDay(plcCode: string, start: number, now = currentTime()): number {
  return sumOf(startsFrom(start, 24, HOUR).map((hour) => useInHour(plcCode, hour, now)));
}
