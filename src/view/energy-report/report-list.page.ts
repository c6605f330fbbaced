/*
 * Lists the months that have a report and passes the chosen one to the page that opened it. The
 * months are loaded on start into a signal that the template reads. A tap first runs the opener's
 * callback and closes the page only when that has succeeded. The MonthlyReport provided here is
 * separate from the one of the report page, so loading the list does not touch the report shown
 * there.
 */
import { ChangeDetectionStrategy, Component, type OnInit, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { Busy } from '../../core/busy';
import type { EnergyListItem } from '../../core/records/energy';
import { Logger } from '../../platform/logger';
import { MonthlyReport, goodOrBad } from '../../services/energy/monthly-report';
import { NotLoadedComponent } from '../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { MonthPipe } from '../../ui/pipes/month.pipe';

/** The months that have a report. A tap hands one back to the report. */
@Component({
  selector: 'page-report-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MonthPipe, NotLoadedComponent, PageHeaderComponent, TranslatePipe],
  providers: [MonthlyReport],
  template: `
    <app-page-header [heading]="'ENERGY_REPORT.REPORT_LIST' | translate" />
    <main>
      @if (energyList(); as list) {
        <section class="group">
          <h2>
            {{
              ('ENERGY_REPORT.REMARK_3' | translate) + list.length + ('ENERGY_REPORT.REMARK_4' | translate)
            }}
          </h2>
          @for (item of list; track $index) {
            <button
              type="button"
              class="card"
              [class.bad]="!goodOrBad(item.energyIndex)"
              (click)="godetail(item)"
            >
              <b>{{ item.yearMonth | monthPipe }}</b>
              {{ 'SCENE.ENERGY_INDEX' | translate }}
              <span class="figure">{{ item.energyIndex ?? '--' }}</span>
            </button>
          }
        </section>
      } @else if (report.hasFailed()) {
        <app-not-loaded [again]="load" />
      }
    </main>
  `,
  styleUrl: './report-list.page.scss',
})
export class ReportListPage extends BaseComponent implements OnInit {
  /** Takes the chosen month, and fails where there is none. */
  readonly callback = input<(yearMonth?: string | null) => Promise<void>>();
  /** The month that the report showed. */
  readonly yearMonth = input<string>();

  protected readonly report = inject(MonthlyReport);
  private readonly logger = inject(Logger);
  private readonly choosing = new Busy();
  /**
   * Undefined until a list has come; the template then shows nothing, or the offer to try again
   * once loading has failed. An empty list is still a list and appears as a heading with the
   * number 0.
   */
  protected readonly energyList = signal<EnergyListItem[] | undefined>(undefined);
  /**
   * A template reaches only members of its class, so the imported function is held here.
   */
  protected readonly goodOrBad = goodOrBad;

  ngOnInit(): void {
    void this.load();
  }

  /**
   * An arrow function, because the template hands it on as a value and it has to keep its this.
   */
  protected readonly load = async (): Promise<void> => {
    this.energyList.set(await this.report.list());
  };

  protected godetail({ yearMonth }: EnergyListItem): void {
    this.choosing
      .run(async () => {
        // Comes before closing, since the report page reads the month as soon as it is entered
        // again. If it rejects, as it does for an item without a month, closing is skipped and the
        // error ends in the warning below. Without a callback the page just closes.
        await this.callback()?.(yearMonth);
        await this.closePage();
      })
      .catch((error) => this.logger.warn('The month was not taken.', error));
  }
}
