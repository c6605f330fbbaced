import { Injectable } from '@angular/core';

/** What the user did to end the session: each leaves something else behind on the phone. */
export type LogOutReason = 'wish' | 'credentialChange' | 'accountCancellation';

@Injectable({ providedIn: 'root' })
export class LogOut {
  /** Ends the session here and at the service, and goes back to the sign-in page. The caller has asked the user. */
  exit(_reason: LogOutReason = 'wish'): Promise<void> {
    throw new Error('not built yet');
  }
}
