/*
 * Chooses between the two kinds of chart by `type` and hands the finished option to `app-chart`.
 * The option is computed from the inputs, so a change in one that it reads builds it anew.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input } from '@angular/core';
import { CustomChart, LineChart } from 'echarts/charts';
import { TooltipComponent, VisualMapContinuousComponent } from 'echarts/components';
import { use } from 'echarts/core';
import { Logger } from '../../../platform/logger';
import type { ChartType } from '../../../services/air-monitor/series';
import { ChartComponent } from '../../../ui/chart/chart.component';
import { type Line, type LineType, getComfortChartOption, getLineChartOption } from './air-chart-options';

// The core of ECharts draws only what is registered: the custom series for the comfort zone, the
// visual map for the colours of the line. This has to happen before a chart is drawn.
use([CustomChart, LineChart, TooltipComponent, VisualMapContinuousComponent]);

/** A reading over time as a line in the colours of its levels, or temperature and humidity beside the comfort zone. */
@Component({
  selector: 'app-qp-air-chart',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChartComponent],
  template: `<app-chart [label]="label()" [option]="option()" />`,
  styles: `
    :host {
      display: block;
      height: 18rem;
    }
    app-chart {
      height: 100%;
    }
  `,
})
export class QpAirChartComponent {
  readonly type = input.required<LineType | 'TEMP' | 'HUMI'>();
  readonly label = input.required<string>();
  readonly xData = input<Line['xData']>([]);
  readonly yData = input<Line['yData']>([]);
  readonly dayType = input<ChartType>(3);
  readonly yMax = input<number>();
  /** The temperature and the humidity that the comfort chart marks. */
  readonly currentData = input<readonly [number, number]>([0, 0]);

  /**
   * Temperature and humidity read only `currentData`; the series, the period and `yMax` have no
   * effect on them.
   */
  protected readonly option = computed(() => {
    const type = this.type();
    if (type === 'TEMP' || type === 'HUMI') return getComfortChartOption(this.currentData());
    return getLineChartOption({
      type,
      xData: this.xData(),
      yData: this.yData(),
      dayType: this.dayType(),
      yMax: this.yMax(),
    });
  });

  constructor() {
    const logger = inject(Logger);
    // Runs again whenever the type or the option changes. Functions such as the tooltip's
    // formatter are left out of the JSON.
    effect(() => logger.debug(`Air chart ${this.type()}: ${JSON.stringify(this.option())}`));
  }
}
