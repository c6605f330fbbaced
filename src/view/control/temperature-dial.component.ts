import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  afterRenderEffect,
  computed,
  input,
  output,
  viewChild,
  viewChildren,
} from '@angular/core';
import { DeviceDictionary } from '../../core/codes/device-dictionary';
import { clamp } from '../../core/numbers';
import { angleAt, placeAt } from './dial-geometry';

const TICKS_PER_DEGREE = 4;

/**
 * A ring of ticks, lit up to the set temperature. A finger on the ring sets it, and so do the keys of a slider. What
 * stands in the middle and in the gap is the page's.
 */
@Component({
  selector: 'app-temperature-dial',
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './temperature-dial.component.html',
  styleUrl: './temperature-dial.component.scss',
})
export class TemperatureDialComponent {
  readonly min = input.required<number>();
  readonly max = input.required<number>();
  readonly value = input.required<number>();
  readonly step = input(1);
  /** The name for screen readers. */
  readonly label = input('');
  /** Nothing is set any more, and no tick is lit. */
  readonly isDark = input(false);
  readonly movable = input(true);

  /** While the finger moves, and only when the temperature changes. */
  readonly valueChange = output<number>();
  /** Somebody tried to set the temperature of a dial that does not move. */
  readonly refused = output<void>();

  protected readonly ticks = computed(() => {
    const count = Math.max(0, TICKS_PER_DEGREE * (this.max() - this.min()));
    return Array.from({ length: count }, (_, tick) => ({
      turn: `rotate(${angleAt(tick / (count - 1))})`,
      color: DeviceDictionary.color[Math.min(tick, DeviceDictionary.color.length - 1)],
    }));
  });
  private readonly lit = computed(() => {
    const lit = this.isDark() ? 0 : Math.round(TICKS_PER_DEGREE * (this.value() - this.min()));
    return clamp(lit, 0, this.ticks().length);
  });

  private readonly ring = viewChild.required<ElementRef<SVGElement>>('ring');
  private readonly lines = viewChildren<ElementRef<SVGLineElement>>('line');
  /** Ticks outlive a change of the range, and stay lit until they are drawn again. */
  private drawnLit = 0;
  /** Where on the ring the finger is, from 0 to 1. */
  private place?: number;

  constructor() {
    afterRenderEffect(() => this.draw(this.lines(), this.lit()));
  }

  /** Touches only the ticks between the old and the new temperature, so that the ring keeps up with any finger. */
  private draw(lines: readonly ElementRef<SVGLineElement>[], lit: number): void {
    const from = Math.max(0, Math.min(this.drawnLit, lit) - 1);
    const to = Math.max(this.drawnLit, lit);
    for (const [index, { nativeElement: line }] of lines.slice(from, to).entries()) {
      const isHeld = from + index === lit - 1;
      line.setAttribute('class', isHeld ? 'lit held' : from + index < lit ? 'lit' : '');
      line.setAttribute('y2', isHeld ? '-149' : '-137');
    }
    this.drawnLit = lit;
  }

  protected touch(event: PointerEvent): void {
    if (event.button !== 0) return;
    if (!this.movable()) return this.refused.emit();
    this.ring().nativeElement.setPointerCapture(event.pointerId);
    this.place = this.placeOf(event);
    this.setTo(this.place);
  }

  protected follow(event: PointerEvent): void {
    if (this.place === undefined) return;
    const place = this.placeOf(event);
    // Across the gap lies the other end of the ring; the finger stays at its own.
    if (Math.abs(place - this.place) > 0.5) return;
    this.place = place;
    this.setTo(place);
  }

  protected letGo(): void {
    this.place = undefined;
  }

  protected press(key: KeyboardEvent): void {
    const next = this.nextBy(key.key);
    if (next === undefined) return;
    key.preventDefault();
    if (this.movable()) this.set(next);
    else this.refused.emit();
  }

  private nextBy(key: string): number | undefined {
    switch (key) {
      case 'ArrowRight':
      case 'ArrowUp':
        return this.value() + this.step();
      case 'ArrowLeft':
      case 'ArrowDown':
        return this.value() - this.step();
      case 'PageUp':
        return this.value() + 2;
      case 'PageDown':
        return this.value() - 2;
      case 'Home':
        return this.min();
      case 'End':
        return this.max();
      default:
        return undefined;
    }
  }

  private placeOf({ clientX, clientY }: PointerEvent): number {
    const { left, top, width, height } = this.ring().nativeElement.getBoundingClientRect();
    return placeAt(clientX - left - width / 2, clientY - top - height / 2);
  }

  private setTo(place: number): void {
    const steps = Math.round((place * (this.max() - this.min())) / this.step());
    this.set(this.min() + steps * this.step());
  }

  private set(value: number): void {
    const temperature = clamp(value, this.min(), this.max());
    if (temperature !== this.value()) this.valueChange.emit(temperature);
  }
}
