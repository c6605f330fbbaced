/*
 * Draws a number inside a ring of ticks that is open at the bottom, where a leaf sits. The ring is
 * the same for every index. Its path counts as 481 long whatever its real size, and a tick with
 * its gap takes 2.5 + 7.9 = 10.4, so 46 full steps reach 478.4 and a 47th tick closes the ring at
 * 480.9.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import leaf from '@mdi/svg/svg/leaf.svg' with { loader: 'text' };
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';

addPictures({ energy_leaf: leaf });

/** An index in the open ring, with a leaf in its gap. */
@Component({
  selector: 'app-index-ring',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `
    <svg viewBox="0 0 132 132" aria-hidden="true">
      <path d="M24.3 107.7a59 59 0 1 1 83.4 0" pathLength="481" />
    </svg>
    <span class="figure">{{ index() }}</span>
    <app-picture name="energy_leaf" />
  `,
  styles: `
    :host {
      --size: min(200px, 25dvh);

      display: grid;
      place-items: center;
      width: var(--size);
      height: var(--size);
    }
    :host > * {
      grid-area: 1 / 1;
    }
    svg {
      fill: none;
      stroke: var(--accent-deep);
      stroke-dasharray: 2.5 7.9;
      stroke-width: 9;
    }
    .figure {
      font: var(--figure-dial);
      font-size: calc(0.4 * var(--size));
    }
    app-picture {
      align-self: end;
      margin-bottom: 6%;
      color: var(--text-accent);
    }
  `,
})
export class IndexRingComponent {
  /**
   * Shown as it is given, so a fraction has to be rounded by the caller.
   */
  readonly index = input.required<number>();
}
