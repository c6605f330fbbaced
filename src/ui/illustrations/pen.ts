/*
 * Builds SVG out of plain strings. Shapes turn a fill, an outline and a width into an inline
 * style, wrappers such as at() and sized() put strings into a transformed group, and sheet()
 * closes the result into an image. Colours are written as CSS variables, so a drawing must be
 * inlined into the page to take on its theme.
 */
import { ringTicks } from '../ticks';

/** The shapes that illustrations are put together from, as SVG markup. Round things are placed by their centre. */

const COLOURS = {
  white: '--surface-card',
  page: '--surface-page',
  pale: '--surface-accent',
  glow: '--dial-glow-cooling',
  accent: '--accent',
  deep: '--accent-deep',
  teal: '--text-accent',
  ink: '--text-main',
  quiet: '--text-quiet',
  grey: '--line-control',
  faint: '--line-field',
  hair: '--line-hair',
  sun: '--warning',
  light: '--surface-warning',
  red: '--text-fault',
  blush: '--surface-fault',
};
export type Colour = keyof typeof COLOURS;

/**
 * An absent colour becomes none rather than being left out, since SVG would otherwise fill a shape
 * with black.
 */
const paint = (colour?: Colour) => (colour ? `var(${COLOURS[colour]})` : 'none');

/** Without a width, an outline is as thick as the lines around it. */
export const style = (fill?: Colour, outline?: Colour, width?: number) =>
  `style="fill:${paint(fill)};stroke:${paint(outline)}${width ? `;stroke-width:${width}` : ''}"`;

type Paint = Parameters<typeof style>;

export const box = (x: number, y: number, width: number, height: number, corner: number, ...how: Paint) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${corner}" ${style(...how)}/>`;

export const disc = (x: number, y: number, radius: number, ...how: Paint) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" ${style(...how)}/>`;

export const shape = (path: string, ...how: Paint) => `<path d="${path}" ${style(...how)}/>`;

export const line = (path: string, colour: Colour = 'grey', width?: number) =>
  shape(path, undefined, colour, width);

export const dotted = (path: string, colour: Colour = 'deep') =>
  `<g stroke-dasharray="0.1 7">${line(path, colour, 3)}</g>`;

/** Stands for words, so that a picture serves every language. */
export const words = (x: number, y: number, length: number, colour: Colour = 'faint', weight = 3.5) =>
  line(`M${x} ${y}h${length}`, colour, weight);

/**
 * SVG places text by its baseline, so it is lowered to centre the digits on y: size 40 at y 0 gets
 * its baseline at 14.
 */
export const figure = (x: number, y: number, digits: string, size: number, colour: Colour = 'ink') =>
  `<text x="${x}" y="${y + size * 0.35}" style="fill:${paint(colour)};font-size:${size}px">${digits}</text>`;

export const ticks = (x: number, y: number, colour: Colour, ...ring: Parameters<typeof ringTicks>) =>
  at(x, y, line(ringTicks(...ring).join(''), colour, 1.6));

export const all = (...parts: string[]) => parts.join('');

export const each = <T>(list: readonly T[], draw: (item: T, index: number) => string) =>
  list.map(draw).join('');

export const at = (x: number, y: number, ...parts: string[]) =>
  `<g transform="translate(${x} ${y})">${all(...parts)}</g>`;

/** In another size, while its lines stay about `weight` thick. */
export const sized = (x: number, y: number, scale: number, drawing: string, weight = 2.2) =>
  `<g transform="translate(${x} ${y}) scale(${scale})" stroke-width="${weight / scale}">${drawing}</g>`;

/** In another size, lines and all. */
export const shrunk = (x: number, y: number, scale: number, drawing: string) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${drawing}</g>`;

/**
 * Turns about (0, 0), so a drawing should be centred there and moved afterwards by at().
 */
export const turned = (degrees: number, ...parts: string[]) =>
  `<g transform="rotate(${degrees})">${all(...parts)}</g>`;

export const veiled = (opacity: number, ...parts: string[]) => `<g opacity="${opacity}">${all(...parts)}</g>`;

/**
 * There is a viewBox but no width or height, so the picture scales to its place.
 */
export const sheet = (width: number, height: number, ...parts: string[]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${all(...parts)}</svg>`;
