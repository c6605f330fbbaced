import { DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { EventBus, hear } from '../../core/event-bus';
import { sameId, sameIuId } from '../../core/ids';
import { type DeviceChange, StatusQuery } from '../../core/records/command';
import type { GatewayOnline, StatusReply } from '../../core/records/home';
import { StaticVariable, milliseconds } from '../../core/static-variable';
import { Logger } from '../../platform/logger';
import { MonitorReach } from '../air-monitor/monitor-reach';
import { CommonService } from '../common.service';
import { DeviceLine } from '../control/device-line';
import { GatewayReach } from '../device/gateway-reach';
import { GatewayWatch } from '../device/gateway-watch';
import { CurrentHome } from '../home/current-home';
import { type DeviceCard, type IuCard, type PlcCard, cardKey } from '../home/device-card';
import { DeviceLook, isAccessoryOffline } from '../home/device-look';
import { NO_HOME, REFUSALS, keyOfHome } from '../home/service-answers';
import type { Stored } from '../storage-keys';
import { type ListKey, StorageService } from '../storage.service';
import { isGatewayOffline, isUnitOffline } from '../unit/unit-state';
import { withAccessoryState, withUnitState } from './home-cards';
import { HomeFlag, HomeStore } from './home-store';
import { SimpleTimers } from './simple-timers';

/** So many questions and answers after each load of the home are written to the log. */
const LOGGED_POLLS = 2;

/** Keeps the cards as their devices are: asks the service for what changed since the last answer. */
@Injectable()
export class StatusPoll {
  private readonly store = inject(HomeStore);
  private readonly look = inject(DeviceLook);
  private readonly simpleTimers = inject(SimpleTimers);
  private readonly monitorReach = inject(MonitorReach);
  private readonly gatewayWatch = inject(GatewayWatch);
  private readonly reach = inject(GatewayReach);
  private readonly line = inject(DeviceLine);
  private readonly currentHome = inject(CurrentHome);
  private readonly storageService = inject(StorageService);
  private readonly events = inject(EventBus);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly destroyRef = inject(DestroyRef);

  private query = new StatusQuery();
  /** The entries of the query by their device's code: each holds the time of the last state that arrived. */
  private readonly asked = new Map<string, { timestamp: number }>();
  private readonly stored = new Map<ListKey, readonly DeviceCard[]>();
  private pollsToLog = LOGGED_POLLS;
  private toldOfUpgrade = false;
  private heardAt = 0;
  private wasRefused = false;
  private hasLookedForNext = false;

  constructor() {
    // Whoever comes back to a home can be removed from it again.
    hear('homeIsChange', () => (this.hasLookedForNext = false));
    hear('tiroOnlineStatusIsChange', (gateways) => this.takeGatewayStates(gateways));
    hear('devicesChanged', (changes) => this.takeChanges(changes));
    hear('devicesSettled', (devices) => {
      for (const code of this.asked.keys()) if (devices.includes(code.toUpperCase())) this.askAgain(code);
    });
  }

  /** Asks for the whole state of everything in the home that was just loaded. */
  startOver(): void {
    const home = this.store.homeDetail();
    const query = Object.assign(new StatusQuery(), { noNetTip: true });
    for (const { tiroCode, iuList = [] } of home?.deviceList ?? []) {
      const iuIds = iuList.map(({ iuId }) => ({ iuId, timestamp: 0 }));
      if (iuIds.length) query.iuIdList.push({ tiroCode, iuIds });
    }
    query.plcList = this.store
      .plcList()
      .map(({ plcCode, tiroCode }) => ({ plcCode, tiroCode, timestamp: 0 }));
    query.boxList = this.store.boxList().map(({ boxCode }) => ({ boxCode, timestamp: 0 }));
    this.query = query;
    this.asked.clear();
    for (const unit of query.iuIdList.flatMap(({ iuIds }) => iuIds)) this.asked.set(unit.iuId, unit);
    for (const accessory of query.plcList) this.asked.set(accessory.plcCode, accessory);
    for (const monitor of query.boxList) this.asked.set(monitor.boxCode, monitor);
    this.stored.clear();
    this.pollsToLog = LOGGED_POLLS;
    this.simpleTimers.startOver();
    void this.getIusData();
  }

  /** The next poll brings the whole state of this device. */
  askAgain(code: string): void {
    const entry = this.asked.get(code);
    if (entry) entry.timestamp = 0;
  }

  /** The cards show what was true some time ago: the service has missed several polls, or none was sent. */
  get isOutdated(): boolean {
    return Date.now() - this.heardAt > 3 * milliseconds(StaticVariable.statRefTime, 2);
  }

  async getIusData(): Promise<void> {
    const homeId = StaticVariable.currentHomeId;
    const isCurrent = this.currentHome.mark();
    if (StaticVariable.POP_TO_LOGIN || this.store.flag() !== HomeFlag.FURNISHED) return;
    if (!this.asked.size) return this.logger.info('The home has no device whose state could be asked for.');
    const isLogged = this.pollsToLog-- > 0;
    if (isLogged) this.logger.debug(`Status query: ${JSON.stringify(this.query)}`);
    try {
      const online = this.reach.gateways();
      const reply = await this.line.states(homeId, this.query, keyOfHome('IUS_STATUS'));
      // While another home is on its way there are no cards, and their stored lists must not be emptied.
      if (this.destroyRef.destroyed || this.store.flag() === HomeFlag.COMING) return;
      if (!isCurrent()) return;
      if (isLogged) this.logger.debug(`Status reply: ${JSON.stringify(reply)}`);
      const refusal = REFUSALS[reply.code];
      if (refusal && !this.wasRefused) this.commonService.showToast(this.translate.instant(refusal));
      this.wasRefused = !!refusal;
      if (reply.code === NO_HOME) this.lookForNextHome();
      if (reply.code !== '200') return;
      this.heardAt = Date.now();
      if (!reply.data) return;
      if (online === this.reach.gateways()) this.noteReturned(reply.data);
      this.take(reply.data);
    } catch (error) {
      this.logger.warn(String(error));
    }
  }

  /** What has reported since its gateway was asked for can be reached, whatever was answered then. */
  private noteReturned({ statusList = [] }: StatusReply): void {
    if (StaticVariable.isShowModel) return;
    for (const { iuId, tiroCode, roundTime } of statusList.flatMap(({ values }) => values ?? [])) {
      if (!isGatewayOffline(tiroCode, this.reach.gateways() ?? [])) continue;
      const known = this.store.iuList().find((card) => sameIuId(card.iuId, iuId))?.roundTime;
      if (known && roundTime > known) this.gatewayWatch.isBack(tiroCode);
    }
  }

  /** Not every phone gets the message that its user was removed. Once is enough, whatever the list says then. */
  private lookForNextHome(): void {
    if (this.hasLookedForNext) return;
    this.hasLookedForNext = true;
    this.events.publish('UpdateDevicePage');
  }

  private take({ statusList, plcStatusList, boxStatusList }: StatusReply): void {
    if (statusList?.length) this.takeUnits(statusList);
    if (plcStatusList?.length) this.takeAccessories(plcStatusList);
    if (boxStatusList?.length) this.takeMonitors(boxStatusList);
  }

  private takeUnits(groups: NonNullable<StatusReply['statusList']>): void {
    const isUpgrading = ({ otaFlg }: (typeof groups)[number]) => sameId(otaFlg, 1);
    const upgrading = new Set(groups.filter(isUpgrading).map(({ tiroCode }) => tiroCode));
    const reported = groups.filter((group) => !isUpgrading(group)).flatMap(({ values }) => values ?? []);
    const states = new Map(reported.map((state) => [state.iuId.toUpperCase(), state]));
    const renew = (card: IuCard): IuCard => {
      const state = states.get(card.iuId);
      if (state) return this.withLook(withUnitState(card, { ...state, haveStatus: true }));
      if (!upgrading.has(card.tiroCode)) return card;
      return { ...card, otaFlg: 1, modeIcon: this.look.modeIcon(card) };
    };
    this.store.iuList.renew(renew);
    if (upgrading.size && !this.toldOfUpgrade) {
      this.toldOfUpgrade = true;
      this.commonService.showToast(this.translate.instant('COMMON.UPDATE_TIPS'));
    }
    this.save('iuList', this.store.iuList());
    for (const [iuId, { roundTime }] of states) this.remember(iuId, roundTime);
    // The mark goes with the first state after the upgrade, be it an old one.
    for (const { iuId, tiroCode } of this.store.iuList()) if (upgrading.has(tiroCode)) this.askAgain(iuId);
  }

  /** What devices do since a command, which they may report only some time later. */
  private takeChanges(changes: readonly DeviceChange[]): void {
    const states = new Map(changes.map(({ device, state }) => [device, state]));
    this.store.iuList.renew((card) => {
      const state = states.get(card.iuId);
      return state ? this.withLook({ ...card, ...state }) : card;
    });
    this.store.plcList.renew((card) => ({ ...card, ...states.get(card.plcCode.toUpperCase()) }));
    this.save('iuList', this.store.iuList());
    this.save('plcList', this.store.plcList());
    this.save('iuAllListSecenUse', this.store.iuList());
  }

  private withLook(card: IuCard): IuCard {
    const offline = StaticVariable.isShowModel ? card.offline : isUnitOffline(card, this.reach.gateways());
    return { ...card, offline, ...this.look.ofUnit({ ...card, offline }) };
  }

  private takeAccessories(reported: NonNullable<StatusReply['plcStatusList']>): void {
    const states = new Map(reported.map((state) => [state.plcCode, state]));
    this.store.plcList.renew((card) => {
      const state = states.get(card.plcCode);
      if (!state) return card;
      return this.getPlcOffLine(
        withAccessoryState(card, { offline: card.offline, ...state, haveStatus: true }),
      );
    });
    this.simpleTimers.getPlcOnOffDelete(reported);
    this.save('plcList', this.store.plcList());
    this.save('iuAllListSecenUse', this.store.iuList());
    for (const [plcCode, { timestamp }] of states) this.remember(plcCode, timestamp);
  }

  private getPlcOffLine(card: PlcCard): PlcCard {
    return StaticVariable.isShowModel
      ? card
      : { ...card, offline: isAccessoryOffline(card, this.reach.gateways()) };
  }

  private takeMonitors(reported: NonNullable<StatusReply['boxStatusList']>): void {
    const states = new Map(reported.map((state) => [state.boxCode, state]));
    this.store.boxList.renew((card) => {
      const state = states.get(card.boxCode);
      if (!state) return card;
      const { offline, onLineFake, timestamp } = this.monitorReach.getBoxOffLine({
        ...state,
        subType: card.subType,
      });
      return { ...card, haveStatus: true, offline, onLineFake, timestamp };
    });
    this.save('boxList', this.store.boxList());
    for (const [boxCode, { timestamp }] of states) this.remember(boxCode, timestamp);
  }

  /** Other pages read the lists; a list without a change is not written again. */
  save<K extends ListKey>(key: K, cards: readonly Stored[K][number][]): void {
    if (this.stored.get(key) === cards) return;
    this.stored.set(key, cards);
    this.storageService.setRecords(key, cards);
  }

  private remember(code: string, time: number | undefined): void {
    const entry = this.asked.get(code);
    if (entry) entry.timestamp = time ?? 0;
  }

  private takeGatewayStates(gateways: readonly GatewayOnline[]): void {
    if (StaticVariable.isShowModel) return;
    const units = this.store.iuList();
    this.store.iuList.renew((card) => {
      if (!isGatewayOffline(card.tiroCode, gateways)) return card;
      const offline = { ...card, offline: true };
      return { ...offline, modeIcon: this.look.modeIcon(offline) };
    });
    // No state comes from behind a gateway that is away, and the list of scenes judges by the stored cards.
    if (this.store.iuList() !== units) this.save('iuList', this.store.iuList());
    this.store.plcList.renew((card) => this.getPlcOffLine(card));
    this.askForReturned(gateways);
  }

  /** Units have nothing new to say when only their gateway was away, and would stay offline. */
  private askForReturned(gateways: readonly GatewayOnline[]): void {
    for (const card of this.store.iuList()) {
      const isAsked = gateways.some(({ tiroCode }) => sameId(tiroCode, card.tiroCode));
      if (card.offline && isAsked && !isGatewayOffline(card.tiroCode, gateways)) this.askAgain(cardKey(card));
    }
  }
}
