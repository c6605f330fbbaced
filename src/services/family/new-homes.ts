import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { EventBus } from '../../core/event-bus';
import { isPresent, sameId } from '../../core/ids';
import type { PageStack } from '../../core/navigation/page-stack';
import { Dialogs } from '../../core/overlays/dialogs';
import type { HomeListItem, ResponseEnvelope } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import type { WriteOutcome } from '../requests/sure-writes';
import { UrlService } from '../requests/url.service';
import { PushTags } from '../session/push-tags';
import { Session } from '../session/session';
import { Shell } from '../session/shell';
import { StorageService } from '../storage.service';
import { AFTER_SALES, SERVICE_ON } from './after-sales';
import { HomeList } from './home-list';
import type { HomeForm } from './home-form';

/** The dashboard shows by then. */
const NOTICE_DELAY = 1000;
/** With this refusal the user belongs to the home already. */
const IS_MEMBER = ['207'];

/** A home that a form asks for, as often as it takes. */
export interface WantedHome {
  /** The homes that the user had before. */
  readonly before: readonly HomeListItem[];
  /** The names that it was asked for with, where nobody has said no. */
  readonly names: Set<string>;
  /** Its id, once the user has been told of it. */
  homeId?: number;
}

/** Creates and joins homes. What follows from that goes on when the page that asked has closed. */
@Injectable({ providedIn: 'root' })
export class NewHomes {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly session = inject(Session);
  private readonly shell = inject(Shell);
  private readonly homeList = inject(HomeList);
  private readonly pushTags = inject(PushTags);
  private readonly dialogs = inject(Dialogs);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly storage = inject(StorageService);
  private readonly events = inject(EventBus);
  private readonly timers = new Timers();
  /** The homes that the user did not have when asking to join. Without an answer, any list may name them by now. */
  private readonly joining = new Set<number>();

  private get userCreateTime(): number {
    return this.session.user?.createTime || Date.now();
  }

  /** What a form hands to each of its calls of `create`. */
  want(): WantedHome {
    return { before: this.storage.get('homeList') ?? [], names: new Set() };
  }

  /**
   * The id of the new home. Without one the user has been told why. One that an earlier try of the form has made after
   * all is the home that was wanted, whatever name the form has by now.
   */
  async create(homeName: string, place: HomeForm, wanted = this.want()): Promise<number | undefined> {
    const body = {
      homeName,
      positionLng: Number(place.lng),
      positionLat: Number(place.lat),
      position1: [place.provinceName, place.cityName, place.districtName].join(' '),
      position2: place.position2,
      altitude: 0,
      regionCode: place.regionCode,
      userCreateTime: this.userCreateTime,
    };
    const address = this.urlService.getUrl('FAMILY_ADD');
    wanted.names.add(homeName);
    const added = await this.add<{ homeId: number }>(
      () => this.httpService.httpPost(address, body),
      (home) => wanted.names.has(home.homeName),
      wanted.before,
    );
    if (added.reply && !added.isDone) wanted.names.delete(homeName);
    if (!added.isDone) return undefined;
    const homeId = added.home?.homeId ?? added.reply?.data?.homeId;
    if (!isPresent(homeId)) {
      this.commonService.showToast(this.translate.instant('COMMON.HTTP_ERROR'));
      // The home may be there all the same.
      void this.homeList.getFamilyList();
      return undefined;
    }
    // Two tries may end with the same home, when the answer to the first comes after all.
    if (sameId(homeId, wanted.homeId)) return homeId;
    wanted.homeId = homeId;
    this.follow(homeId);
    void this.activeService(homeId);
    this.timers.after(NOTICE_DELAY, () => {
      this.dialogs.notice(this.translate.instant('FAMILY_ADD.SUCCESS_FAMILY'));
    });
    return homeId;
  }

  /** Whether the user is a member now. If not, they have been told why. */
  async join(
    homeId: number,
    invitation: { token: string; homeName: string; brand: string },
  ): Promise<boolean> {
    const { token, homeName, brand } = invitation;
    const query = Object.entries({ token, homeName, brand, userCreateTime: this.userCreateTime })
      .map(([key, value]) => `${key}=${encodeURIComponent(value)}`)
      .join('&');
    const address = this.urlService.getUrl('FAMILY_JOIN', { homeId });
    const isIt = (home: HomeListItem) => sameId(home.homeId, homeId);
    const { before } = this.want();
    if (!before.some(isIt)) this.joining.add(homeId);
    const added = await this.add(
      () => this.httpService.httpGet(address && `${address}?${query}`),
      isIt,
      this.joining.has(homeId) ? [] : before,
      IS_MEMBER,
    );
    if (!added.isDone) return false;
    this.joining.delete(homeId);
    this.homeList.rememberName(homeId, homeName);
    this.follow(homeId);
    return true;
  }

  /** Leaves the pages that led here. A new user has no dashboard below them yet. */
  toDashboard(pages: PageStack, newUser: number | undefined): Promise<void> {
    return newUser === 1 ? this.shell.enterShell() : pages.popToRoot();
  }

  private follow(homeId: number): void {
    // The homes of the demonstration have the ids of other people's.
    if (!StaticVariable.isShowModel) this.pushTags.add(homeId);
    this.events.publish('changed', { kind: 'home', id: homeId, homeId });
    void this.homeList.getFamilyList();
  }

  private async activeService(homeId: number): Promise<void> {
    if ((await this.dialogs.ask(AFTER_SALES))?.button !== 'right') return;
    const address = this.urlService.getUrl('HOME_SERVICE', { homeId });
    const reply = await this.httpService
      .httpPut(address, { activeServiceFlg: SERVICE_ON, homeId })
      .catch(() => undefined);
    if (reply?.code !== '200') return;
    this.commonService.showToast(reply.message);
    this.events.publish('changed', { kind: 'home', id: homeId, homeId });
  }

  /** The home comes along where the list had to be looked into for it. If there is none, the user has been told why. */
  private async add<T>(
    send: () => Promise<ResponseEnvelope<T>>,
    isAsked: (home: HomeListItem) => boolean,
    before: readonly HomeListItem[],
    stale: readonly string[] = [],
  ): Promise<WriteOutcome<T> & { home?: HomeListItem }> {
    const isNew = ({ homeId }: HomeListItem) => !before.some((known) => sameId(known.homeId, homeId));
    const isIt = (home: HomeListItem) => isAsked(home) && isNew(home);
    const isDone = (homes: readonly HomeListItem[]) => homes.some(isIt);
    const outcome = await this.homeList.writes.write({ send, isDone, stale });
    if (!outcome.isDone) this.commonService.showToast(outcome.reply?.message);
    return { ...outcome, home: outcome.held?.find(isIt) };
  }
}
