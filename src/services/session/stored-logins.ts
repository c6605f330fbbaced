import { Injectable, inject } from '@angular/core';
import type { StoredLogin } from '../../core/records/session';
import { ProtectedStorage } from '../../platform/protected-storage';
import { StorageService } from '../storage.service';

const KEY = 'userLogin';

/** A sign-in form as a page holds it: with the password as typed. */
export type SignInForm = Partial<StoredLogin> & Pick<StoredLogin, 'mobileNum'>;

/**
 * The sign-in form kept on the phone. Its password lies in the phone's protected storage and nowhere else, and only
 * while the user wants it remembered.
 */
@Injectable({ providedIn: 'root' })
export class StoredLogins {
  private readonly storage = inject(StorageService);
  private readonly protectedStorage = inject(ProtectedStorage);
  /** One change after the other, so that the last one wins. */
  private changes: Promise<void> = Promise.resolve();

  /** What is stored; its `pwd` is always empty. */
  read(): StoredLogin | null {
    const form = this.storage.get<SignInForm>(KEY);
    // Earlier versions of the app kept the password here.
    if (form?.pwd) void this.write(form);
    return form && ({ ...form, pwd: '' } as StoredLogin);
  }

  /** The remembered password, or the empty text. */
  async password(): Promise<string> {
    if (!this.read()?.isReme) return '';
    await this.changes;
    return (await this.protectedStorage.read()) ?? '';
  }

  /** Stores the form. Its password is remembered when `isReme` is true; in every other case none is left. */
  write({ mobileNum, pwd, isReme, autoLogin }: SignInForm): Promise<void> {
    this.storage.set(KEY, { mobileNum, pwd: '', isReme, autoLogin });
    return this.remember(isReme ? pwd : '');
  }

  /** The next start will not sign in by itself. What the user wants remembered stays. */
  async stopAutoLogin(): Promise<void> {
    const form = this.read();
    if (!form) return;
    this.storage.set(KEY, { ...form, autoLogin: false });
    const isReme = !!(await this.password());
    this.storage.set(KEY, { ...form, autoLogin: false, isReme });
    if (!isReme) await this.remember('');
  }

  remove(): Promise<void> {
    this.storage.remove(KEY);
    return this.remember('');
  }

  private remember(password: string | undefined): Promise<void> {
    const { changes, protectedStorage } = this;
    this.changes = changes
      .then(() => (password ? protectedStorage.write(password) : protectedStorage.remove()))
      .catch((error) => console.warn('The remembered password cannot be removed.', error));
    return this.changes;
  }
}
