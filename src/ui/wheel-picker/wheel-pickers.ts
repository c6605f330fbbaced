/*
 * Opens the wheel picker as an overlay and hands its answer back as a promise. `askDate` and
 * `askTime` build wheels, pass them through `ask` and turn the chosen texts into a date or a time.
 * The set of open pickers is shared: `ask` fills and empties it, and `isOpen` and `cancelAll` read
 * it.
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { twoDigits } from '../../core/numbers';
import { type Overlay, Overlays } from '../../core/overlays/overlays';
import { type DateLimits, dateBy, dateChosen, dateWheels } from './date-wheels';
import { WheelPickerComponent, type WheelPickerOptions } from './wheel-picker.component';
import type { Wheel, WheelChoice } from './wheels';

type Wording = Pick<WheelPickerOptions, 'isChinese'>;

const CHINESE = { YEAR: '年', MONTH: '月', DAY: '日', HOUR: '时', MINUTE: '分' };

/** Lets the user choose on one to three wheels. Nothing comes back when they cancel, or something else does. */
@Injectable({ providedIn: 'root' })
export class WheelPickers {
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);
  private readonly open = new Set<Overlay<WheelChoice[]>>();

  get isOpen(): boolean {
    return this.open.size > 0;
  }

  /**
   * Each `ask` removes its picker only after its await resumes, so the set does not change during
   * this loop.
   */
  cancelAll(): void {
    for (const picker of this.open) void picker.close();
  }

  async ask(options: WheelPickerOptions): Promise<WheelChoice[] | undefined> {
    // A picker needs a moment to cover the page; a second tap is faster.
    if (this.isOpen) return undefined;
    const picker = this.overlays.show<WheelChoice[], WheelPickerComponent>(WheelPickerComponent, {
      look: options.place === 'middle' ? 'dialog' : 'sheet',
      closesBeside: true,
      inputs: { options },
    });
    // No await stands between the check of `isOpen` and this line, so two calls in a row cannot
    // both open a picker.
    this.open.add(picker);
    const choice = await picker.answer;
    this.open.delete(picker);
    return choice;
  }

  /** Asks for a day between the limits, both included. */
  async askDate(
    title: string,
    date: Date,
    limits: DateLimits,
    { isChinese }: Wording = {},
  ): Promise<Date | undefined> {
    const wheels = dateWheels(this.names(['YEAR', 'MONTH', 'DAY'], isChinese), limits, date);
    // With `dateBy` a turned year or month also refits the wheels after it, such as fewer days in
    // February.
    const choice = await this.ask({ title, wheels, isChinese, showsLabels: true, turned: dateBy(limits) });
    return choice && dateChosen(choice);
  }

  /** Asks for a time of day, written like "07:30". */
  async askTime(title: string, time: string, { isChinese }: Wording = {}): Promise<string | undefined> {
    // "07:30" gives 7 and 30, which are also the indices of their entries, as both wheels start at
    // 0. A missing or unreadable part falls back to 0 below.
    const chosen = time.split(':').map(Number);
    const wheels: Wheel[] = this.names(['HOUR', 'MINUTE'], isChinese).map((label, index) => ({
      label,
      entries: Array.from({ length: index ? 60 : 24 }, (_, value) => twoDigits(value)),
      chosen: chosen[index] || 0,
    }));
    const choice = await this.ask({ title, wheels, isChinese, showsLabels: true });
    // The entries have two digits already, so joining them gives "07:30" again.
    return choice?.map(({ text }) => text).join(':');
  }

  private names(keys: (keyof typeof CHINESE)[], isChinese = false): string[] {
    return keys.map((key) => (isChinese ? CHINESE[key] : this.translate.instant(`NAMES.${key}`)));
  }
}
