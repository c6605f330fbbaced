/*
 * Shows one unit of a sleep scene as a card with two curve buttons, a help button and a way to
 * remove it. The card keeps no state of its own: the look and the chosen curve come in from the
 * parent, and taps only go out as events. A tapped curve therefore shows as pressed only after the
 * parent has handed back a new curveMode.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { sameId } from '../../../core/ids';
import { PictureComponent } from '../../../core/picture/picture.component';
import type { UnitCardLook } from '../../../ui/scene-cards/card-looks';
import { SceneCardComponent } from '../../../ui/scene-cards/scene-card.component';
import '../pictures';

/** Whether a unit cools or warms by a degree as sleep deepens. */
@Component({
  selector: 'app-sleeping-unit-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, SceneCardComponent],
  template: `
    <app-scene-card
      [name]="look().name"
      [room]="look().room"
      [isFaded]="!look().isOn"
      (remove)="remove.emit()"
    >
      <div class="curves">
        @for (curve of curves; track curve.mode) {
          @let isChosen = same(curve.mode, curveMode());
          <button
            type="button"
            class="on-off"
            [attr.aria-label]="curve.name"
            [attr.aria-pressed]="isChosen"
            (click)="choose.emit(curve.mode)"
          >
            <app-picture [name]="(isChosen ? 'icon_dakai_' : 'icon_guanbi_') + curve.picture" />
          </button>
        }
      </div>
      <button type="button" class="help" (click)="help.emit()"><app-picture name="icon_yiwen" />帮助</button>
    </app-scene-card>
  `,
  styleUrl: './sleeping-unit-card.component.scss',
})
export class SleepingUnitCardComponent {
  readonly look = input.required<UnitCardLook>();
  readonly curveMode = input<number>();
  readonly choose = output<number>();
  readonly help = output<void>();
  readonly remove = output<void>();

  /**
   * A template reaches only members of its class, so the imported function is held as a field.
   */
  protected readonly same = sameId;
  /**
   * The mode is what choose emits and what curveMode is compared with. The picture is only the
   * ending of a name: with mode 1 chosen, the first button draws icon_dakai_jiangwen and the
   * second icon_guanbi_shengwen.
   */
  protected readonly curves = [
    { mode: 1, name: '降温 1℃', picture: 'jiangwen' },
    { mode: 2, name: '升温 1℃', picture: 'shengwen' },
  ];
}
