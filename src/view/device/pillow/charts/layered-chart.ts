import { CustomChart } from 'echarts/charts';
import { use } from 'echarts/core';
import type { CustomSeriesRenderItemReturn } from 'echarts/types/dist/option';
import type { ChartOption } from '../../../../ui/chart/chart.component';
import type { TimeRange } from './chart-data';
import type { Box, Plot, Rule, Shape } from './drawing-rules';

use([CustomChart]);

export type Layer = (plot: Plot) => Shape[];

export const layer =
  <Item>(items: readonly Item[], rule: Rule<Item>): Layer =>
  (plot) =>
    items.flatMap((item) => rule(plot, item));

type Margins = Record<'top' | 'bottom' | 'left' | 'right', number>;

/** A chart along a time axis in which rules of ours draw everything, the labels too. Later layers lie on top. */
export abstract class LayeredChart {
  /** For `app-chart`. */
  readonly config: ChartOption;

  protected constructor(
    readonly margins: Margins,
    readonly range: TimeRange,
    private readonly layers: readonly Layer[],
  ) {
    const [min, max] = range;
    this.config = {
      grid: { ...margins, outerBoundsMode: 'none' },
      xAxis: { type: 'time', show: false, min, max },
      yAxis: { type: 'category', show: false, data: [''] },
      series: {
        type: 'custom',
        silent: true,
        data: [[min, 0]],
        renderItem: ({ coordSys }) => {
          const children = this.shapes(coordSys as unknown as Box).map((shape, z2) => ({ ...shape, z2 }));
          return { type: 'group', children } as CustomSeriesRenderItemReturn;
        },
      },
    };
  }

  /** All that is drawn for a plot at this place. */
  shapes({ x, y, width, height }: Box): Shape[] {
    return this.layers.flatMap((draw) => draw({ x, y, width, height, range: this.range }));
  }
}
