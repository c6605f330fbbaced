import { Injectable } from '@angular/core';
import type { StoredLogin } from '../../core/records/session';

/** A sign-in form as a page holds it: with the password as typed. */
export interface SignInForm extends Partial<StoredLogin> {
  mobileNum: string;
}

/**
 * The sign-in form kept on the phone. Its password lies in the phone's protected storage and nowhere else, and only
 * while the user wants it remembered.
 */
@Injectable({ providedIn: 'root' })
export class StoredLogins {
  /** What is stored; its `pwd` is always empty. */
  read(): StoredLogin | null {
    throw new Error('not built yet');
  }

  /** The remembered password, or the empty text. */
  password(): Promise<string> {
    throw new Error('not built yet');
  }

  /** Stores the form. Its password is remembered when `isReme` is true; in every other case none is left. */
  write(_form: SignInForm): Promise<void> {
    throw new Error('not built yet');
  }

  /** The next start will not sign in by itself. What the user wants remembered stays. */
  stopAutoLogin(): Promise<void> {
    throw new Error('not built yet');
  }

  remove(): Promise<void> {
    throw new Error('not built yet');
  }
}
