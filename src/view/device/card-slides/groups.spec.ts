/*
 * Checks that regrouping reuses unchanged groups by identity.
 */
import { inGroups } from './groups';

it('keeps the groups in which nothing changed', () => {
  const cards = Array.from({ length: 25 }, (_, id) => ({ id }));
  const before = inGroups(cards);
  expect(before.map(({ length }) => length)).toEqual([10, 10, 5]);

  // Index 12 lies in the second group (10 to 19); an equal id in a new object still counts as
  // changed.
  const after = inGroups(cards.with(12, { id: 12 }), before);
  expect(after.map((group, index) => group === before[index])).toEqual([true, false, true]);
  expect(inGroups(cards.slice(0, 21), before)[2]).toHaveLength(1);
});
