import { ChangeDetectionStrategy, Component, ElementRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { StaticVariable } from '../../core/static-variable';
import { Phone } from '../../platform/phone';
import { SoftKeyboard } from '../../platform/screen/soft-keyboard';
import { Splash } from '../../platform/screen/splash';
import { WeChat } from '../../platform/other-apps/we-chat';
import { CommonService } from '../../services/common.service';
import { Demonstration } from '../../services/session/demonstration';
import { IdentityRoad } from '../../services/session/identity-road';
import { RegistrationId } from '../../services/session/registration-id';
import { isPhoneNumber } from '../../services/session/rules';
import { SessionSetup } from '../../services/session/session-setup';
import { SignInOffers } from '../../services/session/sign-in-offers';
import { SignInRequests } from '../../services/session/sign-in-requests';
import { StoredLogins } from '../../services/session/stored-logins';
import { StorageService } from '../../services/storage.service';
import { FormFieldComponent } from '../../ui/form-field/form-field.component';
import { IdentityButtonComponent } from '../../ui/identity-button/identity-button.component';
import { TickBoxComponent } from '../../ui/tick-box/tick-box.component';
import { WelcomeComponent } from '../../ui/welcome/welcome.component';

/** The door to everything else, and the root of the app's pages. */
@Component({
  selector: 'page-login',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldComponent, IdentityButtonComponent, TickBoxComponent, TranslatePipe, WelcomeComponent],
  templateUrl: './login.page.html',
  styleUrl: './login.page.scss',
})
export class LoginPage extends BaseComponent {
  protected readonly mobileNum = signal('');
  protected readonly pwd = signal('');
  protected readonly isReme = signal(false);
  protected readonly wrongPhone = signal('');
  protected readonly wrongPassword = signal('');
  protected readonly wxInstalled = signal(false);
  protected readonly hasAppleSignIn = signal(false);

  private readonly phone = inject(Phone);
  private readonly weChat = inject(WeChat);
  private readonly splash = inject(Splash);
  private readonly storageService = inject(StorageService);
  private readonly commonService = inject(CommonService);
  private readonly storedLogins = inject(StoredLogins);
  private readonly registrationId = inject(RegistrationId);
  private readonly requests = inject(SignInRequests);
  private readonly setup = inject(SessionSetup);
  private readonly offers = inject(SignInOffers);
  private readonly identityRoad = inject(IdentityRoad);
  private readonly demonstration = inject(Demonstration);
  private readonly signInButton = viewChild.required<ElementRef<HTMLElement>>('signInButton');
  private stopListening = () => {};
  private hasLeft = false;

  constructor() {
    super();
    StaticVariable.isShowModel = false;
    // On a short phone the keyboard would otherwise hide what comes after the password.
    inject(SoftKeyboard)
      .shown.pipe(takeUntilDestroyed())
      .subscribe(() => this.signInButton().nativeElement.scrollIntoView({ block: 'nearest' }));
    if (!this.storedLogins.read()) this.timers.after(1000, () => void this.splash.hide());
  }

  ionViewWillEnter(): void {
    this.hasLeft = false;
    this.stopListening = this.subscribe('EnterEvent', () => void this.signIn());
    this.hideLoader();
    void this.useStoredLanguage();
    void this.fillForm();
    void this.findOtherWaysIn();
  }

  ionViewDidEnter(): void {
    this.clearErrors();
  }

  ionViewWillLeave(): void {
    this.stopListening();
    this.timers.stop('refused');
    this.hasLeft = true;
  }

  /** This page lives on below the session, by whichever road that began. Entering fills the form anew. */
  ionViewDidLeave(): void {
    this.pwd.set('');
  }

  protected async signIn(): Promise<void> {
    // The Enter key comes through while a request is under way.
    if (this.element.inert) return;
    if (!(await this.registrationId.readyForSignIn())) return;
    // A burst of taps is one sign-in.
    if (!this.timers.isRunning('sign in')) this.timers.after(500, () => void this.login(), 'sign in');
  }

  protected useWeChat(): void {
    this.clearErrors();
    void this.identityRoad.useWeChat('signIn', { form: this.form() });
  }

  protected useApple(): void {
    this.clearErrors();
    void this.identityRoad.useApple('signIn', { form: this.form() });
  }

  protected toForgetPassword(): void {
    StaticVariable.isShowModel = false;
    void this.pages.push('ForgetPwdCodePage');
  }

  protected toRegisterPage(): void {
    StaticVariable.isShowModel = false;
    void this.pages.push('RegisterPage');
  }

  protected toHomePage(): void {
    void this.demonstration.start();
  }

  private async login(): Promise<void> {
    // A late tap must not take the token from a session that has begun meanwhile.
    if (this.hasLeft) return;
    if (!isPhoneNumber(this.mobileNum())) {
      this.wrongPhone.set(this.text('LOGIN.INPUT_MOBINUM'));
      return;
    }
    const form = this.form();
    this.showLoader();
    // The user has been told about a request that failed.
    const reply = await this.requests.byPassword(form).catch(() => undefined);
    if (reply?.code === '200') {
      const setUp = () => this.setup.run('password', reply.data, form);
      // Until something else shows, another tap would sign in again.
      await this.offers.present('password', reply.data, setUp).finally(() => this.hideLoader());
      return;
    }
    this.hideLoader();
    if (!reply) return;

    if (reply.code === '201') {
      this.wrongPhone.set(this.text('LOGIN.MSG_201'));
    } else if (reply.code === '203') {
      void this.showAlert(reply.message);
      this.timers.after(1000, () => this.events.publish('Login'), 'refused');
    } else {
      this.wrongPhone.set('');
      this.wrongPassword.set(this.text('LOGIN.INPUT_NAME_PWD'));
    }
  }

  private async fillForm(): Promise<void> {
    const form = this.storedLogins.read();
    const mobileNum = String(form?.mobileNum ?? '');
    this.mobileNum.set(mobileNum);
    this.pwd.set('');
    this.isReme.set(!!form?.isReme);
    const password = await this.storedLogins.password();
    // Never over what the user has typed meanwhile.
    if (!this.pwd() && this.mobileNum() === mobileNum) this.pwd.set(password);
  }

  private async useStoredLanguage(): Promise<void> {
    const stored = this.storageService.get('translate');
    const language = stored ?? 'zh_CN';
    if (!stored) this.storageService.set('translate', language);
    await this.commonService.setLang(language);
    await this.commonService.useLang(language);
  }

  /** WeChat where its app is installed, and beside it Apple's sign-in, which came with iOS 13. */
  private async findOtherWaysIn(): Promise<void> {
    if (this.phone.kind === 'browser') return;
    const isInstalled = await this.weChat.isInstalled().catch(() => false);
    StaticVariable.wxInstalled = isInstalled;
    this.wxInstalled.set(isInstalled);
    this.hasAppleSignIn.set(this.phone.isIos && parseInt(await this.phone.osVersion()) >= 13);
  }

  private form() {
    return { mobileNum: this.mobileNum(), pwd: this.pwd(), isReme: this.isReme() };
  }

  private clearErrors(): void {
    this.wrongPhone.set('');
    this.wrongPassword.set('');
  }
}
