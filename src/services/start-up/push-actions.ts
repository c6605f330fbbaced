import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { sameId } from '../../core/ids';
import { Dialogs } from '../../core/overlays/dialogs';
import { Overlays } from '../../core/overlays/overlays';
import { Questions } from '../../core/questions';
import type { GatewayRecord, HomeDetail } from '../../core/records/home';
import type { IuFunctionRecord } from '../../core/records/unit';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import type { PushMessage } from '../../platform/push-client';
import { HomeList } from '../family/home-list';
import { CurrentHome } from '../home/current-home';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import type { UrlKey } from '../requests/urls';
import { PushTags } from '../session/push-tags';
import { Session } from '../session/session';
import { StorageService } from '../storage.service';

/** Stands in a message for the name of the home that it is about. */
export const HOME_NAME = 'AA';

/** For reading why, before the page changes. */
const READING_TIME = 1000;

type Action = (message: PushMessage, text: string) => unknown;

/** What the app does about a push message, by its type. */
@Injectable({ providedIn: 'root' })
export class PushActions {
  private readonly storage = inject(StorageService);
  private readonly currentHome = inject(CurrentHome);
  private readonly session = inject(Session);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly pushTags = inject(PushTags);
  private readonly homeList = inject(HomeList);
  private readonly events = inject(EventBus);
  private readonly dialogs = inject(Dialogs);
  private readonly overlays = inject(Overlays);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();
  private readonly questions = new Questions();

  private readonly tell: Action = (_, text) => this.dialogs.alert(text);
  private readonly tellInChinese: Action = ({ msg }, text) => this.dialogs.alert(msg || text);
  private readonly tellAndPublish =
    (topic: 'nbresearch' | 'nbrelieve' | 'nbUpdateTime'): Action =>
    (_, text) => {
      void this.dialogs.alert(text);
      this.events.publish(topic, true);
    };

  private readonly actions: Partial<Record<string, Action>> = {
    1: ({ token }, text) => this.endSession(token, text),
    2: (message, text) => this.leaveHome(message, text),
    3: (_, text) => this.changeAdministrator(text),
    4: (message, text) => this.moveHome(message, text),
    5: this.tellAndPublish('nbresearch'),
    6: this.tell,
    7: this.tellInChinese,
    8: this.tellInChinese,
    9: ({ homeId }) => sameId(homeId, StaticVariable.currentHomeId) && this.getData(homeId!),
    10: this.tell,
    18: this.tellAndPublish('nbrelieve'),
    19: this.tellAndPublish('nbUpdateTime'),
    28: this.tell,
  };

  /** The others tell only the app something. */
  areForUser({ msgType }: PushMessage): boolean {
    return msgType !== '1' && msgType !== '9';
  }

  run(message: PushMessage, text: string): void {
    this.actions[message.msgType]?.(message, text);
  }

  /** Somebody signed in elsewhere. A message about an older session comes too late. */
  private endSession(token: string | undefined, text: string): void {
    if (!token || !this.session.isOn || !this.session.is(token)) return;
    this.overlays.closeTop();
    this.overlays.closeAll('sheet');
    void this.dialogs.alert(text, { outlivesSession: true });
    this.pushTags.forgetUser();
    this.timers.after(READING_TIME, () => this.events.publish('Login'));
  }

  private leaveHome({ homeId }: PushMessage, text: string): void {
    void this.dialogs.alert(text);
    this.timers.after(READING_TIME, () => {
      this.currentHome.forget(homeId);
      this.events.publish('DeleteUser');
    });
    void this.resetTags1();
  }

  private changeAdministrator(text: string): void {
    // Without its name the user cannot tell which home it is.
    if (!text.includes(HOME_NAME)) void this.dialogs.alert(text);
    this.events.publish('adminChanged', true);
  }

  private moveHome(message: PushMessage, text: string): void {
    this.events.publish('familyAddressChanged');
    const { positionLng, positionLat, position1, position2, updateTime, attitude } = message;
    const place = { positionLng, positionLat, position1, position2, updateTime, attitude };
    const homes = this.storage.get('homeList') ?? [];
    const home = homes.find(({ homeId }) => sameId(homeId, message.homeId));
    if (home) {
      Object.assign(home, place);
      this.storage.set('homeList', homes);
    }
    void this.dialogs.alert(text);
  }

  /** From now on the phone gets the messages of the homes that are left. */
  private async resetTags1(): Promise<void> {
    if (StaticVariable.isShowModel) return;
    const homes = await this.homeList.getFamilyList({ tellsRefusal: false, noNetTip: true });
    if (homes) this.pushTags.follow(homes);
    else this.logger.info('The homes that are left were not read.');
  }

  /** What the units of the current home can do has changed. */
  private async getData(homeId: number | string): Promise<void> {
    const isCurrent = this.currentHome.mark();
    const isNewest = this.questions.ask();
    const reply = await this.read<{ homeDetail?: HomeDetail }>('FAMILY_DETAIL', { homeId });
    if (!reply || !isCurrent() || !isNewest()) return;
    const { homeDetail } = reply;
    this.currentHome.write(homeDetail);
    if (homeDetail?.deviceList?.length) this.storage.set('iuAllList', unitsOf(homeDetail.deviceList));
    this.events.publish('modBusIsChange', true);
  }

  /** Nothing when it failed. */
  private async read<T>(key: UrlKey, values: object): Promise<T | undefined> {
    const address = this.urlService.getUrl(key, values);
    const reply = await this.httpService.httpGet<T>(address, { noNetTip: true }).catch(() => undefined);
    if (reply?.code !== '200') this.logger.info(`${key} after a push message: ${reply?.code ?? 'no reply'}`);
    return reply?.code === '200' ? reply.data : undefined;
  }
}

/** The units behind all gateways, in their order. Pages look them up by their id in upper case. */
function unitsOf(gateways: GatewayRecord[]): IuFunctionRecord[] {
  const units = gateways.flatMap(({ iuList }) => iuList ?? []);
  return units.filter(({ iuId }) => iuId).map((unit) => ({ ...unit, iuId: unit.iuId.toUpperCase() }));
}
