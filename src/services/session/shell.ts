import { Injectable } from '@angular/core';

/** The one way into the part of the app that needs a signed-in user. */
@Injectable({ providedIn: 'root' })
export class Shell {
  /** After a sign-in a fresh shell opens in place of an open one; without a new one the home tab shows. */
  enterShell(): Promise<void> {
    throw new Error('not built yet');
  }
}
