/*
 * Plays refused, lost and failed requests against a small server in memory, and checks what the
 * user is told and how many orders the server has in the end. The server takes the place of
 * `httpGet` alone, so OrderWrites and the client below it run with their real code. A test sets
 * the fates of the next requests by kind, and once these are used up every request is answered.
 * Most tests then tap a second time, because only that shows whether a lost order is recognised or
 * made twice.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../core/event-bus';
import type { ServiceOrder, ServiceReply } from '../../core/records/service-order';
import { SessionFixture } from '../../testing/session-fixture';
import { HttpError } from '../requests/http-error';
import { HttpService } from '../requests/http.service';
import { type OrderForm, OrderWrites } from './order-writes';
import type { ServiceParams } from './service-order-client';

const REGION = ['浙江省', '杭州市', '西湖区'];
const customer = { customer_name: '林知夏', telephone: '13800138000', address: '云栖路8号' };
const repair = {
  ...{ ...customer, model_id: '', make_no: '', fault_desc: '不制冷', buy_date: '2024-05-01' },
  ...{ repair_date: '2027/03/09', repair_time_interval: '上午' },
};
const reservation = { ...customer, service_type: '2', other_require: '请周末上门' };

/** As the server keeps what it was asked for. */
const stored = (request: Record<string, string>, more: Partial<ServiceOrder> = {}): ServiceOrder => {
  // The record differs from the request as far as OrderWrites must cope with: `model_id` returns
  // as `prod_model_name`, `make_no` as `prod_serial_no`, the names of the region lead the address,
  // and '2024-05-01' becomes '2024-05-01 00:00:00'. An empty `make_no` is left undefined.
  const { customer_name, telephone, address, fault_desc, buy_date, other_require } = request;
  const { repair_date, repair_time_interval, model_id: prod_model_name, make_no } = request;
  return {
    ...{ wb_id: '', order_id: '', wb_status_code: '0', customer_name, telephone, other_require, fault_desc },
    ...{ address: `浙江省杭州市西湖区${address}`, prod_model_name, prod_serial_no: make_no || undefined },
    ...{ buy_date: buy_date && `${buy_date} 00:00:00`, repair_date, repair_time_interval, ...more },
  };
};

type Fate = 'answered' | 'refused' | 'request lost' | 'answer lost' | 'HTTP 500' | 'error page';

/** A server with orders, whose answers to the next requests of a kind are told beforehand. */
class Server {
  orders: ServiceOrder[] = [];
  /**
   * The marks that arrived, in their order. They show whether a grade reached the server even when
   * its answer did not come back.
   */
  grades: string[] = [];
  fates: { list?: Fate[]; info?: Fate[]; write?: Fate[] } = {};

  /**
   * An arrow function keeps its `this` when it is copied onto HttpService.
   */
  readonly httpGet = async (address: string): Promise<ServiceReply> => {
    const { method = '', ...query } = Object.fromEntries(new URL(address).searchParams);
    // The ending of the method's name decides the kind. Whatever ends in neither List nor Info
    // counts as a write.
    const kind = method.endsWith('List') ? 'list' : method.endsWith('Info') ? 'info' : 'write';
    // Each request uses up one fate of its own kind, so a list that is asked for twice needs two
    // entries.
    const fate = this.fates[kind]?.shift() ?? 'answered';
    if (fate === 'refused') return { flag: 0 };
    if (fate === 'error page') return {};
    if (fate === 'HTTP 500') throw new HttpError('status', 'GET', 500);
    // The place of the two throws makes the difference: a lost request fails before the server has
    // done anything, a lost answer after it. The caller gets the same error for both.
    if (fate === 'request lost') throw new HttpError('transport', 'GET');
    // Where a handler returns nothing, as for a new order or an unknown id, the reply is a bare `{
    // flag: 1 }`.
    const reply = { flag: 1, ...this[kind](query) };
    if (fate === 'answer lost') throw new HttpError('transport', 'GET');
    return reply;
  };

  add(...orders: ServiceOrder[]): void {
    // The ids count up from 8001, so the third order gets '8003'. They stay unique because no
    // order is ever removed.
    for (const order of orders) this.orders.push({ ...order, wb_id: String(8001 + this.orders.length) });
  }

  private list(_: Record<string, string>) {
    // A copy, so that a status changed later does not show in a list that has already been handed
    // out.
    return { data: structuredClone(this.orders) };
  }

  private info({ wb_id, order_id }: Record<string, string>) {
    // An empty `wb_id` means that the order is asked for by its `order_id`, as is done when a
    // repair is graded.
    return this.orders.find((order) => (wb_id ? order.wb_id === wb_id : order.order_id === order_id));
  }

  private write(query: Record<string, string>) {
    // Only a grade has a mark. Any other write that gets this far is stored as a new order.
    if (!query['mark']) return void this.add(stored(query));
    this.grades.push(query['mark']);
    // A grade lands on the first order, whatever id it names. The new status is all that a later
    // read can see of it.
    this.orders[0].wb_status_code = '100';
  }
}

describe('OrderWrites', () => {
  let fixture: SessionFixture;
  let server: Server;
  let orders: OrderWrites;
  const make = (request: ServiceParams = repair, form: OrderForm = 'REPAIR_DATA') =>
    orders.make(form, request, REGION);

  beforeEach(() => {
    fixture = new SessionFixture();
    server = new Server();
    // Changes the one shared instance, so each service that has it injected talks to this server.
    Object.assign(TestBed.inject(HttpService), { httpGet: server.httpGet });
    orders = TestBed.inject(OrderWrites);
  });

  const FORMS: [OrderForm, Record<string, string>][] = [
    ['REPAIR_DATA', repair],
    ['BESPEAK_SERVICE_DATA', reservation],
  ];
  // Orders with the same content that are there before the tap. They must not be taken for the one
  // that the tap makes.
  const BEFORE: [string, Partial<ServiceOrder>[]][] = [
    ['no order', []],
    ['a like one', [{}]],
    ['a called-off one', [{ wb_status_code: '50' }]],
    ['both', [{ wb_status_code: '50' }, {}]],
  ];
  /** What the user is told, and whether the server has the order. */
  const OUTCOMES: [Fate, 'done' | 'refused' | 'lost', number][] = [
    ['answered', 'done', 1],
    ['refused', 'refused', 0],
    ['request lost', 'lost', 0],
    ['answer lost', 'done', 1],
    ['HTTP 500', 'lost', 0],
    ['error page', 'lost', 0],
  ];
  // No reply at all means lost. A refusal is a reply too, only with another flag.
  const wordFor = (reply: ServiceReply | undefined) =>
    !reply ? 'lost' : reply.flag === 1 ? 'done' : 'refused';

  describe.each(FORMS)('%s', (form, request) => {
    describe.each(BEFORE)('after %s', (_, before) => {
      it.each(OUTCOMES)('that is %s is told as %s', async (fate, told, made) => {
        server.add(...before.map((more) => stored(request, more)));
        server.fates = { write: [fate] };
        expect(wordFor(await make(request, form))).toBe(told);
        expect(server.orders.length - before.length).toBe(made);
        // Only a loss is told by a toast here. A refusal comes back without one.
        expect(fixture.toasts).toEqual(told === 'lost' ? ['COMMON.CHECK_NET'] : []);

        // The next tap makes what is missing; after a success it is another order.
        expect(wordFor(await make(request, form))).toBe('done');
        // After 'answer lost' the first tap has found its order and forgotten the request, so the
        // same request now makes a second one: 1 + 1 = 2.
        expect(server.orders.length - before.length).toBe(made + 1);
      });
    });
  });

  /** The list as it answers before and after the order, then what is told, and the orders after one more tap. */
  it.each<[Fate, Fate, Fate, string, number]>([
    ['request lost', 'answered', 'answered', 'lost', 1],
    ['answer lost', 'answered', 'answered', 'lost', 1],
    ['refused', 'answered', 'answered', 'done', 2],
    ['HTTP 500', 'answered', 'answered', 'done', 2],
    ['HTTP 500', 'request lost', 'answered', 'lost', 1],
    ['answered', 'answer lost', 'request lost', 'lost', 1],
    ['answered', 'request lost', 'request lost', 'lost', 1],
    ['answered', 'request lost', 'refused', 'lost', 1],
    ['answered', 'answer lost', 'refused', 'lost', 1],
    // Nobody can tell whether it arrived, and two engineers are better than none.
    ['refused', 'answer lost', 'answered', 'lost', 2],
    ['refused', 'answer lost', 'refused', 'lost', 2],
  ])(
    'with its list %s, the order %s and the list %s is told as %s',
    async (first, order, then, told, made) => {
      // The first list is asked for before the order goes out, the other one after it. If the
      // first is lost, the order is not sent, its fate stays unused, and only the second tap makes
      // one.
      server.fates = { list: [first, then], write: [order] };
      expect(wordFor(await make())).toBe(told);
      // What is left of the fates is dropped, so the second tap meets a server that answers
      // everything.
      server.fates = {};
      expect(wordFor(await make())).toBe('done');
      expect(server.orders).toHaveLength(made);
    },
  );

  it('sends an order again only once it has seen that the first one did not arrive', async () => {
    // The first tap uses the answered list, the write and one lost list, the second tap the other
    // lost list. The order has arrived, but nobody has seen it yet.
    server.fates = { list: ['answered', 'request lost', 'request lost'], write: ['answer lost'] };
    expect([await make(), await make(), server.orders.length]).toEqual([undefined, undefined, 1]);
    // Now the list shows a new id, but its details are lost. An id alone does not prove that it is
    // the same order, so nothing is sent.
    server.fates = { info: ['request lost'] };
    expect([await make(), server.orders.length]).toEqual([undefined, 1]);
    // Another one does not wait for that.
    expect(await make({ ...repair, fault_desc: '漏水' })).toEqual({ flag: 1 });
    // Both orders are new to this request by now. Their details single out the first, so the count
    // stays at 2.
    expect([await make(), server.orders.length]).toEqual([{ flag: 1 }, 2]);
  });

  it('does not wait for ever for a list that never comes', async () => {
    // The first tap is held up by its lost list. The second loses its list too and sends the order
    // all the same, as no earlier one can be on its way.
    server.fates = { list: ['request lost', 'request lost'] };
    expect([await make(), server.orders.length]).toEqual([undefined, 0]);
    expect([await make(), server.orders.length]).toEqual([{ flag: 1 }, 1]);
  });

  it.each<Fate>(['answered', 'refused', 'request lost'])(
    'never sends an order that is given up before its list is %s, and keeps no other from going out',
    async (fate) => {
      // Given up from the very beginning, as when a form is closed before its list has come.
      const giveUp = () => orders.make('REPAIR_DATA', repair, REGION, () => true);
      server.fates = { list: [fate] };
      expect([await giveUp(), server.orders, fixture.toasts]).toEqual([undefined, [], []]);

      // Shows that the given-up try left nothing behind. Had it been noted as held up, the first
      // tap here would send at once; had it been noted as unanswered, the second would still be
      // held up.
      server.fates = { list: ['request lost', 'request lost'] };
      expect([await make(), server.orders.length]).toEqual([undefined, 0]);
      expect([await make(), server.orders.length]).toEqual([{ flag: 1 }, 1]);
    },
  );

  it('tells that a lost order has arrived, though its form is given up by then', async () => {
    server.fates = { list: ['answered', 'request lost'], write: ['answer lost'] };
    await make();
    // Giving up only keeps an order from going out. One that is already there is still found and
    // told as done.
    const giveUp = orders.make('REPAIR_DATA', repair, REGION, () => true);
    expect([await giveUp, server.orders.length]).toEqual([{ flag: 1 }, 1]);
  });

  it('finds an order that arrived after everybody had given it up', async () => {
    server.fates = { write: ['request lost'] };
    await make();
    // The order turns up only after the first tap has ended as lost. The ids noted before that tap
    // make it count as new, so the second tap finds it and sends nothing.
    server.add(stored(repair));
    expect([await make(), server.orders.length]).toEqual([{ flag: 1 }, 1]);
  });

  it('makes an order again that was called off before anybody knew that it had arrived', async () => {
    server.fates = { list: ['answered', 'request lost'], write: ['answer lost'] };
    await make();
    // A cancelled order no longer counts as the one asked for, since nobody comes for it. The
    // second tap therefore makes a new one.
    server.orders[0].wb_status_code = '50';
    expect([await make(), server.orders.length]).toEqual([{ flag: 1 }, 2]);
  });

  it.each<[string, Partial<ServiceOrder>]>([
    ['for somebody else', { customer_name: '林' }],
    ['in another city', { address: '浙江省宁波市西湖区云栖路8号' }],
    ['in another province', { address: '江西省杭州市西湖区云栖路8号' }],
    ['for the flat below', { address: '浙江省杭州市西湖区云栖路7号' }],
    ['about another fault', { fault_desc: '漏水' }],
    ['for another unit', { prod_serial_no: 'A24051800126' }],
    ['for the afternoon', { repair_time_interval: '下午' }],
    ['on another day', { repair_date: '2027/03/10' }],
    ['for a unit bought later', { buy_date: '2025-05-01' }],
  ])(
    'does not take an order %s, made at the same time on another phone, for the lost one',
    async (_, other) => {
      const { httpGet } = server;
      server.fates = { write: ['request lost'] };
      Object.assign(TestBed.inject(HttpService), {
        httpGet: (address: string) => {
          // The other order is added at the moment the own one goes out, after the known ids were
          // read. Its id is therefore new, and only its content tells that it is not the lost one.
          if (address.includes('setRepairData')) server.add(stored(repair, other));
          return httpGet(address);
        },
      });
      // The single order is the one from the other phone.
      expect([await make(), server.orders.length]).toEqual([undefined, 1]);
    },
  );

  const evaluate = (mark: string) =>
    orders.evaluate({ wb_id: 'WX1', wb_type: '1', mark, content: '', link_id: '', content_id: '' });
  // The second grade with a lost answer did arrive, yet it is told as lost: the order was graded
  // before, so its status looks the same either way.
  it.each<[string, string[], Fate, string, string[]]>([
    ['first', [], 'answered', 'done', ['3']],
    ['first', [], 'refused', 'refused', []],
    ['first', [], 'request lost', 'lost', []],
    ['first', [], 'answer lost', 'done', ['3']],
    ['first', [], 'HTTP 500', 'lost', []],
    ['second', ['10'], 'answered', 'done', ['10', '3']],
    ['second', ['10'], 'refused', 'refused', ['10']],
    ['second', ['10'], 'request lost', 'lost', ['10']],
    ['second', ['10'], 'answer lost', 'lost', ['10', '3']],
    ['second', ['10'], 'HTTP 500', 'lost', ['10']],
  ])('tells of a %s grade after %j that is %s: %s', async (_, before, fate, told, grades) => {
    server.add(stored(repair, { order_id: 'WX1', wb_status_code: '20' }));
    // The earlier grades go out before the fates are set, or they would use them up.
    for (const mark of before) await evaluate(mark);
    server.fates = { write: [fate] };
    expect([wordFor(await evaluate('3')), server.grades]).toEqual([told, grades]);
  });

  it('tells the pages behind of a cancellation whose answer was lost', async () => {
    const told = vi.fn();
    TestBed.inject(EventBus).subscribe('changed', told);
    // The order is already called off on the server, as if the cancellation had arrived. Reading
    // it back then proves it done, though the request itself fails.
    server.add(stored(reservation, { wb_status_code: '50' }));
    server.fates = { write: ['request lost'] };
    expect(await orders.cancel('8001')).toEqual({ flag: 1 });
    expect(told).toHaveBeenCalledWith({ kind: 'serviceOrder', id: '8001' });
  });
});
