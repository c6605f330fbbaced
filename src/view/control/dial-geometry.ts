import { clamp } from '../../core/numbers';

/** The ring covers three quarters of a circle and is open at the bottom. Angles are degrees clockwise from the top. */
const START = -135;
const SWEEP = 270;

/** The angle of a place on the ring, which runs from 0 to 1. */
export function angleAt(place: number): number {
  return START + SWEEP * place;
}

/** The place on the ring nearest to a point, given from the middle of the circle. */
export function placeAt(x: number, y: number): number {
  const angle = (Math.atan2(x, -y) * 180) / Math.PI;
  return clamp((angle - START) / SWEEP, 0, 1);
}
