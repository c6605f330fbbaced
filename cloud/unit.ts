import { clamp } from '../src/core/numbers.ts';
import type { IuControlJson } from '../src/core/records/command.ts';
import type { IuFunctionRecord, IuStatusRecord } from '../src/core/records/unit.ts';

/** Where each mode stands in register 22, counted from the right; "0" there means that the unit has it. */
const PLACE_OF_MODE: Record<number, number> = { 1: 0, 2: 1, 3: 2, 4: 3, 0: 4, 10: 5, 5: 6 };
/** Modes that register 20 offers besides, by the place counted from the left. */
const EXTRA_MODES: Record<number, number> = { 10: 4, 7: 5, 6: 6, 5: 7, 9: 8, 8: 9 };
/** Commands number the extra functions from the left, units from the right, and these two differ. */
const SLOT_OF_FUNCTION: Record<number, number> = { 9: 14, 12: 15 };
const AIR_SUPPLY_3D = 12;
/** The place at which a command asks for auxiliary heating, or for 3D air supply. */
const HEATING_OR_3D = 4;

type Capabilities = Omit<IuFunctionRecord, 'iuId' | 'tiroCode' | 'systemNo' | 'iuNo' | 'iuName' | 'iuSn'>;
type Change = Partial<IuStatusRecord>;

/** What the unit will report after the command, or why it cannot do what is asked. */
export function react(unit: Capabilities, status: IuStatusRecord, command: IuControlJson): Change | string {
  const refusal = whyNot(unit, status, command);
  if (refusal) return refusal;

  const mode = command.mode ?? status.iu29Mode;
  const change: Change = {
    iu28Onoff: command.onoff,
    iu29Mode: command.mode,
    iu30Wind: command.wind,
    iu31Temp: command.temp,
    iu32Humi: command.humi,
    iu36: command.afCtrl && runningFunctions(unit, status, command),
    iu37Bit1Rg: toNumber(command.iu37Bit1Rg ?? command.rgCtrl),
    iu37Bit78: command.iu37Bit78 ?? command.fxCtrl,
    iu34Status4: command.resetClean === '1' ? 0 : undefined,
  };
  if (unit.modbus20[15] === '1') {
    change.iu33Ad1 = command.adCtrl1;
    change.iu33Ad2 = command.adCtrl2;
  }
  if (command.mode !== undefined && command.temp === undefined && unit.iuType !== '4D') {
    const { min, max } = temperatureRange(unit, mode);
    change.iu31Temp = clamp(status.iu31Temp ?? min, min, max);
  }
  return Object.fromEntries(Object.entries(change).filter(([, value]) => value !== undefined));
}

function whyNot(unit: Capabilities, status: IuStatusRecord, command: IuControlJson): string | undefined {
  const { mode = status.iu29Mode, wind = status.iu30Wind, temp = status.iu31Temp } = command;
  const fixed = restrictions(unit);
  if (mode !== status.iu29Mode) {
    if (fixed.mode) return '此空调模式已固定';
    if (!hasMode(unit, mode)) return '此空调没有该模式';
    if (fixed.coolingOnly && (mode === 0 || mode === 4)) return '当前空调模式为单冷模式';
  }
  if (wind !== status.iu30Wind) {
    if (fixed.wind) return '此空调风量已固定';
    if (wind === 0 ? unit.modbus20[11] !== '1' : unit.modbus21[8 - wind] !== '0') return '此空调没有该风量';
  }
  if (temp !== undefined && temp !== status.iu31Temp) {
    const { min, max } = temperatureRange(unit, mode);
    if (fixed.temp) return '此空调温度已固定';
    if (temp < min || temp > max) return `设定温度应在${min}到${max}度之间`;
    if (temp % (unit.halfSupport === '1' ? 0.5 : 1)) return '此空调不支持半度调节';
  }
  const missing = slotsOf(unit, status, command).some((slot) => unit.modbus19[15 - slot] !== '1');
  return missing ? '此空调没有该附加功能' : undefined;
}

export function hasMode(unit: Capabilities, mode: number): boolean {
  if (unit.iuType === '4D') return unit.modbus22[7 - mode] === '0';
  if (mode === 0 && restrictions(unit).extraAuto && unit.iuType !== '0D') return true;
  return unit.modbus22[7 - PLACE_OF_MODE[mode]] === '0' || unit.modbus20[EXTRA_MODES[mode]] === '1';
}

export function temperatureRange(unit: Capabilities, mode: number): { min: number; max: number } {
  const { codeAdd, heatLess } = restrictions(unit);
  if (mode === 4) return { min: unit.heatMin, max: unit.heatMax - heatLess };
  if (mode === 0) return { min: unit.heatMin, max: unit.coldMax };
  return { min: unit.coldMin + codeAdd, max: unit.coldMax };
}

export function restrictions(unit: Capabilities) {
  const word = (number: number) => parseInt(unit.modbus5766.slice(4 * number, 4 * number + 4) || '0', 16);
  return {
    mode: !!(word(0) & (1 << 12)),
    wind: !!(word(1) & (1 << 7)),
    temp: !!(word(1) & (1 << 5)),
    coolingOnly: !!(word(1) & (1 << 3)),
    extraAuto: !!(word(1) & (1 << 2)),
    codeAdd: (word(6) >> 4) & 15,
    heatLess: word(6) & 15,
  };
}

/** The unit's own numbers of the extra functions that a command switches on. */
function slotsOf(unit: Capabilities, status: IuStatusRecord, command: IuControlJson): number[] {
  // A command that leaves the louvres alone does not turn running 3D air supply into auxiliary heating.
  const kept = status.iu36?.[15 - AIR_SUPPLY_3D] === '1' ? '0' : undefined;
  const { afCtrl = '', adCtrl1 = kept, adCtrl2 = kept } = command;
  const asks3D =
    unit.modbus20.startsWith('0101') &&
    (unit.modbus19[15 - HEATING_OR_3D] !== '1' || (adCtrl1 === '0' && adCtrl2 === '0'));
  return [...afCtrl].flatMap((flag, place) => {
    if (flag !== '1') return [];
    return place === HEATING_OR_3D && asks3D ? AIR_SUPPLY_3D : (SLOT_OF_FUNCTION[place] ?? place);
  });
}

function runningFunctions(unit: Capabilities, status: IuStatusRecord, command: IuControlJson): string {
  const slots = slotsOf(unit, status, command);
  return Array.from({ length: 16 }, (_, place) => (slots.includes(15 - place) ? '1' : '0')).join('');
}

const toNumber = (flag: string | number | undefined) => (flag === undefined ? undefined : Number(flag));
