import { DestroyRef, ElementRef, Injector, inject } from '@angular/core';

/** Long enough for every request; the last way out when a page forgot to hide its indicator. */
const LONGEST = 30000;

/** One page's loading indicator, made while the page is being created. A page shows one at most. */
export class Loader {
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  private readonly limits = new Set<ReturnType<typeof setTimeout>>();
  private shown?: Promise<{ dismiss(): Promise<boolean> } | undefined>;

  constructor() {
    this.destroyRef.onDestroy(() => {
      this.limits.forEach(clearTimeout);
      this.hide();
    });
  }

  show(text?: string, longest = LONGEST): void {
    if (this.shown) return;
    this.shown = this.present(text);
    // The indicator needs a moment to cover the page; a second tap is faster.
    if (this.page) this.page.inert = true;
    // The limit of an indicator that is long gone also ends a later one.
    const limit = setTimeout(() => {
      this.limits.delete(limit);
      this.hide();
    }, longest);
    this.limits.add(limit);
  }

  hide(): void {
    void this.shown?.then((indicator) => indicator?.dismiss());
    this.shown = undefined;
    if (this.page) this.page.inert = false;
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
