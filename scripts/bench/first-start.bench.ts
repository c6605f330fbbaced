/*
 * Starts the app in five new browsers, one after the other, and takes the medians of the time and
 * of the bytes received by then.
 */
import { type Measurement, median, signInButton } from './tools.ts';

/** A cold start: nothing cached, until the sign-in button takes a tap. */
export const measure: Measurement = async (bench) => {
  const times = [];
  const sizes = [];
  for (let round = 0; round < 5; round++) {
    const { page, devtools } = await bench.open();
    let sent = 0;
    devtools.on('Network.loadingFinished', ({ encodedDataLength }) => (sent += encodedDataLength));
    const start = performance.now();
    await page.goto(bench.address, { waitUntil: 'commit' });
    // A trial click waits until the button is visible, still, enabled and uncovered, but does not
    // press it.
    await signInButton(page).click({ trial: true });
    times.push(performance.now() - start);
    sizes.push(sent);
    await bench.closeBrowsers();
  }
  return [
    { name: 'sent for the sign-in page', value: median(sizes) / 1000, bound: 220, unit: 'kB' },
    { name: 'sign-in page usable', value: median(times) / 1000, bound: 1.5, unit: 's' },
  ];
};
