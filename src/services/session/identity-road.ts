import { type DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Navigation } from '../../core/navigation/navigation';
import type { PageStack } from '../../core/navigation/page-stack';
import type { LoginResult, ResponseEnvelope } from '../../core/records/session';
import { Logger } from '../../platform/logger';
import { AppleSignIn } from '../../platform/other-apps/apple-sign-in';
import { WeChat } from '../../platform/other-apps/we-chat';
import { CommonService } from '../common.service';
import { SessionSetup, type SignInRoad } from './session-setup';
import { Shell } from './shell';
import { SignInOffers } from './sign-in-offers';
import { type Identity, SignInRequests } from './sign-in-requests';
import type { SignInForm } from './stored-logins';

/** Where a WeChat or Apple identity is used. */
export type IdentityPlace = 'start' | 'signIn' | 'binding' | 'registration' | 'account';

/** How one place differs from the others. */
interface Habits {
  /** Nobody asked for this sign-in, so nobody is told that WeChat is missing or refused. */
  isQuiet?: boolean;
  badRequest: 'LOGIN.MSG_400' | 'COMMON.ERROR_PARAM';
  /** The session set-up of a known identity, and what opens then. Without one only unknown identities matter. */
  weChat?: { road: SignInRoad; next: Next };
  apple?: { road: SignInRoad; next: Next };
}
type Next = 'offers' | 'offersAtStart' | 'shell' | 'firstProfile';

const PLACES: Record<IdentityPlace, Habits> = {
  start: {
    isQuiet: true,
    badRequest: 'LOGIN.MSG_400',
    weChat: { road: 'weChatAtStart', next: 'offersAtStart' },
    apple: { road: 'appleAtStart', next: 'offersAtStart' },
  },
  signIn: {
    badRequest: 'COMMON.ERROR_PARAM',
    weChat: { road: 'weChat', next: 'offers' },
    apple: { road: 'apple', next: 'offers' },
  },
  binding: {
    badRequest: 'LOGIN.MSG_400',
    weChat: { road: 'weChatAfterBinding', next: 'firstProfile' },
    apple: { road: 'appleAfterBinding', next: 'shell' },
  },
  registration: {
    badRequest: 'COMMON.ERROR_PARAM',
    weChat: { road: 'weChatAtRegistration', next: 'shell' },
  },
  account: { badRequest: 'COMMON.ERROR_PARAM' },
};

const TEXTS = {
  weChat: { success: 'LOGIN.WEIXIN_SUCCESS', unknown: 'LOGIN.WEIXIN_NO_REGISTER' },
  apple: { success: 'LOGIN.APPLE_SUCCESS', unknown: 'LOGIN.APPLE_NO_REGISTER' },
};

export interface IdentityOptions {
  /** The page's form, for the places that keep it. */
  form?: SignInForm;
  /** Where the binding page opens; the app's own stack unless given. */
  pages?: PageStack;
  /** The page that signs the user in. Once it has been left, nobody is. */
  asker?: DestroyRef;
  /** False once the user has moved on: the reply then opens and tells nothing. */
  isAwaited?: () => boolean;
}

type Reply = ResponseEnvelope<LoginResult & { openid?: string; unionid?: string }>;

/** The way in by WeChat or Apple: asks the phone who the user is, then the service, then opens what follows. */
@Injectable({ providedIn: 'root' })
export class IdentityRoad {
  private readonly weChat = inject(WeChat);
  private readonly apple = inject(AppleSignIn);
  private readonly requests = inject(SignInRequests);
  private readonly setup = inject(SessionSetup);
  private readonly offers = inject(SignInOffers);
  private readonly shell = inject(Shell);
  private readonly navigation = inject(Navigation);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);

  /** Resolves when the reply was dealt with. A newer attempt to sign in ends the wait of an older one. */
  async useWeChat(place: IdentityPlace, options?: IdentityOptions): Promise<void> {
    const isNewest = this.requests.begin();
    const loginCode = await this.weChatCode(PLACES[place], isNewest);
    if (loginCode && isNewest()) await this.signIn(place, { loginCode }, options);
  }

  async useApple(place: IdentityPlace, options?: IdentityOptions): Promise<void> {
    const isNewest = this.requests.begin();
    const identity = await this.apple
      .signIn()
      .catch((error) => this.logger.info('Signing in with Apple failed', error));
    if (identity && isNewest()) await this.signIn(place, identity, options);
  }

  /**
   * The road's second half, for a page that knows the identity already. Returns whether it has failed, so that nothing
   * follows; whoever has left or taken another way in has not.
   */
  async signIn(place: IdentityPlace, identity: Identity, options: IdentityOptions = {}): Promise<boolean> {
    const ask =
      place === 'account'
        ? this.requests.lookUp(identity)
        : this.requests.byIdentity(identity, options.asker);
    // The user has been told about a request that failed.
    const reply = (await ask.catch(() => null)) as Reply | null | undefined;
    if (reply === undefined || options.isAwaited?.() === false) return false;
    if (reply?.code === '200') await this.enter(place, identity, reply.data, options.form);
    if (reply?.code === '220') await this.bind(place, identity, reply.data, options.pages);
    if (reply?.code === '400') this.tell(PLACES[place].badRequest);
    if (reply?.code === '500') this.logger.info(`Signing in by WeChat or Apple: ${reply.message}`);
    return reply?.code !== '200' && reply?.code !== '220';
  }

  private async weChatCode({ isQuiet }: Habits, isNewest: () => boolean): Promise<string | undefined> {
    const complain = (text: string) => {
      if (!isQuiet && isNewest()) this.tell(text);
      return undefined;
    };
    try {
      if (!isQuiet && !(await this.weChat.isInstalled())) return complain('LOGIN.TOAST_01');
    } catch {
      return complain('LOGIN.TOAST_02');
    }
    return this.weChat.authorise().catch(() => complain('LOGIN.WEIXIN_FAULT'));
  }

  private async enter(
    place: IdentityPlace,
    identity: Identity,
    result: LoginResult,
    form?: SignInForm,
  ): Promise<void> {
    const kind = kindOf(identity);
    const way = PLACES[place][kind];
    if (!way) return;
    this.tell(TEXTS[kind].success);
    this.setup.run(way.road, result, form);
    const next: Record<Next, () => Promise<void>> = {
      offers: () => this.offers.present('identity', result),
      offersAtStart: () => this.offers.present('start', result),
      shell: () => this.shell.enterShell(),
      firstProfile: () => this.navigation.root.push('PerfectInformationPage'),
    };
    await next[way.next]();
  }

  /** The service does not know this identity: a phone number may tie it to an account. */
  private async bind(
    place: IdentityPlace,
    identity: Identity,
    data: Reply['data'] | null,
    pages = this.navigation.root,
  ): Promise<void> {
    const type = place === 'account' ? 'setting' : undefined;
    if (!type) this.tell(TEXTS[kindOf(identity)].unknown);
    if ('identityToken' in identity) {
      // The binding page has just used this identity; a second page would fare no better.
      if (place === 'binding') return;
      const { user: appleUser, identityToken, authorizationCode } = identity;
      const params = { isAppleLogin: '1', appleUser, identityToken, authorizationCode, type } as const;
      return pages.push('WeixinValidatePhonePage', params);
    }
    // The code can be used once, and the binding page has used it.
    const loginCode = place === 'binding' ? undefined : identity.loginCode;
    const { openid: openId, unionid: unionId } = data ?? {};
    const params = { isAppleLogin: '0', openId, unionId, loginCode, type } as const;
    return pages.push('WeixinValidatePhonePage', params);
  }

  private tell(key: string): void {
    this.commonService.showToast(this.translate.instant(key));
  }
}

const kindOf = (identity: Identity) => ('identityToken' in identity ? 'apple' : 'weChat');
