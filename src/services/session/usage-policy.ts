import { Injectable, inject } from '@angular/core';
import type { ResponseEnvelope, UserPolicy } from '../../core/records/session';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { StorageService } from '../storage.service';

/** The number that the service gives the terms of use among its policies. */
const TERMS_OF_USE = '1';

/** The terms of use, with a copy on the phone that spares loading them again. */
@Injectable({ providedIn: 'root' })
export class UsagePolicy {
  private readonly storageService = inject(StorageService);
  private readonly urlService = inject(UrlService);
  private readonly httpService = inject(HttpService);

  get stored(): UserPolicy | null {
    return this.storageService.get('userPolicy');
  }

  /** The version that a new account accepts; 0 while no terms are known. */
  get version(): UserPolicy['version'] {
    return this.stored?.version || 0;
  }

  /** Asks for newer terms than the stored ones. "200" brought some, "201" says that there are none. */
  async refresh(): Promise<ResponseEnvelope<UserPolicy>> {
    const values = { type: TERMS_OF_USE, updateTime: this.stored?.updateTime || 0 };
    const reply = await this.httpService.httpGet<UserPolicy>(this.urlService.getUrl('GET_POLICIES', values));
    if (reply.code === '200' && reply.data) this.storageService.set('userPolicy', reply.data);
    return reply;
  }
}
