import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BaseComponent } from '../../core/base-component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { CarouselPartsComponent } from './carousel-parts.component';
import { OverlayPartsComponent } from './overlay-parts.component';
import { FormPartsComponent } from './form-parts.component';

/** Every shared part in its states, for those who build pages. The release build leaves this page out. */
@Component({
  selector: 'page-parts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CarouselPartsComponent, FormPartsComponent, OverlayPartsComponent, PageHeaderComponent],
  template: `
    <app-page-header heading="Parts" [hasBack]="pages.depth() > 1" />
    <main>
      <app-overlay-parts />
      <app-form-parts />
      <app-carousel-parts />
    </main>
  `,
})
export class PartsPage extends BaseComponent {}
