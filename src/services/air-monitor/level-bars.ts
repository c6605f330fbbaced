import { RATINGS, type Rating } from './clean-index';
import { CO2, PM10, PM25, READINGS, type ReadingCode, TVOC, getIndexLevelInfo } from './readings';

/** Coloured bands from left to right, and a pointer among them. Places run from 0 to 1. */
export interface LevelBar {
  bands: { text: string; color: string; from: number; to: number; isCurrent: boolean }[];
  /** Nothing without a value. */
  pointer?: number;
}

/** Values and their places on a bar, which is straight between two of them. */
type Scale = readonly (readonly [value: number, place: number])[];

const straight = (max: number): Scale => [
  [0, 0],
  [max, 1],
];

/** The good levels of TVOC are so narrow that its bar stretches them. */
const SCALES: Partial<Record<ReadingCode, Scale>> = {
  [PM25]: straight(280),
  [CO2]: straight(3500),
  [PM10]: straight(480),
  [TVOC]: [0, 0.3, 1, 3, 9, 9.1].map((value, index) => [value, [0, 1.48, 3.5, 7, 10, 11][index] / 11]),
};

/** Three equal zones, the best at the left. A rating's lowest index stays just inside its zone. */
const INDEX_SCALE: Scale = [
  [0, 1],
  [74.999, 0.68],
  [75, 0.655],
  [84.999, 0.345],
  [85, 0.32],
  [100, 0],
];

function placeOn(scale: Scale, value: number): number {
  const next = scale.findIndex(([bound]) => value <= bound);
  if (next <= 0) return scale.at(next)![1];
  const [[a, c], [b, d]] = [scale[next - 1], scale[next]];
  return ((value - a) * (d - c)) / (b - a) + c;
}

/** Temperature and humidity have none. */
export function readingBar(code: ReadingCode, value: number): LevelBar | undefined {
  const scale = SCALES[code];
  if (!scale) return undefined;
  const bands = READINGS[code].levels.map((level, index, levels) => ({
    text: level.text,
    color: level.color,
    from: placeOn(scale, levels[index - 1]?.upTo ?? 0),
    to: placeOn(scale, level.upTo ?? Infinity),
    isCurrent: level === getIndexLevelInfo(value, code),
  }));
  return { bands, pointer: placeOn(scale, value) };
}

export function cleanIndexBar(cleanIndex: number | undefined, current: Rating | undefined): LevelBar {
  const bands = Object.entries(RATINGS).map(([rating, { from, color }], zone, all) => ({
    text: `${rating}:${from}-${zone ? all[zone - 1][1].from - 1 : 100}`,
    color,
    from: zone / 3,
    to: (zone + 1) / 3,
    isCurrent: rating === current,
  }));
  return { bands, pointer: cleanIndex === undefined ? undefined : placeOn(INDEX_SCALE, cleanIndex) };
}
