import { Injectable, inject } from '@angular/core';
import type { HomeDetail } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { Logger } from '../../platform/logger';
import { keyOfHome } from '../home/service-answers';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';

/** The current home as the service has it now. Nobody asked for it, so a failure shows nothing and stores nothing. */
@Injectable({ providedIn: 'root' })
export class FreshHome {
  private readonly http = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly logger = inject(Logger);

  /** For whoever tells the user of a refusal. Nothing comes back when no reply came. */
  ask() {
    const address = this.urlService.getUrl(keyOfHome('FAMILY_DETAIL'), {
      homeId: StaticVariable.currentHomeId,
    });
    return this.http.httpGet<{ homeDetail?: HomeDetail }>(address, { noNetTip: true }).catch(() => undefined);
  }

  async read(): Promise<HomeDetail | undefined> {
    const reply = await this.ask();
    if (reply?.code === '200') return reply.data?.homeDetail;
    this.logger.warn(`The home could not be read: ${reply?.code ?? 'no answer'}`);
    return undefined;
  }
}
