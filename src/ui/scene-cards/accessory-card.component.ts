import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PictureComponent } from '../../core/picture/picture.component';
import type { AccessoryCardLook } from './card-looks';
import { SceneCardComponent } from './scene-card.component';

export interface WayTap {
  /** Counted from 1. */
  way: number;
  /** Which of a curtain's buttons it was: 1 open, 0 close. */
  side?: 0 | 1;
}

/** What the one way or the several ways of an accessory are to do in a scene. It shows and reports taps. */
@Component({
  selector: 'app-accessory-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, SceneCardComponent, TranslatePipe],
  templateUrl: './accessory-card.component.html',
  styleUrl: './accessory-card.component.scss',
  host: { '[class.several]': 'look().ways.length > 1', '[class.whole-ways]': 'wholeWays()' },
})
export class AccessoryCardComponent {
  readonly look = input.required<AccessoryCardLook>();
  /** Makes buttons of the lines under the ways. */
  readonly linesOpen = input(false, { transform: booleanAttribute });
  /** Where there are several ways, a tap beside a way's buttons counts as one on its first. */
  readonly wholeWays = input(false, { transform: booleanAttribute });
  readonly wayTap = output<WayTap>();
  /** With the way, counted from 1. */
  readonly lineTap = output<number>();
  readonly remove = output<void>();
}
