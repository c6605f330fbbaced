/*
 * Holds a home's reminder limit and on/off flag as signals and sends changes of them to the
 * service. The open method has to run first: until then the manager signal is false and both
 * updates are refused. Each update passes mayChange and then save, which sends the home's id with
 * the one changed value, shows the outcome and announces an accepted change on the event bus.
 */
import { Injectable, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Busy } from '../../core/busy';
import { EventBus } from '../../core/event-bus';
import { sameId } from '../../core/ids';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { Session } from '../session/session';

const HIGHEST = 699_999;

export interface ReminderSettings {
  homeId: number | string | null;
  adminId?: number | string;
  energyLimitPlug: number;
  energyLimitPlugFlg: string;
}

/** Full-width digits become 0 to 9; every other character goes. */
export function digitsOf(typed: string): string {
  // The full-width digits are converted first because \D would otherwise remove them: "１2a"
  // becomes "12a" and then "12".
  return typed.replace(/[０-９]/g, (digit) => digit.normalize('NFKC')).replace(/\D/g, '');
}

/** The use of its sockets at which a home is reminded, and whether it is. Only its administrator changes either. */
@Injectable()
export class PlugReminder {
  readonly userIsManager = signal(false);
  /** As it stands in the field. */
  readonly energyLimitPlug = signal('');
  readonly energyLimitPlugFlg = signal('0');

  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly session = inject(Session);
  private readonly events = inject(EventBus);

  private readonly switching = new Busy();
  private homeId: ReminderSettings['homeId'] = null;
  /**
   * The limit as opened or last accepted, to which the field returns when someone without the
   * right edits it.
   */
  private energyLimitPlugOrigin = '';

  open({ homeId, adminId, energyLimitPlug, energyLimitPlugFlg }: ReminderSettings): void {
    this.homeId = homeId;
    // In show mode everyone counts as the administrator.
    this.userIsManager.set(StaticVariable.isShowModel || sameId(adminId, this.session.user?.userId));
    this.energyLimitPlugOrigin = String(energyLimitPlug);
    this.energyLimitPlug.set(this.energyLimitPlugOrigin);
    this.energyLimitPlugFlg.set(String(energyLimitPlugFlg));
  }

  /** Whoever is not the administrator is told so. */
  mayChange(): boolean {
    if (!this.userIsManager()) this.commonService.showToast(this.translate.instant('ENERGY_REPORT.ADMIN_DO'));
    return this.userIsManager();
  }

  async updatePower(): Promise<void> {
    if (!this.mayChange()) return this.energyLimitPlug.set(this.energyLimitPlugOrigin);
    // An empty field is sent as null, not as 0, and leading zeros go: "007" becomes 7 and shows as
    // "7".
    const topValue = this.energyLimitPlug() ? parseInt(this.energyLimitPlug(), 10) : null;
    const text = String(topValue ?? '');
    this.energyLimitPlug.set(text);
    // Null counts as 0 here, so an emptied field passes; 699999 passes too, and 700000 is refused
    // before anything is sent.
    if (!StaticVariable.isShowModel && Number(topValue) > HIGHEST) {
      return this.commonService.showToast(`插座耗电量提醒设定值最大${HIGHEST}kW·h`);
    }
    // After a refusal the field keeps what was typed, while the origin stays at the last accepted
    // limit.
    if (await this.save('ENERGY_LIMIT_PLUG', { topValue })) this.energyLimitPlugOrigin = text;
  }

  /** The switch moves once the change is accepted, and takes no tap until then. */
  async updateMsg(): Promise<void> {
    if (!this.mayChange()) return;
    await this.switching.run(async () => {
      // Read inside the run, so that the flag is the one in force when the change starts. Whatever
      // is not "1" counts as off and becomes "1".
      const flag = this.energyLimitPlugFlg() === '1' ? '0' : '1';
      if (await this.save('ENERGY_LIMIT_PLUG_FLG', { flag })) this.energyLimitPlugFlg.set(flag);
    });
  }

  /** Tells how it went, and answers whether the change was accepted. */
  private async save(key: 'ENERGY_LIMIT_PLUG' | 'ENERGY_LIMIT_PLUG_FLG', change: object): Promise<boolean> {
    const body = { homeId: this.homeId, ...change };
    // Show mode sends nothing, yet its made-up reply takes the same path as a real one. A failed
    // request becomes undefined, so save does not reject because of it.
    const reply = StaticVariable.isShowModel
      ? { code: '200', message: '处理成功' }
      : await this.httpService.httpPut(this.urlService.getUrl(key, body), body).catch(() => undefined);
    this.commonService.showToast(reply ? reply.message : this.translate.instant('COMMON.HTTP_ERROR'));
    const isAccepted = sameId(reply?.code, 200);
    const { homeId } = this;
    if (isAccepted && homeId !== null) this.events.publish('changed', { kind: 'home', id: homeId, homeId });
    return isAccepted;
  }
}
