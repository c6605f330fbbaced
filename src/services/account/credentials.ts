import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { StaticVariable } from '../../core/static-variable';
import { Dialogs } from '../../core/overlays/dialogs';
import { LogFile } from '../../platform/log-file';
import { CommonService } from '../common.service';
import { LogOut } from '../session/log-out';
import { Session } from '../session/session';
import { StoredLogins } from '../session/stored-logins';
import { AccountRequests } from './account-requests';

const CHANGES = {
  MODIFY_PWD: { done: 'COMMON.ALTER_PWD_RE_LOGIN', refusals: ['202'] },
  UPDATE_TEL: { done: 'COMMON.PLEASE_LOGIN_AGINE', refusals: ['201', '202', '203'] },
};

/** Of a password that the user has already, only the length is tested. */
export const mayBePassword = (text: string) => text.length >= 6 && text.length <= 16;

/**
 * Changes what the user signs in with, and answers the reply's code. After a change the user is asked to sign in
 * again, also when the page that asked for it is gone.
 */
@Injectable({ providedIn: 'root' })
export class Credentials {
  private readonly requests = inject(AccountRequests);
  private readonly session = inject(Session);
  private readonly logOut = inject(LogOut);
  private readonly storedLogins = inject(StoredLogins);
  private readonly dialogs = inject(Dialogs);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly logFile = inject(LogFile);

  changePassword(oldPwd: string, newPwd: string): Promise<string | undefined> {
    return this.change('MODIFY_PWD', { userId: this.session.user?.userId ?? '', oldPwd, newPwd });
  }

  changePhone(password: string, verifyCode: string, phoneNo: string): Promise<string | undefined> {
    return this.change('UPDATE_TEL', { userId: this.session.user?.userId, password, verifyCode, phoneNo });
  }

  /** Whether a code is on its way to the new number. A refusal is told. */
  async askForCode(body: { phoneNo: string } | { userId: string }): Promise<boolean> {
    const reply = await this.requests.post('REGISTER_CODE', body);
    if (reply?.code !== '200') this.commonService.showToast(reply?.message);
    return reply?.code === '200';
  }

  private async change(key: keyof typeof CHANGES, body: object): Promise<string | undefined> {
    const { done, refusals } = CHANGES[key];
    const code = (await this.requests.post(key, body))?.code;
    if (code === '200') {
      // The next start would be refused with what was remembered, should the log-out come to nothing. A trial has
      // changed nobody's.
      if (!StaticVariable.isShowModel) this.storedLogins.forgetPassword();
      void this.askToSignInAgain(done);
    } else if (code && !refusals.includes(code)) this.logFile.write(`${key} was answered with ${code}.`);
    return code;
  }

  /** Only the button logs out; the back key leaves the user signed in. */
  private async askToSignInAgain(reason: string): Promise<void> {
    const alert = await this.dialogs.alert(this.translate.instant(reason), { cross: false });
    if (await alert.answer) await this.logOut.exit('credentialChange');
  }
}
