/*
 * Presses one finger on a card through DevTools and never lifts it, so one hold lasts through all
 * rounds of moves.
 */
import { LARGE_HOME, type Measurement, busyWhile, medianOf, pause } from './tools.ts';

const MOVES = 20;

/** A finger holds a card among 200 devices and moves it up and down, over the border between two rooms. */
export const measure: Measurement = async (bench) => {
  const screen = await bench.open();
  const { page, devtools } = screen;
  await bench.signIn(screen, { phone: 'android' });
  await page.evaluate(`window.phone.open('RoomManagePage', { homeId: ${LARGE_HOME} })`);
  await page.locator('.piece').first().waitFor();
  await pause(3000);

  const touch = (type: 'touchStart' | 'touchMove', y: number) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: 100, y }] });
  await touch('touchStart', 130);
  await page.locator('.held').waitFor();
  await pause(1000);

  const oneMove = async (round: number) => {
    const time = await busyWhile(screen, async () => {
      for (let move = 0; move < MOVES; move++) {
        // Even rounds go down from 250 to 478 and odd ones up from 490 to 262, so each round
        // starts within 12 pixels of where the last one ended and the card never jumps. The 30 ms
        // waits between moves hardly count, as only the main thread's work is summed.
        await touch('touchMove', 250 + 12 * (round % 2 ? MOVES - move : move));
        await pause(30);
      }
    });
    return time / MOVES;
  };
  return [{ name: 'one move of a dragged card', value: await medianOf(5, oneMove), bound: 16, unit: 'ms' }];
};
