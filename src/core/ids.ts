/** Ids and flags arrive as numbers from one request and as texts from another. An absent id equals nothing. */
export function sameId(one: unknown, other: unknown): boolean {
  return isPresent(one) && isPresent(other) && String(one) === String(other);
}

/** Ids of indoor units also differ in their letters' case. */
export function sameIuId(one: string | undefined, other: string | undefined): boolean {
  return !!one && !!other && one.toUpperCase() === other.toUpperCase();
}

/** 0 is a home's id like any other, so ids are tested for absence and never for falsiness. */
export function isPresent<T>(id: T | null | undefined | ''): id is T {
  return id !== undefined && id !== null && id !== '';
}
