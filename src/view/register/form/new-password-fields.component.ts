import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import type { RegistrationForm } from './registration-form';

@Component({
  selector: 'app-new-password-fields',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldComponent, TranslatePipe],
  template: `
    <app-form-field
      kind="password"
      autocomplete="new-password"
      clearable
      [maxLength]="16"
      [label]="hint() | translate"
      [placeholder]="hint() | translate"
      [(value)]="form().pwd"
    />
    <p>{{ 'REGISTER.PROMPT' | translate }}</p>
    <app-form-field
      kind="password"
      autocomplete="new-password"
      clearable
      [maxLength]="16"
      [label]="'MODIFY_LOGIN_PASSWORD.AGAIN_PWD' | translate"
      [placeholder]="'MODIFY_LOGIN_PASSWORD.AGAIN_PWD' | translate"
      [(value)]="form().againPwd"
      [(wrong)]="form().wrongRepetition"
    />
  `,
  styles: `
    :host {
      display: contents;
    }
    p {
      margin-top: -6px;
      color: var(--text-quiet);
      font: var(--type-label);
    }
  `,
})
export class NewPasswordFieldsComponent {
  readonly form = input.required<RegistrationForm>();
  /** Stands in the empty password field, as the key of a text. */
  readonly hint = input.required<string>();
}
