/*
 * Pins the inclusive upper bounds of the air grades, and that an empty index gets no grade.
 */
import { airGrade } from './weather-look';

it.each([
  ['0', 'A'],
  ['50', 'A'],
  ['51', 'B'],
  ['300', 'E'],
  ['301', 'F'],
])('grades an air-quality index of %s as %s', (index, grade) => {
  expect(airGrade(index)).toBe(`WEATHER.WEATHER_${grade}`);
});

it('grades nothing without an index', () => {
  expect(airGrade('')).toBeUndefined();
});
