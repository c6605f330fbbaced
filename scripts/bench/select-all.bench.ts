import { type Measurement, fromTapUntil, medianOf, pause } from './tools.ts';

/** In the device picker of the home with 200 devices, from the tap on "select all" until the frame that shows it. */
export const measure: Measurement = async (bench) => {
  const screen = await bench.open();
  const { page } = screen;
  await bench.signIn(screen, { phone: 'android' });
  await pause(3000);
  await page.evaluate(() => window.phone!.open('AddDevicePage', {}));
  await page.locator('app-device-tile').first().waitFor();
  const selectAll = async () => {
    await pause(1000);
    const time = await fromTapUntil(screen, 'app-device-picker footer input', 'app-device-tile.selected');
    await page.getByRole('checkbox', { name: '全选' }).tap();
    return time;
  };
  return [
    { name: 'choosing all of 200 devices', value: await medianOf(5, selectAll), bound: 150, unit: 'ms' },
  ];
};
