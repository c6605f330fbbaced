import { format } from 'date-fns/format';

const DAY = 86_400_000;

/** When the engineer may come, as the wheels show it. */
export interface Visit {
  date: string;
  frame: string;
}

/** Tomorrow and the 29 days after it, written "2027年03月09日" in both languages. */
export function visitDates(now = Date.now()): string[] {
  return Array.from({ length: 30 }, (_, index) => format(now + (index + 1) * DAY, 'yyyy年MM月dd日'));
}

/** "2027/03/09". A date that has this form already keeps it. */
export const sentDate = (date: string) => date.match(/\d+/g)?.join('/') ?? '';

const HALF_DAYS: Record<string, string> = { '8:30~12:00': '上午', '13:00~18:30': '下午' };

/** A repair request names the half of the day. The English frames have no such name and go as they are. */
export const sentFrame = (frame: string) => HALF_DAYS[frame] ?? frame;
