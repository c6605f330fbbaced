import { Injectable } from '@angular/core';
import type { LoginResult } from '../../core/records/session';

export type OfferingRoad = 'password' | 'identity' | 'start';

@Injectable({ providedIn: 'root' })
export class SignInOffers {
  /**
   * Puts to the user what the service asks at a sign-in, and opens the shell once nothing is left to answer.
   * `setUp` is the session set-up of a road on which it waits for the answers.
   */
  present(_road: OfferingRoad, _result: LoginResult, _setUp?: () => Promise<void>): Promise<void> {
    throw new Error('not built yet');
  }
}
