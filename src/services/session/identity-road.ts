import { Injectable } from '@angular/core';
import type { PageStack } from '../../core/page-stack';
import type { AppleIdentity, WeChatIdentity } from './sign-in-requests';
import type { SignInForm } from './stored-logins';

/** Where a WeChat or Apple identity is used. */
export type IdentityPlace = 'start' | 'signIn' | 'binding' | 'registration' | 'account';

export interface IdentityRoadOptions {
  /** The binding page's form; its phone number is kept on the phone. */
  form?: SignInForm;
  /** Where the binding page opens for an unknown identity; the app's own stack unless given. */
  pages?: PageStack;
}

/** The way in by WeChat or Apple: asks the phone who the user is, then the service, then opens what follows. */
@Injectable({ providedIn: 'root' })
export class IdentityRoad {
  /** The whole road. A newer attempt ends the wait of an older one. */
  useWeChat(_place: IdentityPlace, _options?: IdentityRoadOptions): Promise<void> {
    throw new Error('not built yet');
  }

  useApple(_place: IdentityPlace, _options?: IdentityRoadOptions): Promise<void> {
    throw new Error('not built yet');
  }

  /** The road's second half, for a page that knows the identity already. Resolves when the reply was dealt with. */
  signInByWeChat(
    _place: IdentityPlace,
    _identity: WeChatIdentity,
    _options?: IdentityRoadOptions,
  ): Promise<void> {
    throw new Error('not built yet');
  }

  signInByApple(
    _place: IdentityPlace,
    _identity: AppleIdentity,
    _options?: IdentityRoadOptions,
  ): Promise<void> {
    throw new Error('not built yet');
  }
}
