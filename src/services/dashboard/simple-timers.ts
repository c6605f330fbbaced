import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import type { PlcSimpleTimerParam } from '../../core/records/command';
import type { PlcRecord, PlcStatusRecord } from '../../core/records/home';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { ControlService, NO_SUCH_TIMER } from '../control/control.service';
import { untilAnswered } from '../control/settled';
import type { PlcCard, TimedWay } from '../home/device-card';
import { RunningTimers, hasTimer } from '../home/running-timers';
import { satisfiedTimers } from '../home/satisfied-timers';
import type { RequestOptions } from '../requests/http.service';
import { HomeStore } from './home-store';

/** Removes the simple timers that have nothing left to do, without a word, and keeps the others on the cards true. */
@Injectable()
export class SimpleTimers {
  private readonly store = inject(HomeStore);
  private readonly controlService = inject(ControlService);
  private readonly events = inject(EventBus);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();
  private readonly running = new RunningTimers((change) => this.store.plcList.renew(change));
  /** Nobody knows whether the service still has these. */
  private readonly inDoubt = new Set<PlcSimpleTimerParam>();
  private readonly lookUntilAnswered = untilAnswered((options) => this.look(options));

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
        for (const way of satisfiedTimers(accessory, { ...status, timestamp: 0 })) {
          const timer = this.timerOf(accessory, way);
          if (satisfied.includes(way)) void this.deletetSimpleTimer(timer);
          // The state is as old as the timer, or somebody has thought better of it at once.
          else this.askFor(timer);
        }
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

  private async deletetSimpleTimer(timer: PlcSimpleTimerParam): Promise<void> {
    const reply = await this.controlService
      .deletePlcSimpleTimer(timer, { noNetTip: true })
      .catch(() => undefined);
    if (reply?.code === '200' || reply?.code === NO_SUCH_TIMER) return this.end(timer);
    this.logger.warn(`A simple timer was not deleted: ${reply?.code ?? 'no reply'}`);
    if (!reply) this.askFor(timer);
  }

  private askFor(timer: PlcSimpleTimerParam): void {
    this.inDoubt.add(timer);
    void this.lookUntilAnswered();
  }

  /** Returns whether the service has said of each timer in doubt what became of it. */
  private async look(options: RequestOptions): Promise<boolean> {
    for (const timer of this.inDoubt) {
      const { homeId, plcCode } = timer;
      const reply = await this.controlService
        .getPlcDataByPlcCode(homeId, plcCode, options)
        .catch(() => undefined);
      if (!reply) return false;
      this.inDoubt.delete(timer);
      if (reply.code === '200' && reply.data && !hasTimer(reply.data, timer)) this.end(timer);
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
