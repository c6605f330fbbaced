/*
 * Checks with tables of values how measurements turn into levels, bar positions, chart values and
 * ratings. The rows put values on the bounds of levels and close beside them, so that a changed
 * bound or comparison shows. The functions get plain arguments and share no state between rows.
 */
import { type Rating, computeCleanIndex, getCountMax, ratingOf } from './clean-index';
import { cleanIndexBar, readingBar } from './level-bars';
import { CO2, HUMI, PM10, PM25, TEMP, TVOC, getIndexLevelInfo } from './readings';
import { historyValues, isAlone, reportValues } from './series';

describe('a reading', () => {
  it.each([
    [TEMP, [undefined, 19.9, 20, 26.5, 26.6], '低温 低温 舒适 舒适 高温'],
    [HUMI, [29.9, 30, 50, 50.1], '干燥 舒适 舒适 潮湿'],
    [PM25, [35, 75, 115, 150, 150.5, 250, 250.1], '优 良 轻度污染 中度污染 重度污染 重度污染 严重污染'],
    [CO2, [1000, 2000, 3000, 3001], '正常 浓度略高 浓度较高 严重超高'],
    [TVOC, [0.3, 1, 3, 9, 9.01], '优 良 浓度略高 浓度较高 严重超高'],
    [PM10, [50, 150, 250, 350, 420, 421], '优 良 轻度污染 中度污染 重度污染 严重污染'],
  ] as const)('of code %i has its levels at %j', (code, values, levels) => {
    // A bound given as below opens the next level, one given as upTo closes its own: 20 is already
    // 舒适 and 26.5 still is. The missing value counts as 0, hence 低温.
    expect(values.map((value) => getIndexLevelInfo(value, code).text).join(' ')).toBe(levels);
  });

  it.each([
    [TVOC, 0.3, 1.48 / 11],
    [TVOC, 2, 5.25 / 11],
    [TVOC, 9.05, 10.5 / 11],
    [TVOC, 12, 1],
    [PM25, 0, 0],
    [PM25, 140, 0.5],
    [PM25, 300, 1],
  ] as const)('of code %i and value %d stands at %d of its bar', (code, value, place) => {
    expect(readingBar(code, value)!.pointer).toBeCloseTo(place);
  });

  it('of 0 is a gap in a history and a value in a report', () => {
    // Labels run from 0 to 4 but places from 1 to 5, so the value 5 drops out and the last place
    // finds no point. 1.005 times 100 falls just short of 100.5 in floating point, yet has to give
    // 1.01.
    const points = [5, 1.005, 0, 2, null].map((value, label) => ({ label: String(label), value }));
    expect(historyValues(5, points, 2)).toEqual([1.01, null, 2, null, null]);
    const days = reportValues(6, '0,NULL,3,4');
    expect(days).toEqual([0, null, 3, 4, null, null]);
    expect(days.map((_, day) => isAlone(days, day))).toEqual([true, false, false, false, false, false]);
  });
});

describe('the clean index', () => {
  it.each([
    [30, 400, 50, 100],
    [75, 2000, 150, 47.5],
    [NaN, 400, 400, 30],
  ])('of PM2.5 %d, CO₂ %d and PM10 %d is %d', (pm25, co2, pm10, index) => {
    expect(computeCleanIndex(pm25, co2, pm10)).toBeCloseTo(index);
  });

  it.each([
    [100, '优', '优:85-100'],
    [85, '优', '优:85-100'],
    [84.5, '良', '良:75-84'],
    [75, '良', '良:75-84'],
    [74.9, '差', '差:0-74'],
  ])('%d is %s, and its pointer stands above %s', (index, rating, label) => {
    const { bands, pointer } = cleanIndexBar(index, ratingOf(index));
    // Thirds of the bar become indexes 0 to 2. At 100 the pointer must therefore stay below 1, or
    // the index would be 3.
    expect([ratingOf(index), bands[Math.floor(3 * pointer!)].text]).toEqual([rating, label]);
  });

  // A tie goes to the rating that reaches the highest count first: in 优良良优 the second 良 comes
  // before the second 优. Days without a rating do not count.
  it.each([
    ['优良良优', '良'],
    ['优-良', '优'],
    ['差优良良', '良'],
    ['--', ''],
  ])('of the days %s is mostly "%s"', (days, rating) => {
    expect(getCountMax([...days].map((day) => (day === '-' ? null : (day as Rating))))).toBe(rating);
  });
});
