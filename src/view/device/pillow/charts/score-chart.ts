/*
 * Draws each day's score as a bar with a badge and the figure at its upper end. The constructor
 * reads the days and the best score from the items, then hands `LayeredChart` the scores, two rows
 * of day labels and the value labels as layers.
 */
import { lightFormat } from 'date-fns/lightFormat';
import { weekFormatToLocalWeek } from '../../../../services/pillow/sleep-figures';
import {
  type PeriodItem,
  type SleepChartInput,
  createYAxisData,
  formatYAxisData,
  pxToRem,
} from './chart-data';
import {
  type Rule,
  label,
  picture,
  rect,
  xAxisByTimeRenderItem,
  xOf,
  yAxisRenderItem,
  yOf,
} from './drawing-rules';
import bestBadge from './drawings/badge-best.svg' with { loader: 'text' };
import badgeGround from './drawings/badge-ground.svg' with { loader: 'text' };
import badge from './drawings/badge.svg' with { loader: 'text' };
import { LayeredChart, layer } from './layered-chart';
import { ChartPalette } from './palette';

const BADGE_SIZE = pxToRem(88);

/**
 * Every item that equals `best` gets the special badge, so with 70, 85 and 85 both days of 85 have
 * it.
 */
const scoreRenderItem =
  (best: number): Rule<PeriodItem> =>
  (plot, { startTime, value }) => {
    // Scores count against a fixed 100, not against the week's best: 80 sits at the share 0.8. The
    // bar then reaches from there down to the share 0.
    const [x, y] = [xOf(plot, startTime), yOf(plot, value / 100)];
    return [
      rect(
        { x: x - 1, y, width: pxToRem(6), height: yOf(plot, 0) - y },
        { fill: ChartPalette.linearGradientScore },
      ),
      picture(badgeGround, x, y, BADGE_SIZE),
      picture(value === best ? bestBadge : badge, x, y, BADGE_SIZE, value / 100),
      label(value, x, y, { fill: ChartPalette.paper }),
    ];
  };

const dayOfMonth = (day: number) => lightFormat(day, 'dd');
const weekday = (day: number) => weekFormatToLocalWeek(new Date(day).getDay());

/** The scores of a week, each item at the local midnight of its day. */
export class ScoreChart extends LayeredChart {
  /**
   * The items have to come in the order of their days, because the first and the last become the
   * ends of the time axis.
   */
  constructor({ dataSet: { chart } }: SleepChartInput) {
    // The days are their own ticks: where the clocks change, one of them does not have 24 hours.
    const days = chart.map(({ startTime }) => +startTime);
    const scores = createYAxisData({ minValue: 0, segmentNumber: 6, interval: 20 });
    super(
      { top: 20, bottom: 20, left: 50, right: 30 },
      [days[0], days.at(-1)!],
      [
        layer(chart, scoreRenderItem(Math.max(...chart.map(({ value }) => value)))),
        layer(days, xAxisByTimeRenderItem(dayOfMonth, 'bottom', 20)),
        layer(days, xAxisByTimeRenderItem(weekday, 'top', 8)),
        layer(formatYAxisData(scores), yAxisRenderItem),
      ],
    );
  }
}
