import { Injectable, inject } from '@angular/core';
import type { UserInfo } from '../../core/records/session';
import { SessionLife } from '../../core/session-life';
import { StorageService } from '../storage.service';

/** Knows who is signed in. */
@Injectable({ providedIn: 'root' })
export class Session {
  private readonly storage = inject(StorageService);
  private readonly life = inject(SessionLife);

  /** As the sign-in has described them. */
  get user(): UserInfo | undefined {
    return this.storage.get('logininfo')?.user;
  }

  get token(): string | null {
    return this.storage.get('token');
  }

  /** From the session set-up to the log-out, or to the moment in which the service no longer knows the session. */
  get isOn(): boolean {
    return this.life.isOn;
  }

  /** Whether the sign-in that brought this token is the newest. */
  is(token: string | null): boolean {
    return token === this.token;
  }

  /**
   * For what does not end with the session by itself, as requests and timers do. Call it when that begins; what comes
   * back tells later whether this is still the same session.
   *
   *     const isSameSession = this.session.mark();
   *     const picture = await this.photos.take(source);
   *     if (!isSameSession()) return;
   */
  mark(): () => boolean {
    const { token } = this;
    const mayAct = this.life.mark();
    return () => this.is(token) && mayAct();
  }
}
