/*
 * Measures how long the chart of air readings takes to show another month once the reply is there.
 * It opens the page on a simulated Android phone, steps back a month five times and gives the
 * median, so the time on the network is left out.
 */
import { type Measurement, medianOf, pause } from './tools.ts';

/** From the reply about the month before until the first frame that shows its chart. */
export const measure: Measurement = async (bench) => {
  const screen = await bench.open();
  const { page } = screen;
  await bench.signIn(screen, { homeId: 1001, phone: 'android' });
  await page.evaluate(() => window.phone!.open('QpControlDetailPage', { boxCode: '582d34', index: 1 }));
  await page.getByRole('tab', { name: '月' }).tap();
  const monthBefore = async () => {
    await pause(1500);
    return page.evaluate(async () => {
      const frame = () => new Promise(requestAnimationFrame);
      const line = () => document.querySelector('app-chart path[stroke^="url"]')!.getAttribute('d');
      const before = line();
      // Leaves only the request of this click to be found below.
      performance.clearResourceTimings();
      document.querySelector<HTMLElement>('[aria-label="前一月"]')!.click();
      while (line() === before) await frame();
      // The new line is in the document but not yet painted, so one more frame is awaited.
      await frame();
      const requests = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
      return performance.now() - requests.find(({ name }) => name.includes('/month/'))!.responseEnd;
    });
  };
  return [
    {
      name: 'a month of air readings after its reply',
      value: await medianOf(5, monthBefore),
      bound: 250,
      unit: 'ms',
    },
  ];
};
