/*
 * Draws household things as SVG strings, put together from the pen's few strokes and fills. The
 * constants are built once, from top to bottom, when the module loads, so a drawing that is part
 * of another has to stand above it, as `plant` does for `shelf`. Within a drawing the order is the
 * depth: later parts cover earlier ones. Since each result is a plain string around its own
 * origin, it can be moved, scaled or nested, as `house` does with what it is handed.
 */
import { all, at, box, disc, each, line, shape, sized, ticks, turned, veiled } from './pen';

/** What stands and hangs in a home. Things that stand have (0, 0) under their middle, the others in their centre. */

export const unitAtRest = all(box(-70, -26, 140, 52, 14, 'white', 'grey'), line('M-54 12h108M44-10h8'));

/**
 * The air begins at y = 40, below the case that ends at 26. The origin stays in the middle of the
 * case, so both forms can be exchanged in place.
 */
export const unit = all(unitAtRest, line('M-42 40l-4 14M-21 40l-2 22M0 40v28M21 40l2 22M42 40l4 14', 'deep'));

/**
 * One blade is turned three times around (0, 0) and only then moved to the fan's centre; moved
 * first, the blades would swing around the foot of the unit.
 */
export const outdoorUnit = all(
  line('M-40-8v8M40-8v8'),
  box(-62, -88, 124, 80, 13, 'white', 'grey'),
  disc(-18, -48, 27, 'pale', 'grey'),
  at(
    -18,
    -48,
    each([0, 120, 240], (angle) => turned(angle, shape('M0 0c-12-6-10-20 0-20s9 13 0 20z', 'white', 'deep'))),
  ),
  line('M26-62h20M26-48h20M26-34h20'),
);

/**
 * Drawn in coordinates of its own and then shifted: the rail runs from 16 to 192, so its middle is
 * 104, and the hems sag to 277, which becomes the floor. The cloth comes after the window to cover
 * its sides.
 */
export const curtains = at(
  -104,
  -277,
  box(40, 50, 128, 196, 6, 'pale', 'faint'),
  disc(122, 104, 13, 'sun'),
  shape('M42 245v-35q30-36 62-8 28-34 62-10v53z', 'glow'),
  line('M104 50v196M40 158h128', 'faint'),
  shape(
    'M24 36h58c0 70-10 124-34 156 6 24 10 52 10 82q-17 6-34 0zM184 36h-40c0 70 4 124 20 156-6 24-8 52-8 82q14 6 28 0z',
    'white',
    'grey',
  ),
  line(
    'M43 40c0 56-1 100-6 136M62 40c0 36-3 70-10 100M164 40c0 46 2 92 8 132M36 206v52M173 206l-2 52',
    'faint',
  ),
  line('M24 192h24M164 192h20M16 36h176'),
);

export const floorLamp = all(line('M0-165V0M-18 0h36'), shape('M-21-225h42l13 60h-68z', 'white', 'grey'));

/**
 * The light starts as wide as the shade's lower edge, 68 at y = -165, and lies behind the lamp so
 * that the pole stays visible.
 */
export const litFloorLamp = all(shape('M-34-165h68L50-40H-50z', 'light'), floorLamp);

/**
 * The shade comes last and hides the upper half of glow and bulb. The rays keep to 105 to 255
 * degrees, the part below it.
 */
export const pendant = all(
  disc(0, 14, 50, 'light'),
  ticks(0, 14, 'sun', 15, 34, 46, 105, 255),
  disc(0, 14, 11, 'sun'),
  line('M0-22v-40M-12-62h24'),
  shape('M-38 14a38 36 0 0 1 76 0z', 'white', 'grey'),
);

export const socket = all(box(-22, -22, 44, 44, 10, 'white', 'grey'), line('M0-11v7M-6 3l-4 6M6 3l4 6'));

export const wallSwitch = all(
  box(-22, -22, 44, 44, 10, 'white', 'grey'),
  line('M0-22v44'),
  line('M-13 12h4M9 12h4', 'deep'),
);

/**
 * Same plate as `socket` and `wallSwitch`, so one can take the place of another. The lit key is
 * drawn apart, hence only three in the list.
 */
export const keyPanel = all(
  box(-22, -22, 44, 44, 10, 'white', 'grey'),
  box(-15, -15, 13, 13, 3, 'accent'),
  each(
    [
      [2, -15],
      [-15, 2],
      [2, 2],
    ],
    ([x, y]) => box(x, y, 13, 13, 3, 'pale'),
  ),
);

/**
 * The arms come last: they reach from 74 to 102 on either side and cover the ends of the seat,
 * which stops at 86.
 */
export const sofa = all(
  line('M-80-14V0M80-14V0', 'faint'),
  box(-86, -118, 172, 80, 20, 'white', 'faint'),
  line('M0-118v62', 'faint'),
  at(-45, -75, turned(-9, box(-21, -21, 42, 42, 9, 'pale', 'faint'))),
  box(-86, -58, 172, 44, 8, 'white', 'faint'),
  line('M0-58v44', 'faint'),
  each([-102, 74], (x) => box(x, -78, 28, 64, 13, 'white', 'faint')),
);

/**
 * The blanket starts at -46 and hides the lower 8 of the pillows, which end at -38.
 */
export const bed = all(
  line('M-64-10V0M64-10V0', 'faint'),
  box(-66, -84, 132, 60, 14, 'white', 'faint'),
  each([-52, 6], (x) => box(x, -64, 46, 26, 9, 'white', 'faint')),
  box(-74, -46, 148, 36, 10, 'pale', 'faint'),
);

export const plant = all(
  shape('M0-22c-14-6-16-20-13-28 11 4 15 16 13 28zM0-22c-1-16 4-28 16-34 3 14-3 28-16 34z', 'pale', 'faint'),
  shape('M-12-22h24L9 0H-9z', 'white', 'faint'),
);

export const shelf = all(at(-17, 0, plant), shape('M8 0v-32h10V0M18 0v-26h10V0M-40 0h80', 'white', 'faint'));

export const table = all(
  line('M-36-28l-7 28M36-28l7 28', 'faint'),
  box(-56, -38, 112, 11, 5.5, 'white', 'faint'),
  shape('M14-53h16v9a6 6 0 0 1-6 6h-4a6 6 0 0 1-6-6zM30-50h2a4 4 0 0 1 0 8h-2', 'white', 'faint'),
);

export const kettle = all(
  line('M16-38c20-2 20 26 4 28M-4-49h8'),
  shape('M-22 0l5-30-8-13h39l8 43z', 'white', 'grey'),
  line('M2-32v20', 'deep'),
  line('M-28-52c-6-7 4-10-2-18M-17-56c-6-7 4-10-2-18', 'faint'),
);

/**
 * The crown's lower edge is at -40 + 15 = -25, so the trunk, up to -26, just reaches into it.
 */
export const tree = all(line('M0 0v-26', 'faint'), disc(0, -40, 15, 'pale', 'faint'));

export const cloud = shape('M-26 18a17 17 0 0 1-1-34 25 25 0 0 1 47-4 19 19 0 0 1 6 38z', 'white', 'grey');

export const sun = all(disc(0, 0, 13, 'sun'), ticks(0, 0, 'sun', 12, 19, 25, 0, 330));

/** 132 wide and 146 high, with room for whatever is to be seen in it. */
export const house = (...inside: string[]) =>
  all(shape('M-66 0v-96L0-146l66 50V0z', 'white', 'grey'), line('M-77-88L0-146l77 58'), ...inside);

export const cooledHouse = house(sized(0, -72, 0.56, unit));

/**
 * The wheels touch the ground at 217 + 11 = 228, which the shift brings to 0.
 */
export const van = at(
  -130,
  -228,
  line('M76 150h66M88 150v10M130 150v10'),
  shape(
    'M74 217a6 6 0 0 1-6-6v-42a9 9 0 0 1 9-9h72a10 10 0 0 1 8 4l17 23 9 3a9 9 0 0 1 6 9v12a6 6 0 0 1-6 6z',
    'white',
    'grey',
  ),
  shape('M140 169h10l14 19h-24z', 'pale', 'grey'),
  at(
    104,
    186,
    turned(
      50,
      shape('M-3-12a8.5 8.5 0 0 0-.5 15.5V13a3.5 3.5 0 0 0 7 0V3.5A8.5 8.5 0 0 0 3-12v7h-6z', 'pale', 'deep'),
    ),
  ),
  each([95, 162], (x) => disc(x, 217, 11, 'white', 'grey') + disc(x, 217, 2.5, 'grey')),
);

/**
 * The lights are strokes without length, of which SVG paints nothing but the caps.
 */
export const router = all(
  line('M-24-22l-5-28M24-22l5-28'),
  box(-38, -22, 76, 22, 8, 'white', 'grey'),
  line('M-24-11h0M-14-11h0M-4-11h0', 'deep', 4),
);

export const waves = line('M-8-8a11 11 0 0 1 16 0M-15-15a21 21 0 0 1 30 0M-22-22a31 31 0 0 1 44 0', 'deep');

/**
 * Twelve marks 30 degrees apart end at 330, since 360 would repeat the first. The hands show half
 * past seven.
 */
export const clock = all(
  disc(0, 0, 34, 'white', 'grey'),
  ticks(0, 0, 'faint', 12, 25, 28, 0, 330),
  line('M-11 11L0 0v22', 'deep'),
);

/**
 * Eleven rows of eleven dots, each 4 wide, make 44. Three corners of 4 by 4 stay empty for the
 * square marks that `code` adds. The '1' in row 0, column 4 becomes `M16 0h4v4h-4z`.
 */
const CODE_ROWS = [
  '....1.1....',
  '.....11....',
  '....1......',
  '....11.....',
  '1.11.1.1.11',
  '.1..111..1.',
  '11.1..11.11',
  '....1.1.1..',
  '....11.11.1',
  '.....1..11.',
  '....1.11.11',
];

/** Looks like a QR code, 44 wide, and holds nothing. */
export const code = at(
  -22,
  -22,
  shape(
    each(CODE_ROWS, (row, y) =>
      each([...row], (dot, x) => (dot === '1' ? `M${4 * x} ${4 * y}h4v4h-4z` : '')),
    ),
    'ink',
  ),
  each(
    [
      [0, 0],
      [30, 0],
      [0, 30],
    ],
    ([x, y]) => box(x + 1, y + 1, 12, 12, 2, undefined, 'ink', 2.2) + box(x + 4.5, y + 4.5, 5, 5, 1, 'ink'),
  ),
);

export const label = all(
  box(-32, -36, 64, 76, 7, 'white', 'grey'),
  at(0, -6, code),
  line('M-21 25h42M-21 32h24', 'faint', 2.5),
);

/** Says "this can be tapped". */
export const marker = all(
  veiled(0.2, disc(0, 0, 25, 'accent')),
  veiled(0.4, disc(0, 0, 15, 'accent')),
  disc(0, 0, 6, 'deep', 'white', 2),
);

/** Its fingertip is at (0, 0). */
export const hand = all(
  ticks(0, 0, 'sun', 7, 9, 15, -130, 70),
  disc(0, 0, 4.5, 'sun', 'white', 1.2),
  turned(
    -28,
    shape(
      'M-4 22V5a4 4 0 0 1 8 0v9a3.5 3.5 0 0 1 7 1 3.5 3.5 0 0 1 7 1.5 3.2 3.2 0 0 1 6.5 1.5v9c0 8-4 13-12 13H6c-5 0-7-2-10-6l-8-11c-2-4 3-7 6-3z',
      'white',
      'ink',
      1.8,
    ),
    line('M4 14v6M11 15v5M18 17v4', 'ink', 1.4),
  ),
);
