import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { addPictures } from '../../core/picture/pictures';
import { SketchComponent } from '../sketch/sketch.component';
import { ILLUSTRATIONS, type IllustrationName } from './illustrations';

// Names such as "home" and "voice" must not replace the pictures of other pages.
for (const [name, drawing] of Object.entries(ILLUSTRATIONS)) addPictures({ [`guide-${name}`]: drawing });

/** A picture of the guides, as large as fits into its place. */
@Component({
  selector: 'app-illustration',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [SketchComponent],
  template: `<app-sketch [name]="'guide-' + name()" />`,
  styles: `
    :host {
      display: grid;
      grid-template: minmax(0, 1fr) / 100%;
    }
  `,
})
export class IllustrationComponent {
  readonly name = input.required<IllustrationName>();
}
