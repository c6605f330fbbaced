import { Injectable, inject, signal } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { sameId } from '../../core/ids';
import type { GatewayOnline, GatewayRecord } from '../../core/records/home';
import { CurrentHome } from '../home/current-home';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { type OnlineEntry, dealTiroCodeList, gatewayEntries } from './gateways';

/** Which gateways of the current home can be reached. */
@Injectable({ providedIn: 'root' })
export class GatewayReach {
  private readonly currentHome = inject(CurrentHome);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly events = inject(EventBus);
  private readonly known = signal<readonly GatewayOnline[] | undefined>(undefined);
  /** What was last heard of each; nothing until somebody has asked. */
  readonly gateways = this.known.asReadonly();

  /** Whoever asks judges the answer, and tells it here. */
  ask(gateways: Pick<GatewayRecord, 'tiroCode' | 'type'>[]) {
    const tiroCodeList = dealTiroCodeList(gatewayEntries(gateways));
    const address = this.urlService.getUrl('TIRO_STATUS');
    return this.httpService.httpPost<OnlineEntry[] | null>(address, { noNetTip: true, tiroCodeList });
  }

  /** Those that are not named keep what was last heard of them; one that nobody has asked for counts as online. */
  tell(answer: 'all online' | readonly OnlineEntry[]): void {
    const gateways = (this.currentHome.read()?.deviceList ?? []).map(({ tiroCode }) => {
      const isThis = (one: { tiroCode: string }) => sameId(one.tiroCode, tiroCode);
      if (answer === 'all online') return { tiroCode, lastOnline: true };
      const online = answer.find(isThis)?.online ?? this.known()?.find(isThis)?.lastOnline ?? true;
      return { tiroCode, lastOnline: online };
    });
    this.known.set(gateways);
    this.events.publish('tiroOnlineStatusIsChange', gateways);
  }

  /** For another home: its gateways are others. */
  forget(): void {
    this.known.set(undefined);
  }
}
