/*
 * Lists months page by page and opens the report of the one that is tapped. The live list and the
 * retry button share `getReportList`, which lets one request run at a time and appends what it
 * brings. A tap first asks the service for the report, and the detail page is pushed only when
 * there is one.
 */
import { ChangeDetectionStrategy, Component, type OnInit, input, signal } from '@angular/core';
import { LiveListComponent } from '../../../ui/lists/live-list.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { MonitorPage } from '../monitor-page';

/** The months that have a report, ten more whenever the user scrolls to the end. */
@Component({
  selector: 'page-qp-clean-report-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LiveListComponent, NotLoadedComponent, PageHeaderComponent, PictureComponent],
  template: `
    <app-page-header heading="往期报告" />
    <main>
      <app-live-list moreText="正在努力加载中...." [more]="getReportList">
        <div class="card rows">
          @for (yearMonth of cleanList(); track $index) {
            <button type="button" class="row" (click)="goReportDetail(yearMonth)">
              <span class="name">{{ yearMonth.slice(0, 4) }}年{{ yearMonth.slice(4, 6) }}月</span>
              <app-picture name="icon_next" />
            </button>
          }
        </div>
        @if (hasFailed()) {
          <app-not-loaded [again]="getReportList" />
        }
      </app-live-list>
    </main>
  `,
  styles: `
    app-live-list {
      padding-top: var(--space-lines);
    }
    .card {
      margin: 0 var(--space-edge);
    }
  `,
})
export class QpCleanReportListPage extends MonitorPage implements OnInit {
  readonly subType = input('');

  protected readonly cleanList = signal<string[]>([]);
  protected readonly hasFailed = signal(false);
  /** The page to ask for next; one that did not come is asked for again. */
  private pageNum = 1;
  /**
   * Set while a page is being read, and cleared by `getReportList` when that ends, whether it
   * succeeded or not.
   */
  private loading?: Promise<void>;
  /** The month that was tapped last, until the service has said whether it has its report. */
  private wanted?: string;

  ngOnInit(): void {
    void this.getReportList();
  }

  /**
   * An arrow function, because the template hands it on as a value and it must keep its `this`.
   * Calls made during a request get the same promise, so no page is appended twice.
   */
  protected readonly getReportList = () =>
    (this.loading ??= this.readPage().finally(() => (this.loading = undefined)));

  /**
   * A repeated tap on the month being asked for is ignored, and a tap on another month takes over.
   * After 202403 and then 202402, the first answer finds 202402 wanted and opens nothing.
   */
  protected async goReportDetail(yearMonth: string): Promise<void> {
    if (this.wanted === yearMonth) return;
    this.wanted = yearMonth;
    const report = await this.airMonitorService.getReportDetail(this.monitor(), yearMonth);
    if (this.wanted !== yearMonth) return;
    this.wanted = undefined;
    if (!report || !this.isOnTop) return;
    await this.pages.push('QpCleanReportDetailPage', {
      ...this.monitor(),
      subType: this.subType(),
      yearMonth,
    });
  }

  private async readPage(): Promise<void> {
    const page = await this.airMonitorService.getReportList(this.monitor(), this.pageNum);
    // Only a missing first page counts as failure on screen; when a later one is missing, the
    // months already listed stay and `pageNum` does not move.
    this.hasFailed.set(!page && this.pageNum === 1);
    if (!page) return;
    this.pageNum++;
    const months = (page.reportList ?? []).map(({ yearMonth }) => String(yearMonth));
    this.cleanList.update((known) => [...known, ...months]);
  }
}
