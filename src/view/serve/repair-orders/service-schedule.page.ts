/*
 * Shows one repair in detail: its progress, customer, product and fault. The row handed in as
 * `item` serves to build the query, while the particulars are computed from the server's answer in
 * `reading`. That answer is fetched on init and again when an event names this order. From here
 * the user can go on to evaluate the service.
 */
import { ChangeDetectionStrategy, Component, type OnInit, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Reading } from '../../../core/reading';
import type { ServiceOrder } from '../../../core/records/service-order';
import {
  EVALUATED,
  formatServiceDate,
  groupOf,
  repairQuery,
} from '../../../services/after-sales/service-order';
import { ServiceOrderClient } from '../../../services/after-sales/service-order-client';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { type Particular, ParticularsComponent } from '../../../ui/particulars/particulars.component';
import { SketchComponent } from '../../../ui/sketch/sketch.component';
import { REPAIR_STATUS, customerOf } from '../order-card/order-words';
import '../pictures';

/** One repair as the server has it now, which may be further than its row in the list. */
@Component({
  selector: 'page-service-schedule',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NotLoadedComponent, PageHeaderComponent, ParticularsComponent, SketchComponent, TranslatePipe],
  templateUrl: './service-schedule.page.html',
  styleUrl: './service-schedule.page.scss',
  host: { class: 'cooling' },
})
export class ServiceSchedulePage extends BaseComponent implements OnInit {
  /** The order's row in the list. */
  readonly item = input.required<ServiceOrder>();
  private readonly client = inject(ServiceOrderClient);

  protected readonly reading = new Reading<Partial<ServiceOrder>>(() =>
    this.client.read<ServiceOrder>('WB_SERVICE_INFO', repairQuery(this.item())),
  );
  /**
   * This is the reading's own signal, so each reload renews whatever is computed from `order`.
   */
  protected readonly order = this.reading.value;
  protected readonly group = computed(() => groupOf(this.order()?.wb_status_code));
  protected readonly statusTexts = REPAIR_STATUS;
  /**
   * The group `estimate` holds orders that are already evaluated too, hence the second test. In
   * the spec, code `52` offers the evaluation and code `100` does not.
   */
  protected readonly canEvaluate = computed(
    () => this.group() === 'estimate' && String(this.order()?.wb_status_code) !== EVALUATED,
  );

  protected readonly customer = computed(() => customerOf(this.order() ?? {}));

  protected readonly product = computed((): Particular[] => {
    const order = this.order();
    // A value counts as blank only once there is an order. While the first answer is on its way,
    // nothing is marked as missing.
    const optional = (label: string, value?: string) => ({ label, value, isBlank: !!order && !value });
    return [
      optional('SERVE.MODEL', order?.prod_model_name),
      optional('SERVE.MANUFACTURING_NUMBER', order?.prod_serial_no),
      { label: 'SERVE.BUY_DATE', value: formatServiceDate(order?.buy_date) },
    ];
  });

  protected readonly fault = computed((): Particular[] => {
    const { fault_desc, created_date, repair_date, repair_time_interval } = this.order() ?? {};
    return [
      { label: 'SERVE.FAULT_DESCRIBE', value: fault_desc },
      { label: 'SERVE.SUBMISSION_DATE', value: formatServiceDate(created_date, 'yyyy-MM-dd HH:mm:ss') },
      { label: 'SERVE.DOOR_TIME', value: [repair_date, repair_time_interval].join(' ') },
    ];
  });

  ngOnInit(): void {
    void this.reading.load();
    // The event may carry either number of the order, the row's `order_id` or the answer's
    // `wb_id`, so both are compared, as text. Before the first answer only the row's number can
    // match.
    this.subscribe('changed', ({ kind, id }) => {
      if (kind === 'serviceOrder' && [this.item().order_id, this.order()?.wb_id].includes(String(id)))
        void this.reading.load();
    });
  }

  /**
   * Passes on the list row, not the fresh answer. If the row's `order_id` is empty and the
   * answer's `wb_id` is `7`, the next page gets a copy with `order_id` `7`; the row itself stays
   * unchanged.
   */
  protected toEvaluateServe(): void {
    const row = this.item();
    // A row that was read before the order was accepted has no number yet.
    const item = row.order_id ? row : { ...row, order_id: this.order()?.wb_id ?? '' };
    void this.pages.push('EvaluateServePage', { item });
  }
}
