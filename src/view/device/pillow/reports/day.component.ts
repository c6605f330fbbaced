/*
 * Turns the report of one night into a score card, a card of sleep stages and four cards for
 * snoring, heart rate, breathing and movement. The values derive from inputData through report and
 * night, and the cards are built as plain Section objects that SectionCardComponent draws. The
 * report of the night before enters only in sections, where it serves the trends. It may arrive
 * later or be missing without holding up the rest.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { PageStack } from '../../../../core/navigation/page-stack';
import type { DaySleepReport, HourlyRates, ReportInput } from '../../../../core/records/sleep';
import {
  avgBodyMoveCountPipe,
  breathAvgPipe,
  heartBeatAvgPipe,
  snoreNumberPipe,
} from '../../../../services/pillow/ratings';
import { extremesOf, keyTimes, tendency, totalOf } from '../../../../services/pillow/sleep-figures';
import { reportIn } from '../../../../services/pillow/sleep-requests';
import { PictureComponent } from '../../../../core/picture/picture.component';
import { nightDrawings, stageDurations } from '../charts/night-drawings';
import { STAGES } from '../charts/palette';
import { ReasonableIntervalComponent } from '../charts/reasonable-interval.component';
import { ScoreCardComponent } from './score-card.component';
import { type Figure, type Section, SectionCardComponent } from './section-card.component';

const CHART_HEIGHT = 193;
const MOVEMENT_HEIGHT = 183;

/**
 * Gives the highest and lowest rate as two figures with the same unit. Both entries are present
 * even without rates, so the card keeps its layout.
 */
function extremes(rates: HourlyRates | undefined, unit: string): Figure[] {
  const { max, min } = extremesOf(rates);
  return [
    { name: '最高', value: max, unit },
    { name: '最低', value: min, unit },
  ];
}

/** How one night went, and how that compares with the night before. */
@Component({
  selector: 'app-day',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, ReasonableIntervalComponent, ScoreCardComponent, SectionCardComponent],
  template: `
    <app-score-card
      heading="日睡眠评分"
      [type]="1"
      [score]="night().score"
      [movement]="movement()"
      [times]="times()"
    />
    <app-section-card [section]="stages()"
      ><app-reasonable-interval [input]="durations()"
    /></app-section-card>
    <div class="group card rows">
      <button type="button" class="row" (click)="toMore(23)">
        <app-picture name="sleep_suggestion" /><span class="name">睡眠建议</span
        ><app-picture name="icon_next" />
      </button>
    </div>
    @for (section of sections(); track section.type) {
      <app-section-card [section]="section" />
    }
  `,
  styles: `
    .group {
      margin-bottom: var(--space-parts);
    }
  `,
})
export class DayComponent {
  readonly inputData = input<ReportInput<DaySleepReport>>();
  readonly yesterdayReport = input<DaySleepReport | null>();
  private readonly pages = inject(PageStack);

  /**
   * Undefined as long as there is no report. The charts and stageDurations start from this, while
   * plain figures read night instead.
   */
  private readonly report = computed(() => reportIn(this.inputData()));
  /**
   * An empty object stands in for a missing report, so each field reads as undefined and the
   * figures below need no guards.
   */
  protected readonly night = computed(() => this.report() ?? {});
  /** Apart from the rest, so that the report of the night before draws none of them again. */
  private readonly charts = computed(
    () => this.report() && nightDrawings(this.inputData()!.date, this.night()),
  );

  /**
   * One rating from the night's total of small movements and total of turns. The score card and
   * the movement card both show it, so they cannot disagree.
   */
  protected readonly movement = computed(() =>
    avgBodyMoveCountPipe(totalOf(this.night().body_move), totalOf(this.night().body_revolve)),
  );
  /**
   * The four entries are there even without a report. A list that is not empty is what makes
   * ScoreCardComponent show its times, which the week and month reports leave out.
   */
  protected readonly times = computed<Figure[]>(() => {
    const { fallingAsleep, bedtime, duration, waking } = keyTimes(this.night());
    return [
      { name: '入睡用时', value: fallingAsleep },
      { name: '上床时间', value: bedtime },
      { name: '睡眠时长', value: duration },
      { name: '醒来时间', value: waking },
    ];
  });
  protected readonly durations = computed(() => stageDurations(this.report()));
  /**
   * The option is undefined both without a report and when the night gives no drawing of its
   * stages. The card then says that there are no data but keeps the place of the chart.
   */
  protected readonly stages = computed<Section>(() => ({
    heading: '睡眠周期',
    type: 2,
    legend: STAGES,
    isLegendFirst: true,
    chart: { height: CHART_HEIGHT, option: this.charts()?.stages?.config },
  }));

  /**
   * The type of a section is both the explanation its hint opens and the key by which the template
   * tracks it, so no two sections here may share one. A missing report of the night before makes
   * the second argument of tendency undefined.
   */
  protected readonly sections = computed<Section[]>(() => {
    const [night, before, charts] = [this.night(), this.yesterdayReport(), this.charts()];
    // The total of snore is shown as the number of interventions and decides the rating, while
    // snore_count gives the leading figure. A total of 0 reaches the rating as undefined, so it
    // counts as missing: 3 is rated as 3, 0 as no value. The heart and breath averages follow the
    // same rule, and without any small movements the movement card gets no rating at all.
    const [snoreNumber, bodyMoveNumber] = [totalOf(night.snore), totalOf(night.body_move)];
    return [
      {
        heading: '打鼾次数',
        type: 3,
        lead: { value: totalOf(night.snore_count) },
        figures: [{ name: '干预次数', value: snoreNumber }],
        verdict: { picture: 'sleep_disturb', rating: snoreNumberPipe(snoreNumber || undefined) },
        chart: { height: CHART_HEIGHT, option: charts?.snoring?.config },
      },
      {
        heading: '平均心率',
        type: 4,
        lead: { value: night.heart_beat_avg, unit: 'bpm' },
        figures: extremes(night.heart_beat, 'pbm'),
        verdict: {
          picture: 'sleep_heart',
          rating: heartBeatAvgPipe(night.heart_beat_avg || undefined),
          trend: tendency(night.heart_beat_avg, before?.heart_beat_avg),
        },
        chart: { height: CHART_HEIGHT, option: charts?.heart.config },
      },
      {
        heading: '平均呼吸频率',
        type: 5,
        lead: { value: night.breath_avg, unit: '次/分' },
        figures: extremes(night.breath, '次/分'),
        verdict: {
          picture: 'sleep_breathe',
          rating: breathAvgPipe(night.breath_avg || undefined),
          trend: tendency(night.breath_avg, before?.breath_avg),
        },
        chart: { height: CHART_HEIGHT, option: charts?.breath?.config },
      },
      {
        heading: '微小体动',
        type: 10,
        lead: { value: bodyMoveNumber },
        figures: [{ name: '翻身', value: totalOf(night.body_revolve), unit: '次' }],
        verdict: {
          picture: 'sleep_exercise',
          rating: bodyMoveNumber > 0 ? this.movement() : undefined,
          trend: tendency(night.score, before?.score),
        },
        chart: { height: MOVEMENT_HEIGHT, option: charts?.movement?.config },
      },
    ];
  });

  protected toMore(type: number): void {
    void this.pages.push('KnowMorePage', { type });
  }
}
