import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  afterNextRender,
  afterRenderEffect,
  computed,
  contentChildren,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { prefersStillness } from '../../core/motion';
import { clamp } from '../../core/numbers';
import { Timers } from '../../core/timers';
import { onTouchEnd } from '../touch-end';
import { Hand, LATE_EVENT } from './hand';
import { pullByMouse } from './mouse-pull';
import { SlideDirective } from './slide.directive';
import { Track } from './track';

/** Older web views do not tell when a scroller comes to rest. */
const TELLS_END = 'onscrollend' in document;

const KINDS = {
  pages: { direction: 'across', isChoice: false, keys: ['ArrowLeft', 'ArrowRight'] },
  wheel: { direction: 'across', isChoice: true, keys: ['ArrowLeft', 'ArrowRight'] },
  drum: { direction: 'down', isChoice: true, keys: ['ArrowUp', 'ArrowDown'] },
} as const;

/**
 * Slides in a row that a finger moves. As `pages` each is as wide as the carousel. On a `wheel`, and on a `drum` that
 * turns upright, the chosen one stands in the middle and a tap chooses another. `--slide-width` and `--slide-height`
 * change their size.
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
  template: `
    <div #track class="track" [attr.tabindex]="nature().isChoice ? null : movable() ? 0 : -1">
      <ng-content />
    </div>
    @if (hasDots() && slides().length > 1) {
      <div class="dots" role="img" [attr.aria-label]="shown() + 1 + ' / ' + slides().length">
        @for (slide of slides(); track slide) {
          <i [class.shown]="$index === shown()"></i>
        }
      </div>
    }
  `,
  styleUrl: './carousel.component.scss',
  host: {
    '[class]': 'kind()',
    '[class.dotted]': 'hasDots()',
    '[class.locked]': '!movable()',
    '[attr.role]': "nature().isChoice ? 'listbox' : null",
    '(keydown)': 'step($event)',
  },
})
export class CarouselComponent {
  readonly active = input(0);
  readonly activeChange = output<number>();
  readonly kind = input<keyof typeof KINDS>('pages');
  /** While this is false the user cannot move it; the page can. */
  readonly movable = input(true);
  /** A dot under it for each page, where there are several. */
  readonly hasDots = input(false);
  /** How many milliseconds the way to another of its `pages` takes. Unset, the browser decides. */
  readonly moveTime = input<number>();

  protected readonly nature = computed(() => KINDS[this.kind()]);
  protected readonly slides = contentChildren(SlideDirective);
  private readonly elements = computed(() => this.slides().map(({ element }) => element));
  private readonly trackElement = viewChild.required<ElementRef<HTMLElement>>('track');
  private readonly track = computed(
    () => new Track(this.trackElement().nativeElement, this.nature().direction, this.nature().isChoice),
  );
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly timers = new Timers();
  private readonly hand = new Hand();
  private isMoving = false;
  /** The slide that a tap or a key asked for, until it is there. */
  private goal?: number;
  /** Where a mouse took hold; a quick second pull begins where the first one leads. */
  private pulledFrom = 0;
  /** The slide that shows, also while it is being moved; -1 while none is chosen. */
  protected readonly shown = signal(0);

  constructor() {
    afterNextRender(() => this.listen());
    let before: readonly HTMLElement[] | undefined;
    // All carousels of a page measure before any of them changes what was measured.
    afterRenderEffect({
      earlyRead: () => {
        const elements = this.elements();
        const index = this.active();
        // New slides have nothing to move from.
        untracked(() => this.place(index, elements === before ? undefined : 'instant'));
        before = elements;
      },
      write: () => this.markShown(),
    });
  }

  /** Ends a move at once, and reports what the user moved it to. */
  settle(): void {
    const index = this.goal ?? (this.isMoving ? this.shown() : undefined);
    if (index === undefined) return;
    this.hand.leaves(-Infinity);
    this.moveTo(index, 'instant');
    this.shown.set(index);
    this.rest();
  }

  protected step(event: KeyboardEvent): void {
    // What stands on a page keeps its own keys.
    if (!this.nature().isChoice && event.target !== this.track().element) return;
    const [back, forth] = this.nature().keys;
    const by = event.key === forth ? 1 : event.key === back ? -1 : 0;
    const next = this.elements()[this.shown() + by];
    if (!by || !next || !this.movable()) return;
    event.preventDefault();
    next.focus({ preventScroll: true });
    this.moveForUser(this.shown() + by);
  }

  private listen(): void {
    const { element } = this.track();
    const on = (name: string, action: (event: Event) => void) =>
      element.addEventListener(name, action, { passive: true });
    const letGo = ({ timeStamp }: Event) => this.letGo(timeStamp);
    on('touchstart', (touch) => {
      this.hand.touches();
      this.track().stopGliding();
      this.goal = undefined;
      onTouchEnd(touch, letGo);
    });
    on('wheel', ({ timeStamp }) => {
      this.hand.leaves(timeStamp);
      this.goal = undefined;
    });
    on('click', ({ target }) => this.pointAt(target as Node));
    on('scroll', ({ timeStamp }) => this.follow(timeStamp));
    on('scrollend', () => this.rest());
    pullByMouse(this.track(), {
      mayStart: () => this.movable(),
      started: () => {
        this.pulledFrom = this.goal ?? this.shown();
        this.hand.touches();
      },
      ended: (position, now) => {
        this.hand.leaves(now);
        this.moveForUser(this.within(this.track().nearest(this.elements(), position)));
      },
    });
    this.keepPlace(element);
  }

  /** It may be drawn while it has no size yet, such as on a tab that does not show. */
  private keepPlace(element: HTMLElement): void {
    let room = this.track().room;
    const sizes = new ResizeObserver(() => {
      if (this.track().room === room) return;
      room = this.track().room;
      this.place(this.active(), 'instant');
    });
    sizes.observe(element);
    this.destroyRef.onDestroy(() => sizes.disconnect());
  }

  /** A tap on a slide chooses it. */
  private pointAt(target: Node): void {
    const index = this.elements().findIndex((element) => element.contains(target));
    // A screen reader brings a slide into sight before its user taps it.
    const isChosen = index === this.shown() && index === this.active();
    if (this.movable() && index >= 0 && !isChosen) this.moveForUser(index);
  }

  /** A touch that moved nothing leaves no event behind, yet the page may have asked for another slide meanwhile. */
  private letGo(now: number): void {
    this.hand.leaves(now);
    this.timers.after(LATE_EVENT, () => this.isMoving || this.rest(), 'let go');
  }

  private follow(now: number): void {
    this.isMoving = true;
    this.track().element.classList.add('moving');
    this.hand.scrolled(now);
    this.shown.set(this.track().nearest(this.elements(), this.track().position));
    if (!TELLS_END) this.timers.after(LATE_EVENT, () => this.rest(), 'end');
  }

  private rest(): void {
    // The end of a move may arrive after the page has gone.
    if (this.destroyRef.destroyed || this.hand.isOn || this.track().isGliding) return;
    // And that of an earlier move, once the next one was asked for.
    if (this.goal !== undefined && this.goal !== this.shown()) return;
    this.isMoving = false;
    this.goal = undefined;
    this.track().element.classList.remove('moving', 'pulled');
    const index = this.shown();
    if (this.hand.rests() && index !== this.active()) this.activeChange.emit(index);
    const keepWhatIsSaid = () => this.shown() === this.active() || this.place(this.active());
    afterNextRender(keepWhatIsSaid, { injector: this.injector });
  }

  private place(index: number, behavior?: ScrollBehavior): void {
    if (this.hand.isOn) return;
    this.hand.isOverruled();
    this.goal = undefined;
    this.moveTo(index, behavior);
  }

  private moveForUser(index: number): void {
    this.hand.points();
    this.goal = index;
    if (!this.moveTo(index)) this.rest();
  }

  /** Returns whether there is any way to go. */
  private moveTo(index: number, behavior?: ScrollBehavior): boolean {
    const slide = this.elements()[index];
    const position = slide ? this.track().positionOf(slide) : 0;
    const isThere = Math.abs(position - this.track().position) < 1;
    if (isThere) this.shown.set(slide ? index : -1);
    const time = this.moveTime();
    if (!time || isThere || behavior || prefersStillness()) this.track().moveTo(position, behavior);
    else this.track().glideTo(position, time, () => this.rest());
    return !isThere;
  }

  /** However fast it was pulled, a page does not fly past its neighbour. */
  private within(index: number): number {
    if (this.kind() !== 'pages') return index;
    return clamp(index, this.pulledFrom - 1, this.pulledFrom + 1);
  }

  private markShown(): void {
    const { isChoice } = this.nature();
    const shown = this.shown();
    for (const [index, element] of this.elements().entries()) {
      element.classList.toggle('shown', index === shown);
      if (isChoice) {
        element.role = 'option';
        element.ariaSelected = String(index === shown);
        element.tabIndex = index === Math.max(shown, 0) ? 0 : -1;
      } else {
        element.inert = index !== shown;
      }
    }
  }
}
