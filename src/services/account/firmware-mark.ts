import { Injectable, inject } from '@angular/core';
import type { OtaStrategy } from '../../core/records/home';
import type { HomeListItem } from '../../core/records/session';
import { Logger } from '../../platform/logger';
import { AccountRequests } from './account-requests';

type Offers = { homeList?: { deviceList?: OtaStrategy[] | null }[] } | null;

@Injectable({ providedIn: 'root' })
export class FirmwareMark {
  private readonly requests = inject(AccountRequests);
  private readonly logger = inject(Logger);

  /** Whether a gateway in any of the user's homes could be upgraded and is not being so already. */
  async isOnOffer(): Promise<boolean> {
    const homes = await this.requests.read<{ homeList?: HomeListItem[] }>('FAMILY_LIST');
    if (!homes) return false;
    const body = { homeIdList: (homes.homeList ?? []).map(({ homeId }) => parseInt(String(homeId), 10)) };
    const reply = await this.requests.post<Offers>('OTAS_GETOTAS', body);
    this.logger.debug(`Firmware offers for ${JSON.stringify(body)}: ${JSON.stringify(reply ?? null)}`);
    const offered = reply?.code === '200' ? (reply.data?.homeList ?? []) : [];
    return offered.some(({ deviceList }) => deviceList?.some(({ otaFlg }) => otaFlg === '0'));
  }
}
