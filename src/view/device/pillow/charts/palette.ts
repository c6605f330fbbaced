/*
 * Keeps in one place the stage list and the colours, gradients and fonts that the charts share.
 * The `themeValue` calls run once, while the module loads, and their results stay in the
 * constants.
 */
import { themeValue } from '../../../../ui/chart/chart-theme';

/**
 * The end points are fractions of the painted shape's box, so one gradient fits bars of any size.
 */
export function gradient(direction: 'right' | 'down', from: string, to: string) {
  // The index doubles as the offset, 0 for `from` and 1 for `to`, which works for exactly two
  // colours.
  const colorStops = [from, to].map((color, offset) => ({ color, offset }));
  const [x2, y2] = direction === 'right' ? [1, 0] : [0, 1];
  return { type: 'linear' as const, x: 0, y: 0, x2, y2, colorStops };
}

/** The stages by their `status`, from 1 on. `level` is how high a stage's bars are, in per cent. */
export const STAGES = (
  [
    { key: 'deep', name: '深睡眠', level: 100 },
    { key: 'light', name: '浅睡眠', level: 75 },
    { key: 'rem', name: 'REM', level: 50 },
    { key: 'awake', name: '清醒', level: 25 },
  ] as const
).map((stage) => ({ ...stage, color: themeValue(`--sleep-${stage.key}`) }));

/**
 * `colorArr` follows the order of `STAGES`, and charts pick from it by index: 0 is deep sleep, 2
 * is REM.
 */
export const ChartPalette = {
  colorPrimary: themeValue('--chart-rated'),
  colorArr: STAGES.map(({ color }) => color),
  colorOrange: '#ff8607',
  borderRadius: 4,
  titleColor: themeValue('--text-main'),
  remarksColor: themeValue('--text-quiet'),
  paper: themeValue('--surface-card'),
  nightBand: '#f4fcfb',
  linearGradientOrange: gradient('right', themeValue('--chart-actual'), '#ffc513'),
  linearGradientScore: gradient('down', 'rgba(75,167,166,1)', 'rgba(75,167,166,.1)'),
  linearGradientRate: gradient('down', '#b6ebe5', '#03aba7'),
  wordFont: `12px ${themeValue('--font-text')}`,
  figureFont: `500 12px ${themeValue('--font-figures')}`,
};
