import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { Navigation } from '../../core/navigation/navigation';
import { Loader } from '../../core/overlays/loader';
import { SessionLife } from '../../core/session-life';
import { StaticVariable } from '../../core/static-variable';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { StorageService } from '../storage.service';
import { PushTags } from './push-tags';
import { Session } from './session';
import { StoredLogins } from './stored-logins';
import { SESSION_KEYS } from './user-keys';

/** What ends the session; each leaves something else behind on the phone. */
export type LogOutReason = 'wish' | 'credentialChange' | 'accountCancellation';

@Injectable({ providedIn: 'root' })
export class LogOut {
  private readonly storage = inject(StorageService);
  private readonly session = inject(Session);
  private readonly sessionLife = inject(SessionLife);
  private readonly storedLogins = inject(StoredLogins);
  private readonly http = inject(HttpService);
  private readonly urls = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly events = inject(EventBus);
  private readonly navigation = inject(Navigation);
  private readonly pushTags = inject(PushTags);
  private readonly logger = inject(Logger);
  private readonly loader = new Loader();
  /** Stands until the service refuses it. Its answer may be lost, or come when the session has ended without it. */
  private wanted?: { token: string | null; hasNewCredentials: boolean };

  constructor() {
    this.sessionLife.onEnd(() => this.forgetUser());
  }

  /** Ends the session at the service and here, and goes back to the sign-in page. The caller has asked the user. */
  async exit(reason: LogOutReason = 'wish'): Promise<void> {
    if (StaticVariable.isShowModel && reason === 'wish') return this.leaveDemonstration();
    if (reason === 'credentialChange') this.loader.show();
    else this.storedLogins.stopAutoLogin();

    // A trial has changed nobody's credentials, and what the real accounts keep here is not its own.
    const hasNewCredentials = reason === 'credentialChange' && !StaticVariable.isShowModel;
    const wanted = (this.wanted = { token: this.session.token, hasNewCredentials });
    const request = this.http.httpPost(this.urls.getUrl('LOGOUT'));
    const reply = await request.catch(() => undefined).finally(() => this.loader.hide());
    if (reply?.code === '200') return this.toSignIn();
    if (reply && this.wanted === wanted) this.wanted = undefined;
    this.commonService.showToast(reply?.message);
  }

  /** Back to the sign-in page; the service knows nothing of a demonstration. */
  async leaveDemonstration(): Promise<void> {
    this.storage.remove('iuList', 'plcList');
    this.logger.info('The demonstration is over.');
    await this.toSignIn();
  }

  private toSignIn(): Promise<void> {
    StaticVariable.isShowModel = false;
    this.sessionLife.end();
    return this.navigation.root.popToRoot();
  }

  private forgetUser(): void {
    const { wanted } = this;
    this.wanted = undefined;
    // Whoever has signed in since has a token of their own.
    if (!wanted || !this.session.is(wanted.token)) return;
    this.storage.remove('token', ...SESSION_KEYS);
    if (wanted.hasNewCredentials) {
      this.storage.remove('message');
      this.storedLogins.remove();
    }
    this.events.publish('Clear_Login_Data');
    this.events.publish('device');
    this.pushTags.forgetUser();
    this.logger.info('The user has logged out.');
  }
}
