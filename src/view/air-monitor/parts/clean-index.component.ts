import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { RATINGS, type Rating } from '../../../services/air-monitor/clean-index';
import { ringTicks } from '../../../ui/ticks';

const TICKS = ringTicks(51, 108, 134);

/** Only good air has the cooling light. */
const LIGHTS = { 优: 'cooling', 良: 'heating', 差: 'fault' } as const;
export const lightOf = (rating: Rating | undefined) => (rating ? LIGHTS[rating] : 'off');

/** The dial without a handle: ticks lit up to the clean index, and its rating in the gap behind a few words. */
@Component({
  selector: 'app-clean-index',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="-152 -152 304 304" aria-hidden="true">
      <path [attr.d]="allTicks" />
      <path class="reached" [attr.d]="reached()" />
    </svg>
    <p class="disc">
      <span class="figure" [class.long]="shown().length > 3">{{ shown() }}</span>
    </p>
    <p class="foot">
      {{ words() }}
      @if (rating(); as rating) {
        <b>{{ rating }}</b>
      }
    </p>
  `,
  styleUrl: './clean-index.component.scss',
  host: { '[style.--level]': 'color()' },
})
export class CleanIndexComponent {
  readonly value = input.required<number>();
  /** The value as it is written. */
  readonly shown = input.required<string>();
  readonly rating = input.required<Rating | undefined>();
  readonly words = input.required<string>();

  protected readonly allTicks = TICKS.join('');
  protected readonly reached = computed(() =>
    TICKS.slice(0, Math.round((this.value() / 100) * TICKS.length)).join(''),
  );
  protected readonly color = computed(() => RATINGS[this.rating() ?? '差'].color);
}
