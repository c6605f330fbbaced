import { Injectable, inject } from '@angular/core';
import type { FoundPlace } from '../core/records/place';
import { settings } from '../core/settings';
import { HttpService } from './requests/http.service';

/** The map service's answer about a position. */
export interface Geocoding {
  /** 0 when it knows the place. */
  status: number;
  result: {
    business?: string;
    addressComponent: {
      /** 0 is China. */
      country_code?: number;
      adcode: string;
      province: string;
      city: string;
      district?: string;
      street?: string;
      street_number?: string;
    };
  };
}

const CALLBACK = 'showLocation';
/** Nothing is held up by a search, so it may take its time. */
const LONGEST_SEARCH = 60_000;

@Injectable({ providedIn: 'root' })
export class MapService {
  private readonly httpService = inject(HttpService);
  private searches = 0;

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

  /** The ids of the places in a city that fit a text, best first. */
  async suggestPlaces(text: string, city: string): Promise<string[]> {
    const query = { query: text, region: city, city_limit: 'true', output: 'json' };
    const suggestions = await this.search<{ uid?: string }>('suggestion', query);
    return suggestions.flatMap(({ uid }) => uid || []);
  }

  placeDetails(uids: readonly string[]): Promise<FoundPlace[]> {
    return this.search<FoundPlace>('detail', { uids: uids.join(','), output: 'json', scope: '2' });
  }

  /** A search runs while the user types, so its failure shows nothing. */
  private async search<T>(path: string, values: Record<string, string>): Promise<T[]> {
    const callback = `showPlaces${++this.searches}`;
    const query = new URLSearchParams({ ...values, ak: settings.BMAP_API_KEY, callback });
    const address = `${settings.mapHost}/place/v2/${path}?${query}`;
    const answer = await this.httpService.jsonp<{ result?: T[] }>(
      address,
      callback,
      { noNetTip: true },
      LONGEST_SEARCH,
    );
    return Array.isArray(answer?.result) ? answer.result : [];
  }
}
