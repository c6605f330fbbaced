/*
 * Asks the service for an air monitor's readings, history and reports, and sends its reminder
 * setting. The public methods build an address with UrlService and pass the running request to
 * judge, either directly or through read, which also unwraps the data. Callers such as LatestAir
 * get no error to catch and take undefined or false as the sign of failure.
 */
import { Injectable, inject } from '@angular/core';
import { lightFormat } from 'date-fns/lightFormat';
import type {
  BoxIndexPoint,
  BoxLatestStatus,
  BoxReportDetail,
  BoxReportItem,
} from '../../core/records/air-monitor';
import type { ResponseEnvelope } from '../../core/records/session';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import type { ReadingCode } from './readings';
import { PERIODS, type Period } from './series';

export interface MonitorAddress {
  homeId: number | string;
  boxCode: string;
}

/** After which replies the user is shown the service's message. */
type Tell = 'always' | 'refusals' | 'never';

const PAGE_SIZE = 10;

/** The requests about an air monitor. None of them rejects: one that is refused or lost brings nothing back. */
@Injectable({ providedIn: 'root' })
export class AirMonitorService {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);

  /**
   * An undefined timestamp becomes 0 here. LatestAir passes undefined before its first readings
   * and again after a failed change of the reminder.
   */
  getLatest(monitor: MonitorAddress, timestamp = 0) {
    return this.read<BoxLatestStatus>(this.urlService.getUrl('BOX_LATEST_STATUS', { ...monitor, timestamp }));
  }

  async getHistory(monitor: MonitorAddress, indexFlag: ReadingCode, { chartType, start }: Period) {
    const [{ queryRange }, date] = [PERIODS[chartType], lightFormat(start, 'yyyy-MM-dd')];
    const address = this.urlService.getUrl('BOX_INDEX_DATA', { ...monitor, indexFlag, queryRange, date });
    const data = await this.read<{ chartData: BoxIndexPoint[] | null }>(address);
    // Undefined means refused or lost, an empty list an answer without points. ReadingHistory
    // keeps its old chart for the first and draws the new period for the second.
    return data && (data.chartData ?? []);
  }

  getReportList(monitor: MonitorAddress, pageNum: number) {
    const address = this.urlService.getUrl('BOX_REPORT_LIST', monitor);
    // Without an address this stays undefined, where the template alone would make the text
    // "undefined?pageSize=10&pageNum=1".
    const page = address && `${address}?pageSize=${PAGE_SIZE}&pageNum=${pageNum}`;
    return this.read<{ reportList: BoxReportItem[] | null; total: number }>(page, 'never');
  }

  getReportDetail(monitor: MonitorAddress, yearMonth: string) {
    return this.read<BoxReportDetail>(
      this.urlService.getUrl('BOX_REPORT_DETAIL', { ...monitor, ...monthOf(yearMonth) }),
    );
  }

  /** True when the service has taken it. */
  async setReminder(monitor: MonitorAddress, isOn: boolean): Promise<boolean> {
    const address = this.urlService.getUrl('BOX_REMIND_UPDATE', monitor);
    const request = this.httpService.httpPut(address, { remindFlg: isOn ? '1' : '0' });
    // False covers a lost answer too, so the service may have taken the change all the same.
    return !!(await this.judge(address, request, 'always'));
  }

  private async read<T>(address: string | undefined, tell: Tell = 'refusals') {
    const reply = await this.judge(address, this.httpService.httpGet<Partial<T>>(address), tell);
    return reply?.data ?? undefined;
  }

  private async judge<T>(
    address: string | undefined,
    request: Promise<ResponseEnvelope<T>>,
    tell: Tell,
  ): Promise<ResponseEnvelope<T> | undefined> {
    const reply = await request.catch((error) =>
      this.logger.warn('An air monitor was not reached', String(error)),
    );
    // A lost request ends here even under 'always', because it has no message to show.
    if (!reply) return undefined;
    this.logger.debug(address, reply);
    // The code is compared as text, so a number 200 would count as a refusal. Under 'refusals',
    // '500' shows its message and gives undefined, while '200' passes silently.
    const isTaken = reply.code === '200';
    if (tell === 'always' || (tell === 'refusals' && !isTaken)) this.commonService.showToast(reply.message);
    return isTaken ? reply : undefined;
  }
}

/** The numbers in a text such as "202205". */
export function monthOf(yearMonth: string): { year: number; month: number } {
  // "202205" gives 2022 and 5, without the leading zero. The places are fixed, so "2022-05" would
  // lose its month.
  return { year: Number(String(yearMonth).slice(0, 4)), month: Number(String(yearMonth).slice(4, 6)) };
}
