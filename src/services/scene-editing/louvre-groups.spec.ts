/*
 * Checks that set modbus19 flags come first as groups without positions, and that each pair of
 * modbus20 digits becomes a louvre count.
 */
import type { IuFunctionRecord } from '../../core/records/unit';
import { firstDirectionKey, louvreGroups } from './louvre-groups';

// In '1011' the last pair '11' gives 4 up and down louvres and the first pair '10' gives 2 left
// and right; a '00' pair drops its group.
it.each([
  ['00011', '1011', [0, 0, 4, 2], 'CONTROL.UP_DOWN_WIND'],
  ['00000', '0100', [1], 'CONTROL.LEFT_RIGHT_WIND'],
  ['00000', '', [], undefined],
])('counts the louvres of a unit with %s and %s', (modbus19, modbus20, counts, first) => {
  const groups = louvreGroups({ modbus19, modbus20 } as IuFunctionRecord);
  expect(groups.map(({ positions }) => positions.length)).toEqual(counts);
  expect(firstDirectionKey(modbus20)).toBe(first);
});
