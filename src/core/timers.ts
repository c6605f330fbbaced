import { DestroyRef, inject } from '@angular/core';
import { SessionLife } from './session-life';

type Timer = ReturnType<typeof setTimeout>;

/**
 * The timers of one page or service: all of them end with it, and none starts after its end. One that was started in a
 * session also ends with that. Made while that page or service is being created.
 * A timer that is given a name replaces the running one of that name.
 */
export class Timers {
  private readonly running = new Map<string | symbol, Timer>();
  private readonly destroyRef = inject(DestroyRef);
  private readonly session = inject(SessionLife);
  private readonly outlivesSession: boolean;

  /** `outlivesSession` is for the app's own affairs, which go on whoever is signed in. */
  constructor({ outlivesSession = false } = {}) {
    this.outlivesSession = outlivesSession;
    this.destroyRef.onDestroy(() => this.stopAll());
  }

  /** Does something once, `ms` from now. */
  after(ms: number, action: () => void, name: string | symbol = Symbol()): void {
    this.stop(name);
    if (this.destroyRef.destroyed) return;
    const mayAct = this.mark();
    const timer = setTimeout(() => {
      this.running.delete(name);
      if (mayAct()) action();
    }, ms);
    this.running.set(name, timer);
  }

  /** Does something every `ms`, for the first time after that time. */
  every(ms: number, action: () => void, name: string | symbol = Symbol()): void {
    this.stop(name);
    if (this.destroyRef.destroyed) return;
    const mayAct = this.mark();
    const timer = setInterval(() => (mayAct() ? action() : this.stop(name)), ms);
    this.running.set(name, timer);
  }

  stop(name: string | symbol): void {
    // Browsers keep one list for both kinds of timers.
    clearTimeout(this.running.get(name));
    this.running.delete(name);
  }

  isRunning(name: string): boolean {
    return this.running.has(name);
  }

  stopAll(): void {
    for (const name of [...this.running.keys()]) this.stop(name);
  }

  private mark(): () => boolean {
    return this.outlivesSession ? () => true : this.session.mark();
  }
}
