import { type Measurement, metric, pause } from './tools.ts';

/** The engine counts the machine code it makes on its way as heap; only what the app itself keeps matters here. */
const WITHOUT_MACHINE_CODE = '--no-opt --no-maglev --no-sparkplug';

/** The growth from 100 polls and 10 openings to 1,000 and 100. */
export const measure: Measurement = async (bench) => {
  const screen = await bench.open({ engineFlags: WITHOUT_MACHINE_CODE, slowed: 1 });
  const { page, devtools } = screen;
  await page.clock.install();
  await bench.signIn(screen);
  const heapAfter = async (openings: number) => {
    for (let opening = 0; opening < openings; opening++) {
      for (let poll = 0; poll < 10; poll++) {
        await page.clock.runFor(2000);
        await pause(5);
      }
      await page.locator('app-device-card button').first().click();
      await page.clock.runFor(1500);
      await page.getByRole('button', { name: '返回' }).last().click();
      await page.clock.runFor(1500);
    }
    for (let round = 0; round < 3; round++) await devtools.send('HeapProfiler.collectGarbage');
    return metric(screen, 'JSHeapUsedSize');
  };
  const before = await heapAfter(10);
  const growth = 100 * ((await heapAfter(90)) / before - 1);
  return [{ name: 'heap after 1,000 polls and 100 openings', value: growth, bound: 5, unit: '%' }];
};
