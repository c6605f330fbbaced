import { DestroyRef, ElementRef, EnvironmentInjector, inject } from '@angular/core';
import { SessionLife } from '../session-life';
import { markReading } from './reading-mark';

/** Long enough for every request; the last way out when a page forgot to hide its indicator. */
const LONGEST = 30000;

/** One page's loading indicator, made while the page is being created. A page shows one at most. */
export class Loader {
  private readonly injector = inject(EnvironmentInjector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  /** Takes away the one that shows. */
  private end?: () => void;

  constructor() {
    inject(SessionLife).onEnd(() => this.hide());
    this.destroyRef.onDestroy(() => this.hide());
  }

  /** Covers the whole app, for as long as something is written. Returns how to end this indicator, and no later one. */
  show(text?: string, longest = LONGEST): () => void {
    return this.begin(() => this.cover(text), longest);
  }

  /** While a page only reads, it can be left: by its arrow, the tab bar and a swipe. Questions lie above the mark. */
  showReading(text?: string, longest = LONGEST): () => void {
    const { page } = this;
    return this.begin(() => (page ? markReading(page, this.injector, text) : this.cover(text)), longest);
  }

  hide(): void {
    this.end?.();
  }

  private begin(show: () => () => void, longest: number): () => void {
    if (this.end) return this.end;
    const remove = show();
    const end = () => {
      if (this.end !== end) return;
      this.end = undefined;
      clearTimeout(limit);
      remove();
    };
    const limit = setTimeout(end, longest);
    return (this.end = end);
  }

  private cover(text?: string): () => void {
    const { page } = this;
    const shown = this.present(text);
    // The indicator needs a moment to cover the page; a second tap is faster.
    if (page) page.inert = true;
    return () => {
      void shown.then((indicator) => indicator?.dismiss());
      if (page) page.inert = false;
    };
  }

  private async present(message?: string) {
    const { LoadingController } = await import('@ionic/angular/loading-controller');
    // The page may be gone by now.
    if (this.destroyRef.destroyed) return undefined;
    const indicator = await this.injector.get(LoadingController).create({ message, cssClass: 'loader' });
    await indicator.present();
    return indicator;
  }
}
