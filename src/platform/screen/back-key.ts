import { Injectable } from '@angular/core';

/** The framework closes its own dialogs at 100 and its menu at 99; the app decides that itself. */
const ABOVE_THE_FRAMEWORK = 110;
/** What a tap opens is often asked for first. Pressed so soon after it, the key means what is about to come. */
const AFTER_TAP = 400;

interface BackEvent extends Event {
  detail: { register(priority: number, handler: () => void): void };
}

/** The key that Android phones go back with. */
@Injectable({ providedIn: 'root' })
export class BackKey {
  /** The handler alone decides what the key does. */
  onPress(handler: () => void): void {
    let tappedAt = -Infinity;
    window.addEventListener('click', () => (tappedAt = performance.now()), { capture: true });
    const press = () => {
      const left = tappedAt + AFTER_TAP - performance.now();
      if (left > 0) setTimeout(handler, left);
      else handler();
    };
    document.addEventListener('ionBackButton', (event) =>
      (event as BackEvent).detail.register(ABOVE_THE_FRAMEWORK, press),
    );
  }
}
