/*
 * Supplies made-up lamp, curtain and socket records to pages that expect real accessories. The
 * records are layered from shared samples, and callers get a copy of the one they name.
 */
import { PlcType } from '../../core/codes/device-codes';
import {
  NO_PANEL_SCENES,
  SAMPLE_CARD,
  SAMPLE_CURTAIN,
  SAMPLE_LAMP,
  SAMPLE_SOCKET,
  SAMPLE_TIMERS,
} from '../accessories/sample-records';
import type { PlcData } from '../accessories/ways';

const card = { ...SAMPLE_CARD, tiroCode: '861500040000001', onoffPlug: 0 };

/**
 * Later spreads win, so the values written here replace those of the samples above them.
 */
const withWays = {
  ...card,
  ...SAMPLE_TIMERS,
  ...NO_PANEL_SCENES,
  ...{ plcCode: 'ab12as', tiroName: 'TIRO名字', deviceBrand: 1 },
  ...{ onoffLamp1: 1, onoffLamp2: 0, onoffCurtain1: 0, onoffCurtain2: 0, plugElecValue: 0, plugAlarm: 0 },
  ...{ timerSimpleFlg1: '0', timerSimpleMinute3: 0, timerSimpleMinute4: 0 },
  ...{ timerSimpleTime1: 0, timerSimpleTime2: 0, timerSimpleTime3: 0, timerSimpleTime4: 0 },
  ...{ systemTime: 1605490521466, updateTime: 123123123231 },
  ...{ statusTimeStr: '12312312', timestamp: 12321312312 },
  ...{ regionCode: '0', alcpVersion: '0', manufacturer: '0', softWareVersion: '0', carrierWareVersion: '0' },
};

/**
 * The lamp turns `timerSimpleFlg1` back to '1' and sets a time over the shared zeros. The socket
 * builds on `card` alone and thus takes nothing from `withWays`.
 */
const CARDS = {
  lamp: {
    ...withWays,
    ...SAMPLE_LAMP,
    ...{ plcName: '虚拟智能灯光', plcType: PlcType.TWO_KEY_LIGHT, deviceType: 3 },
    ...{ timerSimpleFlg1: '1', timerSimpleTime1: 1605490838466 },
  },
  curtain: {
    ...withWays,
    ...SAMPLE_CURTAIN,
    ...{ plcName: '虚拟智能窗帘', plcType: PlcType.MONORAIL_CURTAIN, deviceType: 6 },
  },
  socket: {
    ...card,
    ...SAMPLE_SOCKET,
    ...{ plcName: '虚拟智能插座', plcType: PlcType.AMPERE_SOCKET_10, plcCode: '1' },
    ...{ deviceType: '1', deviceBrand: '1', tiroName: '空调机组452', homeId: 102356 },
    ...{ ctrlJson1: { onoff: '1' }, alarmCrossRatio: null },
    ...{ updateTime: '', statusTimeStr: '2020-12-24 16:42:26', timestamp: 1608799346279 },
  },
};
export type VirtualAccessory = keyof typeof CARDS;

/** A new card every time: the accessory's page changes the one that it is given. */
export function virtualAccessory(kind: VirtualAccessory): PlcData {
  // The copy has to be deep: a shallow one would still share nested objects such as the socket's
  // `ctrlJson1`. Typing it as `object` lets the cast pass without the compiler comparing fields.
  const sample: object = structuredClone(CARDS[kind]);
  return sample as PlcData;
}
