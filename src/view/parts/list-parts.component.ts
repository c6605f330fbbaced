/*
 * Tries a page header, a list that can be refreshed and extended, and a carousel whose buttons
 * open a page as an overlay. The list has a single number as its state: `rows` counts from 1 up to
 * `count`, and `refresh` and `more` change that number after a short wait.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { PageOverlays } from '../../core/overlays/page-overlays';
import { CarouselComponent } from '../../ui/carousel/carousel.component';
import { SlideDirective } from '../../ui/carousel/slide.directive';
import { LiveListComponent } from '../../ui/lists/live-list.component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';

/**
 * Stands for the time that a request would take, here 800 ms. It never fails.
 */
const aMoment = () => new Promise((resolve) => setTimeout(resolve, 800));

@Component({
  selector: 'app-list-parts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CarouselComponent, LiveListComponent, PageHeaderComponent, SlideDirective],
  template: `
    <app-page-header heading="A word at the left" backText="取消" [asksFirst]="true" />
    <section class="group">
      <h2>Pull for three rows, scroll for more</h2>
      <app-live-list
        class="card"
        [refresh]="refresh"
        [more]="count() < 15 ? more : undefined"
        moreText="正在努力加载中...."
      >
        @for (row of rows(); track row) {
          <p class="row">Row {{ row }}</p>
        }
      </app-live-list>
    </section>
    <section class="group">
      <app-carousel [hasDots]="true" [(active)]="slide">
        @for (look of looks; track look) {
          <div appSlide>
            <button
              type="button"
              class="button second"
              (click)="overlays.show('ForgetPasswordPage', {}, look)"
            >
              A page as a {{ look }}
            </button>
          </div>
        }
      </app-carousel>
    </section>
  `,
  styles: 'app-live-list { height: 240px; overflow: hidden; }',
})
export class ListPartsComponent {
  protected readonly overlays = inject(PageOverlays);
  /**
   * `as const` keeps the types 'sheet' and 'dialog'; without it `look` would be any string when it
   * reaches `overlays.show`.
   */
  protected readonly looks = ['sheet', 'dialog'] as const;
  protected readonly slide = signal(0);
  protected readonly count = signal(3);
  /**
   * The numbers are unique, as `track row` needs, and a row keeps its number when more are added.
   */
  protected readonly rows = computed(() => Array.from({ length: this.count() }, (_, index) => index + 1));
  /**
   * Starts over at three rows however many there were, so `more` is on offer again after the end
   * had been reached. As an arrow function it keeps `this` when the list calls it.
   */
  protected readonly refresh = () => aMoment().then(() => this.count.set(3));
  /**
   * Goes from 3 over 6, 9 and 12 to 15. There `count() < 15` is false and the template passes
   * undefined in its place, so the list gets nothing more to call.
   */
  protected readonly more = () => aMoment().then(() => this.count.update((count) => count + 3));
}
