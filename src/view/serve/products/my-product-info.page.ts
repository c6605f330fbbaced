/*
 * Loads one product by the row id of its list entry and shows its facts with a growing list of
 * models. `reading` holds the answer; `productInfo` and `modelList` derive from it, and
 * `showModelList` cuts the list to the count in `shownModels`. Scrolling or the `more` event calls
 * `loadMore`, which raises only that count, so no further request is made.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Reading } from '../../../core/reading';
import type { ProjectInfo } from '../../../core/records/service-information';
import { Products } from '../../../services/after-sales/products';
import { LiveListComponent } from '../../../ui/lists/live-list.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { ProductFactsComponent } from './product-facts.component';

const FIRST_MODELS = 4;
const MORE_MODELS = 5;

/** One product in full. Its models come a few at a time as the user scrolls. */
@Component({
  selector: 'page-my-product-info',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LiveListComponent, NotLoadedComponent, PageHeaderComponent, ProductFactsComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'SERVE.PRODUCT_DETAIL' | translate" />
    <main>
      <app-live-list
        threshold="100px"
        [more]="hasMore() ? loadMore : undefined"
        [moreText]="'FAMILY_DETAIL.LOADING' | translate"
      >
        @if (reading.hasFailed()) {
          <app-not-loaded [again]="getData" />
        } @else {
          <app-product-facts
            [product]="productInfo()"
            [showsCard]="!!productInfo().gold_card_no"
            [models]="showModelList()"
            [hasMore]="hasMore()"
            (more)="loadMore()"
          />
        }
      </app-live-list>
    </main>
    <div class="footer">
      <button type="button" class="button">{{ 'SERVE.ONLINE_CONSULTATION' | translate }}</button>
    </div>
  `,
})
export class MyProductInfoPage extends BaseComponent {
  /** The product's row in the list. */
  readonly item = input.required<Pick<ProjectInfo, 'row_id'>>();
  private readonly products = inject(Products);

  /**
   * `item` is read when the load runs, not when the field is built; a required input has no value
   * yet at construction, and reading it then would throw.
   */
  protected readonly reading = new Reading(() => this.products.byNumber(this.item().row_id));
  protected readonly productInfo = computed((): Partial<ProjectInfo> => this.reading.value() ?? {});
  /**
   * No product gives no models. A product without `model_desc` gives one empty entry, since
   * splitting '' yields [''].
   */
  private readonly modelList = computed(() => {
    const product = this.reading.value();
    return product ? (product.model_desc ?? '').split(',') : [];
  });
  private readonly shownModels = signal(FIRST_MODELS);
  protected readonly showModelList = computed(() => this.modelList().slice(0, this.shownModels()));
  /**
   * With 12 models the count goes 4, 9, 14: true at 4 and 9, false at 14, where `slice` simply
   * stops at the twelfth.
   */
  protected readonly hasMore = computed(() => this.shownModels() < this.modelList().length);
  protected readonly loadMore = async () => this.shownModels.update((count) => count + MORE_MODELS);

  /**
   * Ionic calls this on each entry, also on the way back from a page above, so the product is then
   * loaded again.
   */
  ionViewWillEnter(): void {
    void this.getData();
  }

  /**
   * The count is reset after the load, so a list that had grown starts again at four models.
   */
  protected readonly getData = async (): Promise<void> => {
    await this.reading.load();
    this.shownModels.set(FIRST_MODELS);
  };
}
