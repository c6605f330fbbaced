import { servicePath } from '../../cloud/paths/service-methods.ts';
import { type Measurement, busyWhile, medianOf, pause } from './tools.ts';

/** Taking in the whole region list of the service-order server, from its reply until the wheels can open. */
export const measure: Measurement = async (bench) => {
  const screen = await bench.open();
  const { page } = screen;
  await bench.signIn(screen, { homeId: 1001 });
  await page.getByRole('button', { name: '服务', exact: true }).tap();
  const takeIn = async () => {
    // The reply comes once the form has slid in, which is not its work.
    bench.cloud.answer(`GET ${servicePath('getRegion')}`, { delay: 3000 });
    const asked = page.waitForRequest(/method=getRegion/);
    await page.getByRole('button', { name: '在线报修' }).tap();
    await asked;
    await pause(2800);
    const isUsable = () => !document.querySelector<HTMLElement>('page-repair')!.inert;
    const time = await busyWhile(screen, () => page.waitForFunction(isUsable, null, { polling: 50 }));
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
