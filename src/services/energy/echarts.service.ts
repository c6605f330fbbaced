import { Injectable, inject } from '@angular/core';
import { getDaysInMonth } from 'date-fns/getDaysInMonth';
import { sameId } from '../../core/ids';
import { sum, toDecimals, twoDigits } from '../../core/numbers';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';

/** A day by the hour, a month by the day and, under the name "year", the seven days of a week. */
export type ChartKind = 'day' | 'month' | 'year';

/** Kilowatt hours by "00" to "23" of a day, "01" to "31" of a month, or "0" (Sunday) to "6" of a week. */
export type ElecData = Partial<Record<string, number | null>>;

export interface PlugElecPeriod {
  /** The service's sum over all sockets of the home. */
  sumData?: { elecData?: ElecData | null } | null;
  plcList?: { plcCode: string; elecData?: ElecData | null }[] | null;
}

export interface PlugElecTrend {
  dayValue?: PlugElecPeriod;
  monthValue?: PlugElecPeriod;
  weekValue?: PlugElecPeriod;
}

/** Labels and bars, place by place; null is a place without a bar. */
export interface TrendChartData {
  xData: string[];
  seriesDate: (number | null)[];
}

/** The socket whose curve is asked for. */
export interface PlcTrendQuery {
  plcCode: string;
  tiroCode: string;
  homeId: number | string;
}

export const WEEKDAYS = ['周日', '周一', '周二', '周三', '周四', '周五', '周六'];

const numbered = (count: number, first: number) =>
  Array.from({ length: count }, (_, index) => twoDigits(first + index));

/** Fetches what sockets have used and turns it into the labels and bars of a chart. It keeps and shows nothing. */
@Injectable({ providedIn: 'root' })
export class EchartsService {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);

  /** `day` is written yyyyMMdd. */
  getPlcTrendDay(query: PlcTrendQuery & { day: string }) {
    return this.httpService.httpGet<{ elecList?: { hour: string; value: number }[] }>(
      this.urlService.getUrl('GET_DAY_PLC_TREND', query),
    );
  }

  /** `yearMonth` is written yyyyMM. */
  getPlcTrendMonth(query: PlcTrendQuery & { yearMonth: string }) {
    return this.httpService.httpGet<{ elecList?: { day: string; value: number }[] }>(
      this.urlService.getUrl('GET_MONTH_PLC_TREND', query),
    );
  }

  /** All sockets of a home in the day, week and month of `date`, which is written yyyyMMdd. */
  getPlcTrendAll(query: { homeId: number | string | null; date: string }) {
    return this.httpService.httpGet<PlugElecTrend>(this.urlService.getUrl('ENERGY_ELECPLUG_ALL', query));
  }

  /** The service's own sum while all sockets are chosen, else the sum of the chosen ones. */
  initEchartsData(
    period: PlugElecPeriod | null | undefined,
    plugs: readonly { plcCode: string; isChecked?: boolean }[],
    chosenCount: number,
    kind: ChartKind,
    date: string,
  ): TrendChartData {
    const xData = this.initAxisX(kind, date);
    if (plugs.length === chosenCount) {
      return { xData, seriesDate: this.initAxisY(period?.sumData?.elecData, kind) };
    }
    const [first = [], ...others] = plugs
      .filter(({ isChecked }) => isChecked)
      .flatMap((plug) => period?.plcList?.filter(({ plcCode }) => sameId(plcCode, plug.plcCode)) ?? [])
      .map(({ elecData }) => this.initAxisY(elecData, kind));
    const seriesDate = first.map((value, place) => sumOf([value, ...others.map((other) => other[place])]));
    return { xData, seriesDate };
  }

  initAxisX(kind: ChartKind | string, date: string): string[] {
    if (kind === 'day') return numbered(24, 0);
    if (kind === 'month') return numbered(this.getCountDays(date) || 31, 1);
    return kind === 'year' ? [...WEEKDAYS] : [];
  }

  /** A month or a week has as many values as the service sent, whatever its labels. */
  initAxisY(elecData: ElecData | null | undefined, kind: ChartKind | string): (number | null)[] {
    if (!elecData) return [];
    const sent = Object.keys(elecData);
    const keys: Partial<Record<string, string[]>> = {
      day: numbered(24, 0),
      month: numbered(sent.length, 1),
      year: sent.map((_, index) => String(index)),
    };
    return keys[kind]?.map((key) => elecData[key] ?? null) ?? [];
  }

  yZeroData(labels: readonly string[], kind: ChartKind | string): number[] | undefined {
    if (kind === 'day') return Array(24).fill(0);
    return kind === 'month' ? labels.map(() => 0) : undefined;
  }

  /** The length of the month that a text such as "202402" begins with; NaN where it names none. */
  getCountDays(date: string): number {
    const [, year, month] = /^(\d{4})(0[1-9]|1[0-2])/.exec(date) ?? [];
    return getDaysInMonth(new Date(Number(year), Number(month) - 1));
  }
}

/** Nothing where one of the values is missing. Rounded, because 0.1 + 0.2 would be shown with all its digits. */
function sumOf(values: (number | null | undefined)[]): number | null {
  if (values.some((value) => value === null || value === undefined)) return null;
  return toDecimals(sum(values.map(Number)), 10);
}
