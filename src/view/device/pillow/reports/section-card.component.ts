import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { PageStack } from '../../../../core/navigation/page-stack';
import type { Trend } from '../../../../services/pillow/sleep-figures';
import { ChartComponent, type ChartOption } from '../../../../ui/chart/chart.component';
import { NothingComponent } from '../../../../ui/nothing/nothing.component';
import { PictureComponent } from '../../../../core/picture/picture.component';
import { FigurePipe } from './figure.pipe';
import './pictures';

export interface Figure {
  name?: string;
  value: number | string | undefined;
  unit?: string;
}

export interface Section {
  heading: string;
  /** The explanation that its hint opens. */
  type: number;
  /** The figure that the heading names. */
  lead?: Figure;
  figures?: Figure[];
  /** Without a rating there is no arrow either. */
  verdict?: { picture: string; rating?: string; trend?: Trend };
  /** Its place for a chart. Without an option it says that there are no data. */
  chart?: { height: number; option: ChartOption | undefined };
  legend?: readonly { name: string; color: string }[];
  /** The legend stands in place of the heading, not under the chart. */
  isLegendFirst?: boolean;
}

/** One card of a sleep report: its hint, its figures and its chart. What stands between its tags follows them. */
@Component({
  selector: 'app-section-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChartComponent, FigurePipe, NgTemplateOutlet, NothingComponent, PictureComponent],
  templateUrl: './section-card.component.html',
  styleUrl: './section-card.component.scss',
  host: { class: 'card', role: 'group', '[attr.aria-label]': 'section().heading' },
})
export class SectionCardComponent {
  readonly section = input.required<Section>();
  private readonly pages = inject(PageStack);

  protected toMore(type: number): void {
    void this.pages.push('KnowMorePage', { type });
  }
}
