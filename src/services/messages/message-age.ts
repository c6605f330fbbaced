const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** How long ago a message came or, from a day on, when. `text` looks a text up by its key. */
export function ageOf(date: number | string, now: number, text: (key: string) => string): string {
  const age = now - Number(date);
  if (age < MINUTE) return text('MESSAGE.IMMDETAILY');
  if (age < HOUR) return Math.round(age / MINUTE) + text('MESSAGE.MIN_AGO');
  if (age < DAY) return Math.round(age / HOUR) + text('MESSAGE.HOUR_AGO');
  const time = new Date(Number(String(date).slice(0, 13)));
  if (Number.isNaN(time.getTime())) return '';
  return `${time.toLocaleDateString().replaceAll('/', '-')} ${time.toTimeString().slice(0, 8)}`;
}
