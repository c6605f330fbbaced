/*
 * Checks the pure functions that turn a sleep report into words, times and points, mostly at the
 * values where a result changes. Dates are built from local parts and compared as local days, so
 * the expectations do not depend on the time zone.
 */
import { lightFormat } from 'date-fns/lightFormat';
import type { DayScore } from '../../core/records/sleep';
import { localDay } from './month-scores';
import {
  avgBodyMoveCountPipe,
  avgScorePipe,
  breathAvgPipe,
  heartBeatAvgPipe,
  snoreNumberPipe,
} from './ratings';
import { bestNight, formatSecond, keyTimes, ratePoints } from './sleep-figures';

describe('the ratings', () => {
  // The rating adds its two counts, so this split gives back the total: 21 goes in as 19 and 2.
  const movement = (count: number) => avgBodyMoveCountPipe(count - 2, 2);
  it.each([
    ['score', avgScorePipe, { 69: '欠佳', 70: '正常偏多', 85: '正常偏多', 86: '极好' }],
    [
      'movement',
      movement,
      { 5: '很少', 6: '偶尔', 20: '偶尔', 21: '正常', 40: '正常', 70: '正常偏多', 71: '频繁' },
    ],
    ['snoring', snoreNumberPipe, { 199: '轻度', 200: '中度', 1000: '重度', 2000: '严重' }],
    ['heart', heartBeatAvgPipe, { 29: '偏低', 30: '正常', 119: '正常', 120: '偏高' }],
    ['breath', breathAvgPipe, { 9: '偏低', 10: '正常', 24: '正常', 25: '偏高' }],
  ])('of %s change at their limits', (_, rate, words) => {
    // Object.keys gives texts, in ascending order for whole numbers, and Object.values follows the
    // same order.
    expect(Object.keys(words).map((value) => rate(Number(value)))).toEqual(Object.values(words));
  });

  it('say nothing of movements of which one count is missing', () => {
    expect(avgBodyMoveCountPipe(30, undefined)).toBeUndefined();
  });
});

// The first and third lists count as rising, because a following 0 is passed over, and are divided
// at 18 o'clock. The other two fall, after 23 and after 17, so all up to the fall is evening: 16
// and 17 stay on the 9th although they lie before 18.
it.each([
  [
    [22, 23, 0, 1],
    ['09 22', '09 23', '10 00', '10 01'],
  ],
  [
    [21, 23, 1, 2],
    ['09 21', '09 23', '10 01', '10 02'],
  ],
  [
    [1, 2],
    ['10 01', '10 02'],
  ],
  [
    [16, 17, 3],
    ['09 16', '09 17', '10 03'],
  ],
])('the rates of the hours %j lie at %j', (time, expected) => {
  const points = ratePoints(new Date(2026, 2, 9, 8, 15), { time, num: time });
  expect(points.map(({ startTime }) => lightFormat(startTime, 'dd HH'))).toEqual(expected);
});

// Only deep, light and rem count: 65 minutes give 1h5, and the 30 awake add nothing. 27,059
// seconds are 450.98 minutes, of which the fraction is cut off.
it('the time asleep counts a missing stage as nothing, and is unknown without any', () => {
  const night = { time_start: 1, time_end: 2, awake: { value: 30, percentage: 6 } };
  expect(keyTimes({ ...night, deep: { value: 65, percentage: 20 } }).duration).toBe('1h5');
  expect(keyTimes(night).duration).toBeUndefined();
  expect(formatSecond(27_059)).toBe('7小时30分钟');
});

// The scores belong to 2, 3 and 4 March; a later 88 does not replace an equal one.
it('of two best nights the first is named', () => {
  const scores = [70, 88, 88].map((score, index) => ({ date: `2026-03-0${index + 2}`, score }));
  expect([bestNight(scores), bestNight([])]).toEqual(['03 周二', undefined]);
});

it('an entry without its score or its day is never the best night', () => {
  const scores = [
    { date: '2026-03-02' },
    { score: 99 },
    { date: null, score: 98 },
    { date: '2026-03-03', score: 70 },
  ];
  expect(bestNight(scores as DayScore[])).toBe('03 周二');
});

// The ISO texts end in Z and so miss the pattern for local texts; they are read as instants and
// then cut to the local day.
it('a day is the local one in whichever form it arrives', () => {
  const [early, late] = [new Date(2026, 2, 3, 0, 30), new Date(2026, 2, 3, 23, 30)];
  for (const date of [
    '2026-03-03',
    '2026/3/3',
    '2026-03-03 23:30:00',
    +late,
    early.toISOString(),
    late.toISOString(),
  ])
    expect(localDay(date)).toEqual(new Date(2026, 2, 3));
});
