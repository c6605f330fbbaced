/*
 * Shows a value by sliding a full-width bar in from the left, and reports the same value to
 * assistive technology.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** How far something has come, from 0 to 100. */
@Component({
  selector: 'app-progress-bar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'progressbar', 'aria-label': '进度', '[attr.aria-valuenow]': 'value()' },
  template: `<div [style.translate.%]="value() - 100"></div>`,
  styles: `
    :host {
      display: block;
      overflow: hidden;
      width: min(232px, 100%);
      border-radius: var(--radius-round);
      background: var(--dial-tick);
    }
    div {
      height: 6px;
      border-radius: inherit;
      background: var(--accent-deep);
      transition: translate var(--time-change) linear;
    }
  `,
})
export class ProgressBarComponent {
  /**
   * At 30 the bar is shifted by 30 - 100 = -70 per cent, which leaves 30 per cent in sight; 100
   * shifts it by nothing.
   */
  readonly value = input.required<number>();
}
