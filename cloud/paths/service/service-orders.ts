/*
 * Takes, lists, changes, evaluates and cancels repair orders and service reservations. Both kinds
 * share `state.serviceOrders`, which holds a list for each phone number, and an order without
 * `service_type` is a repair. `take` files new orders of either kind, and later requests find them
 * by phone number, id or order number and move `wb_status_code` on. Failures are answered through
 * `flag`, not with a refusal, and leave the orders unchanged.
 */
import type { ServiceType } from '../../../src/core/records/service-order.ts';
import { currentTime } from '../../clock.ts';
import type { CloudRequest } from '../../routing.ts';
import { regions } from '../../sample/regions.ts';
import type { StoredOrder } from '../../sample/service-orders.ts';
import type { CloudState } from '../../state.ts';
import { signedMethods } from './service-methods.ts';

type Query = CloudRequest['query'];

/**
 * Codes are stored as text but must be compared as numbers, since "100" would sort before "7" as
 * text. Codes up to 0 are waiting, 3 to 6 in service, and 7 or more over; 1 and 2 fall in none of
 * these groups.
 */
const codeOf = (order: StoredOrder) => Number(order.wb_status_code);
const isWaiting = (order: StoredOrder) => codeOf(order) <= 0;
const isInService = (order: StoredOrder) => codeOf(order) >= 3 && codeOf(order) <= 6;
const isOver = (order: StoredOrder) => codeOf(order) >= 7;
const isRepair = (order: StoredOrder) => !order.service_type;

const allOrders = (state: CloudState) => Object.values(state.serviceOrders).flat();
/**
 * The phone number comes from the request. `hasOwn` keeps a text such as "constructor" from
 * reaching an inherited member, and an unknown number gives an empty list.
 */
const ordersOf = (state: CloudState, phone: string) =>
  Object.hasOwn(state.serviceOrders, phone) ? state.serviceOrders[phone] : [];

/** The order that a request names by its id or by its number. */
const named = (orders: StoredOrder[], { wb_id, order_id }: Query) =>
  orders.find((order) => (wb_id ? order.wb_id === wb_id : !!order_id && order.order_id === order_id));

/**
 * All three ids must belong to the same row; a valid district under another city finds nothing.
 */
const regionOf = ({ province_id, city_id, region_id }: Query) =>
  regions.find(
    (row) => row.province_id === province_id && row.city_id === city_id && row.region_id === region_id,
  );

/** Keeps a new order, unless its customer or region is unknown. */
function take({ state, query }: CloudRequest, fields: (id: string) => Partial<StoredOrder>): boolean {
  const region = regionOf(query);
  const { customer_name, telephone } = query;
  // The number becomes a key of `serviceOrders`, so it must consist of digits only. A missing one
  // is tested as an empty text and fails.
  if (!region || !customer_name || !/^\d+$/.test(telephone ?? '')) return false;
  // Ids are shared by all customers and start above 8000: the first is 8001, and after a highest
  // id of 8005 comes 8006.
  const wb_id = String(Math.max(8000, ...allOrders(state).map((order) => Number(order.wb_id))) + 1);
  const address = region.province + region.city + region.region_name + (query.address ?? '');
  const order = { wb_id, order_id: '', wb_status_code: '-1', customer_name, telephone, address };
  // New orders go to the front of the list. `fields` is spread last, so a reservation can replace
  // the empty `order_id` and the status "-1", which a repair keeps.
  (state.serviceOrders[telephone] ??= []).unshift({ ...order, ...fields(wb_id) });
  return true;
}

/**
 * Lists carry only these fields; the rest of an order, such as the fault or the serial number, is
 * left to the request for a single order.
 */
function asRow(order: StoredOrder) {
  const { wb_id, order_id, wb_status_code, customer_name, telephone, address } = order;
  const { repair_date, repair_time_interval } = order;
  const visit = { repair_date, repair_time_interval };
  return { wb_id, order_id, wb_status_code, customer_name, telephone, address, ...visit };
}

/** For a repair ("1") and an installation ("2"). Work that is unknown or not finished cannot be evaluated. */
const markEvaluated = {
  1(state: CloudState, order_id: string): boolean {
    // Only the order number is passed on, so `named` searches by it, and an empty number matches
    // nothing.
    const order = named(allOrders(state).filter(isRepair), { order_id });
    if (!order || !isOver(order)) return false;
    order.wb_status_code = '100';
    return true;
  },
  2(state: CloudState, number: string): boolean {
    const order = state.installOrders.find(({ row_id }) => row_id === number);
    // For an unknown order the left side is undefined, so this one test covers both unknown and
    // unfinished work.
    if (order?.project_status !== '2') return false;
    order.eval_status_code = '1';
    return true;
  },
};

/** The methods about repairs answer `flag` as a number, those about reservations as a text. */
export const serviceOrderPaths = signedMethods({
  getRegion: () => ({ flag: 1, data: regions }),

  setRepairData(request) {
    const { model_id, make_no, buy_date, fault_desc, repair_date, repair_time_interval } = request.query;
    const isTaken = take(request, () => ({
      prod_model_name: model_id,
      prod_serial_no: make_no || undefined,
      buy_date,
      fault_desc,
      repair_date,
      repair_time_interval,
      created_date: currentTime(),
    }));
    return { flag: isTaken ? 1 : 0 };
  },

  getWbServiceList: ({ state, query }) => ({
    flag: 1,
    data: ordersOf(state, query.phoneNumber).filter(isRepair).map(asRow),
  }),

  getWbServiceInfo({ state, query }) {
    const order = named(allOrders(state).filter(isRepair), query);
    if (!order) return { flag: 0 };
    const { order_id, ...fields } = order;
    // `wb_id` follows the spread and so replaces the internal id with the order number. A repair
    // that has no number yet is sent with an empty one.
    return { flag: 1, ...fields, wb_id: order_id, company_phone: '0571-00000000' };
  },

  setRepairUpdate({ state, query }) {
    const { order_id, repair_date, repair_time_interval } = query;
    const order = named(ordersOf(state, query.telephone).filter(isRepair), { order_id });
    // The region is optional, but as soon as one of its three ids is sent, all three must name a
    // known region. It is only checked; the order keeps its address.
    const namesRegion = query.province_id || query.city_id || query.region_id;
    if (!order || !isInService(order) || !repair_date || (namesRegion && !regionOf(query)))
      return { flag: 0 };
    Object.assign(order, { repair_date, repair_time_interval });
    return { flag: 1 };
  },

  setWbEvaluate({ state, query }) {
    const { wb_id, wb_type, mark, content, link_id, content_id } = query;
    // The type is tested first because it selects the function, which changes the status itself.
    // The evaluation below is stored only if that succeeded.
    if ((wb_type !== '1' && wb_type !== '2') || !markEvaluated[wb_type](state, wb_id)) return { flag: 0 };
    // Kept under the number of the work, so a second evaluation replaces the first.
    state.evaluations[wb_id] = { wb_id, wb_type, mark, content, link_id, content_id };
    return { flag: 1 };
  },

  setBespeakServiceData(request) {
    const { service_type, other_require } = request.query;
    if (!['1', '2', '3'].includes(service_type)) return { flag: '0' };
    // The id is known only inside `take`, which hands it to this function: 8001 gives the order
    // number "YY27038001".
    const isTaken = take(request, (id) => ({
      order_id: `YY2703${id}`,
      wb_status_code: '0',
      service_type: service_type as ServiceType,
      other_require,
    }));
    return { flag: isTaken ? '1' : '0' };
  },

  getBespeakServiceList: ({ state, query }) => ({
    flag: '1',
    data: ordersOf(state, query.phoneNumber)
      .filter((order) => !isRepair(order) && order.service_type === query.serviceType)
      .map(asRow),
  }),

  getBespeakServiceInfo({ state, query }) {
    const order = named(allOrders(state), query);
    return order && !isRepair(order) ? { flag: '1', ...order } : { flag: '0' };
  },

  delBespeakOrder({ state, query }) {
    const order = named(ordersOf(state, query.phones), { wb_id: query.wb_id });
    // Cancelling sets the code to 50, which no longer counts as waiting, so a second attempt is
    // answered with '0'. The order stays in the list.
    if (!order || isRepair(order) || !isWaiting(order)) return { flag: '0' };
    order.wb_status_code = '50';
    return { flag: '1' };
  },
});
