/*
 * Converts a daily window between clock times and seconds, where an end past midnight counts on
 * beyond 24 hours.
 */
import { isPresent } from '../../../core/ids';
import type { LinkageFields, TimeWindow } from '../../../core/records/linkage';

const DAY = 86_400;

export const ALL_DAY: TimeWindow = { sTime: '00:00', eTime: '23:59' };

export const isAllDay = (window: TimeWindow | undefined) =>
  window?.sTime === ALL_DAY.sTime && window.eTime === ALL_DAY.eTime;

/** Counted by the clock and not from midnight, so that a day on which the clocks change shifts nothing. */
export function windowInSeconds({ sTime, eTime }: TimeWindow): LinkageFields {
  const [effectFrom, end] = [sTime, eTime].map((time) => {
    const [hours, minutes] = time.split(':').map(Number);
    return hours * 3600 + minutes * 60;
  });
  return { effectFrom, effectTo: end < effectFrom ? end + DAY : end };
}

export function windowOf({ effectFrom, effectTo }: LinkageFields): TimeWindow | undefined {
  if (!isPresent(effectFrom) || !isPresent(effectTo)) return undefined;
  // The seconds are read as a moment in UTC, so the local time zone plays no part. 108000 falls on
  // the second day at 06:00, and the slice keeps just the clock time.
  const [sTime, eTime] = [effectFrom, effectTo].map((seconds) =>
    new Date(seconds * 1000).toISOString().slice(11, 16),
  );
  return { sTime, eTime };
}
