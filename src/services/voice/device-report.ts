import type { GatewayRecord, HomeDetail, PlcRecord } from '../../core/records/home';
import type { IuFunctionRecord } from '../../core/records/unit';
import { UNIT_TYPE, type VoiceDeviceEntry } from '../../platform/speech/engine';
import { VOICE_KINDS } from './voice-types';

/** The devices of a home that can be spoken to, each with the code of its gateway. */
export interface VoiceDevices {
  deviceList: GatewayRecord[];
  iuAllList: IuFunctionRecord[];
  plcAllList: PlcRecord[];
}

export function voiceDevicesOf(home: Pick<HomeDetail, 'deviceList'> | undefined): VoiceDevices {
  const deviceList = home?.deviceList ?? [];
  const behindGateways = <T>(listOf: (gateway: GatewayRecord) => T[] | undefined) =>
    deviceList.flatMap((gateway) =>
      (listOf(gateway) ?? []).map((device) => ({ ...device, tiroCode: gateway.tiroCode })),
    );
  return {
    deviceList,
    iuAllList: behindGateways(({ iuList }) => iuList),
    plcAllList: behindGateways(({ plcList }) => plcList),
  };
}

const voiceIdOf = ({ tiroCode, systemNo, iuNo }: IuFunctionRecord) => `${tiroCode}|${systemNo}|${iuNo}`;

export function getIuSnByDeviceId({ iuAllList }: VoiceDevices, deviceId: string): string {
  return iuAllList.findLast((unit) => voiceIdOf(unit) === deviceId)?.iuSn ?? '';
}

/** What the speech engine is told: the units, then each accessory as a whole and way by way. */
export function reportOf({ iuAllList, plcAllList }: VoiceDevices): VoiceDeviceEntry[] {
  const units = iuAllList.map((unit) => entry(voiceIdOf(unit), UNIT_TYPE, unit.iuName));
  return [...units, ...plcAllList.flatMap(accessoryEntries)];
}

function accessoryEntries(accessory: PlcRecord): VoiceDeviceEntry[] {
  const { tiroCode, plcCode, plcType, plcName, plcName1, plcName2, plcName3, plcName4 } = accessory;
  const kind = VOICE_KINDS[plcType];
  if (!kind) return [];
  const id = `${tiroCode}|${plcCode}`;
  const wayNames = [plcName1, plcName2, plcName3, plcName4];
  const ways = kind.ways.map(({ type }, way) => entry(id, type, plcName, wayNames[way]));
  return [entry(id, kind.whole, plcName), ...ways];
}

function entry(deviceID: string, deviceType: string, ...names: (string | undefined)[]): VoiceDeviceEntry {
  return { wifiID: '', deviceID, deviceType, nickName: names.join('') };
}

/** The keys of the texts that ask for better names: one of digits alone, such as "00-01", is hard to recognise. */
export function nameWarnings({ iuAllList, plcAllList }: VoiceDevices): string[] {
  const isNumber = (name?: string) => /^\d+$/.test((name ?? '').replaceAll('-', ''));
  return [
    ...(iuAllList.some(({ iuName }) => isNumber(iuName)) ? ['VOICE.VOICE_IN_TIP'] : []),
    ...(plcAllList.some(({ plcName }) => isNumber(plcName)) ? ['VOICE.VOICE_IN_TIP_2'] : []),
  ];
}
