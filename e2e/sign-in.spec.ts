/*
 * Checks how a session begins and ends: by typing, by itself at the next start, through WeChat, as
 * a demonstration, and by logging out. The tests prepare the cloud's accounts and answers, start
 * the app, act through the small locators below, and then look at three places: the screen, the
 * requests the cloud has recorded, and what is stored on the phone. Much depends on counting
 * sign-in requests, so a test first waits for a sign that the app has moved on and counts
 * afterwards.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app.ts';
import { pressBack } from './screen.ts';

const phoneField = (page: Page) => page.getByRole('textbox', { name: '请输入手机号' });
const passwordField = (page: Page) => page.getByRole('textbox', { name: '请输入密码' });
/**
 * Exact, because the button for signing in with WeChat contains the same word.
 */
const signInButton = (page: Page) => page.getByRole('button', { name: '登录', exact: true });
const homeTab = (page: Page) => page.getByRole('button', { name: '首页' });

/**
 * Only fills in and taps; the caller has to wait for the outcome, which may be a refusal.
 */
async function signIn(page: Page, phoneNo: string, password = 'abc123') {
  await phoneField(page).fill(phoneNo);
  await passwordField(page).fill(password);
  await signInButton(page).click();
}

test.beforeEach(({ cloud }) => {
  // Nothing lies over the home that these journeys lead to.
  cloud.state.offlineGateways = [];
});

/** Everything that scripts and people can read on the phone without a key. */
async function readable(page: Page): Promise<string> {
  // Gathers both storages, the cookies and the phone's log in one string, so that a secret can be
  // searched for in a single step. JSON escapes quotes and backslashes, so a password containing
  // those would not be found as typed.
  return JSON.stringify(
    await page.evaluate(() => [
      { ...localStorage },
      { ...sessionStorage },
      document.cookie,
      window.phone?.log,
    ]),
  );
}

test('the first sign-in sets the session up, and the next start signs in by itself', async ({
  app,
  cloud,
  page,
}) => {
  // The & and = would split the query if the password were sent without encoding.
  const password = 'a&b=1';
  const console: string[] = [];
  page.on('console', (line) => console.push(line.text()));
  const account = cloud.state.accounts[0];
  const { userId } = account.user;
  Object.assign(account, { password });
  // With no default home the first in the list has to become the current one, here 12.
  Object.assign(account.user, { language: 'en_US', defaultHomeId: '' });
  cloud.state.homes.length = 2;
  Object.assign(cloud.state.homes[0], { homeId: 12, homeName: '甲' });
  // The number 0 is a valid home that a careless truth test would skip. It must still appear among
  // the stored names and the phone's tags.
  Object.assign(cloud.state.homes[1], { homeId: 0, homeName: '乙' });

  await app.start({ phone: 'android' });
  await phoneField(page).fill('13800138000');
  await passwordField(page).fill(password);
  await page.getByRole('checkbox', { name: '记住密码' }).click();
  // Three quick taps may lead to one request only, which the single expected entry below proves.
  for (let tap = 0; tap < 3; tap++) await signInButton(page).click();
  // The account speaks English.
  await expect(page.getByRole('button', { name: 'Home' })).toBeVisible();

  expect(cloud.sent('GET', '/login').map(({ query }) => [query.password, query.version])).toEqual([
    [password, '0'],
  ]);
  expect(cloud.sent('GET', `/api/appuser/users/${userId}`)).not.toHaveLength(0);
  expect(cloud.sent('GET', `/api/appuser/users/${userId}/avatar`)).not.toHaveLength(0);
  const stored = { currentHomeId: 12, 12: '甲', 0: '乙', loginType: 0, translate: 'en_US' };
  for (const [key, value] of Object.entries(stored)) expect(await app.stored(key)).toBe(value);
  // The password is to be remembered, yet the readable form holds an empty one.
  const form = { mobileNum: '13800138000', pwd: '', isReme: true, autoLogin: true };
  expect(await app.stored('userLogin')).toEqual(form);
  expect(await page.evaluate(() => [window.phone!.alias, window.phone!.tags])).toEqual([
    '13800138000',
    ['12', '0'],
  ]);

  await page.reload();
  // The second request comes without a tap and carries the full password, so the app has kept it
  // somewhere; the check below shows that this is not where scripts can read it.
  await expect.poll(() => cloud.sent('GET', '/login').length).toBe(2);
  expect(cloud.sent('GET', '/login')[1].query.password).toBe(password);
  await expect(page.getByRole('button', { name: 'Home' })).toBeVisible();
  expect(await readable(page)).not.toContain(password);
  expect(console.join()).not.toContain(password);
});

test('a refused sign-in says where the mistake is', async ({ app, cloud, page }) => {
  await app.start();
  // Has eleven digits but is no mobile number, so it is refused on the phone and no request goes
  // out.
  await signIn(page, '12345678901');
  await expect(page.getByText('请输入正确的手机号码')).toBeVisible();
  expect(cloud.sent('GET', '/login')).toHaveLength(0);

  cloud.answer('GET /login', { code: '201' });
  await signIn(page, '13800138000');
  await expect(page.getByText('用户不存在！')).toBeVisible();

  // The code in the reply picks the message: 201 for an unknown user, 500 for wrong details, and
  // 203 for a dialog with the server's own text. The fields stay filled, so a tap is enough to try
  // again.
  cloud.answer('GET /login', { code: '500' });
  await signInButton(page).click();
  await expect(page.getByText('用户名或密码输入有误，请重新输入！')).toBeVisible();
  // The earlier message must make way for the new one rather than stand beside it.
  await expect(page.getByText('用户不存在！')).toBeHidden();

  cloud.answer('GET /login', { code: '203', message: '此账号已被停用' });
  await signInButton(page).click();
  await expect(page.getByText('此账号已被停用')).toBeVisible();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(signInButton(page)).toBeVisible();
  await expect(phoneField(page)).toHaveValue('13800138000');
});

test('a sign-in that fails is logged without number and password', async ({ app, cloud, page }) => {
  const lines: string[] = [];
  page.on('console', (line) => lines.push(line.text()));
  // An HTTP failure this time, not a reply with an error code.
  cloud.answer('GET /login', { status: 502 });
  await app.start({ phone: 'android' });
  await signIn(page, '13800138000');
  // The log has to name the path and the status, which makes the next check worth something: a
  // line about the request exists, and still holds neither number nor password.
  await expect.poll(() => lines.join('\n')).toMatch(/\/login.*502/);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  expect(lines.join() + (await readable(page))).not.toMatch(/abc123|13800138000/);
});

test('the Enter key signs in once, and on a button it presses that button', async ({ app, cloud, page }) => {
  await page.clock.install();
  await app.start();
  await phoneField(page).fill('13800138000');
  // Enter on this button may only press it. The second that passes afterwards gives a wrongly
  // started sign-in time to send its request.
  await page.getByRole('button', { name: '显示密码' }).press('Enter');
  await page.clock.runFor(1000);
  await passwordField(page).fill('abc123');
  cloud.answer('GET /login', { delay: 1000 });
  // The second press comes 600 ms later on the app's clock, with the answer to the first delayed
  // by a second.
  for (let press = 0; press < 2; press++) {
    await page.keyboard.press('Enter');
    await page.clock.runFor(600);
  }
  await expect(homeTab(page)).toBeVisible();
  // One entry with the typed password rules out both mistakes: a second request from the repeated
  // key, and an earlier one with an empty password.
  expect(cloud.sent('GET', '/login').map(({ query }) => query.password)).toEqual(['abc123']);
});

test('a tap just before the automatic sign-in has worked begins no second one', async ({
  app,
  cloud,
  page,
}) => {
  await page.clock.install();
  const userLogin = { mobileNum: '13800138000', pwd: 'abc123', isReme: true, autoLogin: true };
  // Assigned inside the promise's executor, which runs at once; the compiler cannot see that,
  // hence the assertion.
  let letThrough!: () => void;
  const held = new Promise<void>((resolve) => (letThrough = resolve));
  await page.route('**/login?*', (route) => held.then(() => route.continue()));
  await app.start({ stored: { userLogin, loginType: 0, registrationID: 'R1' } });
  await expect(passwordField(page)).toHaveValue('abc123');
  // The tap comes as late as can be: while the tabs are being put on the screen.
  await signInButton(page).evaluate((button: HTMLElement) =>
    button.closest('page-login')!.addEventListener('ionViewWillLeave', () => button.click()),
  );
  letThrough();
  await expect(homeTab(page)).toBeVisible();
  // Gives a second sign-in a further second of the app's time to show itself before the requests
  // are counted.
  await page.clock.runFor(1000);
  await expect(page.locator('page-login')).toBeHidden();
  expect(cloud.sent('GET', '/login')).toHaveLength(1);
});

test('a page that is opened while the tabs come in lies over them, and takes nothing away', async ({
  app,
  page,
}) => {
  await app.start({ phone: 'android' });
  await page
    .getByRole('button', { name: '忘记密码' })
    .evaluate((button: HTMLElement) =>
      button
        .closest('page-login')!
        .addEventListener('ionViewWillLeave', () => button.click(), { once: true }),
    );
  await signIn(page, '13800138000');
  await expect(page.locator('page-forget-pwd-code')).toBeVisible();
  await pressBack(page);
  await expect(homeTab(page)).toBeVisible();
});

test('a typed password does not stay in the page below a session of WeChat', async ({ app, page }) => {
  await app.start({ phone: 'android', phoneIs: { weChatCodes: ['13800138000'] } });
  await passwordField(page).fill('abc123');
  await page.getByRole('button', { name: '微信登录' }).click();
  await expect(homeTab(page)).toBeVisible();
  // The sign-in page stays in the document below the tabs. It is found by a CSS selector because
  // getByRole passes over hidden elements.
  await expect(page.locator('page-login input[type=password]')).toHaveValue('');
});

test('the demonstration asks local files alone, and logging out ends it', async ({ app, cloud, page }) => {
  await page.clock.install();
  await app.start();
  // Waits for the two requests of the start, so that whatever comes later can be put down to the
  // demonstration.
  await expect.poll(() => cloud.requests.length).toBe(2);
  const files: string[] = [];
  page.on('request', (request) => files.push(`${request.method()} ${new URL(request.url()).pathname}`));
  await page.getByRole('button', { name: '功能体验' }).click();
  await expect(homeTab(page)).toBeVisible();
  expect(files).toContain('GET /assets/data/login.json');
  // Fifteen seconds give timers on the home page the chance to ask the cloud.
  await page.clock.runFor(15_000);
  await page.getByRole('button', { name: '我的' }).click();
  await page.getByRole('button', { name: '退出试用' }).click();
  // Counted before the logout is confirmed, as the sign-in page may send requests of its own
  // again.
  expect(cloud.requests).toHaveLength(2);
  await page.getByRole('button', { name: '确认' }).click();
  await expect(signInButton(page)).toBeVisible();
  expect(files.filter((file) => !file.startsWith('GET '))).toEqual([]);
});

test('logging out ends the session, and the next start stays on the sign-in page', async ({
  app,
  cloud,
  page,
}) => {
  await app.start({ phone: 'ios' });
  await page.getByRole('checkbox', { name: '记住密码' }).click();
  await signIn(page, '13800138000');
  await page.getByRole('button', { name: '我的' }).click();
  await page.getByRole('button', { name: '退出登录' }).click();
  await page.getByRole('button', { name: '确认' }).click();
  await expect(signInButton(page)).toBeVisible();

  expect([await app.stored('token'), await app.stored('logininfo')]).toEqual([null, null]);
  // The phone's alias and tags are cleared too, not just the stored session.
  expect(await page.evaluate(() => [window.phone!.alias, window.phone!.tags])).toEqual(['', []]);
  await page.reload();
  await expect(passwordField(page)).toHaveValue('abc123');
  // A request that must not come cannot be waited for. The test waits for four of the others
  // instead, and then finds only the sign-in from before the logout, although the remembered
  // password is back in its field.
  await expect.poll(() => cloud.sent('GET', '/api/v').length).toBeGreaterThanOrEqual(4);
  expect(cloud.sent('GET', '/login')).toHaveLength(1);
});
