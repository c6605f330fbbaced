import { Injectable, inject } from '@angular/core';
import { hear } from '../../core/event-bus';
import { isPresent, sameId } from '../../core/ids';
import type { Change, ChangedKind } from '../../core/records/change';
import type { HomeListItem } from '../../core/records/session';
import { settings } from '../../core/settings';
import { StaticVariable, milliseconds } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { GatewayReach } from '../device/gateway-reach';
import { GatewayWatch } from '../device/gateway-watch';
import { CurrentHome } from '../home/current-home';
import { StorageService } from '../storage.service';
import { FirmwareOffers } from './firmware-offers';
import { HomeLoader } from './home-loader';
import { HomeFlag, HomeStore } from './home-store';
import { StatusPoll } from './status-poll';
import { Surroundings } from './surroundings';

/** What a home holds and its cards show. */
const HELD_KINDS: readonly ChangedKind[] = ['room', 'unit', 'accessory', 'pillow', 'monitor'];

/** Keeps the home on the dashboard up to date for as long as somebody looks at it. */
@Injectable()
export class Dashboard {
  private readonly store = inject(HomeStore);
  private readonly loader = inject(HomeLoader);
  private readonly poll = inject(StatusPoll);
  private readonly surroundings = inject(Surroundings);
  private readonly firmwareOffers = inject(FirmwareOffers);
  private readonly currentHome = inject(CurrentHome);
  private readonly gatewayWatch = inject(GatewayWatch);
  private readonly reach = inject(GatewayReach);
  private readonly storageService = inject(StorageService);
  private readonly timers = new Timers();
  /** The current home by the last change. It may never have been loaded. */
  private followed = StaticVariable.currentHomeId;

  constructor() {
    const reload = () => void this.loader.getData();
    hear('adminChanged', reload);
    hear('nbrelieve', reload);
    hear('nbresearch', () => {
      this.storageService.remove('iuList');
      reload();
    });
    hear('familyAddressChanged', () => {
      if (StaticVariable.CURRENT_PAGE === 'devicePage') reload();
    });
    hear('UpdateDevicePage', () => void this.loader.getFamilyList());
    hear('homeIsChange', () => this.followHome());
    hear('changed', (change) => this.hearChange(change));
    hear('device', () => this.clearTimer());
    // The phone was asleep, and the cards with it.
    hear('reception', () => {
      if (!this.store.isShown()) return;
      void this.poll.getIusData();
      void this.loader.getData({ noNetTip: true });
    });
  }

  /** What changes behind other pages is loaded when they are left. The scenes' own service follows theirs. */
  private hearChange({ kind, homeId }: Change): void {
    const isListed = kind === 'home';
    const isHeld = HELD_KINDS.includes(kind) && sameId(homeId, StaticVariable.currentHomeId);
    if (!isListed && !isHeld) return;
    this.loader.outdate();
    if (!this.store.isShown()) return;
    void (isListed ? this.loader.getFamilyList() : this.loader.getData());
  }

  /** Another home has become the current one, or none: nothing of the former may be commanded any more. */
  private followHome(): void {
    const { store } = this;
    const { currentHomeId } = StaticVariable;
    const former = this.followed;
    this.followed = currentHomeId;
    if (!sameId(former, currentHomeId)) store.showAll();
    const isShown = sameId(store.homeDetail()?.homeId, currentHomeId);
    if (isShown && store.flag() !== HomeFlag.COMING) return;
    this.reach.forget();
    this.surroundings.forget();
    if (isPresent(currentHomeId)) return store.awaitHome(currentHomeId);
    // Where the user goes from here does not depend on another answer.
    const others = store.homeList().filter(({ homeId }) => !sameId(homeId, former));
    store.homeList.set(others);
    store.homeDetail.set(undefined);
    store.sceneStrip.set([]);
    if (others.length) return this.currentHome.choose(others[0].homeId);
    store.clearCards();
    store.flag.set(HomeFlag.NO_HOME);
    void this.surroundings.getWeather(settings.defaultPlace.regionCode, false);
  }

  enter(): void {
    this.store.visit.set(Symbol());
    void this.loader.getFamilyList();
    this.setTimerIus();
    void this.poll.getIusData();
  }

  leave(): void {
    this.store.visit.set(undefined);
    this.clearTimer();
  }

  /** A finger is on the cards. */
  clearTimerTouch(): void {
    this.timers.stop('reload');
    this.timers.stop('poll');
  }

  /** The finger is gone: both clocks start afresh. */
  touchEnd(): void {
    if (!this.store.isShown()) return;
    this.setTimerIus();
    this.timers.every(
      milliseconds(StaticVariable.weatherRefTime, 3600),
      () => {
        if (StaticVariable.POP_TO_LOGIN) this.timers.stop('reload');
        else void this.loader.getData({ noNetTip: true });
      },
      'reload',
    );
  }

  /** Makes another home the current one. Choosing the current one again reloads it. */
  change({ homeId }: HomeListItem): void {
    this.clearTimer();
    this.reach.forget();
    this.currentHome.choose(homeId);
    this.store.awaitHome(homeId);
    this.store.showAll();
    this.storageService.set('iuAllListToSmart:', '');
    this.storageService.remove('iuList');
    this.surroundings.hideBatteryNotice();
    void this.loader.getData();
    if (this.store.isShown()) this.setTimerIus();
  }

  private setTimerIus(): void {
    this.timers.every(milliseconds(StaticVariable.statRefTime, 2), () => this.tick(), 'poll');
  }

  private tick(): void {
    if (StaticVariable.POP_TO_LOGIN) return this.clearTimer();
    this.loader.askAgain();
    void this.poll.getIusData();
  }

  private clearTimer(): void {
    this.clearTimerTouch();
    this.gatewayWatch.stop();
    this.firmwareOffers.forget();
  }
}
