/**
 * A touch ends on the element where it began, and is heard nowhere else when that one has been taken away meanwhile.
 * Hand in the same `action` for every touch: an element keeps it only once.
 */
export function onTouchEnd({ target }: Event, action: (end: Event) => void): void {
  for (const end of ['touchend', 'touchcancel']) target?.addEventListener(end, action, { passive: true });
}
