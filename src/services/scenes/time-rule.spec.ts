/*
 * Checks that rule texts become a time and days and go back to a normalised text, and that days
 * get their label.
 */
import { readTimeRule, repeatLabel, writeTimeRule } from './time-rule';

// Third row: 5 and 7 are padded to 07:05, while 8 and x are dropped as no weekdays. Fourth: 123
// has over two characters and becomes 00.
it.each([
  ['0 00 10 5,6', '10:00', [5, 6], '0 00 10 5,6'],
  ['0 30 22 0', '22:30', [], '0 30 22 0'],
  ['0 5 7 1,8,x,7', '07:05', [1, 7], '0 05 07 1,7'],
  ['0 123 09 2', '09:00', [2], '0 00 09 2'],
])('reads "%s" and writes it back', (rule, time, days, written) => {
  expect(readTimeRule(rule)).toEqual({ time, days });
  expect(writeTimeRule({ time, days })).toBe(written);
});

it.each(['', null, '0 30'])('finds no time in %j', (rule) => expect(readTimeRule(rule)).toBeUndefined());

// Six days miss the exact match with 1 to 5, so they are listed one by one.
it.each([
  [[], 'zh_CN', '<NO_REPEAT>'],
  [[1, 2, 3, 4, 5], 'zh_CN', '<WEEK_DAY>'],
  [[1, 2, 3, 4, 5, 6], 'zh_CN', '<WEEKLY>一、二、三、四、五、六'],
  [[1, 7], 'en_US', '<WEEKLY>Monday、Sunday'],
] as const)('words the days %j', (days, language, label) => {
  // The slice cuts the six characters of "SCENE.", which leaves the bare key to compare.
  expect(repeatLabel(days, language, (key) => `<${key.slice(6)}>`)).toBe(label);
});
