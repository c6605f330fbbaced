import { sameId } from '../../core/ids';
import { clamp } from '../../core/numbers';
import type { Code, UnitTarget } from '../../core/records/scene';
import type { IuFunctionRecord } from '../../core/records/unit';
import { SceneMode, SceneWind, VENTILATION_MODES, isOn } from '../scenes/scene-codes';
import { fullHeatModes } from '../unit/device-mode-handler.service';
import { type UnitLimits, isSet, isSupported, registerWord, unitLimits } from '../unit/registers';
import { isFullHeat, isHeatExchanger } from '../unit/unit-state';

export type Step = -1 | 1;
type Range = readonly [bottom: number, top: number];

/** What a scene may ask of one unit. */
export interface UnitChoices {
  limits: UnitLimits;
  cold: Range;
  heat: Range;
  modeList: SceneMode[];
  windList: SceneWind[];
  /** It ventilates, and has no temperature to set. */
  isHeatExchanger: boolean;
  /** Of several louvres none can be set here. */
  singleBoard: boolean;
}

/** A target while it is being edited. What the entry lacked stays missing until the user chooses it. */
export interface TargetState {
  onoffFlg: boolean;
  iuTemp?: number;
  iuMode?: number;
  iuWind?: number;
  /** 0 is automatic. */
  adCtrl1: number;
}

/** In the order in which they are offered, each with its position in register 22. */
const BASIC_MODES = [
  [SceneMode.MODE_COLD, 7],
  [SceneMode.MODE_WET, 6],
  [SceneMode.MODE_WIND, 5],
  [SceneMode.MODE_HOT, 4],
] as const;

/** The same for register 20. */
const EXTRA_MODES = [
  [SceneMode.MODE_COOL_WET, 9],
  [SceneMode.MODE_YEAR_WET, 8],
  [SceneMode.MODE_AUTO_WET, 7],
  [SceneMode.MODE_DRY_WET, 6],
  [SceneMode.MODE_STRONG_WET, 5],
  [SceneMode.MODE_HEAT, 4],
] as const;

/** The same for register 21. A unit that can be mute is offered the breeze. */
const SPEEDS = [
  [SceneWind.WIND_BREEZE, 1, 2],
  [SceneWind.WIND_LOW, 5],
  [SceneWind.WIND_MIDDLE_LOW, 3],
  [SceneWind.WIND_MIDDLE, 6],
  [SceneWind.WIND_HIGH, 7],
  [SceneWind.WIND_MORE_HIGH, 4],
] as const;

/** Cold air is not blown straight down. */
const COOLING_MODES = [SceneMode.MODE_AUTO, SceneMode.MODE_COLD, SceneMode.MODE_WET, SceneMode.MODE_AUTO_WET];
const highestPosition = (mode: number | undefined) => (COOLING_MODES.includes(mode ?? NaN) ? 5 : 7);

/** `knowsAutoWind`: the unit has been seen with the automatic fan speed, whatever its register says. */
export function unitChoices(unit: IuFunctionRecord, knowsAutoWind: boolean): UnitChoices {
  const { modbus19, modbus20, modbus21, iuType } = unit;
  const limits = unitLimits(unit.modbus5766);
  const windList: SceneWind[] = SPEEDS.flatMap(([wind, ...positions]) =>
    positions.some((position) => isSupported(modbus21, position)) ? wind : [],
  );
  if (knowsAutoWind || isSet(modbus20, 11)) windList.push(SceneWind.WIND_AUTO);
  const boardExist = isSet(modbus20, 15) || isSet(modbus19, 4) || isSet(modbus19, 3);
  return {
    limits,
    cold: [Number(unit.coldMin) + limits.codeAdd, Number(unit.coldMax)],
    heat: [Number(unit.heatMin), unit.heatMax - limits.heatLess],
    modeList: modesOf(unit, limits),
    windList,
    isHeatExchanger: isHeatExchanger(iuType) || isFullHeat(iuType),
    singleBoard: boardExist && modbus20?.slice(13, 15) === '00',
  };
}

function modesOf(unit: IuFunctionRecord, { isSingleCold }: UnitLimits): SceneMode[] {
  if (isFullHeat(unit.iuType)) return fullHeatModes(unit.modbus22).filter((mode) => mode < VENTILATION_MODES);
  const hasAuto = isSet(registerWord(unit.modbus5766, 2), 13) && !isHeatExchanger(unit.iuType);
  const modes: SceneMode[] = [
    ...BASIC_MODES.flatMap(([mode, position]) => (isSupported(unit.modbus22, position) ? mode : [])),
    ...EXTRA_MODES.flatMap(([mode, position]) => (isSet(unit.modbus20, position) ? mode : [])),
    ...(hasAuto ? [SceneMode.MODE_AUTO] : []),
  ];
  return modes.filter(
    (mode) => !isSingleCold || (mode !== SceneMode.MODE_HOT && mode !== SceneMode.MODE_AUTO),
  );
}

export function targetState(entry: UnitTarget): TargetState {
  return {
    onoffFlg: isOn(entry.onoff),
    iuTemp: numberOf(entry.temp),
    iuMode: numberOf(entry.mode),
    iuWind: numberOf(entry.wind),
    adCtrl1: numberOf(entry.adCtrl1) ?? 0,
  };
}

/** Nothing for limits that cross each other. */
export function rangeOf(mode: number | undefined, { cold, heat, limits }: UnitChoices): Range | undefined {
  const range = sameId(mode, SceneMode.MODE_HOT) && !limits.isSingleCold ? heat : cold;
  return range[0] <= range[1] ? range : undefined;
}

/** Past one end of the range the temperature starts again at the other. */
export function stepTemperature(state: TargetState, choices: UnitChoices, degrees: number): TargetState {
  const range = rangeOf(state.iuMode, choices);
  if (!range) return state;
  const [bottom, top] = range;
  const { iuTemp } = state;
  if (iuTemp === undefined || (degrees > 0 && iuTemp >= top)) return { ...state, iuTemp: bottom };
  return { ...state, iuTemp: degrees < 0 && iuTemp <= bottom ? top : within(range, iuTemp + degrees) };
}

/** Temperature and louvre follow into what the new mode allows. */
export function stepMode(state: TargetState, choices: UnitChoices, step: Step): TargetState {
  const iuMode = neighbour(choices.modeList, state.iuMode, step);
  if (iuMode === undefined) return state;
  const range = rangeOf(iuMode, choices);
  const iuTemp = range && state.iuTemp !== undefined ? within(range, state.iuTemp) : state.iuTemp;
  return { ...state, iuMode, iuTemp, adCtrl1: Math.min(state.adCtrl1, highestPosition(iuMode)) };
}

export function stepWind(state: TargetState, { windList }: UnitChoices, step: Step): TargetState {
  return { ...state, iuWind: neighbour(windList, state.iuWind, step) ?? state.iuWind };
}

export function stepLouvre(state: TargetState, step: Step): TargetState {
  const positions = Array.from({ length: highestPosition(state.iuMode) + 1 }, (_, position) => position);
  return { ...state, adCtrl1: neighbour(positions, state.adCtrl1, step)! };
}

/** What the entry takes over. Where nothing is known of the unit, its louvres stay as they were. */
export function chosenTarget(state: TargetState, choices: UnitChoices | undefined): UnitTarget {
  const { onoffFlg, iuTemp, iuMode, iuWind, adCtrl1 } = state;
  const other = choices?.singleBoard ? '-' : null;
  return {
    onoff: onoffFlg ? '1' : '0',
    ...(iuTemp !== undefined && { temp: iuTemp }),
    ...(iuMode !== undefined && { mode: String(iuMode) }),
    ...(iuWind !== undefined && { wind: String(iuWind) }),
    ...(choices && { adCtrl1: other && String(adCtrl1), adCtrl2: other, adCtrl3: other, adCtrl4: other }),
  };
}

/** The list is a ring. From a value outside it, forward leads to its first entry and back to its last. */
function neighbour(list: readonly number[], current: number | undefined, step: Step): number | undefined {
  const index = list.indexOf(current ?? NaN);
  if (index < 0) return list.at(step > 0 ? 0 : -1);
  return list.at((index + step) % list.length);
}

const within = ([bottom, top]: Range, value: number) => clamp(value, bottom, top);

function numberOf(code: Code | null | undefined): number | undefined {
  const value = parseFloat(String(code));
  return Number.isNaN(value) ? undefined : value;
}
