/*
 * Draws a column of device cards and leaves it to the browser to skip the column's rendering while
 * it is out of sight. Each card sits in its own signal, so a change reaches one card without a new
 * list.
 */
import { ChangeDetectionStrategy, Component, type Signal, input } from '@angular/core';
import type { DeviceCard } from '../../../services/home/device-card';
import { DeviceCardComponent } from '../../../ui/device-card/device-card.component';

/** A few cards that follow one another. While none of them changes and none is in sight, they cost nothing. */
@Component({
  selector: 'app-card-group',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DeviceCardComponent],
  template: `
    @for (card of cards(); track card) {
      <app-device-card [card]="card()" [isFirstSlide]="isFirstSlide()" />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-lines);
      /* What is skipped is also cut at its edges: the lowest card keeps its shadow. */
      margin-bottom: -8px;
      padding: 0 var(--space-edge) 16px;
      content-visibility: auto;
      contain-intrinsic-size: auto 928px;
    }
  `,
})
export class CardGroupComponent {
  /**
   * The template tracks the signals themselves: a new value updates the card in place, while
   * another signal in the list builds a new card.
   */
  readonly cards = input.required<readonly Signal<DeviceCard>[]>();
  readonly isFirstSlide = input(true);
}
