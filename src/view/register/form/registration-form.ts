import { computed, inject, signal } from '@angular/core';
import type { UserPolicy } from '../../../core/records/session';
import { CommonService } from '../../../services/common.service';
import { isPassword } from '../../../services/session/rules';
import { PhoneCodeForm } from '../../../ui/phone-code/phone-code-form';

/** What a new account is made of. */
export class RegistrationForm extends PhoneCodeForm {
  private readonly commonService = inject(CommonService);

  readonly pwd = signal('');
  readonly againPwd = signal('');
  readonly wrongRepetition = signal('');
  readonly isChecked = signal(false);
  /** The terms that the user accepts; unknown while the service has not told. */
  readonly policyVersion = signal<UserPolicy['version'] | undefined>(undefined);

  /** Whether there is something in every field. */
  readonly isActive = computed(
    () => this.isChecked() && !!this.mobileNum() && !!this.verifyCode() && !!this.pwd() && !!this.againPwd(),
  );

  checkPassword(): boolean {
    if (!isPassword(this.pwd())) return this.tell('LOGIN.PWD_MIN');
    return this.againPwd() === this.pwd() || this.refuse(this.wrongRepetition, 'REGISTER.PWD_COMPARE');
  }

  checkAgreement(): boolean {
    return this.isChecked() || this.tell('COMMON.AGREE');
  }

  private tell(key: string): false {
    this.commonService.showToast(this.translate.instant(key));
    return false;
  }
}
