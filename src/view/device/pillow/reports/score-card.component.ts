/*
 * Draws the score as a partly filled ring with its rating, next to the optional key times and the
 * movement rating. A missing score and a score of 0 are treated alike: no filled arc, no rating,
 * and "--" for both the figure and the movement.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { avgScorePipe } from '../../../../services/pillow/ratings';
import { FigurePipe } from './figure.pipe';
import { type Figure, SectionCardComponent } from './section-card.component';

/** The first card of a report: the score in its ring, how much the sleeper moved and, for a night, its key times. */
@Component({
  selector: 'app-score-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FigurePipe, SectionCardComponent],
  template: `
    <app-section-card [section]="{ heading: heading(), type: type() }">
      <div class="score" [class.alone]="!times().length">
        <div class="ring">
          <svg viewBox="0 0 60 60" aria-hidden="true">
            <path [attr.d]="arc" />
            @if (score()) {
              <path
                class="reached"
                pathLength="100"
                [attr.stroke-dasharray]="score() + ' 100'"
                [attr.d]="arc"
              />
            }
          </svg>
          <span class="figure">{{ score() | figure }}</span>
          @if (score()) {
            <b>{{ rating() }}</b>
          }
        </div>
        @if (times().length) {
          <dl>
            @for (time of times(); track time.name) {
              <div>
                <dt>{{ time.name }}</dt>
                <dd class="figure">{{ time.value | figure }}</dd>
              </div>
            }
          </dl>
        }
        <p>体动评测：{{ score() ? movement() : '--' }}</p>
      </div>
    </app-section-card>
  `,
  styleUrl: './score-card.component.scss',
})
export class ScoreCardComponent {
  readonly heading = input.required<string>();
  readonly type = input.required<number>();
  readonly score = input<number>();
  /** The rating of the movements. */
  readonly movement = input<string>();
  /**
   * Empty for a week or a month, which drops the list and sets the class alone on the layout.
   */
  readonly times = input<Figure[]>([]);

  /**
   * Three quarters of a circle of radius 28 around the centre (30, 30), open at the bottom. The
   * filled path sets pathLength to 100, so a score of 80 gives the dash "80 100" and covers 80
   * percent of the arc, whatever its real length.
   */
  protected readonly arc = 'M10.2 49.8a28 28 0 1 1 39.6 0';
  protected readonly rating = computed(() => avgScorePipe(this.score()));
}
