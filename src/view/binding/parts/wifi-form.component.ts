/*
 * Binds two form fields straight to the network access that the parent passes in. There is no
 * output and no submit: the parent reads what was typed from its own object.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { WifiAccess } from '../../../services/binding/wireless/wifi-access';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';

/** A network's name and password. What stands between its tags comes at the end of the name's field. */
@Component({
  selector: 'app-wifi-form',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldComponent],
  template: `
    <app-form-field label="Wi-Fi名称" [placeholder]="nameHint()" [(value)]="wifi().ssid">
      <ng-content />
    </app-form-field>
    <app-form-field
      label="Wi-Fi密码"
      kind="password"
      [placeholder]="passwordHint()"
      [(value)]="wifi().password"
    />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-parts);
      padding-top: var(--space-edge);
    }
  `,
})
export class WifiFormComponent {
  /**
   * Typing writes into this object, so the parent must keep hold of the same one to see the name
   * and password.
   */
  readonly wifi = input.required<WifiAccess>();
  readonly nameHint = input.required<string>();
  readonly passwordHint = input.required<string>();
}
