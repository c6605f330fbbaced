import { dropTarget, heldAt, scrollGoal } from './drag-rules';

/** Two rooms of 200 px with a gap of 10 between them. */
const rooms = [0, 210].map((top) => ({ left: 10, top, width: 300, height: 200 }));
const NO_ROOM = rooms.length;
const cardAround = (x: number, y: number) => ({ left: x - 50, top: y - 30, width: 100, height: 60 });

describe('a dropped card', () => {
  it.each([
    ['goes back from beside its own room', 0, -200, 100, undefined],
    ['goes back from the edge line of its own room', 0, 100, 200, undefined],
    ['goes back from the gap', 0, 100, 205, undefined],
    ['goes back from above the first room', 1, 100, -5, undefined],
    ['joins a room that it is level with, however far to the side', 0, 900, 211, 1],
    ['goes back while it straddles the end of the last room', 0, 100, 440, undefined],
    ['leaves its room below the last one', 0, 100, 441, NO_ROOM],
    ['leaves the last room there too', 1, 100, 441, NO_ROOM],
    ['without a room joins the one that it is inside', NO_ROOM, 100, 100, 0],
    ['without a room goes back from beside one', NO_ROOM, 310, 100, undefined],
    ['without a room goes back from an edge line', NO_ROOM, 100, 210, undefined],
  ])('%s', (_what, from, x, y, target) => {
    expect(dropTarget(cardAround(x, y), from, rooms)).toBe(target);
  });

  it('goes back in a home without rooms', () => {
    expect(dropTarget(cardAround(100, 100), 0, [])).toBeUndefined();
  });
});

describe('the list under a held card', () => {
  it.each([
    ['rests with the card 40 px below its top', 140, 300, 300],
    ['scrolls up with the card nearer', 139, 300, 200],
    ['rests with the card 40 px beyond its top', 60, 300, 300],
    ['stops at its start', 100, 30, 0],
    ['rests with the card 40 px above its bottom', 500, 300, 300],
    ['scrolls down with the card nearer', 501, 300, 400],
    ['stops at its end', 900, 950, 1000],
  ])('%s', (_what, y, offset, goal) => {
    const card = heldAt(cardAround(0, 0), { x: 90, y }, offset);
    expect(scrollGoal(card, { offset, largest: 1000, height: 500 })).toBe(goal);
  });
});
