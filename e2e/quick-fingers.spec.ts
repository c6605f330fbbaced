/*
 * Plays fast, doubled and badly timed taps against the app and checks that a tap acts only on what
 * the user could have meant. finger sends touches with chosen times, centre fixes a spot before
 * the page under it changes, and untilPageComes measures when a new page began to arrive, so that
 * later taps can be placed relative to it. Many tests sign in, wait for the first card of the
 * dashboard and go to a page with open. Others press the back key while a page or question is
 * still coming in.
 */
import type { Locator, Page } from '@playwright/test';
import { spareCodes } from '../cloud/sample/installations.ts';
import { fillCustomer, openService, route } from './after-sales.ts';
import { type App, expect, test } from './app.ts';
import { PHONE_NO, type PageSample, samples } from './page-samples.ts';
import { button, deviceCard, field, pressBack, toast, waitFor } from './screen.ts';

test.use({ hasTouch: true, isMobile: true });
test.beforeEach(({ cloud }) => void (cloud.state.offlineGateways = []));

type SampledPage = keyof typeof samples;

const SIZES = [
  { width: 360, height: 800 },
  { width: 390, height: 844 },
  { width: 412, height: 915 },
];

/** Controls that ask something, by their pages. */
const ASKING: [SampledPage, (string | RegExp)[]][] = [
  ['DevicePage', ['安心离家']],
  ['IntelligentPage', ['执行安心离家']],
  ['RoomPage', ['重命名客厅', '删除客厅']],
  ['RoomManagePage', ['新建房间']],
  ['FamilyDetailPage', ['删除陈屿']],
  ['ControlPlcPage', ['主灯 命名', '添加定时']],
  ['TimePage', [/^开始时间/]],
  ['RepairPage', [/^购买日期/, '返回']],
  ['SettingPage', [/^微信号/, /^头像/]],
];

/** A finger that taps twice, the second time when what the first tap opened is there. The browser believes the times. */
async function finger(page: Page) {
  // The times are handed to the browser with the touches, so the gap between two taps is the one
  // asked for, however slow the run is. The value of after counts from the making of this finger,
  // not from the last tap: 0 and then 400 are 400 ms apart. The browser wants seconds, hence the
  // division.
  const session = await page.context().newCDPSession(page);
  const start = Date.now() / 1000;
  return async (x: number, y: number, after = 0) => {
    const timestamp = start + after / 1000;
    await session.send('Input.dispatchTouchEvent', {
      type: 'touchStart',
      touchPoints: [{ x, y }],
      timestamp,
    });
    await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp });
  };
}

/** Opens a page with its sample, over nothing but the dashboard. */
async function open(app: App, page: Page, name: SampledPage): Promise<void> {
  const { params, look, tab }: PageSample = samples[name];
  const tabs = page.locator('page-tabs nav .place');
  // Pages left open by an earlier step are closed first. A sample with a tab is reached by that
  // tab alone; the others are opened over the first one.
  await page.evaluate(() => window.phone!.closePages());
  await tabs.nth(tab ?? 0).click();
  if (tab === undefined) await app.open(name, params, look);
}

/**
 * The spot is worked out once and kept as numbers, since later taps fall on it when the control
 * may be gone. A control that is not visible has no box, and the call fails.
 */
async function centre(control: Locator): Promise<[number, number]> {
  const { x, y, width, height } = (await control.boundingBox())!;
  return [x + width / 2, y + height / 2];
}

const questions = (page: Page) => page.locator('ion-modal.show-modal');

test.describe('with pages that stand still', () => {
  test.use({ contextOptions: { reducedMotion: 'reduce' } });

  for (const [index, viewport] of SIZES.entries()) {
    test(`a double tap opens a question and does not answer it, at ${viewport.width} px`, async ({
      app,
      page,
      cloud,
    }) => {
      await page.setViewportSize(viewport);
      await app.signIn(PHONE_NO, { phone: 'android' });
      await expect(page.getByRole('article').first()).toBeVisible();
      for (const [name, controls] of ASKING) {
        for (const control of controls) {
          await open(app, page, name);
          const box = await button(page, control).last().boundingBox();
          const spot = [box!.x + box!.width / 2, box!.y + box!.height / 2] as const;
          cloud.requests.length = 0;
          const tap = await finger(page);
          await tap(...spot);
          await expect(questions(page), `${name}: ${control}`).toHaveCount(1);
          // One gap for each screen size: 80 ms at 360 px wide, 240 ms at 390 and 400 ms at 412.
          await tap(...spot, [80, 240, 400][index]);
          // The question is already there, so the next check would pass at once. The pause gives a
          // wrong answer time to close it.
          await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 50)));
          await expect(questions(page), `${name}: ${control}`).toHaveCount(1);
          expect(cloud.requests.filter(({ method }) => ['PUT', 'DELETE'].includes(method))).toEqual([]);
          await pressBack(page);
          await expect(questions(page)).toHaveCount(0);
        }
      }
    });
  }

  test('what the back key uncovers can be tapped at once, also where the last tap was', async ({
    app,
    page,
  }) => {
    await app.signIn(PHONE_NO, { phone: 'android' });
    await expect(page.getByRole('article').first()).toBeVisible();
    await open(app, page, 'MyPage');
    const spot = await centre(button(page, '设置'));
    const settings = page.getByRole('heading', { name: '设置', exact: true });
    for (let visit = 0; visit < 3; visit++) {
      await page.touchscreen.tap(...spot);
      await expect(settings).toBeVisible();
      // The pause comes before the back key and not after it: the next round taps the same spot as
      // soon as the heading is gone.
      await page.waitForTimeout(500);
      await pressBack(page);
      await expect(settings).toHaveCount(0);
    }
  });
});

test('a question that comes late is not answered by a tap on what was there before', async ({
  app,
  page,
  cloud,
}) => {
  // Here the answer comes to lie where the finger is.
  await page.setViewportSize({ width: 390, height: 600 });
  await app.signIn(PHONE_NO, { phone: 'android' });
  await expect(page.getByRole('article').first()).toBeVisible();
  await open(app, page, 'IntelligentPage');
  // The question waits for this answer, so it appears only about 900 ms after the first tap.
  cloud.answer('POST /api/appcontrol/cmds/onlineStatus', { delay: 900, times: Infinity });
  const { y, height } = (await button(page, '执行安心离家').boundingBox())!;
  const spot = [310, y + height / 2] as const;
  const tap = await finger(page);
  await tap(...spot);
  const yes = button(page, '确认');
  // Even a trial click would be a tap in between.
  await (await yes.elementHandle())!.waitForElementState('stable');
  // At 950 ms the question has been there for some 50 ms, too short to have been read, so this tap
  // must not count. The one at 5000 ms must; its time is sent with it, so the test need not wait
  // that long.
  await tap(...spot, 950);
  await page.waitForTimeout(600);
  await expect(yes).toBeVisible();
  await tap(...spot, 5_000);
  await expect(yes).toHaveCount(0);
});

for (const pace of [350, 450, 550]) {
  test(`the arrow leads home from four pages deep, tapped every ${pace} ms`, async ({ app, page }) => {
    await app.signIn(PHONE_NO, { phone: 'android' });
    await expect(page.getByRole('article').first()).toBeVisible();
    for (const name of ['FamilyPage', 'RoomPage', 'RoomManagePage', 'DeviceMessagePage'] as const)
      await app.open(name, (samples[name] as PageSample).params);
    const arrow = (await button(page, '返回').last().boundingBox())!;
    const shownPage = () => page.evaluate(() => window.phone!.shownPage());
    let taps = 0;
    // Four taps are the least that lead from four pages down to the dashboard. The limit of 12
    // ends the loop if the arrow does nothing, and asking for fewer than 10 allows up to five taps
    // to be lost on the way.
    for (; (await shownPage()) !== 'DevicePage' && taps < 12; taps++) {
      await page.touchscreen.tap(arrow.x + arrow.width / 2, arrow.y + arrow.height / 2);
      await page.waitForTimeout(pace);
    }
    expect(taps).toBeLessThan(10);
  });
}

/**
 * Taps, waits until the page is there that this opens or uncovers, and tells how many milliseconds after the tap it
 * began to come.
 */
async function untilPageComes(page: Page, tap: () => Promise<void>): Promise<number> {
  // The listeners must be in place before the tap. The handle keeps their promises in the page,
  // where the second evaluate waits for them. Listening on window in the capture phase also hears
  // events that do not bubble.
  const heard = await page.evaluateHandle(() => {
    const next = (type: string) =>
      new Promise<number>((resolve) => {
        window.addEventListener(type, (event) => resolve(event.timeStamp), { capture: true, once: true });
      });
    return { tap: next('pointerdown'), coming: next('ionViewWillEnter'), there: next('ionViewDidEnter') };
  });
  await tap();
  return heard.evaluate(async ({ tap, coming, there }) => {
    // Waits until the page has fully arrived, but reckons from when it began to come; both times
    // are taken from the events themselves.
    await there;
    return (await coming) - (await tap);
  });
}

/** The second tap falls on a button of the page that has just come, and a third one a moment later. */
async function doubleTapSlowly(page: Page, control: Locator, next: Locator): Promise<void> {
  const spot = await centre(control);
  const tap = await finger(page);
  const came = await untilPageComes(page, () => tap(...spot));
  // If the page began to come 100 ms after the first tap, this one falls at 520 ms and must press
  // nothing. The third falls at 700 ms and must count, so the page may not stay deaf for long.
  await tap(...spot, came + 420);
  await page.waitForTimeout(600);
  await expect(next).toBeVisible();
  await tap(...spot, came + 600);
  await expect(next).toHaveCount(0);
}

test('a slow double tap opens a page and presses nothing on it', async ({ app, page }) => {
  await app.signIn(PHONE_NO, { phone: 'android' });
  await expect(page.getByRole('article').first()).toBeVisible();
  await open(app, page, 'ControlPage');
  await doubleTapSlowly(page, button(page, '设置').last(), button(page, '保存'));
});

test('a slow double tap finishes the choice of devices and not the new scene', async ({ app, page }) => {
  await app.signIn(PHONE_NO, { phone: 'android' });
  await expect(page.getByRole('article').first()).toBeVisible();
  await app.open('AddSecenPage', { secen_mode: 1 });
  const scene = page.locator('page-add-secen');
  await scene.getByRole('textbox').fill('午后');
  await app.open('AddDevicePage', samples.AddDevicePage.params);
  // Both pages have a button of this name, so the one that must stay unpressed at first is looked
  // for within the scene.
  await doubleTapSlowly(page, button(page, '完成').last(), button(scene, '完成'));
});

test('the guide can be leafed through without reading it', async ({ app, page }) => {
  await app.signIn(PHONE_NO, { phone: 'android' });
  await expect(page.getByRole('article').first()).toBeVisible();
  await open(app, page, 'DemonstrationFunctionPage');
  const spot = await centre(button(page, '我懂了，下一个'));
  const tap = await finger(page);
  const came = await untilPageComes(page, () => tap(...spot));
  // Here the second tap is wanted: 350 ms after the next page began to come it must already leaf
  // on, while doubleTapSlowly expects a tap at 420 ms to press nothing.
  await tap(...spot, came + 350);
  await expect(page.locator('page-demonstration-adddevice')).toBeVisible();
});

test('two quick taps beside a tick box both count', async ({ app, page }) => {
  await app.start({ phone: 'android' });
  const box = page.getByRole('checkbox', { name: '记住密码' });
  const [x, y] = await centre(box);
  const wasChecked = await box.isChecked();
  const tap = await finger(page);
  await tap(x + 13, y);
  await expect(box).toBeChecked({ checked: !wasChecked });
  await tap(x + 13, y, 200);
  await expect(box).toBeChecked({ checked: wasChecked });
});

test('a tap on a page that still reads takes nothing from the next one', async ({ app, page, cloud }) => {
  await app.signIn(PHONE_NO, { phone: 'android' });
  await expect(page.getByRole('article').first()).toBeVisible();
  cloud.answer(route('getRegion'), { delay: 60_000 });
  await app.open('RepairPage');
  const main = page.locator('page-repair main');
  await expect(main).toHaveAttribute('inert');
  const spot = await centre(page.locator('page-repair button', { hasText: '购买日期' }));
  const tap = await finger(page);
  await tap(...spot);
  await cloud.letTimePass(60_000);
  await expect(main).not.toHaveAttribute('inert');
  // The first tap met a page that was inert and so did nothing. Coming 300 ms later, this one must
  // not be taken for the second half of a double tap.
  await tap(...spot, 300);
  await expect(page.locator('app-wheel-picker')).toBeVisible();
});

test('a control that has changed only its own state takes the next tap', async ({ app, page }) => {
  const turnsTwice = async (control: Locator, before: boolean) => {
    const spot = await centre(control);
    const tap = await finger(page);
    // The first tap must flip the state and the one 150 ms later must flip it back, for example
    // from false to true to false. Unlike a button that opens something, the same control is still
    // under the finger.
    for (const [after, pressed] of [
      [0, !before],
      [150, before],
    ] as const) {
      await tap(...spot, after);
      await expect(control).toHaveAttribute('aria-pressed', `${pressed}`);
      await expect(page.locator('ion-loading')).toHaveCount(0);
    }
  };
  await app.start({ phone: 'android' });
  await page.getByPlaceholder('请输入密码').fill('abc123');
  await turnsTwice(button(page, '显示密码'), false);
  await app.signIn(PHONE_NO, { phone: 'android' });
  await expect(page.getByRole('article').first()).toBeVisible();
  await open(app, page, 'IntelligentPage');
  await button(page, '编辑').tap();
  await turnsTwice(button(page, '在首页显示安心离家'), true);
});

test('the second tap on "next" does not finish the binding', async ({ app, page, cloud }) => {
  await page.clock.install();
  await app.signIn(PHONE_NO, { phone: 'android' });
  await expect(page.getByRole('article').first()).toBeVisible();
  await open(app, page, 'BindNbPage');
  const next = button(page, '下一步');
  await next.tap();
  await expect(page.locator('app-scan-window.reading')).toBeVisible();
  await page.evaluate((code) => window.phone!.showCode(code), spareCodes.threeUnits);
  await waitFor(page, page.getByText('扫描到空调3台，请点击下一步完成添加'));
  const spot = await centre(next);
  const tap = await finger(page);
  await tap(...spot);
  await expect(next).toHaveCount(0);
  // By now another button lies where the first one was. The tap at 400 ms must not press it; the
  // one at 700 ms must, and it sends the binding exactly once.
  await tap(...spot, 400);
  // Runs the page's timers on by a second, so a binding that was merely late would show in the
  // check below.
  await page.clock.runFor(1000);
  await expect(button(page, '完成添加')).toBeVisible();
  expect(cloud.sent('PUT', '/api/appdevice/homes/:homeId/equips/:tiroCode/ius')).toEqual([]);
  await tap(...spot, 700);
  await expect
    .poll(() => cloud.sent('PUT', '/api/appdevice/homes/:homeId/equips/:tiroCode/ius'))
    .toHaveLength(1);
});

/** Controls that open a page, by theirs. */
const OPENING: [SampledPage, string | RegExp][] = [
  ['DevicePage', '客厅窗帘'],
  ['MyPage', '设置'],
  ['FamilyPage', /^云栖小院/],
  ['RoomPage', '客厅'],
];

/** Waits until so many pages have been left. */
const pagesLeft = (page: Page, count: number) =>
  page.evaluate(
    (expected) =>
      new Promise<void>((resolve) => {
        // The counting must start before the tap, and the promise is awaited after it. Two is the
        // number for a page that comes and goes: first the page beneath is left, then the new one.
        let left = 0;
        document.addEventListener('ionViewDidLeave', () => ++left === expected && resolve(), {
          capture: true,
        });
      }),
    count,
  );

for (const wait of [50, 150, 300]) {
  test(`the back key means the page that is coming in, ${wait} ms after the tap`, async ({ app, page }) => {
    await app.signIn(PHONE_NO, { phone: 'android' });
    await expect(page.getByRole('article').first()).toBeVisible();
    for (const [name, control] of OPENING) {
      await open(app, page, name);
      const hasComeAndGone = pagesLeft(page, 2);
      await button(page, control).last().tap();
      await page.waitForTimeout(wait);
      await pressBack(page);
      await hasComeAndGone;
      // The back key must take away only the page coming in. Ending anywhere else, or a hint about
      // leaving the app, would mean that it acted on the page beneath.
      await expect.poll(() => page.evaluate(() => window.phone!.shownPage()), name).toBe(name);
      await expect(page.getByText('再按一次退出应用')).toHaveCount(0);
    }
  });
}

test('a dialog with a field keeps its buttons above the keyboard, and takes the Enter key', async ({
  app,
  page,
  cloud,
}) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await app.signIn(PHONE_NO, { phone: 'android' });
  await expect(page.getByRole('article').first()).toBeVisible();
  for (const [name, control, confirm] of [
    ['ControlPlcPage', '主灯 命名', '确定'],
    ['RoomManagePage', '新建房间', '确定'],
  ] as const) {
    await open(app, page, name);
    await button(page, control).tap();
    const dialog = page.locator('.dialog-box');
    await dialog.getByRole('textbox').tap();
    for (const height of [260, 300, 360]) {
      await page.evaluate((pixels) => window.phone!.showKeyboard(pixels), height);
      for (const part of [dialog.getByRole('textbox'), button(page, '取消'), button(page, confirm)]) {
        const { y, height: own } = (await part.boundingBox())!;
        // Above a keyboard of 360 px only 208 of the 568 px remain, and the field and both buttons
        // must fit in them. The pair tells which edge is out.
        expect([y >= 0, y + own <= 568 - height], `${name} over ${height} px`).toEqual([true, true]);
      }
    }
    await dialog.getByRole('textbox').fill('阳光房');
    await page.keyboard.press('Enter');
    await expect(dialog).toHaveCount(0);
    await page.evaluate(() => window.phone!.hideKeyboard());
  }
  // Both dialogs were confirmed with Enter, but only the new room makes a group, and it must do so
  // once.
  expect(cloud.sent('POST', '/api/apphome/homes/:homeId/groups')).toHaveLength(1);
});

test('the tap that closes a menu does nothing else', async ({ app, page, cloud }) => {
  await app.signIn(PHONE_NO, { phone: 'android' });
  const power = deviceCard(page, '沙发区空调').getByRole('button').last();
  // Measured before the menu opens, because the tap goes to where the power button lies under it.
  const spot = (await power.boundingBox())!;
  await button(page, '添加').tap();
  await expect(page.locator('app-menu')).toBeVisible();
  cloud.requests.length = 0;
  await page.touchscreen.tap(spot.x + spot.width / 2, spot.y + spot.height / 2);
  await expect(page.locator('app-menu')).toHaveCount(0);
  expect(cloud.sent('POST', /ctrl|Ctrl/)).toEqual([]);
  expect(await page.evaluate(() => window.phone!.shownPage())).toBe('DevicePage');
});

test('a message over an open menu is closed by its first tap', async ({ app, page }) => {
  await app.signIn(PHONE_NO, { phone: 'android' });
  await button(page, '添加').tap();
  await expect(page.locator('app-menu')).toBeVisible();
  await page.evaluate(() => window.phone!.receiveMessage({ msgType: '6', msg: '书房空调出现故障' }));
  await button(page, '确定').tap();
  await expect(questions(page)).toHaveCount(0);
});

test('what is closed while it is still coming in goes at once', async ({ app, page }) => {
  await app.signIn(PHONE_NO, { phone: 'android' });
  await expect(page.getByRole('article').first()).toBeVisible();
  // Runs inside the page because the steps lie single frames apart. Back is pressed as soon as the
  // question exists, and six frames later it must be gone or hidden; a question removed altogether
  // also counts as unseen.
  const isSeen = page.evaluate(async () => {
    const frame = () => new Promise(requestAnimationFrame);
    window.phone!.receiveMessage({ msgType: '6', msg: '书房空调出现故障' });
    const question = () => document.querySelector('ion-modal.show-modal');
    while (!question()) await frame();
    window.phone!.pressBack();
    for (let frames = 0; frames < 6; frames++) await frame();
    return !!question()?.checkVisibility();
  });
  expect(await isSeen).toBe(false);
  await button(page, '添加').tap();
  await expect(page.locator('app-menu')).toBeVisible();
});

test('a unit that is left while it comes in does not ask about its filter', async ({ app, page }) => {
  await app.signIn(PHONE_NO, { phone: 'android' });
  // Without the filter notice there would be nothing to ask about, and the test would pass for no
  // reason.
  await expect(deviceCard(page, '床头空调')).toContainText('滤网需清洗');
  const hasComeAndGone = pagesLeft(page, 2);
  await button(page, '床头空调').last().tap();
  // A dispatched click does not wait for the page to stand still, as an ordinary one would.
  await page.locator('page-control app-page-header button').first().dispatchEvent('click');
  await hasComeAndGone;
  // Counted once without retrying, so a question that shows only briefly is not waited away.
  expect(await questions(page).count()).toBe(0);
});

test('a form can be given up while it reads, but not while its order is on its way', async ({
  app,
  page,
  cloud,
}) => {
  test.slow();
  await openService(app, cloud, { phone: 'android' });
  cloud.answer(route('getRegion'), { delay: 2000 });
  await app.open('AppointmentApplicationPage', samples.AppointmentApplicationPage.params);
  await expect(page.locator('app-reading-mark')).toBeVisible();
  await pressBack(page);
  const question = page.getByRole('alertdialog');
  await button(question.first(), '取消').tap();
  await expect(question).toHaveCount(0);

  // A notice gives way to the question that comes after it.
  await button(page, '确认预约').tap();
  await expect(page.locator('ion-toast')).toBeVisible();
  await pressBack(page);
  await expect(question).toBeVisible();
  const notice = () =>
    page
      .locator('ion-toast')
      .evaluate((one) => one.shadowRoot!.querySelector('.toast-wrapper')!.getBoundingClientRect().bottom);
  await expect.poll(notice).toBeLessThan(100);
  await button(question, '取消').tap();

  await fillCustomer(page);
  await field(page, '项目地址').fill('云栖路8号');
  cloud.answer(route('setBespeakServiceData'), { delay: 1500 });
  await button(page, '确认预约').tap();
  // The back key must fall while the order is under way, so the test waits until the cloud has
  // received it; the answer is held for 1500 ms.
  await expect
    .poll(() => cloud.sent('GET', /REZIVOR/).some(({ search }) => search.includes('setBespeakServiceData')))
    .toBe(true);
  await pressBack(page);
  await expect(toast(page, '预约成功')).toBeVisible();
  // The back key had no effect: the form closes after the success, with no question in between.
  await expect(question).toHaveCount(0);
  await expect(page.locator('page-appointment-application')).toHaveCount(0);
});
