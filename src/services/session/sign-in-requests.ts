import { type DestroyRef, Injectable, inject } from '@angular/core';
import type { LoginResult, ResponseEnvelope } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import type { AppleIdentity } from '../../platform/other-apps/apple-sign-in';
import { Splash } from '../../platform/screen/splash';
import { HttpError } from '../requests/http-error';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { StorageService } from '../storage.service';

/** What WeChat gave: a code for one use, and the identity behind it once the service has told it. */
export interface WeChatIdentity {
  loginCode?: string;
  openId?: string;
}

export type Identity = WeChatIdentity | AppleIdentity;

export interface PhoneAndPassword {
  mobileNum: string;
  pwd: string;
}

type Reply = ResponseEnvelope<LoginResult>;

const WRONG_PASSWORD = '202';

/**
 * The requests that sign somebody in. Only the newest attempt counts: a request whose user has meanwhile begun
 * another one, or left the page that is its `asker`, answers nothing.
 */
@Injectable({ providedIn: 'root' })
export class SignInRequests {
  private readonly http = inject(HttpService);
  private readonly urls = inject(UrlService);
  private readonly storage = inject(StorageService);
  private readonly splash = inject(Splash);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers({ outlivesSession: true });
  private attempts = 0;
  /** By phone number, the answer that a looked-up password is wrong. */
  private readonly refused = new Map<string, Reply>();

  /** Whether anybody has tried to sign in during this run. */
  get hasBegun(): boolean {
    return this.attempts > 0;
  }

  /** Begins an attempt, which ends what older ones wait for. Returns whether it is still the newest. */
  begin(): () => boolean {
    const own = ++this.attempts;
    return () => own === this.attempts;
  }

  byPassword(
    form: PhoneAndPassword,
    { version, timeout, asker }: { version?: string; timeout?: number; asker?: DestroyRef } = {},
  ): Promise<Reply | undefined> {
    return this.signIn(this.passwordAddress(form, version), timeout, asker);
  }

  byIdentity(identity: Identity, asker?: DestroyRef): Promise<Reply | undefined> {
    return this.signIn(this.identityAddress(identity), undefined, asker);
  }

  /**
   * Asks whether the service knows somebody, without touching the session. It may count wrong passwords, and would lock
   * out whoever has the number, so after one no other is tried.
   */
  async lookUp(who: Identity | PhoneAndPassword): Promise<Reply> {
    if (!('pwd' in who)) return this.http.httpGet(this.identityAddress(who));
    const reply =
      this.refused.get(who.mobileNum) ?? (await this.http.httpGet<LoginResult>(this.passwordAddress(who)));
    if (reply.code === WRONG_PASSWORD) this.refused.set(who.mobileNum, reply);
    return reply;
  }

  private async signIn(address: string, timeout?: number, asker?: DestroyRef): Promise<Reply | undefined> {
    const isNewest = this.begin();
    StaticVariable.isShowModel = false;
    this.storage.set('token', '');
    try {
      const reply = await this.http.httpGet<LoginResult>(address, undefined, timeout);
      if (!isNewest() || asker?.destroyed) return undefined;
      // What the service asks of the user before the session is set up is asked for with the new token.
      if (reply.code === '200') this.storage.set('token', reply.data.user.token);
      return reply;
    } catch (error) {
      // Its text has the path without the query, in which the password travels.
      if (error instanceof HttpError) this.logger.info(error.message);
      if (!isNewest() || asker?.destroyed) return undefined;
      throw error;
    } finally {
      this.timers.after(1000, () => void this.splash.hide());
    }
  }

  private passwordAddress({ mobileNum, pwd }: PhoneAndPassword, version = '0'): string {
    const query = { phoneNo: mobileNum, password: pwd, jgRegId: this.registrationId(), version };
    return this.addressOf('/login', query);
  }

  private identityAddress(identity: Identity): string {
    const jgRegId = this.registrationId();
    if ('identityToken' in identity) {
      const { user: appleId, identityToken, authorizationCode } = identity;
      const query = { appleId, version: '0', jgRegId, identityToken, authorizationCode };
      return this.addressOf('/appleLogin', query);
    }
    const { loginCode: code, openId } = identity;
    return this.addressOf('/weixinLogin', { code, ...(openId && { openId }), version: '0', jgRegId });
  }

  /** Values go out in the order given; the service expects the word "undefined" for an absent one. */
  private addressOf(path: string, values: Record<string, string | undefined>): string {
    const query = Object.entries(values).map(
      ([name, value]) => `${name}=${encodeURIComponent(String(value))}`,
    );
    return `${this.urls.getHostServer()}${path}?${query.join('&')}`;
  }

  private registrationId(): string | undefined {
    return this.storage.get('registrationID') ?? undefined;
  }
}
