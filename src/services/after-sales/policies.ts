import { Injectable, inject } from '@angular/core';
import type { ResponseEnvelope, UserPolicy } from '../../core/records/session';
import { Logger } from '../../platform/logger';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { StorageService } from '../storage.service';

const WARRANTY = '2';

/** The policies that the cloud service keeps. */
@Injectable({ providedIn: 'root' })
export class Policies {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly storage = inject(StorageService);
  private readonly logger = inject(Logger);

  /** Asks for a text newer than `updateTime`. Nothing comes back when the request fails. */
  async ask(type: string, updateTime = 0): Promise<ResponseEnvelope<UserPolicy> | undefined> {
    const address = this.urlService.getUrl('GET_POLICIES', { type, updateTime });
    const reply = await this.httpService.httpGet<UserPolicy>(address).catch(() => undefined);
    this.logger.info(`Policy ${address}: ${reply?.code ?? 'no reply'}`);
    return reply;
  }

  /** Markup, or the empty text. The stored copy stands in only once the service has answered without a newer one. */
  async warranty(): Promise<string> {
    const reply = await this.ask(WARRANTY, this.storage.get('SERVE_BAOXIU_RULE_TIME') || 0);
    if (!reply) return '';
    if (String(reply.code) !== '200') return this.storage.get('SERVE_BAOXIU_RULE') ?? '';
    if (!reply.data?.content) return '';
    this.storage.set('SERVE_BAOXIU_RULE', reply.data.content);
    this.storage.set('SERVE_BAOXIU_RULE_TIME', reply.data.updateTime);
    return reply.data.content;
  }
}
