/*
 * Settles each promise by hand, in a chosen order, to show which answer is kept and when a reading
 * has failed.
 */
import { Reading } from './reading';

it('knows nothing until an answer comes, and keeps the newest one', async () => {
  const answers: ((value?: string) => void)[] = [];
  const reading = new Reading(() => new Promise<string | undefined>((answer) => answers.push(answer)));
  const state = () => [reading.value(), reading.hasFailed()];

  const first = reading.load();
  expect(state()).toEqual([undefined, false]);
  answers[0]();
  await first;
  expect(state()).toEqual([undefined, true]);

  const [older, newer, lost] = [reading.load(), reading.load(), reading.load()];
  // The first load used index 0, so 1 to 3 belong to older, newer and lost.
  answers[2]('newer');
  await newer;
  answers[1]('older');
  answers[3]();
  await Promise.all([older, lost]);
  expect(state()).toEqual(['newer', false]);
});
