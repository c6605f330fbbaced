import { Injectable } from '@angular/core';
import type { LoginResult } from '../../core/records/session';
import type { SignInForm } from './stored-logins';

/** The ways in. Each one sets the session up a little differently. */
export type SignInRoad =
  | 'password'
  | 'weChat'
  | 'apple'
  | 'passwordAtStart'
  | 'weChatAtStart'
  | 'appleAtStart'
  | 'weChatAfterBinding'
  | 'appleAfterBinding'
  | 'passwordAfterRegistration'
  | 'weChatAtRegistration'
  | 'passwordAfterCodeStep';

@Injectable({ providedIn: 'root' })
export class SessionSetup {
  /**
   * Turns a successful sign-in reply into a session: token, homes, push tags, refresh periods, reminder. The form is
   * the page's own; roads that store none ignore it. Resolves when the next page may open.
   */
  run(_road: SignInRoad, _result: LoginResult, _form?: SignInForm): Promise<void> {
    throw new Error('not built yet');
  }
}
