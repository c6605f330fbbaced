import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { StaticVariable } from '../../core/static-variable';
import { Dialogs } from '../../core/overlays/dialogs';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { LogOut } from '../session/log-out';
import { Session } from '../session/session';
import { StoredLogins } from '../session/stored-logins';
import { type AccountReply, AccountRequests } from './account-requests';
import { UserRecord } from './user-record';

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
  private readonly userRecord = inject(UserRecord);
  private readonly session = inject(Session);
  private readonly logOut = inject(LogOut);
  private readonly storedLogins = inject(StoredLogins);
  private readonly dialogs = inject(Dialogs);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);
  /** True for as long as the session lasts in which the answer to a new password was lost. */
  private mayHaveNewPassword = () => false;

  /** Nobody can read a password again: after a lost answer only the next sign-in tells which one holds. */
  async changePassword(oldPwd: string, newPwd: string): Promise<string | undefined> {
    const isSameSession = this.session.mark();
    const body = { userId: this.session.user?.userId ?? '', oldPwd, newPwd };
    // The next start would be refused with what was remembered, and the answer may never come.
    const rememberAgain = this.forgetPassword();
    const code = await this.follow('MODIFY_PWD', this.requests.post('MODIFY_PWD', body));
    if (!code) this.mayHaveNewPassword = isSameSession;
    else if (code !== '200') rememberAgain?.();
    return code;
  }

  /** What to say of a password that the service has refused. */
  refusalOfPassword(): string {
    const key = this.mayHaveNewPassword() ? 'REVISE_PASSWORD.MAY_BE_CHANGED' : 'REGISTER.INPUT_PWD';
    return this.translate.instant(key);
  }

  async changePhone(password: string, verifyCode: string, phoneNo: string): Promise<string | undefined> {
    const body = { userId: this.session.user?.userId, password, verifyCode, phoneNo };
    const change = this.userRecord.write(
      {
        send: () => this.requests.post('UPDATE_TEL', body),
        isDone: ({ userInfo }) => userInfo.phoneNo === phoneNo,
      },
      { phoneNo },
    );
    const code = await this.follow('UPDATE_TEL', change);
    // It still opens the account, but only with the new number, which the next start does not know.
    if (code === '200') this.forgetPassword();
    return code;
  }

  /** Whether a code is on its way to the new number. A refusal is told. */
  async askForCode(body: { phoneNo: string } | { userId: string }): Promise<boolean> {
    const reply = await this.requests.post('REGISTER_CODE', body);
    if (reply?.code !== '200') this.commonService.showToast(reply?.message);
    return reply?.code === '200';
  }

  private async follow(key: keyof typeof CHANGES, reply: Promise<AccountReply>): Promise<string | undefined> {
    const { done, refusals } = CHANGES[key];
    const code = (await reply)?.code;
    if (code === '200') void this.askToSignInAgain(done);
    else if (code && !refusals.includes(code)) this.logger.info(`${key} was answered with ${code}.`);
    return code;
  }

  /** A trial changes nobody's. */
  private forgetPassword(): (() => void) | undefined {
    return StaticVariable.isShowModel ? undefined : this.storedLogins.forgetPassword();
  }

  /** Only the button logs out; the back key leaves the user signed in. */
  private async askToSignInAgain(reason: string): Promise<void> {
    const alert = await this.dialogs.alert(this.translate.instant(reason), { cross: false });
    if (await alert.answer) await this.logOut.exit('credentialChange');
  }
}
