import { type Measurement, fromTapUntil, medianOf, pause } from './tools.ts';

/** From the tap on a card until the first frame that shows the unit's page; its transition runs on. */
export const measure: Measurement = async (bench) => {
  const screen = await bench.open();
  await bench.signIn(screen);
  await pause(3000);
  const openUnit = async () => {
    const time = await fromTapUntil(
      screen,
      'app-device-card button',
      'page-control:not(.ion-page-invisible)',
    );
    await pause(700);
    await screen.page.getByRole('button', { name: '返回' }).last().tap();
    await pause(700);
    return time;
  };
  await openUnit();
  return [{ name: 'opening a page again', value: await medianOf(5, openUnit), bound: 250, unit: 'ms' }];
};
