/*
 * Turns one partial product record into labelled rows for the template: the customer's name, phone
 * and address, and the days on which two warranties begin and end. Both lists are computed from
 * the `product` input, so a new record from the parent renews them. The labels are translation
 * keys, and the component loads nothing itself.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProjectInfo } from '../../../core/records/service-information';
import { formatServiceDate } from '../../../services/after-sales/service-order';
import { type Particular, ParticularsComponent } from '../../../ui/particulars/particulars.component';

/** One product: its customer, its warranties, its gold card and its models. */
@Component({
  selector: 'app-product-facts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ParticularsComponent, TranslatePipe],
  templateUrl: './product-facts.component.html',
  styleUrl: './product-facts.component.scss',
})
export class ProductFactsComponent {
  readonly product = input.required<Partial<ProjectInfo>>();
  readonly showsCard = input.required<boolean>();
  readonly models = input.required<readonly string[]>();
  /** Says at the end of the models that these are not all. */
  readonly hasMore = input(false);
  readonly more = output<void>();

  protected readonly customer = computed((): Particular[] => [
    { label: 'SERVE.NAME', value: this.product().customer_name },
    { label: 'SERVE.PHONE', value: this.product().telephone },
    { label: 'SERVE.ADDRESS', value: this.product().user_address_detail },
  ]);

  /**
   * Pairs each label with its two raw days first, so that one `map` formats them all alike. A
   * record without warranty days still gives both rows, with whatever `formatServiceDate` makes of
   * a missing day.
   */
  protected readonly warranties = computed(() => {
    const product = this.product();
    return [
      { label: 'SERVE.MACHINE_WARRANTY', days: [product.warranty_begin_date, product.warranty_end_date] },
      { label: 'SERVE.MAIN_PARTS', days: [product.part_warranty_begin, product.part_warranty_end] },
    ].map(({ label, days: [begin, end] }) => ({
      label,
      begin: formatServiceDate(begin),
      end: formatServiceDate(end),
    }));
  });
}
