import { PlcType } from '../../core/codes/device-codes';
import { sameId } from '../../core/ids';
import { ControlRequest, DeviceControlItem } from '../../core/records/command';
import type { GatewayRecord, SmartScene } from '../../core/records/home';
import type { PhoneLocation } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { controlPosition } from '../control/control-request';

/** From where a scene is run: the two places send different things along. */
export type RunPlace = 'dashboard' | 'list';

/** The scene types that can be run. All others are sent without a code. */
const RUN_TYPES = ['1', '2', '3', '4', '5', 'A', 'B', 'D', 'E'];

export const canBeRun = (type: string) => RUN_TYPES.includes(type);

export function confirmCtrlType(type: string): string {
  return canBeRun(type) ? `VX43${type}` : '';
}

/** One command for everything that the scene sets, in the order of the home's gateways. */
export function sceneRequest(
  scene: SmartScene,
  gateways: readonly GatewayRecord[],
  place: RunPlace,
): ControlRequest {
  const isFromList = place === 'list';
  const position = StaticVariable.ctrlLocationObj;
  const ctrlList = gateways
    .map((gateway) => gatewayShare(scene, gateway, isFromList))
    .filter(({ iuCtrlInfo, plcCtrlInfo }) => iuCtrlInfo.length || plcCtrlInfo.length);
  if (isFromList && ctrlList.length) {
    ctrlList[0].pushFlg = true;
    ctrlList[0].plcGatewayMac = gateways[0].plcGatewayMac as string | undefined;
  }
  return Object.assign(new ControlRequest(), {
    homeId: isFromList ? scene.homeId : StaticVariable.currentHomeId,
    ctrlType: confirmCtrlType(scene.type),
    ctrlList,
    ...(isFromList && isWhole(position) ? controlPosition(position) : {}),
  });
}

function gatewayShare(scene: SmartScene, gateway: GatewayRecord, keepsPanels: boolean): DeviceControlItem {
  const { tiroCode, type, versionModbusProtocol } = gateway;
  const isHere = (action: { tiroCode: string }) => sameId(action.tiroCode, tiroCode);
  const share = Object.assign(new DeviceControlItem(), { tiroCode, deviceType: type, versionModbusProtocol });
  share.iuCtrlInfo = (scene.iuList ?? [])
    .filter(isHere)
    .map(({ systemNo, iuNo, iuSn, iuType, ctrlJson }) => ({ systemNo, iuNo, iuSn, iuType, ctrlJson }));
  share.plcCtrlInfo = (scene.plcList ?? [])
    .filter(isHere)
    .filter(({ plcType }) => keepsPanels || !sameId(plcType, PlcType.FOUR_KEY_SCENE_PANEL))
    .map(({ plcCode, plcType, ctrlJson }) => ({ plcCode, plcType, ctrlJson }));
  return share;
}

/** A phone that knows its place only halfway sends none. */
export function isWhole(position: PhoneLocation | null): boolean {
  return !!position?.provinceName && position.regionCode?.length === 6;
}
