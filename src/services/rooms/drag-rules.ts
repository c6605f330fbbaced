/** A place in the content of the list of rooms: it stays the same when the list scrolls. */
export interface Rectangle {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** How far the list is scrolled, how far it can be, and how much of it shows. */
export interface ListView {
  offset: number;
  largest: number;
  height: number;
}

/** Where the finger is, seen from the held card's corner; the header above the list is part of `y`. */
const GRIP = { x: 90, y: 100 };
/** A card this near the list's edge asks for more of it. */
const EDGE = 40;
const SCROLL_STEP = 100;
export const SCROLL_TIME = 1500;

/** Where a held card stands. `x` counts from the app's left edge, `y` from its top. */
export function heldAt(card: Rectangle, finger: { x: number; y: number }, offset: number): Rectangle {
  return { ...card, left: finger.x - GRIP.x, top: finger.y + offset - GRIP.y };
}

/** The offset to scroll to for a card held at an edge of the list. */
export function scrollGoal(card: Rectangle, { offset, largest, height }: ListView): number {
  const belowTop = card.top - offset;
  const aboveBottom = height - belowTop - card.height;
  if (Math.abs(belowTop) < EDGE && offset > 0) return Math.max(0, offset - SCROLL_STEP);
  return aboveBottom < EDGE ? Math.min(largest, offset + SCROLL_STEP) : offset;
}

/**
 * The room that takes a dropped card, or nothing when the card goes back. Rooms go by their place in the list, and
 * the place after the last stands for the devices without a room.
 */
export function dropTarget(card: Rectangle, from: number, rooms: readonly Rectangle[]): number | undefined {
  const across = card.left + card.width / 2;
  const down = card.top + card.height / 2;
  const isLevel = ({ top, height }: Rectangle) => top < down && down < top + height;
  const isInside = (room: Rectangle) =>
    isLevel(room) && room.left < across && across < room.left + room.width;
  const first = (takes: (room: Rectangle) => boolean) =>
    rooms.some(takes) ? rooms.findIndex(takes) : undefined;

  const own = rooms.at(from);
  if (!own) return first(isInside);
  if (own.top <= down && down <= own.top + own.height) return undefined;
  const last = rooms.at(-1)!;
  return card.top > last.top + last.height ? rooms.length : first(isLevel);
}
