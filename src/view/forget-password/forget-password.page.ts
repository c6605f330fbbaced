/*
 * Takes a phone number and shows it once more in a dialog before the code page opens. The page
 * itself sends no request; the code is asked for on the page that follows.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { FormFieldComponent } from '../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';

/** Lets the user confirm the phone number before a code is sent to it. */
@Component({
  selector: 'page-forget-password',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldComponent, PageHeaderComponent, TranslatePipe],
  templateUrl: './forget-password.page.html',
  styles: `
    main {
      display: grid;
      gap: var(--space-edge);
      align-content: start;
      padding: var(--space-edge);
    }
    p {
      color: var(--text-quiet);
    }
  `,
})
export class ForgetPasswordPage extends BaseComponent {
  protected readonly mobileNum = signal('');

  protected async next(): Promise<void> {
    // The message ends in the number as typed, so 13800138000 is shown as "+86   13800138000". The
    // spec checks this text, including its three spaces.
    const answer = await this.showCustomConfirm({
      mark: undefined,
      title: this.text('FORGET_PWD.SURE_PHONE'),
      message: `${this.text('FORGET_PWD.SENG_TOAST')}+86   ${this.mobileNum()}`,
      left: this.text('FORGET_PWD.BTN_CANCEL'),
      right: this.text('FORGET_PWD.BTN_SUBMIT'),
    });
    // Cancelling or closing the dialog without an answer leaves the page and its number as they
    // are.
    if (answer?.button === 'right') void this.pages.push('ForgetPwdCodePage');
  }
}
