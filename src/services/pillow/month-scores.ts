import { Injectable, inject } from '@angular/core';
import { eachDayOfInterval } from 'date-fns/eachDayOfInterval';
import { endOfMonth } from 'date-fns/endOfMonth';
import { isSameDay } from 'date-fns/isSameDay';
import { lightFormat } from 'date-fns/lightFormat';
import { startOfDay } from 'date-fns/startOfDay';
import { startOfMonth } from 'date-fns/startOfMonth';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';

/** The one number of a day, such as the score of its night. */
export interface DayValue {
  date: Date;
  value: number;
}

export interface DayScore {
  date: string | number;
  score: number;
}

/** The local midnight of a day that arrives as milliseconds or as a text; a browser reads "2026-03-03" as UTC. */
export function localDay(date: string | number | Date): Date {
  const written = typeof date === 'string' && /^(\d{4})[-/](\d\d?)[-/](\d\d?)/.exec(date);
  if (written) return new Date(Number(written[1]), Number(written[2]) - 1, Number(written[3]));
  return startOfDay(Number(date) || date);
}

/** One entry for each day of the month: its last score, or 0. */
export function scoresOfMonth(month: Date, scoreList: readonly DayScore[]): DayValue[] {
  return eachDayOfInterval({ start: startOfMonth(month), end: endOfMonth(month) }).map((day) => ({
    date: day,
    value: scoreList.findLast(({ date }) => isSameDay(localDay(date), day))?.score ?? 0,
  }));
}

@Injectable({ providedIn: 'root' })
export class MonthScores {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);

  /** A pillow's sleep scores in the month of that date; null for a month without a report. */
  async read(homeId: number | string | undefined, mac: string, month: Date): Promise<DayValue[] | null> {
    const date = lightFormat(month, 'yyyy-MM-01');
    const { code, data } = await this.httpService.httpGet<{ report?: { scoreList?: DayScore[] } } | null>(
      this.urlService.getUrl('SLEEP_REPORT', { type: 'MONTH', homeId, mac, date }),
    );
    const scoreList = code === '201' ? undefined : data?.report?.scoreList;
    return scoreList ? scoresOfMonth(month, scoreList) : null;
  }
}
