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

/** Where the orders that a form makes are listed, and how one of them is asked for. */
const FORMS = {
  REPAIR_DATA: { list: 'WB_SERVICE_LIST', info: 'WB_SERVICE_INFO', query: repairQuery },
  BESPEAK_SERVICE_DATA: {
    list: 'BESPEAK_SERVICE_LIST',
    info: 'BESPEAK_SERVICE_INFO',
    query: ({ wb_id }: ServiceOrder) => ({ wb_id, order_id: '' }),
  },
} as const;
export type OrderForm = keyof typeof FORMS;

/** What an order repeats of its request, with the names that the request has for it. */
const REPEATED: Partial<Record<keyof ServiceOrder, string>> = {
  customer_name: 'customer_name',
  telephone: 'telephone',
  prod_model_name: 'model_id',
  prod_serial_no: 'make_no',
  fault_desc: 'fault_desc',
  repair_time_interval: 'repair_time_interval',
  other_require: 'other_require',
};
const DATES = ['repair_date', 'buy_date'] as const;

const idOf = ({ wb_id }: ServiceOrder) => String(wb_id);
const sameText = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '');

/** Whether an order says all that was asked for, and somebody still comes for it. */
function isOrderOf(request: ServiceParams, [province = '', ...region]: readonly string[]) {
  const place = region.join('') + request['address'];
  return (order: Order) =>
    groupOf(order.wb_status_code) !== 'estimate' &&
    // The names of the region lead, and that of the city may stand twice.
    String(order.address).startsWith(province) &&
    String(order.address).endsWith(place) &&
    Object.entries(REPEATED).every(([field, name]) => sameText(order[field as keyof Order], request[name])) &&
    DATES.every((field) => formatServiceDate(order[field]) === formatServiceDate(request[field]));
}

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
  private readonly orders = new Map<string, SureWrites<Order>>();
  /** By request, until it is answered: the ids of the orders that were there before it first went out. */
  private readonly unanswered = new Map<string, ReadonlySet<string>>();
  /** Requests that were not sent, because the list was lost. */
  private readonly heldUp = new Set<string>();

  /** `region` are the names that belong to the request's ids. What is given up before it goes out is never sent. */
  async make(
    form: OrderForm,
    request: ServiceParams,
    region: readonly string[],
    isGivenUp: () => boolean = () => false,
  ): Promise<ServiceReply | undefined> {
    const text = JSON.stringify(request);
    let before = this.unanswered.get(text);
    const read = async (): Promise<Order[]> => {
      const rows = await this.list(form, request);
      // A server that does not tell its orders takes new ones all the same.
      if (!rows) return [];
      const known = (before ??= new Set(rows.map(idOf)));
      // Nobody will look for an order that does not go out.
      if (!isGivenUp()) this.unanswered.set(text, known);
      const added = rows.filter((row) => !known.has(idOf(row)));
      return (await this.details(form, added)).filter(isOrderOf(request, region));
    };
    const isMade = (orders: Order[]) => orders.length > 0;
    const found = await read().catch((error) => {
      if (isGivenUp()) return [];
      // An iPhone cannot tell a refusal from a loss, so a list that never comes holds a new order up only once.
      if (!before && this.heldUp.delete(text)) return [];
      this.heldUp.add(text);
      return this.client.tellOfLoss(error);
    });
    if (!found || (!isMade(found) && isGivenUp())) return undefined;
    const reply = isMade(found)
      ? { flag: 1 }
      : await this.client.submitSurely(new SureWrites({ read }), form, request, isMade);
    if (reply) this.unanswered.delete(text);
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
    const read = () => this.client.read<ServiceOrder>('WB_SERVICE_INFO', repairQuery(order));
    const writes = keep(this.orders, `repair ${order.order_id}`, () => new SureWrites<Order>({ read }));
    return this.told(
      await this.client.submitSurely(writes, 'REPAIR_UPDATE', request, isDone),
      order.order_id,
    );
  }

  async evaluate(evaluation: ServiceEvaluation): Promise<ServiceReply | undefined> {
    const { wb_id, wb_type } = evaluation;
    const read = () =>
      wb_type === '1'
        ? this.client.read<Order>('WB_SERVICE_INFO', { wb_id: '', order_id: wb_id })
        : this.products.installation(wb_id);
    const isGraded = ({ wb_status_code, eval_status_code }: Order) =>
      wb_type === '1'
        ? sameText(wb_status_code, EVALUATED)
        : !!eval_status_code && !sameText(eval_status_code, 0);
    // Nobody tells the grade itself, so only a first one can be seen to have arrived.
    const before = await read();
    const isDone = (now: Order) => !!before && !isGraded(before) && isGraded(now);
    const writes = new SureWrites<Order>({ read });
    return this.told(await this.client.submitSurely(writes, 'WB_EVALUATE', evaluation, isDone), wb_id);
  }

  /** The orders among which one from this form would stand. */
  private async list(form: OrderForm, request: ServiceParams): Promise<ServiceOrder[] | undefined> {
    const params: ServiceParams = {
      phoneNumber: request['telephone'],
      ...(form === 'BESPEAK_SERVICE_DATA' && { serviceType: request['service_type'] }),
      brand_id: BRAND_ID,
    };
    const reply = await this.client.ask<Rows<ServiceOrder>>(FORMS[form].list, params);
    return reply && rowsOf(reply);
  }

  private async details(form: OrderForm, rows: ServiceOrder[]): Promise<Order[]> {
    const { info, query } = FORMS[form];
    const orders = await Promise.all(rows.map((row) => this.client.ask<ServiceOrder>(info, query(row))));
    return orders.flatMap((order) => order ?? []);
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
