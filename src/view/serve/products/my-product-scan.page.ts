/*
 * Shows two sketches of where to look for the number and starts a scan from the footer button.
 * `toAdd` calls the inherited `scan` with this page's name; a product passed to `found` is carried
 * on to `MyProductAddPage`. That page extends the same base but displays a found product itself,
 * whereas this one opens another page.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProjectInfo } from '../../../core/records/service-information';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { addPictures } from '../../../core/picture/pictures';
import { SketchComponent } from '../../../ui/sketch/sketch.component';
import { ProductQueryPage } from './product-query-page';
import bill from '../drawings/bill.svg' with { loader: 'text' };
import nameplate from '../drawings/nameplate.svg' with { loader: 'text' };

// These names are the ones that `places` gives to `app-sketch`, so the two must be changed
// together.
addPictures({ 'warranty-bill': bill, 'unit-nameplate': nameplate });

/** Shows where a product's serial number is printed, and scans it. */
@Component({
  selector: 'page-my-product-scan',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, SketchComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'SERVE.QUERY_PRODUCTS' | translate" />
    <main>
      <section class="group">
        <h2>{{ 'SERVE.FIND_NUMBER' | translate }}</h2>
        @for (place of places; track place.text) {
          <figure class="card">
            <figcaption>{{ place.text | translate }}</figcaption>
            <app-sketch [name]="place.picture" />
          </figure>
        }
      </section>
    </main>
    <div class="footer">
      <button type="button" class="button" (click)="toAdd()">{{ 'SERVE.SCAN_QUERY' | translate }}</button>
    </div>
  `,
  styles: `
    main {
      padding-top: var(--space-lines);
    }
    figure {
      margin: 0 0 var(--space-lines);
      padding: var(--space-edge);
      font: var(--type-row);
      font-weight: var(--weight-strong);
    }
    app-sketch {
      margin-top: var(--space-lines);
      aspect-ratio: 326 / 132;
    }
  `,
})
export class MyProductScanPage extends ProductQueryPage {
  /**
   * Shown in this order, each `text` being both the caption's key and the loop's tracking key.
   */
  protected readonly places = [
    { text: 'SERVE.WARRANTY_BILL', picture: 'warranty-bill' },
    { text: 'SERVE.ROBOT_CARD', picture: 'unit-nameplate' },
  ];

  protected toAdd(): void {
    this.scan('my-product-scan');
  }

  /**
   * The property name `productInfo` is the input that the next page reads; under another name that
   * page would keep its empty default.
   */
  protected found(productInfo: ProjectInfo): void {
    void this.pages.pushFor(this.element, 'MyProductAddPage', { productInfo });
  }
}
