/*
 * Presents a clean index that is handed in through the inputs and leads on to the list of past
 * reports. The index and its rating are not loaded here; title, light and level bar are computed
 * from the inputs. What is requested is the number of reports, as soon as the page is initialised,
 * so that the button can often decide without a wait. That number settles whether the list opens
 * or a message appears.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, type OnInit, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { lightFormat } from 'date-fns/lightFormat';
import type { Rating } from '../../../services/air-monitor/clean-index';
import { cleanIndexBar } from '../../../services/air-monitor/level-bars';
import { CurrentHome } from '../../../services/home/current-home';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { MonitorPage } from '../monitor-page';
import { CleanIndexComponent, lightOf } from '../parts/clean-index.component';
import { LevelBarComponent } from '../parts/level-bar.component';

/** The clean index of the moment, what it means, and the way to the past months. */
@Component({
  selector: 'page-qp-clean-report',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CleanIndexComponent, DecimalPipe, LevelBarComponent, PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="title()" />
    <main>
      <p class="quiet home">{{ homeName }}</p>
      <app-clean-index
        [words]="'QP.AIR_CONDITION' | translate"
        [value]="cleanIndex() ?? 0"
        [shown]="(cleanIndex() | number: '1.0-2') ?? '--'"
        [rating]="cleanIndexStr()"
      />
      <p class="explain">{{ 'QP.AIR_QUALITY_DESC' | translate }}</p>
      <section class="card panel">
        <h2>{{ 'QP.LEVEL_MSG' | translate }}</h2>
        <app-level-bar [bar]="bar()" [hasWhitePointer]="true" />
      </section>
    </main>
    <footer class="footer">
      <button type="button" class="button" (click)="goReportList()">
        {{ 'QP.VIEW_OLD_REPORT' | translate }}
      </button>
    </footer>
  `,
  styleUrl: '../parts/panels.scss',
  styles: `
    p.explain {
      padding-top: var(--space-parts);
    }
  `,
  host: { '[class]': 'light()' },
})
export class QpCleanReportPage extends MonitorPage implements OnInit {
  readonly subType = input('');
  /** Nothing where the readings have not come. */
  readonly cleanIndex = input<number>();
  readonly cleanIndexStr = input<Rating>();
  /** Of the readings. */
  readonly time = input(Date.now());

  protected readonly homeName = inject(CurrentHome).read()?.homeName;
  /**
   * The month comes from the time of the readings, not from the clock at display: a time in March
   * 2024 gives 2024年3月 before the fixed words.
   */
  protected readonly title = computed(() => lightFormat(this.time(), 'yyyy年M月空气洁净指数'));
  protected readonly light = computed(() => lightOf(this.cleanIndexStr()));
  protected readonly bar = computed(() => cleanIndexBar(this.cleanIndex(), this.cleanIndexStr()));
  /**
   * Holds the promise and not the number, so that a tap can wait for a request that is still under
   * way.
   */
  private total!: Promise<number | undefined>;

  ngOnInit(): void {
    this.total = this.countReports();
  }

  /**
   * Asks for the first page merely for its total; undefined means that no page came, which is
   * different from a total of 0.
   */
  private async countReports(): Promise<number | undefined> {
    const page = await this.airMonitorService.getReportList(this.monitor(), 1);
    return page?.total;
  }

  /** A quick finger waits for the number of reports, and is not told that there are none. */
  protected async goReportList(): Promise<void> {
    // An undefined total is asked for once more within the same tap, and the new promise is kept
    // for later taps. A total of 0 is an answer and is not asked for again.
    const total = (await this.total) ?? (await (this.total = this.countReports()));
    // The wait may outlast the page; once another one lies on top, neither a toast nor a push
    // should follow.
    if (!this.isOnTop) return;
    if (total === undefined) this.commonService.showToast(this.text('COMMON.HTTP_ERROR'));
    else if (total > 0)
      void this.pages.push('QpCleanReportListPage', { ...this.monitor(), subType: this.subType() });
    else this.commonService.showToast('往期数据在每月底进行计算，请在下月初进行查看。');
  }
}
