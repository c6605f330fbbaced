import { computed, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type Visit, visitDates } from '../../../services/after-sales/visit';
import { WheelPickers } from '../../../ui/wheel-picker/wheel-pickers';

/** The day and the time frame of a visit. Made while its page is being created; the days stay those of that moment. */
export class VisitPicker {
  readonly chosen = signal<Visit | undefined>(undefined);
  /** What the form's row shows. */
  readonly parts = computed(() => {
    const visit = this.chosen();
    return visit && [visit.date, visit.frame];
  });

  private readonly pickers = inject(WheelPickers);
  private readonly translate = inject(TranslateService);
  private readonly dates = visitDates();
  private at = [0, 0];

  /** `kept` turns a frame of the wheel into the one that the form keeps. */
  constructor(
    private readonly frames: readonly string[],
    private readonly kept = (frame: string) => frame,
  ) {}

  async open(): Promise<void> {
    const choice = await this.pickers.ask({
      title: this.translate.instant('SERVE.DOOR_TIME'),
      place: 'middle',
      wheels: [
        { label: this.translate.instant('SERVE.WHEEL_DATE'), entries: this.dates, chosen: this.at[0] },
        { label: this.translate.instant('SERVE.WHEEL_FRAME'), entries: this.frames, chosen: this.at[1] },
      ],
    });
    if (!choice) return;
    this.at = choice.map(({ index }) => index);
    this.chosen.set({ date: choice[0].text, frame: this.kept(choice[1].text) });
  }
}
