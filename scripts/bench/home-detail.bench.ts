import { LARGE_HOME, type Measurement, medianOf, pause } from './tools.ts';

/** From the reply about the home with 200 devices until the first frame that shows them; rows out of sight follow. */
export const measure: Measurement = async (bench) => {
  const screen = await bench.open();
  const { page } = screen;
  await bench.signIn(screen, { phone: 'android' });
  await pause(3000);
  const openDetail = async () => {
    // The reply comes once the page has slid in, which is not its work.
    bench.cloud.answer('GET /api/apphome/homes/:homeId/homeInfo', { delay: 2000 });
    const time = await page.evaluate(async (homeId) => {
      const frame = () => new Promise(requestAnimationFrame);
      performance.clearResourceTimings();
      await window.phone!.open('FamilyDetailPage', { homeId });
      while (!document.querySelector('app-gateways .device')) await frame();
      await frame();
      const requests = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
      return performance.now() - requests.find(({ name }) => name.endsWith('/homeInfo'))!.responseEnd;
    }, LARGE_HOME);
    await pause(700);
    await page.getByRole('button', { name: '返回' }).last().tap();
    await pause(2000);
    return time;
  };
  return [
    {
      name: 'the first screen of a home with 200 devices, after its reply',
      value: await medianOf(5, openDetail),
      bound: 250,
      unit: 'ms',
    },
  ];
};
