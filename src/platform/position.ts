import { Injectable, inject } from '@angular/core';
import { within } from '../core/within';
import { Bridge, PluginMissing } from './bridge';

/** Where the phone is, in the map service's degrees. A browser knows only the degrees; the texts are then empty. */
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
    // A browser's degrees lie about a kilometre beside those in which homes and maps are kept.
    const { default: gcoord } = await import('gcoord');
    const [longitude, latitude] = gcoord.transform(
      [coords.longitude, coords.latitude],
      gcoord.WGS84,
      gcoord.BD09,
    );
    const noAddress = { province: '', city: '', district: '', street: '', locationDescribe: '' };
    return { latitude, longitude, ...noAddress };
  }
}
