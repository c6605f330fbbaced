import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  afterRenderEffect,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import type { EChartsOption } from 'echarts/types/dist/option';
import { GridComponent } from 'echarts/components';
import { type ECharts, init, use } from 'echarts/core';
import { SVGRenderer } from 'echarts/renderers';
import { chartTheme } from './chart-theme';

use([GridComponent, SVGRenderer]);

export type ChartOption = EChartsOption;

/**
 * Draws a chart in the theme's colours and fonts as soon as it has a size, and anew for each new `option`. It is as
 * wide as its place and 220 px high unless its `height` is styled. Only the axes come with it: the file that describes
 * a chart registers the series and components that it draws.
 *
 *     use([BarChart, TooltipComponent]); // from 'echarts/core', 'echarts/charts' and 'echarts/components'
 *
 *     <app-chart label="每小时耗电" [option]="bars()" />
 *
 * The library is large: a page that can do without a chart puts its chart's component into `@defer`.
 */
@Component({
  selector: 'app-chart',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
  styles: `
    :host {
      display: block;
      min-width: 0;
      height: 220px;
      contain: size;
    }
  `,
  host: { role: 'img', '[attr.aria-label]': 'label()' },
})
export class ChartComponent {
  /** Without one the place stays empty. */
  readonly option = input.required<ChartOption | undefined>();
  /** What screen readers say in place of the drawing. */
  readonly label = input.required<string>();
  /** After each drawing, with the library's own chart for what a description cannot say. */
  readonly drawn = output<ECharts>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly chart = signal<ECharts | undefined>(undefined);

  constructor() {
    let sizes: ResizeObserver | undefined;
    afterNextRender(() => {
      sizes = new ResizeObserver(() => this.fit());
      sizes.observe(this.element);
    });
    afterRenderEffect(() => {
      const [chart, option] = [this.chart(), this.option()];
      if (chart) untracked(() => this.draw(chart, option));
    });
    inject(DestroyRef).onDestroy(() => {
      sizes?.disconnect();
      this.chart()?.dispose();
    });
  }

  /** A page that is covered, or not shown yet, has no size. */
  private fit(): void {
    const { clientWidth: width, clientHeight: height } = this.element;
    if (!width || !height) return;
    const chart = this.chart();
    if (!chart) this.chart.set(init(this.element, chartTheme(), { renderer: 'svg', width, height }));
    else if (width !== chart.getWidth() || height !== chart.getHeight()) chart.resize({ width, height });
  }

  private draw(chart: ECharts, option: ChartOption | undefined): void {
    // What the finger had picked belongs to the drawing before.
    chart.dispatchAction({ type: 'hideTip' });
    // The library would take the same place for picked still, and show nothing for the next tap on it.
    chart.dispatchAction({ type: 'updateAxisPointer', currTrigger: 'leave' });
    chart.clear();
    if (!option) return;
    chart.setOption({ animation: false, ...option });
    this.drawn.emit(chart);
  }
}
