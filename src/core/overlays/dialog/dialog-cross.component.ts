/*
 * Draws a button pinned to the top right corner of the nearest positioned ancestor and reports a
 * click through an output. It closes nothing itself, so the component that holds it has to listen.
 */
import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PictureComponent } from '../../picture/picture.component';

/** The cross in the corner of a dialog. */
@Component({
  selector: 'app-dialog-cross',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="icon-button"
      [attr.aria-label]="'NAMES.CLOSE' | translate"
      (click)="closed.emit()"
    >
      <app-picture name="icon_close" />
    </button>
  `,
  styles: `
    :host {
      position: absolute;
      top: 6px;
      right: 6px;
      color: var(--text-quiet);
    }
  `,
})
export class DialogCrossComponent {
  /**
   * Emits without a value: an answer such as `cross` is for the listener to add.
   */
  readonly closed = output<void>();
}
