/*
 * Asks the service to send a code to the phone number, then has it check the code the user types.
 * The shared PhoneCodeForm holds both values, their checks and the countdown. A confirmed pair
 * goes on to ResetPwdPage, which sends it again together with the new password.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { CommonService } from '../../services/common.service';
import { HttpService } from '../../services/requests/http.service';
import { UrlService } from '../../services/requests/url.service';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { WelcomeComponent } from '../../ui/welcome/welcome.component';
import { PhoneCodeFieldsComponent } from '../../ui/phone-code/phone-code-fields.component';
import { PhoneCodeForm } from '../../ui/phone-code/phone-code-form';

/** The first step to a new password: the code of a text message proves whose phone number it is. */
@Component({
  selector: 'page-forget-pwd-code',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PhoneCodeFieldsComponent, TranslatePipe, WelcomeComponent],
  templateUrl: './forget-pwd-code.page.html',
  styles: '.button { margin-top: var(--space-parts); }',
  host: { class: 'cooling' },
})
export class ForgetPwdCodePage extends BaseComponent {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  protected readonly form = new PhoneCodeForm();

  protected async getCode(): Promise<void> {
    if (!this.form.checkPhone()) return;
    // Starts before the request, so the countdown already runs while the service is still
    // answering.
    this.form.countdown.start();
    try {
      const address = this.urlService.getUrl('RESETPWD_VERIFYCODE');
      const reply = await this.httpService.httpPost(address, { phoneNo: this.form.mobileNum() });
      // With these codes the countdown ends early and the service's message is shown, both after
      // one second. Other replies let it run on.
      if (reply.code === '201' || reply.code === '202') {
        this.timers.after(1000, () => {
          this.form.countdown.stop();
          this.commonService.showToast(reply.message);
        });
      }
    } catch {
      // When the request itself fails, the countdown stops at once, so the user need not wait it
      // out.
      this.form.countdown.stop();
    }
  }

  protected async register(): Promise<void> {
    if (!this.form.checkPhone() || !this.form.checkCode()) return;
    // Both values are taken before the wait, so the next page gets exactly the pair that was
    // checked, even if a field changes meanwhile.
    const [userId, verifyCode] = [this.form.mobileNum(), this.form.verifyCode()];
    const address = this.urlService.getUrl('RESETPWD_CHECKCODE');
    const reply = await this.whileLoading(
      this.httpService.httpPost(address, { phoneNo: userId, verifyCode }),
    );
    // If the user has moved to another page during the check, a late reply neither opens a page
    // nor shows a message.
    if (!reply || !this.isOnTop) return;
    if (reply.code === '200') void this.pages.push('ResetPwdPage', { record: { userId, verifyCode } });
    else this.commonService.showToast(reply.message);
  }
}
