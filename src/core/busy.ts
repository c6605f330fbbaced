import { signal } from '@angular/core';

/** For a control that takes no second tap while what the first one began is under way. */
export class Busy {
  readonly isOn = signal(false);

  async run(work: () => Promise<unknown>): Promise<void> {
    if (this.isOn()) return;
    this.isOn.set(true);
    try {
      await work();
    } finally {
      this.isOn.set(false);
    }
  }
}
