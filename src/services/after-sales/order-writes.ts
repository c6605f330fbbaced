import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import type { EngineeringInfo } from '../../core/records/service-information';
import type { Rows, ServiceEvaluation, ServiceOrder, ServiceReply } from '../../core/records/service-order';
import { SureWrites } from '../requests/sure-writes';
import { Session } from '../session/session';
import { Products } from './products';
import { EVALUATED, formatServiceDate, groupOf, isCancelled, repairQuery, rowsOf } from './service-order';
import { BRAND_ID, ServiceOrderClient, type ServiceParams, outcomeOf } from './service-order-client';

/** A repair, a reservation or an installation. */
type Order = Partial<ServiceOrder & EngineeringInfo>;

/** Where the orders that a form makes are listed, and told one by one. */
const FORMS = {
  REPAIR_DATA: { list: 'WB_SERVICE_LIST', info: 'WB_SERVICE_INFO' },
  BESPEAK_SERVICE_DATA: { list: 'BESPEAK_SERVICE_LIST', info: 'BESPEAK_SERVICE_INFO' },
} as const;
export type OrderForm = keyof typeof FORMS;

const sameText = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '');

/** Whether a row of the list may be the order that was asked for. Its address begins with the region. */
const looksLike = (request: ServiceParams) => (row: ServiceOrder) =>
  groupOf(row.wb_status_code) === 'accept' &&
  sameText(row.customer_name, request['customer_name']) &&
  sameText(row.telephone, request['telephone']) &&
  String(row.address).endsWith(String(request['address']));

/** Whether an order says all that was asked for. */
const isOrderOf = (request: ServiceParams) => (order: Order) =>
  sameText(order.fault_desc, request['fault_desc']) &&
  sameText(order.prod_model_name, request['model_id']) &&
  sameText(order.prod_serial_no, request['make_no']) &&
  sameText(order.other_require, request['other_require']) &&
  formatServiceDate(order.repair_date) === formatServiceDate(request['repair_date']);

/**
 * Makes and changes service orders. After a lost answer the server is asked what it has before anything is sent again:
 * two orders bring two engineers. Without an answer nothing comes back, and the user has been told.
 */
@Injectable({ providedIn: 'root' })
export class OrderWrites {
  private readonly client = inject(ServiceOrderClient);
  private readonly products = inject(Products);
  private readonly session = inject(Session);
  private readonly events = inject(EventBus);
  private readonly forms = new Map<OrderForm, SureWrites<Order[]>>();
  private readonly orders = new Map<string, SureWrites<Order>>();
  /** What each form asked for last. */
  private readonly asked = new Map<OrderForm, ServiceParams>();
  /** How often the server has taken just the same request: an order for the next unit may say the same. */
  private readonly taken = new Map<string, number>();

  async make(form: OrderForm, request: ServiceParams): Promise<ServiceReply | undefined> {
    const text = JSON.stringify(request);
    const before = this.taken.get(text) ?? 0;
    this.asked.set(form, request);
    const writes = keep(this.forms, form, () => new SureWrites({ read: () => this.ordersLikeAsked(form) }));
    const isDone = (orders: Order[]) => orders.length > before;
    const reply = await this.client.submitSurely(writes, form, request, isDone);
    if (reply && outcomeOf(reply) === 'done') this.taken.set(text, before + 1);
    return this.told(reply, undefined);
  }

  async cancel(wb_id: string): Promise<ServiceReply | undefined> {
    const read = () => this.client.read<ServiceOrder>('BESPEAK_SERVICE_INFO', { wb_id, order_id: '' });
    const params = { wb_id, phones: this.session.user?.phoneNo ?? '' };
    const isDone = ({ wb_status_code }: Order) => isCancelled(wb_status_code);
    const writes = keep(this.orders, `reservation ${wb_id}`, () => new SureWrites<Order>({ read }));
    return this.told(await this.client.submitSurely(writes, 'JOB_ORDER_ORDER', params, isDone), wb_id);
  }

  async moveVisit(order: ServiceOrder, request: ServiceParams): Promise<ServiceReply | undefined> {
    const isDone = ({ repair_date, repair_time_interval }: Order) =>
      formatServiceDate(repair_date) === formatServiceDate(request['repair_date']) &&
      repair_time_interval === request['repair_time_interval'];
    const writes = this.repair(order);
    return this.told(
      await this.client.submitSurely(writes, 'REPAIR_UPDATE', request, isDone),
      order.order_id,
    );
  }

  async evaluate(evaluation: ServiceEvaluation): Promise<ServiceReply | undefined> {
    const { wb_id, wb_type } = evaluation;
    const isRepair = wb_type === '1';
    const read = () => this.products.installation(wb_id);
    const writes = isRepair
      ? this.repair({ wb_id: '', order_id: wb_id, wb_status_code: EVALUATED })
      : keep(this.orders, `installation ${wb_id}`, () => new SureWrites<Order>({ read }));
    const isDone = ({ wb_status_code, eval_status_code }: Order) =>
      isRepair ? sameText(wb_status_code, EVALUATED) : !!eval_status_code && !sameText(eval_status_code, 0);
    return this.told(await this.client.submitSurely(writes, 'WB_EVALUATE', evaluation, isDone), wb_id);
  }

  private repair(row: Pick<ServiceOrder, 'wb_id' | 'order_id' | 'wb_status_code'>): SureWrites<Order> {
    const read = () => this.client.read<ServiceOrder>('WB_SERVICE_INFO', repairQuery(row as ServiceOrder));
    return keep(this.orders, `repair ${row.order_id}`, () => new SureWrites<Order>({ read }));
  }

  /** The waiting orders that say what was asked for last. Nothing when one of them cannot be read. */
  private async ordersLikeAsked(form: OrderForm): Promise<Order[] | undefined> {
    const request = this.asked.get(form)!;
    const { list, info } = FORMS[form];
    const params: ServiceParams = {
      phoneNumber: request['telephone'],
      ...(form === 'BESPEAK_SERVICE_DATA' && { serviceType: request['service_type'] }),
      brand_id: BRAND_ID,
    };
    const reply = await this.client.read<Rows<ServiceOrder>>(list, params);
    if (!reply) return undefined;
    const orders = await Promise.all(
      rowsOf(reply)
        .filter(looksLike(request))
        .map(({ wb_id }) => this.client.read<ServiceOrder>(info, { wb_id, order_id: '' })),
    );
    const known = orders.flatMap((order) => order ?? []);
    return known.length === orders.length ? known.filter(isOrderOf(request)) : undefined;
  }

  private told(reply: ServiceReply | undefined, id: string | undefined): ServiceReply | undefined {
    if (reply && outcomeOf(reply) === 'done') this.events.publish('changed', { kind: 'serviceOrder', id });
    return reply;
  }
}

/** The entry of a map, made when it is first asked for. */
function keep<Key, Value>(entries: Map<Key, Value>, key: Key, make: () => Value): Value {
  const value = entries.get(key) ?? make();
  entries.set(key, value);
  return value;
}
