/*
 * Draws the bands of a reading as one straight scale with their words below, each as wide as its
 * share. Everything comes from `bar`: the pointer is left out while it has no place, and the
 * current band gives it its colour and the scale its spoken text.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { LevelBar } from '../../../services/air-monitor/level-bars';
import { darkShade } from './dark-shade';

/** The ticks laid straight, in the colours of the bands whose words stand under them. The long one is the value. */
@Component({
  selector: 'app-level-bar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="scale" role="img" [attr.aria-label]="current()?.text ?? '--'">
      <div class="ticks" [style.background]="gradient()"></div>
      @if (bar().pointer !== undefined) {
        <i
          [class.white]="hasWhitePointer()"
          [style.--at]="bar().pointer"
          [style.color]="current()?.color"
        ></i>
      }
    </div>
    <ul>
      @for (band of bar().bands; track band.text) {
        <li
          [attr.aria-current]="band.isCurrent || null"
          [style.flex-grow]="100 * (band.to - band.from)"
          [style.color]="darkShade(band.color)"
        >
          <span>{{ band.text }}</span>
        </li>
      }
    </ul>
  `,
  styleUrl: './level-bar.component.scss',
  host: { '[class.narrow]': 'bar().bands.length > 3' },
})
export class LevelBarComponent {
  readonly bar = input.required<LevelBar>();
  readonly hasWhitePointer = input(false);

  /**
   * A template reaches only members of its class, so the function is held here.
   */
  protected readonly darkShade = darkShade;
  /**
   * Undefined while no band is current; the scale is then read out as dashes.
   */
  protected readonly current = computed(() => this.bar().bands.find(({ isCurrent }) => isCurrent));
  /** Each colour is pure in the middle half of its band. */
  protected readonly gradient = computed(() => {
    // A band from 0.2 to 0.6 is pure from 30% to 50%; between two such stretches the colours
    // blend.
    const stops = this.bar().bands.map(
      ({ color, from, to }) => `${color} ${75 * from + 25 * to}% ${25 * from + 75 * to}%`,
    );
    return `linear-gradient(90deg, ${stops.join()})`;
  });
}
