import { sameId } from '../../../core/ids';
import type { GatewayRecord, PlcRecord } from '../../../core/records/home';
import type { PhoneLocation } from '../../../core/records/session';
import { OVARO_NB_VERSION } from '../../binding/accessories/host-gateways';
import { syncPosition } from '../../binding/phone-position';

/** The values of an accessory's `syncFlg`: its gateway has taken it over, or not yet. */
export const SYNCED = '1';
export const WAITING = '0';

export function filterPlc({ plcList }: GatewayRecord, state: typeof SYNCED | typeof WAITING): PlcRecord[] {
  return plcList?.filter(({ syncFlg }) => sameId(syncFlg, state)) ?? [];
}

/** An older gateway could never take them over, so nothing waits there. */
export function waitingAt(gateway: GatewayRecord): PlcRecord[] {
  const takesAccessories = Number(gateway.versionModbusProtocol) >= OVARO_NB_VERSION;
  return takesAccessories ? filterPlc(gateway, WAITING) : [];
}

/** Makes a gateway take over all that waits. */
export function syncRequest(homeId: number | string, gateway: GatewayRecord, phone: PhoneLocation | null) {
  return {
    homeId,
    ctrlType: sameId(gateway.versionModbusProtocol, 11) ? 'VX704' : 'VX703',
    tiroCode: gateway.tiroCode,
    plcOperateCount: 0,
    plcCodeList: filterPlc(gateway, WAITING).map(({ plcCode, plcType }) => ({ plcCode, plcType })),
    ...syncPosition(phone),
  };
}
