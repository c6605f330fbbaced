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
    const form = this.storage.get(KEY);
    if (!form) return null;
    // Earlier versions of the app kept passwords here.
    if (form.pwd || form.againPwd) this.write(form);
    const { mobileNum, isReme = false, autoLogin } = form;
    return { mobileNum, pwd: '', isReme, autoLogin };
  }

  /** The remembered password, or the empty text. */
  async password(): Promise<string> {
    if (!this.read()?.isReme) return '';
    await this.changes;
    return (await this.protectedStorage.read()) ?? '';
  }

  /**
   * Stores the form. Its password is remembered when `isReme` is true; in every other case none is left. Nobody waits
   * for the protected storage to do its part.
   */
  write({ mobileNum, pwd, isReme, autoLogin }: SignInForm): void {
    this.storage.set(KEY, { mobileNum, pwd: '', isReme, autoLogin });
    this.remember(isReme ? pwd : '');
  }

  /** The next start will not sign in by itself. What the user wants remembered stays. */
  stopAutoLogin(): void {
    const form = this.read();
    if (!form) return;
    this.storage.set(KEY, { ...form, autoLogin: false });
    if (form.isReme) void this.untickWithoutPassword();
    else this.remember('');
  }

  /** It may no longer be the right one. What comes back remembers it again, should it still be. */
  forgetPassword(): () => void {
    const password = this.password();
    void password.then(() => this.remember(''));
    return () => void password.then((same) => this.remember(same));
  }

  remove(): void {
    this.storage.remove(KEY);
    this.remember('');
  }

  private async untickWithoutPassword(): Promise<void> {
    if (await this.password()) return;
    const form = this.read();
    if (form && !form.autoLogin) this.storage.set(KEY, { ...form, isReme: false });
  }

  private remember(password: string | undefined): void {
    const { protectedStorage } = this;
    this.changes = this.changes
      .then(() => (password ? protectedStorage.write(password) : protectedStorage.remove()))
      .catch((error) => console.warn('The remembered password cannot be removed.', error));
  }
}
