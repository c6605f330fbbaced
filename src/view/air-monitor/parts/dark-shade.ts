/** Words no brighter than this stand out 4.5:1 from white and from the pale card of every level. */
const BRIGHTEST = 0.14;

/** How much light each of red, green and blue gives to the eye. */
const SHARES = [0.2126, 0.7152, 0.0722];

const lightOf = (part: number) => (part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4);

/** From 0 for black to 1 for white. */
export function luminance(rgb: readonly number[]): number {
  return rgb.reduce((sum, part, index) => sum + SHARES[index] * lightOf(part / 255), 0);
}

/** The colour of a level, given as "#00e403", darkened just enough for its words to be read. */
export function darkShade(color: string): string {
  let rgb = [1, 3, 5].map((at) => parseInt(color.slice(at, at + 2), 16));
  while (luminance(rgb) > BRIGHTEST) rgb = rgb.map((part) => part * 0.98);
  return `rgb(${rgb.map(Math.floor).join(', ')})`;
}
