import { Injectable, inject } from '@angular/core';
import { settings } from '../../core/settings';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { UrlService } from '../requests/url.service';

const TIMEOUT = 30000;
const PAUSE = 10000;

/** Finds out whether the cloud service can be reached, and goes on asking for as long as it answers. */
@Injectable({ providedIn: 'root' })
export class LinkProbe {
  private readonly urlService = inject(UrlService);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers({ outlivesSession: true });
  private underWay = 0;

  /** Tells whether it answered the first question. After a failure nothing is asked any more in this run. */
  async judgeLinkModel(): Promise<boolean> {
    this.clearTimer();
    if (!(await this.ask())) {
      this.logger.info('The cloud service does not answer; it is not asked again in this run.');
      return false;
    }
    StaticVariable.netModel = '1';
    StaticVariable.repeatTime = PAUSE;
    this.createJudgeLinkModelTimer();
    return true;
  }

  /** One question that nobody hears of: it passes by the HTTP service, and any successful answer will do. */
  async ask(): Promise<boolean> {
    const headers = { 'X-Crv-AppId': settings.packageId, 'X-Crv-APIKey': settings.apiKey };
    // The push client and the first sign-in ask at the same time. For its cache, the browser would let one wait for the
    // other's answer. Past the cache, it asks the service for leave each time.
    const cache = this.underWay++ ? 'no-store' : 'default';
    try {
      const signal = AbortSignal.timeout(TIMEOUT);
      const how = { cache, credentials: 'omit', headers, signal } as const;
      const reply = await fetch(this.urlService.getUrl('API_V')!, how);
      await reply.text();
      return reply.ok;
    } catch {
      return false;
    } finally {
      this.underWay--;
    }
  }

  /** The demonstration needs no service: the timer runs on until it is over. */
  private createJudgeLinkModelTimer(): void {
    this.timers.every(PAUSE, () => StaticVariable.isShowModel || void this.judgeLinkModel(), 'next');
  }

  private clearTimer(): void {
    this.timers.stop('next');
  }
}
