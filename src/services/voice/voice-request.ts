import { ControlType } from '../../core/codes/device-codes';
import { sameIuId } from '../../core/ids';
import type { ControlRequest } from '../../core/records/command';
import type { PhoneLocation } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { type SemanticCommand, UNIT_TYPE } from '../../platform/speech/engine';
import { controlPosition } from '../control/control-request';
import { type VoiceDevices, getIuSnByDeviceId } from './device-report';
import { pairsOf } from './voice-answer';
import { getPlcControlJson } from './voice-types';

/** From the engine's values to those of the units. */
const MODES = new Map(Object.entries({ 1: 0, 2: 1, 4: 2, 8: 3, 16: 4, 260: 8, 516: 9 }));
const WINDS = new Map(Object.entries({ 1: 0, 2: 1, 4: 2, 8: 3 }));
const LOUVRES = new Map(Object.entries({ 0: '1', 2: '2', 4: '3', 6: '4', 8: '5', 10: '6', 12: '7', 1: '0' }));

export const getModeValue = (value: string) => MODES.get(value) ?? '';
export const getWindValue = (value: string) => WINDS.get(value) ?? '';
/** No command code uses this: the louvres cannot be set by voice. */
export const getLouvreValue = (value: string) => LOUVRES.get(value) ?? '-';

const UNIT_CHANGES = new Map<string, (value: string) => object>([
  ['9', (value) => ({ onoff: parseInt(value, 10) })],
  ['10', (value) => ({ mode: getModeValue(value) })],
  ['11', (value) => ({ wind: getWindValue(value) })],
  ['12', (value) => ({ temp: parseFloat(value) })],
]);
const SWITCH_CODES = ['1', '2', '23'];

/** Hears why a command was passed over. */
type Log = (line: string) => void;

/** What one command adds to the group of its gateway. */
interface Share {
  tiroCode: string;
  items: object[];
}

/** The request for indoor units, with one item for each change. Nothing where there is nothing to send. */
export function parseIuVoice(commands: SemanticCommand[], devices: VoiceDevices, log: Log) {
  const shares = commands.flatMap(({ deviceType, deviceID, command }): Share[] => {
    if (deviceType !== UNIT_TYPE) {
      log('暂不支持语音控制此类设备!');
      return [];
    }
    const [tiroCode, systemNo, iuNo] = deviceID.split('|');
    if (iuNo === undefined) return [];
    const unit = devices.iuAllList.findLast(({ iuId }) => sameIuId(iuId, tiroCode + systemNo + iuNo));
    const address = {
      systemNo,
      iuNo,
      iuSn: getIuSnByDeviceId(devices, deviceID),
      iuType: unit?.iuType ?? '',
    };
    const items = validPairs(command, log).flatMap(([code, value]) => {
      const change = UNIT_CHANGES.get(code);
      return change ? [{ ...address, ctrlJson: change(value) }] : [];
    });
    return [{ tiroCode, items }];
  });
  return requestOf(shares, devices, (iuCtrlInfo) => ({ iuCtrlInfo }));
}

/** The request for accessories, for which every command is taken. Nothing where there is nothing to send. */
export function parsePlcVoice(commands: SemanticCommand[], devices: VoiceDevices, log: Log) {
  const shares = commands.flatMap(({ deviceType, deviceID, command }): Share[] => {
    const [tiroCode, plcCode] = deviceID.split('|');
    if (plcCode === undefined) return [];
    const accessory = devices.plcAllList.findLast((one) => one.plcCode === plcCode);
    const plcType = accessory ? Number(accessory.plcType) : null;
    const items = validPairs(command, log)
      .filter(([code]) => SWITCH_CODES.includes(code))
      .map(([, value]) => getPlcControlJson(plcType, deviceType, parseInt(value, 10)))
      .map((ctrlJson) => ({ plcCode, plcType, ctrlJson }));
    return [{ tiroCode, items }];
  });
  return requestOf(shares, devices, (plcCtrlInfo, mac) => ({
    plcGatewayMac: mac || '0',
    iuCtrlInfo: [],
    plcCtrlInfo,
  }));
}

function validPairs(command: string, log: Log) {
  const pairs = pairsOf(command);
  if (!pairs) log('指令识别失败!');
  return pairs ?? [];
}

/** One group for each gateway, in the order in which they were named. A sentence is sent whole or not at all. */
function requestOf(
  shares: Share[],
  { deviceList }: VoiceDevices,
  contentOf: (items: object[], mac: unknown) => object,
): ControlRequest | undefined {
  const groups = new Map<string, object[]>();
  for (const { tiroCode, items } of shares) groups.set(tiroCode, [...(groups.get(tiroCode) ?? []), ...items]);
  if (!groups.size || [...groups.values()].some((items) => !items.length)) return undefined;

  const ctrlList = [...groups].map(([tiroCode, items]) => {
    const gateway = deviceList.find((one) => one.tiroCode === tiroCode);
    return {
      tiroCode,
      deviceType: gateway?.type ?? '',
      versionModbusProtocol: gateway?.versionModbusProtocol ?? 0,
      ...contentOf(items, gateway?.plcGatewayMac),
    };
  });
  // Looser than other commands: a group of units has no list of accessories, and a value may be the empty text.
  return {
    homeId: StaticVariable.currentHomeId,
    ctrlType: ControlType.VOICE_CONTROL,
    ...positionOf(StaticVariable.ctrlLocationObj),
    ctrlList,
  } as ControlRequest;
}

/** The phone's own position or none; the home's never stands in for it. */
function positionOf(phone: PhoneLocation | null) {
  if (phone?.regionCode?.length !== 6) return {};
  const blank = { positionLng: 0, positionLat: 0, position1: '', position2: '', positionCity: '' };
  return controlPosition(phone, blank);
}
