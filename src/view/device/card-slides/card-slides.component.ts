import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  type Signal,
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
import { Timers } from '../../../core/timers';
import type { Slide } from '../../../services/dashboard/home-store';
import type { DeviceCard } from '../../../services/home/device-card';
import { CarouselComponent } from '../../../ui/carousel/carousel.component';
import { SlideDirective } from '../../../ui/carousel/slide.directive';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { onTouchEnd } from '../../../ui/touch-end';
import { CardGroupComponent } from './card-group.component';
import { inGroups } from './groups';

type Group = readonly Signal<DeviceCard>[];

/** All cards of the home side by side with those of each room or kind. */
@Component({
  selector: 'app-card-slides',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardGroupComponent, CarouselComponent, NothingComponent, SlideDirective, TranslatePipe],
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

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The cards of every slide, in groups. */
  protected readonly groups = linkedSignal<readonly Slide[], Map<Slide['key'], Group[]>>({
    source: this.slides,
    computation: (slides, before) =>
      new Map(slides.map(({ key, cards }) => [key, inGroups(cards, before?.value.get(key))])),
  });

  /** The slides that have their cards: they get them when they may come into sight next, and keep them. */
  protected readonly filled = linkedSignal<number, ReadonlySet<Slide['key']>>({
    source: this.active,
    computation: (active, before) => {
      const keys = this.slides().map(({ key }) => key);
      return new Set(keys.filter((key, index) => Math.abs(index - active) <= 1 || before?.value.has(key)));
    },
  });

  /** The first group shows at once, and the page answers while the others follow. */
  protected readonly groupsDrawn = signal(1);
  private readonly mostGroups = computed(() =>
    Math.max(...[...this.groups().values()].map(({ length }) => length)),
  );

  /** How far the page is scrolled into the slide that shows. */
  protected readonly depth = signal(0);

  constructor() {
    const timers = new Timers();
    effect(() => {
      if (this.groupsDrawn() >= this.mostGroups()) return;
      timers.after(20, () => this.groupsDrawn.update((drawn) => drawn + 1), 'draw more');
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
    const letGo = () => {
      if (isHeld) this.released.emit();
      isHeld = false;
    };
    const hold = (event: Event) => {
      if (!isHeld) this.touched.emit();
      isHeld = true;
      if (event.type === 'touchstart') onTouchEnd(event, letGo);
    };
    for (const start of ['touchstart', 'mousedown']) this.element.addEventListener(start, hold, options);
    document.addEventListener('mouseup', letGo, options);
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
