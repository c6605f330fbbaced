import { lightFormat } from 'date-fns/lightFormat';
import { type PeriodItem, type TimeRange, type ValueLabel, xPointHandler } from './chart-data';
import { ChartPalette } from './palette';

/** In pixels of the chart's element. */
export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Where a chart draws, and the time that its width stands for. */
export interface Plot extends Box {
  range: TimeRange;
}

export interface Shape {
  type: 'rect' | 'circle' | 'polyline' | 'text' | 'image';
  shape?: object;
  style: object;
}

/** What one item of a layer looks like. */
export type Rule<Item> = (plot: Plot, item: Item) => Shape[];

/** Values keep this share of the plot's height, in its middle. */
export const INNER_BAND = 0.9;
const VALUE_LABEL_X = 20;

export const xOf = (plot: Plot, time: Date | number) => plot.x + xPointHandler(time, plot.range) * plot.width;
export const middleOf = (plot: Plot) => plot.y + plot.height / 2;
/** The height at which a share of the value axis lies: 0 at the foot of the inner band, 1 at its top. */
export const yOf = (plot: Plot, share: number) => middleOf(plot) + (0.5 - share) * INNER_BAND * plot.height;

export const rect = (shape: Box & { r?: number }, style: object): Shape => ({ type: 'rect', shape, style });

/** Centred on its point unless `style` says otherwise. */
export function label(text: string | number, x: number, y: number, style: object = {}): Shape {
  const usual = { font: ChartPalette.wordFont, fill: ChartPalette.remarksColor };
  return {
    type: 'text',
    style: { text: String(text), x, y, align: 'center', verticalAlign: 'middle', ...usual, ...style },
  };
}

export function picture(drawing: string, x: number, y: number, size: number, opacity = 1): Shape {
  const image = `data:image/svg+xml,${encodeURIComponent(drawing)}`;
  return {
    type: 'image',
    style: { image, x: x - size / 2, y: y - size / 2, width: size, height: size, opacity },
  };
}

function stageBar(box: Box, { color }: PeriodItem, opacity = 1): Shape[] {
  if (!(box.width > 0 && box.height > 0)) return [];
  // The colour of being awake is too pale to stand on white without an edge.
  const [, , edge, awake] = ChartPalette.colorArr;
  const style = { fill: color, opacity, ...(color === awake && { stroke: edge, lineWidth: 1 }) };
  return [rect({ ...box, r: ChartPalette.borderRadius }, style)];
}

/** A stage's bar around the middle line, cut off at the plot's edges. */
export const sleepQualityRenderItem =
  (scale: number, opacity?: number): Rule<PeriodItem> =>
  (plot, segment) => {
    const x = Math.max(plot.x, xOf(plot, segment.startTime));
    const width = Math.min(plot.x + plot.width, xOf(plot, segment.endTime!)) - x;
    const height = plot.height * Math.min(1, (segment.value / 100) * scale);
    return stageBar({ x, y: middleOf(plot) - height / 2, width, height }, segment, opacity);
  };

/** A stage's bar that stands on the foot of the inner band. */
export const sleepQualityBarRenderItem: Rule<PeriodItem> = (plot, segment) => {
  const [x, y] = [xOf(plot, segment.startTime), yOf(plot, segment.value / 100)];
  return stageBar({ x, y, width: xOf(plot, segment.endTime!) - x, height: yOf(plot, 0) - y }, segment);
};

export const halfScreenRenderItem = (plot: Plot): Shape[] => [
  rect(
    { x: plot.x, y: middleOf(plot), width: plot.width, height: plot.height / 2 },
    { fill: ChartPalette.colorArr[3], opacity: 0.1 },
  ),
];

export const clockTime = (time: number) => lightFormat(time, 'HH:mm');

/** A tick's text that ends `offset` pixels under or over the plot. One beyond the plot's end would be cut in two. */
export const xAxisByTimeRenderItem =
  (format: (time: number) => string, place: 'bottom' | 'top', offset: number): Rule<number> =>
  (plot, tick) => {
    if (tick > plot.range[1]) return [];
    const y = place === 'top' ? plot.y - offset : plot.y + plot.height + offset;
    return [label(format(tick), xOf(plot, tick), y, { verticalAlign: 'bottom' })];
  };

export const xAxisRenderItem = xAxisByTimeRenderItem(clockTime, 'bottom', 20);

export const yAxisRenderItem: Rule<ValueLabel> = (plot, { value, place }) => [
  label(value, VALUE_LABEL_X, yOf(plot, 1 - place), {
    font: ChartPalette.figureFont,
    fill: ChartPalette.titleColor,
  }),
];
