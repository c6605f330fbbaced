import { DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { SceneType } from '../../core/codes/scene-types';
import { hear } from '../../core/event-bus';
import { isPresent, sameId } from '../../core/ids';
import { sum } from '../../core/numbers';
import { Questions } from '../../core/questions';
import type { HomeDetail } from '../../core/records/home';
import type { HomeListItem, ResponseEnvelope } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { SHORT_PAUSE, longerPause } from '../control/settled';
import { GatewayReach } from '../device/gateway-reach';
import { GatewayWatch } from '../device/gateway-watch';
import { HomeList, deviceCount } from '../family/home-list';
import type { DeviceCard } from '../home/device-card';
import { readyForUse } from '../home/home-index';
import { NO_HOME, REFUSALS, keyOfHome } from '../home/service-answers';
import { CurrentHome } from '../home/current-home';
import { HttpService, type RequestOptions } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { SmartService } from '../scenes/smart.service';
import { PushTags } from '../session/push-tags';
import { Session } from '../session/session';
import { StorageService } from '../storage.service';
import { FirmwareOffers } from './firmware-offers';
import { HomeCards } from './home-cards';
import { HomeFlag, HomeStore } from './home-store';
import { offersScenes, showSmart } from './scene-strip';
import { StatusPoll } from './status-poll';
import { Surroundings } from './surroundings';

/** Loads the user's homes and all that the current one holds. */
@Injectable()
export class HomeLoader {
  private readonly store = inject(HomeStore);
  private readonly poll = inject(StatusPoll);
  private readonly cards = inject(HomeCards);
  private readonly surroundings = inject(Surroundings);
  private readonly firmwareOffers = inject(FirmwareOffers);
  private readonly smartService = inject(SmartService);
  private readonly pushTags = inject(PushTags);
  private readonly gatewayWatch = inject(GatewayWatch);
  private readonly reach = inject(GatewayReach);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly storageService = inject(StorageService);
  private readonly homeList = inject(HomeList);
  private readonly currentHome = inject(CurrentHome);
  private readonly session = inject(Session);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly destroyRef = inject(DestroyRef);
  private readonly listQuestions = new Questions();
  private readonly homeQuestions = new Questions();
  private readonly timers = new Timers();
  private underWay = 0;
  /** What was asked for and has not come. */
  private readonly missing = { homes: false, home: false };
  /** The user waits for the home. Only then do refusals, offers and the notice of a battery show. */
  private isAwaited = false;
  /** How long nothing is asked after the next refusal. */
  private pause = SHORT_PAUSE;

  constructor() {
    hear('homeIsChange', () => {
      this.homeQuestions.outdate();
      this.missing.home = true;
    });
  }

  /** Asks for what has not come, one question at a time. What shows stays until then. */
  askAgain(): void {
    if (!this.underWay && !this.timers.isRunning('pause')) void this.askForMissing();
  }

  private async askForMissing(): Promise<void> {
    if (this.missing.homes) await this.askForHomes(false);
    if (this.missing.home) await this.getData({ noNetTip: true });
  }

  /** Answers that are still on their way know nothing of a change that has just been made. */
  outdate(): void {
    this.listQuestions.outdate();
    this.homeQuestions.outdate();
  }

  /** Loads the list of homes, and the current one whatever becomes of the list. */
  async getFamilyList(): Promise<void> {
    const user = this.session.user;
    if (!user) return;
    this.store.userId.set(user.userId);
    await this.askForHomes(true);
    await this.getData();
  }

  private async askForHomes(isAwaited: boolean): Promise<void> {
    this.missing.homes = true;
    const isCurrent = this.currentHome.mark();
    const isNewest = this.listQuestions.ask();
    const reply = await this.ask(() =>
      this.httpService.httpGet<{ homeList?: HomeListItem[] }>(
        this.urlService.getUrl('FAMILY_LIST', { userId: this.store.userId() }),
        // Over a home that shows, a lost list is no news.
        { noNetTip: !isAwaited || !!this.store.homeDetail() },
      ),
    );
    if (!reply || !isNewest()) return;
    const isRefused = reply.code === '400' || reply.code === '500';
    if (isRefused && isAwaited) this.commonService.showToast(reply.message);
    const homes = reply.code === '200' ? reply.data?.homeList : undefined;
    if (!homes) return;
    // A home that was created or joined meanwhile is newer than this list.
    if (isPresent(StaticVariable.currentHomeId) && !isCurrent() && !listsCurrent(homes)) return;
    this.missing.homes = false;
    this.takeHomes(homes);
    if (homes.length && !this.store.homeDetail()) this.store.awaitHome(StaticVariable.currentHomeId);
  }

  /** Loads the current home. */
  async getData(options?: RequestOptions): Promise<void> {
    const homeId = StaticVariable.currentHomeId;
    if (!isPresent(homeId) || this.destroyRef.destroyed) return;
    if (!options?.noNetTip) {
      this.isAwaited = true;
      this.endPause();
    }
    this.missing.home = true;
    const isNewest = this.homeQuestions.ask();
    const reply = await this.ask(() =>
      this.httpService.httpGet<{ homeDetail?: HomeDetail }>(
        this.urlService.getUrl(keyOfHome('FAMILY_DETAIL'), { homeId }),
        { noNetTip: true },
      ),
    );
    if (!reply || !isNewest()) return;
    const { isAwaited } = this;
    this.isAwaited = false;
    const refusal = REFUSALS[reply.code];
    if (refusal && isAwaited) this.commonService.showToast(this.translate.instant(refusal));
    if (reply.code === NO_HOME) this.missing.homes = true;
    if (reply.code !== '200') return;
    const home = reply.data?.homeDetail;
    if (!home) return this.currentHome.write(undefined);
    this.missing.home = false;
    this.endPause();
    this.takeHome(home, isAwaited);
    if (isAwaited) void this.firmwareOffers.requestOtas();
  }

  private takeHomes(homes: HomeListItem[]): void {
    this.store.homeList.set(homes);
    // The homes of the demonstration have the ids of other people's.
    if (!StaticVariable.isShowModel) this.pushTags.follow(homes);
    this.homeList.keep(homes);
    const devices = homes.map(deviceCount);
    this.storageService.set('familyNum', homes.length);
    this.storageService.set('airNum', sum(devices));
    if (!listsCurrent(homes)) this.currentHome.choose(homes[0]?.homeId);
  }

  private takeHome(received: HomeDetail, isAwaited: boolean): void {
    const parts = received.position1?.split(' ') ?? [];
    const detail: HomeDetail = {
      ...received,
      smartList: received.smartList?.filter(({ type }) => type !== SceneType.SLEEP_MANAGEMENT),
      ...(parts.length >= 3 && { positionCity: parts[1] }),
    };
    this.currentHome.write(detail);

    const home = readyForUse(detail);
    const isAnother = !sameId(this.store.homeDetail()?.homeId, home.homeId);
    if (isAnother) this.surroundings.forget();
    this.store.homeDetail.set(home);
    this.store.deviceList.set(home.deviceList!);
    void this.surroundings.getWeather(home.regionCode, isAwaited);
    void this.surroundings.fixedPosition(home);
    if (isAwaited) void this.firmwareOffers.requestOtas();

    const flag = flagOf(home);
    this.store.flag.set(flag);
    if (flag === HomeFlag.BARE) this.store.clearCards();
    else this.takeDevices(home, isAwaited);
    this.store.clampSlides();
  }

  private takeDevices(home: HomeDetail, isAwaited: boolean): void {
    const units = home.deviceList!.flatMap(({ iuList }) => iuList ?? []);
    if (units.length) this.storageService.set('iuAllListToSmart:', units);
    StaticVariable.position1 = home.position1 ?? '';
    StaticVariable.position2 = home.position2 ?? '';
    this.getIuAllStatusList(home);
    this.poll.startOver();
    if (this.store.isShown()) this.gatewayWatch.start(isAwaited);
    if (isAwaited) void this.surroundings.getBatteryStatus(home.deviceList!);
    if (offersScenes(home)) this.smartService.createCommonSmart();
    this.store.sceneStrip.set(showSmart(home, this.smartService.commonSmartList()));
  }

  private getIuAllStatusList(home: HomeDetail): void {
    const { store, cards } = this;
    const index = store.devices();
    const knownUnits = this.known(this.storageService.get('iuList'), store.iuList());
    const knownAccessories = this.known(this.storageService.get('plcList'), store.plcList());
    store.iuList.set(cards.units(home, index, knownUnits));
    store.plcList.set(cards.accessories(home, index, knownAccessories, this.reach.gateways()));
    store.boxList.set(cards.monitors(home, index));
    store.sbrList.set(cards.pillows(home, index));
  }

  /** The cards that show are newer than the stored ones, but without stored ones everything starts afresh. */
  private known<C extends DeviceCard>(stored: readonly C[] | null, shown: readonly C[]): readonly C[] {
    if (!stored) return [];
    return stored.length && shown.length ? shown : stored;
  }

  private endPause(): void {
    this.timers.stop('pause');
    this.pause = SHORT_PAUSE;
  }

  /** Nothing when the request fails or the page is gone by then. */
  private async ask<T>(
    request: () => Promise<ResponseEnvelope<T>>,
  ): Promise<ResponseEnvelope<T> | undefined> {
    this.underWay++;
    try {
      const reply = await request();
      if (reply.code !== '200') {
        this.timers.after(this.pause, () => undefined, 'pause');
        this.pause = longerPause(this.pause);
      }
      return this.destroyRef.destroyed ? undefined : reply;
    } catch (error) {
      this.logger.warn(String(error));
      return undefined;
    } finally {
      this.underWay--;
    }
  }
}

function listsCurrent(homes: readonly HomeListItem[]): boolean {
  return homes.some(({ homeId }) => sameId(homeId, StaticVariable.currentHomeId));
}

function flagOf({ deviceList, sbrList, boxList }: HomeDetail): HomeFlag {
  const hasOthers = !!sbrList?.length || !!boxList?.length;
  if (!deviceList?.length && !hasOthers) return HomeFlag.BARE;
  const hasBehind = deviceList?.some(({ iuList, plcList }) => iuList?.length || plcList?.length);
  return hasBehind || hasOthers ? HomeFlag.FURNISHED : HomeFlag.GATEWAYS_ONLY;
}
