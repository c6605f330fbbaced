/*
 * Lists the repairs of the signed-in user under tabs by status. One `Reading` fetches the whole
 * list, and the counts and visible cards are computed from it and from the selected index, so
 * changing the tab sends no request. The list is read on creation and again when a `changed` event
 * tells of a service order.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Reading } from '../../../core/reading';
import type { Rows, ServiceOrder } from '../../../core/records/service-order';
import { formatServiceDate, rowsOf } from '../../../services/after-sales/service-order';
import { BRAND_ID, ServiceOrderClient } from '../../../services/after-sales/service-order-client';
import { Session } from '../../../services/session/session';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { SegmentsComponent } from '../../../ui/segments/segments.component';
import { OrderCardComponent } from '../order-card/order-card.component';
import { REPAIR_STATUS } from '../order-card/order-words';
import { REPAIR_TABS, cardsOn, countOn } from './repair-tabs';

/** The user's repairs by how far they are. */
@Component({
  selector: 'page-maintenance',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    NotLoadedComponent,
    NothingComponent,
    OrderCardComponent,
    PageHeaderComponent,
    SegmentsComponent,
    TranslatePipe,
  ],
  templateUrl: './maintenance.page.html',
  styleUrl: './maintenance.page.scss',
})
export class MaintenancePage extends BaseComponent {
  private readonly client = inject(ServiceOrderClient);
  private readonly session = inject(Session);

  /**
   * A user without a phone number is asked for with an empty one. A missing reply is passed on as
   * it is and not turned into an empty list, so that the two can be told apart.
   */
  protected readonly orders = new Reading(async () => {
    const params = { phoneNumber: this.session.user?.phoneNo ?? '', brand_id: BRAND_ID };
    const reply = await this.client.read<Rows<ServiceOrder>>('WB_SERVICE_LIST', params);
    return reply && rowsOf(reply);
  });

  /**
   * Keeps the order of `REPAIR_TABS`, because `index` has to mean the same entry in both.
   */
  protected readonly tabs = REPAIR_TABS.map((tab) =>
    this.text(tab === 'all' ? 'SERVE.ALL' : REPAIR_STATUS[tab]),
  );
  protected readonly index = signal(0);
  protected readonly tab = computed(() => REPAIR_TABS[this.index()]);
  /**
   * An order with a group counts twice, under `all` and under its own tab. Of three orders, one of
   * them without a group, `all` shows 2. Until there is a list, each count is 0.
   */
  protected readonly counts = computed(() =>
    REPAIR_TABS.map((tab) => countOn(tab, this.orders.value() ?? [])),
  );
  protected readonly cards = computed(() => cardsOn(this.tab(), this.orders.value() ?? []));

  constructor() {
    super();
    void this.orders.load();
    // The id of the event is not looked at: one changed service order reloads the whole list.
    this.subscribe('changed', ({ kind }) => {
      if (kind === 'serviceOrder') void this.orders.load();
    });
  }

  protected visitOf({ repair_date, repair_time_interval }: ServiceOrder): string {
    return `${this.text('SERVE.DOOR')}：${formatServiceDate(repair_date)} ${repair_time_interval ?? ''}`;
  }

  protected toInfo(item: ServiceOrder): void {
    void this.pages.push('ServiceSchedulePage', { item });
  }

  protected toChangeAbout(item: ServiceOrder): void {
    void this.pages.push('ChangeAboutPage', { item });
  }

  protected toEvaluateServe(item: ServiceOrder): void {
    void this.pages.push('EvaluateServePage', { item });
  }
}
