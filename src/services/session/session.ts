import { Injectable, inject } from '@angular/core';
import type { UserInfo } from '../../core/records/session';
import { StorageService } from '../storage.service';

/** Knows who is signed in. */
@Injectable({ providedIn: 'root' })
export class Session {
  private readonly storage = inject(StorageService);

  /** As the sign-in has described them. */
  get user(): UserInfo | undefined {
    return this.storage.get('logininfo')?.user;
  }

  get token(): string | null {
    return this.storage.get('token');
  }

  /** Whether the session with this token is the present one. */
  is(token: string | null): boolean {
    return token === this.token;
  }

  /**
   * Call before asking anything; what comes back tells later whether this is still the session that asked.
   *
   *     const isSameSession = this.session.mark();
   *     const reply = await request;
   *     if (!isSameSession()) return;
   */
  mark(): () => boolean {
    const { token } = this;
    return () => this.is(token);
  }
}
