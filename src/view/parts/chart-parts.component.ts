/*
 * Shows an hours stepper, a chart and a calendar, all with fixed values. The chart is deferred:
 * its code is loaded and drawn only once the user touches the button that holds its place.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { CalendarComponent, type CalendarOption } from '../../ui/calendar/calendar.component';
import { HoursStepperComponent } from '../../ui/hours-stepper/hours-stepper.component';
import { SampleChartComponent } from './sample-chart.component';

@Component({
  selector: 'app-chart-parts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CalendarComponent, HoursStepperComponent, SampleChartComponent],
  template: `
    <section class="group">
      <h2>小时</h2>
      <app-hours-stepper [(hours)]="hours" />
    </section>
    <section class="group">
      <h2>图表</h2>
      <div class="card">
        @defer (on interaction) {
          <app-sample-chart />
        } @placeholder {
          <button type="button" class="text-button">显示图表</button>
        }
      </div>
    </section>
    <section class="group">
      <h2>日历</h2>
      <app-calendar class="card" [inputOption]="month" />
    </section>
  `,
  styles: `
    .card {
      padding: var(--space-edge);
    }
  `,
})
export class ChartPartsComponent {
  /**
   * Bound both ways, so the stepper starts at 1 and writes its changes back here.
   */
  protected readonly hours = signal(1);
  /**
   * `Date` counts months from 0, so 2 is March and the current day is the 4th. The values fall on
   * 1 to 5 March: index 0 puts 72 on the 1st, and index 2 puts the 0 on the 3rd.
   */
  protected readonly month: CalendarOption = {
    currentTime: new Date(2026, 2, 4),
    themeName: 'modal',
    showStar: true,
    data: [72, 86, 0, 91, 64].map((value, index) => ({ value, date: new Date(2026, 2, index + 1) })),
  };
}
