import { Injectable, computed, inject, signal } from '@angular/core';
import { Busy } from '../../core/busy';
import { sameId } from '../../core/ids';
import { Questions } from '../../core/questions';
import type { BoxLatestStatus, BoxToday } from '../../core/records/air-monitor';
import { AirMonitorService, type MonitorAddress } from './air-monitor.service';
import { computeCleanIndex, ratingOf } from './clean-index';
import { MonitorReach } from './monitor-reach';

/** What one air monitor measures now, and whether it reminds. Its page provides it. */
@Injectable()
export class LatestAir {
  /** Nothing until there are readings. */
  readonly today = signal<BoxToday | undefined>(undefined);
  /** The service has not told any: it has none yet, or its answer has not come, was a refusal or was lost. */
  readonly isUnknown = computed(() => !this.today());
  /** There are no readings, and the last question for them was refused or lost. */
  readonly hasFailed = signal(false);
  readonly cleanIndex = computed(() =>
    this.isUnknown() ? undefined : Number(this.today()?.qp_cleanIndex?.latest) || 0,
  );
  readonly cleanIndexStr = computed(() => {
    const cleanIndex = this.cleanIndex();
    return cleanIndex === undefined ? undefined : ratingOf(cleanIndex);
  });
  readonly airQualityIsSelected = signal(false);

  private readonly airMonitorService = inject(AirMonitorService);
  private readonly reach = inject(MonitorReach);
  private monitor!: MonitorAddress;
  /** Of the last readings that came from the service. */
  private timestamp?: number;
  /** The reminder as the service has it. */
  private isReminding = false;
  private readonly changing = new Busy();
  private readonly reads = new Questions();

  /** A monitor that was set up a moment ago has told the service nothing yet: the phone has its first readings. */
  getBoxData(monitor: MonitorAddress, onLineFake = false): void {
    this.monitor = monitor;
    // A card keeps its mark until the monitor's next state, which may never come.
    const setUp = onLineFake && this.reach.freshLiteSetUp();
    if (!setUp) return void this.getBoxInfoData();
    const reading = (value: unknown) => ({
      latest: Number(value) || 0,
      max: Number(value) || 0,
      avg: Number(value) || 0,
    });
    const { temp, humi, pm25, pm100, co2, timestamp } = setUp;
    this.today.set({
      qp_cleanIndex: { latest: computeCleanIndex(Number(pm25), Number(co2), Number(pm100 ?? 0)) },
      qp_temp: reading(temp),
      qp_humi: reading(humi),
      qp_pm25: reading(pm25),
      qp_pm100: reading(pm100),
      qp_co2: reading(co2),
      timestamp,
    });
  }

  readonly getBoxInfoData = async (): Promise<void> => {
    const isNewest = this.reads.ask();
    const status = await this.airMonitorService.getLatest(this.monitor, this.timestamp);
    if (status?.hasChanged) this.take(status, isNewest());
    this.hasFailed.set(!status && this.isUnknown());
  };

  private take(status: Partial<BoxLatestStatus>, isNewest: boolean): void {
    if (!isNewest && (status.today?.timestamp ?? 0) < (this.timestamp ?? 0)) return;
    this.today.set(status.today ?? {});
    this.timestamp = status.today?.timestamp;
    if (!isNewest) return;
    this.isReminding = sameId(status.remindFlg, 1);
    if (!this.changing.isOn()) this.airQualityIsSelected.set(this.isReminding);
  }

  /** The switch moves at once, and its changes go one after the other. */
  async airQualityClick(isOn: boolean): Promise<void> {
    this.airQualityIsSelected.set(isOn);
    const isTaken = await this.changing.run(() => this.changeReminder());
    if (isTaken !== false) return;
    this.airQualityIsSelected.set(this.isReminding);
    // It may be the answer that was lost, and not the change.
    this.timestamp = undefined;
    await this.getBoxInfoData();
  }

  /** Until the service has what the switch shows. */
  private async changeReminder(): Promise<boolean> {
    while (this.airQualityIsSelected() !== this.isReminding) {
      const isOn = this.airQualityIsSelected();
      if (!(await this.airMonitorService.setReminder(this.monitor, isOn))) return false;
      this.isReminding = isOn;
      this.reads.outdate();
    }
    return true;
  }
}
