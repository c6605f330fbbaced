import { format } from 'date-fns/format';
import type { Rows, ServiceOrder, ServiceReply } from '../../core/records/service-order';

/** How far an order is, in this order. */
export const STATUS_GROUPS = ['accept', 'dispatch', 'service', 'estimate'] as const;
export type ServiceOrderStatusGroup = (typeof STATUS_GROUPS)[number];

const CANCELLED = ['50', '51', '52'];
export const EVALUATED = '100';

const CODES: Record<ServiceOrderStatusGroup, string[]> = {
  accept: ['-1', '0'],
  dispatch: ['1', '2'],
  service: ['3', '4', '5', '6'],
  estimate: [...'7 8 9 10 11 12 13 14 15 16 17 20 30 49'.split(' '), ...CANCELLED, EVALUATED],
};

export function groupOf(code: string | undefined): ServiceOrderStatusGroup | undefined {
  return STATUS_GROUPS.find((group) => CODES[group].includes(String(code)));
}

/** Reservations are never evaluated: for them that code belongs to no group. */
export function reservationGroupOf(code: string | undefined): ServiceOrderStatusGroup | undefined {
  return String(code) === EVALUATED ? undefined : groupOf(code);
}

export const isCancelled = (code: string | undefined) => CANCELLED.includes(String(code));

/** A repair has no number until it is accepted, and is asked for by the id of its request until then. */
export function repairQuery({ wb_id, order_id, wb_status_code }: ServiceOrder) {
  return groupOf(wb_status_code) === 'accept' ? { wb_id, order_id: '' } : { wb_id: '', order_id };
}

/** The rows of a list reply; none where the server sent anything else. Rows without a record are passed over. */
export function rowsOf<Row>(reply: ServiceReply<Rows<Row>> | undefined): Row[] {
  return Array.isArray(reply?.data) ? reply.data.filter((row) => !!row) : [];
}

/** "138****8000". */
export function maskedPhone(phone: string | undefined): string {
  const text = String(phone ?? '');
  return `${text.slice(0, 3)}****${text.slice(7)}`;
}

/** A date of the server in the app's form. What cannot be read is shown as it came. */
export function formatServiceDate(value: string | number | undefined, pattern = 'yyyy-MM-dd'): string {
  const text = String(value ?? '');
  const date = dateOf(text.trim());
  return date ? format(date, pattern) : text;
}

/** Read field by field: `new Date` takes "2024-05-01" for midnight in Greenwich, the day before in the west. */
function dateOf(text: string): Date | undefined {
  if (/^\d{11,14}$/.test(text)) return new Date(Number(text));
  const fields = /^(\d{4})[-/](\d\d?)[-/](\d\d?)(?:[ T](\d\d?):(\d\d)(?::(\d\d))?.*)?$/.exec(text);
  if (!fields) return undefined;
  const [year, month, day, hour, minute, second] = fields.slice(1).map((field) => Number(field ?? 0));
  const date = new Date(year, month - 1, day, hour, minute, second);
  return date.getMonth() === month - 1 && date.getDate() === day ? date : undefined;
}
