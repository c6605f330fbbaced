import { servicePath } from '../../cloud/paths/service/service-methods.ts';
import { type Measurement, medianOf, pause } from './tools.ts';

/** Runs in the page: from the last byte of the region list until the form takes taps again. */
function untilUsable(): Promise<number> {
  const mark = document.querySelector('page-repair app-reading-mark')!;
  performance.clearResourceTimings();
  return new Promise((resolve) => {
    new MutationObserver(() => {
      if (mark.isConnected) return;
      const requests = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
      resolve(performance.now() - requests.find(({ name }) => name.includes('getRegion'))!.responseEnd);
    }).observe(mark.parentElement!, { childList: true });
  });
}

/** Taking in the whole region list of the service-order server, from its reply until the wheels can open. */
export const measure: Measurement = async (bench) => {
  const screen = await bench.open();
  const { page } = screen;
  await bench.signIn(screen, { homeId: 1001 });
  await page.getByRole('button', { name: '服务', exact: true }).tap();
  const takeIn = async () => {
    // The reply comes once the form has slid in, which is not its work.
    bench.cloud.answer(`GET ${servicePath('getRegion')}`, { delay: 3000 });
    await page.getByRole('button', { name: '在线报修' }).tap();
    await page.locator('page-repair app-reading-mark').waitFor();
    const time = await page.evaluate(untilUsable);
    await pause(700);
    await page.getByRole('button', { name: '返回' }).tap();
    await page.getByRole('button', { name: '确认', exact: true }).tap();
    await pause(1500);
    return time;
  };
  return [
    { name: 'the region list after its reply', value: await medianOf(5, takeIn), bound: 150, unit: 'ms' },
  ];
};
