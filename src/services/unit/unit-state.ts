import { sameId } from '../../core/ids';
import type { GatewayOnline } from '../../core/records/home';
import type { IuStatusRecord } from '../../core/records/unit';
import { isOffline } from '../device/gateways';

/** A ventilation unit with modes of its own and without a set temperature. */
export function isFullHeat(iuType: string | undefined): boolean {
  return iuType === '4D';
}

/** Has neither a mode nor a temperature to set. */
export function isHeatExchanger(iuType: string | undefined): boolean {
  return iuType === '0D';
}

/** The alarm codes by which a gateway says that it cannot reach the unit. */
const OFFLINE_ALARMS = ['60', '61', '64', '65'];

/** Demonstration mode does not ask: there the record's own `offline` stands. */
export function isUnitOffline(
  unit: Pick<IuStatusRecord, 'iu35Alarm' | 'tiroCode'>,
  gateways: readonly GatewayOnline[] = [],
): boolean {
  return OFFLINE_ALARMS.includes(unit.iu35Alarm ?? '') || isGatewayOffline(unit.tiroCode, gateways);
}

/** A gateway that nobody has asked for yet counts as online. */
export function isGatewayOffline(tiroCode: string | undefined, gateways: readonly GatewayOnline[]): boolean {
  const gateway = gateways.find((one) => sameId(one.tiroCode, tiroCode));
  return !!gateway && isOffline(gateway);
}

export function isFaulty(unit: Pick<IuStatusRecord, 'iu34Status01'>): boolean {
  return sameId(unit.iu34Status01, 3);
}
