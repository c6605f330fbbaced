import { lightFormat } from 'date-fns/lightFormat';
import { setHours } from 'date-fns/setHours';
import { BarChart } from 'echarts/charts';
import { MarkAreaComponent } from 'echarts/components';
import { use } from 'echarts/core';
import type { BarSeriesOption } from 'echarts/types/dist/option';
import type { OfNight, PeriodSleepReport, RateRange } from '../../../../core/records/sleep';
import { entriesByDay, valuesByDay } from '../../../../services/pillow/month-scores';
import { NIGHT_BEGINS, weekFormatToLocalWeek } from '../../../../services/pillow/sleep-figures';
import type { ChartOption } from '../../../../ui/chart/chart.component';
import { HOUR } from './chart-data';
import { ChartPalette, STAGES } from './palette';

use([BarChart, MarkAreaComponent]);

/** The days of a week or of a month, as their local midnights. */
type Days = readonly Date[];
type ListOf<Name extends keyof PeriodSleepReport> = NonNullable<PeriodSleepReport[Name]>;

const WEEK = { span: 5, phase: 17, phaseRadius: 3.5, pair: 7, rate: 5, rateRadius: 5 };
const MONTH = { span: 3, phase: 3, phaseRadius: 5, pair: 3, rate: 3, rateRadius: 15 };

const isWeek = (days: Days) => days.length === 7;
const barsOf = (days: Days) => (isWeek(days) ? WEEK : MONTH);

/** Of a pair of bars, the first is pale. */
export const PAIR_COLORS = [ChartPalette.colorArr[2], ChartPalette.colorArr[0]];

const grid = {
  top: 12,
  right: 16,
  bottom: 0,
  left: 16,
  outerBoundsMode: 'same',
  outerBoundsContain: 'axisLabel',
} as const;
const valueAxis = { type: 'value', splitLine: { show: false } } as const;

/** The days of the month and, for a week, the weekdays across from them. */
function dayAxes(days: Days) {
  const axis = (name: (day: Date) => string) => ({
    type: 'category' as const,
    data: days.map(name),
    axisLabel: { interval: isWeek(days) ? 0 : 5 },
  });
  const dates = axis((day) => lightFormat(day, 'dd'));
  return isWeek(days) ? [dates, axis((day) => weekFormatToLocalWeek(day.getDay()))] : [dates];
}

const bars = (data: number[], more: BarSeriesOption): BarSeriesOption => ({
  type: 'bar',
  silent: true,
  data,
  ...more,
});

/** Bars that stand on others which cannot be seen, also where those reach below zero. */
function floating(feet: number[], lengths: number[], look: BarSeriesOption): BarSeriesOption[] {
  const stacked = { stack: 'night', stackStrategy: 'all', barWidth: look.barWidth } as const;
  return [
    bars(feet, { ...stacked, itemStyle: { color: 'transparent' } }),
    bars(lengths, { ...stacked, ...look }),
  ];
}

/** From falling asleep to waking up, on an axis from evening to evening. */
export function sleepSpan(days: Days, list: ListOf<'sleepSpanList'>): ChartOption {
  const offsets = valuesByDay(days, list, ({ start }, day) => start * 1000 - +setHours(day, NIGHT_BEGINS));
  const lengths = valuesByDay(days, list, ({ start, end }) => (end - start) * 1000);
  const formatter = (offset: number) => `${(offset / HOUR + NIGHT_BEGINS) % 24}:00`;
  return {
    grid,
    xAxis: dayAxes(days)[0],
    yAxis: { ...valueAxis, min: 0, max: 24 * HOUR, interval: 3 * HOUR, axisLabel: { formatter } },
    series: floating(offsets, lengths, {
      barWidth: barsOf(days).span,
      itemStyle: { color: ChartPalette.colorPrimary, borderRadius: 5 },
      markArea: {
        silent: true,
        z: 0,
        itemStyle: { color: ChartPalette.nightBand },
        data: [[{ yAxis: 4 * HOUR }, { yAxis: 13 * HOUR }]],
      },
    }),
  };
}

/** The hours of each stage, one row a day. All entries of a day count. */
export function sleepPhase(days: Days, list: ListOf<'sleepPhaseList'>): ChartOption {
  const nights = entriesByDay(days, list).map((entries) =>
    entries.flatMap(({ phaseList }) => phaseList ?? []),
  );
  const hoursOf = (stage: number) =>
    nights.map((phases) =>
      phases
        .filter(({ status }) => Number(status) === stage)
        .reduce((hours, { start, end }) => hours + Math.floor((end - start) / 60) / 60, 0),
    );
  const { phase, phaseRadius } = barsOf(days);
  return {
    grid,
    xAxis: { ...valueAxis, axisLabel: { formatter: '{value} h' } },
    yAxis: dayAxes(days),
    series: STAGES.map(({ name, color }, index) =>
      bars(hoursOf(index + 1), {
        name,
        stack: 'night',
        barWidth: phase,
        itemStyle: { color, borderRadius: [0, phaseRadius, phaseRadius, 0] },
      }),
    ),
  };
}

/** Two counts of each night side by side: snores and interventions, or small movements and turn-overs. */
export function pairs<Count extends string>(
  days: Days,
  list: readonly (OfNight & Record<Count, number>)[],
  counts: [Count, Count],
): ChartOption {
  return {
    grid,
    xAxis: dayAxes(days),
    yAxis: { ...valueAxis, minInterval: 1 },
    series: counts.map((count, index) =>
      bars(
        valuesByDay(days, list, (entry) => entry[count]),
        { barWidth: barsOf(days).pair, itemStyle: { color: PAIR_COLORS[index], borderRadius: [5, 5, 0, 0] } },
      ),
    ),
  };
}

/** From each night's lowest rate to its highest. */
export function falls(days: Days, list: readonly RateRange[]): ChartOption {
  const { rate, rateRadius } = barsOf(days);
  return {
    grid,
    xAxis: dayAxes(days),
    yAxis: { ...valueAxis, min: 0 },
    series: floating(
      valuesByDay(days, list, ({ min }) => min),
      valuesByDay(days, list, ({ min, max }) => max - min),
      { barWidth: rate, itemStyle: { color: ChartPalette.linearGradientRate, borderRadius: rateRadius } },
    ),
  };
}
