/*
 * Lists the user's products as summary cards and leads to a product's details or to the scan page.
 * The constructor starts the load; the template then reads `myProductList`. With no rows it tells
 * three cases apart: a failed load offers a retry, a loaded empty list says there is no data, and
 * a load still under way shows nothing.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Reading } from '../../../core/reading';
import type { ProjectInfo } from '../../../core/records/service-information';
import { Products } from '../../../services/after-sales/products';
import { maskedPhone } from '../../../services/after-sales/service-order';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import type { Particular } from '../../../ui/particulars/particulars.component';
import { SummaryCardComponent } from '../order-card/summary-card.component';

/** The products that are kept under the user's phone number, as they stood when the page was opened. */
@Component({
  selector: 'page-my-product-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NotLoadedComponent, NothingComponent, PageHeaderComponent, SummaryCardComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'SERVE.ADD_PRODUCT' | translate" />
    <main class="orders">
      @for (product of myProductList.value(); track $index) {
        <app-summary-card
          [heading]="('SERVE.PROJECT_NUMBER' | translate) + '：' + (product.row_id || '')"
          [lines]="linesOf(product)"
          (open)="toProductInfo(product)"
        />
      } @empty {
        @if (myProductList.hasFailed()) {
          <app-not-loaded [again]="myProductList.load" />
        } @else if (myProductList.value()) {
          <app-nothing [text]="'SERVE.NO_DATA' | translate" />
        }
      }
    </main>
    <div class="footer">
      <button type="button" class="button" (click)="toScan()">{{ 'SERVE.SCAN_QUERY' | translate }}</button>
    </div>
  `,
  styleUrl: '../order-card/summary-list.scss',
})
export class MyProductListPage extends BaseComponent {
  private readonly products = inject(Products);
  protected readonly myProductList = new Reading(() => this.products.list());

  /**
   * Loading here rather than on each entry is what keeps the list unchanged when the user comes
   * back from a product.
   */
  constructor() {
    super();
    void this.myProductList.load();
  }

  /**
   * The labels must differ from each other, because the card tracks its lines by label.
   */
  protected linesOf({
    customer_name,
    telephone,
    user_address_detail,
    gold_card_no,
  }: ProjectInfo): Particular[] {
    // A missing or empty phone skips `maskedPhone` and is passed on as it is. The card number's
    // line is spread in only when there is one, so three or four lines result.
    return [
      { label: 'SERVE.NAME', value: customer_name },
      { label: 'SERVE.CALL', value: telephone && maskedPhone(telephone) },
      { label: 'SERVE.ADDRESS', value: user_address_detail },
      ...(gold_card_no ? [{ label: 'SERVE.CARD', value: gold_card_no }] : []),
    ];
  }

  /**
   * The key `item` must match the input of `MyProductInfoPage`, which uses its `row_id` to load
   * the product afresh.
   */
  protected toProductInfo(item: ProjectInfo): void {
    void this.pages.push('MyProductInfoPage', { item });
  }

  protected toScan(): void {
    void this.pages.push('MyProductScanPage');
  }
}
