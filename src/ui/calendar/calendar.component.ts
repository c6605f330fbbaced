import { DecimalPipe } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import star from '@mdi/svg/svg/star.svg' with { loader: 'text' };
import { isSameMonth } from 'date-fns/isSameMonth';
import { type DayValue, MonthScores } from '../../services/pillow/month-scores';
import { NotLoadedComponent } from '../nothing/not-loaded.component';
import { PictureComponent } from '../../core/picture/picture.component';
import { addPictures } from '../../core/picture/pictures';
import { Logger } from '../../platform/logger';
import { type CalendarCell, monthGrid, neighbourMonth } from './month-grid';

addPictures({ icon_best_day: star });

export interface CalendarOption {
  /** The day to highlight; its month is shown. Without it nothing is. */
  currentTime?: Date;
  themeName?: 'common' | 'modal';
  /** With a pillow, nothing means that they could not be read. */
  data?: readonly DayValue[] | null;
  homeId?: number | string;
  /** The pillow whose scores the arrows ask for. Without one, other months have no values. */
  mac?: string;
  /** Shows the values as they are, and marks the best day. */
  showStar?: boolean;
}

const THEMES = {
  common: { weekStartsOn: 1, weekdays: [...'一二三四五六日'], hasArrows: false },
  modal: { weekStartsOn: 0, weekdays: [...'日一二三四五六'], hasArrows: true },
} as const;

/** A month with one number for each day. Every day up to today can be picked. */
@Component({
  selector: 'app-calendar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DecimalPipe, NotLoadedComponent, PictureComponent],
  templateUrl: './calendar.component.html',
  styleUrl: './calendar.component.scss',
})
export class CalendarComponent {
  readonly inputOption = input<CalendarOption | null>();
  readonly componentEvent = output<{ date: Date }>();
  private readonly monthScores = inject(MonthScores);
  private readonly logger = inject(Logger);

  protected readonly option = linkedSignal<CalendarOption | null | undefined, CalendarOption>({
    source: this.inputOption,
    computation: (option, before) => option ?? before?.value ?? {},
  });
  protected readonly theme = computed(() => THEMES[this.option().themeName ?? 'common']);
  protected readonly currentMonthInfo = computed(() => {
    const { currentTime, data } = this.option();
    return currentTime ? monthGrid(currentTime, this.theme().weekStartsOn, data ?? []) : [];
  });
  protected readonly maxValue = computed(() =>
    Math.max(...(this.option().data ?? []).map(({ value }) => value || 0)),
  );

  protected prev(): void {
    void this.changeMonth(-1);
  }

  protected next(): void {
    void this.changeMonth(1);
  }

  protected isToCome({ time }: CalendarCell): boolean {
    return time.getTime() > Date.now();
  }

  protected setDay(cell: CalendarCell): void {
    if (!this.isToCome(cell)) this.componentEvent.emit({ date: cell.time });
  }

  /** The month is drawn at once; its values follow if it is still shown when they come. */
  private async changeMonth(by: -1 | 1): Promise<void> {
    const { mac } = this.option();
    const currentTime = neighbourMonth(this.option().currentTime!, by);
    const given = this.inputOption();
    const isGiven = !mac && given?.currentTime && isSameMonth(given.currentTime, currentTime);
    this.option.set({ ...this.option(), currentTime, data: isGiven ? given.data : null });
    if (mac) await this.readScores();
  }

  protected readonly readScores = async (): Promise<void> => {
    const shown = this.option();
    const data = await this.monthScores
      .read(shown.homeId, shown.mac!, shown.currentTime!)
      .catch((error) => void this.logger.warn('The scores of a month were not read', String(error)));
    if (this.option() === shown) this.option.set({ ...shown, data });
  };
}
