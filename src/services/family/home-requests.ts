import { DestroyRef, Injectable, inject } from '@angular/core';
import type { HomeDetail, MemberRecord } from '../../core/records/home';
import type { ResponseEnvelope } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { type AnyUrlKey, UrlService } from '../requests/url.service';

type Reply<T = unknown> = Promise<ResponseEnvelope<T> | undefined>;

/**
 * What a page about a home asks the service. No reply comes back when the request fails. What was only read is
 * dropped, too, when the page is gone by then; what was changed still has to be told.
 */
@Injectable()
export class HomeRequests {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);
  private readonly destroyRef = inject(DestroyRef);

  async get<T>(key: AnyUrlKey, values: object, timeout?: number): Reply<T> {
    const address = this.urlService.getUrl(key, values);
    const reply = await this.replyTo(this.httpService.httpGet<T>(address, undefined, timeout));
    return this.destroyRef.destroyed ? undefined : reply;
  }

  put(key: AnyUrlKey, values: object, body: object): Reply {
    return this.replyTo(this.httpService.httpPut(this.urlService.getUrl(key, values), body));
  }

  post(key: AnyUrlKey, body: object): Reply {
    return this.replyTo(this.httpService.httpPost(this.urlService.getUrl(key), body));
  }

  delete(key: AnyUrlKey, values: object): Reply {
    return this.replyTo(this.httpService.httpDelete(this.urlService.getUrl(key, values)));
  }

  /** The demonstration finds a home by its row in the list. */
  homeInfo(homeId: number | string | undefined, homeIndex = 0): Reply<{ homeDetail?: HomeDetail }> {
    const hasOwnFile = StaticVariable.isShowModel && homeIndex > 0;
    return this.get(hasOwnFile ? `HOME_INFO_${homeIndex}` : 'HOME_INFO', { homeId });
  }

  /** The home as it is after a change, for whoever sent that. */
  async changedHome(homeId: number | string): Promise<HomeDetail | undefined> {
    const address = this.urlService.getUrl('HOME_INFO', { homeId });
    const reply = await this.replyTo(this.httpService.httpGet<{ homeDetail?: HomeDetail }>(address));
    return reply?.code === '200' ? reply.data?.homeDetail : undefined;
  }

  /** Asks for all pictures at once and hands each over as it comes. */
  avatars(members: readonly MemberRecord[], take: (userId: number, avatar: string) => void): void {
    if (StaticVariable.isShowModel) return;
    members.forEach(async ({ userId }) => {
      const reply = await this.get<{ avatar?: string }>('AVATAR', { userId });
      if (reply?.code === '200') take(userId, reply.data?.avatar ?? '');
      this.tell(reply, ['400', '500', '201']);
    });
  }

  /** Shows the service's own words: for these codes, or for any. */
  tell(reply: ResponseEnvelope | undefined, codes?: readonly string[]): void {
    if (reply && (codes?.includes(reply.code) ?? true)) this.commonService.showToast(reply.message);
  }

  private replyTo<T>(request: Promise<ResponseEnvelope<T>>): Reply<T> {
    return request.catch((error) => {
      this.logger.warn(String(error));
      return undefined;
    });
  }
}
