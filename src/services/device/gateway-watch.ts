import { Injectable, inject } from '@angular/core';
import { sameId } from '../../core/ids';
import { Questions } from '../../core/questions';
import type { GatewayRecord } from '../../core/records/home';
import type { ResponseEnvelope } from '../../core/records/session';
import { SessionLife } from '../../core/session-life';
import { StaticVariable, milliseconds } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { CurrentHome } from '../home/current-home';
import { GatewayReach } from './gateway-reach';
import { type OnlineEntry, isOffline } from './gateways';
import { ServiceAlert } from './service-alert';

/** Some gateway is offline; the list says which. */
const SOME_OFFLINE = ['209', '210'];
/** Errors that bring the list all the same. */
const PERHAPS_WITH_LIST = ['400', '500'];

/** Watches whether the gateways of the current home can be reached, and tells when that changes. */
@Injectable({ providedIn: 'root' })
export class GatewayWatch {
  private readonly currentHome = inject(CurrentHome);
  private readonly reach = inject(GatewayReach);
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);
  private readonly alert = inject(ServiceAlert);
  private readonly timers = new Timers();
  private readonly questions = new Questions();
  /** The gateways that were found away since the watch began. Their return is told. */
  private readonly away = new Set<string>();

  constructor() {
    // The next user has not been told of an outage yet.
    inject(SessionLife).onEnd(() => {
      this.stop();
      StaticVariable.NB_OFFLINE_NUM = 0;
    });
  }

  /** Asks now and then regularly; an earlier watch ends. Who has not asked is alerted by a later question only. */
  start(isAwaited = true): void {
    this.away.clear();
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
    const isNewest = this.questions.ask();
    try {
      const reply = await this.reach.ask(gateways);
      if (isNewest()) this.judge(reply, isAwaited());
    } catch (error) {
      this.logger.warn((error as Error).message);
    }
  }

  /** One of its devices has reported something new, long before the next question. */
  isBack(tiroCode: string): void {
    this.away.delete(tiroCode);
    this.reach.tell([{ tiroCode, online: 1 }]);
    if (!this.reach.gateways()?.some(isOffline)) StaticVariable.NB_OFFLINE_NUM = 0;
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
    for (const _ of this.away) this.commonService.showToast(message);
    this.away.clear();
    this.reach.tell('all online');
  }

  private someAreOffline(answer: OnlineEntry[], message: string | undefined): void {
    for (const { tiroCode, online } of answer) {
      if (sameId(online, 0)) this.away.add(tiroCode);
      else this.away.delete(tiroCode);
    }
    this.reach.tell(answer);
    if (message === undefined) return;
    // Once for each outage, and not at all for one that began while the app was in the background.
    if (StaticVariable.NB_OFFLINE_NUM === 0 && StaticVariable.SHOW_ALERT) this.alert.show(message);
    StaticVariable.NB_OFFLINE_NUM++;
  }

  private gateways(): GatewayRecord[] {
    return this.currentHome.read()?.deviceList ?? [];
  }
}
