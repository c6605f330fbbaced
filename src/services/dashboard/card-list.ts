/**
 * Puts new cards in place of those that changed. An unchanged card stays the same object, and a list without a
 * change stays the same list, so that only what changed is drawn and stored again.
 */
export function replaceChanged<C extends object>(cards: readonly C[], renew: (card: C) => C): readonly C[] {
  const renewed = cards.map((card) => {
    const next = renew(card);
    return hasSameValues(card, next) ? card : next;
  });
  return renewed.some((card, index) => card !== cards[index]) ? renewed : cards;
}

function hasSameValues<C extends object>(one: C, other: C): boolean {
  if (one === other) return true;
  const fields = Object.keys({ ...one, ...other }) as (keyof C)[];
  return fields.every((field) => one[field] === other[field]);
}
