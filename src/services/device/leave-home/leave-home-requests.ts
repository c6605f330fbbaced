import { Injectable, inject } from '@angular/core';
import { sameId } from '../../../core/ids';
import type { ControlAck, StatusQueryGroup } from '../../../core/records/command';
import type { GatewayRecord, HomeDetail } from '../../../core/records/home';
import type { PhoneLocation, ResponseEnvelope } from '../../../core/records/session';
import { Logger } from '../../../platform/logger';
import { CommonService } from '../../common.service';
import { controlPosition } from '../../control/control-request';
import { DeviceLine } from '../../control/device-line';
import { order } from '../../control/orders';
import { HttpService } from '../../requests/http.service';
import { UrlService } from '../../requests/url.service';
import { type GatewayEntry, type OnlineEntry, dealTiroCodeList, gatewayEntries } from '../gateways';

/** Switches off every indoor unit of a home. */
const CLOSE_HOME = 'VX300';

/** What the leave-home reminder asks of the cloud service. A request that fails answers nothing. */
@Injectable({ providedIn: 'root' })
export class LeaveHomeRequests {
  private readonly line = inject(DeviceLine);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);

  /** The gateways of all the user's homes. */
  async allGateways(): Promise<GatewayEntry[]> {
    const reply = await this.ask(
      this.httpService.httpGet<{ allHomeDeviceList?: { deviceList?: GatewayRecord[] }[] }>(
        this.urlService.getUrl('ALL_HOME_NBS'),
      ),
      { shown: ['400', '500'] },
    );
    const homes = reply?.data?.allHomeDeviceList ?? [];
    return dealTiroCodeList(homes.flatMap(({ deviceList }) => gatewayEntries(deviceList)));
  }

  /** Which of the gateways can be reached. */
  async whichAreOnline(tiroCodeList: GatewayEntry[], shown: string[]): Promise<OnlineEntry[] | undefined> {
    const reply = await this.ask(
      this.httpService.httpPost<OnlineEntry[] | null>(this.urlService.getUrl('TIRO_STATUS'), {
        noNetTip: true,
        tiroCodeList,
      }),
      { good: ['200', '209', '210'], shown },
    );
    return reply && (reply.data ?? []);
  }

  async gatewaysOf(homeId: number | string, shown: string[]): Promise<GatewayRecord[] | undefined> {
    const reply = await this.ask(
      this.httpService.httpGet<{ homeDetail?: HomeDetail }>(this.urlService.getUrl('HOME_INFO', { homeId })),
      { shown },
    );
    return reply && (reply.data?.homeDetail?.deviceList ?? []);
  }

  /** How many of the units are on. Those behind a gateway that is known to be offline do not count. */
  async countRunning(
    homeId: number | string,
    gateways: GatewayRecord[],
    online: OnlineEntry[],
  ): Promise<number> {
    const iuIdList = gateways
      .filter(({ iuList }) => iuList?.length)
      .map(({ tiroCode, iuList }): StatusQueryGroup => {
        return { tiroCode, iuIds: iuList!.map(({ iuId }) => ({ iuId, timestamp: 0 })) };
      });
    if (!iuIdList.length) return 0;
    const reply = await this.ask(this.line.states(homeId, { iuIdList, noNetTip: true }), {
      shown: ['400', '500', '201'],
    });
    const isReachable = (code: string) =>
      !online.length || online.some((entry) => entry.tiroCode === code && sameId(entry.online, 1));
    const units = reply?.data?.statusList?.flatMap(({ values }) => values ?? []) ?? [];
    return units.filter(({ iu28Onoff, tiroCode }) => sameId(iu28Onoff, 1) && isReachable(tiroCode)).length;
  }

  /** Switches every unit behind the gateways off. */
  async closeAll(
    homeId: number | string,
    gateways: GatewayRecord[],
    phone: PhoneLocation | undefined,
  ): Promise<ResponseEnvelope<ControlAck[]> | undefined> {
    const position = phone?.provinceName ? controlPosition(phone) : {};
    const command = { homeId: Number(homeId), ctrlType: CLOSE_HOME, controlList: gatewayEntries(gateways) };
    const units = gateways.flatMap(({ iuList }) => iuList ?? []);
    const request = this.line.command(
      this.urlService.getUrl('CLOSE_ALL'),
      { ...command, ...position },
      units.map(({ tiroCode, iuId }) => order(tiroCode, iuId, { iu28Onoff: 0 })),
    );
    return this.ask(request, { shown: 'all' });
  }

  /** Hands on only good replies. Of the others, those with the given codes tell the user why. */
  private async ask<T>(
    request: Promise<ResponseEnvelope<T>>,
    { good = ['200'], shown }: { good?: string[]; shown: string[] | 'all' },
  ): Promise<ResponseEnvelope<T> | undefined> {
    try {
      const reply = await request;
      if (good.includes(reply.code)) return reply;
      if (shown === 'all' || shown.includes(reply.code)) this.commonService.showToast(reply.message);
    } catch (error) {
      this.logger.warn((error as Error).message);
    }
    return undefined;
  }
}
