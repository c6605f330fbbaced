import { Injectable, inject } from '@angular/core';
import { SoftKeyboard } from './soft-keyboard';

/** Between the field and the keyboard, in pixels. */
const GAP = 16;

/**
 * Keeps the field in use above the soft keyboard. The keyboard lies over the app without resizing it, so the part of
 * the page that scrolls ends above the keyboard meanwhile; where that is not enough, everything moves up.
 * A page's footer stays under the keyboard, unless it has the class `above-keyboard`; with `not-while-typing` it goes.
 * A dialog gets the room above the keyboard, `--keyboard`, and scrolls inside where that is too little.
 */
@Injectable({ providedIn: 'root' })
export class KeyboardRoom {
  private readonly keyboard = inject(SoftKeyboard);
  private height = 0;
  /** What was changed for the field in use. */
  private moved: HTMLElement[] = [];

  /** Once, when the app starts. */
  start(): void {
    this.keyboard.shown.subscribe((height) => this.makeRoom(height));
    this.keyboard.hidden.subscribe(() => this.makeRoom(0));
    document.addEventListener('focusin', () => this.makeRoom(this.height));
  }

  private makeRoom(height: number): void {
    for (const { style } of this.moved)
      style.translate = style.borderBottom = style.marginBottom = style.visibility = '';
    this.moved = [];
    this.height = height;
    document.documentElement.style.setProperty('--keyboard', `${height}px`);
    const field = document.activeElement;
    if (!height || !field?.matches('input, textarea')) return;

    const dialog = field.closest('.dialog-box');
    if (dialog) return scrollAbove(field, dialog);

    const scroller = field.closest<HTMLElement>('main');
    const footer = (kind: string) =>
      scroller?.parentElement?.querySelector<HTMLElement>(`:scope > .footer.${kind}`);
    const lifted = footer('above-keyboard');
    const hidden = footer('not-while-typing');
    if (lifted) lifted.style.marginBottom = `${height}px`;
    if (hidden) hidden.style.visibility = 'hidden';
    if (scroller) {
      scroller.style.borderBottom = `${this.covered(scroller)}px solid transparent`;
      scroller.scrollBy(0, this.coveredOf(field, lifted?.offsetHeight));
    }
    const app = document.querySelector<HTMLElement>('ion-app')!;
    app.style.translate = `0 ${-this.coveredOf(field)}px`;
    this.moved = [scroller, lifted, hidden, app].filter((element) => !!element);
  }

  /** How far the field and a gap reach below the keyboard's upper edge. The field's own upper edge stays in sight. */
  private coveredOf(field: Element, footer = 0): number {
    return Math.min(Math.max(0, field.getBoundingClientRect().top), this.covered(field, GAP + footer));
  }

  private covered(element: Element, gap = 0): number {
    return Math.max(0, element.getBoundingClientRect().bottom + gap - (innerHeight - this.height));
  }
}

/** The buttons of a dialog stay in sight, over what scrolls. */
function scrollAbove(field: Element, dialog: Element): void {
  const { top } = dialog.querySelector('.buttons')!.getBoundingClientRect();
  dialog.scrollBy(0, Math.max(0, field.getBoundingClientRect().bottom + GAP - top));
}
