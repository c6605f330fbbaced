/*
 * Checks that `valueAxis` adds the reading's margin and rounds its steps up to whole numbers.
 */
import { valueAxis } from './air-chart-options';

it.each([
  ['PM25', 0, 5, 1],
  ['TVOC', 3.2, 4.2, 1],
  ['TVOC', 0.14, 1.14, 1],
  ['CO2', 1200, 1250, 125],
] as const)('the axis of %s up to %d ends at %d, in steps of %d', (type, highest, max, interval) => {
  expect(valueAxis(type, highest)).toEqual({ min: 0, max, interval });
});
