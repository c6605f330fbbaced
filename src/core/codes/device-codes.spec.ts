/*
 * Checks that a code counts only as four upper-case hexadecimal digits with a known number: 0011
 * is 17, while 0012 is 18 and gives `NONE`.
 */
import { PlcType, plcTypeOfCode } from './device-codes';

describe('plcTypeOfCode', () => {
  it.each([
    ['000A', PlcType.ONE_KEY_SCENE_PANEL],
    ['0011', PlcType.EIGHT_KEY_SCENE_PANEL],
    ['0012', PlcType.NONE],
    ['000a', PlcType.NONE],
    ['2', PlcType.NONE],
  ])('reads "%s" as %i', (code, type) => expect(plcTypeOfCode(code)).toBe(type));
});
