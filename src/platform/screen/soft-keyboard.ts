import { Injectable, inject } from '@angular/core';
import { type Observable, fromEvent, map } from 'rxjs';
import { Phone, runsInShell } from '../phone';

/** The keyboard on the screen. The app's view keeps its size under it. */
@Injectable({ providedIn: 'root' })
export class SoftKeyboard {
  protected readonly phone = inject(Phone);

  /** It came up, with its height. Phones announce this to the window. */
  readonly shown: Observable<number> = fromEvent(window, 'keyboardDidShow').pipe(
    map((event) => (event as Event & { keyboardHeight: number }).keyboardHeight),
  );
  readonly hidden: Observable<unknown> = fromEvent(window, 'keyboardDidHide');

  async close(): Promise<void> {
    const field = document.activeElement;
    if (field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement) field.blur();
  }

  /** On iOS the web view would otherwise shrink and push the whole page up. */
  async keepPageStill(): Promise<void> {
    if (!runsInShell() || !this.phone.isIos) return;
    const { Keyboard, KeyboardResize } = await import('@capacitor/keyboard');
    await Keyboard.setResizeMode({ mode: KeyboardResize.None });
    await Keyboard.setScroll({ isDisabled: true });
  }
}
