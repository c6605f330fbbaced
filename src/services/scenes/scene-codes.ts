import { isPresent, sameId } from '../../core/ids';
import type { Code } from '../../core/records/scene';
import { isFullHeat } from '../unit/unit-state';

/** The modes as scenes number them. From 9 on they are not those of `MODE_CODE`. */
export enum SceneMode {
  MODE_AUTO = 0,
  MODE_COLD = 1,
  MODE_WET = 2,
  MODE_WIND = 3,
  MODE_HOT = 4,
  MODE_AUTO_WET = 5,
  MODE_DRY_WET = 6,
  MODE_STRONG_WET = 7,
  MODE_COOL_WET = 8,
  MODE_YEAR_WET = 9,
  MODE_HEAT = 10,
}

export enum SceneWind {
  WIND_AUTO = 0,
  WIND_HIGH = 1,
  WIND_MIDDLE = 2,
  WIND_LOW = 3,
  WIND_MORE_HIGH = 4,
  WIND_MIDDLE_LOW = 5,
  WIND_MUTE = 6,
  WIND_BREEZE = 7,
}

/** A full-heat ventilation unit gives this many modes, from 0 on, a meaning of its own. */
export const VENTILATION_MODES = 4;

/** A way that is on, a curtain that is open. A state that is missing is neither on nor off. */
export const isOn = (state: Code | null | undefined) => sameId(state, 1);
export const isOff = (state: Code | null | undefined) => sameId(state, 0);

export const isHeating = (mode: Code | undefined) =>
  sameId(mode, SceneMode.MODE_HOT) || sameId(mode, SceneMode.MODE_HEAT);

/** The fields that have a value. */
export function given<T extends object>(fields: T): { [K in keyof T]?: NonNullable<T[K]> } {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => isPresent(value))) as never;
}

export function wholeNumber(code: unknown): number | undefined {
  const value = parseInt(String(code), 10);
  return Number.isNaN(value) ? undefined : value;
}

/** The key of a mode's name; nothing for a code that has none. */
export function modeNameKey(mode: Code | undefined, iuType?: string): string | undefined {
  const code = parseInt(String(mode), 10);
  if (!(code in SceneMode)) return undefined;
  return `DEVICE.MODE_${isFullHeat(iuType) && code < VENTILATION_MODES ? code + 11 : code}`;
}

export function windNameKey(wind: Code | undefined): string | undefined {
  const code = parseInt(String(wind), 10);
  return code in SceneWind ? `DEVICE.WIND_${code}` : undefined;
}

/** Whether a scene sets the unit's louvres. Nothing for a register that says neither. */
export function hasLouvres(modbus20: string | null | undefined): boolean | undefined {
  const mark = modbus20 ? modbus20.slice(15) : '0';
  return mark === '1' || (mark === '0' ? false : undefined);
}
