/** A scroller that the hand has left goes on by itself; its first event may come this much later. */
export const LATE_EVENT = 150;

/** Knows whether a carousel moves because of the user's hand or because the page moved it. */
export class Hand {
  isOn = false;
  private leftAt = -Infinity;
  private moves = false;

  touches(): void {
    this.isOn = true;
  }

  leaves(now: number): void {
    this.isOn = false;
    this.leftAt = now;
  }

  /** The user asked for a move without dragging: by a tap on a slide or by a key. */
  points(): void {
    this.moves = true;
  }

  /** The page moves it now, whatever the hand did before. */
  isOverruled(): void {
    this.moves = false;
    this.leftAt = -Infinity;
  }

  scrolled(now: number): void {
    if (this.isOn || now - this.leftAt < LATE_EVENT) this.moves = true;
  }

  /** It came to rest. Returns whether that was the user's doing. */
  rests(): boolean {
    const moved = this.moves;
    this.moves = false;
    return moved;
  }
}
