/*
 * Shows the energy report of a month for each gateway, and leads to the list of months and to
 * sharing. Each time the page is entered it loads the report, for the month that the list handed
 * back or else with an empty month. The list page gets a callback that stores the month, so it
 * must have run before this page is entered again.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import shareVariantOutline from '@mdi/svg/svg/share-variant-outline.svg' with { loader: 'text' };
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { Busy } from '../../core/busy';
import { isPresent } from '../../core/ids';
import { PageOverlays } from '../../core/overlays/page-overlays';
import { CommonService } from '../../services/common.service';
import { MonthlyReport } from '../../services/energy/monthly-report';
import { NotLoadedComponent } from '../../ui/nothing/not-loaded.component';
import { NothingComponent } from '../../ui/nothing/nothing.component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { PictureComponent } from '../../core/picture/picture.component';
import { addPictures } from '../../core/picture/pictures';
import { SegmentsComponent } from '../../ui/segments/segments.component';
import { DailyUseChartComponent } from './daily-use-chart.component';

addPictures({ fenxiang: shareVariantOutline });

/** What the air conditioning behind each gateway used in a month, against what was to be expected. */
@Component({
  selector: 'page-energy-report',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DailyUseChartComponent,
    NotLoadedComponent,
    NothingComponent,
    PageHeaderComponent,
    PictureComponent,
    SegmentsComponent,
    TranslatePipe,
  ],
  providers: [MonthlyReport],
  templateUrl: './energy-report.page.html',
  styleUrl: './energy-report.page.scss',
})
export class EnergyReportPage extends BaseComponent {
  protected readonly report = inject(MonthlyReport);
  private readonly commonService = inject(CommonService);
  private readonly pageOverlays = inject(PageOverlays);
  private readonly sharing = new Busy();
  /** The month that the list has handed back. */
  private yearMonth = '';

  protected readonly title = computed(() =>
    this.report.shown()
      ? this.text('ENERGY_REPORT.MY') + this.report.month() + this.text('ENERGY_REPORT.REMARK_5')
      : this.text('ENERGY_REPORT.MY_ENERGY_REPORT'),
  );
  /**
   * A gateway without a name is called by its place, counted from 1: 'Hall' and '' become 'Hall'
   * and '2'.
   */
  protected readonly gatewayNames = computed(() =>
    this.report.energyDetail().map(({ tiroName }, index) => tiroName || String(index + 1)),
  );

  ionViewWillEnter(): void {
    void this.load();
  }

  protected readonly load = () => this.report.load(this.yearMonth);

  ionViewWillLeave(): void {
    // Runs on the way to the list, before a month can be chosen there. Coming back without a
    // choice therefore loads with an empty month, not with the previous choice.
    this.yearMonth = '';
  }

  protected async share(): Promise<void> {
    const energyIndex = this.report.currentDevice()?.energyIndex;
    if (!isPresent(energyIndex)) return this.commonService.showToast(this.text('ENERGY_REPORT.SHARE_ERR2'));
    const shared = { title: this.title(), energyIndex, month: this.report.month() };
    // The run lasts until the dialog gives its answer, not just until it is shown.
    await this.sharing.run(() => this.pageOverlays.show('SharePage', shared, 'dialog').answer);
  }

  protected goList(): void {
    const callback = async (yearMonth?: string | null) => {
      // The list awaits this callback, so the error reaches it as a rejection: it logs a warning
      // and stays open.
      if (!yearMonth) throw new Error('The report names no month');
      this.yearMonth = yearMonth;
    };
    void this.pages.push('ReportListPage', { callback, yearMonth: this.report.shown()?.yearMonth });
  }
}
