import { Injectable, computed, inject, signal } from '@angular/core';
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
  private readonly missed = signal<Period | undefined>(undefined);
  /** The chosen period was refused or lost, and the chart does not hold it either. */
  readonly hasFailed = computed(() => this.missed() === this.period());

  private readonly airMonitorService = inject(AirMonitorService);
  private monitor!: MonitorAddress;
  private code!: ReadingCode;
  /** The period whose values the chart holds. */
  private read?: Period;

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
    const { read } = this;
    const isShown = read?.chartType === period.chartType && +read.start === +period.start;
    this.missed.set(points || isShown ? undefined : period);
    if (!points) return;
    this.read = period;
    this.draw(period, points);
  }

  readonly askAgain = (): Promise<void> => this.getBoxIndexData(this.period());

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
