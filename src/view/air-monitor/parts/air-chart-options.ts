/*
 * Turns plain values into ECharts options for two charts: a line over time, and a point for
 * temperature and humidity beside the comfort zone. Both builders return a new option on each call
 * and keep nothing between calls. The clean index goes through the line builder too, but has no
 * entry in `LINES`: its ratings are drawn at their place in `HEIGHTS`, and that same order gives
 * the axis its labels and the line its colours, so the three must stay in step.
 */
import { RATINGS, type Rating } from '../../../services/air-monitor/clean-index';
import {
  CO2,
  PM10,
  PM25,
  READINGS,
  type Reading,
  TVOC,
  rounded,
} from '../../../services/air-monitor/readings';
import { type ChartType, isAlone } from '../../../services/air-monitor/series';
import { themeValue } from '../../../ui/chart/chart-theme';
import type { ChartOption } from '../../../ui/chart/chart.component';

export type LineType = 'PM25' | 'PM10' | 'CO2' | 'TVOC' | 'CleanIndex';

/**
 * `xData` and `yData` belong together by position.
 */
export interface Line {
  type: LineType;
  xData: readonly (string | number)[];
  /** Numbers, or the ratings of the clean index; null is a gap. */
  yData: readonly (number | Rating | null)[];
  dayType: ChartType;
  /**
   * The highest value, to which the axis adds its margin. The clean index ignores it, as its axis
   * is fixed from 0 to 2.
   */
  yMax?: number;
}

/**
 * Keeps the order of the levels, since the chart spreads the colours from the bottom up.
 */
const colorsOf = ({ levels }: Reading) => levels.map(({ color }) => color);

/** The room above the highest value, and the colours of the line, spread evenly from 0 to `top`. */
const LINES = {
  PM25: { reading: READINGS[PM25], margin: 5, top: 251, colors: colorsOf(READINGS[PM25]) },
  PM10: { reading: READINGS[PM10], margin: 10, top: 421, colors: colorsOf(READINGS[PM10]) },
  CO2: { reading: READINGS[CO2], margin: 50, top: 3500, colors: colorsOf(READINGS[CO2]) },
  TVOC: {
    reading: READINGS[TVOC],
    margin: 1,
    top: 4,
    colors: ['#01e303', '#01e303', '#ffc342', '#ffba00', '#f90200', '#7c0123'],
  },
};

/** The ratings by their height in the chart. */
const HEIGHTS: Rating[] = ['差', '良', '优'];
const X_NAMES: Record<ChartType, string> = { 1: '时', 2: '', 3: '日' };

export const COMFORT_COLOR = 'rgba(3, 200, 196, 0.3)';
/** Its corners in ℃ and %. */
const COMFORT_ZONE = [
  [20, 30],
  [26.5, 20],
  [26.5, 60],
  [24.5, 60],
  [20, 85],
];

/** Marks a value that no line shows. */
function point() {
  const color = themeValue('--accent-deep');
  const drawing =
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-12 -12 24 24" fill="${color}">` +
    `<circle r="12" opacity="0.2"/><circle r="5.5" stroke="${themeValue('--surface-card')}" stroke-width="2"/></svg>`;
  // The drawing has to be encoded, as a "#" in a colour would otherwise end the data URL early.
  return { symbol: `image://data:image/svg+xml,${encodeURIComponent(drawing)}`, symbolSize: 25 };
}

/** From 0 to a little above the highest value, in about ten whole steps. */
export function valueAxis(
  type: keyof typeof LINES,
  yMax = 0,
): { min: number; max: number; interval: number } {
  // For CO2 up to 1200, the margin of 50 gives an end of 1250 and steps of 125. Steps never fall
  // below 1: TVOC up to 0.14 ends at 1.14, and a tenth of that is rounded up. A highest value
  // below 0 counts as 0.
  const { margin, reading } = LINES[type];
  const max = rounded(Math.max(0, yMax) + margin, reading.decimals);
  return { min: 0, max, interval: Math.ceil(max / 10) };
}

export function getLineChartOption({ type, xData, yData, dayType, yMax }: Line): ChartOption {
  // Undefined means the clean index, which the choices below rely on.
  const line = type === 'CleanIndex' ? undefined : LINES[type];
  const unit = line?.reading.unit ?? '';
  // Sixteen labels find room on a narrow phone only in the narrow figures.
  const figures = { fontFamily: themeValue('--font-figures'), fontSize: 13 };
  // A rating becomes its height, so '优' is drawn at 2, and null stays a gap. The series draws no
  // symbols, so a value that stands alone would be invisible without a point of its own.
  const data = yData.map((shown, place) => {
    const value = typeof shown === 'string' ? HEIGHTS.indexOf(shown) : shown;
    return isAlone(yData, place) ? { value, ...point() } : value;
  });
  return {
    grid: { top: line ? 36 : 16, right: 8, bottom: 0, left: 0 },
    tooltip: {
      trigger: 'axis',
      // ECharts may pass one item or a list, hence the flattening. The text is taken from `yData`
      // and not from the drawn value, so the clean index shows its rating instead of a height.
      formatter: (touched) => {
        const shown = yData[[touched].flat()[0].dataIndex];
        return shown ? `数值:${shown}${unit}` : '';
      },
    },
    xAxis: {
      type: 'category',
      data: [...xData],
      boundaryGap: false,
      name: X_NAMES[dayType],
      nameGap: 10,
      nameTextStyle: { verticalAlign: 'top', padding: [12, 0, 0, 0] },
      axisLabel: {
        margin: 12,
        showMaxLabel: true,
        ...(dayType === 2 ? { interval: 0 } : { interval: 1, ...figures }),
      },
    },
    yAxis:
      type === 'CleanIndex'
        ? {
            type: 'value',
            min: 0,
            max: 2,
            interval: 1,
            axisLabel: { formatter: (height: number) => HEIGHTS[height] },
          }
        : {
            type: 'value',
            ...valueAxis(type, yMax),
            name: unit,
            nameGap: 18,
            axisLabel: { ...figures, hideOverlap: true },
          },
    // Coloured by height on the chart: a gradient over the line's own box would vanish with a level line.
    visualMap: {
      type: 'continuous',
      show: false,
      dimension: 1,
      min: 0,
      max: line?.top ?? 2,
      inRange: { color: line?.colors ?? HEIGHTS.map((rating) => RATINGS[rating].color) },
    },
    series: {
      type: 'line',
      data,
      smoothMonotone: line ? undefined : 'x',
      symbol: 'none',
      showAllSymbol: true,
      clip: false,
    },
  };
}

export function getComfortChartOption([temp, humi]: readonly [number, number]): ChartOption {
  // The axis spans 18 to 28 ℃ and widens just enough to hold a temperature outside that range.
  const [min, max] = [Math.min(temp, 18), Math.max(temp, 28)];
  // Even degrees above `min`: at 22 ℃ the axis runs from 18 to 28 and this gives 20 to 28, of
  // which the filter below drops 28, as it lies on the end. At 15.5 ℃ the labels run from 16 to
  // 26.
  const evenDegrees = Array.from(
    { length: Math.ceil((max - min) / 2) },
    (_, step) => 2 * (Math.floor(min / 2) + 1 + step),
  );
  return {
    grid: { top: 36, right: 14, bottom: 0, left: 0 },
    xAxis: {
      type: 'value',
      min,
      max,
      name: '温度℃',
      nameLocation: 'middle',
      nameGap: 28,
      splitLine: { show: false },
      axisLabel: { customValues: evenDegrees.filter((degree) => degree < max) },
    },
    yAxis: { type: 'value', min: 0, max: 100, name: '湿度%', nameGap: 18, axisLine: { onZero: false } },
    series: [
      {
        type: 'custom',
        silent: true,
        clip: true,
        data: [COMFORT_ZONE[0]],
        // Called for each data item, so the single item above draws the zone once. The corners are
        // converted to pixels here because they depend on the size of the chart.
        renderItem: (_, chart) => ({
          type: 'polygon',
          shape: { points: COMFORT_ZONE.map((corner) => chart.coord(corner)) },
          style: { fill: COMFORT_COLOR, stroke: 'rgba(255, 255, 255, 0.3)' },
        }),
      },
      { type: 'line', silent: true, clip: false, data: [[temp, humi]], ...point() },
    ],
  };
}
