import { Directive, ElementRef, inject, output } from '@angular/core';

const SPACE = 'space';

/** A button that works for as long as a finger, the mouse or the space bar holds it. Each press has one release. */
@Directive({
  selector: 'button[appHeld]',
  host: {
    '(pointerdown)': 'pressPointer($event)',
    '(pointerup)': 'release($event.pointerId)',
    '(pointercancel)': 'release($event.pointerId)',
    '(lostpointercapture)': 'release($event.pointerId)',
    '(contextmenu)': '$event.preventDefault()',
    '(document:keydown)': 'pressKey($event)',
    '(document:keyup)': 'releaseKey($event)',
    // The release would happen where the app does not hear of it.
    '(window:blur)': 'release()',
    style: 'touch-action: none; -webkit-touch-callout: none; -webkit-user-select: none; user-select: none',
  },
})
export class HeldDirective {
  readonly pressed = output();
  readonly released = output();
  private readonly button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private holder?: number | typeof SPACE;

  protected pressPointer({ button, pointerId }: PointerEvent): void {
    if (button !== 0) return;
    this.press(pointerId);
    this.button.setPointerCapture(pointerId);
  }

  /** The space bar is this button's unless another control, or something that lies over the page, has the focus. */
  protected pressKey(event: KeyboardEvent): void {
    if (event.key !== ' ' || !(event.target as Node).contains(this.button)) return;
    event.preventDefault();
    if (!event.repeat) this.press(SPACE);
  }

  protected releaseKey({ key }: KeyboardEvent): void {
    if (key === ' ') this.release(SPACE);
  }

  protected release(holder = this.holder): void {
    if (holder === undefined || holder !== this.holder) return;
    this.holder = undefined;
    this.released.emit();
  }

  private press(holder: number | typeof SPACE): void {
    if (this.holder !== undefined) return;
    this.holder = holder;
    this.pressed.emit();
  }
}
