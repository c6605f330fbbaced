import { Injectable, inject, signal } from '@angular/core';
import { lightFormat } from 'date-fns/lightFormat';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { EchartsService, type TrendChartData } from '../energy/echarts.service';
import { SAMPLE_TRENDS } from '../energy/sample-trends';
import { ShownAccessory } from './shown-accessory';

type DateType = 'day' | 'month';

/** What a socket has used today or in this month. */
@Injectable()
export class SocketTrend {
  readonly dateType = signal<DateType>('day');
  readonly chart = signal<(TrendChartData & { dateType: DateType }) | undefined>(undefined);

  private readonly accessory = inject(ShownAccessory);
  private readonly echartsService = inject(EchartsService);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();
  private asked = 0;

  getTodayTrend(): Promise<void> {
    return this.show('day');
  }

  getMonthTrend(): Promise<void> {
    return this.show('month');
  }

  private async show(dateType: DateType): Promise<void> {
    const asked = ++this.asked;
    this.dateType.set(dateType);
    if (this.accessory.isTrial) {
      this.chart.set(undefined);
      return this.timers.after(200, () => this.chart.set({ ...SAMPLE_TRENDS[dateType], dateType }), 'sample');
    }
    const data = await this.read(dateType).catch((error) =>
      this.logger.warn('The use of a socket was not read', String(error)),
    );
    if (asked !== this.asked) return;
    if (data) this.chart.set({ ...data, dateType });
    // The chart that stays must not stand under the other tab.
    else this.dateType.set(this.chart()?.dateType ?? dateType);
  }

  private async read(dateType: DateType): Promise<TrendChartData> {
    const { plcCode, tiroCode } = this.accessory.iuData();
    const socket = { plcCode, tiroCode, homeId: String(this.accessory.homeId) };
    const day = lightFormat(new Date(), 'yyyyMMdd');
    const { code, data } = await (dateType === 'day'
      ? this.echartsService.getPlcTrendDay({ ...socket, day })
      : this.echartsService.getPlcTrendMonth({ ...socket, yearMonth: day.slice(0, 6) }));
    if (code !== '200') throw new Error(`Refused with ${code}`);
    if (!data?.elecList?.length) {
      const xData = this.echartsService.initAxisX(dateType, day);
      return { xData, seriesDate: this.echartsService.yZeroData(xData, dateType)! };
    }
    return {
      xData: data.elecList.map((point) => ('hour' in point ? point.hour : point.day)),
      seriesDate: data.elecList.map(({ value }) => value),
    };
  }
}
