export interface ScreenSizes {
  /** The page, in CSS pixels. */
  bodyWidth: number;
  bodyHeight: number;
  screenWidth: number;
  screenHeight: number;
  pixelRatio: number;
}

export interface ScreenScale {
  control: number;
  scan: number;
  other: number;
}

/** Width by height of the screens that everything was drawn for. */
const DRAWN_FOR = 0.4618;

/** Up to which ratio of width to height, control screens are smaller by how much. */
const CONTROL_SHRINKS: [upTo: number, by: number][] = [
  [0.5, 0],
  [0.5556, 0.01],
  [0.5625, 0.02],
  [0.625, 0.05],
  [0.75, 0.1],
  [Infinity, 0.2],
];

/** Screens that were tried out. A later one that fits replaces an earlier one. */
const KNOWN_SCREENS: { fits: (sizes: ScreenSizes) => boolean; scale: ScreenScale }[] = [
  { fits: isExactly(375, 667, 2), scale: { control: 0.84, scan: 0.84, other: 0.9 } },
  { fits: isExactly(414, 736, 3), scale: { control: 0.93, scan: 0.93, other: 0.9 } },
  {
    fits: ({ screenWidth, screenHeight, pixelRatio }) =>
      screenWidth >= 600 && screenHeight >= 960 && pixelRatio === 2,
    scale: { control: 1.27, scan: 0.7, other: 0.9 },
  },
];

function isExactly(width: number, height: number, ratio: number) {
  return ({ screenWidth, screenHeight, pixelRatio }: ScreenSizes) =>
    screenWidth === width && screenHeight === height && pixelRatio === ratio;
}

const toHundredths = (value: number) => Math.round(value * 100) / 100;

/** How much smaller or larger than drawn the parts of a screen have to be. */
export function screenScale(sizes: ScreenSizes): ScreenScale {
  const known = KNOWN_SCREENS.findLast(({ fits }) => fits(sizes));
  if (known) return known.scale;
  const ratio = sizes.bodyWidth / sizes.bodyHeight;
  if (ratio <= DRAWN_FOR) return { control: 1, scan: 1, other: 1 };
  const scale = DRAWN_FOR / ratio;
  const [, shrinksBy] = CONTROL_SHRINKS.find(([upTo]) => ratio <= upTo)!;
  return {
    control: toHundredths(scale - shrinksBy),
    scan: toHundredths(scale),
    other: toHundredths(scale),
  };
}
