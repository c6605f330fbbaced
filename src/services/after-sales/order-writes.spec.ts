import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../core/event-bus';
import type { ServiceOrder } from '../../core/records/service-order';
import { SessionFixture } from '../../testing/session-fixture';
import { HttpService } from '../requests/http.service';
import { OrderWrites } from './order-writes';

const request = {
  ...{ customer_name: '林知夏', telephone: '13800138000', address: '云栖路8号', model_id: '', make_no: '' },
  ...{ fault_desc: '不制冷', repair_date: '2027/03/09' },
};
const order = {
  ...{ wb_id: '8001', order_id: '', wb_status_code: '-1', customer_name: '林知夏', telephone: '13800138000' },
  ...{ address: '浙江省杭州市西湖区云栖路8号', fault_desc: '不制冷', repair_date: '2027/03/09' },
};

describe('OrderWrites', () => {
  let fixture: SessionFixture;
  let orders: OrderWrites;
  /** By method; what is missing here is lost. */
  let answers: Record<string, object>;
  let sent: string[];
  const times = (method: string) => sent.filter((one) => one === method).length;
  const holds = (...rows: Partial<ServiceOrder>[]) => {
    answers['getWbServiceList'] = { flag: 1, data: rows };
    answers['getWbServiceInfo'] = { flag: 1, ...rows[0] };
  };

  beforeEach(() => {
    fixture = new SessionFixture();
    [answers, sent] = [{}, []];
    const httpGet = async (address: string) => {
      const method = new URL(address).searchParams.get('method')!;
      sent.push(method);
      if (!answers[method]) throw new Error('lost');
      return answers[method];
    };
    Object.assign(TestBed.inject(HttpService), { httpGet });
    orders = TestBed.inject(OrderWrites);
  });

  it.each([
    ['arrived', order, { flag: 1 }, []],
    ['did not arrive', undefined, undefined, ['COMMON.CHECK_NET']],
    ['is about another fault', { ...order, fault_desc: '漏水' }, undefined, ['COMMON.CHECK_NET']],
    ['is an old one', { ...order, wb_status_code: '20' }, undefined, ['COMMON.CHECK_NET']],
  ])('after a lost answer finds in the list whether the order %s', async (_, row, reply, toasts) => {
    holds(...(row ? [row] : []));
    expect([await orders.make('REPAIR_DATA', request), fixture.toasts]).toEqual([reply, toasts]);
    expect(times('setRepairData')).toBe(1);
  });

  it('sends nothing again before it has seen the list', async () => {
    await orders.make('REPAIR_DATA', request);
    await orders.make('REPAIR_DATA', request);
    expect(times('setRepairData')).toBe(1);
    holds(order);
    expect(await orders.make('REPAIR_DATA', request)).toEqual({ flag: 1 });
    expect(times('setRepairData')).toBe(1);
  });

  it('does not take the order for the first unit for that of the second', async () => {
    answers['setRepairData'] = { flag: 1 };
    await orders.make('REPAIR_DATA', request);
    delete answers['setRepairData'];
    holds(order);
    expect(await orders.make('REPAIR_DATA', request)).toBeUndefined();
  });

  it('tells the pages behind of a cancellation whose answer was lost', async () => {
    const told = vi.fn();
    TestBed.inject(EventBus).subscribe('changed', told);
    answers['getBespeakServiceInfo'] = { flag: '1', wb_status_code: '50' };
    expect(await orders.cancel('8002')).toEqual({ flag: 1 });
    expect(told).toHaveBeenCalledWith({ kind: 'serviceOrder', id: '8002' });
  });
});
