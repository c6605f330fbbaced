import { Injectable, inject } from '@angular/core';
import { within } from '../core/within';
import { Bridge, PluginMissing } from './bridge';

/** Where the phone is. A browser knows only the degrees; the texts are then empty. */
export interface PositionFix {
  latitude: number;
  longitude: number;
  province: string;
  city: string;
  district: string;
  street: string;
  locationDescribe: string;
}

const LONGEST_WAIT = 20000;

@Injectable({ providedIn: 'root' })
export class Position {
  private readonly bridge = inject(Bridge);

  /** One fix, or a failure after 20 s at the latest. */
  fix(): Promise<PositionFix> {
    const fix = this.bridge
      .ask<PositionFix>('Location', 'getCurrentPosition', LONGEST_WAIT)
      .catch((error) => {
        if (error instanceof PluginMissing) return this.fixOfBrowser();
        throw error;
      });
    // A browser's own limit does not count the time in which it asks the user.
    return within(LONGEST_WAIT, fix);
  }

  private async fixOfBrowser(): Promise<PositionFix> {
    const { coords } = await new Promise<GeolocationPosition>((resolve, reject) =>
      navigator.geolocation.getCurrentPosition(resolve, reject, { timeout: LONGEST_WAIT }),
    );
    const noAddress = { province: '', city: '', district: '', street: '', locationDescribe: '' };
    return { latitude: coords.latitude, longitude: coords.longitude, ...noAddress };
  }
}
