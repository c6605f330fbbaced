import { DestroyRef, Injectable, inject } from '@angular/core';

/**
 * From a sign-in to its end. What began in between ends with it: timers, what was asked of the service and the phone,
 * pages on their way, and what lies over the pages. What began while nobody was signed in is the app's own and goes on.
 */
@Injectable({ providedIn: 'root' })
export class SessionLife {
  private present?: symbol;
  private readonly endings = new Set<() => void>();

  get isOn(): boolean {
    return !!this.present;
  }

  /** Whoever was signed in before is so no longer. */
  begin(): void {
    this.end();
    this.present = Symbol();
  }

  end(): void {
    if (!this.present) return;
    this.present = undefined;
    for (const ending of [...this.endings]) ending();
  }

  /** Call when something begins; what comes back tells later whether it may still act. */
  mark(): () => boolean {
    const { present } = this;
    return () => !present || present === this.present;
  }

  /** Hands an answer on to the session that asked. Once that is over, neither a success nor a failure ever comes. */
  async answer<T>(answer: Promise<T>): Promise<T> {
    const mayAct = this.mark();
    try {
      return await answer;
    } finally {
      if (!mayAct()) await new Promise(() => undefined);
    }
  }

  /** For what has to be put in order at the end. Call it while the page or service that does so is being created. */
  onEnd(ending: () => void): void {
    this.endings.add(ending);
    inject(DestroyRef).onDestroy(() => this.endings.delete(ending));
  }
}
