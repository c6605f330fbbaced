import { isPresent, sameId } from '../../core/ids';
import type { ControlRequest, DeviceChange, PlcControlJson } from '../../core/records/command';
import { takenSettings } from './settings';

/** Devices have carried a command out and reported it by then. */
export const REACTION_TIME = 30_000;

/** What a command asks of one device, in the words in which that device will report it. */
export interface Order extends DeviceChange {
  tiroCode: string;
  /** The service has taken it. */
  isAccepted?: boolean;
  /** Until then the device may still be on its way there. */
  until: number;
  /** By which the result of an accepted command is asked for. */
  vxiotToken?: string;
}

/** By the fields of a device's state, the orders that may still change them, oldest first. */
export type Orders = Partial<Record<string, readonly Order[]>>;

type Fields = Partial<Record<string, unknown>>;

export function ordersOf({ ctrlList }: Pick<ControlRequest, 'ctrlList'>): Order[] {
  return ctrlList.flatMap(({ tiroCode = '', iuCtrlInfo, plcCtrlInfo }) => [
    ...(iuCtrlInfo ?? []).map(({ systemNo, iuNo, ctrlJson }) =>
      order(tiroCode, tiroCode + systemNo + iuNo, takenSettings(ctrlJson)),
    ),
    ...(plcCtrlInfo ?? []).map(({ plcCode, ctrlJson }) => order(tiroCode, plcCode, takenWays(ctrlJson))),
  ]);
}

/** A unit's id is made of its gateway's code, its system and its number. */
export function order(tiroCode: string, device: string, state: Order['state']): Order {
  return { tiroCode, device: device.toUpperCase(), state, until: Infinity };
}

function takenWays(command: PlcControlJson): PlcControlJson {
  const ways = Object.entries(command).filter(([way, value]) => isPresent(value) && !way.endsWith('Minute'));
  return Object.fromEntries(ways.map(([way, value]) => [way, Number(value)]));
}

export function withOrder(orders: Orders, order: Order): Orders {
  const added = Object.keys(order.state).map((field) => {
    const others = (orders[field] ?? []).filter(({ until }) => Date.now() < until);
    return [field, [...others, order]];
  });
  return { ...orders, ...Object.fromEntries(added) };
}

/** What may still come of a device that now reports `now` and before that reported `before`. */
export function ordersAfter(orders: Orders, before: Fields, now: Fields): Orders {
  const carriedOut = new Set<Order>();
  const left = Object.entries(orders).map(([field, list = []]) => {
    // It says the same as before the command, and may have reported something else: it has not come to this yet.
    if (!isPresent(before[field]) || !isPresent(now[field]) || sameId(before[field], now[field]))
      return [field, list] as const;
    const done = list.findIndex((order) => sameId(valueOf(order, field), now[field]));
    if (isWay(field)) for (const order of list.slice(0, done + 1)) carriedOut.add(order);
    // Somebody else's wish ends what was accepted before it.
    return [field, done < 0 ? list.filter(({ isAccepted }) => !isAccepted) : list.slice(done + 1)] as const;
  });
  // An accessory sets all its ways at once, so one of them shows that the command was carried out for the others, too.
  return Object.fromEntries(
    left.map(([field, list]) => [field, list.filter((order) => !carriedOut.has(order))]),
  );
}

/** Lays what was accepted, and has not had its time yet, over what a device reports. */
export function withAccepted<S extends object>(state: S, orders: Orders): S {
  const standing = Object.entries(orders).flatMap(([field, list = []]) => {
    const order = list.findLast(({ isAccepted, until }) => isAccepted && Date.now() < until);
    return order ? [[field, valueOf(order, field)]] : [];
  });
  return standing.length ? { ...state, ...Object.fromEntries(standing) } : state;
}

const isWay = (field: string) => field.startsWith('onoff');
const valueOf = (order: Order, field: string) => (order.state as Fields)[field];
