import { ChangeDetectionStrategy, Component, input, output, viewChild } from '@angular/core';
import { CarouselComponent } from '../../ui/carousel/carousel.component';
import { SlideDirective } from '../../ui/carousel/slide.directive';
import { PictureComponent } from '../../core/picture/picture.component';

export interface WheelEntry {
  id: number | string;
  picture: string;
  name: string;
}

/** Choices that slide under a little mark: the modes with their disc, anything else plainly. */
@Component({
  selector: 'app-unit-wheel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CarouselComponent, PictureComponent, SlideDirective],
  template: `
    <app-carousel
      kind="wheel"
      [attr.aria-label]="label()"
      [attr.aria-disabled]="!movable()"
      [active]="active()"
      [movable]="movable()"
      (activeChange)="activeChange.emit($event)"
      (pointerdown)="touched.emit()"
    >
      @for (entry of entries(); track entry.id) {
        <button appSlide type="button" (pointerdown)="entryTouched.emit($index)">
          <span class="disc"><app-picture [name]="entry.picture" /></span>
          {{ entry.name }}
        </button>
      }
    </app-carousel>
  `,
  styleUrl: './unit-wheel.component.scss',
  host: { '[class]': 'look()' },
})
export class UnitWheelComponent {
  readonly entries = input.required<WheelEntry[]>();
  readonly active = input(0);
  readonly activeChange = output<number>();
  readonly movable = input(true);
  readonly label = input('');
  readonly look = input<'modes' | 'fans'>('fans');
  /** A finger came down on the wheel, also on one that does not move. */
  readonly touched = output<void>();
  readonly entryTouched = output<number>();
  private readonly carousel = viewChild.required(CarouselComponent);

  /** Takes over a choice that is still on its way. */
  settle(): void {
    this.carousel().settle();
  }
}
