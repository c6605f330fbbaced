/*
 * Takes the new password twice and sends it with the phone number and code from the page before.
 * complete checks the two entries here, in order, and only then calls reset through the busy
 * guard. A '200' leads back to the root of the page stack; any other outcome leaves the user here
 * with both entries kept.
 */
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { Busy } from '../../core/busy';
import { Logger } from '../../platform/logger';
import { CommonService } from '../../services/common.service';
import { HttpService } from '../../services/requests/http.service';
import { UrlService } from '../../services/requests/url.service';
import { isPassword } from '../../services/session/rules';
import { FormFieldComponent } from '../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { WelcomeComponent } from '../../ui/welcome/welcome.component';

/** The second step: a new password for the phone number that the code belongs to. */
@Component({
  selector: 'page-reset-pwd',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldComponent, PageHeaderComponent, TranslatePipe, WelcomeComponent],
  templateUrl: './reset-pwd.page.html',
  styles: `
    /* The example holds the whole rule for a password. */
    :host ::ng-deep ::placeholder {
      font-size: 14px;
    }
    .button {
      margin-top: var(--space-parts);
    }
  `,
  host: { class: 'cooling' },
})
export class ResetPwdPage extends BaseComponent {
  /** The phone number and its code, which the service checks once more. */
  readonly record = input.required<{ userId: string; verifyCode: string }>();
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);

  protected readonly pwd = signal('');
  protected readonly againPwd = signal('');
  /**
   * Each field has its own message, so a fault is shown at the entry that caused it.
   */
  protected readonly wrongPwd = signal('');
  protected readonly wrongAgainPwd = signal('');
  protected readonly saving = new Busy();

  /**
   * Only a hint: five characters bring the toast, six do not. Whether the password is accepted is
   * decided by isPassword in complete.
   */
  protected checkLength(password: string): void {
    if (password.length < 6) this.commonService.showToast(this.text('FORGET_PWD.MIN_LENGTH'));
  }

  protected async complete(): Promise<void> {
    // The rule comes before the comparison, so two equal but unfit passwords are reported as
    // unfit, and a mismatch is reported only for a fit one.
    if (!isPassword(this.pwd())) return this.wrongPwd.set(this.text('LOGIN.PWD_MIN'));
    if (this.againPwd() !== this.pwd()) return this.wrongAgainPwd.set(this.text('REGISTER.PWD_COMPARE'));
    await this.saving.run(() => this.reset());
  }

  private async reset(): Promise<void> {
    // The same phone number and code that the page before had checked; userId goes out as phoneNo.
    const { userId, verifyCode } = this.record();
    const reply = await this.whileLoading(
      this.httpService.httpPost(this.urlService.getUrl('RESET_PWD'), {
        phoneNo: userId,
        password: this.pwd(),
        verifyCode,
      }),
    );
    if (reply?.code === '200') {
      this.commonService.showToast(this.text('FORGET_PWD.SUCCESS'));
      // The log tells of the success without the number or the password.
      this.logger.info('The password was reset.');
      // The password is changed by now, so the toast and the log entry come in either case, but
      // the stack is cleared only if the user is still on this page.
      if (this.isOnTop) void this.pages.popToRoot();
    } else this.commonService.showToast(reply?.message);
  }
}
