import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { EventBus } from '../../../core/event-bus';
import { sameId } from '../../../core/ids';
import { StaticVariable } from '../../../core/static-variable';
import { Logger } from '../../../platform/logger';
import { CommonService } from '../../common.service';
import { CurrentHome } from '../../home/current-home';
import { HttpService } from '../../requests/http.service';
import { UrlService } from '../../requests/url.service';
import { PushTags } from '../../session/push-tags';
import { StorageService } from '../../storage.service';
import { HomeList } from '../home-list';

/** With "230" the user was the last member, and the home is gone too. */
const LEFT = ['200', '230'];

/** With these refusals there is nothing to leave any more. */
const IS_GONE = ['201', '202'];

/** Takes the user out of a home, and the home off the phone. That is finished also when its page has closed. */
@Injectable({ providedIn: 'root' })
export class HomeExit {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly storage = inject(StorageService);
  private readonly currentHome = inject(CurrentHome);
  private readonly homeList = inject(HomeList);
  private readonly pushTags = inject(PushTags);
  private readonly events = inject(EventBus);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);

  /** Says where the user goes on; nowhere when they are still a member. `by` is the sign of the page that asks. */
  async familyOut(
    homeId: number | string,
    userId: number | undefined,
    by?: symbol,
  ): Promise<'list' | 'dashboard' | undefined> {
    const address = this.urlService.getUrl('FAMILY_DELETE', { homeId, deleteUserId: userId });
    const { isDone, reply } = await this.homeList.writes.write({
      send: () => this.httpService.httpDelete(address).catch((error) => void this.logger.warn(String(error))),
      isDone: (homes) => !homes.some((home) => sameId(home.homeId, homeId)),
      stale: IS_GONE,
    });
    if (!isDone && !LEFT.includes(reply?.code ?? '')) {
      this.commonService.showToast(reply?.message);
      return undefined;
    }

    this.forget(homeId, by);
    const homes = await this.homeList.getFamilyList({ tellsRefusal: false });
    if (!StaticVariable.isShowModel) this.pushTags.follow(homes ?? this.storage.get('homeList') ?? []);
    this.commonService.showToast(this.translate.instant('FAMILY_DETAIL.OUT_SUCCESS'));
    this.logger.info(`The user has left home ${homeId}.`);
    return homes?.length ? 'list' : 'dashboard';
  }

  private forget(homeId: number | string, by?: symbol): void {
    this.currentHome.forget(homeId);
    this.storage.remove('iuList');
    this.homeList.forget(homeId);
    this.events.publish('changed', { kind: 'home', id: homeId, homeId, by });
  }
}
