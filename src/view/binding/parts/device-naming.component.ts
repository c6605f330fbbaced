/*
 * Edits the name through a two-way model and leaves the choice of room to the `RoomChoice` that
 * the page provides. Since both sides hold the same instance, the page can read the chosen room
 * there without an output from this component. A new room is asked for by name, then created while
 * the loader shows.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, model } from '@angular/core';
import { Loader } from '../../../core/overlays/loader';
import { RoomChoice } from '../../../services/binding/room-choice';
import { RoomService } from '../../../services/rooms/room.service';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { DevicePictureComponent } from '../../../ui/picture/device-picture.component';
import { PictureComponent } from '../../../core/picture/picture.component';

/** The last step of adding a device: its name, and its room among those of the page's `RoomChoice`. */
@Component({
  selector: 'app-device-naming',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DevicePictureComponent,
    FormFieldComponent,
    NgTemplateOutlet,
    NotLoadedComponent,
    PictureComponent,
  ],
  templateUrl: './device-naming.component.html',
  styleUrls: ['./chips.scss', './device-naming.component.scss'],
})
export class DeviceNamingComponent {
  readonly name = model.required<string>();
  /** A name of `device-pictures.ts`. */
  readonly picture = input<string>();
  /** Says which device it is. */
  readonly label = input.required<string>();
  readonly maxLength = input.required<number>();
  /** Where "new" stands among the rooms. */
  readonly newRoom = input<'first' | 'last'>('first');

  /**
   * Comes from the surrounding page's providers, so a page that uses this component has to provide
   * `RoomChoice`.
   */
  protected readonly rooms = inject(RoomChoice);
  private readonly roomService = inject(RoomService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly loader = new Loader();

  protected async createNewRoom(): Promise<void> {
    // Rooms that are not loaded yet count as an empty list.
    const roomName = await this.roomService.askRoomName(this.rooms.roomList() ?? []);
    // Stops when no name was given, or when the component was destroyed while the question stood
    // open; otherwise the loader would appear over another page.
    if (!roomName || this.destroyRef.destroyed) return;
    this.loader.show();
    await this.rooms.create(roomName);
    this.loader.hide();
  }
}
