import { Injectable, inject } from '@angular/core';
import { PageStack } from '../../core/navigation/page-stack';
import { Overlay } from '../../core/overlays/overlays';
import type { HomeDetail } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { HomeFlag } from '../dashboard/home-store';
import { HomeCreation } from '../home/home-creation';
import { LogOut } from '../session/log-out';
import { StorageService } from '../storage.service';

/** The answer of a sample that lay over the room, when its user wants to go on. */
export const ONWARDS = 'onwards';

/** Leads from the sample devices to what their user still lacks. Each page provides its own, beside `HomeCreation`. */
@Injectable()
export class RealThing {
  private readonly pages = inject(PageStack);
  private readonly storage = inject(StorageService);
  private readonly homeCreation = inject(HomeCreation);
  private readonly logOut = inject(LogOut);
  private readonly overlay = inject(Overlay, { optional: true });

  /** `flag` is 0 while the user has no home. */
  toDeviceAdd(place: 'virtual' | 'control', flag?: number, homeDetail?: HomeDetail): Promise<void> {
    // What follows ends at the root of its stack, which has to be the dashboard: the room below takes over.
    if (this.overlay) return this.overlay.close(ONWARDS);
    // Only a visitor of the demonstration has never signed in. Its pages must not live on to ask the real service.
    if (!this.storage.get('userLogin')) return this.logOut.leaveDemonstration();
    if (flag === HomeFlag.NO_HOME) return this.homeCreation.toFamilyAdd(place);
    return this.pages.push('BindingPage', { homeId: StaticVariable.currentHomeId, homeDetail });
  }
}
