/*
 * Checks what pages, tabs and modals do when one opens, closes or is left: which life events they
 * hear, what the back key closes, and what remains once a session ends. Every test signs in
 * through `app`, then works the screen or an `ion-nav` directly. The tests about events share one
 * list in the browser, `window.heard`: `listen` starts it once the first pages have settled, and
 * each `expectHeard` compares the whole list and then empties it, so the steps only make sense in
 * their order. The later tests steer the page's clock or hold back an answer instead.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app.ts';
import { button, swipeBack } from './screen.ts';

/**
 * The part of Ionic's `ion-nav` that is called from inside the browser. The `component` of a view
 * that is already there can be handed to `insert` again, so a second page can be stacked without
 * looking for a button that opens one.
 */
interface Stack extends HTMLElement {
  getByIndex(index: number): Promise<{ component: unknown }>;
  insert(index: number, component: unknown): Promise<boolean>;
  removeIndex(start: number, count: number): Promise<boolean>;
}
declare global {
  interface Window {
    heard: string[];
  }
}

/** Writes down what the pages in the tabs and in front of them hear of their lives. */
async function listen(page: Page): Promise<void> {
  // The callback runs in the browser and can use nothing from this module. The list hangs on
  // `window` so that later calls of `evaluate` find it again; a reload would lose both the list
  // and the listeners.
  await page.evaluate(() => {
    window.heard = [];
    for (const life of ['WillEnter', 'DidEnter', 'WillLeave', 'DidLeave']) {
      const write = ({ target }: Event) => {
        const element = target as HTMLElement;
        const tab = element.closest('section')?.ariaLabel;
        // The place among its siblings tells two copies of one page apart: the root page of the
        // tab 我的 is written as `我的 0`, the copy above it as `我的 1`. A page in neither a labelled
        // section nor a modal's `ion-nav` is not written down, so a page opened on `ownStack` is
        // noticed only by what the tab below it hears.
        const place = [...element.parentElement!.children].indexOf(element);
        if (tab) window.heard.push(`${tab} ${place}: ${life}`);
        else if (element.closest('ion-modal ion-nav')) window.heard.push(`in front: ${life}`);
      };
      // Capturing on the document hears an event on its way down to the page, whether it bubbles
      // or not, and also for pages that are created later.
      document.addEventListener(`ionView${life}`, write, { capture: true });
    }
  });
}

const enters = (page: string) => [`${page}: WillEnter`, `${page}: DidEnter`];
const leaves = (page: string) => [`${page}: WillLeave`, `${page}: DidLeave`];
/** One page takes the place of another on the same stack. */
const gives = (from: string, to: string) => [`${from}: WillLeave`, ...enters(to), `${from}: DidLeave`];

/** What was heard since the last question, in this order. */
async function expectHeard(page: Page, ...expected: string[]): Promise<void> {
  // The events come with the transition, hence the polling. The whole list has to match, so one
  // event too many or in another order fails as well. Without expected lines this passes at once
  // on an empty list; the caller must first wait until things have settled.
  await expect.poll(() => page.evaluate(() => window.heard)).toEqual(expected);
  await page.evaluate(() => (window.heard = []));
}

/**
 * Looked up anew at each use, so it follows the change of tabs. It has to match a single stack,
 * because `evaluate` on a locator refuses several matches.
 */
const shownTab = 'section:not([hidden]) ion-nav';
const ownStack = 'app-root > ion-app > app-page-stack > ion-nav';

/** Opens the root page of a stack once more on top of it. */
const openOn = (page: Page, stack: string) =>
  page.locator(stack).evaluate(async (nav: Stack) => {
    await nav.insert(-1, (await nav.getByIndex(0)).component);
  });
/**
 * A start of -1 counts from the end, so with a count of 1 the top page goes and those below it
 * stay.
 */
const closeOn = (page: Page, stack: string) =>
  page.locator(stack).evaluate((nav: Stack) => nav.removeIndex(-1, 1));

/** Nothing comes up by itself. */
test.beforeEach(({ cloud }) => void (cloud.state.offlineGateways = []));

test('pages hear once when they come into sight and when they go, wherever their stack lies', async ({
  app,
  page,
}) => {
  await app.signIn(undefined, { phone: 'android' });
  await expect(page.getByRole('article').first()).toBeVisible();
  await listen(page);
  await button(page, '我的').click();
  // With a change of tabs, both leaving events come before both entering events. On one stack, as
  // in `gives`, the new page enters between the two leaving events of the old one.
  await expectHeard(page, ...leaves('首页 0'), ...enters('我的 0'));

  await openOn(page, shownTab);
  await expectHeard(page, ...gives('我的 0', '我的 1'));
  await expect(button(page, '首页')).not.toBeInViewport();

  // The outer stack covers the tabs as a whole. Only the top page of the shown tab hears of it,
  // though its own stack has not changed; `我的 0` beneath it was out of sight already and stays
  // silent.
  await openOn(page, ownStack);
  await expectHeard(page, ...leaves('我的 1'));
  await closeOn(page, ownStack);
  await expectHeard(page, ...enters('我的 1'));

  await closeOn(page, shownTab);
  await expectHeard(page, ...gives('我的 1', '我的 0'));

  await button(page, '语音控制').click();
  // The page behind the modal hears nothing, neither now nor when the modal closes; any line from
  // `我的 0` would break the comparison.
  await expectHeard(page, ...enters('in front'));
  await page.evaluate(() => window.phone!.pressBack());
  await expectHeard(page, ...leaves('in front'));
  await expect(button(page, '我的')).toHaveAttribute('aria-current', 'page');

  await button(page, '首页').click();
  await expectHeard(page, ...leaves('我的 0'), ...enters('首页 0'));
});

test('a swipe that is given up half-way is no leaving', async ({ app, page }) => {
  await app.signIn(undefined, { phone: 'ios' });
  await button(page, '我的').click();
  await expect(button(page, '退出登录')).toBeVisible();
  await openOn(page, shownTab);
  await listen(page);
  // The drag begins at the left edge, where the swipe back starts, goes out to 160 and returns to
  // 20 before the mouse is let go, so it ends as given up.
  await page.mouse.move(5, 600);
  await page.mouse.down();
  await page.mouse.move(160, 600, { steps: 8 });
  await page.mouse.move(20, 600, { steps: 8 });
  await page.mouse.up();
  // Two pages are in sight while one is dragged off the other. Waiting for a single one makes sure
  // that the swipe has ended before the empty list is asked for.
  await expect(page.locator(`${shownTab} > .ion-page:visible`)).toHaveCount(1);
  await expectHeard(page);
  await swipeBack(page);
  await expectHeard(page, '我的 1: WillLeave', ...enters('我的 0'), '我的 1: DidLeave');
});

test('a page that was still opening when its tab was left does not believe that it shows', async ({
  app,
  page,
}) => {
  await app.signIn();
  await button(page, '我的').click();
  await expect(button(page, '退出登录')).toBeVisible();
  await listen(page);
  // The two run side by side so that the tab is left during the opening. `dispatchEvent` skips the
  // waiting that `click` does until a button is at rest and can be reached, which could last until
  // the page is open.
  await Promise.all([openOn(page, shownTab), button(page, '首页').dispatchEvent('click')]);
  // How much the page hears of its entering depends on timing, so only its last two lines count:
  // whatever came before, it must end with having left.
  await expect
    .poll(() => page.evaluate(() => window.heard.filter((line) => line.startsWith('我的 1')).slice(-2)))
    .toEqual(leaves('我的 1'));
});

test('the back key closes what lies on top, and leaves the app at the second press', async ({
  app,
  page,
}) => {
  const press = () => page.evaluate(() => window.phone!.pressBack());
  const hasExited = () => page.evaluate(() => window.phone!.hasExited);
  // Installed before signing in, so that the timers of the app run on this clock from the start.
  await page.clock.install();
  await app.signIn(undefined, { phone: 'android', phoneIs: { microphone: false } });

  await button(page, '语音控制').click();
  await expect(page.getByText('由于您拒绝了语音权限')).toBeVisible();
  await press();
  await expect(page.getByText('由于您拒绝了语音权限')).toHaveCount(0);
  expect(await page.evaluate(() => window.phone!.calls.map(({ operation }) => operation))).not.toContain(
    'toSystemSettingPage',
  );

  await button(page, '添加').click();
  await expect(page.locator('app-menu')).toBeVisible();
  await press();
  await expect(page.locator('app-menu')).toHaveCount(0);
  // The press was used up by the menu and must not count as the first of the two that leave the
  // app.
  await expect(page.getByText('再按一次退出应用')).toHaveCount(0);

  await press();
  await expect(page.getByText('再按一次退出应用')).toBeVisible();
  // After 2500 ms the first press no longer counts, so the next one is a first press again and the
  // app stays. The one after it follows within 1500 ms and leaves. The limit therefore lies
  // between these two values.
  await page.clock.fastForward(2500);
  await press();
  expect(await hasExited()).toBe(false);
  await page.clock.fastForward(1500);
  await press();
  expect(await hasExited()).toBe(true);
});

test('the end of a session leaves nothing before the sign-in page and nothing at work', async ({
  app,
  cloud,
  page,
}) => {
  await page.clock.install();
  await app.signIn(undefined, { phone: 'android' });
  await button(page, '语音控制').click();
  await expect(page.locator('ion-modal')).toBeVisible();

  // The next status of the dashboard is refused.
  cloud.state.sessions = {};
  // The clock moves one second per try, which leaves real time in between for the refused answer
  // to arrive and take the tabs away.
  await expect(async () => {
    await page.clock.runFor(1000);
    await expect(page.locator('page-tabs')).toHaveCount(0, { timeout: 500 });
  }).toPass();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(button(page, '登录')).toBeVisible();

  // Forgets what was asked during the session, so that the comparison below sees only requests
  // sent after it.
  cloud.requests.length = 0;
  // Only the probes go on. The next one waits until the last was answered, so time passes in steps.
  await expect(async () => {
    await page.clock.runFor(1000);
    // Nothing empties the list between the tries, so a single request to another path would keep
    // it from ever being equal.
    expect(cloud.requests.map(({ path }) => path)).toEqual(Array(3).fill('/api/v'));
  }).toPass();
});

test('a slow log-out leaves no unit to be switched in front of the sign-in page', async ({
  app,
  cloud,
  page,
}) => {
  await app.signIn(undefined, { phone: 'ios' });
  let answer = () => {};
  // The request to log out is held until `answer` is called. The steps in between therefore happen
  // while the app still waits for its reply and the tabs can still be used.
  const isAnswered = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/logout', (route) => isAnswered.then(() => route.continue()));
  for (const name of ['我的', '退出登录', '确认', '首页']) await button(page, name).click();
  await page.getByRole('article').first().click();
  await expect(page.locator('ion-modal.page-from-right')).toBeVisible();

  answer();
  await expect(page.locator('page-tabs')).toHaveCount(0);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  expect(cloud.sent('POST', '/logout')).toHaveLength(1);
});
