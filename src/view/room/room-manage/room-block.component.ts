/*
 * Draws one block of device cards from the lists it is given and tells its owner what the user
 * does to a card. It keeps no state: pieces and rows follow from `lists`, while presses, releases
 * and removals go out as outputs. Moving or deleting a device is left to the owner, and the result
 * comes back as new `lists`.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { RoomLists } from '../../../core/records/room';
import { type RoomDevice, devicesOf } from '../../../services/rooms/room-devices';
import { LongPressDirective, type PressPoint } from '../../../ui/long-press/long-press.directive';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { DevicePictureComponent } from '../../../ui/picture/device-picture.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { managementPicture } from '../room-pictures';

/** A room with its devices as small cards to be held, or the devices without one. Its menu stands between its tags. */
@Component({
  selector: 'app-room-block',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DevicePictureComponent, LongPressDirective, NothingComponent, PictureComponent, TranslatePipe],
  template: `
    <header>
      <h2>{{ heading() }}</h2>
      <ng-content />
    </header>
    <ul class="two-up" [style.--rows]="rows()">
      @for (piece of pieces(); track piece.device.key) {
        <li>
          <div
            #card
            class="card piece"
            (appLongPress)="pressed.emit(card)"
            [pressMove]="moved()"
            (pressEnd)="letGo.emit($event === 'released' ? piece.device : undefined)"
          >
            <app-device-picture [name]="piece.picture" />
            <span class="two-lines">{{ piece.device.name || '--' }}</span>
            @if (showTrash()) {
              <button
                type="button"
                class="remove"
                [attr.aria-label]="'NAMES.TAKE_OUT' | translate: { name: piece.device.name ?? '' }"
                (click)="removed.emit(piece.device)"
              >
                <app-picture name="icon_minus" />
              </button>
            }
          </div>
        </li>
      }
    </ul>
    @if (!pieces().length) {
      <app-nothing picture="nothing-devices" [text]="'DEVICE.NO_AIR' | translate" />
    }
  `,
  styleUrl: './room-block.component.scss',
  host: { role: 'group', '[attr.aria-label]': 'heading()' },
})
export class RoomBlockComponent {
  readonly heading = input.required<string>();
  /**
   * An input tells a change by identity, so a room whose devices have changed has to arrive as a
   * new object to be drawn again.
   */
  readonly lists = input.required<RoomLists>();
  readonly showTrash = input(false);
  /**
   * Handed straight to the long-press directive as a function, so a moving finger calls the owner
   * without passing through an output.
   */
  readonly moved = input<(point: PressPoint) => void>();

  /**
   * Carries the card's own element, because the owner's drag works on the element and not on the
   * device.
   */
  readonly pressed = output<HTMLElement>();
  /** Without a device when the touch was cancelled. */
  readonly letGo = output<RoomDevice | undefined>();
  readonly removed = output<RoomDevice>();

  /**
   * The picture is looked up here together with its device, so it is worked out again when the
   * lists change and not at each drawing.
   */
  protected readonly pieces = computed(() =>
    devicesOf(this.lists()).map((device) => ({
      device,
      picture: managementPicture(device),
    })),
  );
  /**
   * Two cards share a row and an odd last card takes one of its own: 5 pieces give 3 rows, none
   * give 0.
   */
  protected readonly rows = computed(() => Math.ceil(this.pieces().length / 2));
}
