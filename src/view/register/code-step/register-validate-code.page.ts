import { ChangeDetectionStrategy, Component, type OnInit, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { StaticVariable } from '../../../core/static-variable';
import { isCode, isPhoneNumber } from '../../../services/session/rules';
import { Shell } from '../../../services/session/shell';
import { CodeButtonComponent } from '../../../ui/code-button/code-button.component';
import { CodeCountdown } from '../../../ui/code-button/code-countdown';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { RegisteringPage } from '../form/registering-page';

/** The second half of a registration whose first half took the phone number and the password. */
@Component({
  selector: 'page-register-validate-code',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CodeButtonComponent, FormFieldComponent, PageHeaderComponent, TranslatePipe],
  templateUrl: './register-validate-code.page.html',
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
export class RegisterValidateCodePage extends RegisteringPage implements OnInit {
  readonly user = input.required<{ mobileNum: string; pwd: string; againPwd?: string }>();
  private readonly shell = inject(Shell);
  protected readonly countdown = new CodeCountdown();
  protected readonly verifyCode = signal('');

  ngOnInit(): void {
    StaticVariable.isShowModel = false;
  }

  protected async getCode(): Promise<void> {
    this.countdown.start();
    const phoneNo = this.user().mobileNum;
    // The user has been told about a request that failed.
    const reply = await this.httpService
      .httpPost(this.urlService.getUrl('REGISTER_CODE'), { phoneNo })
      .catch(() => undefined);
    if (reply?.code !== '200') this.commonService.showToast(reply?.message);
  }

  protected async submit(): Promise<void> {
    if (!isCode(this.verifyCode())) return this.tell('COMMON.CODE_FORMAT_ERROR');
    const { mobileNum: phoneNo, pwd: password } = this.user();
    const registration = { password, phoneNo, verifyCode: this.verifyCode() };
    if (!(await this.register(registration))) return;
    if (!isPhoneNumber(phoneNo)) return this.tell('LOGIN.INPUT_MOBINUM');
    if (password.length < 6) return this.tell('LOGIN.PWD_MIN');
    if (await this.signIn('passwordAfterCodeStep', registration)) await this.shell.enterShell();
  }

  private tell(key: string): void {
    this.commonService.showToast(this.text(key));
  }
}
