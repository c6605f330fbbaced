import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  afterNextRender,
  afterRenderEffect,
  contentChildren,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { Timers } from '../../core/timers';
import { Hand, LATE_EVENT } from './hand';
import { pullByMouse } from './mouse-pull';
import { SlideDirective } from './slide.directive';

/** Older web views do not tell when a scroller comes to rest. */
const TELLS_END = 'onscrollend' in document;

/**
 * Slides side by side that a finger moves. As `pages` each is as wide as the carousel; on a `wheel` the chosen one
 * stands in the middle and a tap chooses another. `--slide-width` gives them another width.
 *
 * It shows the slide that `active` says, and `activeChange` reports only what the user chose, once it has come to
 * rest. A choice that the page does not take over is moved back.
 *
 *     <app-carousel kind="wheel" aria-label="模式" [active]="mode()" (activeChange)="switchMode($event)">
 *       @for (mode of modes(); track mode.id) {
 *         <button appSlide type="button">{{ mode.name }}</button>
 *       }
 *     </app-carousel>
 *
 * The browser's own scrolling does the moving, so that it stays smooth while the app is busy.
 */
@Component({
  selector: 'app-carousel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<div #track class="track"><ng-content /></div>`,
  styleUrl: './carousel.component.scss',
  host: {
    '[class]': 'kind()',
    '[class.locked]': '!movable()',
    '[attr.role]': "kind() === 'wheel' ? 'listbox' : null",
    '[attr.aria-orientation]': "kind() === 'wheel' ? 'horizontal' : null",
    '(keydown.arrowLeft)': 'step(-1, $event)',
    '(keydown.arrowRight)': 'step(1, $event)',
  },
})
export class CarouselComponent {
  readonly active = input(0);
  readonly activeChange = output<number>();
  readonly kind = input<'pages' | 'wheel'>('pages');
  /** While this is false the user cannot move it; the page can. */
  readonly movable = input(true);

  private readonly slides = contentChildren(SlideDirective);
  private readonly track = viewChild.required<ElementRef<HTMLElement>>('track');
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly timers = new Timers();
  private readonly hand = new Hand();
  private isMoving = false;
  /** The slide that shows, also while it is being moved. */
  private readonly shown = signal(0);

  constructor() {
    afterNextRender(() => this.listen());
    let slidesBefore: readonly SlideDirective[] | undefined;
    afterRenderEffect(() => {
      const slides = this.slides();
      const index = this.active();
      // New slides have nothing to move from.
      untracked(() => this.place(index, slides === slidesBefore ? undefined : 'instant'));
      slidesBefore = slides;
    });
    afterRenderEffect(() => this.markShown());
  }

  protected step(by: number, key: Event): void {
    const next = this.slides()[this.shown() + by];
    if (this.kind() !== 'wheel' || !this.movable() || !next) return;
    key.preventDefault();
    next.element.focus({ preventScroll: true });
    this.moveForUser(this.shown() + by);
  }

  /** A tap on a slide chooses it. */
  private pointAt(target: Node): void {
    const index = this.slides().findIndex(({ element }) => element.contains(target));
    if (this.movable() && index >= 0 && index !== this.shown()) this.moveForUser(index);
  }

  private listen(): void {
    const track = this.track().nativeElement;
    const on = (event: string, action: (event: Event) => void) =>
      track.addEventListener(event, action, { passive: true });
    on('touchstart', () => this.hand.touches());
    on('touchend', ({ timeStamp }) => this.letGo(timeStamp));
    on('touchcancel', ({ timeStamp }) => this.letGo(timeStamp));
    on('wheel', ({ timeStamp }) => this.hand.leaves(timeStamp));
    on('scroll', ({ timeStamp }) => this.follow(timeStamp));
    on('click', ({ target }) => this.pointAt(target as Node));
    on('scrollend', () => this.rest());
    pullByMouse(track, {
      mayPull: () => this.movable(),
      start: () => this.hand.touches(),
      end: (left, now) => {
        this.hand.leaves(now);
        this.moveForUser(this.nearestTo(left));
      },
    });

    let width = track.clientWidth;
    const sizes = new ResizeObserver(() => {
      if (track.clientWidth === width) return;
      width = track.clientWidth;
      this.place(this.active(), 'instant');
    });
    sizes.observe(track);
    this.destroyRef.onDestroy(() => sizes.disconnect());
  }

  /** A touch that moved nothing leaves no event behind, yet the page may have asked for another slide meanwhile. */
  private letGo(now: number): void {
    this.hand.leaves(now);
    this.timers.after(LATE_EVENT, () => this.isMoving || this.rest(), 'let go');
  }

  private follow(now: number): void {
    this.isMoving = true;
    this.track().nativeElement.classList.add('moving');
    this.hand.scrolled(now);
    this.shown.set(this.nearestTo(this.track().nativeElement.scrollLeft));
    if (!TELLS_END) this.timers.after(LATE_EVENT, () => this.rest(), 'end');
  }

  private rest(): void {
    if (this.hand.isOn) return;
    this.isMoving = false;
    this.track().nativeElement.classList.remove('moving', 'pulled');
    const index = this.shown();
    if (this.hand.rests() && index !== this.active()) this.activeChange.emit(index);
    afterNextRender(() => this.shown() === this.active() || this.place(this.active()), {
      injector: this.injector,
    });
  }

  private place(index: number, behavior?: ScrollBehavior): void {
    if (this.hand.isOn) return;
    this.hand.isOverruled();
    this.scrollTo(index, behavior);
  }

  private moveForUser(index: number): void {
    this.hand.points();
    if (!this.scrollTo(index)) this.rest();
  }

  /** Returns whether there is any way to go. */
  private scrollTo(index: number, behavior?: ScrollBehavior): boolean {
    const track = this.track().nativeElement;
    const slide = this.slides()[index];
    if (!slide) return false;
    const left = this.leftOf(slide);
    const isThere = Math.abs(left - track.scrollLeft) < 1;
    if (isThere) this.shown.set(index);
    track.scrollTo({ left, behavior });
    return !isThere;
  }

  private nearestTo(left: number): number {
    const ways = this.slides().map((slide) => Math.abs(this.leftOf(slide) - left));
    return Math.max(ways.indexOf(Math.min(...ways)), 0);
  }

  /** How far the track is scrolled when this slide has the place of the chosen one. */
  private leftOf({ element }: SlideDirective): number {
    const room = this.kind() === 'wheel' ? this.track().nativeElement.clientWidth - element.offsetWidth : 0;
    return element.offsetLeft - room / 2;
  }

  private markShown(): void {
    const isWheel = this.kind() === 'wheel';
    for (const [index, { element }] of this.slides().entries()) {
      const isShown = index === this.shown();
      element.classList.toggle('shown', isShown);
      if (isWheel) {
        element.role = 'option';
        element.ariaSelected = String(isShown);
        element.tabIndex = isShown ? 0 : -1;
      } else {
        element.inert = !isShown;
      }
    }
  }
}
