/*
 * Shows a drawing inside an open ring, with a line of text below it and whatever the caller puts
 * between the tags. Loading it registers the two drawings, so the default name is known before the
 * first one is shown.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { PictureComponent } from '../../core/picture/picture.component';
import { addPictures } from '../../core/picture/pictures';
import devices from './devices.svg' with { loader: 'text' };
import records from './records.svg' with { loader: 'text' };

addPictures({ 'nothing-devices': devices, 'nothing-records': records });

/** Says that there is nothing here. The button that changes it, where there is one, stands between its tags. */
@Component({
  selector: 'app-nothing',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `
    <div class="ring">
      <svg viewBox="0 0 132 132" aria-hidden="true">
        <path d="M24.3 107.7a59 59 0 1 1 83.4 0" />
      </svg>
      <app-picture [name]="picture()" />
    </div>
    <p>{{ text() }}</p>
    <ng-content />
  `,
  styleUrl: './nothing.component.scss',
})
export class NothingComponent {
  readonly text = input.required<string>();
  /**
   * The union comes down to plain `string`, so the compiler accepts a misspelt name. Another
   * drawing must be registered first, as `app-planned-notice` does with `nothing-yet`.
   */
  readonly picture = input<'nothing-devices' | 'nothing-records' | string>('nothing-records');
}
