/*
 * Shows one reservation with the stages it has reached, and lets the user cancel it. `reading`
 * fetches the record by the two ids handed in; group, stage, notice and customer are computed from
 * it, while the title follows from the service type. A cancellation goes through `showDelConfirm`,
 * which asks first, and then `quitOrder`, which sends it and reports the result.
 */
import { ChangeDetectionStrategy, Component, type OnInit, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { Reading } from '../../../core/reading';
import type { ServiceOrder, ServiceType } from '../../../core/records/service-order';
import { settings } from '../../../core/settings';
import { STATUS_GROUPS, isCancelled, reservationGroupOf } from '../../../services/after-sales/service-order';
import { OrderWrites } from '../../../services/after-sales/order-writes';
import { ServiceOrderClient, outcomeOf } from '../../../services/after-sales/service-order-client';
import { CommonService } from '../../../services/common.service';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { ParticularsComponent } from '../../../ui/particulars/particulars.component';
import { RESERVATION_STATUS, customerOf } from '../order-card/order-words';

const TITLES: Record<ServiceType, string> = {
  1: 'SERVE.MOVE_CULTURE_PARTS',
  2: 'SERVE.STANDARD_CULTURE_PARTS',
  3: 'SERVE.DEPTH_CULTURE_PARTS',
};

/** By the `flag` of a cancellation. Here every other one is taken for a refused signature. */
const CANCEL_TEXTS: Record<string, string> = { 1: 'RESERVE_DETAIL.TOAST_1', 0: 'RESERVE_DETAIL.TOAST_2' };

/** One reservation, how far it is, and the ways to call it off. */
@Component({
  selector: 'page-reserve-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NotLoadedComponent, PageHeaderComponent, ParticularsComponent, TranslatePipe],
  templateUrl: './reserve-detail.page.html',
  styleUrl: './reserve-detail.page.scss',
  host: { class: 'cooling' },
})
export class ReserveDetailPage extends BaseComponent implements OnInit {
  readonly wb_id = input('');
  readonly order_id = input('');
  readonly serviceType = input.required<ServiceType>();
  private readonly client = inject(ServiceOrderClient);
  private readonly commonService = inject(CommonService);
  private readonly orders = inject(OrderWrites);

  protected readonly reading = new Reading<Partial<ServiceOrder>>(() => this.getData());
  /**
   * Stands in as an empty object until there is a record, so that the values computed below can
   * read its fields without a check.
   */
  private readonly reserveInfo = computed(() => this.reading.value() ?? {});
  protected readonly title = computed(() => TITLES[this.serviceType()] ?? '');
  /** A second request would be refused, and seem to take the success of the first one back. */
  protected readonly cancelling = new Busy();
  protected readonly hotline = `tel:${settings.serviceHotline}`;
  /**
   * Keeps the order of `STATUS_GROUPS`, so that `stage` counts in this list as well: with a
   * `stage` of 2, the first three entries are reached.
   */
  protected readonly stages = STATUS_GROUPS.map((group) => RESERVATION_STATUS[group]);
  protected readonly group = computed(() => reservationGroupOf(this.reserveInfo().wb_status_code));
  /** The index of the last stage that is reached; -1 without any. */
  protected readonly stage = computed(() => STATUS_GROUPS.findIndex((group) => group === this.group()));

  /**
   * The cancellation is tested first, because a cancelled reservation can still have a stage: in
   * the spec, code `51` shows the cancel notice with four stages reached.
   */
  protected readonly notice = computed(() => {
    if (isCancelled(this.reserveInfo().wb_status_code)) return 'SERVE.CANCEL_SERVE';
    return this.group() === 'accept' ? 'SERVE.APPOINTMENT_APPLICATION_SUCCESS' : undefined;
  });

  protected readonly customer = computed(() => customerOf(this.reserveInfo()));
  protected readonly wishes = computed(() => {
    const value = this.reserveInfo().other_require;
    // Only an empty text from the server counts as blank. Before the answer the value is
    // `undefined`, which is not marked.
    return [{ label: 'SERVE.OTHER_REQUIRE', value, isBlank: value === '' }];
  });

  ngOnInit(): void {
    void this.reading.load();
  }

  /**
   * Gives no record in three cases: the request is rejected, the page is destroyed during the
   * wait, or the outcome is not `done`. Only the last one shows a toast here.
   */
  private async getData(): Promise<Partial<ServiceOrder> | undefined> {
    const params = { wb_id: this.wb_id(), order_id: this.order_id() };
    const reply = await this.client
      .sendServiceRequest<ServiceOrder>('BESPEAK_SERVICE_INFO', params)
      .catch(() => undefined);
    if (!reply || this.destroyRef.destroyed) return undefined;
    if (outcomeOf(reply) === 'done') return reply;
    this.commonService.showToast(this.text('COMMON.VALIDATION_FAILED'));
    return undefined;
  }

  protected async showDelConfirm(): Promise<void> {
    const buttons = { left: this.text('COMMON.CANCEL'), right: this.text('COMMON.OK') };
    // The question is asked inside `run`, so the page is busy from the press until the user
    // declines or the cancellation has been dealt with. Asked outside, a second press could open a
    // second question.
    await this.cancelling.run(async () => {
      if (await this.showConfirm(this.text('SERVE.SERVE_EDIT'), buttons)) await this.quitOrder();
    });
  }

  private async quitOrder(): Promise<void> {
    const reply = await this.orders.cancel(this.wb_id());
    if (!reply) return;
    // The flag may be a number or a text, so it is looked up as text. Flag 0 gives `TOAST_2`; a
    // flag that is not in the table, or none at all, gives `TOAST_3`.
    this.commonService.showToast(this.text(CANCEL_TEXTS[String(reply.flag)] ?? 'RESERVE_DETAIL.TOAST_3'));
    // After a refusal the page stays open, with the reservation still in view.
    if (outcomeOf(reply) === 'done') await this.closePage();
  }
}
