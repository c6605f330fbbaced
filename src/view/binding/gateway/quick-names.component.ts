/*
 * Draws a fixed set of names as buttons and emits the one tapped, already translated, so the
 * receiver can use it as it is.
 */
import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * Keys without their common prefix: KITCHEN is looked up as BINDING.KITCHEN. The rows only group
 * the source; `flat` makes one list that is shown in this order.
 */
const QUICK_NAMES = [
  ['MASTER_BEDROOM', 'SECOND_BEDROOM', 'LIVING_ROOM', 'KITCHEN'],
  ['GUEST_ROOM', 'STUDY', 'RECREATION_ROOM', 'RESTAURANT'],
  ['NANNY_ROOM', 'BASEMENT', 'CLOAKROOM', 'STORAGE_ROOM'],
].flat();

/** Twelve names for an indoor unit that spare the typing. */
@Component({
  selector: 'app-quick-names',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslatePipe],
  template: `
    <div class="chips">
      @for (key of quickNamingList; track key) {
        @let name = 'BINDING.' + key | translate;
        <button type="button" (click)="$event.stopPropagation(); chosen.emit(name)">{{ name }}</button>
      }
    </div>
  `,
  styleUrl: '../parts/chips.scss',
  styles: `
    :host .chips button {
      background: var(--surface-accent);
      color: var(--text-accent);
    }
    :host .chips:lang(en) {
      grid-template-columns: repeat(auto-fill, minmax(96px, 1fr));
    }
  `,
})
export class QuickNamesComponent {
  readonly chosen = output<string>();
  protected readonly quickNamingList = QUICK_NAMES;
}
