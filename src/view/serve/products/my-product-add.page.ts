/*
 * Shows a product handed over by the page before and lets the user scan another. The product
 * arrives in `productInfo` and is displayed through `shown`; `toScan` calls the `scan` inherited
 * from `ProductQueryPage`, and `found` writes the product it is given to `shown`. The list button
 * moves on without saving anything.
 */
import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProjectInfo } from '../../../core/records/service-information';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { ProductFactsComponent } from './product-facts.component';
import { ProductQueryPage } from './product-query-page';

/** The product that a scan has found; a further scan replaces it. The server has no way to bind one yet. */
@Component({
  selector: 'page-my-product-add',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, ProductFactsComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'SERVE.ADD_PRODUCTS' | translate" />
    <main><app-product-facts [product]="shown()" [showsCard]="true" [models]="sampleDevices" /></main>
    <div class="footer">
      <button type="button" class="button second" (click)="toScan()">
        {{ 'SERVE.ADD_SCAN' | translate }}
      </button>
      <button type="button" class="button" (click)="toProductList()">{{ 'SERVE.BINGED' | translate }}</button>
    </div>
  `,
  styles: `
    .button:lang(en) {
      padding: 0 var(--space-parts);
      line-height: 18px;
    }
  `,
})
export class MyProductAddPage extends ProductQueryPage {
  /**
   * Empty by default, so the facts can be drawn without a product.
   */
  readonly productInfo = input<Partial<ProjectInfo>>({});
  /**
   * Follows the input yet can be written to: `found` replaces the value here, and a later change
   * of `productInfo` would replace it again.
   */
  protected readonly shown = linkedSignal(() => this.productInfo());
  protected readonly sampleDevices = ['QM202403080'];

  protected toScan(): void {
    this.scan('my-product-add');
  }

  protected found(product: ProjectInfo): void {
    this.shown.set(product);
  }

  protected toProductList(): void {
    void this.pages.push('MyProductListPage');
  }
}
