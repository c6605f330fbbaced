/*
 * Shows the explanation of one reading under its title. The code in `index` picks both: the title
 * from `READINGS` and the sections from `EXPLANATIONS`, so nothing is loaded and no other state is
 * kept.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { READINGS, type ReadingCode } from '../../../services/air-monitor/readings';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { EXPLANATIONS } from './explanations';

/** What a reading is, where it comes from and what it does to people. */
@Component({
  selector: 'page-qp-control-detail-text',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="pageName() | translate" />
    <main tabindex="0">
      <article class="card panel" lang="zh-CN">
        @for (section of sections(); track $index) {
          @if (section.heading) {
            <h2>{{ section.heading }}</h2>
          }
          <p>{{ section.text }}</p>
        }
      </article>
    </main>
  `,
  styleUrl: '../parts/panels.scss',
  styles: `
    article.panel {
      margin-block: var(--space-lines) var(--space-groups);
    }
    p {
      line-height: 1.65;
    }
    h2 + p {
      margin-top: var(--space-mark);
    }
    p + h2 {
      margin-top: var(--space-groups);
    }
  `,
})
export class QpControlDetailTextPage extends BaseComponent {
  /**
   * Has to be a code that both tables know, as neither lookup has a fallback.
   */
  readonly index = input.required<ReadingCode>();

  /**
   * A key that the template translates, unlike the sections, which stay Chinese and are therefore
   * marked with their own `lang` for screen readers.
   */
  protected readonly pageName = computed(() => READINGS[this.index()].title);
  protected readonly sections = computed(() => EXPLANATIONS[this.index()]);
}
