import { Injectable, inject } from '@angular/core';
import { Busy } from '../../core/busy';
import { EventBus } from '../../core/event-bus';
import { sameId } from '../../core/ids';
import type { PlcSimpleTimerParam } from '../../core/records/command';
import type { PlcRecord, PlcStatusRecord } from '../../core/records/home';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { ControlService, NO_SUCH_TIMER } from '../control/control.service';
import { REACTION_TIME } from '../control/orders';
import { untilAnswered } from '../control/settled';
import { type PlcCard, TIMED_WAYS, type TimedWay } from '../home/device-card';
import { RunningTimers, hasTimer } from '../home/running-timers';
import { isSatisfied, satisfiedTimers } from '../home/satisfied-timers';
import type { RequestOptions } from '../requests/http.service';
import { HomeStore } from './home-store';

/** However often an accessory reports that it does something else, its timers are asked for only once in this time. */
const PAUSE = 60_000;

/** Removes the simple timers that have nothing left to do, without a word, and keeps the others on the cards true. */
@Injectable()
export class SimpleTimers {
  private readonly store = inject(HomeStore);
  private readonly controlService = inject(ControlService);
  private readonly events = inject(EventBus);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();
  private readonly running = new RunningTimers((change) => this.store.plcList.renew(change));
  /** The codes of accessories of whose timers nobody knows whether the service still has them. */
  private readonly inDoubt = new Set<string>();
  private readonly askedAt = new Map<string, number>();
  private readonly looking = new Busy();
  private readonly lookUntilAnswered = untilAnswered(
    // Whoever looks already also looks for what has come into doubt since.
    async (options) => (await this.looking.run(() => this.look(options))) ?? true,
  );

  /** The home was loaded, and with it the service's clock. */
  startOver(): void {
    this.running.setClock(this.store.homeDetail()?.sysTime);
    this.running.follow();
  }

  /** Looks a moment later which timers the reported states have made needless. */
  getPlcOnOffDelete(statuses: readonly PlcStatusRecord[]): void {
    this.timers.after(1000, () => {
      for (const status of statuses) {
        const accessory = this.store.devices().accessory(status.plcCode);
        if (!accessory) continue;
        const satisfied = satisfiedTimers(accessory, status);
        for (const way of satisfied) void this.deletetSimpleTimer(this.timerOf(accessory, way));
        const others = this.timersOf(status.plcCode).filter(
          ({ timerNo }) => !satisfied.includes(timerNo as TimedWay),
        );
        // Somebody may have ended them by another state, which never arrived here.
        const isNews = status.timestamp > (this.store.homeDetail()?.sysTime ?? 0);
        // The state is as old as the timer, or somebody has thought better of it at once.
        const isUncertain = others.some(({ timerNo }) =>
          isSatisfied(accessory, { ...status, timestamp: 0 }, timerNo as TimedWay),
        );
        if (isUncertain) this.askNowAndLater(status.plcCode);
        else if (isNews && others.length) this.askInTime(status.plcCode);
      }
    });
  }

  /** A socket was switched by hand, so that its timer is no longer wanted. */
  deleteSimpleTime(socket: PlcCard): void {
    void this.deletetSimpleTimer(this.timerOf(socket, 1));
  }

  private timerOf(accessory: PlcRecord | PlcCard, timerNo: TimedWay): PlcSimpleTimerParam {
    // Another home may have been chosen a moment ago.
    const { homeId } = this.store.homeDetail()!;
    const timerSimpleTime = accessory[`timerSimpleTime${timerNo}`]!;
    return { homeId, plcCode: accessory.plcCode, timerNo, timerSimpleTime };
  }

  /** Those that its card shows. */
  private timersOf(plcCode: string): PlcSimpleTimerParam[] {
    const card = this.store.plcList().find((one) => one.plcCode === plcCode);
    if (!card) return [];
    return TIMED_WAYS.filter((way) => sameId(card[`timerSimpleFlg${way}`], 1)).map((way) =>
      this.timerOf(card, way),
    );
  }

  private async deletetSimpleTimer(timer: PlcSimpleTimerParam): Promise<void> {
    const reply = await this.controlService
      .deletePlcSimpleTimer(timer, { noNetTip: true })
      .catch(() => undefined);
    if (reply?.code === '200' || reply?.code === NO_SUCH_TIMER) return this.end(timer);
    this.logger.info(`A simple timer was not deleted: ${reply?.code ?? 'no reply'}`);
    if (!reply) this.askFor(timer.plcCode);
  }

  /** Whoever has thought better of a timer may end it only when the device has done what it was told. */
  private askNowAndLater(plcCode: string): void {
    this.askFor(plcCode);
    this.askIn(REACTION_TIME, plcCode);
  }

  private askInTime(plcCode: string): void {
    const next = (this.askedAt.get(plcCode) ?? 0) + PAUSE;
    this.askIn(Math.max(0, next - Date.now()), plcCode);
  }

  /** Whoever comes back to the dashboard later is shown what the service has by then. */
  private askIn(ms: number, plcCode: string): void {
    this.timers.after(ms, () => this.store.isShown() && this.askFor(plcCode), plcCode);
  }

  private askFor(plcCode: string): void {
    this.askedAt.set(plcCode, Date.now());
    this.inDoubt.add(plcCode);
    void this.lookUntilAnswered();
  }

  /** Returns whether the service has said of each timer in doubt what became of it. */
  private async look(options: RequestOptions): Promise<boolean> {
    for (const plcCode of this.inDoubt) {
      this.inDoubt.delete(plcCode);
      const timers = this.timersOf(plcCode);
      if (!timers.length) continue;
      const reply = await this.controlService
        .getPlcDataByPlcCode(timers[0].homeId, plcCode, options)
        .catch(() => undefined);
      if (!reply) {
        this.inDoubt.add(plcCode);
        return false;
      }
      const record = reply.code === '200' ? reply.data : undefined;
      if (record) for (const timer of timers) if (!hasTimer(record, timer)) this.end(timer);
    }
    return true;
  }

  private end(timer: PlcSimpleTimerParam): void {
    this.running.end(timer);
    const { homeId, plcCode: id } = timer;
    // The accessory's own page may have been opened meanwhile.
    if (!this.store.isShown()) this.events.publish('changed', { kind: 'accessory', id, homeId });
  }
}
