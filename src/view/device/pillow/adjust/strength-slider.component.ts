import unfoldMore from '@mdi/svg/svg/unfold-more-horizontal.svg' with { loader: 'text' };
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { clamp } from '../../../../core/numbers';
import { PictureComponent } from '../../../../core/picture/picture.component';
import { addPictures } from '../../../../core/picture/pictures';

addPictures({ icon_knob: unfoldMore });

/** The length of the track, in pixels. */
const BAR_HEIGHT = 300;
const KEY_STEPS: Partial<Record<string, number>> = {
  ArrowUp: 1,
  ArrowRight: 1,
  ArrowDown: -1,
  ArrowLeft: -1,
};

const onTrack = (offset: number) => clamp(offset, 0, BAR_HEIGHT);
const offsetOf = (strength: number) => onTrack(Math.round(((100 - strength) * BAR_HEIGHT) / 100));
const strengthAt = (offset: number) => Math.round((100 * (BAR_HEIGHT - offset)) / BAR_HEIGHT) || 1;

/** An upright track from 1 to 100. Only its knob can be held; without a value that rests at the bottom. */
@Component({
  selector: 'app-strength-slider',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `
    <svg viewBox="0 0 120 300" aria-hidden="true">
      @for (tick of ticks; track tick.y) {
        <path [class.reached]="!!value() && tick.y >= btnTop()" [attr.d]="tick.line" />
      }
    </svg>
    <p>建议强度</p>
    <button
      type="button"
      role="slider"
      aria-label="干预强度"
      aria-orientation="vertical"
      aria-valuemin="1"
      aria-valuemax="100"
      [attr.aria-valuenow]="value() ?? 1"
      [attr.aria-valuetext]="value() ?? '--'"
      [style.top.px]="btnTop()"
      (pointerdown)="knob.setPointerCapture($event.pointerId)"
      (pointermove)="knob.hasPointerCapture($event.pointerId) && drag($event)"
      (keydown)="press($event)"
      #knob
    >
      <app-picture name="icon_knob" />
    </button>
  `,
  styleUrl: './strength-slider.component.scss',
})
export class StrengthSliderComponent {
  readonly value = input<number>();
  /** At every move of the knob. */
  readonly moved = output<number>();
  private readonly track = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** A knob that already stands at the value is not taken from under the finger. */
  protected readonly btnTop = linkedSignal<number | undefined, number>({
    source: this.value,
    computation: (value, before) =>
      before?.source && strengthAt(before.value) === value ? before.value : offsetOf(value ?? 0),
  });
  protected readonly ticks = Array.from({ length: 31 }, (_, index) => {
    const [y, width] = [10 * index, 112 - (88 * index) / 30];
    return { y, line: `M${60 - width / 2} ${y}h${width}` };
  });

  /** A finger above the track draws the knob up by its distance from it, move by move. */
  protected drag({ clientY }: PointerEvent): void {
    const y = clientY - this.track.getBoundingClientRect().top;
    this.moveTo(y > 0 ? y : this.btnTop() + y);
  }

  protected press(event: KeyboardEvent): void {
    const step = KEY_STEPS[event.key];
    if (!step) return;
    event.preventDefault();
    this.moveTo(offsetOf((this.value() ?? 0) + step));
  }

  private moveTo(offset: number): void {
    this.btnTop.set(onTrack(offset));
    this.moved.emit(strengthAt(this.btnTop()));
  }
}
