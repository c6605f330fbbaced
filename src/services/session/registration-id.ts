import { Injectable } from '@angular/core';

/** The push registration id, which every sign-in sends so that the service can reach this phone. */
@Injectable({ providedIn: 'root' })
export class RegistrationId {
  /** For the sign-in page: a browser without push messages signs in with a made-up id. False: not now. */
  readyForSignIn(): Promise<boolean> {
    throw new Error('not built yet');
  }

  /** After a registration. False: the push client failed, so that no sign-in follows. */
  readyAfterRegistration(): Promise<boolean> {
    throw new Error('not built yet');
  }
}
