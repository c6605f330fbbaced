/*
 * Shows the electricity use of a home's sockets and edits the limit at which a reminder comes. On
 * start the page hands its inputs to PlugReminder and asks PlugStatistics for its list; both are
 * provided here, so they live and end with the page. Typing changes only the reminder's signal and
 * raises a flag. Leaving the field or the page goes through one method, which sends the change if
 * the flag is up.
 */
import { ChangeDetectionStrategy, Component, type OnInit, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { startOfMonth } from 'date-fns/startOfMonth';
import { subMonths } from 'date-fns/subMonths';
import { BaseComponent } from '../../core/base-component';
import { Busy } from '../../core/busy';
import type { ChartKind } from '../../services/energy/echarts.service';
import { PlugReminder, digitsOf } from '../../services/energy/plug-reminder';
import { PlugStatistics } from '../../services/energy/plug-statistics';
import { TrendChartComponent } from '../../ui/chart/trend-chart.component';
import { NotLoadedComponent } from '../../ui/nothing/not-loaded.component';
import { NothingComponent } from '../../ui/nothing/nothing.component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { PictureComponent } from '../../core/picture/picture.component';
import { ScrollEndsTypingDirective } from '../../ui/scroll-ends-typing.directive';
import { SegmentsComponent } from '../../ui/segments/segments.component';
import { ToggleComponent } from '../../ui/toggle/toggle.component';
import { WheelPickers } from '../../ui/wheel-picker/wheel-pickers';
import { ElecListCmpComponent } from './elec-list-cmp.component';

const TABS: ChartKind[] = ['day', 'year', 'month'];
const MONTHS_BACK = 5;

/** What the sockets of a home use by hour, week or month, and the use at which the home is reminded. */
@Component({
  selector: 'page-elec-info',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ElecListCmpComponent,
    NotLoadedComponent,
    NothingComponent,
    PageHeaderComponent,
    PictureComponent,
    ScrollEndsTypingDirective,
    SegmentsComponent,
    ToggleComponent,
    TranslatePipe,
    TrendChartComponent,
  ],
  providers: [PlugReminder, PlugStatistics],
  templateUrl: './elec-info.page.html',
  styleUrl: './elec-info.page.scss',
})
export class ElecInfoPage extends BaseComponent implements OnInit {
  readonly homeId = input<number | string | null>();
  readonly adminId = input<number | string>();
  readonly energyLimitPlug = input<number>();
  readonly energyLimitPlugFlg = input<string>();

  protected readonly reminder = inject(PlugReminder);
  protected readonly statistics = inject(PlugStatistics);
  private readonly wheelPickers = inject(WheelPickers);
  private readonly asking = new Busy();
  private isInLimit = false;
  /**
   * Raised by typing and lowered on leaving, so a limit that was only looked at is not sent.
   */
  private isLimitChanged = false;

  protected readonly tabs = TABS;
  /**
   * A 0 counts as a value: [null, 0] has bars, [null, null] has none, and a missing chart gives
   * undefined.
   */
  protected readonly hasBars = computed(() =>
    this.statistics.chart()?.seriesDate.some((value) => value !== null),
  );

  ngOnInit(): void {
    const homeId = this.homeId() ?? null;
    this.reminder.open({
      homeId,
      adminId: this.adminId(),
      energyLimitPlug: this.energyLimitPlug() ?? 0,
      energyLimitPlugFlg: this.energyLimitPlugFlg() ?? '0',
    });
    void this.load();
  }

  protected readonly load = () => this.statistics.requestSystemList(this.homeId() ?? null);

  /** The back key and a swipe leave the page without leaving its field. */
  ionViewWillLeave(): void {
    // If the field was left first, the flag is already down and nothing is sent a second time.
    this.leaveLimit();
  }

  /** The first tap selects the number, so that typing replaces it; the next ones place the caret. */
  protected enterLimit(field: HTMLInputElement): void {
    if (this.reminder.mayChange() && !this.isInLimit) field.setSelectionRange(0, field.value.length);
    this.isInLimit = true;
  }

  protected typeLimit(field: HTMLInputElement): void {
    const digits = digitsOf(field.value);
    if (digits !== field.value) {
      // Writing the value moves the caret, so its place is first counted in digits. With '1a2' and
      // the caret behind the a, '1a' holds one digit: the field becomes '12' with the caret at 1.
      const caret = digitsOf(field.value.slice(0, field.selectionStart ?? undefined)).length;
      field.value = digits;
      field.setSelectionRange(caret, caret);
    }
    // Must be compared before the signal is set, as both would be equal afterwards. The flag stays
    // up even when typing returns to the first number.
    this.isLimitChanged ||= digits !== this.reminder.energyLimitPlug();
    this.reminder.energyLimitPlug.set(digits);
  }

  protected leaveLimit(): void {
    this.isInLimit = false;
    if (this.isLimitChanged) void this.reminder.updatePower();
    this.isLimitChanged = false;
  }

  protected async getCalendar(): Promise<void> {
    const latest = new Date();
    // On 15 July the earliest day is 1 February: five whole months and the current one.
    const limits = { earliest: startOfMonth(subMonths(latest, MONTHS_BACK)), latest };
    await this.asking.run(async () => {
      const date = await this.wheelPickers.askDate(this.text('NAMES.DATE'), this.statistics.date(), limits);
      // No date means that the choice was given up. The page may also have gone while the picker
      // was open, and then nothing is loaded for it.
      if (date && !this.destroyRef.destroyed) void this.statistics.chooseDate(date);
    });
  }
}
