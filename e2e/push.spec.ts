/*
 * Sends push messages to the played phone and looks at what becomes of them: a dialog, a record
 * stored under 'message', a fresh read from the cloud, or the end of the session. Each test begins
 * with the same signed-in English user, so the texts shown come from msgEn. Where the app is to
 * find something new, the state of the cloud is changed before the message goes out, because the
 * message is what makes it read.
 */
import type { Page } from '@playwright/test';
import type { PushMessage } from '../src/platform/push-client.ts';
import type { MessageRecord } from '../src/core/records/session.ts';
import { type App, expect, test } from './app.ts';
import { button, pressBack } from './screen.ts';

const dialog = (page: Page) => page.locator('app-dialog');
const receive = (page: Page, message: PushMessage) =>
  page.evaluate((received) => window.phone!.receiveMessage(received), message);
/**
 * Nothing stored yet counts as an empty list, so a test can also show that no message was kept.
 */
const kept = async (app: App) => ((await app.stored('message')) ?? []) as MessageRecord[];

test.beforeEach(({ app, page }) =>
  test.step('An English user signs in', async () => {
    await page.clock.install();
    await app.signIn('13700137000', { phone: 'android' });
    await expect(page.getByRole('button', { name: 'Home', exact: true })).toBeVisible();
  }),
);

test('a message names the home that it is about, and is kept', async ({ app, cloud, page }) => {
  const homeName = await app.stored('1006');
  const message = { msgType: '3', msg: 'AA有新管理员', msgEn: 'AA has a new administrator' };
  await receive(page, { ...message, homeId: 1006 });
  // The 'AA' in the text gives way to the name of the home, which the app stores under the key
  // '1006'.
  const text = `${homeName} has a new administrator`;
  await expect(dialog(page)).toContainText(text);
  expect(await kept(app)).toMatchObject([{ msgType: '3', title: text, msg: text, status: 0 }]);
  await dialog(page).getByRole('button', { name: 'OK' }).click();
  await expect(dialog(page)).toHaveCount(0);

  // Nobody could tell which home this is; the dashboard looks all the same.
  cloud.requests.length = 0;
  await receive(page, { ...message, homeId: 99 });
  await expect.poll(() => kept(app)).toHaveLength(2);
  // The newest message comes first. Home 99 has no name to put in, so 'AA' stays, and instead of a
  // dialog the home 1006 is read again.
  expect((await kept(app))[0].msg).toBe('AA has a new administrator');
  await expect.poll(() => cloud.sent('GET', '/api/apphome/homes/1006')).not.toEqual([]);
  await expect(dialog(page)).toHaveCount(0);
});

test('new functions of the units are read again', async ({ app, cloud, page }) => {
  const home = cloud.state.homes.find(({ homeId }) => homeId === 1006)!;
  home.deviceList![0].iuList![0].iuId = 'ab01';
  await receive(page, { msgType: '9', homeId: '1006' });
  // The new id was given as 'ab01' and is stored in capitals.
  await expect.poll(() => app.stored('iuAllList')).toMatchObject([{ iuId: 'AB01' }, { iuName: 'Bedside' }]);
  expect(await kept(app)).toEqual([]);
});

test('whoever is removed from the last home gets no messages of homes any more', async ({
  app,
  cloud,
  page,
}) => {
  const tags = () => page.evaluate(() => window.phone!.tags);
  expect(await tags()).toEqual(['1006']);
  cloud.state.homes = [];
  await receive(page, { msgType: '2', msgEn: 'You were removed from AA', homeId: 1006 });
  await expect(dialog(page)).toContainText('You were removed from Lakeside Flat');
  await expect.poll(tags).toEqual([]);
  expect(await app.stored('homeList')).toEqual([]);
});

test('signing in elsewhere ends the session, and the reason stays in sight', async ({ app, page }) => {
  const ended = { msgType: '1', msgEn: 'Your account was used on another phone' };
  // Only the message with the token of the running session may count, so the two together open a
  // single dialog.
  await receive(page, { ...ended, token: 'of an older session' });
  await receive(page, { ...ended, token: (await app.stored('token')) as string });
  await expect(dialog(page)).toHaveCount(1);
  // The tabs are still there after these 300 ms and gone after 1200 more, so the reason is seen
  // before the page changes, and its dialog outlasts the change.
  await page.clock.runFor(300);
  await expect(page.locator('page-tabs')).toHaveCount(1);
  await page.clock.runFor(1200);
  await expect(page.locator('page-tabs')).toHaveCount(0);
  expect(await page.evaluate(() => [window.phone!.alias, window.phone!.tags])).toEqual(['', []]);
  expect(await kept(app)).toEqual([]);
  await dialog(page).getByRole('button', { name: 'OK' }).click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Login', exact: true })).toBeVisible();

  // Whoever was sent away still gets messages; whoever logged out does not.
  await receive(page, { msgType: '6', msgEn: 'Your repair is done' });
  await expect(dialog(page)).toContainText('Your repair is done');
  await page.evaluate(() => localStorage.removeItem('logininfo'));
  await receive(page, { msgType: '6', msgEn: 'Another one' });
  // Gives the second message a full second to turn up; without this the counts below could pass
  // before it had the chance.
  await page.clock.runFor(1000);
  expect(await kept(app)).toHaveLength(1);
  await expect(dialog(page)).toHaveCount(1);
});

test('what lay over a page goes with it when the user is removed from a home', async ({ app, page }) => {
  await app.open('SettingPage');
  await button(page, /^Birth date/).click();
  await expect(page.locator('app-wheel-picker')).toBeVisible();
  await receive(page, { msgType: '2', msgEn: 'You were removed from a home', homeId: 99 });
  await expect(dialog(page)).toBeVisible();
  await page.clock.fastForward(1000);
  // The picker has to go by itself while the dialog is still unanswered; the button is pressed
  // only after that.
  await expect(page.locator('app-wheel-picker')).toHaveCount(0);
  await button(dialog(page), 'OK').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.locator('page-device')).toBeVisible();
});

test('a home that has moved is read again, also after a look at its details', async ({
  app,
  cloud,
  page,
}) => {
  const reads = () => cloud.sent('GET', '/api/apphome/homes/1006').length;
  await app.open('FamilyDetailPage', { homeId: 1006, index: 0 });
  await expect(page.locator('page-family-detail')).toContainText('Bedside');
  const home = cloud.state.homes.find(({ homeId }) => homeId === 1006)!;
  home.deviceList![0].iuList![0].iuName = 'Renamed';
  await pressBack(page);
  // The dashboard has read the home on its own by the time this name is there.
  await expect(page.locator('page-device')).toContainText('Renamed');

  const before = reads();
  await receive(page, { msgType: '4', msgEn: 'AA has moved', homeId: 1006, position2: '1 New Road' });
  await expect.poll(reads).toBe(before + 1);
  // This test gives the cloud no new address, so what is stored here must have come with the
  // message.
  expect(await app.stored('homeList')).toMatchObject([{ position2: '1 New Road' }]);
});
