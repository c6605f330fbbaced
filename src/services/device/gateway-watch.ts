import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { sameId } from '../../core/ids';
import type { GatewayOnline, GatewayRecord } from '../../core/records/home';
import type { ResponseEnvelope } from '../../core/records/session';
import { SessionLife } from '../../core/session-life';
import { StaticVariable, milliseconds } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { LogFile } from '../../platform/log-file';
import { CommonService } from '../common.service';
import { StoredHome } from '../home/stored-home';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { type OnlineEntry, dealTiroCodeList, gatewayEntries, isOffline } from './gateways';
import { ServiceAlert } from './service-alert';

/** Some gateway is offline; the list says which. */
const SOME_OFFLINE = ['209', '210'];
/** Errors that bring the list all the same. */
const PERHAPS_WITH_LIST = ['400', '500'];

/** Watches whether the gateways of the current home can be reached, and tells when that changes. */
@Injectable({ providedIn: 'root' })
export class GatewayWatch {
  private readonly storedHome = inject(StoredHome);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly events = inject(EventBus);
  private readonly logFile = inject(LogFile);
  private readonly alert = inject(ServiceAlert);
  private readonly timers = new Timers();
  /** What this watch last announced. Others announce lists of their own. */
  lastOnlineList: GatewayOnline[] = [];

  constructor() {
    // The next user has not been told of an outage yet.
    inject(SessionLife).onEnd(() => {
      this.stop();
      StaticVariable.NB_OFFLINE_NUM = 0;
    });
  }

  /** Asks now and then regularly; an earlier watch ends. Who has not asked is alerted by a later question only. */
  start(isAwaited = true): void {
    this.lastOnlineList = this.gateways().map(({ tiroCode }) => ({ tiroCode, lastOnline: true }));
    const ask = () => void this.ask(() => this.timers.isRunning('watch'));
    this.timers.every(milliseconds(StaticVariable.onlineRefTime, 900), ask, 'watch');
    if (isAwaited) ask();
    else void this.ask(() => false);
  }

  stop(): void {
    this.timers.stop('watch');
  }

  /** Without anybody who waits for it, an alert would lie over something else. */
  async ask(isAwaited = () => true): Promise<void> {
    const gateways = this.gateways();
    if (StaticVariable.isShowModel || !gateways.length) return;
    const body = { noNetTip: true, tiroCodeList: dealTiroCodeList(gatewayEntries(gateways)) };
    try {
      const address = this.urlService.getUrl('TIRO_STATUS');
      const reply = await this.httpService.httpPost<OnlineEntry[] | null>(address, body);
      this.judge(reply, isAwaited());
    } catch (error) {
      this.logFile.write((error as Error).message);
    }
  }

  /** One of its devices has reported something new, long before the next question. */
  isBack(tiroCode: string): void {
    this.tell(
      this.lastOnlineList.map((gateway) =>
        sameId(gateway.tiroCode, tiroCode) ? { ...gateway, lastOnline: true } : gateway,
      ),
    );
    if (!this.lastOnlineList.some(isOffline)) StaticVariable.NB_OFFLINE_NUM = 0;
  }

  private judge({ code, message, data }: ResponseEnvelope<OnlineEntry[] | null>, isAwaited: boolean): void {
    const [gateway] = this.gateways();
    const first = data?.[0]?.tiroCode;
    const isOfAnotherHome = !gateway || (!!first && !!gateway.tiroCode && first !== gateway.tiroCode);
    if (isOfAnotherHome) return;
    if (code === '200') this.allAreOnline(message);
    else if (SOME_OFFLINE.includes(code) || (PERHAPS_WITH_LIST.includes(code) && Array.isArray(data)))
      this.someAreOffline(data ?? [], isAwaited ? message : undefined);
  }

  private allAreOnline(message: string): void {
    StaticVariable.NB_OFFLINE_NUM = 0;
    for (const _ of this.lastOnlineList.filter(isOffline)) this.commonService.showToast(message);
    this.tell(this.lastOnlineList.map((gateway) => ({ ...gateway, lastOnline: true })));
  }

  private someAreOffline(answer: OnlineEntry[], message: string | undefined): void {
    this.tell(
      this.lastOnlineList.map((gateway) => {
        const entry = answer.find(({ tiroCode }) => sameId(tiroCode, gateway.tiroCode));
        return entry ? { ...gateway, lastOnline: entry.online } : gateway;
      }),
    );
    if (message === undefined) return;
    // Once for each outage, and not at all for one that began while the app was in the background.
    if (StaticVariable.NB_OFFLINE_NUM === 0 && StaticVariable.SHOW_ALERT) this.alert.show(message);
    StaticVariable.NB_OFFLINE_NUM++;
  }

  private tell(gateways: GatewayOnline[]): void {
    this.lastOnlineList = gateways;
    this.events.publish('tiroOnlineStatusIsChange', gateways);
  }

  private gateways(): GatewayRecord[] {
    return this.storedHome.read()?.deviceList ?? [];
  }
}
