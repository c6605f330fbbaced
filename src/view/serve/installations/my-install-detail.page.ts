/*
 * Loads one installation by the row id it was opened with and shows its particulars in two groups.
 * The heading and the groups are computed from the reading, so they fill in once the answer is
 * there. A failure puts an offer to load again in place of the groups, while the button to the
 * evaluation stays.
 */
import { ChangeDetectionStrategy, Component, type OnInit, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Reading } from '../../../core/reading';
import type { EngineeringInfo } from '../../../core/records/service-information';
import { Products } from '../../../services/after-sales/products';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { type Particular, ParticularsComponent } from '../../../ui/particulars/particulars.component';

/** One installation in full. It offers the evaluation however far the work is. */
@Component({
  selector: 'page-my-install-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NotLoadedComponent, PageHeaderComponent, ParticularsComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="productInfo().project_name ?? ''" />
    <main>
      @if (reading.hasFailed()) {
        <app-not-loaded [again]="reading.load" />
      } @else {
        @for (entries of groups(); track $index) {
          <section class="group"><app-particulars [entries]="entries" /></section>
        }
      }
    </main>
    <div class="footer">
      <button type="button" class="button" (click)="toInstallEvaluate()">
        {{ 'SERVE.SERVE_EVALUATED' | translate }}
      </button>
    </div>
  `,
  styles: `
    main {
      padding-top: var(--space-mark);
    }
  `,
})
export class MyInstallDetailPage extends BaseComponent implements OnInit {
  /** The installation's row in the list. */
  readonly item = input.required<Pick<EngineeringInfo, 'row_id'>>();
  private readonly products = inject(Products);

  /**
   * The item is read inside the callback, not while the fields are set up, when a required input
   * has no value yet and reading it throws.
   */
  protected readonly reading = new Reading(() => this.products.installation(this.item().row_id));
  /**
   * An empty object stands in until there is a value, so the heading and the groups need no check
   * of their own.
   */
  protected readonly productInfo = computed(() => this.reading.value() ?? {});
  /**
   * The labels are translation keys. Until the answer is there, both groups exist with undefined
   * values.
   */
  protected readonly groups = computed((): Particular[][] => {
    const { row_id, dealer_name, customer_name, telephone, user_address_detail } = this.productInfo();
    return [
      [
        { label: 'SERVE.INSTALL_NUMBER', value: row_id },
        { label: 'SERVE.DISTRIBUTOR', value: dealer_name },
      ],
      [
        { label: 'SERVE.CONTACTS', value: customer_name },
        { label: 'SERVE.PHONE', value: telephone },
        { label: 'SERVE.ADDRESS', value: user_address_detail },
      ],
    ];
  });

  /**
   * The inputs are set by now; in the constructor the row id could not be read yet.
   */
  ngOnInit(): void {
    void this.reading.load();
  }

  protected toInstallEvaluate(): void {
    // The loaded id comes first. The one from the list takes over while loading or after a
    // failure, when the button can be tapped as well.
    void this.pages.push('MyInstallEvaluatePage', {
      web_id: this.productInfo().row_id ?? this.item().row_id,
    });
  }
}
