import { Injectable, inject } from '@angular/core';
import { sameId } from '../../../core/ids';
import type { GatewayRecord, HomeDetail } from '../../../core/records/home';
import { Logger } from '../../../platform/logger';
import { HttpService, type RequestOptions } from '../../requests/http.service';
import { UrlService } from '../../requests/url.service';

/** The first protocol that carries accessories. */
export const OVARO_NB_VERSION = 10;
const HOST_TYPES = ['1', '7'];

/** Enough for the chooser to offer accessories. */
export function carriesAccessories({ versionModbusProtocol, plcEnableFlg, iuList }: GatewayRecord): boolean {
  return Number(versionModbusProtocol) >= OVARO_NB_VERSION && sameId(plcEnableFlg, 1) && !!iuList?.length;
}

/** An accessory can be added behind it. */
export function canHost(gateway: GatewayRecord): boolean {
  return carriesAccessories(gateway) && HOST_TYPES.includes(String(gateway.type));
}

@Injectable({ providedIn: 'root' })
export class HomeGateways {
  private readonly http = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly logger = inject(Logger);

  /** As the service has them now; nothing when it does not tell. */
  async of(homeId: number | string): Promise<GatewayRecord[] | undefined> {
    const home = await this.readHome(homeId);
    return home && (home.deviceList ?? []);
  }

  /** Nothing when the service does not tell. */
  async readHome(homeId: number | string, options?: RequestOptions): Promise<HomeDetail | undefined> {
    try {
      const address = this.urlService.getUrl('HOME_INFO', { homeId });
      const { code, data } = await this.http.httpGet<{ homeDetail?: HomeDetail } | null>(address, options);
      return code === '200' ? data?.homeDetail : undefined;
    } catch (error) {
      this.logger.warn(String(error));
      return undefined;
    }
  }
}
