import { PlcType } from '../../../core/codes/device-codes';

const { ONE_KEY_LIGHT, MONORAIL_CURTAIN, AMPERE_SOCKET_10, ONE_KEY_SCENE_PANEL } = PlcType;

/** Each name holds from its kind up to the next one's. */
const DEFAULT_NAMES: [PlcType, string][] = [
  [ONE_KEY_LIGHT, '灯控开关'],
  [MONORAIL_CURTAIN, '窗帘开关'],
  [AMPERE_SOCKET_10, '智能插座'],
  [ONE_KEY_SCENE_PANEL, '场景面板'],
];

export function getPlcDefaultName(plcType: PlcType): string {
  return DEFAULT_NAMES.findLast(([from]) => plcType >= from)?.[1] ?? '';
}

/** One accessory of those that are handed to a gateway together. */
export interface PlcBatchItem {
  plcCode: string;
  plcName: string;
  plcType: PlcType;
  plcGroupName: string;
  /** The gateway has taken it over. */
  configSuccess: boolean;
}
