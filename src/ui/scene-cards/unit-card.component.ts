import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PictureComponent } from '../../core/picture/picture.component';
import type { UnitCardLook } from './card-looks';
import { SceneCardComponent } from './scene-card.component';

/** What an indoor unit is to do in a scene. It shows what it is given and reports taps. */
@Component({
  selector: 'app-unit-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, SceneCardComponent, TranslatePipe],
  templateUrl: './unit-card.component.html',
  styleUrl: './unit-card.component.scss',
})
export class UnitCardComponent {
  readonly look = input.required<UnitCardLook>();
  /** Makes a button of the power sign, which otherwise only tells. */
  readonly hasSwitch = input(false, { transform: booleanAttribute });
  readonly edit = output<void>();
  readonly power = output<void>();
  readonly remove = output<void>();
}
