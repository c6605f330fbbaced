/**
 * Ends the session, or the membership of a home, while a page waits for answers, and looks for what still acts then.
 * `PAGES=all` walks every page of the table, `PAGES=ControlPage,VoicePage` these.
 */
import type { Page, Route } from '@playwright/test';
import { samplePassword } from '../cloud/sample/accounts.ts';
import type { Cloud } from '../cloud/server.ts';
import { type App, expect as expectSoon, test } from './app.ts';
import { PHONE_NO, type PageSample, samples } from './page-samples.ts';
import { acceptTerms, button, field, pressBack, signInAgain } from './screen.ts';

/**
 * Gives each expectation 15 seconds in place of the 8 in the configuration.
 */
const expect = expectSoon.configure({ timeout: 15_000 });
test.use({ contextOptions: { reducedMotion: 'reduce' }, actionTimeout: 15_000 });

/** Each of them waits for something else: a poll, the phone, a list, a form. */
const CHOSEN = ['ControlPage', 'VoicePage', 'RoomDetailPage', 'RepairPage'];

const { PAGES } = process.env;
/**
 * Without `PAGES` the four chosen pages are walked.
 */
const isWanted = (name: string) => PAGES === 'all' || (PAGES?.split(',') ?? CHOSEN).includes(name);
/**
 * Samples that are shown signed out have no session that could end, so they are left out.
 */
const walk = (Object.entries(samples) as [string, PageSample][]).filter(
  ([name, { signedOut }]) => !signedOut && isWanted(name),
);

const HOME = 1001;
const HOMES = '/api/apphome/users/501/homes';
/**
 * Thirty minutes in milliseconds. A jump of this length makes the app's next request to keep the
 * session alive fall due.
 */
const KEEP_ALIVE = 1_800_000;
/** The steps of 35 minutes. Every timer of the app runs out on the way. */
const LONG_AFTERWARDS = [1, 2, 5, 22, 30, 60, 180, 600, 600, 600].map((seconds) => seconds * 1000);

/**
 * A request that the cloud has already carried out, while the page still waits. `answer` delivers
 * the reply, with another status if one is given but with the same body.
 */
interface Held {
  path: string;
  answer: (status?: number) => Promise<void>;
}
interface Scene {
  app: App;
  page: Page;
  cloud: Cloud;
  held: Held[];
}

/** From now on the service does at once what it is asked, and its answers are under way until they are let go. */
async function holdAnswers(page: Page, cloud: Cloud) {
  const held: Held[] = [];
  const hold = async (route: Route) => {
    const { pathname, search } = new URL(route.request().url());
    const url = `http://127.0.0.1:${cloud.port}${pathname}${search}`;
    // The request goes to the port of this test's own cloud, so the cloud's state changes now,
    // whenever the page gets to hear of it. A request that fails on the way is not listed.
    const response = await route.fetch({ url }).catch(() => undefined);
    if (!response) return;
    // A reply to a request that the page has given up, or that was answered before, fails quietly.
    // Callers may therefore answer the whole list more than once.
    const answer = (status = response.status()) => route.fulfill({ response, status }).catch(() => undefined);
    held.push({ path: pathname, answer });
  };
  // Whether there is a service at all is asked past everything else.
  const address = ({ port, pathname }: URL) => port === '8101' && pathname !== '/api/v';
  await page.route(address, hold);
  return { held, stop: () => page.unroute(address, hold) };
}

/**
 * Waits until a matching request is held, then answers the newest one. The entry stays in the
 * list.
 */
async function answerNext(held: Held[], isMeant: (path: string) => boolean, status?: number): Promise<void> {
  // An older one may have been given up by now.
  const find = () => held.findLast(({ path }) => isMeant(path));
  await expect.poll(() => !!find()).toBe(true);
  await find()!.answer(status);
}

const cards = (page: Page) => page.locator('page-device').getByRole('article');
const place = (page: Page, index: number) => page.locator('page-tabs nav .place').nth(index);

/**
 * Hands a push message to the app as the phone would, and waits until its text can be read, so the
 * app has taken it in before the test goes on.
 */
async function tell(page: Page, message: { msgType: string; msg: string; [field: string]: unknown }) {
  await page.evaluate((received) => window.phone!.receiveMessage(received as never), message);
  await expect(page.getByText(message.msg)).toBeVisible();
}

interface Ending {
  /** What the user does before the page opens. */
  begin?: (page: Page) => Promise<void>;
  end: (scene: Scene) => Promise<void>;
  /** The message stays until it is read. */
  isTold?: true;
  next: 'LoginPage' | 'DevicePage';
}

const ENDINGS: Record<string, Ending> = {
  'the service no longer knows the session': {
    // If the page has asked the service something, the newest of those requests gets the 401.
    // Otherwise the clock jumps half an hour, and the request for the homes that falls due then
    // gets it.
    end: async ({ page, held }) => {
      const isAsked = (path: string) => path.startsWith('/api/');
      if (held.some(({ path }) => isAsked(path))) return answerNext(held, isAsked, 401);
      // A page that asks nothing hears of it when the session is kept alive.
      await page.clock.fastForward(KEEP_ALIVE);
      await answerNext(held, (path) => path === HOMES, 401);
    },
    next: 'LoginPage',
  },
  'the user has signed in on another phone': {
    // The message carries the token that is stored at this moment, so it is meant for the running
    // session.
    end: async ({ app, page }) =>
      tell(page, { msgType: '1', msg: '账号在别处登录', token: await app.stored('token') }),
    isTold: true,
    next: 'LoginPage',
  },
  'the log-out is answered late': {
    // The log-out is confirmed first and its answer held back, so the page under test opens while
    // the log-out is still under way.
    begin: async (page) => {
      await place(page, 3).click();
      await button(page, '退出登录').click();
      await button(page, '确认').last().click();
    },
    end: ({ held }) => answerNext(held, (path) => path === '/logout'),
    next: 'LoginPage',
  },
  'the user is removed from the home': {
    end: async ({ page, cloud }) => {
      // The cloud drops the home before the message arrives. The other way round, the app could
      // load the list with the home still in it.
      cloud.state.homes = cloud.state.homes.filter(({ homeId }) => homeId !== HOME);
      await tell(page, { msgType: '2', msg: '您已被移出家庭', homeId: HOME });
    },
    isTold: true,
    next: 'DevicePage',
  },
};

/** Runs in the browser: notes whatever comes to lie on the screen from now on. */
function watchScreen() {
  const seen: string[] = ((window as { seen?: string[] }).seen = []);
  new MutationObserver((changes) => {
    // Counts toasts, dialogs, loading signs and pages, and only where such an element is itself
    // added, not where it lies inside an added one. A toast is noted as `ion-toast` and its
    // message.
    for (const node of changes.flatMap(({ addedNodes }) => [...addedNodes]))
      if (node instanceof HTMLElement && /^(ION-(TOAST|MODAL|LOADING)|PAGE-.*)$/.test(node.tagName))
        seen.push(`${node.localName} ${(node as { message?: string }).message ?? node.innerText}`.trim());
  }).observe(document.body, { childList: true, subtree: true });
}

/** What a home itself has to say would lie over it. */
function calm(cloud: Cloud): void {
  // Comes first, because it would undo the settings below.
  cloud.reset();
  cloud.state.offlineGateways = [];
  cloud.answer('POST /api/appdevice/getOtas', { code: '200', times: Infinity });
}

/**
 * Opens one page, ends the session or the membership, and returns what is left: the page shown,
 * whatever has come on the screen since, and after a log-out also the requests sent. The expected
 * result is the name of the next page alone, such as `['LoginPage']`.
 */
async function endOn(
  [name, { params, look, tab }]: [string, PageSample],
  how: Ending,
  scene: Omit<Scene, 'held'>,
) {
  const { app, page, cloud } = scene;
  await expect(cards(page).first()).toBeVisible();
  const { held, stop } = await holdAnswers(page, cloud);
  await how.begin?.(page);
  // Not waited for, because the page may open only once the held answers arrive. Pages that are a
  // tab are reached by their tab.
  if (tab === undefined) void app.open(name, params, look).catch(() => undefined);
  else await place(page, tab).click();
  // Real time for the page to send its requests, since the ending chooses among those that are
  // held by now.
  await page.waitForTimeout(500);
  await how.end({ ...scene, held });
  // Each look moves the clock by half a second, so that timers on the way to the next page run
  // out.
  await expect
    .poll(async () => {
      await page.clock.fastForward(500);
      return page.evaluate(() => window.phone!.shownPage());
    })
    .toBe(how.next);
  if (how.isTold) await button(page, '确定').last().click();
  // From here on new requests pass, so the next page can load.
  await stop();
  // After a log-out the old answers stay held until the screen is watched. After the loss of a
  // home the session goes on and needs them now, and answering them again below does nothing.
  if (how.next === 'LoginPage') await expect(page.locator('page-home')).toHaveCount(0);
  else await Promise.all(held.map(({ answer }) => answer()));
  await expect(page.locator('ion-modal, ion-loading')).toHaveCount(0);
  // Toasts that belong to the ending itself get time to go, so that they are not taken for
  // leftovers.
  await page.clock.fastForward(5000);
  await expect(page.locator('ion-toast')).toHaveCount(0);

  // Watching starts, and the recorded requests are dropped, only when the ending is complete.
  // Whatever is noted after this still acts without a right to.
  await page.evaluate(watchScreen);
  cloud.requests.length = 0;
  // The late answers reach an app whose user is gone. Then 35 minutes pass in which a forgotten
  // timer would show itself.
  await Promise.all(held.map(({ answer }) => answer()));
  for (const time of LONG_AFTERWARDS) await page.clock.fastForward(time);
  const shown = await page.evaluate(() => [
    window.phone!.shownPage(),
    ...(window as { seen?: string[] }).seen!,
  ]);
  // A set, so a poll that goes on is named once and not for each of its requests. Two requests are
  // allowed even after a log-out.
  const sent = new Set(cloud.requests.map(({ method, path }) => `${method} ${path}`));
  for (const allowed of ['GET /api/v', `GET ${HOMES}`]) sent.delete(allowed);
  // A user who has only lost a home is still signed in and may send requests, so they are not held
  // against the page.
  return [...shown, ...(how.next === 'LoginPage' ? sent : [])];
}

for (const [what, how] of Object.entries(ENDINGS)) {
  test(`nothing acts any more when ${what}`, async ({ app, page, cloud }) => {
    // One minute for the start and one for each page: five minutes for the four chosen ones.
    test.setTimeout(60_000 + walk.length * 60_000);
    const errors: string[] = [];
    page.on('pageerror', ({ message }) => errors.push(`uncaught: ${message}`));
    calm(cloud);
    await page.clock.install();
    await app.signIn(PHONE_NO, { phone: 'android' });

    for (const sample of walk) {
      // A failure becomes part of the result instead of ending the test, so the walk goes on to
      // the remaining pages.
      const left = await endOn(sample, how, { app, page, cloud }).catch((error: Error) => [error.message]);
      // `splice(0)` empties the list of errors, so each page answers only for its own.
      expect.soft([...left, ...errors.splice(0)], sample[0]).toEqual([how.next]);
      // Only a clean end on the sign-in page is carried on from. After `DevicePage`, or with
      // anything left over, the cloud, the routes and the page start anew.
      if (left.join() !== 'LoginPage') {
        calm(cloud);
        await page.unrouteAll({ behavior: 'ignoreErrors' });
        await page.reload();
      }
      await signInAgain(page, PHONE_NO, samplePassword);
    }
  });
}

test('the next user sees and sends nothing of the one whose session the service has ended', async ({
  app,
  page,
  cloud,
}) => {
  // Matches the first user's name, number and ids and the home's name. The word bounds keep 501
  // from being found inside a longer number such as 15012.
  const ofTheFirst = /知夏|13800138000|\b501\b|\b1001\b|云栖小院/;
  calm(cloud);
  await page.clock.install();
  await app.signIn(PHONE_NO, { phone: 'android' });
  await place(page, 3).click();
  await expect(page.locator('page-my')).toContainText('知夏');
  // The cloud forgets its sessions, but the app learns of it only through its next request, which
  // the jump below brings about.
  cloud.state.sessions = {};
  await page.clock.fastForward(KEEP_ALIVE);
  await page.clock.fastForward(2000);
  await expect(page.locator('page-home')).toHaveCount(0);

  await signInAgain(page, '13800138012', samplePassword);
  await expect(cards(page).first()).toBeVisible();
  // Requests from the last sign-in on belong to the second user. Earlier ones may rightly name the
  // first.
  const begun = cloud.requests.findLastIndex(({ path }) => path === '/login');
  await page.clock.fastForward(5000);
  await expect(page.locator('page-device')).not.toContainText(ofTheFirst);
  await place(page, 3).click();
  await expect(page.locator('page-my')).toContainText('顾南');
  await expect(page.locator('page-my')).not.toContainText(ofTheFirst);
  const sent = cloud.requests
    .slice(begun)
    .map(({ path, search, body }) => JSON.stringify([path, search, body]));
  expect(sent.filter((request) => ofTheFirst.test(request))).toEqual([]);
  // Push messages name a home by what is kept under its id.
  const stored = await page.evaluate(() =>
    Object.entries(localStorage).filter(([key]) => !/^\d+$/.test(key)),
  );
  expect(stored.filter(([, text]) => ofTheFirst.test(text)).map(([key]) => key)).toEqual([]);
});

test('a log-out that another answer overtakes leaves nothing of the user, and the next one alone', async ({
  app,
  page,
  cloud,
}) => {
  // Tells what remains of a user: whether the token, the homes and the login data are stored, then
  // the alias and the number of tags for push messages. With nobody signed in this is `[false,
  // false, false, '', 0]`.
  const kept = async () => [
    ...(await Promise.all(['token', 'homeList', 'logininfo'].map((key) => app.stored(key)))).map(Boolean),
    ...(await page.evaluate(() => [window.phone!.alias, window.phone!.tags.length])),
  ];
  calm(cloud);
  await page.clock.install();
  await app.signIn(PHONE_NO, { phone: 'ios' });
  await expect(cards(page).first()).toBeVisible();
  const { held, stop } = await holdAnswers(page, cloud);
  await ENDINGS['the log-out is answered late'].begin!(page);
  await expect.poll(() => held.some(({ path }) => path === '/logout')).toBe(true);
  // A 401 on another request ends the session while the answer to the log-out is still held.
  await answerNext(held, (path) => path.startsWith('/api/appuser/'), 401);
  // Two jumps, so that a timer set during the first can run out in the second.
  await page.clock.fastForward(500);
  await page.clock.fastForward(1000);
  await expect(page.locator('page-home')).toHaveCount(0);
  expect(await kept()).toEqual([false, false, false, '', 0]);

  await stop();
  await signInAgain(page, '13800138012', samplePassword);
  await expect(cards(page).first()).toBeVisible();
  // The first user's answers, the log-out among them, arrive while the second is signed in. What
  // is kept must still be the second user's.
  await Promise.all(held.map(({ answer }) => answer()));
  await page.clock.fastForward(2000);
  await expect(cards(page).first()).toBeVisible();
  expect(await kept()).toEqual([true, true, true, '13800138012', 1]);
});

test('what the phone answers late opens nothing over the sign-in page', async ({ app, page, cloud }) => {
  calm(cloud);
  await page.clock.install();
  await app.signIn(PHONE_NO, { phone: 'android' });
  await page.evaluate(() => {
    // The phone's answer about the permission is tied to an event, so the test decides when it
    // comes: after the session has ended.
    const { answers } = window.phone!;
    answers.checkAndroidAuthorization = (_, ok) =>
      void document.addEventListener('allow', () => ok({ code: 1 }));
  });
  await button(page, '语音控制').click();
  cloud.state.sessions = {};
  await page.clock.fastForward(2000);
  await page.clock.fastForward(2000);
  await expect(page.locator('page-home')).toHaveCount(0);
  await page.evaluate(() => document.dispatchEvent(new Event('allow')));
  await page.clock.fastForward(3000);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(button(page, '登录')).toBeVisible();
});

test('a registration that was left signs nobody in', async ({ app, page, cloud }) => {
  await page.clock.install();
  await app.start({ phone: 'android' });
  await button(page, '用户注册').click();
  await expect(page.locator('page-login')).toBeHidden();
  await field(page, '请输入手机号码').fill('13500135000');
  await button(page, '发送验证码').click();
  await expect.poll(() => cloud.state.smsCodes['13500135000']).toBeTruthy();
  await field(page, '请输入验证码').fill(cloud.state.smsCodes['13500135000']);
  for (const name of ['请输入密码', '确认密码']) await field(page, name).fill('abc123');
  await acceptTerms(page);
  // Holds the sign-in that follows the registration for 1.5 seconds, long enough to press back
  // meanwhile.
  cloud.answer('GET /login', { delay: 1500 });
  await button(page, '注册').click();
  await expect.poll(() => cloud.sent('GET', '/login')).toHaveLength(1);
  await pressBack(page);
  await expect(page.locator('page-register')).toHaveCount(0);
  // The delay passes in the cloud, outside the browser, so real time has to pass here. Two seconds
  // outlast the 1.5, and the late answer has come before the page is checked.
  await page.waitForTimeout(2000);
  await expect(page.locator('page-perfect-information')).toHaveCount(0);
  await expect(button(page, '登录')).toBeVisible();
  expect(await app.stored('token')).toBeNull();
});

test('on an iPhone a unit of a lost home makes way for the next home', async ({ app, page, cloud }) => {
  calm(cloud);
  await page.clock.install();
  await app.signIn(PHONE_NO, { phone: 'ios' });
  await cards(page).first().getByRole('heading').getByRole('button').click();
  // The page of the unit lies in a dialog here, over the list of devices, so it has to close
  // before the next home can be seen.
  await expect(page.locator('ion-modal page-control')).toBeVisible();
  cloud.state.homes = cloud.state.homes.filter(({ homeId }) => homeId !== HOME);
  await tell(page, { msgType: '2', msg: '您已被移出家庭', homeId: HOME });
  await page.clock.fastForward(1000);
  await expect(page.locator('page-control')).toHaveCount(0);
  await button(page, '确定').click();
  await expect(cards(page).first()).toBeVisible();
  await expect(page.locator('page-device h1')).not.toContainText('云栖小院');
  await page.clock.fastForward(5000);
  await page.clock.fastForward(2000);
  await expect(page.locator('ion-toast')).toHaveCount(0);
});
