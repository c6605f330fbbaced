import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { sum } from '../../../../core/numbers';
import { shortDuration } from '../../../../services/pillow/sleep-figures';
import { type SleepChartInput, millisecondToMinute } from './chart-data';

/** The night of which the stages are shown as shares. */
export const TOTAL_MINUTES = 480;

/** From how many minutes to how many a stage should last. */
const ReasonableRanges = new Map<string | undefined, [from: number, to: number]>([
  ['深睡眠', [60, 180]],
  ['浅睡眠', [180, 300]],
  ['REM', [60, 180]],
]);

const shareOf = (minutes: number) => Math.round((minutes * 100) / TOTAL_MINUTES);

/** The stages that have a range come first, also when there is nothing of them. */
export function stageRows({ dataSet: { chart } }: SleepChartInput) {
  const names = new Set([...ReasonableRanges.keys(), ...chart.map(({ name }) => name)]);
  return [...names].map((name) => {
    const lengths = chart
      .filter((item) => item.name === name)
      .map((item) => +item.endTime! - +item.startTime);
    const minutes = millisecondToMinute(sum(lengths));
    const range = ReasonableRanges.get(name);
    const outline = range && { left: shareOf(range[0]), width: shareOf(range[1] - range[0]) };
    return { name, duration: shortDuration(minutes), share: shareOf(minutes), outline };
  });
}

/** How long each stage lasted, against how long it should. */
@Component({
  selector: 'app-reasonable-interval',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul>
      @for (row of rows(); track row.name) {
        <li>
          <span>{{ row.name }}</span>
          <span class="area">
            <i class="bar" [style.width.%]="row.share" [style.--strength]="row.share / 100"></i>
            @if (row.outline; as outline) {
              <i class="outline" [style.left.%]="outline.left" [style.width.%]="outline.width"></i>
            }
          </span>
          <span class="figure">{{ row.duration }}</span>
          <span class="figure share">{{ row.share }}%</span>
        </li>
      }
    </ul>
    <p><i class="outline"></i>合理区间</p>
  `,
  styleUrl: './reasonable-interval.component.scss',
})
export class ReasonableIntervalComponent {
  readonly input = input.required<SleepChartInput>();
  protected readonly rows = computed(() => stageRows(this.input()));
}
