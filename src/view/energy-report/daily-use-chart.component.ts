/*
 * Draws a gateway's measured and expected use, day by day, as two smooth lines. A plain function
 * builds the whole ECharts option from the gateway and the two curve names, and the component
 * computes it anew when its gateway changes. The list of curves sets the order of both the series
 * and the colour maps, which find each other by index.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LineChart } from 'echarts/charts';
import { TooltipComponent, VisualMapContinuousComponent } from 'echarts/components';
import { use } from 'echarts/core';
import type { GatewayEnergyItem } from '../../core/records/energy';
import { themeValue } from '../../ui/chart/chart-theme';
import { ChartComponent, type ChartOption } from '../../ui/chart/chart.component';

// The core of ECharts knows only the parts that are registered, so this has to run before a chart
// with such an option is made.
use([LineChart, TooltipComponent, VisualMapContinuousComponent]);

/**
 * The position is the series index: 0 for actual, 1 for rated. The same words are part of the
 * theme's colour names, such as --chart-rated-end.
 */
const CURVES = ['actual', 'rated'] as const;
type Curve = (typeof CURVES)[number];

function curves({ realValue, ratedValue }: GatewayEnergyItem, names: Record<Curve, string>): ChartOption {
  const actual = realValue ?? [];
  // The expected line ends where the measured one does: with 10 measured and 30 expected days,
  // both have 10 points. A missing list counts as empty. Where the values are equal or the
  // expected one is missing, the measured one counts as the upper.
  const values = { actual, rated: (ratedValue ?? []).slice(0, actual.length) };
  // The higher point of a day has its value above it and the lower one below, so that neither hides the other.
  const upperOn = (day: number): Curve => (values.rated[day] > actual[day] ? 'rated' : 'actual');
  // Axis labels stand at days 1, 7, 14, 21 and 28, as the index starts at 0. The tooltip box is
  // off but its trigger stays, so touching a day still emphasises its points, and their labels
  // show the values. The hidden colour maps run over dimension 0, the day, so the colour changes
  // from left to right rather than with the use. Their upper end is at least 1, or a single day
  // would leave a range from 0 to 0.
  return {
    grid: { top: 32, right: 14, bottom: 0, left: 0 },
    tooltip: { trigger: 'axis', showContent: false },
    xAxis: {
      type: 'category',
      data: actual.map((_, index) => index + 1),
      axisLabel: { margin: 14, interval: (index: number) => index === 0 || index % 7 === 6 },
      axisPointer: {
        label: {
          show: true,
          margin: 12,
          padding: [2, 8],
          color: themeValue('--text-accent'),
          fontWeight: 'bold',
          backgroundColor: themeValue('--surface-card'),
        },
      },
    },
    yAxis: { type: 'value', splitNumber: 3 },
    visualMap: CURVES.map((curve, seriesIndex) => ({
      type: 'continuous',
      show: false,
      seriesIndex,
      dimension: 0,
      min: 0,
      max: Math.max(actual.length - 1, 1),
      inRange: { color: [themeValue(`--chart-${curve}`), themeValue(`--chart-${curve}-end`)] },
    })),
    series: CURVES.map((curve) => ({
      type: 'line',
      name: names[curve],
      data: values[curve].map((value, day) => ({
        value,
        label: { position: upperOn(day) === curve ? 'top' : 'bottom' },
      })),
      silent: true,
      clip: false,
      smooth: 0.5,
      symbol: 'circle',
      symbolSize: 5,
      showAllSymbol: true,
      emphasis: {
        scale: 2.4,
        itemStyle: {
          color: themeValue(`--chart-${curve}`),
          borderColor: themeValue('--surface-card'),
          borderWidth: 2,
        },
        label: {
          show: true,
          padding: [5, 6],
          borderRadius: 6,
          color: themeValue('--text-on-dark'),
          backgroundColor: themeValue('--text-main'),
        },
      },
    })),
  };
}

/** A gateway's month, day by day: what was measured in orange, what was expected in teal. */
@Component({
  selector: 'app-daily-use-chart',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChartComponent, TranslatePipe],
  template: `
    @let title = ('ENERGY_REPORT.REMARK_6' | translate) + '（kW·h）';
    <div class="head">
      <p>{{ title }}</p>
      <ul>
        <li class="rated">{{ names.rated }}</li>
        <li class="actual">{{ names.actual }}</li>
      </ul>
    </div>
    <app-chart [label]="title" [option]="option()" />
  `,
  styles: `
    .head,
    ul,
    li {
      display: flex;
      align-items: center;
    }
    .head {
      flex-wrap: wrap;
      justify-content: space-between;
      gap: var(--space-mark) var(--space-parts);
      color: var(--text-quiet);
      font: var(--type-label);
    }
    ul {
      gap: var(--space-edge);
      font: var(--type-note);
    }
    li::before {
      width: 12px;
      height: 4px;
      margin-right: 6px;
      border-radius: var(--radius-round);
      content: '';
    }
    .rated::before {
      background: linear-gradient(90deg, var(--chart-rated), var(--chart-rated-end));
    }
    .actual::before {
      background: linear-gradient(90deg, var(--chart-actual), var(--chart-actual-end));
    }
  `,
})
export class DailyUseChartComponent {
  readonly gateway = input.required<GatewayEnergyItem>();

  private readonly translate = inject(TranslateService);
  /**
   * Read once, when the component is made: the translations must be loaded by then, or the keys
   * themselves appear, and a later change of language does not reach these names.
   */
  protected readonly names: Record<Curve, string> = {
    actual: this.translate.instant('ENERGY_REPORT.ACTUALVALUE'),
    rated: this.translate.instant('ENERGY_REPORT.THEORYVALUE'),
  };
  protected readonly option = computed(() => curves(this.gateway(), this.names));
}
