import { PlcType } from '../../core/codes/device-codes';
import { SceneType } from '../../core/codes/scene-types';
import type { PlcControlJson } from '../../core/records/command';
import { WAYS } from '../accessories/ways';

/** A device that was picked for a scene. */
interface Picked {
  /** Its editor lets the user change what it is to do. */
  canChangeSetting?: boolean;
}

export interface AccessoryToSet extends Picked {
  plcType: PlcType;
  ctrlJson?: PlcControlJson;
}

export interface UnitToSet extends Picked {
  iuType?: string;
  onoff?: unknown;
  wind?: unknown;
  tempUp?: unknown;
  ctrlJson?: object;
}

const OFF_AFTER = 60;

const everyWay = (lamps: number, curtains: number, socket: number): PlcControlJson => ({
  onoffLamp1: lamps,
  onoffLamp2: lamps,
  onoffLamp3: lamps,
  onoffLamp4: lamps,
  onoffCurtain1: curtains,
  onoffCurtain2: curtains,
  onoffPlug: socket,
});

const OFF_TIMERS = {
  onoffLamp1Minute: OFF_AFTER,
  onoffLamp2Minute: OFF_AFTER,
  onoffLamp3Minute: OFF_AFTER,
  onoffLamp4Minute: OFF_AFTER,
  onoffPlugMinute: OFF_AFTER,
};

/** What each type of scene stands for. In the others an accessory starts as it is now. */
const ACCESSORY_DEFAULTS: Partial<Record<string, PlcControlJson>> = {
  1: everyWay(0, 0, 0),
  2: everyWay(1, 0, 1),
  3: { ...everyWay(0, 0, 0), onoffLamp3: 1, onoffLamp4: 1 },
  4: everyWay(0, 0, 0),
  A: everyWay(0, 1, 0),
  B: { ...everyWay(1, 0, 0), ...OFF_TIMERS },
  C: everyWay(0, 1, 0),
  D: everyWay(1, 0, 1),
  E: everyWay(1, 0, 1),
};

/** The kinds of units that bring fresh air. */
const VENTILATING = ['06', '56', '0D', '1D', '3D', '4D'];
const wakeUp = ({ iuType = '' }: UnitToSet) => ({ onoff: VENTILATING.includes(iuType) ? 1 : 0 });

const UNIT_DEFAULTS: Partial<Record<string, (unit: UnitToSet) => UnitToSet>> = {
  1: () => ({ onoff: 0 }),
  A: wakeUp,
  C: wakeUp,
  D: ({ ctrlJson }) => ({ tempUp: 1, ctrlJson: { ...ctrlJson, tempUp: 1 } }),
  E: () => ({ wind: '3' }),
};

/** Only the ways that this kind of accessory has, in a before-sleep scene with their off-timers. Panels have none. */
export function settingPlcByType(
  states: PlcControlJson,
  type: string,
  plcType: PlcType,
): PlcControlJson | undefined {
  const ways = WAYS[plcType];
  if (!ways) return undefined;
  const timers = type === SceneType.BEFORE_SLEEP ? ways.map((way) => `${way}Minute`) : [];
  const kept: string[] = [...ways, ...timers];
  return Object.fromEntries(Object.entries(states).filter(([field]) => kept.includes(field)));
}

/** Gives the accessory itself what a scene of this type does with its like. */
export function dealPlcSettingParmaBySmartType<T extends AccessoryToSet>(type: string, accessory: T): T {
  if (type !== SceneType.SLEEP_MANAGEMENT) {
    const states = ACCESSORY_DEFAULTS[type] ?? accessory.ctrlJson ?? {};
    accessory.ctrlJson = settingPlcByType(states, type, accessory.plcType);
  }
  return Object.assign(accessory, { canChangeSetting: true });
}

/** Gives the unit itself what a scene of this type does with its like. */
export function dealIuSettingParmaBySmartType<T extends UnitToSet>(type: string, unit: T): T {
  return Object.assign(unit, UNIT_DEFAULTS[type]?.(unit), { canChangeSetting: true });
}

/** Takes the scene panels out of the list itself: no type of scene can set them. */
export function dealDeviceListBySmartType<T extends { plcType: PlcType }>(accessories: T[]): T[] {
  const others = accessories.filter(({ plcType }) => plcType <= PlcType.AMPERE_SOCKET_16);
  accessories.splice(0, accessories.length, ...others);
  return accessories;
}
