import { DestroyRef, inject } from '@angular/core';
import { Logger } from '../logger';

/** Keeps the screen on for as long as the page lives that is being created. A phone may refuse; that is only logged. */
export function keepScreenAwake(): void {
  const logger = inject(Logger);
  const ask = (wish: 'keepAwake' | 'allowSleep') =>
    import('@capacitor-community/keep-awake')
      .then(({ KeepAwake }) => KeepAwake[wish]())
      .catch((error) => logger.warn(`${wish}: ${error}`));
  const awake = ask('keepAwake');
  inject(DestroyRef).onDestroy(() => void awake.then(() => ask('allowSleep')));
}
