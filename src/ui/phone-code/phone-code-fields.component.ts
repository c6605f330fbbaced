/*
 * Lays out the two fields for a phone number and its code, over a `PhoneCodeForm` that the page
 * owns. What is typed goes straight into the signals of that form, and a complaint set by its
 * checks comes back through the same bindings. No input is kept here.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CodeButtonComponent } from '../code-button/code-button.component';
import { FormFieldComponent } from '../form-field/form-field.component';
import type { PhoneCodeForm } from './phone-code-form';

@Component({
  selector: 'app-phone-code-fields',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CodeButtonComponent, FormFieldComponent, TranslatePipe],
  template: `
    <app-form-field
      kind="phone"
      autocomplete="tel-national"
      clearable
      [maxLength]="11"
      [label]="hint() | translate"
      [placeholder]="hint() | translate"
      [(value)]="form().mobileNum"
      [(wrong)]="form().wrongPhone"
    />
    <app-form-field
      kind="digits"
      autocomplete="one-time-code"
      [maxLength]="6"
      [label]="'REGISTER_VALIDATECODE.INPUT_CODE' | translate"
      [placeholder]="'REGISTER_VALIDATECODE.INPUT_CODE' | translate"
      [(value)]="form().verifyCode"
      [(wrong)]="form().wrongCode"
    >
      <app-code-button [countdown]="form().countdown" (ask)="askCode.emit()" />
    </app-form-field>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class PhoneCodeFieldsComponent {
  /**
   * The bindings take the signals themselves, not their values, so that the fields can write to
   * them.
   */
  readonly form = input.required<PhoneCodeForm>();
  /** Stands in the empty phone field, as the key of a text. */
  readonly hint = input('REGISTER.MOBINUM');
  /**
   * Carries no number and checks nothing: the listener reads and checks the form itself.
   */
  readonly askCode = output<void>();
}
