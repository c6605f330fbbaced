import type { ServiceOrder } from '../../../core/records/service-order';
import {
  STATUS_GROUPS,
  type ServiceOrderStatusGroup,
  groupOf,
} from '../../../services/after-sales/service-order';
import { REPAIR_STATUS } from '../order-card/order-words';

export const REPAIR_TABS = ['all', ...STATUS_GROUPS] as const;
export type RepairTab = (typeof REPAIR_TABS)[number];

/** An order as one tab shows it. Texts are given by their keys. */
export interface RepairCard {
  order: ServiceOrder;
  group?: ServiceOrderStatusGroup;
  status?: string;
  notice?: string;
}

const NOTICES: Partial<Record<RepairTab, string>> = {
  accept: 'SERVE.APPLY',
  service: 'SERVE.REPAIR_ENGINEER',
};

export function cardsOn(tab: RepairTab, orders: readonly ServiceOrder[]): RepairCard[] {
  return orders.flatMap((order) => {
    const group = groupOf(order.wb_status_code);
    if (tab !== 'all' && tab !== group) return [];
    const status = tab === 'estimate' ? 'SERVE.FINISH' : group && REPAIR_STATUS[group];
    const notice = String(order.wb_status_code) === '-1' ? NOTICES.accept : NOTICES[tab];
    return { order, group, status, notice };
  });
}

/** An order of no group is listed among all, but counted nowhere. */
export const countOn = (tab: RepairTab, orders: readonly ServiceOrder[]) =>
  cardsOn(tab, orders).filter(({ group }) => group).length;
