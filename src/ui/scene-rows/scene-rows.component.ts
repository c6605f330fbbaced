import { ChangeDetectionStrategy, Component, input, model, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FormFieldComponent } from '../form-field/form-field.component';
import { PictureComponent } from '../../core/picture/picture.component';

/** A scene's name, time and repeat days in one card. Further rows stand between its tags. */
@Component({
  selector: 'app-scene-rows',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldComponent, PictureComponent, TranslatePipe],
  templateUrl: './scene-rows.component.html',
  styleUrl: './scene-rows.component.scss',
  host: { class: 'card rows' },
})
export class SceneRowsComponent {
  readonly hasName = input(true);
  /** Shows the rows of the time and of the days. */
  readonly isTimed = input(false);
  readonly name = model('');
  /** Such as "07:30"; empty while none is chosen. */
  readonly time = input('');
  /** The days in words; empty while none were chosen. */
  readonly repeat = input('');
  readonly timeTap = output<void>();
  readonly repeatTap = output<void>();
}
