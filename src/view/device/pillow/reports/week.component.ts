/*
 * Prepares the report of a week for PeriodReportComponent, including the chart of its scores. Both
 * days and report derive from inputData, and the scores are matched to the days before the best
 * night is picked or the chart is drawn.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { eachDayOfInterval } from 'date-fns/eachDayOfInterval';
import type { WeekInput } from '../../../../core/records/sleep';
import { entriesByDay, valuesByDay } from '../../../../services/pillow/month-scores';
import { bestNight } from '../../../../services/pillow/sleep-figures';
import { reportIn } from '../../../../services/pillow/sleep-requests';
import { ChartsExpand } from '../charts/charts-expand';
import { CHART_HEIGHT, PeriodReportComponent } from './period-report.component';

/** The nights from a Monday to a Sunday. */
@Component({
  selector: 'app-week',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PeriodReportComponent],
  template: `
    <app-period-report
      heading="周睡眠评分"
      [hints]="{ top: 6, scores: 11, span: 13, phases: 15, snoring: 8, heart: 17, breath: 18, movement: 19 }"
      [days]="days()"
      [report]="report()"
      [scoreNumber]="scoreNumber()"
      [scoreChart]="scoreChart()"
    />
  `,
})
export class WeekComponent {
  readonly inputData = input<WeekInput>();

  protected readonly report = computed(() => reportIn(this.inputData()) ?? {});
  /**
   * eachDayOfInterval includes both ends, so Monday to Sunday gives seven dates. Without input the
   * list is empty.
   */
  protected readonly days = computed(() => {
    const week = this.inputData();
    return week ? eachDayOfInterval({ start: week.date, end: week.myDateEnd }) : [];
  });
  private readonly scoreList = computed(() => this.report().scoreList ?? []);
  protected readonly scoreNumber = computed(() =>
    bestNight(entriesByDay(this.days(), this.scoreList()).flat()),
  );
  /**
   * Scores and days are joined by index, so valuesByDay must get the same days that are mapped
   * here. A week without any scores gets no drawing, and the undefined option makes the card say
   * so while the height stays reserved.
   */
  protected readonly scoreChart = computed(() => {
    const scores = valuesByDay(this.days(), this.scoreList(), ({ score }) => score);
    const chart = this.days().map((startTime, index) => ({ startTime, value: scores[index] }));
    const drawing = this.scoreList().length ? new ChartsExpand.ScoreChart({ dataSet: { chart } }) : undefined;
    return { height: CHART_HEIGHT, option: drawing?.config };
  });
}
