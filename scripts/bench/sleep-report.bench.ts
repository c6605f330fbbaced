/*
 * Gives the cloud service eight nights of pillow reports, opens the pillow's page and steps back
 * one day per run. Each run clicks inside the page, waits until all charts are redrawn, and
 * subtracts the end of the matching reply from the time of the frame after that.
 */
import { DAY, startOf } from '../../cloud/china-time.ts';
import { madeNight, pillowReports } from '../../cloud/sleep.ts';
import { type Measurement, medianOf, pause } from './tools.ts';

const MAC = 'C464E3100101';
const ROUNDS = 5;

/** From the reply about the night before until the first frame that shows its five charts. */
export const measure: Measurement = async (bench) => {
  // Every night that is stepped through has a report, and snores in it.
  for (let back = 0; back <= ROUNDS + 2; back++) {
    const date = new Date(Date.now() - back * DAY).toISOString().slice(0, 10);
    const night = madeNight(MAC, startOf(date));
    // Shifting by the night gives neighbouring nights different values in every bin: bin 3 has 23
    // two nights back and 24 three nights back. A chart that stayed the same would keep the wait
    // below from ending.
    const snore_count = night.body_move!.map(({ time }, bin) => ({ time, value: (7 * bin + back) % 40 }));
    pillowReports(bench.cloud.state, MAC, date, { ...night, snore_count });
  }
  const screen = await bench.open();
  const { page } = screen;
  await bench.signIn(screen, { homeId: 1001 });
  await page.getByRole('button', { name: '知夏的枕头', exact: true }).tap();
  await page.locator('app-chart svg').nth(4).waitFor();
  const nightBefore = async () => {
    await pause(1500);
    return page.evaluate(async () => {
      const frame = () => new Promise(requestAnimationFrame);
      const drawings = () =>
        [...document.querySelectorAll('app-chart')].map((chart) => chart.querySelector('path'));
      const outlines = () => drawings().map((path) => path && path.ownerSVGElement!.innerHTML);
      // Taken before the click, as the old drawings are what the new ones are compared with.
      const before = outlines();
      performance.clearResourceTimings();
      document.querySelector<HTMLElement>('[aria-label="前一天"]')!.click();
      while (
        document.querySelector('[aria-busy=true]') ||
        outlines().some((now, chart) => !now || now === before[chart])
      )
        await frame();
      await frame();
      // The date shown, with dashes for its dots, is how the address of this night's request ends.
      const night = document.querySelector('.date-bar .figure')!.textContent!.replaceAll('.', '-');
      const requests = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
      return performance.now() - requests.findLast(({ name }) => name.endsWith(night))!.responseEnd;
    });
  };
  return [
    {
      name: 'the charts of a night after its reply',
      value: await medianOf(ROUNDS, nightBefore),
      bound: 750,
      unit: 'ms',
    },
  ];
};
