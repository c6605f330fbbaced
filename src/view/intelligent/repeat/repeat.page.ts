import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { sameId } from '../../../core/ids';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';

/** Monday first; a day's code is its place, counted from 1. */
const WEEK_DAYS = ['ONE', 'TWO', 'THREE', 'FORE', 'FIVE', 'SIX', 'SEVEN'].map((day) => `SCENE.WEEK_${day}`);

/** On which days a timed scene runs. */
@Component({
  selector: 'page-repeat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'TIMER.REPEAT' | translate">
      <button type="button" class="text-button finish" (click)="done()">{{ 'FINISH' | translate }}</button>
    </app-page-header>
    <main>
      <section class="group card rows">
        @for (title of weekDays; track title) {
          @let isChosen = weekDaysStatus()[$index];
          <button
            type="button"
            role="checkbox"
            class="row"
            [attr.aria-checked]="isChosen"
            (click)="selectDay($index)"
          >
            <span class="name">{{ title | translate }}</span>
            @if (isChosen) {
              <app-picture name="icon_ok" />
            }
          </button>
        }
      </section>
    </main>
  `,
  styles: `
    main {
      padding-top: var(--space-lines);
    }
    [aria-checked='true'] {
      color: var(--text-accent);
      font-weight: var(--weight-strong);
    }
  `,
})
export class RepeatPage extends BaseComponent {
  /** The days chosen so far. */
  readonly repeatDayList = input<readonly { code: number | string }[] | null>();

  protected readonly weekDays = WEEK_DAYS;
  protected readonly weekDaysStatus = linkedSignal(() =>
    WEEK_DAYS.map((_, index) => !!this.repeatDayList()?.some(({ code }) => sameId(code, index + 1))),
  );

  protected selectDay(day: number): void {
    this.weekDaysStatus.update((days) => days.with(day, !days[day]));
  }

  /** Each of the two pages that ask takes the answer in a form of its own. */
  protected async done(): Promise<void> {
    const chosen = this.weekDaysStatus();
    const days = WEEK_DAYS.map((title, index) => ({
      chinese: this.text(title).replace(this.text('SCENE.WEEKLY'), ''),
      code: index + 1,
    })).filter((_, index) => chosen[index]);
    const isForEditor = this.pages.has('SceneDetailPage');
    await this.closePage();
    if (isForEditor) this.events.publish('updateRepeatDaySuccess', chosen);
    else this.events.publish('repeatDayList', days);
  }
}
