import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

export interface Particular {
  /** The key of its text. */
  label: string;
  value: string | undefined;
  /** Says "未填写" in place of the value. */
  isBlank?: boolean;
}

/** A card of facts that cannot be tapped: quiet labels in one column, values in the next. */
@Component({
  selector: 'app-particulars',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslatePipe],
  template: `
    <dl class="card">
      @for (entry of entries(); track entry.label) {
        <dt>{{ withoutColon(entry.label | translate) }}</dt>
        <dd [class.blank]="entry.isBlank">
          {{ entry.isBlank ? ('SERVE.NO_FILLED' | translate) : entry.value }}
        </dd>
      }
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: 84px minmax(0, 1fr);
      gap: 10px 0;
      padding: var(--space-edge);

      &:lang(en) {
        grid-template-columns: var(--labels, 110px) minmax(0, 1fr);
      }
    }
    dt {
      padding-right: var(--space-mark);
    }
    dt,
    .blank {
      color: var(--text-quiet);
    }
    dd {
      text-wrap: pretty;
      overflow-wrap: anywhere;
      user-select: text;
    }
  `,
})
export class ParticularsComponent {
  readonly entries = input.required<readonly Particular[]>();

  /** Some labels come with one, which the column makes needless. */
  protected readonly withoutColon = (label: string) => label.replace(/[:：]\s*$/, '');
}
