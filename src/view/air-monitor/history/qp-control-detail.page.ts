/*
 * Shows one reading as it was when the page was opened, and its course over a day, a week or a
 * month. The current values come in as inputs, while `ReadingHistory`, provided for this page
 * alone, holds the period and the series drawn. Opening the page, changing the tab and picking a
 * day all go through that service; the labels, arrows and chart type are computed from its period
 * and so cannot drift apart from it.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, type OnInit, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Overlays } from '../../../core/overlays/overlays';
import type { BoxReading } from '../../../core/records/air-monitor';
import { readingBar } from '../../../services/air-monitor/level-bars';
import { ReadingHistory } from '../../../services/air-monitor/reading-history';
import { READINGS, type ReadingCode, rounded } from '../../../services/air-monitor/readings';
import { type ChartType, PERIODS, highestOf, periodAround } from '../../../services/air-monitor/series';
import { showCalendar } from '../../../ui/calendar/calendar-modal.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { SegmentsComponent } from '../../../ui/segments/segments.component';
import { MonitorPage } from '../monitor-page';
import { COMFORT_COLOR } from '../parts/air-chart-options';
import { LevelBarComponent } from '../parts/level-bar.component';
import { QpAirChartComponent } from '../parts/qp-air-chart.component';

/**
 * The labels of the arrows, back first and then forward, by chart type: 1 is a day, 2 a week and 3
 * a month.
 */
const ARROWS: Record<ChartType, [string, string]> = {
  1: ['前一天', '后一天'],
  2: ['前一周', '后一周'],
  3: ['前一月', '后一月'],
};

/** One reading now and over time; temperature and humidity together, beside the zone in which people feel well. */
@Component({
  selector: 'page-qp-control-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DecimalPipe,
    LevelBarComponent,
    NotLoadedComponent,
    PageHeaderComponent,
    PictureComponent,
    QpAirChartComponent,
    SegmentsComponent,
    TranslatePipe,
  ],
  providers: [ReadingHistory],
  templateUrl: './qp-control-detail.page.html',
  styleUrls: ['../parts/panels.scss', './qp-control-detail.page.scss'],
})
export class QpControlDetailPage extends MonitorPage implements OnInit {
  readonly index = input.required<ReadingCode>();
  /** For the humidity too, this is the temperature. */
  readonly indexInfo = input<BoxReading>();
  /**
   * Counts as 0 where it is not given.
   */
  readonly humiInfo = input<BoxReading>();

  protected readonly history = inject(ReadingHistory);
  private readonly overlays = inject(Overlays);
  /**
   * True from the tap on the day until the calendar has been answered, or is found to be no longer
   * wanted.
   */
  private isCalendarComing = false;

  protected readonly comfortColor = COMFORT_COLOR;
  protected readonly reading = computed(() => READINGS[this.index()]);
  protected readonly value = computed(() => this.indexInfo()?.latest ?? 0);
  protected readonly humiValue = computed(() => rounded(this.humiInfo()?.latest ?? 0, 1));
  protected readonly bar = computed(() => readingBar(this.index(), this.value()));
  protected readonly chartType = computed(() => this.history.period().chartType);
  protected readonly arrows = computed(() => ARROWS[this.chartType()]);
  protected readonly periodLabel = computed(() =>
    PERIODS[this.chartType()].label(this.history.period().start),
  );
  /**
   * With no data, or none above 0, the current value sets the height: an empty series and a value
   * of 42 give 42.
   */
  protected readonly yMax = computed(() => highestOf(this.history.drawn()?.yData ?? []) || this.value());

  ngOnInit(): void {
    void this.history.open(this.monitor(), this.index());
  }

  /**
   * Tabs count from 0 but chart types from 1, so the first tab is the day.
   */
  protected chartTypeChanged(tab: number): void {
    void this.history.chartTypeChanged((tab + 1) as ChartType);
  }

  /** One calendar however often the day is tapped, and none for a day that the user has left meanwhile. */
  protected async openCalendar(): Promise<void> {
    // Kept to be compared after the wait.
    const period = this.history.period();
    if (period.chartType !== 1 || this.isCalendarComing) return;
    this.isCalendarComing = true;
    const data = await this.history.getBoxIndexMonthData();
    // Compared by identity: once another period has been set, the loaded month belongs to a day no
    // longer shown. The page must also still be on top, or the calendar would open over another
    // one.
    const isWanted = data && this.isOnTop && this.history.period() === period;
    const inputs = { date: period.start, data, homeId: this.homeId(), showStar: false };
    const picked = isWanted && (await showCalendar(this.overlays, inputs).answer);
    // Falls only after the answer, so a second tap cannot open another calendar over the first.
    this.isCalendarComing = false;
    // Closing the calendar without a choice leaves the period as it is.
    if (picked) await this.history.getBoxIndexData(periodAround(1, picked.date));
  }

  protected getMore(): void {
    void this.pages.push('QpControlDetailTextPage', { index: this.index() });
  }
}
