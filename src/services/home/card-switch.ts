import { sameId } from '../../core/ids';
import type { ControlledDevice, GatewayAddress } from '../control/control-request';
import type { IuCard, PlcCard } from './device-card';
import type { HomeIndex } from './home-index';

/** What a tap on the switch of a unit or socket asks for. One whose state is not known is switched on. */
export function oppositeOf(card: IuCard | PlcCard): 0 | 1 {
  return sameId(card.deviceType2 === 'iu' ? card.iu28Onoff : card.onoffPlug, 1) ? 0 : 1;
}

/** Whom the command of a card's switch goes to, and what it says. */
export function switchOrder(
  card: IuCard | PlcCard,
  target: 0 | 1,
  records: HomeIndex,
): { gateway: GatewayAddress; device: ControlledDevice } {
  const gateway = gatewayOf(card, records);
  if (card.deviceType2 === 'plc') {
    const { plcCode, plcType } = card;
    return { gateway, device: { plc: { plcCode, plcType, ctrlJson: { onoffPlug: target } } } };
  }
  const { iuNo, systemNo } = card;
  const { iuSn, iuType } = records.unit(card.iuId) ?? {};
  return { gateway, device: { iu: { iuNo, systemNo, iuSn, iuType, ctrlJson: { onoff: target } } } };
}

function gatewayOf({ tiroCode }: IuCard | PlcCard, records: HomeIndex): GatewayAddress {
  const gateway = records.gateway(tiroCode);
  if (!gateway) return { tiroCode };
  const { type, versionModbusProtocol, plcGatewayMac } = gateway;
  return {
    tiroCode,
    deviceType: String(type),
    versionModbusProtocol: versionModbusProtocol ?? undefined,
    plcGatewayMac: String(plcGatewayMac || 0),
  };
}
