/*
 * Draws the app's screens in miniature as SVG strings. `sign` turns a picture's outline into a
 * coloured path, `round` puts it on a disc, and `card` moves its content to its own upper left
 * corner; `entry`, `rows` and `unitCard` build on these. `phone` paints case and background first,
 * then the parts in the order given, so later ones cover earlier ones. Parts outside a card count
 * from the corner of the screen.
 */
import { type Colour, all, at, box, disc, each, figure, line, shape, ticks, words } from './pen';
import { SIGNS, type Sign } from './signs';

/** The app's own parts in small, for a screen of 150 by 290. */

export function sign(name: Sign, x: number, y: number, size = 12, colour: Colour = 'teal'): string {
  // The space before `d` keeps attributes that merely end in d, such as `id`, from matching.
  // Without a match the path is empty.
  const path = / d="([^"]+)"/.exec(SIGNS[name])?.[1] ?? '';
  // (x, y) is the middle: size 12 at (75, 100) moves to (69, 94) and halves the grid, whose centre
  // 12 lands on 75 and 100.
  return `<g transform="translate(${x - size / 2} ${y - size / 2}) scale(${size / 24})">${shape(path, colour)}</g>`;
}

/**
 * Fill and outline of the disc, then the colour of the sign. `as const` keeps them exact colours
 * instead of mere strings.
 */
const ROUND_LOOKS = {
  lit: ['accent', undefined, 'ink'],
  pale: ['pale', undefined, 'teal'],
  white: ['white', undefined, 'ink'],
  off: ['white', 'grey', 'quiet'],
  done: ['deep', undefined, 'white'],
  sun: ['sun', undefined, 'ink'],
  grey: ['grey', undefined, 'white'],
  danger: ['blush', undefined, 'red'],
} as const;

/** A sign on a disc. */
export function round(
  name: Sign,
  x: number,
  y: number,
  radius: number,
  look: keyof typeof ROUND_LOOKS = 'pale',
) {
  const [fill, outline, colour] = ROUND_LOOKS[look];
  // The sign takes 60 % of the disc's width: 12 on a disc of radius 10.
  return disc(x, y, radius, fill, outline, 0.8) + sign(name, x, y, radius * 1.2, colour);
}

/** The phone itself around what it shows. */
export const phone = (light: Colour, ...parts: string[]) =>
  all(
    box(-4, -4, 158, 298, 23, 'white', 'grey', 2.5),
    box(0, 0, 150, 290, 19, light),
    words(65, 8, 20, 'faint', 4),
    ...parts,
  );

/**
 * The title runs from 59 to 91, centred on 75, with or without an action.
 */
export const header = (action?: Sign, colour: Colour = 'ink') =>
  all(
    sign('back', 14, 26, 11, colour),
    words(59, 26, 32, colour, 4),
    action ? sign(action, 136, 26, 11, colour) : '',
  );

/**
 * 8 + 134 + 8 fills the width of 150. What is inside counts from the card's corner, so a card can
 * move without touching its content.
 */
export const card = (y: number, height: number, ...inside: string[]) =>
  at(8, y, box(0, 0, 134, height, 8, 'white'), ...inside);

/**
 * `y` is the upper edge, unlike in `toggle`, which takes its middle.
 */
export const button = (y = 260, fill: Colour = 'accent', x = 8, width = 134) =>
  box(x, y, width, 20, 10, fill) + words(x + width / 2 - 12, y + 10, 24, 'teal');

/**
 * The knob ends 4.5 + 5 = 9.5 from the middle, which leaves 1.5 to the track's end, as above and
 * below it.
 */
export const toggle = (x: number, y: number, isOn = true) =>
  box(x - 11, y - 6.5, 22, 13, 6.5, isOn ? 'deep' : 'grey') + disc(x + (isOn ? 4.5 : -4.5), y, 5, 'white');

/** A name above a quiet line. */
export const caption = (x: number, y: number, length = 36) =>
  words(x, y - 5, length, 'quiet') + words(x, y + 5, length * 0.6, 'faint', 3);

/** A card with a picture, a name and at its right whatever is drawn around (0, 0). */
export const entry = (y: number, picture: Sign, control = '') =>
  card(y, 34, round(picture, 18, 17, 11), caption(37, 17), at(116, 17, control));

/** Rows in one card, 22 high each. */
export const rows = (y: number, pictures: Sign[], end: Sign = 'next') =>
  card(
    y,
    22 * pictures.length,
    each(pictures, (picture, index) =>
      at(
        0,
        22 * index,
        index ? words(26, 0, 107, 'hair', 0.8) : '',
        sign(picture, 14, 11),
        words(28, 11, [44, 32, 52][index % 3]),
        sign(end, 122, 11, 10, 'grey'),
      ),
    ),
  );

/**
 * The arc has the same length for any `degrees`; just the colours follow `isOn`.
 */
export const smallRing = (x: number, y: number, degrees: string, isOn = true) =>
  at(
    x,
    y,
    line('M-8.5 8.5a12 12 0 1 1 17 0', isOn ? 'accent' : 'faint', 1.8),
    figure(0, 0, degrees, 13, isOn ? 'ink' : 'grey'),
  );

export const unitCard = (y: number, degrees: string, isOn = true) =>
  card(
    y,
    34,
    smallRing(19, 18, degrees, isOn),
    caption(39, 17),
    round('power', 117, 17, 9, isOn ? 'lit' : 'off'),
  );

/**
 * Places go by index, so names and positions must stay equally many; the gap between 46 and 104 is
 * for the microphone. A `current` that is no tab leaves all four grey.
 */
export const tabBar = (current: Sign) =>
  all(
    shape('M0 262h150v9a19 19 0 0 1-19 19H19a19 19 0 0 1-19-19z', 'white'),
    each(['home', 'scene', 'headset', 'person'] as const, (tab, index) =>
      sign(tab, [19, 46, 104, 131][index], 275, 12, tab === current ? 'teal' : 'grey'),
    ),
    round('microphone', 75, 271, 12, 'lit'),
  );

/** The ring of ticks around a white disc, lit up to the angle `upTo`. */
export const dial = (y: number, upTo: number, ...inside: string[]) =>
  at(
    75,
    y,
    ticks(0, 0, 'faint', 46, 44, 55),
    ticks(0, 0, 'accent', (upTo + 135) / 6 + 1, 44, 55, -135, upTo),
    ticks(0, 0, 'deep', 2, 42, 60, upTo - 0.5, upTo + 0.5),
    disc(0, 0, 39, 'glow'),
    disc(0, 0, 36, 'white'),
    ...inside,
  );

/**
 * `reached` counts from 1 to 4. At 3 the dark line is 34 * 2 = 68 long and ends at 92, under the
 * third disc; at 1 it has no length.
 */
export const steps = (reached: number) =>
  all(
    words(24, 50, 102, 'faint', 1),
    words(24, 50, 34 * (reached - 1), 'deep', 1),
    each([1, 2, 3, 4], (step, index) =>
      at(
        24 + 34 * index,
        50,
        step <= reached ? disc(0, 0, 7, 'accent') : disc(0, 0, 7, 'white', 'grey', 0.8),
        figure(0, 0, String(step), 10),
      ),
    ),
  );

/** Hangs from a button of the header; its first entry is the one under the finger. */
export const menu = (x: number, pictures: Sign[]) =>
  at(
    x,
    38,
    box(0, 0, 80, 8 + 20 * pictures.length, 8, 'white', 'glow', 1.5),
    box(4, 4, 72, 20, 5, 'pale'),
    each(pictures, (picture, index) =>
      at(
        15,
        14 + 20 * index,
        sign(picture, 0, 0, 12, index ? 'quiet' : 'teal'),
        words(13, 0, 36, index ? 'faint' : 'teal'),
      ),
    ),
  );

/** Choices side by side, one of them taken. */
export const pills = (y: number, chosen: number) =>
  each([0, 1, 2, 3], (index) =>
    at(
      8 + 34 * index,
      y,
      box(0, -7, 31, 14, 7, index === chosen ? 'glow' : 'white'),
      words(9, 0, 13, index === chosen ? 'teal' : 'faint', 3),
    ),
  );
