/*
 * Lists the user's installations as cards, each leading to its details and, where one is due, to
 * its evaluation. The list is read when the page is made and again when a listed installation is
 * reported as changed. An empty list shows a failure or the lack of data, and neither of them
 * before the first answer.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { sameId } from '../../../core/ids';
import { Reading } from '../../../core/reading';
import type { EngineeringInfo } from '../../../core/records/service-information';
import { Products } from '../../../services/after-sales/products';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import type { Particular } from '../../../ui/particulars/particulars.component';
import { type Badge, SummaryCardComponent } from '../order-card/summary-card.component';

/**
 * Looked up by project_status. Object keys are text, so 1 and '1' find the same badge; a status
 * without an entry gives undefined.
 */
const BADGES: Partial<Record<string, Badge>> = {
  0: { text: 'SERVE.WAIT_WORKER', look: 'accept' },
  1: { text: 'SERVE.ALREADY_WORKER', look: 'dispatch' },
  2: { text: 'SERVE.ALREADY_ACCEPTANCE', look: 'service' },
};

/** The user's installations and how far each is. */
@Component({
  selector: 'page-my-install',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NotLoadedComponent, NothingComponent, PageHeaderComponent, SummaryCardComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'SERVE.MY_INSTALL' | translate" />
    <main class="orders">
      @for (row of myInstallList.value(); track $index) {
        <app-summary-card
          [heading]="row.project_name"
          [badge]="badges[row.project_status]"
          [lines]="linesOf(row)"
          [notice]="row.begin_date"
          (open)="toProductInfo(row)"
        >
          @if (awaitsEvaluation(row)) {
            <button type="button" class="button second" (click)="toEvaluateServe(row)">
              {{ 'SERVE.EVALUATED' | translate }}
            </button>
          }
        </app-summary-card>
      } @empty {
        @if (myInstallList.hasFailed()) {
          <app-not-loaded [again]="myInstallList.load" />
        } @else if (myInstallList.value()) {
          <app-nothing [text]="'SERVE.NO_DATA' | translate" />
        }
      }
    </main>
  `,
  styleUrl: '../order-card/summary-list.scss',
})
export class MyInstallPage extends BaseComponent {
  private readonly products = inject(Products);
  protected readonly myInstallList = new Reading(() => this.products.installations());
  protected readonly badges = BADGES;

  constructor() {
    super();
    void this.myInstallList.load();
    // Subscribed from the constructor on, not on entering, so a change made on a page above this
    // one is heard too.
    this.subscribe('changed', ({ kind, id }) => {
      // Before the first answer there is no value, so isListed is undefined and the event causes
      // no second request. Changes to orders that are not in the list are passed over as well.
      const isListed = this.myInstallList.value()?.some(({ row_id }) => sameId(row_id, id));
      if (kind === 'serviceOrder' && isListed) void this.myInstallList.load();
    });
  }

  protected linesOf(row: EngineeringInfo): Particular[] {
    return [
      { label: 'SERVE.DISTRIBUTOR', value: row.dealer_name },
      { label: 'SERVE.CONTACTS', value: row.customer_name },
      { label: 'SERVE.PHONE', value: row.telephone },
    ];
  }

  protected awaitsEvaluation(row: EngineeringInfo): boolean {
    // Both codes are compared as text, so 2 and '2' count alike. Status 2 with code 0 shows the
    // button; status 1 with code 0 does not, nor does a missing code, which becomes 'undefined'.
    return String(row.project_status) === '2' && String(row.eval_status_code) === '0';
  }

  protected toProductInfo(item: EngineeringInfo): void {
    // The whole row goes along, though the detail page asks only for its row_id and loads the rest
    // itself.
    void this.pages.push('MyInstallDetailPage', { item });
  }

  protected toEvaluateServe({ row_id }: EngineeringInfo): void {
    // The evaluation page gets the row's id as web_id, just as it does from the detail page.
    void this.pages.push('MyInstallEvaluatePage', { web_id: row_id });
  }
}
