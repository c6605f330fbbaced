/*
 * Numbers the labels from 1 and derives each mark's look from `step` alone.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The steps of a procedure, and how far it has come. */
@Component({
  selector: 'app-step-marks',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ol>
      @for (label of labels(); track $index) {
        <li [class.reached]="$index < step()" [attr.aria-current]="$index + 1 === step() ? 'step' : null">
          <b
            ><span class="figure">{{ $index + 1 }}</span></b
          >{{ label }}
        </li>
      }
    </ol>
  `,
  styleUrl: './step-marks.component.scss',
})
export class StepMarksComponent {
  /**
   * With three labels and `step` at 2, the first two are marked as reached and the second is the
   * current one. At 0 none is marked.
   */
  readonly labels = input.required<readonly string[]>();
  /** Counted from 1. */
  readonly step = input.required<number>();
}
