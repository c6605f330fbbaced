/** Registers 19, 20 and 36 to 66 mark what is there with "1". Positions count from the left. */
export function isSet(register: string | undefined, position: number): boolean {
  return register?.[position] === '1';
}

/** Registers 21 and 22 mark what a unit supports with "0". */
export function isSupported(register: string | undefined, position: number): boolean {
  return register?.[position] === '0';
}

/** Word 1 to 10 of `modbus5766` as sixteen "0" and "1". A word that a short value lacks is zero. */
export function registerWord(modbus5766: string | undefined, word: number): string {
  const digits = modbus5766?.slice(4 * (word - 1), 4 * word) ?? '';
  const value = /^[0-9a-f]{4}$/i.test(digits) ? parseInt(digits, 16) : 0;
  return value.toString(2).padStart(16, '0');
}

/** What the user may not change on this unit, or not as far as on others. */
export interface UnitLimits {
  isModeFix: boolean;
  /** The fan speed is fixed. */
  isWdyDis: boolean;
  /** The set temperature is fixed. */
  isDis: boolean;
  /** Cooling only: neither heat nor auto. */
  isSingleCold: boolean;
  /** Degrees by which the lowest temperature of the cooling modes is raised. */
  codeAdd: number;
  /** Degrees by which the highest temperature of heating is lowered. */
  heatLess: number;
}

export function unitLimits(modbus5766: string | undefined): UnitLimits {
  const [locks, moreLocks, offsets] = [1, 2, 7].map((word) => registerWord(modbus5766, word));
  return {
    isModeFix: isSet(locks, 3),
    isWdyDis: isSet(moreLocks, 8),
    isDis: isSet(moreLocks, 10),
    isSingleCold: isSet(moreLocks, 12),
    codeAdd: parseInt(offsets.slice(8, 12), 2),
    heatLess: parseInt(offsets.slice(12), 2),
  };
}
