import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { BarChart } from 'echarts/charts';
import { TooltipComponent } from 'echarts/components';
import { use } from 'echarts/core';
import type { TrendChartData } from '../../services/energy/echarts.service';
import { themeValue } from './chart-theme';
import { ChartComponent, type ChartOption } from './chart.component';

use([BarChart, TooltipComponent]);

function bars({ xData, seriesDate }: TrendChartData): ChartOption {
  const isCrowded = xData.length > 7;
  const bar = { type: 'bar', silent: true, barMaxWidth: isCrowded ? 8 : 16 } as const;
  const label = {
    show: true,
    position: 'top',
    color: themeValue('--text-main'),
    fontFamily: themeValue('--font-figures'),
    fontSize: 18,
  } as const;
  // Among many bars a value stands over the highest of them, or it would lie on its neighbours.
  const highest = Math.max(...seriesDate.map(Number));
  const values = {
    ...bar,
    data: seriesDate.map((value) => (value === null ? null : highest)),
    barGap: '-100%',
    itemStyle: { color: 'transparent' },
    emphasis: {
      label: { ...label, formatter: ({ dataIndex }: { dataIndex: number }) => `${seriesDate[dataIndex]}` },
    },
  };
  return {
    grid: { top: 24, right: 4, bottom: 0, left: 0 },
    // A bar is too thin to be hit: the finger picks the one that it is nearest to.
    tooltip: { trigger: 'axis', showContent: false, axisPointer: { type: 'none' } },
    xAxis: { type: 'category', data: xData, axisLabel: { interval: isCrowded ? 3 : 0 } },
    yAxis: { type: 'value', splitNumber: 3, axisLabel: { hideOverlap: true } },
    series: [
      {
        ...bar,
        data: seriesDate,
        itemStyle: { color: themeValue('--dial-tick'), borderRadius: 8 },
        emphasis: { itemStyle: { color: themeValue('--accent') }, label: isCrowded ? undefined : label },
      },
      ...(isCrowded ? [values] : []),
    ],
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
