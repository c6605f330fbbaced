import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PM25, READINGS, type ReadingCode, getIndexLevelInfo } from '../../../services/air-monitor/readings';
import { darkShade } from '../parts/dark-shade';

/** One reading in the colour of its level, which also says its word. */
@Component({
  selector: 'app-reading-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DecimalPipe, TranslatePipe],
  template: `
    <span class="value">
      <span class="figure">{{ isPlain() ? value() : (value() | number: '1.0-' + reading().decimals) }}</span>
      {{ reading().unit }}
    </span>
    <span>{{ reading().name | translate }}</span>
    <span class="level">{{ level().text }}</span>
  `,
  styleUrl: './reading-card.component.scss',
  host: { class: 'card', '[style.--level]': 'level().color', '[style.--level-words]': 'wordColor()' },
})
export class ReadingCardComponent {
  readonly code = input.required<ReadingCode>();
  readonly value = input.required<number>();

  protected readonly reading = computed(() => READINGS[this.code()]);
  protected readonly level = computed(() => getIndexLevelInfo(this.value(), this.code()));
  protected readonly wordColor = computed(() => darkShade(this.level().color));
  protected readonly isPlain = computed(() => this.code() === PM25);
}
