import type { PlcType } from '../codes/device-codes';
import type { IuStatusRecord } from './unit';

/** The changed fields of one indoor unit; only what changes is sent. */
export interface IuControlJson {
  onoff?: number;
  mode?: number;
  temp?: number;
  wind?: number;
  humi?: number;
  /** One character for each extra function, "1" for on. */
  afCtrl?: string;
  adCtrl1?: string;
  adCtrl2?: string;
  adCtrl3?: string;
  adCtrl4?: string;
  /** In scenes: degrees by which the set temperature is raised, and lowered. */
  tempUp?: number;
  tempDown?: number;
  /** In sleep curves: 1 a degree cooler as sleep deepens, 2 a degree warmer. */
  curveMode?: number;
  iu37Bit1Rg?: number;
  rgCtrl?: number;
  iu37Bit78?: string;
  fxCtrl?: string;
  resetClean?: string;
}

/** One indoor unit's address in a command, and what changes there. */
export interface IuControlInfo {
  iuNo: string;
  systemNo: string;
  iuSn?: string;
  iuType?: string;
  ctrlJson: IuControlJson;
}

/** Target states of an accessory's ways: 1 on, 0 off. */
export interface PlcControlJson {
  onoffLamp1?: number;
  onoffLamp2?: number;
  onoffLamp3?: number;
  onoffLamp4?: number;
  onoffCurtain1?: number;
  onoffCurtain2?: number;
  onoffPlug?: number;
  /** In scenes: minutes after which the way goes off again; 0 for never. */
  onoffLamp1Minute?: number;
  onoffLamp2Minute?: number;
  onoffLamp3Minute?: number;
  onoffLamp4Minute?: number;
  onoffPlugMinute?: number;
}

export interface PlcControlInfo {
  plcCode: string;
  plcType: PlcType;
  ctrlJson: PlcControlJson;
}

/** One gateway's share of a command. */
export class DeviceControlItem {
  iuCtrlInfo: IuControlInfo[] = [];
  plcCtrlInfo: PlcControlInfo[] = [];
  declare deviceType?: string | number;
  declare tiroCode?: string;
  declare versionModbusProtocol?: number;
  declare plcGatewayMac?: string;
  /** Sent with a scene that is run from the list of scenes. */
  declare pushFlg?: boolean;
}

/** The body of every device command. */
export class ControlRequest {
  ctrlList: DeviceControlItem[] = [];
  declare homeId?: number | string;
  declare ctrlType?: string;
  declare regionCode?: string;
  declare positionLng?: number;
  declare positionLat?: number;
  declare position1?: string;
  declare position2?: string;
  declare positionCity?: string;
}

/** What holds now of some fields of a device's state, whatever the device said last. */
export interface DeviceChange {
  /** A unit's `iuId` or an accessory's `plcCode`, in upper case. */
  device: string;
  state: Partial<IuStatusRecord> & PlcControlJson;
}

/** What the service answers to an accepted command: the token to ask for the result with. */
export interface ControlAck {
  tiroCode: string;
  vxiotToken: string;
}

/** "1" failed, "2" done, anything else is still under way. */
export interface ControlResult {
  moduleResult: string;
  moduleErrorCode?: string;
  moduleError?: string;
  moduleTime?: number;
}

export interface StatusQueryItem {
  iuId: string;
  /** The `roundTime` last received, or 0 for the whole state. */
  timestamp: number;
}

export interface StatusQueryGroup {
  tiroCode: string;
  iuIds: StatusQueryItem[];
}

/** Asks for the states that changed since the given times. */
export class StatusQuery {
  iuIdList: StatusQueryGroup[] = [];
  plcList: { plcCode: string; tiroCode: string; timestamp: number }[] = [];
  boxList: { boxCode: string; timestamp: number }[] = [];
  declare noNetTip?: boolean;
}

export interface PlcSimpleTimerParam {
  homeId: number | string;
  plcCode: string;
  timerNo: number;
  timerSimpleTime: number;
}

/** Renames an accessory or one of its ways; one name field a request. */
export interface PlcRenameRequest {
  plcCode: string;
  homeId: number;
  plcName?: string;
  plcName1?: string;
  plcName2?: string;
  plcName3?: string;
  plcName4?: string;
}
