/*
 * Tests in which order the two forms tell their faults, what a repair request sends for its visit,
 * and which dates are offered for one. The fault tests begin with a form that passes and pile up
 * faults from the last check to the first, so two checks that change places make them fail.
 */
import {
  type RepairForm,
  type ReservationForm,
  repairFault,
  repairRequest,
  reservationFault,
} from './order-forms';
import { visitDates } from './visit';

/**
 * The name has exactly ten characters, the most that a repair accepts, and the address has a
 * full-width digit. Both must pass.
 */
const customer = {
  customer_name: '一二三四五六七八九十',
  telephone: '13900139000',
  region: { province_id: '1', city_id: '2', region_id: '3' },
  address: '云栖路８号',
};
const repair: RepairForm = {
  ...customer,
  isMan: true,
  model_id: '',
  make_no: '',
  buy_date: '2024-05-01',
  fault_desc: '不制冷',
  visit: { date: '2027年03月09日', frame: '13:00~18:30' },
};

/** Adds the faults from the last to the first: each must then be the one that is told. */
function expectOrder<Form>(
  form: Form,
  faultOf: (form: Form) => string | undefined,
  faults: [Partial<Form>, string][],
) {
  // If the form had a fault of its own, the texts below could come from that instead of from the
  // change.
  expect(faultOf(form)).toBeUndefined();
  let broken = form;
  for (const [change, text] of [...faults].reverse()) {
    broken = { ...broken, ...change };
    // Each change is tried alone and on top of all that come after it in the list. Where two
    // changes touch the same field, the one applied later replaces the other.
    expect([faultOf({ ...form, ...change }), faultOf(broken)]).toEqual([text, text]);
  }
}

describe('the forms', () => {
  it('tell the first fault of a repair request', () => {
    expectOrder(repair, repairFault, [
      [{ customer_name: '' }, 'SERVE.RIGHT_NAME'],
      [{ customer_name: 'Emma Clark' }, 'COMMON.ERROR_EMOJI'],
      [{ telephone: '12800138000' }, 'COMMON.MOB_FORMAT_ERROR'],
      [{ region: undefined }, 'SERVE.RIGHT_AREA'],
      [{ address: '' }, 'SERVE.RIGHT_ADDRESS'],
      [{ model_id: 'A-1' }, 'COMMON.ERROR_EMOJI'],
      [{ make_no: 'A(1)' }, 'COMMON.ERROR_EMOJI'],
      [{ buy_date: '' }, 'SERVE.RIGHT_BUY_DATE'],
      [{ fault_desc: '' }, 'SERVE.RIGHT_FAULT'],
      [{ fault_desc: '不制冷，漏水' }, 'COMMON.ERROR_EMOJI'],
      [{ visit: undefined }, 'SERVE.RIGHT_DOOR_TIME'],
    ]);
  });

  it('tell the first fault of a reservation, which needs no address', () => {
    // The hyphen and brackets pass here, while brackets in the `make_no` of a repair are a fault.
    const form: ReservationForm = { ...customer, address: '', service_type: '2', other_require: '东门-(2)' };
    expectOrder(form, reservationFault, [
      [{ customer_name: '' }, 'SERVE.RIGHT_NAME'],
      [{ customer_name: '  ' }, 'COMMON.ERROR_EMOJI'],
      [{ region: undefined }, 'SERVE.RIGHT_AREA'],
      [{ telephone: '' }, 'COMMON.MOB_FORMAT_ERROR'],
      [{ address: '8号，东门' }, 'COMMON.ERROR_EMOJI'],
      [{ other_require: '周末 上午' }, 'COMMON.ERROR_EMOJI'],
    ]);
  });

  it.each([
    ['13:00~18:30', '下午'],
    ['a.m.8:30~12:00', 'a.m.8:30~12:00'],
  ])('send the frame %s as %s', (frame, repair_time_interval) => {
    // The afternoon frame is translated into a word, and a frame in another form goes out
    // unchanged.
    const request = repairRequest({ ...repair, visit: { date: '2027年03月09日', frame } });
    expect(request).toMatchObject({ repair_date: '2027/03/09', repair_time_interval, sex: '男' });
  });

  it('offer thirty days from tomorrow on, also a minute before midnight', () => {
    // Months count from 0, so 4 is May. From 9 to 31 May are 23 days, and 7 more end on 7 June.
    const dates = visitDates(new Date(2027, 4, 8, 23, 59).getTime());
    expect([dates.length, dates[0], dates[29]]).toEqual([30, '2027年05月09日', '2027年06月07日']);
  });
});
