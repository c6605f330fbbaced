/*
 * Draws one record as a card: a heading, an optional badge and a line for each particular, with a
 * tap reported through `open`. The caller supplies the heading and values as finished text, while
 * the badge text and line labels are keys that the template translates. The stylesheet is the
 * order card's, with a few rules added for the heading.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Particular } from '../../../ui/particulars/particulars.component';

export interface Badge {
  /** The key of its text. */
  text: string;
  /**
   * Used directly as a CSS class on the badge.
   */
  look: 'accept' | 'dispatch' | 'service';
}

/** One record of a list, a fact to a line. The whole card opens it; a button between its tags does not. */
@Component({
  selector: 'app-summary-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslatePipe],
  template: `
    <button type="button" class="opener" (click)="open.emit()">
      <span class="head customer">
        <b>{{ heading() }}</b>
        @if (badge(); as badge) {
          <span [class]="badge.look">{{ badge.text | translate }}</span>
        }
      </span>
      @for (line of lines(); track line.label) {
        <span>{{ line.label | translate }}：{{ line.value }}</span>
      }
    </button>
    <footer>
      @if (notice()) {
        <p>{{ notice() }}</p>
      }
      <ng-content />
    </footer>
  `,
  styleUrl: './order-card.component.scss',
  styles: `
    .head.customer b {
      flex: 0 1 auto;
    }
    .head span {
      font-weight: var(--weight-strong);
    }
  `,
  host: { class: 'card', role: 'article' },
})
export class SummaryCardComponent {
  readonly heading = input.required<string>();
  readonly badge = input<Badge>();
  /**
   * Lines are tracked by label, so a label should occur once in a list.
   */
  readonly lines = input.required<readonly Particular[]>();
  readonly notice = input('');
  readonly open = output<void>();
}
