/*
 * Signs in once, then loads the app five times in the same browser, which keeps the sign-in while
 * its cache is off.
 */
import { type Measurement, medianOf } from './tools.ts';

/** The app starts with nothing cached but a remembered sign-in, until the first card shows. */
export const measure: Measurement = async (bench) => {
  const screen = await bench.open();
  const { page, devtools } = screen;
  await bench.signIn(screen, { homeId: 1001, isRemembered: true });
  await devtools.send('Network.setCacheDisabled', { cacheDisabled: true });
  const time = await medianOf(5, async () => {
    await page.goto('about:blank');
    await page.goto(bench.address, { waitUntil: 'commit' });
    // The page's clock starts with its navigation, so its reading once a card exists is the whole
    // start-up time.
    const shown = await page.waitForFunction(
      () => document.querySelector('app-device-card') && performance.now(),
    );
    return Number(await shown.jsonValue());
  });
  return [{ name: 'first card for a returning user', value: time / 1000, bound: 1.5, unit: 's' }];
};
