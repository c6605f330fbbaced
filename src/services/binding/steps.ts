import { DestroyRef, ElementRef, inject } from '@angular/core';
import { Timers } from '../../core/timers';

/**
 * The waits and answers of a procedure that belongs to a page, made while that page is being created. Once the page has
 * been left or the procedure given up, whatever waited here never goes on, so that a procedure reads from top to bottom.
 * While the user swipes the page away it is held, since they may still think better of it.
 */
export class Steps {
  private readonly timers = new Timers();
  private readonly destroyRef = inject(DestroyRef);
  private attempt = 0;
  private held?: (() => void)[];

  constructor() {
    const page = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
    const hold = () => void (this.held ??= []);
    const release = () => this.release();
    for (const start of ['swipestart', 'ionViewWillLeave']) page?.addEventListener(start, hold);
    for (const stay of ['swipecancel', 'ionViewWillEnter']) page?.addEventListener(stay, release);
    page?.addEventListener('ionViewDidLeave', () => {
      this.giveUp();
      this.release();
    });
  }

  giveUp(): void {
    this.attempt++;
    this.timers.stopAll();
  }

  /** For a callback that may come at any time. */
  guard<A extends unknown[]>(action: (...values: A) => void): (...values: A) => void {
    const attempt = this.attempt;
    const guarded = (...values: A) => {
      if (attempt !== this.attempt || this.destroyRef.destroyed) return;
      if (this.held) this.held.push(() => guarded(...values));
      else action(...values);
    };
    return guarded;
  }

  /** A timer with a name replaces the running one of that name. */
  after(ms: number, action: () => void, name?: string): void {
    this.timers.after(ms, this.guard(action), name);
  }

  every(ms: number, action: () => void, name?: string): void {
    this.timers.every(ms, this.guard(action), name);
  }

  stop(name: string): void {
    this.timers.stop(name);
  }

  wait(ms: number): Promise<void> {
    return new Promise((resolve) => this.after(ms, resolve));
  }

  /** Nothing when the request failed. */
  reply<T>(request: Promise<T>): Promise<T | undefined> {
    return new Promise((resolve) => void request.catch(() => undefined).then(this.guard(resolve)));
  }

  private release(): void {
    const held = this.held ?? [];
    this.held = undefined;
    for (const action of held) action();
  }
}
