/*
 * Lets a user change a figure of hours by taps or by holding a button. A click goes straight to
 * step(), while a hold starts a repeating timer that calls the same step() until the press ends,
 * so both ways share one range and one two-way signal.
 */
import { ChangeDetectionStrategy, Component, model } from '@angular/core';
import { clamp, toDecimals } from '../../core/numbers';
import { Timers } from '../../core/timers';
import { LongPressDirective } from '../long-press/long-press.directive';
import '../picture/common-pictures';
import { PictureComponent } from '../../core/picture/picture.component';

const STEP = 0.5;
const MOST = 24;
const TICK = 500;
/** Later ticks make two steps each. */
const SLOW_TICKS = 6;

/**
 * Half an hour to 24 hours, between a minus and a plus that can be tapped or held.
 *
 *     <app-hours-stepper [(hours)]="hours" />
 */
@Component({
  selector: 'app-hours-stepper',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LongPressDirective, PictureComponent],
  template: `
    @for (button of buttons; track button.by) {
      <button
        type="button"
        [class.at-end]="hours() === button.end"
        [attr.aria-label]="button.name"
        (click)="step(button.by)"
        (appLongPress)="onPress(button.by)"
        (pressEnd)="onPressUp()"
      >
        <app-picture [name]="button.picture" />
      </button>
      @if ($first) {
        <output class="figure">{{ hours() }}</output>
      }
    }
  `,
  styleUrl: './hours-stepper.component.scss',
})
export class HoursStepperComponent {
  readonly hours = model(STEP);

  /**
   * The end values are compared with ===, which works because clamp lands exactly on them. A
   * button at its end gets another look but still takes taps.
   */
  protected readonly buttons = [
    { by: -STEP, end: STEP, name: '减少半小时', picture: 'icon_minus' },
    { by: STEP, end: MOST, name: '增加半小时', picture: 'icon_add' },
  ];
  private readonly timers = new Timers();

  protected onPress(by: number): void {
    let ticks = 0;
    // The count is local to one hold, so the next starts slowly again. From 0.5, six ticks give
    // 3.5 and the seventh gives 4.5.
    this.timers.every(TICK, () => this.step(++ticks > SLOW_TICKS ? 2 * by : by), 'held');
  }

  protected onPressUp(): void {
    this.timers.stop('held');
  }

  protected step(by: number): void {
    this.hours.update((hours) => clamp(toDecimals(hours + by, 10), STEP, MOST));
  }
}
