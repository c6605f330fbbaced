/*
 * Follows the offsets of a unit from the hexadecimal register string to the range a user can set.
 * The first block checks how words become limits, the second how those limits move the ends of the
 * range.
 */
import { registerWord, unitLimits } from './registers';
import { fitTemperature, temperatureRange } from './temperature-range';

/** Ten words that are zero but for the given ones. */
const words = (given: Record<number, string>) =>
  Array.from({ length: 10 }, (_, index) => given[index + 1] ?? '0000').join('');

describe('registers 57 to 66', () => {
  const open = {
    isModeFix: false,
    isWdyDis: false,
    isDis: false,
    isSingleCold: false,
    codeAdd: 0,
    heatLess: 0,
  };

  // Word 7 carries both offsets in its last two digits: 'ff23' gives 2 and 3, and the 'ff' is
  // ignored. Cut after 24 digits the word is absent, after 26 it is half there; both read as zero.
  it.each([
    ['0200000002004000000015191F00000000000000', {}],
    [words({ 1: '1000' }), { isModeFix: true }],
    [words({ 2: '0020' }), { isDis: true }],
    [words({ 2: '0080' }), { isWdyDis: true }],
    [words({ 2: '0008' }), { isSingleCold: true }],
    [words({ 7: 'ff23' }), { codeAdd: 2, heatLess: 3 }],
    [words({ 7: '0023' }).slice(0, 24), {}],
    [words({ 7: '2300' }).slice(0, 26), {}],
    [undefined, {}],
  ])('%s', (modbus5766, limits) => {
    expect(unitLimits(modbus5766)).toEqual({ ...open, ...limits });
  });

  // Unpadded, 0x0200 would have ten digits and every position would shift by six.
  it('reads a word with its leading zeros', () => {
    expect(registerWord('0200', 1)).toBe('0000001000000000');
  });
});

describe('the set temperature', () => {
  const unit = { coldMin: 16, coldMax: 32, heatMin: 15, heatMax: 30, modbus5766: words({ 7: '0023' }) };

  it.each([
    { mode: 'cool', code: 1, minTemp: 18, maxTemp: 32 },
    { mode: 'heat', code: 4, minTemp: 15, maxTemp: 27 },
    { mode: 'auto', code: 0, minTemp: 15, maxTemp: 32 },
    { mode: 'heat supply', code: 10, minTemp: 18, maxTemp: 32 },
  ])('runs from $minTemp to $maxTemp in $mode', ({ code, minTemp, maxTemp }) => {
    const range = temperatureRange(code, unit);
    expect(range).toEqual({ minTemp, maxTemp });
    // 20.5 has to come back unrounded, as fitting knows nothing of the unit's step.
    expect([10, 20.5, 40].map((temp) => fitTemperature(temp, range))).toEqual([minTemp, 20.5, maxTemp]);
  });
});
