import { DestroyRef, Injectable, inject } from '@angular/core';
import { PageStack } from '../../core/navigation/page-stack';
import { Timers } from '../../core/timers';
import { Phone } from '../../platform/phone';
import { LocationGate } from '../device/location-gate';

/** From where a home is created, and on which phones its creation then ends as a new user's does. */
const AS_NEW_USER = {
  dashboard: 'on iOS',
  virtual: 'on iOS',
  control: 'never',
  homeList: 'never',
  firstChoice: 'always',
} as const;
export type CreationPlace = keyof typeof AS_NEW_USER;

/** The time that the list of homes gives an iOS phone for its own question. */
const PAUSE = 1000;

/** Opens the creation of a home, which starts from the phone's position if it may. Each page provides its own. */
@Injectable()
export class HomeCreation {
  private readonly pages = inject(PageStack);
  private readonly locationGate = inject(LocationGate);
  private readonly phone = inject(Phone);
  private readonly destroyRef = inject(DestroyRef);
  private readonly timers = new Timers();
  private attempts = 0;

  async toFamilyAdd(place: CreationPlace): Promise<void> {
    const attempt = ++this.attempts;
    const passage = await this.locationGate.pass(place, this.destroyRef);
    if (passage === 'closed' || attempt !== this.attempts) return;
    const isNewUser =
      AS_NEW_USER[place] === 'always' || (AS_NEW_USER[place] === 'on iOS' && this.phone.isIos);
    const open = () =>
      this.pages.push('FamilyAddPage', {
        ...(passage === 'declined' && { defaultAddress: 1 }),
        ...(isNewUser && { newUser: 1 }),
      });
    if (passage === 'declined' || place !== 'homeList' || !this.phone.isIos) return open();
    this.timers.after(PAUSE, passage === 'undecided' ? () => this.toFamilyAdd(place) : open, 'pause');
  }

  /** The user has gone elsewhere: what is still waited for opens nothing. */
  forget(): void {
    this.attempts++;
    this.timers.stop('pause');
  }
}
