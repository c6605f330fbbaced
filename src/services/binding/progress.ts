import { signal } from '@angular/core';
import type { Steps } from './steps';

/** A figure up to 100 that climbs with the time. */
export class Progress {
  readonly value = signal(0);

  constructor(private readonly steps: Steps) {}

  /** From 0, by `step` every `interval` milliseconds. */
  run(step: number, interval: number, highest = 100): void {
    this.value.set(0);
    const climb = () => {
      const next = this.value() + step;
      if (next < highest) this.value.set(next);
      else this.stopAt(highest);
    };
    this.steps.every(interval, climb, 'progress');
  }

  stopAt(value: number): void {
    this.steps.stop('progress');
    this.value.set(value);
  }
}
