/*
 * Holds the state behind a sample of carousels: five modes with one of them chosen, and four rooms
 * with lists of devices. `switchMode` notes every index that is reported to it but does not accept
 * each one, so the reports and the chosen mode can differ.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { CarouselComponent } from '../../ui/carousel/carousel.component';
import { SlideDirective } from '../../ui/carousel/slide.directive';
import { SegmentsComponent } from '../../ui/segments/segments.component';
import { ToggleComponent } from '../../ui/toggle/toggle.component';

@Component({
  selector: 'app-carousel-parts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CarouselComponent, SegmentsComponent, SlideDirective, ToggleComponent],
  templateUrl: './carousel-parts.component.html',
  styles: `
    .mode {
      height: 64px;
      color: var(--text-quiet);
    }
    .mode.shown {
      color: var(--text-accent);
      font-weight: var(--weight-strong);
    }
    .cards {
      display: grid;
      gap: var(--space-lines);
      padding: var(--space-edge);
    }
    .device {
      width: 100%;
      min-height: 84px;
    }
  `,
})
export class CarouselPartsComponent {
  protected readonly modes = ['制冷', '除湿', '送风', '制热', '自动'];
  protected readonly mode = signal(1);
  protected readonly isFree = signal(true);
  protected readonly reports = signal<string[]>([]);

  protected readonly rooms = ['全部', '客厅', '主卧', '书房'];
  protected readonly room = signal(0);
  /**
   * Four lists, as many as there are rooms. The first has 200 entries and the others 3, 1 and 2,
   * so the slides differ greatly in height.
   */
  protected readonly devices = [
    Array.from({ length: 200 }, (_, index) => `设备 ${index + 1}`),
    ['设备 1', '设备 2', '设备 3'],
    ['设备 4'],
    ['设备 5', '设备 6'],
  ];

  /** Heating is refused, as for a unit that only cools. */
  protected switchMode(index: number): void {
    // A new array each time: a signal compares by identity and would not notice a push into the
    // old one.
    this.reports.update((reports) => [...reports, this.modes[index]]);
    // From mode 1, index 3 adds '制热' to the reports and leaves the mode at 1, while index 2 adds
    // '送风' and moves it to 2.
    if (this.modes[index] !== '制热') this.mode.set(index);
  }
}
