import { type Measurement, fromTapUntil, medianOf, pause } from './tools.ts';

const CARDS = 40;
const arrowDown = (card: number, name: string) =>
  `app-list-card:nth-child(${card}) [aria-label="下移${name}"]`;

/** From the tap on a card's arrow until the first frame that shows the card in its new place. */
export const measure: Measurement = async (bench) => {
  const [home] = bench.cloud.state.homes;
  const [scene] = home.smartList!;
  const screen = await bench.open();
  const { page } = screen;
  // With the seven recommended scenes and nothing else, these make the list.
  Object.assign(home, { boxList: [], sbrList: [] });
  home.smartList = Array.from({ length: CARDS - 7 }, (_, index) => ({
    ...scene,
    ...{ smartId: 1000 + index, smartName: `场景${index}`, type: '5' },
  }));
  await bench.signIn(screen, { homeId: home.homeId });
  await page.locator('page-tabs nav').getByRole('button', { name: '场景' }).tap();
  await page
    .locator('app-list-card')
    .nth(CARDS - 1)
    .waitFor();
  await page.getByRole('button', { name: '编辑', exact: true }).tap();
  const value = await medianOf(7, async (round) => {
    await pause(700);
    return fromTapUntil(screen, arrowDown(round + 1, '安心离家'), arrowDown(round + 2, '安心离家'));
  });
  return [{ name: `moving a card among ${CARDS} scenes`, value, bound: 100, unit: 'ms' }];
};
