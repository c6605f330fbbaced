import { Injectable, signal } from '@angular/core';

/** The places of the tab bar. The voice button in the middle is not a place one can be at. */
export const TABS = { home: 0, scenes: 1, service: 3, mine: 4 } as const;

/** Which tab shows. Any page may change it, such as one that leads to the scenes. */
@Injectable({ providedIn: 'root' })
export class Tabs {
  readonly selected = signal<number>(TABS.home);

  select(index: number): void {
    this.selected.set(index);
  }
}
