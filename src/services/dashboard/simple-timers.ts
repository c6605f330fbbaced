import { Injectable, inject } from '@angular/core';
import type { PlcStatusRecord } from '../../core/records/home';
import { Timers } from '../../core/timers';
import { LogFile } from '../../platform/log-file';
import { ControlService } from '../control/control.service';
import type { PlcCard, TimedWay } from '../home/device-card';
import { satisfiedTimers } from '../home/satisfied-timers';
import { HomeStore } from './home-store';

/** Removes the simple timers that have nothing left to do, without a word. */
@Injectable()
export class SimpleTimers {
  private readonly store = inject(HomeStore);
  private readonly controlService = inject(ControlService);
  private readonly log = inject(LogFile);
  private readonly timers = new Timers();

  /** Looks a moment later which timers the reported states have made needless. */
  getPlcOnOffDelete(statuses: readonly PlcStatusRecord[]): void {
    this.timers.after(1000, () => {
      for (const status of statuses) {
        const accessory = this.store.devices().accessory(status.plcCode);
        if (!accessory) continue;
        for (const way of satisfiedTimers(accessory, status)) {
          void this.deletetSimpleTimer(status.plcCode, way, accessory[`timerSimpleTime${way}`]!);
        }
      }
    });
  }

  /** A socket was switched by hand, so that its timer is no longer wanted. */
  deleteSimpleTime(socket: PlcCard): void {
    void this.deletetSimpleTimer(socket.plcCode, 1, socket.timerSimpleTime1!);
  }

  private async deletetSimpleTimer(plcCode: string, way: TimedWay, timerSimpleTime: number): Promise<void> {
    try {
      const { code } = await this.controlService.deletePlcSimpleTimer({
        // Another home may have been chosen a moment ago.
        homeId: this.store.homeDetail()!.homeId,
        plcCode,
        timerNo: way,
        timerSimpleTime,
      });
      if (code === '200') this.hide(plcCode, way);
      else this.log.write(`A simple timer was not deleted: ${code}`);
    } catch (error) {
      this.log.write(String(error));
    }
  }

  private hide(plcCode: string, way: TimedWay): void {
    this.store.plcList.renew((card) =>
      card.plcCode === plcCode
        ? {
            ...card,
            [`timerSimpleFlg${way}`]: '0',
            [`timerSimpleTime${way}`]: null,
            [`timerStr${way}`]: null,
          }
        : card,
    );
  }
}
