/*
 * Lays out the report shared by week and month: a score card, a card with the scores and their
 * averages, and six cards with figures and charts. The parent supplies the days, the report and
 * the hint numbers, and this component computes Section objects from them. What differs between
 * the two periods comes in from outside: the week passes scoreChart, the month puts a calendar
 * between the tags. Missing data never removes a card; its figures or its chart are merely left
 * empty.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { PeriodSleepReport } from '../../../../core/records/sleep';
import { avgBodyMoveCountPipe } from '../../../../services/pillow/ratings';
import { formatSecond, toHourMinute } from '../../../../services/pillow/sleep-figures';
import type { ChartOption } from '../../../../ui/chart/chart.component';
import { PictureComponent } from '../../../../core/picture/picture.component';
import { STAGES } from '../charts/palette';
import { PAIR_COLORS, falls, pairs, sleepPhase, sleepSpan } from '../charts/period-charts';
import { FigurePipe } from './figure.pipe';
import { ScoreCardComponent } from './score-card.component';
import { type Section, SectionCardComponent } from './section-card.component';

/**
 * Exported so that the week's score chart gets the same height as the charts drawn here.
 */
export const CHART_HEIGHT = 267;

/** The explanation behind each card. */
export type Hints = Record<
  'top' | 'scores' | 'span' | 'phases' | 'snoring' | 'heart' | 'breath' | 'movement',
  number
>;

/**
 * A missing or empty list never reaches draw. The section still gets its height with an undefined
 * option, which makes the card say that there are no data.
 */
function chartOf<Entry>(list: Entry[] | undefined, draw: (list: Entry[]) => ChartOption): Section['chart'] {
  return { height: CHART_HEIGHT, option: list?.length ? draw(list) : undefined };
}

/**
 * Colours go by position, so the names must come in the order of the keys given to pairs: 打鼾次数
 * belongs to snore and 干预次数 to intervene.
 */
const legendOf = (...names: string[]) => names.map((name, index) => ({ name, color: PAIR_COLORS[index] }));
/**
 * A zero must be caught before it is put into words, because FigurePipe only recognises it as a
 * number or as text that parses as one. So 0, a negative length and undefined all give undefined,
 * and write is called for lengths above 0 alone.
 */
const written = (length: number | undefined, write: (length: number) => string) =>
  length && length > 0 ? write(length) : undefined;

/** The report of a week or a month. What stands between its tags comes into the card of the scores. */
@Component({
  selector: 'app-period-report',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FigurePipe, PictureComponent, ScoreCardComponent, SectionCardComponent],
  template: `
    <app-score-card
      [heading]="heading()"
      [type]="hints().top"
      [score]="report().avgScore"
      [movement]="movement()"
    />
    <app-section-card [section]="scores()">
      <ng-content />
      <ul>
        @for (average of averages(); track average.name) {
          <li>
            <span class="figure">{{ average.value | figure }}</span>
            <span><app-picture [name]="average.picture" />{{ average.name }}</span>
          </li>
        }
      </ul>
    </app-section-card>
    @for (section of sections(); track section.type) {
      <app-section-card [section]="section" />
    }
  `,
  styles: `
    ul {
      display: grid;
      grid-template-columns: repeat(3, 1fr);
      padding-top: var(--space-edge);
      color: var(--text-quiet);
      font: var(--type-label);
    }
    li + li {
      border-left: 1px solid var(--line-hair);
    }
    span {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--space-mark);
    }
    .figure {
      color: var(--text-main);
      font: var(--figure-card);
    }
    app-picture {
      width: 16px;
      height: 16px;
      color: var(--text-accent);
    }
  `,
})
export class PeriodReportComponent {
  readonly heading = input.required<string>();
  /**
   * The entry top goes to the score card and scores to the card below it. The other six also serve
   * as track keys in the list of sections, so they must differ from each other.
   */
  readonly hints = input.required<Hints>();
  readonly days = input.required<readonly Date[]>();
  readonly report = input.required<PeriodSleepReport>();
  /** The best night, in words. */
  readonly scoreNumber = input<string>();
  /**
   * Left unset by the month report. The score section then has no chart at all, which differs from
   * a chart without an option: that one keeps its place and says there are no data.
   */
  readonly scoreChart = input<Section['chart']>();

  protected readonly movement = computed(() =>
    avgBodyMoveCountPipe(this.report().avgBodyMoveCount, this.report().avgBodyRevolveCount),
  );
  protected readonly scores = computed<Section>(() => ({
    heading: '睡眠评分',
    type: this.hints().scores,
    figures: [{ name: '最佳睡眠日', value: this.scoreNumber() }],
    chart: this.scoreChart(),
  }));
  /**
   * The values stay raw here and pass through FigurePipe in the template, so a missing average or
   * one of 0 reads "--".
   */
  protected readonly averages = computed(() => [
    { name: '平均', picture: 'sleep_average', value: this.report().avgScore },
    { name: '工作日', picture: 'sleep_workday', value: this.report().workdayAvgScore },
    { name: '周末', picture: 'sleep_weekend', value: this.report().weekendAvgScore },
  ]);

  /**
   * Everything is rebuilt when days, report or hints change. Each chart gets the full list of days
   * along with its entries, so that all charts can cover the same period even when nights are
   * missing.
   */
  protected readonly sections = computed<Section[]>(() => {
    const [days, report, hints] = [this.days(), this.report(), this.hints()];
    // Averages of 0 and 2 give 2, so the chart is drawn; 0 and 0, or two missing values, withhold
    // the list and leave the chart empty. The fallback to 0 matters because Math.max returns NaN
    // if one value is undefined, which would hide the chart even when the other is above 0.
    const hasSnored = Math.max(report.avgSnoreCount ?? 0, report.avgSnoreInterveneCount ?? 0) > 0;
    const snores = hasSnored ? report.snoreList : undefined;
    return [
      {
        heading: '睡眠时间分布',
        type: hints.span,
        figures: [{ name: '平均睡眠时长', value: written(report.avgSleepDurationInSeconds, formatSecond) }],
        chart: chartOf(report.sleepSpanList, (list) => sleepSpan(days, list)),
      },
      {
        heading: '睡眠周期分布',
        type: hints.phases,
        figures: [{ name: '平均深睡眠时长', value: written(report.avgDeepInMinutes, toHourMinute) }],
        chart: chartOf(report.sleepPhaseList, (list) => sleepPhase(days, list)),
        legend: STAGES,
      },
      {
        heading: '打鼾干预',
        type: hints.snoring,
        figures: [
          { name: '平均打鼾次数', value: report.avgSnoreCount, unit: '次' },
          { name: '平均干预次数', value: report.avgSnoreInterveneCount, unit: '次' },
        ],
        chart: chartOf(snores, (list) => pairs(days, list, ['snore', 'intervene'])),
        legend: legendOf('打鼾次数', '干预次数'),
      },
      {
        heading: '心率',
        type: hints.heart,
        figures: [{ name: '平均心率', value: report.avgHeartRate, unit: '次/分' }],
        chart: chartOf(report.heartRateList, (list) => falls(days, list)),
      },
      {
        heading: '呼吸频率',
        type: hints.breath,
        figures: [{ name: '平均呼吸频率', value: report.avgBreathRate, unit: '次/分' }],
        chart: chartOf(report.breathRateList, (list) => falls(days, list)),
      },
      {
        heading: '体动',
        type: hints.movement,
        figures: [
          { name: '平均微小体动次数', value: report.avgBodyMoveCount, unit: '次' },
          { name: '平均翻身次数', value: report.avgBodyRevolveCount, unit: '次' },
        ],
        chart: chartOf(report.bodyActionList, (list) => pairs(days, list, ['move', 'revolve'])),
        legend: legendOf('微小体动', '翻身'),
      },
    ];
  });
}
