import { Injectable, inject } from '@angular/core';
import type { ResponseEnvelope } from '../../core/records/session';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import type { UrlKey } from '../requests/urls';
import { Session } from '../session/session';

/** Nothing when the request has failed, which the user has been told by then. */
export type AccountReply<T = unknown> = ResponseEnvelope<T> | undefined;

/** Asks the cloud service in the name of the signed-in user. */
@Injectable({ providedIn: 'root' })
export class AccountRequests {
  private readonly http = inject(HttpService);
  private readonly urls = inject(UrlService);
  private readonly session = inject(Session);
  private readonly commonService = inject(CommonService);

  get<T>(key: UrlKey): Promise<AccountReply<T>> {
    return this.ask(key, (address) => this.http.httpGet<T>(address));
  }

  post<T>(key: UrlKey, body?: object): Promise<AccountReply<T>> {
    return this.ask(key, (address) => this.http.httpPost<T>(address, body));
  }

  put<T>(key: UrlKey, body?: object): Promise<AccountReply<T>> {
    return this.ask(key, (address) => this.http.httpPut<T>(address, body));
  }

  /** What the service holds under a key. A refusal is told. */
  async read<T>(key: UrlKey): Promise<T | undefined> {
    const reply = await this.get<T>(key);
    if (reply?.code === '200') return reply.data;
    this.commonService.showToast(reply?.message);
    return undefined;
  }

  private async ask<T>(
    key: UrlKey,
    send: (address: string | undefined) => Promise<ResponseEnvelope<T>>,
  ): Promise<AccountReply<T>> {
    const address = this.urls.getUrl(key, { userId: this.session.user?.userId });
    return send(address).catch(() => undefined);
  }
}
