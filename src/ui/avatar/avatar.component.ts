/*
 * Shows an image from an address and falls back to a registered icon. The address passes from the
 * input into a linked signal, which the template reads and which a failed load clears.
 */
import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';
import accountOutline from '@mdi/svg/svg/account-outline.svg' with { loader: 'text' };
import { PictureComponent } from '../../core/picture/picture.component';
import { addPictures } from '../../core/picture/pictures';

addPictures({ icon_portrait: accountOutline });

/** A person's picture in a disc of `--size`; the plain portrait where there is none, or none that can be shown. */
@Component({
  selector: 'app-avatar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `
    @if (shown(); as address) {
      <img alt="" [src]="address" (error)="shown.set(null)" />
    } @else {
      <app-picture name="icon_portrait" />
    }
  `,
  styles: `
    :host {
      display: grid;
      flex: none;
      place-items: center;
      overflow: hidden;
      width: var(--size, 48px);
      height: var(--size, 48px);
      border-radius: var(--radius-round);
      background: var(--disc, var(--surface-accent));
      color: var(--text-accent);
    }
    img {
      width: inherit;
      height: inherit;
      object-fit: cover;
    }
    app-picture {
      width: 54%;
      height: 54%;
    }
  `,
})
export class AvatarComponent {
  readonly picture = input<string | null>();
  /**
   * Writable, unlike the input, so that a load error can set it to null and bring up the icon. A
   * different address replaces that null and is tried afresh; the same address again changes
   * nothing, and the icon stays.
   */
  protected readonly shown = linkedSignal(() => this.picture());
}
