/*
 * Measures at regular intervals how far the phone is from each stored home and, once one has been
 * left, offers to switch off what still runs there. `start` collects the gateways, `watch` learns
 * which are online and sets up the repeated `check`, and `testHome` hands each distance to
 * `readDistance` and calls `remind` on a departure. Each run has its own symbol, which is compared
 * again after waiting, so a stopped or replaced run does nothing more. Answers to a reminder go to
 * `closeHome`, which does not depend on the run and checks the signed-in user instead.
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { isPresent, sameId } from '../../../core/ids';
import { Dialogs } from '../../../core/overlays/dialogs';
import type { HomeListItem } from '../../../core/records/session';
import { SessionLife } from '../../../core/session-life';
import { StaticVariable, milliseconds } from '../../../core/static-variable';
import { Timers } from '../../../core/timers';
import { Logger } from '../../../platform/logger';
import { NetUdpPlugin } from '../../../platform/net-udp-plugin';
import { Phone } from '../../../platform/phone';
import { Position, type PositionFix } from '../../../platform/position';
import { CommonService } from '../../common.service';
import { Session } from '../../session/session';
import { StorageService } from '../../storage.service';
import { CommandResult, type Refused } from '../command-result';
import type { GatewayEntry, OnlineEntry } from '../gateways';
import { PhoneLocator } from '../phone-locator';
import { distanceBetween, readDistance } from './departure';
import { LeaveHomeRequests } from './leave-home-requests';

export interface LeaveHomeDistance {
  homeId: number;
  /** In km; -1 while it is not known. */
  distance: number;
}

/**
 * Cannot be mistaken for a measured distance, as those are not negative.
 */
const UNKNOWN = -1;
const FIRST_CHECK_AFTER = 120_000;

/** Reminds the user of units that still run in a home that the phone has just left. */
@Injectable({ providedIn: 'root' })
export class LeaveHomeReminder {
  private readonly storageService = inject(StorageService);
  private readonly commonService = inject(CommonService);
  private readonly session = inject(Session);
  private readonly translate = inject(TranslateService);
  private readonly plugin = inject(NetUdpPlugin);
  private readonly phone = inject(Phone);
  private readonly dialogs = inject(Dialogs);
  private readonly position = inject(Position);
  private readonly phoneLocator = inject(PhoneLocator);
  private readonly commandResult = inject(CommandResult);
  private readonly requests = inject(LeaveHomeRequests);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();

  /** The reminder that runs or is starting; answers that were meant for an earlier one are dropped. */
  private current?: symbol;
  /**
   * By home id, not by place in the list, so readings stay with their home when the list changes.
   * These decide about a departure; the stored distances hold just the latest value.
   */
  private readonly readings = new Map<string, number[]>();
  private online: OnlineEntry[] = [];

  constructor() {
    inject(SessionLife).onEnd(() => this.stop());
  }

  async start(): Promise<void> {
    this.stop();
    // A new symbol equals no other, so an answer to an earlier start fails the comparison below
    // even if a new run is already active.
    const run = (this.current = Symbol());
    this.readings.clear();
    this.online = [];
    const gateways = await this.requests.allGateways();
    if (this.current !== run || !gateways.length) return;
    // Lets the service ask the gateways, so that it knows their states by the first check.
    void this.requests.whichAreOnline(gateways, []);
    // Planned only after the gateways are known, so the two minutes count from that answer.
    this.timers.after(FIRST_CHECK_AFTER, () => void this.watch(run, gateways), 'first check');
  }

  stop(): void {
    this.current = undefined;
    this.timers.stopAll();
  }

  /** Brings the stored distances in line with the stored homes. `forget` drops what was measured. */
  saveDistances(forget: boolean): void {
    // Without stored homes the old distances stay as they are, even with `forget`. Otherwise homes
    // that are gone lose their entry, and new ones get -1.
    const homes = this.homes();
    if (!homes.length) return;
    const known = forget ? [] : this.distances();
    const distances = homes.map(
      ({ homeId }) => known.find((one) => sameId(one.homeId, homeId)) ?? { homeId, distance: UNKNOWN },
    );
    this.storageService.set('leaveHomeDistanceList', distances);
  }

  private async watch(run: symbol, gateways: GatewayEntry[]): Promise<void> {
    // The codes are those whose refusal the user is told of; the earlier question in `start`
    // passes none and stays quiet. Without an answer this run makes no checks.
    const online = await this.requests.whichAreOnline(gateways, ['400', '500']);
    if (this.current !== run || !online) return;
    // Asked once for each run; later reminders count with these states.
    this.online = online;
    const period = milliseconds(StaticVariable.leaveModeRefTime, 300);
    // Set before the first check, so the period counts from here: with 300 seconds the checks come
    // 120, 420, 720 and 1020 seconds after the gateways were known.
    this.timers.every(period, () => void this.check(run), 'check');
    await this.check(run);
  }

  private async check(run: symbol): Promise<void> {
    if (!this.homes().length) return;
    // `testHome` replaces the distance in existing entries and adds none, so a home that is new in
    // the list needs its entry first.
    this.saveDistances(false);
    try {
      const fix = await this.position.fix();
      // The homes are read again, as the list may have changed while the position was being found.
      if (this.current === run) for (const home of this.homes()) this.testHome(home, fix);
    } catch (error) {
      this.logger.warn(`Leave-home reminder without a position: ${(error as Error)?.message}`);
    }
  }

  private testHome(home: HomeListItem, fix: PositionFix): void {
    const { homeId, positionLat, positionLng } = home;
    if (!isPresent(positionLat) || !isPresent(positionLng)) return;
    const distance = distanceBetween(
      { latitude: Number(positionLat), longitude: Number(positionLng) },
      { latitude: Number(fix.latitude), longitude: Number(fix.longitude) },
    );
    // With 0.2, 1.2, 1.3 and 1.4 km the fourth reading reports the departure. It then stands alone
    // as the first reading, so the home stays quiet until the phone has been nearby again.
    const { readings, hasLeft } = readDistance(this.readings.get(String(homeId)) ?? [], distance);
    this.readings.set(String(homeId), readings);
    this.storageService.set(
      'leaveHomeDistanceList',
      this.distances().map((one) =>
        sameId(one.homeId, homeId) ? { ...one, distance: distance || UNKNOWN } : one,
      ),
    );
    if (hasLeft) void this.remind(home);
  }

  private async remind({ homeId, homeName }: HomeListItem): Promise<void> {
    // `check` compared the run just before and nothing was awaited since, so this is still the run
    // that measured the departure.
    const run = this.current;
    const gateways = await this.requests.gatewaysOf(homeId, ['400', '500', '201']);
    if (this.current !== run || !gateways) return;
    const running = await this.requests.countRunning(homeId, gateways, this.online);
    // Also ends here when no unit runs, as 0 needs no reminder.
    if (this.current !== run || !running) return;
    // Kept with the reminder, because somebody else may be signed in by the time it is answered.
    const userId = this.session.user?.userId;
    const text = (key: string) => this.translate.instant(`LOGIN.${key}`) as string;
    const content = [text('LEAVE_HOME_MSG_1'), homeName, text('LEAVE_HOME_MSG_3'), running];
    const notice = {
      title: text('LEAVE_HOME_REMINDING'),
      content: content.join('') + text('LEAVE_HOME_MSG_2'),
      homeId,
    };
    if (this.phone.kind === 'browser') {
      const answer = await this.dialogs.customConfirm({ title: notice.title, message: notice.content });
      if (answer?.button === 'right') await this.closeHome(homeId, userId);
      return;
    }
    try {
      this.plugin.sendNotification(
        notice,
        (answer) => {
          // The home comes from the answer itself, which can arrive long after this run has ended.
          if (answer?.method === 'close' && isPresent(answer.homeId))
            void this.closeHome(answer.homeId, userId);
        },
        (error) => this.logger.warn(`Notification refused: ${error}`),
      );
    } catch (error) {
      this.logger.warn((error as Error).message);
    }
  }

  /** The user's answer to a reminder, which may come at any time: everything off. */
  private async closeHome(homeId: number | string, userId: number | undefined): Promise<void> {
    const tell = (answer: string | Refused) =>
      this.commonService.showToast(typeof answer === 'string' ? answer : answer?.message);
    // The demonstration's files would report success while the real units run on.
    if (StaticVariable.isShowModel) return tell(this.translate.instant('CONTROL_FAIL'));
    // Nobody else may switch off what the reminded user has left on.
    const isStillSignedIn = this.session.isOn && sameId(this.session.user?.userId, userId);
    // The session must be on and belong to the user who was reminded; signing in again as the same
    // user is enough.
    if (!isStillSignedIn) return tell(this.translate.instant('COMMON.SESSION_TIMEOUT'));
    // Asked anew, since the answer may come long after the reminder and the gateways may have
    // changed.
    const gateways = await this.requests.gatewaysOf(homeId, ['400', '500', '201', '202', '204']);
    if (!gateways) return;
    // The position is an extra: if it cannot be found, the command goes out without it.
    const phone = await this.phoneLocator.locate().catch(() => undefined);
    const reply = await this.requests.closeAll(homeId, gateways, phone);
    if (reply) this.commandResult.follow(reply, tell, tell, tell);
  }

  private homes(): HomeListItem[] {
    return this.storageService.get('homeList') ?? [];
  }

  private distances(): LeaveHomeDistance[] {
    return this.storageService.get('leaveHomeDistanceList') ?? [];
  }
}
