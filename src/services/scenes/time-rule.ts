/** When a timed scene runs. */
export interface SceneTiming {
  /** Such as "07:30". */
  time: string;
  /** 1 Monday to 7 Sunday; none for a single run. */
  days: number[];
}

/** "0 30 07 1,2" is 07:30 on Mondays and Tuesdays. A text that is no such rule gives nothing. */
export function readTimeRule(timeRule: string | null | undefined): SceneTiming | undefined {
  const fields = timeRule?.split(' ');
  if (fields?.length !== 4) return undefined;
  const [, minutes, hours, days] = fields;
  return {
    time: `${twoDigits(hours)}:${twoDigits(minutes)}`,
    days: days.split(',').flatMap((day) => (/^[1-7]$/.test(day) ? Number(day) : [])),
  };
}

export function writeTimeRule({ time, days }: SceneTiming): string {
  const [hours, minutes] = time.split(':');
  return `0 ${minutes} ${hours} ${days.join(',') || 0}`;
}

const twoDigits = (field: string) => (field.length > 2 ? '00' : field.padStart(2, '0'));

const DAY_NAMES = {
  zh_CN: ['一', '二', '三', '四', '五', '六', '日'],
  en_US: ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'],
};

/** The days in words, for the repeat row. `text` looks a key up. */
export function repeatLabel(
  days: readonly number[],
  language: keyof typeof DAY_NAMES,
  text: (key: string) => string,
): string {
  if (!days.length) return text('SCENE.NO_REPEAT');
  if (days.join() === '1,2,3,4,5') return text('SCENE.WEEK_DAY');
  return text('SCENE.WEEKLY') + days.map((day) => DAY_NAMES[language][day - 1]).join('、');
}
