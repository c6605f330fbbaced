import { DestroyRef, Injectable, inject } from '@angular/core';
import type { HomeDetail, MemberRecord } from '../../core/records/home';
import type { ResponseEnvelope } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { LogFile } from '../../platform/log-file';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { type AnyUrlKey, UrlService } from '../requests/url.service';

type Reply<T = unknown> = Promise<ResponseEnvelope<T> | undefined>;

/** What a page about a home asks the service. No reply comes back when the request fails or the page is gone by then. */
@Injectable()
export class HomeRequests {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly log = inject(LogFile);
  private readonly destroyRef = inject(DestroyRef);

  get<T>(key: AnyUrlKey, values: object, timeout?: number): Reply<T> {
    return this.replyTo(this.httpService.httpGet<T>(this.urlService.getUrl(key, values), undefined, timeout));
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

  private async replyTo<T>(request: Promise<ResponseEnvelope<T>>): Reply<T> {
    const reply = await request.catch((error) => void this.log.write(String(error)));
    return this.destroyRef.destroyed ? undefined : reply;
  }
}
