import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { StaticVariable } from '../../../core/static-variable';
import type { UrlKey } from '../../../services/requests/urls';
import { IdentityRoad } from '../../../services/session/identity-road';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { WelcomeComponent } from '../../../ui/welcome/welcome.component';
import { AgreementRowComponent } from '../form/agreement-row.component';
import { NewPasswordFieldsComponent } from '../form/new-password-fields.component';
import { PhoneCodeFieldsComponent } from '../../../ui/phone-code/phone-code-fields.component';
import { RegisteringPage } from '../form/registering-page';
import { RegistrationForm } from '../form/registration-form';

const KINDS = {
  weChat: {
    codeUrl: 'WEIXINBIND_CODE',
    bindUrl: 'WEIXINBIND',
    bindQuestion: 'LOGIN.CONTINUE_BIND_WECHAT',
    bindButton: 'REGISTER.BIND_WECHAT',
    bound: 'LOGIN.WEIXIN_LINE_SUC',
  },
  apple: {
    codeUrl: 'APPLE_BIND_CODE',
    bindUrl: 'APPLE_BIND',
    bindQuestion: 'LOGIN.CONTINUE_BIND_APPLE',
    bindButton: 'REGISTER.BIND_APPLE',
    bound: 'LOGIN.APPLE_LINE_SUC',
  },
} as const;

/** Why the service does not bind. */
const REFUSALS: Record<string, string> = {
  201: 'LOGIN.YZM_ERR',
  202: 'LOGIN.NO_ACTION',
  203: 'LOGIN.TOAST_03',
  204: 'LOGIN.TOAST_04',
  400: 'LOGIN.MSG_400',
};

/**
 * Gives a WeChat or Apple identity that the service does not know a phone number: that of an account, which it is bound
 * to, or a new one, for which an account is opened. The answer to the code request decides.
 */
@Component({
  selector: 'page-weixin-validate-phone',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    AgreementRowComponent,
    NewPasswordFieldsComponent,
    PageHeaderComponent,
    PhoneCodeFieldsComponent,
    TranslatePipe,
    WelcomeComponent,
  ],
  templateUrl: './weixin-validate-phone.page.html',
  host: { class: 'cooling' },
})
export class WeixinValidatePhonePage extends RegisteringPage {
  /** "0" for a WeChat identity. */
  readonly isAppleLogin = input<'0' | '1'>();
  readonly openId = input<string>();
  readonly unionId = input<string>();
  readonly loginCode = input<string>();
  readonly appleUser = input('');
  readonly identityToken = input('');
  readonly authorizationCode = input('');
  /** "setting" when a signed-in user links the identity to the account. */
  readonly type = input<'setting'>();

  private readonly identityRoad = inject(IdentityRoad);
  protected readonly form = new RegistrationForm();
  /** Whether a new account is opened, which needs a password. */
  protected readonly display = signal(false);
  /** Whether the identity is bound to an account that exists. */
  protected readonly isBinding = signal(false);
  protected readonly isSending = signal(false);

  private readonly isWeChat = computed(() => this.isAppleLogin() === '0');
  protected readonly kind = computed(() => KINDS[this.isWeChat() ? 'weChat' : 'apple']);
  /** The identity as the service wants it beside a phone number. */
  private readonly identity = computed(() =>
    this.isWeChat()
      ? { openId: this.openId(), unionId: this.unionId() }
      : {
          identityToken: this.identityToken(),
          appleId: this.appleUser(),
          authorizationCode: this.authorizationCode(),
        },
  );

  protected toLoginPage(): void {
    StaticVariable.isShowModel = false;
    void (this.type() === 'setting' ? this.closePage() : this.pages.popToRoot());
  }

  protected async getCode(): Promise<void> {
    if (!this.form.checkPhone()) return;
    const phoneNo = this.form.mobileNum();
    const reply = await this.send('REGISTER_CODE', { phoneNo });
    if (reply?.code === '200') {
      this.form.wrongPhone.set('');
      this.display.set(true);
      this.form.countdown.start();
      return;
    }
    this.commonService.showToast(reply?.message);
    if (reply?.code !== '201' || this.destroyRef.destroyed) return;
    if (await this.wantsToBind()) await this.getBindCode(phoneNo);
  }

  protected async next(): Promise<void> {
    const { form } = this;
    if (!form.checkPhone() || !form.checkCode()) return;
    // Also before the first code: no account is opened without a password.
    this.display.set(true);
    if (!form.checkPassword() || !form.checkAgreement()) return;
    const registration = {
      password: form.pwd(),
      phoneNo: form.mobileNum(),
      verifyCode: form.verifyCode(),
      ...this.identity(),
      policyVersion: this.isWeChat() ? form.policyVersion() : 0,
    };
    if (!(await this.register(registration))) return;
    this.storageService.remove('agreement');
    if (await this.registrationId.readyAfterRegistration()) await this.signInByIdentity();
  }

  protected async WxBind(): Promise<void> {
    const { form } = this;
    if (!form.checkPhone() || !form.checkCode()) return;
    if ((this.display() && !form.checkPassword()) || !form.checkAgreement()) return;
    const reply = await this.send(this.kind().bindUrl, {
      // The identity's own name comes first.
      ...(this.isWeChat() ? { openId: this.openId() } : { appleId: this.appleUser() }),
      phoneNo: form.mobileNum(),
      verifyCode: form.verifyCode(),
      ...this.identity(),
    });
    if (!reply || this.destroyRef.destroyed) return;
    const answer = reply.code === '200' ? this.kind().bound : REFUSALS[reply.code];
    if (answer) this.commonService.showToast(this.text(answer));
    if (reply.code !== '200') return;
    if (this.type() === 'setting') await this.closePage();
    else await this.signInByIdentity();
  }

  private wantsToBind(): Promise<boolean> {
    const question = `${this.text('LOGIN.PHONE_REGISTERED')}\n${this.text(this.kind().bindQuestion)}`;
    return this.showConfirm(question, { left: this.text('COMMON.CANCEL'), right: this.text('COMMON.OK') });
  }

  private async getBindCode(phoneNo: string): Promise<void> {
    const reply = await this.send(this.kind().codeUrl, { phoneNo });
    if (reply?.code !== '200') return this.commonService.showToast(reply?.message);
    this.isBinding.set(true);
    this.display.set(false);
    this.form.countdown.start();
  }

  /** A failure leads to the sign-in page: the account is there. */
  private async signInByIdentity(): Promise<void> {
    const identity = this.isWeChat()
      ? { loginCode: this.loginCode(), openId: this.openId() }
      : {
          user: this.appleUser(),
          identityToken: this.identityToken(),
          authorizationCode: this.authorizationCode(),
        };
    const { pages, destroyRef: asker } = this;
    const options = { form: { mobileNum: this.form.mobileNum() }, pages, asker };
    const hasFailed = await this.whileLoading(this.identityRoad.signIn('binding', identity, options));
    if (hasFailed && this.isOnTop) void this.pages.popToRoot();
  }

  /** One request at a time; nothing comes back from one that failed, about which the user has been told. */
  private async send(key: UrlKey, body: object) {
    if (this.isSending()) return undefined;
    this.isSending.set(true);
    return this.httpService
      .httpPost(this.urlService.getUrl(key), body)
      .catch(() => undefined)
      .finally(() => this.isSending.set(false));
  }
}
