import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { Cancellation } from '../../../services/account/cancellation';
import { isCode } from '../../../services/session/rules';
import { CodeButtonComponent } from '../../../ui/code-button/code-button.component';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { WelcomeComponent } from '../../../ui/welcome/welcome.component';
import { PhoneCodeForm } from '../../../ui/phone-code/phone-code-form';

/** The last step to a cancelled account: the code of a text message proves that it is the user's own. */
@Component({
  selector: 'page-authentication',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CodeButtonComponent, FormFieldComponent, PageHeaderComponent, WelcomeComponent],
  templateUrl: './authentication.page.html',
  styleUrl: './cancellation.scss',
  host: { lang: 'zh-CN' },
})
export class AuthenticationPage extends BaseComponent {
  private readonly cancellation = inject(Cancellation);

  protected readonly form = new PhoneCodeForm();
  protected readonly asking = new Busy();
  protected readonly applying = new Busy();

  constructor() {
    super();
    this.subscribe('authentication', () => void this.closePage());
  }

  /** After a refusal the user has to wait as long as after a code. */
  protected async getCode(): Promise<void> {
    const { form } = this;
    if (!form.checkPhone()) return;
    await this.asking.run(async () => {
      if (!(await this.cancellation.askForCode(form.mobileNum()))) return;
      form.countdown.start();
      form.wrongPhone.set('');
    });
  }

  protected async application(): Promise<void> {
    const { form } = this;
    if (!form.checkPhone()) return;
    if (!isCode(form.verifyCode())) return form.wrongCode.set('请输入验证码');
    await this.applying.run(() => this.cancellation.apply(form.mobileNum(), form.verifyCode()));
  }
}
