/** The radius of the earth in km. */
const EARTH = 6378.137;

/** Whoever is further away than this has left; in km. */
const AWAY = 1;

/** One reading from nearby and two from far away come before the one that decides. */
const BEFORE_DECISION = 3;

interface Place {
  latitude: number;
  longitude: number;
}

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** The way over the surface of the earth in km, to four decimals. */
export function distanceBetween(one: Place, other: Place): number {
  const halfNorth = radians(other.latitude - one.latitude) / 2;
  const halfEast = radians(other.longitude - one.longitude) / 2;
  const cosines = Math.cos(radians(one.latitude)) * Math.cos(radians(other.latitude));
  const chord = Math.sqrt(Math.sin(halfNorth) ** 2 + cosines * Math.sin(halfEast) ** 2);
  return Math.round(2 * EARTH * Math.asin(chord) * 10_000) / 10_000;
}

/**
 * Takes the next distance from a home into its readings, the newest last, and says whether the user has just left.
 * The first reading decides at once. Later ones must follow one from nearby, and three of them must be far away.
 */
export function readDistance(
  readings: readonly number[],
  distance: number,
): { readings: number[]; hasLeft: boolean } {
  const isAway = distance > AWAY;
  const [first] = readings;
  if (first === undefined) return { readings: [distance], hasLeft: isAway };
  const wasNearby = first < AWAY;
  if (!isAway || !wasNearby) return { readings: [distance], hasLeft: false };
  if (readings.length === BEFORE_DECISION) return { readings: [distance], hasLeft: true };
  return { readings: [...readings, distance], hasLeft: false };
}
