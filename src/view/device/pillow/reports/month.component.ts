/*
 * Prepares the report of a month for PeriodReportComponent and places a calendar with the scores
 * in its score card. Both days and report derive from inputData, and calendarOption joins the two.
 * Until there is input, days is empty and no calendar option exists.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { PeriodSleepReport, ReportInput } from '../../../../core/records/sleep';
import { daysOfMonth, scoresOfMonth } from '../../../../services/pillow/month-scores';
import { bestNight } from '../../../../services/pillow/sleep-figures';
import { reportIn } from '../../../../services/pillow/sleep-requests';
import { CalendarComponent, type CalendarOption } from '../../../../ui/calendar/calendar.component';
import { PeriodReportComponent } from './period-report.component';

/** The nights of a month, with their scores in a calendar. */
@Component({
  selector: 'app-month',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CalendarComponent, PeriodReportComponent],
  template: `
    <app-period-report
      heading="月睡眠评分"
      [hints]="{ top: 7, scores: 12, span: 14, phases: 16, snoring: 9, heart: 20, breath: 21, movement: 22 }"
      [days]="days()"
      [report]="report()"
      [scoreNumber]="scoreNumber()"
    >
      <app-calendar [inputOption]="calendarOption()" />
    </app-period-report>
  `,
})
export class MonthComponent {
  readonly inputData = input<ReportInput<PeriodSleepReport>>();

  /**
   * PeriodReportComponent requires a report, so a missing one becomes an empty object whose
   * averages and lists are all undefined.
   */
  protected readonly report = computed(() => reportIn(this.inputData()) ?? {});
  protected readonly days = computed(() => {
    const month = this.inputData();
    return month ? daysOfMonth(month.date) : [];
  });
  protected readonly scoreNumber = computed(() => bestNight(this.report().scoreList ?? []));
  /**
   * With 30 April as the last day and today the 31st, at(30) finds nothing and at(-1) gives 30
   * April; on the 5th, at(4) gives 5 April. An empty list of days gives undefined for both, and so
   * no option.
   */
  protected readonly calendarOption = computed<CalendarOption | undefined>(() => {
    // Today's number is marked in every month; one that lacks it marks its last day.
    const currentTime = this.days().at(new Date().getDate() - 1) ?? this.days().at(-1);
    const scoreList = this.report().scoreList ?? [];
    return currentTime && { currentTime, themeName: 'common', data: scoresOfMonth(currentTime, scoreList) };
  });
}
