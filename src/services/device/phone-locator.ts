import { Injectable, inject } from '@angular/core';
import type { PhoneLocation } from '../../core/records/session';
import { Logger } from '../../platform/logger';
import { Position, type PositionFix } from '../../platform/position';
import { type Geocoding, MapService } from '../map.service';

/** For so long the last position is good enough, counted from the start of its request. */
const REUSED_FOR = 5000;

/** Finds out where the phone is and what that place is called. */
@Injectable({ providedIn: 'root' })
export class PhoneLocator {
  private readonly position = inject(Position);
  private readonly mapService = inject(MapService);
  private readonly logger = inject(Logger);
  private lastLocateTime = 0;
  private lastLocateObj?: PhoneLocation;

  /** Nothing when it was asked only a moment ago and no position has ever been found. */
  async locate(): Promise<PhoneLocation | undefined> {
    const age = Date.now() - this.lastLocateTime;
    // The clock may have been set back since.
    if (age >= 0 && age < REUSED_FOR) {
      this.logger.info('Position: the last one is used again.');
      return this.lastLocateObj;
    }
    this.lastLocateTime = Date.now();
    try {
      const fix = await this.position.fix();
      this.lastLocateObj = locationOf(fix, await this.geocode(fix));
      this.logger.info('Position: found.');
      return this.lastLocateObj;
    } catch (error) {
      this.logger.warn(`Position: ${(error as Error)?.message}`);
      throw error;
    }
  }

  private async geocode({ latitude, longitude }: PositionFix): Promise<Geocoding['result']> {
    const { status, result } = await this.mapService.reverseGeocode(latitude, longitude);
    if (status !== 0) throw new Error(`The map service answered with status ${status}.`);
    return result;
  }
}

/** A browser's fix has no names, so the map service's stand in for them. */
export function locationOf(
  fix: PositionFix,
  { business, addressComponent: place }: Geocoding['result'],
): PhoneLocation {
  return {
    lat: fix.latitude,
    lng: fix.longitude,
    regionCode: place.adcode,
    provinceName: fix.province || place.province || '',
    cityName: fix.city || place.city || '',
    districtName: fix.district || place.district || '',
    position2: business || place.street || fix.street || fix.locationDescribe || '无',
  };
}
