/**
 * A question that is asked again and again, whose answers may overtake each other: what was asked last holds.
 *
 *     const isNewest = this.questions.ask();
 *     const reply = await request;
 *     if (!reply || !isNewest()) return;
 *
 * Ask `isNewest` only with an answer in hand: one that was lost makes no older answer worthless.
 */
export class Questions {
  private asked = 0;
  private taken = 0;

  ask(): () => boolean {
    const number = ++this.asked;
    return () => {
      if (number < this.taken) return false;
      this.taken = number;
      return true;
    };
  }

  /** What was asked so far knows nothing of a change that has just been made. */
  outdate(): void {
    this.taken = ++this.asked;
  }
}
