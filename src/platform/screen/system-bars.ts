import { Injectable } from '@angular/core';
import { runsInShell } from '../phone';

/** The phone's own bars around the app, and its wish for larger texts. A browser has neither. */
@Injectable({ providedIn: 'root' })
export class SystemBars {
  /** The app does not fill the whole screen. */
  async show(): Promise<void> {
    if (!runsInShell()) return;
    const { StatusBar } = await import('@capacitor/status-bar');
    await StatusBar.show();
  }

  /** The app reaches below the status bar and leaves room for it itself. */
  async layStatusBarOver(): Promise<void> {
    if (!runsInShell()) return;
    const { StatusBar } = await import('@capacitor/status-bar');
    await StatusBar.setOverlaysWebView({ overlay: true });
  }

  /** Dark signs on a light ground. */
  useDarkSigns(): Promise<void> {
    return this.suitGround('Light');
  }

  useLightSigns(): Promise<void> {
    return this.suitGround('Dark');
  }

  private async suitGround(ground: 'Light' | 'Dark'): Promise<void> {
    if (!runsInShell()) return;
    const { StatusBar, Style } = await import('@capacitor/status-bar');
    await StatusBar.setStyle({ style: Style[ground] });
  }

  /** Pages keep their own sizes of text, whatever the phone prefers. */
  async keepTextSize(): Promise<void> {
    if (!runsInShell()) return;
    const { TextZoom } = await import('@capacitor/text-zoom');
    await TextZoom.set({ value: 1 });
  }
}
