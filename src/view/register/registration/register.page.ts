import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { StaticVariable } from '../../../core/static-variable';
import { Phone } from '../../../platform/phone';
import { WeChat } from '../../../platform/other-apps/we-chat';
import { IdentityRoad } from '../../../services/session/identity-road';
import { IdentityButtonComponent } from '../../../ui/identity-button/identity-button.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { WelcomeComponent } from '../../../ui/welcome/welcome.component';
import { AgreementRowComponent } from '../form/agreement-row.component';
import { NewPasswordFieldsComponent } from '../form/new-password-fields.component';
import { PhoneCodeFieldsComponent } from '../../../ui/phone-code/phone-code-fields.component';
import { ScrollEndsTypingDirective } from '../../../ui/scroll-ends-typing.directive';
import { RegistrationForm } from '../form/registration-form';
import { RegisteringPage } from '../form/registering-page';

/** Opens an account with a phone number, its code and a password. */
@Component({
  selector: 'page-register',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    AgreementRowComponent,
    IdentityButtonComponent,
    NewPasswordFieldsComponent,
    PageHeaderComponent,
    PhoneCodeFieldsComponent,
    ScrollEndsTypingDirective,
    TranslatePipe,
    WelcomeComponent,
  ],
  templateUrl: './register.page.html',
  styles: `
    app-identity-button {
      justify-self: center;
      margin-top: var(--space-edge);
    }
  `,
  host: { class: 'cooling' },
})
export class RegisterPage extends RegisteringPage {
  private readonly phone = inject(Phone);
  private readonly weChat = inject(WeChat);
  private readonly identityRoad = inject(IdentityRoad);
  protected readonly form = new RegistrationForm();
  protected readonly wxInstalled = signal(StaticVariable.wxInstalled);

  async ionViewWillEnter(): Promise<void> {
    if (this.phone.kind === 'browser') return;
    StaticVariable.wxInstalled = await this.weChat.isInstalled().catch(() => false);
    this.wxInstalled.set(StaticVariable.wxInstalled);
  }

  protected toLoginPage(): void {
    StaticVariable.isShowModel = false;
  }

  protected async getCode(): Promise<void> {
    if (!this.form.checkPhone()) return;
    this.form.countdown.start();
    const phoneNo = this.form.mobileNum();
    // The user has been told about a request that failed.
    const reply = await this.httpService
      .httpPost(this.urlService.getUrl('REGISTER_CODE'), { phoneNo })
      .catch(() => undefined);
    if (!reply || reply.code === '200') return;
    this.commonService.showToast(reply.message);
    this.form.wrongPhone.set('');
  }

  protected async next(): Promise<void> {
    const { form } = this;
    if (!form.checkPhone() || !form.checkCode() || !form.checkPassword() || !form.checkAgreement()) return;
    const registration = {
      password: form.pwd(),
      phoneNo: form.mobileNum(),
      verifyCode: form.verifyCode(),
      policyVersion: form.policyVersion(),
    };
    if (!(await this.register(registration))) return;
    this.storageService.remove('agreement');
    if (await this.signIn('passwordAfterRegistration', registration)) {
      void this.pages.push('PerfectInformationPage');
    }
  }

  protected wxLogin(): void {
    this.form.wrongPhone.set('');
    this.form.wrongCode.set('');
    void this.identityRoad.useWeChat('registration', { asker: this.destroyRef });
  }
}
