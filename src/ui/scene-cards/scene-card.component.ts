import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PictureComponent } from '../../core/picture/picture.component';
import './pictures';

/**
 * The frame of a device in a scene: its name above, its room and the bin below, its target between the tags.
 * Cards stand in an element of the class `two-up`.
 */
@Component({
  selector: 'app-scene-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, TranslatePipe],
  template: `
    <h3 class="two-lines">{{ name() }}</h3>
    <div class="target"><ng-content /></div>
    <footer>
      <span>{{ room() }}</span>
      <button
        type="button"
        class="icon-button"
        [attr.aria-label]="'NAMES.TAKE_OUT' | translate: { name: name() ?? '' }"
        (click)="remove.emit()"
      >
        <app-picture name="trash" />
      </button>
    </footer>
  `,
  styleUrl: './scene-card.component.scss',
  host: {
    class: 'card',
    role: 'group',
    '[attr.aria-label]': 'name()',
    '[class.faded]': 'isFaded()',
    '[class.plain]': 'isPlain()',
  },
})
export class SceneCardComponent {
  readonly name = input<string>();
  readonly room = input<string>();
  readonly isFaded = input(false);
  /** For a device without a target of its own: the room stands right under the name. */
  readonly isPlain = input(false, { transform: booleanAttribute });
  readonly remove = output<void>();
}
