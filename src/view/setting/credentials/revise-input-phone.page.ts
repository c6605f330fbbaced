import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { Credentials, mayBePassword } from '../../../services/account/credentials';
import { maskedPhone } from '../../../services/after-sales/service-order';
import { Session } from '../../../services/session/session';
import { CodeButtonComponent } from '../../../ui/code-button/code-button.component';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PhoneCodeForm } from '../../../ui/phone-code/phone-code-form';

/** Moves the account to another phone number: the password proves the account, a code the number. */
@Component({
  selector: 'page-revise-input-phone',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CodeButtonComponent, FormFieldComponent, PageHeaderComponent, TranslatePipe],
  templateUrl: './revise-input-phone.page.html',
  styleUrl: '../form.scss',
})
export class ReviseInputPhonePage extends BaseComponent {
  /** The present number. Where the profile could not be read, that of the sign-in stands in. */
  readonly phoneNo = input<string>();
  private readonly credentials = inject(Credentials);
  private readonly session = inject(Session);

  protected readonly masked = computed(() => maskedPhone(this.phoneNo() ?? this.session.user?.phoneNo));
  protected readonly password = signal('');
  protected readonly wrongPassword = signal('');
  protected readonly form = new PhoneCodeForm();
  protected readonly asking = new Busy();
  protected readonly saving = new Busy();

  protected async getCode(): Promise<void> {
    if (!this.form.checkPhone()) return;
    await this.asking.run(async () => {
      if (await this.credentials.askForCode({ phoneNo: this.form.mobileNum() })) this.form.countdown.start();
    });
  }

  protected async register(): Promise<void> {
    const { form } = this;
    if (!mayBePassword(this.password())) return this.wrongPassword.set(this.text('REGISTER.INPUT_PWD'));
    if (!form.checkPhone()) return;
    const change = () => this.credentials.changePhone(this.password(), form.verifyCode(), form.mobileNum());
    switch (await this.saving.run(() => this.whileLoading(change()))) {
      case '200':
        return this.closePage();
      case '202':
        return this.wrongPassword.set(this.credentials.refusalOfPassword());
      case '201':
        this.wrongPassword.set('');
        return form.wrongPhone.set(this.text('LOGIN.INPUT_MOBINUM'));
      case '203':
        this.wrongPassword.set('');
        form.wrongPhone.set('');
        return form.wrongCode.set(this.text('COMMON.CODE_FORMAT_ERROR'));
    }
  }
}
