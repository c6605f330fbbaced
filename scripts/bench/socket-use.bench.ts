import { LARGE_HOME, type Measurement, fromTapUntil, medianOf, pause } from './tools.ts';

/** From a tap on the month until the first frame that shows its bars, of which a week has only seven. */
export const measure: Measurement = async (bench) => {
  const screen = await bench.open();
  const { page } = screen;
  await bench.signIn(screen, { homeId: 1001, phone: 'android' });
  await page.evaluate((homeId) => window.phone!.open('ElecInfoPage', { homeId }), LARGE_HOME);
  const toMonth = async () => {
    await page.getByRole('tab', { name: '周' }).tap();
    await page.locator('app-chart').getByText('周日').waitFor();
    await pause(1000);
    return fromTapUntil(screen, 'page-elec-info [role=tab]:last-child', 'app-chart path:nth-of-type(28)');
  };
  return [
    {
      name: "a month of the sockets' use after its tap",
      value: await medianOf(5, toMonth),
      bound: 250,
      unit: 'ms',
    },
  ];
};
