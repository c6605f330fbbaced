import { Injectable } from '@angular/core';

/**
 * Which push messages this phone gets: those for its user's phone number and those for the user's homes. The newest
 * wish counts; a failed one is tried again, once a minute, five times in all.
 */
@Injectable({ providedIn: 'root' })
export class PushTags {
  /** One tag for each home; no homes, no tags. */
  follow(_homes: { homeId: number | string }[]): void {
    throw new Error('not built yet');
  }

  /** The user's phone number. */
  setAlias(_phoneNo: string): void {
    throw new Error('not built yet');
  }

  /** From now on this phone gets nobody's messages. */
  forgetUser(): void {
    throw new Error('not built yet');
  }
}
