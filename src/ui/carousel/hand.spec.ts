/*
 * Plays short sequences of events into a fresh `Hand` and checks whom it credits with the move.
 * Times are plain numbers in milliseconds, so no clock is needed: a scroll at 60 after leaving at
 * 20 is within the 150 allowed, one at 900 is not.
 */
import { Hand } from './hand';

/** Each step as it happens to a carousel; the last one is always that it comes to rest. */
const cases: [string, boolean, (hand: Hand) => void][] = [
  ['a page that moves it', false, (hand) => (hand.isOverruled(), hand.scrolled(10))],
  ['a finger that drags it', true, (hand) => (hand.touches(), hand.scrolled(10), hand.leaves(20))],
  [
    'a flick whose first event comes late',
    true,
    (hand) => (hand.touches(), hand.leaves(20), hand.scrolled(60)),
  ],
  ['a tap on another slide', true, (hand) => (hand.points(), hand.scrolled(10))],
  ['a touch long before it moved', false, (hand) => (hand.touches(), hand.leaves(20), hand.scrolled(900))],
  [
    'a page that takes it out of the flight that a finger began',
    false,
    (hand) => (hand.touches(), hand.scrolled(10), hand.leaves(20), hand.isOverruled(), hand.scrolled(40)),
  ],
  [
    'a finger that catches it while the page moves it',
    true,
    (hand) => (hand.isOverruled(), hand.scrolled(10), hand.touches(), hand.scrolled(20), hand.leaves(30)),
  ],
];

for (const [who, isUser, happens] of cases) {
  it(`${isUser ? 'reports' : 'does not report'} ${who}`, () => {
    const hand = new Hand();
    happens(hand);
    expect(hand.rests()).toBe(isUser);
    // Asking clears the answer, so one move by the user cannot be reported twice.
    expect(hand.rests()).toBe(false);
  });
}
