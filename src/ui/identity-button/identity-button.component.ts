/*
 * Registers two marks as pictures when the module loads, then shows one of them in a round patch
 * above the projected words. The component has no output of its own: a click on the inner button
 * bubbles to the host element, where a parent can listen for it.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import apple from '@mdi/svg/svg/apple.svg' with { loader: 'text' };
import wechat from '@mdi/svg/svg/wechat.svg' with { loader: 'text' };
import { PictureComponent } from '../../core/picture/picture.component';
import { addPictures } from '../../core/picture/pictures';

addPictures({ icon_apple: apple, icon_wechat: wechat });

/** A way in without a password: the mark of who knows the user, and the words between its tags. */
@Component({
  selector: 'app-identity-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `
    <button type="button">
      <span><app-picture [name]="picture()" /></span>
      <ng-content />
    </button>
  `,
  styles: `
    :host {
      display: inline-block;
    }
    button {
      color: var(--text-quiet);
      font: var(--type-note);
    }
    span {
      display: grid;
      place-items: center;
      width: 52px;
      height: 52px;
      margin: 0 auto 6px;
      border-radius: var(--radius-round);
      background: var(--surface-card);
      box-shadow: var(--shadow-card);
      color: var(--text-main);
    }
  `,
})
export class IdentityButtonComponent {
  /**
   * The union repeats the names registered above, so a new mark needs an entry in both places.
   */
  readonly picture = input.required<'icon_apple' | 'icon_wechat'>();
}
