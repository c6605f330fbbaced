/*
 * Loads a home's sockets, then the use of them around the chosen date, and turns that into chart
 * data. The last good reply is held together with its date, so a change of period or of chosen
 * sockets redraws without a new request, while a change of date asks again. requestSystemList has
 * to come first, because it sets the home that the later requests name. In show mode the charts
 * come from the samples instead.
 */
import { Injectable, computed, inject, signal } from '@angular/core';
import { lightFormat } from 'date-fns/lightFormat';
import { sameId } from '../../core/ids';
import type { ElecPlugItem } from '../../core/records/energy';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { type ChartKind, EchartsService, type PlugElecTrend, type TrendChartData } from './echarts.service';
import { SAMPLE_TRENDS } from './sample-trends';

/**
 * The kind "year" reads the week's figures, so the key must not be taken literally.
 */
const PARTS: Record<ChartKind, keyof PlugElecTrend> = {
  day: 'dayValue',
  year: 'weekValue',
  month: 'monthValue',
};

const written = (date: Date) => lightFormat(date, 'yyyyMMdd');

/** What the chosen sockets of a home have used around a date. One reply serves its day, week and month. */
@Injectable()
export class PlugStatistics {
  /** The home's sockets, as they were last confirmed. */
  readonly systemNoList = signal<readonly ElecPlugItem[]>([]);
  readonly seleNum = computed(() => this.systemNoList().filter(({ isChecked }) => isChecked).length);
  readonly date = signal(new Date());
  readonly dateFormat = computed(() => written(this.date()));
  readonly dateType = signal<ChartKind>('year');
  readonly chart = signal<TrendChartData | undefined>(undefined);
  readonly isLoading = signal(true);
  /** No figures have come for any date. */
  readonly hasFailed = signal(false);

  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly echartsService = inject(EchartsService);
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();

  private homeId: number | string | null = null;
  /**
   * Reply and date are replaced together, so that a chart is drawn with the date its figures
   * belong to.
   */
  private held?: { allTrendData: PlugElecTrend; date: Date };
  /**
   * Number of the latest request for figures; a reply to an earlier one is dropped.
   */
  private asked = 0;

  async requestSystemList(homeId: number | string | null): Promise<void> {
    this.homeId = homeId;
    const reply = await this.httpService
      .httpGet<{ plcList?: ElecPlugItem[] }>(this.urlService.getUrl('ENERGY_ELECPLUGLIST', { homeId }))
      .catch((error) => this.logger.warn('The sockets of a home were not read', String(error)));
    // The logger's result stands in for a failed request, so both a failure and a refusal end
    // here, without asking for figures.
    if (!reply || !sameId(reply.code, 200)) {
      this.isLoading.set(false);
      this.hasFailed.set(true);
      return this.commonService.showToast(reply?.message);
    }
    // Every socket starts out chosen, whatever the reply says of isChecked. A reply without a list
    // gives an empty one.
    this.systemNoList.set((reply.data?.plcList ?? []).map((plug) => ({ ...plug, isChecked: true })));
    this.dateType.set('year');
    await this.allTrend();
  }

  chooseDate(date: Date): Promise<void> {
    this.date.set(date);
    return this.allTrend();
  }

  chooseKind(kind: ChartKind): void {
    this.dateType.set(kind);
    // Where the held reply has no figures for the kind, the previous chart stays, although
    // dateType has already moved.
    if (StaticVariable.isShowModel) this.drawSample();
    else if (this.held?.allTrendData[PARTS[kind]]) this.draw();
  }

  choosePlugs(plugs: readonly ElecPlugItem[]): void {
    this.systemNoList.set(plugs);
    this.draw();
  }

  private async allTrend(): Promise<void> {
    if (StaticVariable.isShowModel) {
      // In show mode a new date redraws the week's sample and leaves the other two kinds as they
      // are.
      if (this.dateType() === 'year') this.drawSample();
      return;
    }
    const asked = ++this.asked;
    // Taken before the wait, since the date signal may change while the request is under way.
    const date = this.date();
    const query = { homeId: this.homeId, date: written(date) };
    this.isLoading.set(true);
    const reply = await this.echartsService
      .getPlcTrendAll(query)
      .catch((error) => this.logger.warn('The use of the sockets was not read', String(error)));
    // If a second date is chosen before the first reply comes, asked is 1 and this.asked is 2, so
    // the first reply changes nothing. The loading sign stays on for the second.
    if (asked !== this.asked) return;
    this.isLoading.set(false);
    if (!reply?.data || !sameId(reply.code, 200)) {
      // The chart that stays must not stand under another date.
      if (this.held) this.date.set(this.held.date);
      else this.hasFailed.set(true);
      return this.commonService.showToast(reply?.message);
    }
    this.held = { allTrendData: reply.data, date };
    this.hasFailed.set(false);
    this.logger.debug(`---all param:${JSON.stringify(query)}`);
    this.logger.debug(`---all res:${JSON.stringify(reply.data)}`);
    this.draw();
  }

  private draw(): void {
    // Sockets can be chosen before any figures have come; then there is nothing to draw.
    if (!this.held) return;
    const kind = this.dateType();
    const period = this.held.allTrendData[PARTS[kind]];
    const date = written(this.held.date);
    this.chart.set(
      this.echartsService.initEchartsData(period, this.systemNoList(), this.seleNum(), kind, date),
    );
  }

  private drawSample(): void {
    this.chart.set(undefined);
    this.isLoading.set(true);
    // The kind is read when the delay ends, so a switch within those 200 ms shows the sample of
    // the newer kind.
    const draw = () => {
      this.chart.set(SAMPLE_TRENDS[this.dateType()]);
      this.isLoading.set(false);
    };
    this.timers.after(200, draw, 'sample');
  }
}
