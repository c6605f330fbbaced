import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { isPresent, sameId } from '../../core/ids';
import type { HomeDetail } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { StorageService } from '../storage.service';

/**
 * Which of the user's homes the app is about, now and at the next start, and what was last loaded of it. Whoever only
 * wants to know reads `StaticVariable.currentHomeId`, and `homeIsChange` tells of another.
 */
@Injectable({ providedIn: 'root' })
export class CurrentHome {
  private readonly storage = inject(StorageService);
  private readonly events = inject(EventBus);

  /** Without an id, the user has no home. */
  choose(homeId: number | string | undefined): void {
    StaticVariable.currentHomeId = homeId ?? '';
    if (isPresent(homeId)) this.storage.set('currentHomeId', homeId);
    else this.storage.remove('currentHomeId', 'homeDetail');
    this.events.publish('homeIsChange', true);
  }

  /** This one is not the user's any more. */
  forget(homeId: number | string | undefined): void {
    if (sameId(homeId, StaticVariable.currentHomeId)) this.choose(undefined);
  }

  /** Call before asking anything about it; what comes back tells later whether it is still the current one. */
  mark(): () => boolean {
    const { currentHomeId } = StaticVariable;
    return () => String(currentHomeId) === String(StaticVariable.currentHomeId);
  }

  /** What was loaded last. After a change of home this is the former one until the new one has answered. */
  read(): HomeDetail | undefined {
    return this.storage.get('homeDetail') ?? undefined;
  }

  /** The same, unless another has become the current one. */
  loaded(): HomeDetail | undefined {
    const home = this.read();
    return sameId(home?.homeId, StaticVariable.currentHomeId) ? home : undefined;
  }

  /** Without a home, none is stored from now on. */
  write(home: HomeDetail | undefined): void {
    if (!home) return this.storage.remove('homeDetail');
    this.storage.set('homeDetail', home);
    this.storage.set('currentBoxList', home.boxList ?? []);
  }
}
