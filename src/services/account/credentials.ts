import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { StaticVariable } from '../../core/static-variable';
import { Dialogs } from '../../core/overlays/dialogs';
import { LogFile } from '../../platform/log-file';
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
  private readonly logFile = inject(LogFile);

  /** Nobody can read a password again: after a lost answer only the next sign-in tells which one holds. */
  changePassword(oldPwd: string, newPwd: string): Promise<string | undefined> {
    const body = { userId: this.session.user?.userId ?? '', oldPwd, newPwd };
    return this.follow('MODIFY_PWD', this.requests.post('MODIFY_PWD', body));
  }

  changePhone(password: string, verifyCode: string, phoneNo: string): Promise<string | undefined> {
    const body = { userId: this.session.user?.userId, password, verifyCode, phoneNo };
    const change = this.userRecord.write(
      {
        send: () => this.requests.post('UPDATE_TEL', body),
        isDone: ({ userInfo }) => userInfo.phoneNo === phoneNo,
      },
      { phoneNo },
    );
    return this.follow('UPDATE_TEL', change);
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
