import { Injectable, inject } from '@angular/core';
import type { MapPoint } from '../../core/records/place';
import type { ServicePoint } from '../../core/records/service-information';
import type { RegionEntry, Rows } from '../../core/records/service-order';
import { type BrowserOptions, InAppBrowser } from '../../platform/other-apps/in-app-browser';
import { Phone } from '../../platform/phone';
import { Position } from '../../platform/position';
import { locationOf } from '../device/phone-locator';
import { MapService, mapAddress } from '../map.service';
import { regionQuery } from './regions';
import { rowsOf } from './service-order';
import { BRAND_ID, ServiceOrderClient } from './service-order-client';

export interface MyLocation {
  myLat: number;
  myLng: number;
}

/** A tapped service point with what the search knew about the phone. */
export interface ChosenPoint {
  region?: RegionEntry;
  clickObj: ServicePoint;
  myLocation?: MyLocation;
}

/** How the map service's pages want their callers named. */
const PAGE_VALUES = { output: 'html', src: 'webapp.baidu.openAPIdemo' };

const browserWith = (toolbarHeight: number): BrowserOptions => ({
  target: '_blank',
  toolbar: { height: toolbarHeight, showsPageTitle: true },
  closeButton: {
    picture: 'icon_close',
    pressedPicture: 'icon_close',
    density: 2,
    align: 'left',
    event: 'closePressed',
  },
  backKeyCloses: true,
});

/** Every "%" of the address begins an escape already, and stays. Half an emoji cannot be encoded. */
const encodedWhole = (address: string) =>
  encodeURI(address.replace(/\p{Surrogate}/gu, '')).replaceAll('%25', '%');

/** Finds the service points near the phone, and the way to one. A step that gets no answer fails. */
@Injectable({ providedIn: 'root' })
export class ServicePoints {
  private readonly client = inject(ServiceOrderClient);
  private readonly position = inject(Position);
  private readonly mapService = inject(MapService);
  private readonly browser = inject(InAppBrowser);
  private readonly phone = inject(Phone);

  async getRegion(): Promise<RegionEntry[]> {
    return rowsOf(await this.client.sendServiceRequest<Rows<RegionEntry>>('REGION_QUERY', regionQuery()));
  }

  /** Where the phone is: province, city and district in one text, and its degrees. */
  async locate(): Promise<{ position: string; loction: MyLocation }> {
    const fix = await this.position.fix();
    const loction = { myLat: fix.latitude, myLng: fix.longitude };
    const named = [fix.province, fix.city, fix.district].join('');
    if (named) return { position: named, loction };
    const place = locationOf(fix, (await this.mapService.reverseGeocode(fix.latitude, fix.longitude)).result);
    return { position: place.provinceName + place.cityName + place.districtName, loction };
  }

  async getServerInfoByRegion(regionId: string): Promise<ServicePoint[]> {
    const params = { regionId, brand_id: BRAND_ID };
    const reply = await this.client.sendServiceRequest<Rows<ServicePoint>>('SERVER_INFO_BY_REGION', params, [
      'regionId',
    ]);
    return rowsOf(reply);
  }

  openRoute({ clickObj, myLocation, region }: ChosenPoint, pointCity: string): void {
    const address = mapAddress('/direction', {
      origin: `latlng:${myLocation?.myLat ?? ''},${myLocation?.myLng ?? ''}|name:我的位置`,
      destination: clickObj.address,
      mode: 'driving',
      origin_region: region?.city,
      destination_region: pointCity,
      coord_type: 'bd09ll',
      ...PAGE_VALUES,
    });
    if (this.phone.isIos) this.browser.open(encodedWhole(address), browserWith(64));
    else this.browser.open(address, browserWith(44));
  }

  /** Until a route has told the point's own city, the phone's district stands in for it. */
  openSurroundings({ clickObj, region }: ChosenPoint, { lat, lng }: MapPoint, pointCity?: string): void {
    const address = mapAddress('/place/search', {
      query: clickObj.address,
      location: `${lat},${lng}`,
      radius: '1000',
      region: pointCity ?? [region?.city, region?.region_name].join(''),
      ...PAGE_VALUES,
    });
    this.browser.open(address, browserWith(64));
  }
}
