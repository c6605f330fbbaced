import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { isPresent } from '../../core/ids';
import type { PageStack } from '../../core/navigation/page-stack';
import { Dialogs } from '../../core/overlays/dialogs';
import type { ResponseEnvelope } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { PushTags } from '../session/push-tags';
import { Session } from '../session/session';
import { Shell } from '../session/shell';
import { AFTER_SALES, SERVICE_ON } from './after-sales';
import { HomeList } from './home-list';
import type { HomeForm } from './home-form';

/** The dashboard shows by then. */
const NOTICE_DELAY = 1000;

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
  private readonly timers = new Timers();

  private get userCreateTime(): number {
    return this.session.user?.createTime || Date.now();
  }

  /** The id of the new home. Without one the user has been told why. */
  async create(homeName: string, place: HomeForm): Promise<number | undefined> {
    const request = this.httpService.httpPost<{ homeId: number }>(this.urlService.getUrl('FAMILY_ADD'), {
      homeName,
      positionLng: Number(place.lng),
      positionLat: Number(place.lat),
      position1: [place.provinceName, place.cityName, place.districtName].join(' '),
      position2: place.position2,
      altitude: 0,
      regionCode: place.regionCode,
      userCreateTime: this.userCreateTime,
    });
    const reply = await this.accepted(request);
    if (!reply) return undefined;
    const homeId = reply.data?.homeId;
    if (!isPresent(homeId)) {
      this.commonService.showToast(this.translate.instant('COMMON.HTTP_ERROR'));
      // The home may be there all the same.
      void this.homeList.getFamilyList();
      return undefined;
    }
    this.follow(homeId);
    void this.activeService(homeId);
    const isSameSession = this.session.mark();
    this.timers.after(NOTICE_DELAY, () => {
      if (isSameSession()) this.dialogs.notice(this.translate.instant('FAMILY_ADD.SUCCESS_FAMILY'));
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
    if (!(await this.accepted(this.httpService.httpGet(address && `${address}?${query}`)))) return false;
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
    void this.homeList.getFamilyList();
  }

  private async activeService(homeId: number): Promise<void> {
    if ((await this.dialogs.ask(AFTER_SALES))?.button !== 'right') return;
    const address = this.urlService.getUrl('HOME_SERVICE', { homeId });
    const reply = await this.httpService
      .httpPut(address, { activeServiceFlg: SERVICE_ON, homeId })
      .catch(() => undefined);
    if (reply?.code === '200') this.commonService.showToast(reply.message);
  }

  private async accepted<T>(request: Promise<ResponseEnvelope<T>>): Promise<ResponseEnvelope<T> | undefined> {
    const isSameSession = this.session.mark();
    const reply = await request.catch(() => undefined);
    if (!reply || !isSameSession()) return undefined;
    if (reply.code === '200') return reply;
    this.commonService.showToast(reply.message);
    return undefined;
  }
}
