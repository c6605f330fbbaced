/*
 * Lays out one lesson of the guide from translation keys and the names of illustrations. Two or
 * more pictures go into a carousel with dots, while a single one is drawn directly.
 */
import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CarouselComponent } from '../../../ui/carousel/carousel.component';
import { SlideDirective } from '../../../ui/carousel/slide.directive';
import { IllustrationComponent } from '../../../ui/illustrations/illustration.component';
import type { IllustrationName } from '../../../ui/illustrations/illustrations';

/** Pictures to swipe through, above a heading and a text that stay. The texts are given by their keys. */
@Component({
  selector: 'app-lesson',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CarouselComponent, IllustrationComponent, SlideDirective, TranslatePipe],
  template: `
    <div class="pictures">
      @if (pictures().length > 1) {
        <app-carousel [hasDots]="true" [(active)]="shown">
          @for (picture of pictures(); track picture) {
            <div appSlide><app-illustration [name]="picture" /></div>
          }
        </app-carousel>
      } @else {
        <app-illustration [name]="pictures()[0]" />
      }
    </div>
    <h2>{{ heading() | translate }}</h2>
    @for (paragraph of paragraphs(); track paragraph) {
      <p>{{ paragraph | translate }}</p>
    }
  `,
  styleUrl: './lesson.component.scss',
})
export class LessonComponent {
  readonly heading = input.required<string>();
  readonly paragraphs = input.required<string[]>();
  /**
   * Needs at least one name, since the branch without a carousel draws the first. The names must
   * differ, because the slides are tracked by them.
   */
  readonly pictures = input.required<IllustrationName[]>();

  /**
   * Index of the slide in view, bound both ways to the carousel; it begins with the first picture.
   */
  protected readonly shown = signal(0);
}
