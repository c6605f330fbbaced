import type { ServiceEvaluation, ServiceOrder, ServiceType } from '../../src/core/records/service-order.ts';

/** A reservation has a type; a repair has none. */
export type StoredOrder = ServiceOrder & { service_type?: ServiceType };

export interface ServiceOrderState {
  /** Repairs and reservations by phone number, the newest first. */
  serviceOrders: Record<string, StoredOrder[]>;
  /** The last one for each order number. */
  evaluations: Record<string, ServiceEvaluation>;
}

const customer = {
  customer_name: '林知夏',
  telephone: '13800138000',
  address: '浙江省杭州市西湖区云栖路8号',
};

function repair(id: number, order_id: string, code: string, visit: string, more: Partial<StoredOrder>) {
  const [repair_date, repair_time_interval] = visit.split(' ');
  return {
    ...customer,
    wb_id: String(id),
    order_id,
    wb_status_code: code,
    repair_date,
    repair_time_interval,
    prod_model_name: '',
    buy_date: '2024-05-18 00:00:00',
    ...more,
  };
}

const repairs = (): StoredOrder[] => [
  repair(7006, '', '0', '2027/03/12 下午', {
    fault_desc: '线控器屏幕不亮',
    created_date: '2027-03-07 20:14:05',
  }),
  repair(7005, 'WX27030004', '1', '2027/03/11 上午', {
    fault_desc: '室外机运行时有异响',
    created_date: '2027-03-06 08:41:52',
  }),
  repair(7004, 'WX27030001', '3', '2027/03/10 下午', {
    fault_desc: '主卧空调出风口滴水',
    created_date: '2027-03-02 18:30:12',
    prod_model_name: 'FDHFHDGD',
    prod_serial_no: 'A24051800126',
  }),
  repair(7003, 'WX27020002', '20', '2027/02/17 上午', {
    fault_desc: '书房空调开机后不制热运行几分钟就自动停机',
    created_date: '2027-02-15 09:26:41',
    prod_model_name: 'FDHFHDGD',
  }),
  // In none of the app's groups.
  repair(7002, 'WX27010007', '18', '2027/01/20 上午', {
    fault_desc: '新风机风量变小',
    created_date: '2027-01-18 11:02:37',
  }),
];

const KINDS: [ServiceType, string][] = [
  ['2', 'BY'],
  ['3', 'SD'],
  ['1', 'YJ'],
];

/** The code of each stage with the month of its order number and the customer's wish. */
const STAGES = [
  ['0', '2703', '请周末上门'],
  ['1', '2702', ''],
  ['3', '2701', '上门前请先电话联系'],
  ['20', '2611', ''],
  ['50', '2609', ''],
];

const reservations = (): StoredOrder[] =>
  KINDS.flatMap(([service_type, letters]) =>
    STAGES.map(([wb_status_code, month, other_require], stage) => ({
      ...customer,
      wb_id: `6${service_type}0${stage}`,
      order_id: `${letters}${month}00${service_type}${stage}`,
      wb_status_code,
      service_type,
      other_require,
    })),
  );

/** Only one account has orders: an account with any cannot be cancelled. */
export const sampleServiceOrders = (): ServiceOrderState => ({
  serviceOrders: { [customer.telephone]: [...repairs(), ...reservations()] },
  evaluations: {},
});
