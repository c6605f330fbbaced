import { DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { sameId } from '../../core/ids';
import { Questions } from '../../core/questions';
import type { GatewayRecord, HomeDetail, WeatherRecord } from '../../core/records/home';
import type { Flag, ResponseEnvelope } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { CurrentHome } from '../home/current-home';
import { type Refusals, keyOfHome } from '../home/service-answers';
import { MapService } from '../map.service';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { HomeStore, type Place, type Weather } from './home-store';

const MUNICIPALITIES = ['北京市', '天津市', '上海市', '重庆市'];

const BATTERY_NOTICE = 10_000;

/** All of this comes along with the home: no user has asked for it. */
const QUIETLY = { noNetTip: true };

const REFUSED: Refusals = { '400': 'COMMON.ERROR_PARAM', '500': 'COMMON.ERROR_SERVER' };

/** Nothing when the address does not name the city. */
export function placeOf(position1?: string | null): Place | undefined {
  const [province, city, area] = position1?.split(' ') ?? [];
  return city ? { province, city, area, isMunicipality: MUNICIPALITIES.includes(province) } : undefined;
}

export function weatherOf({ l, p }: WeatherRecord): Weather {
  return {
    code: l.l5,
    temperature: l.l1,
    humidity: l.l2,
    time: l.createTimeStr?.slice(0, -3) ?? '',
    air: p?.p2 ?? '',
    pm25: p?.p1 || '- -',
  };
}

/** What is around the devices: the home's place, its weather, and batteries that should be taken out. */
@Injectable()
export class Surroundings {
  private readonly store = inject(HomeStore);
  private readonly httpService = inject(HttpService);
  private readonly currentHome = inject(CurrentHome);
  private readonly mapService = inject(MapService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly destroyRef = inject(DestroyRef);
  private readonly timers = new Timers();
  private readonly weatherQuestions = new Questions();

  /** Only whoever waits for it is told of a refusal. */
  async getWeather(regionCode: string | undefined, isAwaited: boolean): Promise<void> {
    if (!regionCode) return;
    const address = this.urlService.getUrl(keyOfHome('WEATHER'), { regionCode });
    const isNewest = this.weatherQuestions.ask();
    const request = this.httpService.httpGet<WeatherRecord>(address, QUIETLY);
    const weather = await this.ask(request, isAwaited ? REFUSED : {});
    if (weather?.l && isNewest()) this.store.weather.set(weatherOf(weather));
  }

  /** From the home's address, or from the map when the address is too short. */
  async fixedPosition({ position1, positionLat, positionLng }: HomeDetail): Promise<void> {
    const place = placeOf(position1);
    if (place) return this.store.place.set(place);
    const isCurrent = this.currentHome.mark();
    try {
      const { status, result } = await this.mapService.reverseGeocode(positionLat, positionLng, QUIETLY);
      if (status !== 0 || !isCurrent()) return;
      const { province, city } = result.addressComponent;
      this.store.place.set({ province, city });
    } catch (error) {
      this.logger.warn(String(error));
    }
  }

  /** Shows for a moment that the battery of an outdoor unit should be taken out. */
  async getBatteryStatus(gateways: readonly GatewayRecord[]): Promise<void> {
    const address = this.urlService.getUrl('BATTERY_STATUS', { homeId: StaticVariable.currentHomeId });
    const request = this.httpService.httpPost<{ result?: { batteryStatus: Flag }[] }>(address, {
      tiroList: gateways.map(({ tiroCode }) => tiroCode),
      ...QUIETLY,
    });
    const answer = await this.ask(request, { ...REFUSED, '201': 'COMMON.ERROR_PARAM' });
    if (!answer) return;
    if (answer.result?.some(({ batteryStatus }) => sameId(batteryStatus, 1)))
      this.store.batteryStatus.set(true);
    this.timers.after(BATTERY_NOTICE, () => this.store.batteryStatus.set(false), 'battery');
  }

  /** Another home has another place, and batteries of its own. */
  forget(): void {
    this.weatherQuestions.outdate();
    this.store.place.set({});
    this.store.weather.set(undefined);
    this.hideBatteryNotice();
  }

  hideBatteryNotice(): void {
    this.timers.stop('battery');
    this.store.batteryStatus.set(false);
  }

  /** The data of a success. An answer about a home that is no longer the current one is worth nothing. */
  private async ask<T>(request: Promise<ResponseEnvelope<T>>, refusals: Refusals): Promise<T | undefined> {
    const isCurrent = this.currentHome.mark();
    try {
      const { code, data } = await request;
      if (!isCurrent() || this.destroyRef.destroyed) return undefined;
      const refusal = refusals[code];
      if (refusal) this.commonService.showToast(this.translate.instant(refusal));
      return code === '200' ? data : undefined;
    } catch (error) {
      this.logger.warn(String(error));
      return undefined;
    }
  }
}
