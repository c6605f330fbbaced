import { Injectable, inject } from '@angular/core';
import { SoftKeyboard } from './soft-keyboard';

/** Between the field and the keyboard, in pixels. */
const GAP = 16;

/**
 * Keeps the field in use above the soft keyboard. The keyboard lies over the app without resizing it, so the page
 * scrolls as far as it can, and whatever then still lacks, everything moves up.
 */
@Injectable({ providedIn: 'root' })
export class KeyboardRoom {
  private readonly keyboard = inject(SoftKeyboard);
  private height = 0;

  /** Once, when the app starts. */
  start(): void {
    this.keyboard.shown.subscribe((height) => this.make(height));
    this.keyboard.hidden.subscribe(() => this.make(0));
    document.addEventListener('focusin', () => this.uncoverField());
  }

  private make(height: number): void {
    this.height = height;
    document.documentElement.style.setProperty('--keyboard', `${height}px`);
    this.uncoverField();
  }

  private uncoverField(): void {
    const app = document.querySelector<HTMLElement>('ion-app');
    const field = document.activeElement;
    if (!app) return;
    app.style.translate = '';
    if (!this.height || !field?.matches('input, textarea')) return;
    field.closest('main')?.scrollBy(0, this.covered(field));
    const missing = this.covered(field);
    if (missing) app.style.translate = `0 ${-missing}px`;
  }

  /** How far the field reaches below the room that is left. Its upper end always stays in sight. */
  private covered(field: Element): number {
    const { top, bottom } = field.getBoundingClientRect();
    return Math.max(0, Math.min(top, bottom + GAP - (innerHeight - this.height)));
  }
}
