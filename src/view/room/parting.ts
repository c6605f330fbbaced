import { DestroyRef, inject } from '@angular/core';
import { StaticVariable } from '../../core/static-variable';

/**
 * What a page does once when it is left: as soon as it is asked to go, or else when a swipe has closed it. A page that
 * goes with the session has nobody left to tell. Call it while the page is being created.
 */
export function onParting(action: () => void): () => void {
  let hasParted = false;
  const part = () => {
    if (!hasParted) action();
    hasParted = true;
  };
  inject(DestroyRef).onDestroy(() => StaticVariable.POP_TO_LOGIN || part());
  return part;
}
