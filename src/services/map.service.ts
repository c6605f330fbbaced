import { Injectable, inject } from '@angular/core';
import type { FoundPlace, MapPoint } from '../core/records/place';
import { settings } from '../core/settings';
import { Phone } from '../platform/phone';
import { HttpService, type RequestOptions } from './requests/http.service';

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

/** An address of the map service. It takes its values as they are, but for what would change the query's meaning. */
export function mapAddress(path: string, values: Record<string, string | undefined>): string {
  const escaped = (value: unknown) => String(value ?? '').replace(/[%&#+]/g, encodeURIComponent);
  const query = Object.entries(values).map(([name, value]) => `${name}=${escaped(value)}`);
  return `${settings.mapHost}${path}?${query.join('&')}`;
}

@Injectable({ providedIn: 'root' })
export class MapService {
  private readonly httpService = inject(HttpService);
  private readonly phone = inject(Phone);
  private searches = 0;

  /** Asks what the place at a position is called. */
  reverseGeocode(
    latitude?: number | string,
    longitude?: number | string,
    options?: RequestOptions,
  ): Promise<Geocoding> {
    const query = new URLSearchParams({
      location: `${latitude},${longitude}`,
      output: 'json',
      pois: '1',
      latest_admin: '1',
      ak: settings.BMAP_API_KEY,
      callback: CALLBACK,
    });
    return this.httpService.jsonp<Geocoding>(`${settings.mapHost}/geocoder/v2/?${query}`, CALLBACK, options);
  }

  /** Where an address lies; nothing when the map service does not know it. */
  async pointOf(address: string): Promise<MapPoint | undefined> {
    const values = { address, output: 'json', ak: settings.BMAP_API_KEY };
    const callback = 'showLocationServicePoint';
    const result = await this.geocode<{ location?: MapPoint }>(values, { ...values, callback });
    return result?.location;
  }

  /** The city and district of a point in one text; nothing when the map service does not know them. */
  async cityAt({ lat, lng }: MapPoint): Promise<string | undefined> {
    const location = `${lat},${lng}`;
    const values = { location, output: 'json', pois: '0', latest_admin: '1', ak: settings.BMAP_API_KEY };
    const result = await this.geocode<Geocoding['result']>(values, {
      callback: 'renderReverseGoHere',
      ...values,
    });
    const place = result?.addressComponent;
    return place && [place.city, place.district].join('');
  }

  /** An iPhone asks for the form of a script, everything else for the plain record. */
  private async geocode<T>(
    plain: Record<string, string>,
    asScript: { callback: string },
  ): Promise<T | undefined> {
    const answer: unknown = await (this.phone.isIos
      ? this.httpService.jsonp(mapAddress('/geocoder/v2/', asScript), asScript.callback)
      : this.httpService.httpGet(mapAddress('/geocoder/v2/', plain)));
    return (answer as { result?: T } | null)?.result;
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
