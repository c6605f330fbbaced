import { Injectable, inject, signal } from '@angular/core';
import { setDate } from 'date-fns/setDate';
import type { BoxIndexPoint } from '../../core/records/air-monitor';
import type { DayValue } from '../pillow/month-scores';
import { AirMonitorService, type MonitorAddress } from './air-monitor.service';
import { READINGS, type ReadingCode } from './readings';
import { type ChartType, PERIODS, type Period, historyValues, periodAround } from './series';

export interface DrawnPeriod extends Period {
  xData: string[];
  yData: (number | null)[];
}

/** One reading of an air monitor by day, week or month. Its page provides it. */
@Injectable()
export class ReadingHistory {
  /** The period that the user has chosen. */
  readonly period = signal(periodAround(1, new Date()));
  /** The period that the chart holds: the one before, until the answer for the chosen one is there. */
  readonly drawn = signal<DrawnPeriod | undefined>(undefined);
  readonly isLoading = signal(false);

  private readonly airMonitorService = inject(AirMonitorService);
  private monitor!: MonitorAddress;
  private code!: ReadingCode;

  open(monitor: MonitorAddress, code: ReadingCode): Promise<void> {
    this.monitor = monitor;
    this.code = code;
    this.draw(this.period(), []);
    return this.chartTypeChanged(1);
  }

  /** Every kind of period starts from the present one. */
  chartTypeChanged(chartType: ChartType): Promise<void> {
    return this.getBoxIndexData(periodAround(chartType, new Date()));
  }

  step(by: -1 | 1): Promise<void> {
    const { chartType, start } = this.period();
    return this.getBoxIndexData({ chartType, start: PERIODS[chartType].step(start, by) });
  }

  async getBoxIndexData(period: Period): Promise<void> {
    this.period.set(period);
    this.isLoading.set(true);
    const points = await this.airMonitorService.getHistory(this.monitor, this.code, period);
    if (this.period() !== period) return;
    this.isLoading.set(false);
    const drawn = this.drawn();
    const isDrawn = drawn?.chartType === period.chartType && +drawn.start === +period.start;
    // One period's values must not stand under another's name.
    if (points || !isDrawn) this.draw(period, points ?? []);
  }

  /** The days with a value in the month of the chosen day; nothing when the service did not say. */
  async getBoxIndexMonthData(): Promise<DayValue[] | undefined> {
    const month = periodAround(3, this.period().start);
    const points = await this.airMonitorService.getHistory(this.monitor, this.code, month);
    return points?.flatMap(({ label, value }) =>
      Number(value) ? [{ value: Number(value), date: setDate(month.start, Number(label)) }] : [],
    );
  }

  private draw(period: Period, points: readonly BoxIndexPoint[]): void {
    const xData = PERIODS[period.chartType].xData(period.start);
    this.drawn.set({
      ...period,
      xData,
      yData: historyValues(xData.length, points, READINGS[this.code].decimals),
    });
  }
}
