import { Injectable, inject } from '@angular/core';
import { lightFormat } from 'date-fns/lightFormat';
import { sameId } from '../../core/ids';
import type { ReportReply, ReportType, SleepReportOf } from '../../core/records/sleep';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';

export interface PillowAddress {
  homeId: number | string | undefined;
  mac: string;
}

/** Nothing for a period without a report. Data that lack theirs count as a report in which nothing stands. */
export function reportIn<Report>(reply: ReportReply<Report> | null | undefined): Partial<Report> | undefined {
  return String(reply?.code) === '201' || !reply?.data ? undefined : (reply.data.report ?? {});
}

/** A refusal says nothing of whether there is a report. */
export const isRefused = ({ code }: ReportReply<unknown>): boolean =>
  ![200, 201].some((answer) => sameId(code, answer));

@Injectable({ providedIn: 'root' })
export class SleepRequests {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);

  /** `day` is the night, the Monday of the week or the first of the month. */
  read<T extends ReportType>(
    pillow: PillowAddress,
    type: T,
    day: Date,
  ): Promise<ReportReply<SleepReportOf[T]>> {
    const date = lightFormat(day, 'yyyy-MM-dd');
    return this.httpService.httpGet<{ report?: SleepReportOf[T] } | null>(
      this.urlService.getUrl('SLEEP_REPORT', { type, ...pillow, date }),
    );
  }
}
