/*
 * Derives the figure, the level and both colours of a card from its two inputs, the code and the
 * value. An undefined value gives dashes and no level, while 0 is written and rated like any other
 * number.
 */
import { formatNumber } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PM25, READINGS, type ReadingCode, getIndexLevelInfo } from '../../../services/air-monitor/readings';
import { darkShade } from '../parts/dark-shade';

/** One reading in the colour of its level, which also says its word. */
@Component({
  selector: 'app-reading-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslatePipe],
  template: `
    <span class="value">
      <span class="figure">{{ shown() }}</span>
      {{ reading().unit }}
    </span>
    <span>{{ reading().name | translate }}</span>
    @if (level(); as level) {
      <span class="level">{{ level.text }}</span>
    }
  `,
  styleUrl: './reading-card.component.scss',
  host: { class: 'card', '[style.--level]': 'level()?.color', '[style.--level-words]': 'wordColor()' },
})
export class ReadingCardComponent {
  readonly code = input.required<ReadingCode>();
  /** Nothing while nobody knows it. */
  readonly value = input.required<number | undefined>();

  protected readonly reading = computed(() => READINGS[this.code()]);
  /**
   * PM25 is written as it comes. The others get at most their own number of decimals, so with one
   * decimal 21.46 becomes "21.5" and 21 stays "21". The fixed locale writes 1200 as "1,200" in
   * every language.
   */
  protected readonly shown = computed(() => {
    const value = this.value();
    if (value === undefined) return '--';
    return this.code() === PM25 ? String(value) : formatNumber(value, 'en', '1.0-' + this.reading().decimals);
  });
  protected readonly level = computed(() => {
    const value = this.value();
    return value === undefined ? undefined : getIndexLevelInfo(value, this.code());
  });
  /**
   * The level's own colour can be too bright for words, so they get a darkened shade of it.
   */
  protected readonly wordColor = computed(() => {
    const level = this.level();
    return level && darkShade(level.color);
  });
}
