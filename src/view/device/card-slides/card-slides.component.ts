import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterRenderEffect,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { SmartScene } from '../../../core/records/home';
import { Timers } from '../../../core/timers';
import {
  type BoxCard,
  type DeviceCard,
  type IuCard,
  type PlcCard,
  cardKey,
} from '../../../services/dashboard/device-card';
import type { Slide } from '../../../services/dashboard/home-store';
import { CarouselComponent } from '../../../ui/carousel/carousel.component';
import { SlideDirective } from '../../../ui/carousel/slide.directive';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { DeviceCardComponent } from '../device-card/device-card.component';

/** As many cards as a tall phone shows, and how many more follow at a time. */
const FIRST_CARDS = 10;
const NEXT_CARDS = 10;

/** All cards of the home side by side with those of each room or kind. */
@Component({
  selector: 'app-card-slides',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CarouselComponent, DeviceCardComponent, NothingComponent, SlideDirective, TranslatePipe],
  templateUrl: './card-slides.component.html',
  styleUrl: './card-slides.component.scss',
  host: { '[style.--depth.px]': 'depth()' },
})
export class CardSlidesComponent {
  readonly slides = input.required<readonly Slide[]>();
  readonly active = input.required<number>();
  readonly activeChange = output<number>();

  /** A finger is on the cards. */
  readonly touched = output<void>();
  /** It left them, wherever that was. */
  readonly released = output<void>();

  readonly opened = output<DeviceCard>();
  readonly switched = output<IuCard | PlcCard>();
  readonly sceneTapped = output<{ scene: SmartScene; monitor: BoxCard }>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly cardKey = cardKey;

  /** A slide gets its cards when it may come into sight next, and keeps them. */
  protected readonly filled = linkedSignal<number, ReadonlySet<Slide['key']>>({
    source: this.active,
    computation: (active, previous) => {
      const near = this.slides().slice(Math.max(active - 1, 0), active + 2);
      return new Set([...(previous?.value ?? []), ...near.map(({ key }) => key)]);
    },
  });

  /** Long slides grow in steps: the first cards show at once, and the page answers while the others follow. */
  protected readonly cardsDrawn = signal(FIRST_CARDS);
  private readonly mostCards = computed(() => Math.max(0, ...this.slides().map(({ cards }) => cards.length)));

  /** How far the page is scrolled into the slide that shows. */
  protected readonly depth = signal(0);

  constructor() {
    const timers = new Timers();
    effect(() => {
      if (this.cardsDrawn() >= this.mostCards()) return;
      timers.after(20, () => this.cardsDrawn.update((drawn) => drawn + NEXT_CARDS), 'draw more');
    });
    afterRenderEffect(() => {
      this.active();
      untracked(() => this.showStart());
    });
    this.listen();
  }

  private listen(): void {
    const listening = new AbortController();
    inject(DestroyRef).onDestroy(() => listening.abort());
    const options = { passive: true, signal: listening.signal };
    let isHeld = false;
    const hold = () => {
      if (!isHeld) this.touched.emit();
      isHeld = true;
    };
    const letGo = () => {
      if (isHeld) this.released.emit();
      isHeld = false;
    };
    for (const start of ['touchstart', 'mousedown']) this.element.addEventListener(start, hold, options);
    for (const end of ['touchend', 'touchcancel', 'mouseup']) document.addEventListener(end, letGo, options);
    // The carousel moves sideways.
    this.element.addEventListener('scroll', () => this.depth.set(this.readDepth()), {
      ...options,
      capture: true,
    });
  }

  /** The slide that came in far down the page now stands at the top. */
  private showStart(): void {
    if (!this.depth()) return;
    this.page.scrollBy(0, -this.readDepth());
    this.depth.set(0);
  }

  private readDepth(): number {
    return Math.max(0, this.page.getBoundingClientRect().top - this.element.getBoundingClientRect().top);
  }

  /** What scrolls up and down. */
  private get page(): Element {
    return this.element.closest('main')!;
  }
}
