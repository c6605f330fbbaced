import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { StorageService } from '../../services/storage.service';
import { CarouselComponent } from '../../ui/carousel/carousel.component';
import { SlideDirective } from '../../ui/carousel/slide.directive';
import { IllustrationComponent } from '../../ui/illustrations/illustration.component';
import type { IllustrationName } from '../../ui/illustrations/illustrations';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';

/** In the order in which they show, each with the number that its texts have. */
const SLIDES: { slider: number; imgSrc: IllustrationName; hasTip?: false }[] = [
  { slider: 4, imgSrc: 'instruction-img3-1' },
  { slider: 5, imgSrc: 'instruction-img3-2' },
  { slider: 6, imgSrc: 'instruction-img4' },
  { slider: 8, imgSrc: 'instruction-img6' },
  { slider: 1, imgSrc: 'instruction-img1-1' },
  { slider: 2, imgSrc: 'instruction-img1-2' },
  { slider: 11, imgSrc: 'instruction-img9' },
  { slider: 9, imgSrc: 'instruction-img7', hasTip: false },
  { slider: 10, imgSrc: 'instruction-img8', hasTip: false },
  { slider: 13, imgSrc: 'instruction-img11' },
  { slider: 3, imgSrc: 'instruction-img2' },
  { slider: 12, imgSrc: 'instruction-img10' },
  { slider: 7, imgSrc: 'instruction-img5' },
];

/** How the app is used, on slides to swipe through. */
@Component({
  selector: 'page-instruction',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CarouselComponent, IllustrationComponent, PageHeaderComponent, SlideDirective, TranslatePipe],
  template: `
    <app-page-header [heading]="'HOME.INSTRUCTIONS' | translate" />
    <main [class.isEn]="isEn">
      <app-carousel [(active)]="shown">
        @for (slide of instruction; track slide.imgSrc) {
          <section appSlide [class]="'slide-' + ($index + 1)">
            <h2>{{ slide.title1 }}</h2>
            <p class="info">{{ slide.info1 }}</p>
            <div class="tip" [class.card]="slide.title2">
              @if (slide.title2) {
                <h3>{{ slide.title2 }}</h3>
                <p>{{ slide.info2 }}</p>
              }
            </div>
            <app-illustration [name]="slide.imgSrc" />
            <p class="figure">{{ $index + 1 }}/{{ pageTotal }}</p>
          </section>
        }
      </app-carousel>
    </main>
  `,
  styleUrl: './instruction.page.scss',
  host: { class: 'cooling' },
})
export class InstructionPage extends BaseComponent {
  protected readonly isEn = inject(StorageService).get('translate') === 'en_US';
  protected readonly shown = signal(0);
  protected readonly pageTotal = SLIDES.length;
  protected readonly instruction = SLIDES.map(({ slider, imgSrc, hasTip = true }) => {
    const text = (ending: string) => this.text(`INSTRUCTIONS.SLIDER${slider}_${ending}`);
    return {
      title1: text('TITLE1'),
      info1: text('INFO1'),
      title2: hasTip ? text('TITLE2') : '',
      info2: hasTip ? text('INFO2') : '',
      imgSrc,
    };
  });
}
