/*
 * Fills the message store with 1,000 entries, then times the opening of their list from the tab
 * that links to it, going back after each run.
 */
import { type Measurement, fromTapUntil, medianOf, pause } from './tools.ts';

const text = '书房的窗边空调出现故障，请及时查看或申请报修';
const messages = Array.from({ length: 1000 }, (_, index) => ({
  phoneNo: '13800138000',
  msgType: '6',
  msgGroup: String((index % 6) + 1),
  title: text,
  msg: text,
  date: Date.now() - index * 7_200_000,
  status: 0,
}));

/** From the tap on the fifth tab's row until the first frame that shows the cards of the message centre. */
export const measure: Measurement = async (bench) => {
  const screen = await bench.open();
  const { page } = screen;
  // Init scripts run before the page's own, so this has to be registered before the sign-in loads
  // the app.
  await page.addInitScript((stored) => localStorage.setItem('message', stored), JSON.stringify(messages));
  await bench.signIn(screen, { homeId: 1001 });
  await page.getByRole('button', { name: '我的', exact: true }).tap();
  await page.getByRole('button', { name: '消息中心 1000' }).waitFor();
  await pause(2000);
  const open = async () => {
    const cards = 'page-device-message:not(.ion-page-invisible) app-message-card';
    const time = await fromTapUntil(screen, 'page-my .row', cards);
    await pause(700);
    await page.getByRole('button', { name: '返回' }).last().tap();
    // While the old page is still in the document, its cards could match the selector and end the
    // next run too early.
    await page.locator('page-device-message').waitFor({ state: 'detached' });
    await pause(300);
    return time;
  };
  // The first opening is left out of the figure, which is about opening the page again.
  await open();
  return [{ name: 'opening 1,000 messages again', value: await medianOf(5, open), bound: 250, unit: 'ms' }];
};
