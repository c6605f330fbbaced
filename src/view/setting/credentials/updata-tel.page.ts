import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { AccountRequests } from '../../../services/account/account-requests';
import { Credentials } from '../../../services/account/credentials';
import { CommonService } from '../../../services/common.service';
import { StorageService } from '../../../services/storage.service';
import { CodeButtonComponent } from '../../../ui/code-button/code-button.component';
import { CodeCountdown } from '../../../ui/code-button/code-countdown';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';

/** The older step for the code of a new number, with the bodies of its time. No page opens it. */
@Component({
  selector: 'page-updata-tel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CodeButtonComponent, FormFieldComponent, PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'MODIFY_REGISTERED_MOBILE.TITLE' | translate" />
    <main>
      <form (submit)="$event.preventDefault(); register()">
        <p class="hint">{{ 'REGISTER_VALIDATECODE.REMINDER' | translate }}<br />{{ record().userId }}</p>
        <app-form-field
          autocomplete="one-time-code"
          [label]="'REGISTER_VALIDATECODE.INPUT_CODE' | translate"
          [placeholder]="'REGISTER_VALIDATECODE.INPUT_CODE' | translate"
          [(value)]="verifyCode"
        >
          <app-code-button
            label="FORGET_PWD.SEND"
            [countdown]="countdown"
            [isBusy]="asking.isOn()"
            (ask)="getCode()"
          />
        </app-form-field>
        <button
          type="submit"
          class="button"
          [disabled]="!verifyCode().trim()"
          [attr.aria-busy]="saving.isOn()"
        >
          {{ 'REGISTER_VALIDATECODE.REGISTER' | translate }}
        </button>
      </form>
    </main>
  `,
  styleUrl: '../form.scss',
})
export class UpdataTelPage extends BaseComponent {
  readonly record = input.required<{ password: string; newTelno: string; userId: string | number }>();
  private readonly credentials = inject(Credentials);
  private readonly requests = inject(AccountRequests);
  private readonly storage = inject(StorageService);
  private readonly commonService = inject(CommonService);

  protected readonly verifyCode = signal('');
  protected readonly countdown = new CodeCountdown();
  protected readonly asking = new Busy();
  protected readonly saving = new Busy();

  protected getCode(): Promise<void> {
    return this.asking.run(async () => {
      if (await this.credentials.askForCode({ userId: this.record().newTelno })) this.countdown.start();
    });
  }

  protected register(): Promise<void> {
    return this.saving.run(async () => {
      const { password, newTelno } = this.record();
      const reply = await this.requests.post('UPDATE_TEL', {
        password,
        verifyCode: this.verifyCode(),
        newTelno,
      });
      this.commonService.showToast(reply?.message);
      if (reply?.code !== '200') return;
      const userData = this.storage.get('userData');
      if (userData)
        this.storage.set('userData', { ...userData, user: { ...userData.user, userId: newTelno } });
      if (this.isOnTop) await this.pages.push('SettingPage');
    });
  }
}
