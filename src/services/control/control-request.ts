import type { ControlType } from '../../core/codes/device-codes';
import { isPresent } from '../../core/ids';
import { ControlRequest, DeviceControlItem } from '../../core/records/command';
import type { IuControlInfo, PlcControlInfo } from '../../core/records/command';
import type { PhoneLocation } from '../../core/records/session';

/** How a command names the gateway of its device. */
export type GatewayAddress = Pick<
  DeviceControlItem,
  'deviceType' | 'tiroCode' | 'versionModbusProtocol' | 'plcGatewayMac'
>;

/** The one device that a command changes. */
export type ControlledDevice = { iu: IuControlInfo } | { plc: PlcControlInfo };

type Position = Pick<
  ControlRequest,
  'regionCode' | 'positionLng' | 'positionLat' | 'position1' | 'position2' | 'positionCity'
>;

/** Where the command comes from: the phone's position, and the home's for every part that the phone lacks. */
export function controlPosition(phone: PhoneLocation | null, home?: Position): Position {
  const names = [phone?.provinceName, phone?.cityName, phone?.districtName].filter(isPresent).join('');
  return {
    regionCode: phone?.regionCode || home?.regionCode,
    positionLng: phone?.lng ?? home?.positionLng,
    positionLat: phone?.lat ?? home?.positionLat,
    position1: names || home?.position1,
    position2: phone?.position2 || home?.position2,
    positionCity: phone?.cityName || home?.positionCity,
  };
}

export function singleControlRequest(
  homeId: number | string,
  ctrlType: ControlType,
  position: Position,
  gateway: GatewayAddress,
  device: ControlledDevice,
): ControlRequest {
  const item = Object.assign(new DeviceControlItem(), gateway);
  if ('iu' in device) item.iuCtrlInfo.push(device.iu);
  else item.plcCtrlInfo.push(device.plc);
  return Object.assign(new ControlRequest(), { homeId, ctrlType, ...position, ctrlList: [item] });
}
