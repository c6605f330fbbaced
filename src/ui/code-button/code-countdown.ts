import { computed, signal } from '@angular/core';
import { Timers } from '../../core/timers';

const SECONDS = 60;

/** How long the user has to wait for the next code. Made while its page is being created, and ends with it. */
export class CodeCountdown {
  private readonly timers = new Timers();
  /** Undefined while a code may be asked for. */
  readonly secondsLeft = signal<number | undefined>(undefined);
  readonly isRunning = computed(() => this.secondsLeft() !== undefined);
  /** Whether a code was asked for before. */
  readonly wasStarted = signal(false);

  start(): void {
    // By the clock: the phone stops all timers while the user reads the message with the code.
    const startedAt = Date.now();
    const count = () => {
      const left = SECONDS - 1 - Math.round((Date.now() - startedAt) / 1000);
      if (left >= 0) this.secondsLeft.set(left);
      else this.stop();
    };
    this.wasStarted.set(true);
    this.timers.every(1000, count, 'countdown');
    count();
  }

  stop(): void {
    this.timers.stop('countdown');
    this.secondsLeft.set(undefined);
  }
}
