import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { BarChart } from 'echarts/charts';
import { TooltipComponent } from 'echarts/components';
import { use } from 'echarts/core';
import type { TrendChartData } from '../../services/energy/echarts.service';
import { themeValue } from './chart-theme';
import { ChartComponent, type ChartOption } from './chart.component';

use([BarChart, TooltipComponent]);

function bars({ xData, seriesDate }: TrendChartData): ChartOption {
  return {
    grid: { top: 24, right: 4, bottom: 0, left: 0 },
    // A bar is too thin to be hit: the finger picks the one that it is nearest to.
    tooltip: { trigger: 'axis', showContent: false, axisPointer: { type: 'none' } },
    xAxis: { type: 'category', data: xData, axisLabel: { interval: xData.length > 7 ? 3 : 0 } },
    yAxis: { type: 'value', splitNumber: 3, axisLabel: { hideOverlap: true } },
    series: {
      type: 'bar',
      silent: true,
      data: seriesDate,
      barMaxWidth: xData.length > 7 ? 8 : 16,
      itemStyle: { color: themeValue('--dial-tick'), borderRadius: 8 },
      emphasis: {
        itemStyle: { color: themeValue('--accent') },
        label: {
          show: true,
          position: 'top',
          color: themeValue('--text-main'),
          fontFamily: themeValue('--font-figures'),
          fontSize: 18,
        },
      },
    },
  };
}

/** What sockets have used, as grey bars. The one under the finger turns teal and carries its value. */
@Component({
  selector: 'app-trend-chart',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChartComponent],
  template: `<app-chart [label]="label()" [option]="option()" />`,
  styles: `
    :host {
      display: block;
      height: 220px;
    }
    app-chart {
      height: 100%;
    }
  `,
})
export class TrendChartComponent {
  readonly data = input.required<TrendChartData | undefined>();
  readonly label = input.required<string>();

  protected readonly option = computed(() => {
    const data = this.data();
    return data && bars(data);
  });
}
