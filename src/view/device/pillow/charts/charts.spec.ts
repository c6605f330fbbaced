/*
 * Checks the sleep charts without a canvas, by comparing the shapes and series they would draw
 * with numbers worked out by hand. The charts of a night are laid out in a plot of 240 by 100, so
 * that hours turn into round pixel counts, and the helpers flatten the shapes into plain records.
 * The charts of a week are mostly checked through the data of their ECharts series, one value per
 * day.
 */
import type { BarSeriesOption } from 'echarts/types/dist/option';
import type { DaySleepReport } from '../../../../core/records/sleep';
import { daysOfMonth } from '../../../../services/pillow/month-scores';
import type { ChartOption } from '../../../../ui/chart/chart.component';
import { HOUR } from './chart-data';
import { ChartsExpand } from './charts-expand';
import type { LayeredChart } from './layered-chart';
import { nightDrawings, stageDurations } from './night-drawings';
import { falls, pairs, sleepPhase, sleepSpan } from './period-charts';
import { stageRows } from './reasonable-interval.component';

/**
 * A Monday: months count from 0, so 2 is March. It is local midnight, and hours from 24 on fall on
 * the next morning.
 */
const NIGHT = new Date(2026, 2, 9);
/** So many hours after the midnight that begins the night's date, in seconds. */
const at = (hours: number) => Math.round(+NIGHT / 1000 + hours * 3600);
/**
 * Status 5 is no known stage, so the known ones run from 22:30 to 06:45: 6 hours of status 1, then
 * 2.25 hours of status 3.
 */
const sleep_data = [
  { status: 5, start: at(20), end: at(22.5) },
  { status: 1, start: at(22.5), end: at(28.5) },
  { status: 3, start: at(28.5), end: at(30.75) },
];

/** The shapes of one type in a plot of 240 by 100, each with its measures and its style in one record. */
function drawn(chart: LayeredChart | undefined, type: string): Record<string, unknown>[] {
  const shapes = chart!.shapes({ x: 0, y: 0, width: 240, height: 100 });
  // Two decimals are enough to compare thirds of a pixel without floating-point noise. The trip
  // through JSON also drops properties that are undefined.
  const rounded = (_: string, value: unknown) =>
    typeof value === 'number' ? Number(value.toFixed(2)) : value;
  return shapes
    .filter((one) => one.type === type)
    .map(({ shape, style }) => JSON.parse(JSON.stringify({ ...shape, ...style }, rounded)));
}
const labels = (chart: LayeredChart | undefined) =>
  drawn(chart, 'text')
    .map(({ text }) => text)
    .join(' ');

describe('the charts of a night', () => {
  it('centre the stages in 24 hours from the first that is known', () => {
    const { stages } = nightDrawings(NIGHT, { sleep_data });
    expect(labels(stages)).toBe('22:00 02:00 06:00 10:00 14:00 18:00 22:00');
    // 24 hours over 240 pixels make 10 per hour, so 6 hours are 60 wide and 2.25 hours 22.5. Both
    // bars centre on 50, as 10 + 80 / 2 and 30 + 40 / 2 show. The last rectangle is the tint of
    // the lower half.
    expect(drawn(stages, 'rect')).toMatchObject([
      { x: 0, width: 60, y: 10, height: 80 },
      { x: 60, width: 22.5, y: 30, height: 40 },
      { y: 50, height: 50, opacity: 0.1 },
    ]);
  });

  it('have no bar where no stage is known', () => {
    const { stages } = nightDrawings(NIGHT, { sleep_data: [sleep_data[0]] });
    // The one rectangle left is the tint of the lower half.
    expect(drawn(stages, 'rect')).toHaveLength(1);
  });

  it('pass over the entries that lack their times', () => {
    // Had the entry that starts at 21:00 without an end been counted, the axis below would begin
    // an hour earlier. The cast is needed because such entries break the report's type.
    const report = {
      sleep_data: [{ status: 2, start: null, end: at(23) }, { status: 2, start: at(21) }, ...sleep_data],
      snore_count: [{ value: 2 }, { time: at(24), value: 3 }],
    };
    const { heart, snoring } = nightDrawings(NIGHT, report as DaySleepReport);
    expect(labels(heart)).toMatch(/^22:00 01:00 04:00 07:00 120/);
    expect(labels(snoring)).toMatch(/^00:00 02:00/);
  });

  it('lay a rate over its normal band, from full hour to full hour', () => {
    const { heart } = nightDrawings(NIGHT, { sleep_data, heart_beat: { time: [22, 1], num: [120, 60] } });
    expect(labels(heart)).toBe('22:00 01:00 04:00 07:00 120 100 80 60 40 20 0');
    // Values lie between 5 and 95, the middle 90 percent of the height. The first two rectangles
    // are the stages, standing on the foot at 95; the third reaches from 120 down to 30 on the
    // scale of the rate.
    expect(drawn(heart, 'rect')).toMatchObject([
      { y: 5, height: 90 },
      { y: 50, height: 45 },
      { y: 5, height: 67.5 },
    ]);
    // The axis spans 9 hours, from 22:00 to 07:00, so 01:00 lies at 3 / 9 * 240 = 80. A rate of 60
    // is half of 120 and lies in the middle, at 50.
    expect(drawn(heart, 'polyline')).toMatchObject([
      {
        points: [
          [0, 5],
          [80, 50],
        ],
      },
    ]);
  });

  it('grow the snores with their count, in ten hours from the first snore or intervention', () => {
    const snore_count = [
      { time: at(24), value: 3 },
      { time: at(24.5), value: 0 },
      { time: at(25), value: 100 },
    ];
    const snore = [23.5, 23.75, 25].map((hour) => ({ time: at(hour), value: 1 }));
    const { snoring } = nightDrawings(NIGHT, { snore_count, snore });
    expect(labels(snoring)).toBe('23:30 01:30 03:30 05:30 07:30 09:30 100 80 60 40 20 0 20 40 60 80 100');
    // Ten hours make 24 pixels per hour from 23:30, so 01:00 lies at 36 and midnight at 12. A
    // count of 100 gets radius 45; a count of 3 would get 1.35 and is raised to 5. The count of 0
    // draws no circle, and the larger circle comes first.
    expect(drawn(snoring, 'circle')).toMatchObject([
      { cx: 36, r: 45, opacity: 1 },
      { cx: 12, r: 5, opacity: 0.5 },
    ]);
    // Two interventions within a mark's width share it.
    expect([drawn(snoring, 'rect').length, drawn(snoring, 'image').length]).toEqual([3, 2]);
  });

  it('raise twelve turn-overs to the top and hang the small movements below', () => {
    const [body_revolve, body_move] = [12, 6].map((value) => [{ time: at(23.5), value }]);
    const { movement } = nightDrawings(NIGHT, { sleep_data, body_revolve, body_move });
    // 23:30 is one hour after the first known stage, hence 10 pixels. Twelve turn-overs fill the
    // upper 32.67; six movements get half of that and start at 67.33, its mirror image below the
    // middle.
    expect(drawn(movement, 'rect').slice(-2)).toMatchObject([
      { x: 10, y: 0, height: 32.67 },
      { y: 67.33, height: 16.33 },
    ]);
  });

  // The heart chart exists even for an empty report. The others need their field, which may be
  // empty for the stages and the breath, while snore counts of nothing but 0 give no snoring
  // chart.
  it.each([
    [{}, ['heart']],
    [{ sleep_data: [], breath: {}, snore_count: [{ time: 1, value: 0 }] }, ['stages', 'heart', 'breath']],
    [{ body_move: [{ time: 1, value: 1 }] }, ['heart', 'movement']],
  ])('of %j are %j', (report, names) => {
    const charts = Object.entries(nightDrawings(NIGHT, report)).filter(([, chart]) => chart);
    expect(charts.map(([name]) => name)).toEqual(names);
  });

  it('show each stage as its share of eight hours, beside its range', () => {
    // 35 percent of 8 hours is 2.8 hours, or 2h48; the value of 1 does not enter into it. Stages
    // missing from the report still get a row with zeros, and being awake has no range to outline.
    expect(stageRows(stageDurations({ light: { value: 1, percentage: 35 } }))).toEqual([
      { name: '深睡眠', duration: '0h0', share: 0, outline: { left: 13, width: 25 } },
      { name: '浅睡眠', duration: '2h48', share: 35, outline: { left: 38, width: 25 } },
      { name: 'REM', duration: '0h0', share: 0, outline: { left: 13, width: 25 } },
      { name: '清醒', duration: '0h0', share: 0 },
    ]);
  });
});

describe('the charts of a week', () => {
  // The 9th to the 15th, Monday to Sunday.
  const week = daysOfMonth(NIGHT).slice(8, 15);
  // The two spellings are deliberate test data: entries must find their day with dashes as well as
  // with slashes.
  const [monday, sunday] = ['2026-03-09', '2026/03/15'];
  /** What each series has for Monday, Tuesday and Sunday. */
  const values = ({ series }: ChartOption) =>
    (series as BarSeriesOption[]).map(({ data }) => [0, 1, 6].map((day) => data![day]));

  it('give every best score the same badge', () => {
    const chart = [90, 70, 0, 90, 0, 0, 0].map((value, day) => ({ value, startTime: week[day] }));
    const scores = new ChartsExpand.ScoreChart({ dataSet: { chart } });
    // The images come in pairs per day, and the odd places hold the badges. A day without a score
    // has its pair too, so the fourth badge is Thursday's, whose 90 equals Monday's.
    const [first, second, , fourth] = drawn(scores, 'image').filter((_, index) => index % 2);
    expect([second['image'] === first['image'], fourth['image'] === first['image']]).toEqual([false, true]);
    expect(labels(scores)).toContain('09 10 11 12 13 14 15 一 二 三 四 五 六 日');
  });

  it('end the bar of a sleep at the waking time, also of one that began before the evening', () => {
    const option = sleepSpan(week, [
      { date: monday, start: at(23), end: at(31) },
      { date: sunday, start: at(6 * 24 + 17), end: at(6 * 24 + 26) },
    ]);
    // The first series is the start counted from 18:00, the second the length of the sleep.
    // Sunday's begins at 17:00, so it starts at -1 and lasts 9 hours.
    expect(values(option)).toEqual([
      [5 * HOUR, 0, -HOUR],
      [8 * HOUR, 0, 9 * HOUR],
    ]);
    // By default ECharts stacks only values of the same sign. Sunday's bar would then end at 9
    // instead of -1 + 9 = 8, an hour after the waking time of 02:00.
    expect(option.series).toMatchObject([{ stackStrategy: 'all' }, { stackStrategy: 'all' }]);
  });

  it('add up the stages of all entries of a day, and take the rest from its last entry', () => {
    const phases = [monday, monday].map((date) => ({ date, phaseList: sleep_data }));
    // Two equal entries double the night: 2 * 6 = 12 and 2 * 2.25 = 4.5 hours. Status 5 adds to
    // none of the four series.
    expect(values(sleepPhase(week, phases)).map(([hours]) => hours)).toEqual([12, 0, 4.5, 0]);
    const rates = [40, 52].map((min) => ({ date: monday, min, max: 78 }));
    // The last entry's minimum of 52 wins over 40, and the second series stacks the difference, 78
    // - 52 = 26.
    expect(values(falls(week, rates))).toEqual([
      [52, 0, 0],
      [26, 0, 0],
    ]);
    const snores = [{ date: sunday, snore: 30, intervene: 4 }];
    expect(values(pairs(week, snores, ['snore', 'intervene']))).toEqual([
      [0, 0, 30],
      [0, 0, 4],
    ]);
  });
});
