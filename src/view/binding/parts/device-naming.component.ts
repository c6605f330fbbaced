import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, model } from '@angular/core';
import { Loader } from '../../../core/overlays/loader';
import { Overlays } from '../../../core/overlays/overlays';
import { RoomChoice } from '../../../services/binding/room-choice';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { DevicePictureComponent } from '../../../ui/picture/device-picture.component';
import { PictureComponent } from '../../../ui/picture/picture.component';
import { CreateRoomModal, type RoomName } from '../../modal/create-room/create-room.modal';

/** The last step of adding a device: its name, and its room among those of the page's `RoomChoice`. */
@Component({
  selector: 'app-device-naming',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DevicePictureComponent, FormFieldComponent, NgTemplateOutlet, PictureComponent],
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

  protected readonly rooms = inject(RoomChoice);
  private readonly overlays = inject(Overlays);
  private readonly destroyRef = inject(DestroyRef);
  private readonly loader = new Loader();

  protected async createNewRoom(): Promise<void> {
    if (this.overlays.isOpen('dialog')) return;
    const inputs = { groupList: this.rooms.roomList() };
    const answer = await this.overlays.show<RoomName>(CreateRoomModal, { look: 'dialog', inputs }).answer;
    if (!answer?.roomName || this.destroyRef.destroyed) return;
    this.loader.show();
    await this.rooms.create(answer.roomName);
    this.loader.hide();
  }
}
