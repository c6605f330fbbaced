import { sameId } from '../../core/ids';
import type { GatewayOnline, GatewayRecord } from '../../core/records/home';
import type { Flag } from '../../core/records/session';

/** How requests about several gateways name them. */
export interface GatewayEntry {
  tiroCode: string;
  deviceType: string;
}

/** What the service says about a gateway: 1 when it can be reached. */
export interface OnlineEntry {
  tiroCode: string;
  online: Flag;
}

export function gatewayEntries(gateways?: Pick<GatewayRecord, 'tiroCode' | 'type'>[]): GatewayEntry[] {
  return (gateways ?? []).map(({ tiroCode, type }) => ({ tiroCode, deviceType: type }));
}

/** The first entry of each gateway. */
export function dealTiroCodeList<T extends { tiroCode: string }>(entries: readonly T[]): T[] {
  const codes = entries.map(({ tiroCode }) => tiroCode);
  return entries.filter(({ tiroCode }, index) => codes.indexOf(tiroCode) === index);
}

export function isOffline({ lastOnline }: GatewayOnline): boolean {
  return lastOnline === false || sameId(lastOnline, 0);
}
