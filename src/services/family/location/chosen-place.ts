import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import type { AddressRegion, FoundPlace, MapPoint, PickedLocation } from '../../../core/records/place';
import type { PhoneLocation } from '../../../core/records/session';
import { Logger } from '../../../platform/logger';
import { MapService } from '../../map.service';
import { HttpService } from '../../requests/http.service';
import { type RegionCodes, type RegionNames, Regions, namesFrom, namesIn } from './regions';

export type Place = RegionNames & RegionCodes & MapPoint & { position2: string; altitude: number };

const REGION_LIST = 'assets/data/address.json';
/** Where the map starts for a home without a position. */
export const SOMEWHERE: MapPoint = { lat: 38.9, lng: 121.6 };
const OUTSIDE_MAINLAND = /香港|澳门|台湾/;

/** The place of a home while it is being chosen: on the wheel, on the map, by a search or by the phone's position. */
@Injectable()
export class ChosenPlace {
  private readonly httpService = inject(HttpService);
  private readonly mapService = inject(MapService);
  private readonly logger = inject(Logger);
  private readonly destroyRef = inject(DestroyRef);
  private regions?: Regions;
  private loading?: Promise<Regions | undefined>;
  /** A point on the map whose name has not come yet. It becomes the place only with that name. */
  private readonly tapped = signal<MapPoint | undefined>(undefined);

  readonly place = signal<Place>({ ...namesFrom([]), ...SOMEWHERE, position2: '', altitude: 0 });
  readonly names = computed(() => namesIn(this.place()));
  readonly marker = computed<MapPoint>(() => this.tapped() ?? this.place(), {
    equal: (one, other) => one.lat === other.lat && one.lng === other.lng,
  });

  change(fields: Partial<Place>): void {
    this.place.update((place) => ({ ...place, ...fields }));
  }

  /** The list of regions, with which the names get their codes. It is read once, or again after a failure. */
  getData(): Promise<Regions | undefined> {
    return (this.loading ??= this.httpService.httpGet<AddressRegion[]>(REGION_LIST).then(
      ({ data }) => {
        this.regions = new Regions(data);
        this.change(this.regions.codesOf(this.place()));
        return this.regions;
      },
      (error) => {
        this.logger.warn(String(error));
        return (this.loading = undefined);
      },
    ));
  }

  /** Nothing is known of the place but its region, so it moves to the centre of the city. */
  takeRegion(names: RegionNames): void {
    this.change({
      ...names,
      ...this.regions?.codesOf(names),
      ...this.regions?.centreOf(names),
      position2: '',
    });
  }

  /** Answers the key of the text that says why a point will not do. */
  async takePoint(point: MapPoint): Promise<string | undefined> {
    this.tapped.set(point);
    const answer = await this.mapService
      .reverseGeocode(point.lat, point.lng)
      .catch((error) => void this.logger.warn(String(error)));
    if (this.destroyRef.destroyed || this.tapped() !== point) return undefined;
    this.tapped.set(undefined);
    if (answer?.status !== 0) return undefined;
    const { country_code, province, city, district, adcode, street, street_number } =
      answer.result.addressComponent;
    if (Number(country_code) !== 0) return 'ADDRESS_UPDATE.INVALID_ADDRESS';
    if (OUTSIDE_MAINLAND.test(province)) return 'ADDRESS_UPDATE.NOT_SUPPORT_HK_TW_MACAO';
    const position2 = [street, street_number].join('');
    this.change({
      ...point,
      ...namesFrom([province, city, district ?? '']),
      districtCode: adcode,
      position2,
    });
    return undefined;
  }

  takePosition({ regionCode, ...position }: PhoneLocation): void {
    this.change({ ...position, districtCode: regionCode, ...this.regions?.codesOf(position) });
    void this.getData();
  }

  takeFound({ name, province, city, area, location }: FoundPlace): void {
    const [provinceName, cityName, districtName] = this.names();
    const names = namesFrom([province || provinceName, city || cityName, area || districtName]);
    this.change({ ...names, position2: name, ...(location && { lat: location.lat, lng: location.lng }) });
    this.lookUpDistrict();
  }

  lookUpDistrict(): void {
    this.change({ ...this.regions?.districtCodeOf(this.place()) });
  }

  /** The key of the text that says what is still missing. */
  fault(): string | undefined {
    const { position2, provinceName, cityName, districtName } = this.place();
    if (!position2) return 'ADDRESS_UPDATE.MSG_1';
    if (!provinceName) return 'ADDRESS_UPDATE.NULL_PROVINCE';
    if (!cityName) return 'ADDRESS_UPDATE.NULL_CITY';
    return districtName ? undefined : 'ADDRESS_UPDATE.NULL_DISTRICT';
  }

  picked(): PickedLocation {
    const { lat, lng, provinceCode, cityCode, districtCode, ...rest } = this.place();
    const codes = { provinceCode, cityCode, districtCode };
    return { ...rest, ...codes, position1: this.names().join(' '), latitude: lat, longitude: lng };
  }
}
