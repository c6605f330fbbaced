import { DestroyRef, inject } from '@angular/core';

type Timer = ReturnType<typeof setTimeout>;

/**
 * The timers of one page or service: all of them end with it, and none starts after its end. Made while that page or service is being created.
 * A timer that is given a name replaces the running one of that name.
 */
export class Timers {
  private readonly running = new Map<string | symbol, Timer>();
  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    this.destroyRef.onDestroy(() => this.stopAll());
  }

  /** Does something once, `ms` from now. */
  after(ms: number, action: () => void, name: string | symbol = Symbol()): void {
    this.stop(name);
    if (this.destroyRef.destroyed) return;
    const timer = setTimeout(() => {
      this.running.delete(name);
      action();
    }, ms);
    this.running.set(name, timer);
  }

  /** Does something every `ms`, for the first time after that time. */
  every(ms: number, action: () => void, name: string | symbol = Symbol()): void {
    this.stop(name);
    if (this.destroyRef.destroyed) return;
    this.running.set(name, setInterval(action, ms));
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
}
