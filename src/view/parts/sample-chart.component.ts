import { ChangeDetectionStrategy, Component } from '@angular/core';
import { LineChart } from 'echarts/charts';
import { TooltipComponent } from 'echarts/components';
import { use } from 'echarts/core';
import { ChartComponent, type ChartOption } from '../../ui/chart/chart.component';

use([LineChart, TooltipComponent]);

@Component({
  selector: 'app-sample-chart',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChartComponent],
  template: `<app-chart label="一周的耗电量" [option]="week" />`,
})
export class SampleChartComponent {
  protected readonly week: ChartOption = {
    grid: { top: 16, right: 8, bottom: 24, left: 28 },
    tooltip: { trigger: 'axis', formatter: '{c}' },
    xAxis: { type: 'category', data: [...'一二三四五六日'] },
    yAxis: { type: 'value' },
    series: [{ type: 'line', showSymbol: false, data: [9, 12, 11, 15, 10, 13, 14] }],
  };
}
