/*
 * Edits two motion settings on local copies and hands them back as the answer of the overlay it is
 * shown in. The inputs seed the copies, taps change the copies alone, and closing decides whether
 * the caller gets them. Nothing is sent to the unit from here.
 */
import { ChangeDetectionStrategy, Component, inject, input, linkedSignal } from '@angular/core';
import { Overlay } from '../../core/overlays/overlays';
import type { MotionSettings } from '../../services/control/indoor-unit-control';
import { DialogCrossComponent } from '../../core/overlays/dialog/dialog-cross.component';
import { PictureComponent } from '../../core/picture/picture.component';

/** How a unit uses its motion sensor. The texts of this dialog are Chinese in every language. */
@Component({
  selector: 'page-control-people-feel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogCrossComponent, PictureComponent],
  templateUrl: './control-people-feel.page.html',
  styleUrls: ['../../core/overlays/dialog/dialog-box.scss', './unit-dialog.scss', './tiles.scss'],
})
export class ControlPeopleFeelPage {
  readonly iu37Bit78 = input<string>();
  readonly iu37Bit1Rg = input<number>();
  /**
   * A linkedSignal can be written like a signal but starts from the input, and takes its value
   * again should the input change.
   */
  protected readonly direction = linkedSignal(() => this.iu37Bit78());
  protected readonly savesEnergy = linkedSignal(() => this.iu37Bit1Rg());
  private readonly overlay = inject<Overlay<MotionSettings>>(Overlay);

  /** "01" blows air to people, "10" away from them. A second tap takes it back. */
  protected settingMode(direction: '01' | '10'): void {
    // With "01" chosen, a tap on "01" gives "00", while a tap on "10" goes straight to "10".
    this.direction.update((chosen) => (chosen === direction ? '00' : direction));
  }

  protected settingNoPeople(): void {
    this.savesEnergy.update((chosen) => (chosen === 1 ? 0 : 1));
  }

  protected done(): void {
    // Values that were not touched go back as they came, undefined included.
    void this.overlay.close({ iu37Bit78: this.direction(), iu37Bit1Rg: this.savesEnergy() });
  }

  protected cancel(): void {
    // Closing without a value leaves the caller's answer empty, so it sets nothing.
    void this.overlay.close();
  }
}
