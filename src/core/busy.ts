import { signal } from '@angular/core';

/** For a control that takes no second tap while what the first one began is under way. */
export class Busy {
  readonly isOn = signal(false);

  /** Work that comes while other work runs is not started, and brings nothing back. */
  async run<T>(work: () => Promise<T>): Promise<T | undefined> {
    if (this.isOn()) return undefined;
    this.isOn.set(true);
    try {
      return await work();
    } finally {
      this.isOn.set(false);
    }
  }
}
