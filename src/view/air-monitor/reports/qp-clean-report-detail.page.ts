/*
 * Loads the report of one month for the monitor and turns its daily texts into ratings and chart
 * series. Initialisation starts the request through `reading`, and the values shown are computed
 * from its result, so they follow by themselves when the answer arrives. The time axis built for
 * the month sets how many values are read from each text, which keeps ratings, series and axis in
 * step. The light that belongs to the rating becomes the class of the host.
 */
import { ChangeDetectionStrategy, Component, type OnInit, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Reading } from '../../../core/reading';
import type { BoxReportDetail } from '../../../core/records/air-monitor';
import { monthOf } from '../../../services/air-monitor/air-monitor.service';
import { getCountMax, ratingOf } from '../../../services/air-monitor/clean-index';
import {
  CO2,
  OWN_READING,
  PM10,
  PM25,
  READINGS,
  TVOC,
  rounded,
} from '../../../services/air-monitor/readings';
import { PERIODS, highestOf, reportValues } from '../../../services/air-monitor/series';
import { CurrentHome } from '../../../services/home/current-home';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { MonitorPage } from '../monitor-page';
import { CleanIndexComponent, lightOf } from '../parts/clean-index.component';
import { QpAirChartComponent } from '../parts/qp-air-chart.component';

const FIELDS = {
  [PM25]: 'valuesPm25',
  [PM10]: 'valuesPm100',
  [TVOC]: 'valuesVoc',
  [CO2]: 'valuesCo2',
} as const;

/** One past month: its clean index, and day by day its rating and what was in the air. */
@Component({
  selector: 'page-qp-clean-report-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CleanIndexComponent, NotLoadedComponent, PageHeaderComponent, QpAirChartComponent, TranslatePipe],
  templateUrl: './qp-clean-report-detail.page.html',
  styleUrl: '../parts/panels.scss',
  styles: `
    main app-clean-index {
      margin-bottom: var(--space-edge);
    }
    h2::before {
      display: inline-block;
      width: 3px;
      height: 14px;
      margin: 0 var(--space-lines) -1px 0;
      border-radius: var(--radius-round);
      background: var(--accent-deep);
      content: '';
    }
    h2 + p {
      margin: var(--space-mark) 0;
    }
  `,
  host: { '[class]': 'light()' },
})
export class QpCleanReportDetailPage extends MonitorPage implements OnInit {
  readonly subType = input('');
  readonly yearMonth = input.required<string>();

  protected readonly homeName = inject(CurrentHome).read()?.homeName;
  /**
   * The inputs are read inside the function, when loading starts; a required input such as
   * `yearMonth` has no value yet while the fields are being set up.
   */
  protected readonly reading = new Reading<Partial<BoxReportDetail>>(() =>
    this.airMonitorService.getReportDetail(this.monitor(), this.yearMonth()),
  );
  protected readonly report = this.reading.value;
  protected readonly month = computed(() => monthOf(this.yearMonth()));
  /**
   * Date counts months from 0, so a month of 3 is passed as 2 and gives the first of March.
   */
  protected readonly xData = computed(() =>
    PERIODS[3].xData(new Date(this.month().year, this.month().month - 1)),
  );
  /**
   * Turns null into undefined, so that one comparison covers both kinds of absence; an index of 0
   * is still rated.
   */
  protected readonly cleanIndex = computed(() => this.report()?.cleanIndex ?? undefined);
  protected readonly cleanIndexStr = computed(() => {
    const cleanIndex = this.cleanIndex();
    return cleanIndex === undefined ? undefined : ratingOf(cleanIndex);
  });
  protected readonly light = computed(() => lightOf(this.cleanIndexStr()));

  protected readonly ratings = computed(() => this.daily(this.report()?.valuesIndex, ratingOf));
  protected readonly cleanIndexMax = computed(() => getCountMax(this.ratings()));
  /**
   * The middle reading depends on the sub type; where OWN_READING has no entry for it, the empty
   * array drops that chart and two remain.
   */
  protected readonly series = computed(() =>
    ([PM25, OWN_READING[this.subType()], CO2] as const).flatMap((code) => {
      if (!code) return [];
      const { name, type, decimals } = READINGS[code];
      const yData = this.daily(this.report()?.[FIELDS[code]], (value) => rounded(value, decimals));
      return [{ name, type, yData, yMax: highestOf(yData) }];
    }),
  );

  ngOnInit(): void {
    void this.reading.load();
  }

  /**
   * A day without a value stays null in its place instead of reaching `read`, so the later days do
   * not move along the axis.
   */
  private daily<T>(text: string | null | undefined, read: (value: number) => T): (T | null)[] {
    return reportValues(this.xData().length, text).map((value) => (value === null ? null : read(value)));
  }
}
