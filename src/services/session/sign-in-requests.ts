import { Injectable } from '@angular/core';
import type { LoginResult, ResponseEnvelope } from '../../core/records/session';

/** What WeChat gave: a code for one use, and the identity behind it once the service has told it. */
export interface WeChatIdentity {
  loginCode?: string;
  openId?: string;
}

export interface AppleIdentity {
  appleUser: string;
  identityToken: string;
  authorizationCode: string;
}

/** Nothing when a newer sign-in has begun meanwhile: its answer is the one that counts. */
export type SignInReply = Promise<ResponseEnvelope<LoginResult> | undefined>;

/** The requests that sign somebody in. Each goes out without a session and ends the demonstration. */
@Injectable({ providedIn: 'root' })
export class SignInRequests {
  byPassword(
    _form: { mobileNum: string; pwd: string },
    _options?: { version?: string; timeout?: number },
  ): SignInReply {
    throw new Error('not built yet');
  }
}
