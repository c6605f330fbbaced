import { Injectable, inject } from '@angular/core';
import { settings } from '../core/settings';
import { HttpService } from './requests/http.service';

/** The map service's answer about a position. */
export interface Geocoding {
  /** 0 when it knows the place. */
  status: number;
  result: {
    business?: string;
    addressComponent: { adcode: string; province: string; city: string; district?: string; street?: string };
  };
}

const CALLBACK = 'showLocation';

@Injectable({ providedIn: 'root' })
export class MapService {
  private readonly httpService = inject(HttpService);

  /** Asks what the place at a position is called. */
  reverseGeocode(latitude?: number | string, longitude?: number | string): Promise<Geocoding> {
    const query = new URLSearchParams({
      location: `${latitude},${longitude}`,
      output: 'json',
      pois: '1',
      latest_admin: '1',
      ak: settings.BMAP_API_KEY,
      callback: CALLBACK,
    });
    return this.httpService.jsonp<Geocoding>(`${settings.mapHost}/geocoder/v2/?${query}`, CALLBACK);
  }
}
