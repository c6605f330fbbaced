import { Injectable, inject, signal } from '@angular/core';
import { hear } from '../../core/event-bus';
import { isPresent, sameId } from '../../core/ids';
import { Questions } from '../../core/questions';
import type { HomeListItem } from '../../core/records/session';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { SureWrites } from '../requests/sure-writes';
import { UrlService } from '../requests/url.service';
import { Session } from '../session/session';
import { homeNameKey } from '../storage-keys';
import { StorageService } from '../storage.service';

export const MOST_HOMES = 8;

export function deviceCount({ iuCount, syncedPlcCount, sbrCount, boxCount }: HomeListItem): number {
  return (iuCount ?? 0) + (syncedPlcCount ?? 0) + (sbrCount ?? 0) + (boxCount ?? 0);
}

/** The user's homes, as the service lists them and as they are kept on the phone. */
@Injectable({ providedIn: 'root' })
export class HomeList {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly storage = inject(StorageService);
  private readonly session = inject(Session);
  private readonly commonService = inject(CommonService);

  private readonly questions = new Questions();
  /** For the changes that add a home to the list or take one from it. */
  readonly writes = new SureWrites<readonly HomeListItem[]>({
    read: () => this.getFamilyList({ tellsRefusal: false }),
  });

  /** The homes that the user has left since the list was opened. A list from before still names them. */
  readonly left = signal<readonly (number | string)[]>([]);

  constructor() {
    hear('changed', ({ kind }) => {
      if (kind === 'home') this.questions.outdate();
    });
  }

  /** Asks for the homes and stores them. Nothing when no list comes. */
  async getFamilyList({ tellsRefusal = true, noNetTip = false } = {}): Promise<HomeListItem[] | undefined> {
    const userId = this.session.user?.userId ?? this.storage.get('userId');
    if (!isPresent(userId)) return undefined;
    const isNewest = this.questions.ask();
    const reply = await this.httpService
      .httpGet<{ homeList?: HomeListItem[] }>(this.urlService.getUrl('FAMILY_LIST', { userId }), { noNetTip })
      .catch(() => undefined);
    if (!reply) return undefined;
    if (tellsRefusal && ['400', '500'].includes(reply.code)) this.commonService.showToast(reply.message);
    if (reply.code !== '200' || !reply.data?.homeList) return undefined;

    // A later question was answered sooner, or a home has changed since.
    if (!isNewest()) return this.storage.get('homeList') ?? undefined;
    return this.keep(reply.data.homeList);
  }

  /** Stores the list that was loaded last, whoever has asked for it. */
  keep(loaded: readonly HomeListItem[]): HomeListItem[] {
    const homes = loaded.map((home) => ({
      ...home,
      sbrCount: home.sbrCount ?? 0,
      boxCount: home.boxCount ?? 0,
    }));
    this.storage.set('homeList', homes);
    for (const { homeId, homeName } of homes) this.rememberName(homeId, homeName);
    return homes;
  }

  /** Push messages name a home by what is kept here. */
  rememberName(homeId: number | string, homeName: string): void {
    this.storage.set(homeNameKey(homeId), homeName);
  }

  /** The user has left this home, whether a new list comes or not. */
  forget(homeId: number | string): void {
    this.left.update((left) => [...left, homeId]);
    const others = this.storage.get('homeList')?.filter((home) => !sameId(home.homeId, homeId));
    this.storage.set('homeList', others ?? []);
  }

  wasLeft(homeId: number | string): boolean {
    return this.left().some((left) => sameId(left, homeId));
  }
}
