/*
 * Wraps the calendar in a dialog. Separate inputs are gathered into the one option object that the
 * calendar takes, and the day it emits closes the overlay as the answer.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Overlay, type Overlays } from '../../core/overlays/overlays';
import type { InputsOf } from '../../core/pages';
import type { DayValue } from '../../services/pillow/month-scores';
import { CalendarComponent, type CalendarOption } from './calendar.component';

/** Lays the calendar over the page. It answers with the day that was picked; a tap beside it answers nothing. */
export function showCalendar(
  overlays: Overlays,
  inputs: InputsOf<CalendarModalComponent>,
): Overlay<{ date: Date }> {
  return overlays.show(CalendarModalComponent, { look: 'dialog', closesBeside: true, inputs });
}

@Component({
  selector: 'app-calendar-modal',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CalendarComponent],
  template: `<app-calendar [inputOption]="option()" (componentEvent)="overlay.close($event)" />`,
  styles: `
    app-calendar {
      padding: var(--space-lines) var(--space-lines) var(--space-edge);
    }
    /* Seven columns need more room than a dialog's two lines. */
    ::ng-deep ion-modal.dialog:has(app-calendar-modal) {
      --width: min(400px, calc(100% - 40px));
      --backdrop-opacity: 0.8;
    }
  `,
})
export class CalendarModalComponent {
  readonly date = input.required<Date>();
  /**
   * Values for the month of `date`; other months are read through `mac` and `homeId`.
   */
  readonly data = input<readonly DayValue[] | null>();
  readonly homeId = input<number | string>();
  readonly mac = input<string>();
  readonly showStar = input<boolean>();

  /**
   * The overlay around this very component; closing it with the calendar's event hands `{ date }`
   * to the caller.
   */
  protected readonly overlay = inject<Overlay<{ date: Date }>>(Overlay);
  /**
   * Any changed input builds a new object, and the calendar then starts over from `date`, leaving
   * a month reached by its arrows.
   */
  protected readonly option = computed<CalendarOption>(() => ({
    currentTime: this.date(),
    themeName: 'modal',
    data: this.data(),
    homeId: this.homeId(),
    mac: this.mac(),
    showStar: this.showStar(),
  }));
}
