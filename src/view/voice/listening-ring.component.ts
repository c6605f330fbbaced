/*
 * Draws a faint ring of ticks and over it the same ticks in colour, swelling and shrinking by CSS
 * alone. A tick's path counts as 1 long, so a dash offset of 1 minus the reach shows just that
 * share: a reach of 0.2 gives 0.8 and leaves a fifth visible. The reach runs from 0.2 at the first
 * tick to 1 in the middle and back. Delays are negative, so tick 10 starts 1000 ms into its
 * movement instead of waiting.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ringTicks } from '../../ui/ticks';

/**
 * Worked out once for the module and used by both the track and the moving ticks, which therefore
 * lie exactly on each other.
 */
const TICKS = ringTicks(62, 92, 144);

/** The ring of ticks that swells from the inside while the microphone listens. It does not measure the voice. */
@Component({
  selector: 'app-listening-ring',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="-152 -152 304 304">
      <radialGradient id="listening" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="146">
        <stop offset="0.6" stop-color="var(--accent-deep)" />
        <stop offset="1" stop-color="var(--accent)" />
      </radialGradient>
      <path class="track" [attr.d]="track" />
      @for (tick of ticks; track $index) {
        <path
          class="swell"
          pathLength="1"
          stroke="url(#listening)"
          [attr.d]="tick.path"
          [style.--reach]="tick.reach"
          [style.animation-delay.ms]="tick.delay"
        />
      }
    </svg>
  `,
  host: { 'aria-hidden': 'true' },
  styles: `
    svg {
      display: block;
      stroke-linecap: round;
      stroke-width: 2.5;
    }
    .track {
      stroke: color-mix(in srgb, var(--accent) 22%, transparent);
    }
    .swell {
      stroke-dasharray: 1 2;
      stroke-dashoffset: calc(1 - var(--reach));
      animation: swell 550ms ease-in-out infinite alternate;
    }
    @keyframes swell {
      to {
        stroke-dashoffset: calc(1 - var(--reach) * 0.4);
      }
    }
    @media (prefers-reduced-motion: reduce) {
      .swell {
        animation: none;
      }
    }
  `,
})
export class ListeningRingComponent {
  /**
   * One path for the whole faint ring, as its ticks never move singly.
   */
  protected readonly track = TICKS.join('');
  /** Longest at the top, where no thumb is, and with waves that run round. */
  protected readonly ticks = TICKS.map((path, tick) => ({
    path,
    reach: 0.2 + 0.8 * Math.sin((Math.PI * tick) / (TICKS.length - 1)),
    delay: -100 * tick,
  }));
}
