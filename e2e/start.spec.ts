/*
 * Starts the app with prepared storage and compares three things: the requests the cloud recorded,
 * what the page shows, and what storage holds afterwards. The first four tests follow the probe of
 * /api/v and the sign-in that may come after it. The last one signs in by hand and follows a
 * profile change whose answer comes late. Answers are set up before the app starts, since the
 * first probes go out at once.
 */
import type { Page } from '@playwright/test';
import type { SentRequest } from '../cloud/server.ts';
import { expect, test } from './app.ts';

const signInButton = (page: Page) => page.getByRole('button', { name: '登录', exact: true });
const passwordField = (page: Page) => page.getByRole('textbox', { name: '请输入密码' });

/** What the app itself says about a request. */
const ownHeaders = ({ headers }: SentRequest) =>
  Object.keys(headers)
    .filter((name) => name.startsWith('x-') || name === 'authorization')
    .sort();

// As an earlier version of the app left it: with the password in plain sight.
const userLogin = { mobileNum: 13800138000, pwd: 'abc123', isReme: true, autoLogin: true };
const stored = { userLogin, loginType: 0, lastLoginNum: 7, registrationID: 'R1', iuList: [1], plcList: [1] };

// The clock has to be in place before the app loads, so that runFor can later move the timers the
// page sets.
test.beforeEach(({ page }) => page.clock.install());

test('the last user is signed in again once the service answers, and the service is asked on', async ({
  app,
  cloud,
  page,
}) => {
  const probes = () => cloud.sent('GET', '/api/v');
  // The dashboard would fill both lists at once.
  cloud.answer('GET /api/apphome/*', { code: '500', times: Infinity });
  await app.start({ phone: 'android', phoneIs: { registrationIds: ['R1'] }, stored });
  await expect(page.getByRole('button', { name: '首页', exact: true })).toBeVisible();
  // Later probes may already have arrived, so only the first two count. The exact lists also prove
  // that neither carries an authorization header.
  expect(probes().slice(0, 2).map(ownHeaders)).toEqual([
    ['x-crv-apikey', 'x-crv-appid'],
    ['x-crv-apikey', 'x-crv-appid'],
  ]);
  const [login] = cloud.sent('GET', '/login');
  // The stored number 13800138000 goes out as text, and the stored lastLoginNum 7 as version '7'.
  expect(login.query).toEqual({ phoneNo: '13800138000', password: 'abc123', jgRegId: 'R1', version: '7' });
  expect(login.headers.authorization).toBe('Bearer');
  expect(await app.stored('userLogin')).toEqual({ ...userLogin, pwd: '' });
  expect([await app.stored('iuList'), await app.stored('plcList')]).toEqual([null, [1]]);
  // One string covers both storage and the phone's log, so the password is found in either,
  // however deeply nested.
  expect(await page.evaluate(() => JSON.stringify([localStorage, window.phone!.log]))).not.toContain(
    'abc123',
  );

  // Each try moves the page on by one second until exactly two more probes are in. An overshoot
  // could never pass, because the count only grows.
  const before = probes().length;
  await expect(async () => {
    await page.clock.runFor(1000);
    expect(probes().length).toBe(before + 2);
  }).toPass();
  expect(cloud.sent('GET', '/login')).toHaveLength(1);
});

test('the sign-in at the start does not wait for the push client, which asks the same', async ({
  app,
  cloud,
}) => {
  // With this answer held back, a second probe can only arrive if it does not wait for the first.
  cloud.answer('GET /api/v', { delay: 60_000 });
  await app.start({ stored });
  await expect.poll(() => cloud.sent('GET', '/api/v').length).toBe(2);
});

test('whoever did not want to be remembered is asked again', async ({ app, cloud, page }) => {
  await app.start({ stored: { ...stored, userLogin: { ...userLogin, isReme: false } } });
  await expect.poll(() => cloud.sent('GET', '/api/v').length).toBe(2);
  await expect(page.getByRole('textbox', { name: '请输入手机号' })).toHaveValue('13800138000');
  await expect(passwordField(page)).toHaveValue('');
  await page.clock.runFor(10_000);
  await expect.poll(() => cloud.sent('GET', '/api/v').length).toBe(3);
  // Checked after the third probe, so a sign-in set off by the earlier answers would have shown
  // up.
  expect(cloud.sent('GET', '/login')).toEqual([]);
});

test('a service that does not answer is left alone for this run', async ({ app, cloud, page }) => {
  cloud.answer('GET /api/v', { status: 503, times: Infinity });
  await app.start({ stored });
  await expect(passwordField(page)).toHaveValue('abc123');
  await expect.poll(() => cloud.sent('GET', '/api/v').length).toBe(2);
  await page.clock.runFor(60_000);
  await expect(signInButton(page)).toBeVisible();
  // The whole request list is compared, so a third probe or a sign-in within that minute would
  // fail here.
  expect(cloud.requests.map(({ path }) => path)).toEqual(['/api/v', '/api/v']);
});

test('a phone that keeps its position to itself ends the reminder, and nothing else of the profile', async ({
  app,
  cloud,
  page,
}) => {
  const { user } = cloud.state.accounts[0];
  user.leaveMode = '1';
  const profile = `/api/appuser/users/${user.userId}`;
  cloud.answer(`PUT ${profile}`, { delay: 1500 });
  await app.signIn(user.phoneNo, { phone: 'android', phoneIs: { location: 'Denied' } });
  await expect.poll(() => cloud.bodies('PUT', profile)).toEqual([{ leaveMode: '0' }]);

  // The delayed answer leaves a gap in which storage still says '1'. The new name is written in
  // that gap and must survive, which it would not if the app put back a whole profile read
  // earlier.
  await expect.poll(() => app.stored('userinfo')).toMatchObject({ leaveMode: '1' });
  const changed = { ...((await app.stored('userinfo')) as object), userName: '新名字' };
  await page.evaluate((value) => localStorage.setItem('userinfo', JSON.stringify(value)), changed);
  await expect.poll(() => app.stored('userinfo')).toEqual({ ...changed, leaveMode: '0' });
  expect(await app.stored('logininfo')).toMatchObject({ user: { leaveMode: '0' } });
});
