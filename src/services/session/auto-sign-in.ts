import { Injectable } from '@angular/core';

/** Signs the last user in again, by the same road, unless that user logged out. */
@Injectable({ providedIn: 'root' })
export class AutoSignIn {
  /** Call when the cloud service has answered for the first time. Does something once in a run at most. */
  start(): Promise<void> {
    throw new Error('not built yet');
  }
}
