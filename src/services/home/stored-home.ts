import { Injectable, inject } from '@angular/core';
import { sameId } from '../../core/ids';
import type { HomeDetail } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { StorageService } from '../storage.service';

/** The home that was loaded last, kept for the pages that do not ask for it themselves. */
@Injectable({ providedIn: 'root' })
export class StoredHome {
  private readonly storage = inject(StorageService);

  /** After a change of home this is the former one until the new one has answered. */
  read(): HomeDetail | undefined {
    return this.storage.get('homeDetail') ?? undefined;
  }

  /** The stored home, unless another has become the current one. */
  current(): HomeDetail | undefined {
    const home = this.read();
    return sameId(home?.homeId, StaticVariable.currentHomeId) ? home : undefined;
  }

  /** Without a home, none is stored from now on. */
  write(home: HomeDetail | undefined): void {
    if (!home) return this.storage.remove('homeDetail');
    this.storage.set('homeDetail', home);
    this.storage.set('currentBoxList', home.boxList ?? []);
  }

  /** The current home is not the user's any more, and no other has taken its place yet. */
  forgetCurrent(): void {
    StaticVariable.currentHomeId = '';
    this.storage.remove('currentHomeId', 'homeDetail');
  }
}
