import { type WritableSignal, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { isCode, isPhoneNumber } from '../../services/session/rules';
import { CodeCountdown } from '../code-button/code-countdown';

/** A phone number and the code that proves it. Made while its page is being created. */
export class PhoneCodeForm {
  protected readonly translate = inject(TranslateService);
  readonly countdown = new CodeCountdown();

  readonly mobileNum = signal('');
  readonly verifyCode = signal('');
  /** What is said under a field that was found wrong. */
  readonly wrongPhone = signal('');
  readonly wrongCode = signal('');

  checkPhone(): boolean {
    return isPhoneNumber(this.mobileNum()) || this.refuse(this.wrongPhone, 'LOGIN.INPUT_MOBINUM');
  }

  checkCode(): boolean {
    return isCode(this.verifyCode()) || this.refuse(this.wrongCode, 'COMMON.CODE_FORMAT_ERROR');
  }

  protected refuse(line: WritableSignal<string>, key: string): false {
    line.set(this.translate.instant(key));
    return false;
  }
}
