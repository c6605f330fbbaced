import {
  type Band,
  HOUR,
  type PeriodItem,
  type SleepChartInput,
  type ValueLabel,
  createXAxisData,
  createYAxisData,
  formatYAxisData,
  getDynamicTimelineMaxValue,
  getHourForward,
  getMinAndMaxByDate,
  pxToRem,
} from './chart-data';
import {
  INNER_BAND,
  type Plot,
  type Rule,
  clockTime,
  halfScreenRenderItem,
  label,
  middleOf,
  picture,
  rect,
  sleepQualityBarRenderItem,
  sleepQualityRenderItem,
  xAxisByTimeRenderItem,
  xAxisRenderItem,
  xOf,
  yAxisRenderItem,
  yOf,
} from './drawing-rules';
import intervention from './drawings/intervention.svg' with { loader: 'text' };
import { type Layer, LayeredChart, layer } from './layered-chart';
import { ChartPalette } from './palette';

/** The 24 hours from the first of the segments on. */
function wholeDay(segments: readonly PeriodItem[]) {
  const [min] = getMinAndMaxByDate(segments);
  return {
    range: [min, min + 24 * HOUR] as const,
    ticks: createXAxisData({ startTime: getHourForward(min), segmentNumber: 7, interval: 4 * HOUR }),
  };
}

/** The stages of a night. */
export class SleepQualityChart extends LayeredChart {
  constructor({ dataSet: { chart } }: SleepChartInput) {
    const { range, ticks } = wholeDay(chart);
    super({ top: 0, bottom: 20, left: 30, right: 30 }, range, [
      layer(chart, sleepQualityRenderItem(0.8)),
      layer(ticks, xAxisRenderItem),
      halfScreenRenderItem,
    ]);
  }
}

/** Even the smallest mark would claim something for ten minutes in which nothing was counted. */
const hasHappened = ({ value }: PeriodItem) => value > 0;

/** The circle of a hundred snores reaches the outermost labels. Its edge parts it from those that it lies on. */
const scatterPlotRenderItem: Rule<PeriodItem> = (plot, { startTime, value }) => [
  {
    type: 'circle',
    shape: {
      cx: xOf(plot, startTime),
      cy: middleOf(plot),
      r: Math.max(5, (INNER_BAND * (value / 100) * plot.height) / 2),
    },
    style: {
      fill: ChartPalette.colorPrimary,
      opacity: Math.min(1, Math.max(value, 50) / 100),
      stroke: ChartPalette.paper,
      lineWidth: 1,
    },
  },
];

/** So that no circle disappears behind a larger one. */
const loudestFirst = (items: readonly PeriodItem[]) =>
  items.toSorted((one, other) => other.value - one.value);

const MARK_SIZE = pxToRem(58);

/** Interventions that follow each other closely share the mark of the first. */
const markAreaLayer =
  (items: readonly PeriodItem[]): Layer =>
  (plot) => {
    let marked = -Infinity;
    return items.flatMap(({ startTime }) => {
      const [x, width] = [xOf(plot, startTime), pxToRem(2)];
      const line = rect(
        { x: x - width / 2, y: yOf(plot, 1), width, height: INNER_BAND * plot.height },
        { fill: ChartPalette.colorPrimary },
      );
      if (x < marked + MARK_SIZE) return [line];
      marked = x;
      return [line, picture(intervention, x, MARK_SIZE / 2, MARK_SIZE)];
    });
  };

/** The snores as circles, and in `markArea` the pillow's interventions as lines. */
export class ScatterPlotChart extends LayeredChart {
  constructor({ dataSet: { chart, markArea } }: SleepChartInput<{ markArea: PeriodItem[] }>) {
    const [min] = getMinAndMaxByDate([...chart, ...markArea]);
    const counts = createYAxisData({ minValue: 0, segmentNumber: 6, interval: 20 }, true);
    super(
      { top: 0, bottom: 20, left: 40, right: 30 },
      [min, min + 10 * HOUR],
      [
        layer(loudestFirst(chart.filter(hasHappened)), scatterPlotRenderItem),
        layer(createXAxisData({ startTime: min, segmentNumber: 6, interval: 2 * HOUR }), xAxisRenderItem),
        layer(formatYAxisData(counts), yAxisRenderItem),
        markAreaLayer(markArea.filter(hasHappened)),
      ],
    );
  }
}

const HIGHEST_RATE = 120;

const yAxisMarkAreaRenderItem: Rule<Band> = (plot, { startValue, endValue }) => {
  const y = yOf(plot, endValue / HIGHEST_RATE);
  const box = { x: plot.x, y, width: plot.width, height: yOf(plot, startValue / HIGHEST_RATE) - y };
  return [rect(box, { fill: ChartPalette.colorArr[0], opacity: 0.12 })];
};

const lineRenderItem: Rule<PeriodItem[]> = (plot, line) => {
  const points = line.map(({ startTime, value }) => [xOf(plot, startTime), yOf(plot, value / HIGHEST_RATE)]);
  if (!points.length) return [];
  // Measured by the curve's own box, a gradient would not paint a curve that is level.
  const stroke = {
    ...ChartPalette.linearGradientOrange,
    global: true,
    x: points[0][0],
    x2: points.at(-1)![0],
  };
  return [
    {
      type: 'polyline',
      shape: { points, smooth: 0.3 },
      style: { stroke, lineWidth: pxToRem(5), fill: 'none' },
    },
  ];
};

/** The heart or breath rate as a curve, over its normal band and the stages. */
export class LineAndBarChart extends LayeredChart {
  constructor({
    dataSet: { chart, markArea, line },
  }: SleepChartInput<{ markArea: Band[]; line: PeriodItem[] }>) {
    const [min, max] = getMinAndMaxByDate(chart);
    const startTime = getHourForward(min);
    const ticks = createXAxisData({ startTime, segmentNumber: 9, interval: 3 * HOUR });
    const rates = createYAxisData({ minValue: 0, segmentNumber: 7, interval: 20 });
    super(
      { top: 0, bottom: 20, left: 40, right: 45 },
      [startTime, getDynamicTimelineMaxValue(max, min)],
      [
        layer(chart, sleepQualityBarRenderItem),
        layer(ticks, xAxisByTimeRenderItem(clockTime, 'bottom', 15)),
        layer(formatYAxisData(rates), yAxisRenderItem),
        layer(markArea, yAxisMarkAreaRenderItem),
        layer([line], lineRenderItem),
      ],
    );
  }
}

const TIME_BAND = pxToRem(104);
const MOST_MOVEMENTS = 12;
type Half = 'top' | 'bottom';

/** The height that lies so far from the time band: 0 at its edge, 1 at the plot's. */
function awayFromBand(plot: Plot, half: Half, share: number): number {
  const distance = TIME_BAND / 2 + (share * (plot.height - TIME_BAND)) / 2;
  return middleOf(plot) + (half === 'top' ? -distance : distance);
}

const timeBand = (plot: Plot) => [
  rect(
    { x: plot.x, y: awayFromBand(plot, 'top', 0), width: plot.width, height: TIME_BAND },
    { fill: ChartPalette.paper },
  ),
];

const halfChartRenderItem =
  (half: Half, fill: string): Rule<PeriodItem> =>
  (plot, { startTime, value }) => {
    const [foot, tip] = [awayFromBand(plot, half, 0), awayFromBand(plot, half, value / MOST_MOVEMENTS)];
    const box = {
      x: xOf(plot, startTime),
      y: Math.min(foot, tip),
      width: pxToRem(3),
      height: Math.abs(tip - foot),
    };
    return [rect(box, { fill })];
  };

const halfYAxisRenderItem =
  (half: Half): Rule<ValueLabel> =>
  (plot, { value, place }) => [
    label(value, 10, awayFromBand(plot, half, 1 - place), { fill: ChartPalette.titleColor }),
  ];

/** Turn-overs rise from a band of times and small movements hang from it, over the stages. */
export class BodyMovementChart extends LayeredChart {
  constructor({ dataSet }: SleepChartInput<Record<'topChart' | 'bottomChart', PeriodItem[]>>) {
    const { range, ticks } = wholeDay(dataSet.chart);
    const counts = formatYAxisData(createYAxisData({ minValue: 0, segmentNumber: 5, interval: 3 }));
    super({ top: 5, bottom: 20, left: 30, right: 30 }, range, [
      layer(dataSet.chart, sleepQualityRenderItem(1.3, 0.5)),
      timeBand,
      layer(ticks, (plot, tick) => [label(clockTime(tick), xOf(plot, tick), middleOf(plot))]),
      layer(dataSet.topChart.filter(hasHappened), halfChartRenderItem('top', ChartPalette.colorPrimary)),
      layer(dataSet.bottomChart.filter(hasHappened), halfChartRenderItem('bottom', ChartPalette.colorOrange)),
      layer(counts, halfYAxisRenderItem('top')),
      layer(counts, halfYAxisRenderItem('bottom')),
    ]);
  }
}
