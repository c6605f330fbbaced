/*
 * Checks which answers still count when they overtake each other or a change comes between.
 */
import { Questions } from './questions';

describe('Questions', () => {
  it('takes answers in the order of their questions', () => {
    const questions = new Questions();
    const [first, second, lost] = [questions.ask(), questions.ask(), questions.ask()];
    expect(second()).toBe(true);
    // The second answer set the mark to 2, and 1 is below it.
    expect(first()).toBe(false);
    expect(lost).toBeTypeOf('function');
    expect(questions.ask()()).toBe(true);
  });

  it('takes no answer to what was asked before a change', () => {
    const questions = new Questions();
    const early = questions.ask();
    // Moves the mark to 2, past the early question's 1.
    questions.outdate();
    expect(early()).toBe(false);
    expect(questions.ask()()).toBe(true);
  });
});
