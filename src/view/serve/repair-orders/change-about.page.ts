/*
 * Lets the user pick another date and time of day for the visit of a repair, and sends the choice
 * to the server. The choice lives in a `VisitPicker`. The request needs a region as well, so the
 * region list is fetched first and the order's address is looked up in it. The outcome of the
 * reply then decides both the message and whether the page closes.
 */
import { ChangeDetectionStrategy, Component, type OnInit, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Toasts } from '../../../core/overlays/toasts';
import type { RegionEntry, Rows, ServiceOrder } from '../../../core/records/service-order';
import { settings } from '../../../core/settings';
import { repairUpdateRequest } from '../../../services/after-sales/order-forms';
import { OrderWrites } from '../../../services/after-sales/order-writes';
import { districtIn, regionQuery } from '../../../services/after-sales/regions';
import { repairQuery } from '../../../services/after-sales/service-order';
import {
  ServiceOrderClient,
  outcomeOf,
  outcomeText,
} from '../../../services/after-sales/service-order-client';
import { sentDate } from '../../../services/after-sales/visit';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { Logger } from '../../../platform/logger';
import { VisitPicker } from '../form/visit-picker';
import { VisitRowComponent } from '../form/visit-row.component';

const FRAMES = ['COMMON.MORNING', 'COMMON.AFTERNOON', 'COMMON.ALL_DAY'];

/** Moves the visit of a repair that is in service. */
@Component({
  selector: 'page-change-about',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent, TranslatePipe, VisitRowComponent],
  templateUrl: './change-about.page.html',
  styleUrl: '../form/form.scss',
  styles: `
    a {
      color: inherit;
      text-decoration: none;

      &:active {
        background: var(--surface-pressed);
      }
    }
  `,
})
export class ChangeAboutPage extends BaseComponent implements OnInit {
  /** The order's row in the list. */
  readonly item = input.required<ServiceOrder>();
  private readonly client = inject(ServiceOrderClient);
  private readonly orders = inject(OrderWrites);
  private readonly toasts = inject(Toasts);
  private readonly logger = inject(Logger);

  protected readonly hotline = `tel:${settings.serviceHotline}`;
  /**
   * The frames are translated once, when the page is created, so the picker holds finished texts
   * and not keys.
   */
  protected readonly visit = new VisitPicker(FRAMES.map((key) => this.text(key)));

  ngOnInit(): void {
    // Nothing on this page depends on the answer.
    void this.client.read('WB_SERVICE_INFO', repairQuery(this.item()));
  }

  protected async setRepairUpdate(): Promise<void> {
    const order = this.item();
    const visit = this.visit.chosen();
    if (!visit) return this.toasts.showBox(this.text('COMMON.CHOICE_DATE'));
    // `visit` was read before this line, so the request below is built from the date as picked,
    // while the picker holds the `sentDate` form from here on.
    this.visit.chosen.set({ ...visit, date: sentDate(visit.date) });

    // An order tells its region only by its address.
    const regions = await this.client.submit<Rows<RegionEntry>>('REGION_QUERY', regionQuery());
    // The reply may be missing or carry no array in `data`. Both end the move here, before
    // anything about the order is written.
    if (!Array.isArray(regions?.data)) return this.logger.warn('A visit was not moved: no region list');
    const region = districtIn(regions.data, order.address ?? '');

    const reply = await this.orders.moveVisit(order, repairUpdateRequest(order, visit, region));
    if (!reply) return;
    void this.toasts.showBox(
      this.text(outcomeText(reply, 'COMMON.CHANGE_SUCCESSFUL', 'COMMON.CHANGE_FAULT')),
    );
    // Any other outcome keeps the page open, so that the user can choose again.
    if (outcomeOf(reply) === 'done') await this.closePage();
  }
}
