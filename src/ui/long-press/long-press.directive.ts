import { DestroyRef, Directive, ElementRef, inject, input, output } from '@angular/core';
import { Timers } from '../../core/timers';

/** How long a finger rests before it counts as holding. */
export const HOLD_TIME = 300;
/** A finger that strays further meanwhile wants to scroll. */
const STRAY = 9;

/** Where the finger is, in the window. */
export interface PressPoint {
  x: number;
  y: number;
}

/**
 * Holding with a finger or the mouse: `(appLongPress)` once it is recognised, then `[pressMove]`, and one `(pressEnd)`.
 * While the element is held nothing scrolls under it, and letting go is no tap. A short press stays a plain click.
 */
@Directive({
  selector: '[appLongPress]',
  host: { style: '-webkit-touch-callout: none' },
})
export class LongPressDirective {
  readonly appLongPress = output<PressPoint>();
  /** A function, since a listener in a template would have its page checked at every move. */
  readonly pressMove = input<(point: PressPoint) => void>();
  /** "cancelled": the phone took the touch away, for a call or a gesture of its own. */
  readonly pressEnd = output<'released' | 'cancelled'>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly timers = new Timers();
  private press?: { pointerId: number; start: PressPoint; isHeld: boolean };
  private wasHeld = false;

  constructor() {
    // Heard past the framework: a pointer that merely passes over a card must not redraw its page.
    const listening = new AbortController();
    inject(DestroyRef).onDestroy(() => listening.abort());
    const on = <K extends keyof HTMLElementEventMap>(
      type: K,
      listener: (event: HTMLElementEventMap[K]) => void,
    ) =>
      this.element.addEventListener(type, listener, {
        capture: true,
        passive: false,
        signal: listening.signal,
      });

    on('pointerdown', (event) => this.begin(event));
    on('pointermove', (event) => this.move(event));
    on('pointerup', (event) => this.end(event, 'released'));
    on('pointercancel', (event) => this.end(event, 'cancelled'));
    on('pointerleave', (event) => event.target === this.element && this.end(event, 'cancelled'));
    // Keeps the list from scrolling and the page from being swiped away.
    on('touchmove', (event) => this.press?.isHeld && swallow(event));
    on('mousemove', (event) => this.press?.isHeld && swallow(event));
    on('contextmenu', (event) => this.press && event.preventDefault());
    // A click of the keyboard has no count, and no press before it.
    on('click', (event) => this.wasHeld && event.detail > 0 && swallow(event));
  }

  private begin({ isPrimary, button, pointerId, clientX: x, clientY: y }: PointerEvent): void {
    if (!isPrimary || button !== 0 || this.press?.isHeld) return;
    const press = (this.press = { pointerId, start: { x, y }, isHeld: false as boolean });
    this.wasHeld = false;
    const hold = () => {
      press.isHeld = this.wasHeld = true;
      this.capture(pointerId);
      this.appLongPress.emit(press.start);
    };
    this.timers.after(HOLD_TIME, hold, 'hold');
  }

  /** Only now, or a short press on a button inside would not reach that button. */
  private capture(pointerId: number): void {
    try {
      this.element.setPointerCapture(pointerId);
    } catch {
      // A pointer that the browser does not know moves nowhere else.
    }
  }

  private move(event: PointerEvent): void {
    if (this.press?.pointerId !== event.pointerId) return;
    const { start, isHeld } = this.press;
    const { clientX: x, clientY: y } = event;
    if (isHeld) this.pressMove()?.({ x, y });
    else if (Math.hypot(x - start.x, y - start.y) > STRAY) this.end(event, 'cancelled');
  }

  private end({ pointerId }: PointerEvent, how: 'released' | 'cancelled'): void {
    if (this.press?.pointerId !== pointerId) return;
    const { isHeld } = this.press;
    this.press = undefined;
    this.timers.stop('hold');
    if (isHeld) this.pressEnd.emit(how);
  }
}

function swallow(event: Event): void {
  if (event.cancelable) event.preventDefault();
  event.stopImmediatePropagation();
}
