import { Injectable, inject } from '@angular/core';
import type { PlcCheckResult } from '../../core/records/binding';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';

/** The pages that take a device's code, with its length. */
export const CODE_LENGTH = { BindNbPage: 15, BindPlcPage: 18 } as const;
export type BindingPageName = keyof typeof CODE_LENGTH;

/** An accessory's code is two characters for its brand, four for its kind and twelve for itself. */
export const typeCodeOf = (code: string) => code.slice(2, 6);
export const plcCodeOf = (code: string) => code.slice(6);

@Injectable({ providedIn: 'root' })
export class PlcCheck {
  private readonly http = inject(HttpService);
  private readonly urlService = inject(UrlService);

  /** Asks whether an accessory can be added behind a gateway. Fails when nothing answers. */
  async checkPlcStatus(
    plcCompleteCode: string,
    homeId: number | string,
    tiroCode: string,
  ): Promise<PlcCheckResult | { refusal: string }> {
    const plcCode = plcCodeOf(plcCompleteCode);
    const address = this.urlService.getUrl('CHECK_PLC', { homeId, tiroCode, plcCode });
    const { code, message, data } = await this.http.httpGet<Partial<PlcCheckResult> | null>(address);
    if (code !== '200' && code !== '206') return { refusal: message };
    const known = code === '206' ? data : null;
    return {
      plcCompleteCode,
      plcCode: known?.plcCode ?? plcCode,
      plcName: known?.plcName ?? '',
      plcType: known?.plcType ?? '',
      groupId: known?.groupId ?? '',
      groupName: known?.groupName ?? '',
      plcStatus: code === '206' ? 'BIND_NOT_UPLOAD' : 'NOT_BIND',
    };
  }
}
