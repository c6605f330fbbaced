import { Injectable, inject } from '@angular/core';
import { PluginMissing } from '../../platform/bridge';
import { PushClient } from '../../platform/push-client';
import { StorageService } from '../storage.service';

const KEY = 'registrationID';

/** Sent where there are no push messages, as in a plain browser. */
const NO_PUSH = '111';

/** Stands in for a registration id that cannot be had: 20 characters at most. */
export function madeUpId(): string {
  return Math.random().toString(36).slice(2, 22);
}

/** The push registration id, which every sign-in sends so that the service can reach this phone. */
@Injectable({ providedIn: 'root' })
export class RegistrationId {
  private readonly storage = inject(StorageService);
  private readonly push = inject(PushClient);

  /** For the sign-in page, which a broken client does not keep from signing in. False: not now. */
  async readyForSignIn(): Promise<boolean> {
    if (this.storage.get(KEY)) return true;
    // What the client itself answers is no exception.
    const id = await this.ask().catch((error) => (error instanceof Error ? madeUpId() : ''));
    if (id) this.storage.set(KEY, id);
    return !!id;
  }

  /** After a registration. False: the push client failed, so that no sign-in follows. */
  async readyAfterRegistration(): Promise<boolean> {
    if (this.storage.get(KEY)) return true;
    try {
      this.storage.set(KEY, await this.ask());
      return true;
    } catch {
      return false;
    }
  }

  private ask(): Promise<string> {
    return this.push.registrationId().catch((error) => {
      if (error instanceof PluginMissing) return NO_PUSH;
      throw error;
    });
  }
}
