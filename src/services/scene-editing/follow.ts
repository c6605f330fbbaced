import type { WritableSignal } from '@angular/core';

/** A field that is being edited takes over what is stored for as long as the user has left it alone. */
export function follow<T>(field: WritableSignal<T>, before: T, now: T): void {
  if (JSON.stringify(field()) === JSON.stringify(before)) field.set(now);
}
