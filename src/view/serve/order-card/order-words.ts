/*
 * Maps the status groups of an order to translation keys, and turns an order into labelled
 * customer lines.
 */
import type { ServiceOrder } from '../../../core/records/service-order';
import type { ServiceOrderStatusGroup } from '../../../services/after-sales/service-order';
import type { Particular } from '../../../ui/particulars/particulars.component';

export const REPAIR_STATUS: Record<ServiceOrderStatusGroup, string> = {
  accept: 'SERVE.ACCEPTANCE',
  dispatch: 'SERVE.DISPATCHED_WORKER',
  service: 'SERVE.IN_SERVE',
  estimate: 'SERVE.TO_BE_EVALUATED',
};

/**
 * The spread comes first so that the two entries after it win; `dispatch` and `service` keep the
 * repair wording.
 */
export const RESERVATION_STATUS: Record<ServiceOrderStatusGroup, string> = {
  ...REPAIR_STATUS,
  accept: 'SERVE.TO_BE_ACCEPTANCE',
  estimate: 'SERVE.FINISH',
};

/**
 * Takes a partial order, so a value may be undefined; its line is still listed.
 */
export const customerOf = (order: Partial<ServiceOrder>): Particular[] => [
  { label: 'SERVE.NAME', value: order.customer_name },
  { label: 'SERVE.PHONE', value: order.telephone },
  { label: 'SERVE.ADDRESS', value: order.address },
];
