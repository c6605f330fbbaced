/*
 * Checks that darkened words keep a contrast of at least 4.5:1 on the pale card, for each distinct
 * colour of the levels and ratings.
 */
import { RATINGS } from '../../../services/air-monitor/clean-index';
import { READINGS } from '../../../services/air-monitor/readings';
import { darkShade, luminance } from './dark-shade';

const levels = [...Object.values(READINGS).flatMap(({ levels }) => levels), ...Object.values(RATINGS)];

it.each([...new Set(levels.map(({ color }) => color))])('words in %s can be read on their card', (color) => {
  // One tenth of the colour over white: #00e403 gives about 229.5, 252.3 and 229.8.
  const card = color.match(/\w\w/g)!.map((part) => 0.1 * parseInt(part, 16) + 0.9 * 255);
  const words = darkShade(color).match(/\d+/g)!.map(Number);
  expect((luminance(card) + 0.05) / (luminance(words) + 0.05)).toBeGreaterThanOrEqual(4.5);
});

it('a colour that is dark already stays', () => {
  expect(darkShade('#7b0224')).toBe('rgb(123, 2, 36)');
});
