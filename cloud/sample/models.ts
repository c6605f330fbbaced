import type { IuFunctionRecord } from '../../src/core/records/unit.ts';

export type UnitModel = Omit<
  IuFunctionRecord,
  'iuId' | 'tiroCode' | 'systemNo' | 'iuNo' | 'iuName' | 'iuSn' | 'groupName' | 'updateTime'
>;

/** A text of zeros with ones at the given places, or the reverse; places count from the right. */
const bits = (length: number, rest: '0' | '1', places: number[]) =>
  Array.from({ length }, (_, index) => (places.includes(length - 1 - index) ? 1 - Number(rest) : rest)).join(
    '',
  );

/** Register 19: the numbers of the extra functions. */
const functions = (...slots: number[]) => bits(16, '0', slots);
/** Register 21: the fan-speed codes; automatic, 0, has no place there. */
const speeds = (...codes: number[]) => bits(9, '1', codes).slice(0, 8);
/** Register 22: the places of cool, dry, fan, heat and auto, in this order. */
const modes = (...places: number[]) => bits(8, '1', places);

/** Registers 57 to 66, of which the installer's restrictions matter. */
function restrictions(
  fixed: {
    mode?: boolean;
    wind?: boolean;
    temp?: boolean;
    coolingOnly?: boolean;
    codeAdd?: number;
    heatLess?: number;
  } = {},
) {
  const words = Array<number>(10).fill(0);
  if (fixed.mode) words[0] |= 1 << 12;
  if (fixed.wind) words[1] |= 1 << 7;
  if (fixed.temp) words[1] |= 1 << 5;
  if (fixed.coolingOnly) words[1] |= 1 << 3;
  words[6] = ((fixed.codeAdd ?? 0) << 4) | (fixed.heatLess ?? 0);
  return words.map((word) => word.toString(16).toUpperCase().padStart(4, '0')).join('');
}

const COOL_DRY_FAN_HEAT = modes(0, 1, 2, 3);
const THREE_SPEEDS = speeds(1, 2, 3);
const SIX_SPEEDS = speeds(1, 2, 3, 4, 5, 6);
const limits = { coldMin: 16, coldMax: 32, heatMin: 16, heatMax: 32 };

/** Hidden above the ceiling: three speeds, no louvres. */
const duct: UnitModel = {
  iuType: '01',
  ...limits,
  halfSupport: '0',
  modbus19: functions(0, 1, 2),
  modbus20: '0000000000000000',
  modbus21: THREE_SPEEDS,
  modbus22: COOL_DRY_FAN_HEAT,
  modbus5766: restrictions(),
  capacity: 3.6,
};

/** Both louvres, 3D air supply, half degrees, every mode and speed, and most extra functions. */
const comfort: UnitModel = {
  ...duct,
  iuType: '09',
  halfSupport: '1',
  modbus19: functions(0, 1, 2, 3, 5, 7, 9, 12, 14, 15),
  modbus20: '0101000000010011',
  modbus21: SIX_SPEEDS,
  modbus22: modes(0, 1, 2, 3, 4),
  modbus5766: restrictions({ heatLess: 2 }),
  capacity: 8.2,
};

export const unitModels = {
  duct,
  comfort,
  /** One louvre, up and down. */
  cassette: {
    ...duct,
    modbus19: functions(0, 1, 2, 3, 4),
    modbus20: '0001000000010001',
    modbus21: SIX_SPEEDS,
    capacity: 5,
  },
  coolingOnly: { ...duct, modbus5766: restrictions({ coolingOnly: true }) },
  fixedMode: { ...duct, modbus5766: restrictions({ mode: true, codeAdd: 2 }) },
  heatExchanger: { ...duct, iuType: '0D', modbus19: functions(), modbus22: modes(2), capacity: 2.5 },
  /** Its modes are smart auto, ventilation, fresh air and circulation. */
  fullHeat: { ...duct, iuType: '4D', modbus19: functions(), modbus20: '0000000000010000', capacity: 3.5 },
} satisfies Record<string, UnitModel>;
