import { Injectable } from '@angular/core';

/** The framework closes its own dialogs at 100 and its menu at 99; the app decides that itself. */
const ABOVE_THE_FRAMEWORK = 110;

interface BackEvent extends Event {
  detail: { register(priority: number, handler: () => void): void };
}

/** The key that Android phones go back with. */
@Injectable({ providedIn: 'root' })
export class BackKey {
  /** The handler alone decides what the key does. */
  onPress(handler: () => void): void {
    document.addEventListener('ionBackButton', (event) =>
      (event as BackEvent).detail.register(ABOVE_THE_FRAMEWORK, handler),
    );
  }
}
