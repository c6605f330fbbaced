import { DestroyRef, Injectable, inject } from '@angular/core';

/** The menus that hang from a page's buttons just now. */
@Injectable({ providedIn: 'root' })
export class Menus {
  private readonly open = new Set<() => void>();

  /** Call while the menu is being created. */
  register(close: () => void): void {
    this.open.add(close);
    inject(DestroyRef).onDestroy(() => this.open.delete(close));
  }

  /** Returns whether one was open. */
  closeAll(): boolean {
    const open = [...this.open];
    for (const close of open) close();
    return open.length > 0;
  }
}
