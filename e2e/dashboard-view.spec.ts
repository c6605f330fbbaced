/*
 * Checks how the dashboard is laid out and moved through: its cards, the slides of rooms and
 * kinds, its menus, and what it offers a home that lacks something. `startIn` chooses the home
 * before signing in, and `swipe` and `deviceIn` then move between slides and find a card on one of
 * them. Several tests delay or drop an answer of the simulated cloud, or tap twice at once, to see
 * that a late reply or a hasty finger leaves the page in order.
 */
import type { Page } from '@playwright/test';
import type { Cloud } from '../cloud/server.ts';
import { expect, test } from './app.ts';
import { button, deviceCard, tab } from './screen.ts';

/**
 * Matches the status query of whatever home is open.
 */
const STATUS = /^\/api\/appstatus\/homes\/\d+\/status$/;

/** A device on the slide of a room or kind; while slides move, it may be in sight twice. */
const deviceIn = (page: Page, slide: string, name: string) =>
  page.getByRole('region', { name: slide, exact: true }).getByRole('button', { name, exact: true });

/** The home that the account has open when it signs in. */
function startIn(cloud: Cloud, homeId: number): void {
  // The app reads this when it signs in, so the call has to come before that.
  cloud.state.accounts[0].user.defaultHomeId = homeId;
}

/** Pulls the cards to the left, once they have come to rest: nobody is as quick as a journey. */
async function swipe(page: Page): Promise<void> {
  // A pull during a running slide change would start from a moving place, so the track has to have
  // stopped first.
  await expect(page.locator('page-device .track.moving')).toHaveCount(0);
  // The points are fixed pixels, 200 apart, and low on the screen, where a short slide has no card
  // left.
  await page.mouse.move(280, 600);
  await page.mouse.down();
  await page.mouse.move(80, 600, { steps: 8 });
  await page.mouse.up();
}

test('cards tell what their devices do', async ({ app, page }) => {
  await app.signIn();

  await expect(deviceCard(page, '沙发区空调')).toContainText('25℃');
  await expect(deviceCard(page, '床头空调')).toContainText('滤网需清洗');
  await expect(deviceCard(page, '窗边空调')).toContainText('空调故障');
  await expect(deviceCard(page, '走廊灯')).toContainText('(离线)');
  await expect(deviceCard(page, '加湿器插座')).toContainText('小时后关闭');
  await expect(button(page, '床头空调的开关')).toHaveAttribute('aria-pressed', 'true');
  await expect(button(page, '小书桌空调的开关')).toHaveAttribute('aria-pressed', 'false');
  await expect(page.getByRole('region', { name: '室外数据' })).toContainText('31℃多云');
});

test('rooms and kinds are a tap or a swipe away, and each view keeps its place', async ({ app, page }) => {
  await app.signIn();
  await tab(page, '客厅').click();
  await expect(deviceIn(page, '客厅', '沙发区空调')).toBeInViewport();
  await swipe(page);
  await expect(tab(page, '主卧')).toHaveAttribute('aria-selected', 'true');
  await expect(deviceIn(page, '主卧', '床头空调')).toBeInViewport();
  // The button for managing rooms is not on the slide of a single room.
  await expect(button(page, '房间管理')).toBeHidden();

  await tab(page, '设备').click();
  await expect(tab(page, '全部')).toHaveAttribute('aria-selected', 'true');
  await tab(page, '窗帘开关').click();
  await expect(deviceIn(page, '窗帘开关', '客厅窗帘')).toBeInViewport();

  await tab(page, '房间').click();
  // The view of rooms has kept its slide while the view of kinds went from all devices to another
  // slide of its own.
  await expect(tab(page, '主卧')).toHaveAttribute('aria-selected', 'true');
  await expect(deviceIn(page, '主卧', '床头空调')).toBeInViewport();

  await swipe(page);
  await expect(tab(page, '儿童房')).toHaveAttribute('aria-selected', 'true');
  await expect(deviceIn(page, '儿童房', '小书桌空调')).toBeInViewport();
  // Its one card ends far above the finger.
  await swipe(page);
  await expect(deviceIn(page, '书房', '窗边空调')).toBeInViewport();
});

test('nothing changes under a finger: the next state comes after it has left the cards', async ({
  app,
  page,
  cloud,
}) => {
  await page.clock.install();
  await app.signIn();
  // The pointer goes down on a card and stays there, which has to hold back the status queries for
  // ten seconds of the page's time.
  await button(page, '沙发区空调').hover();
  await page.mouse.down();
  const before = cloud.sent('POST', STATUS).length;
  await page.clock.runFor(10_000);
  expect(cloud.sent('POST', STATUS)).toHaveLength(before);

  // The pointer leaves the cards before it is released, so no click reaches the card.
  await page.mouse.move(10, 60);
  await page.mouse.up();
  await page.clock.runFor(2_100);
  // The clock has run, but the request still needs real time to reach the cloud, hence the
  // polling. Just one query may follow, not a burst for the time missed.
  await expect.poll(() => cloud.sent('POST', STATUS).length).toBe(before + 1);
});

test('far down among 200 devices, the next room begins where the eye is', async ({ app, page, cloud }) => {
  startIn(cloud, 1005);
  await app.signIn();
  const last = button(page, '8楼插座');
  // The swipe starts from deep within a long slide. Without a correction of the scroll position
  // the next room's few cards would lie far above the view.
  await last.scrollIntoViewIfNeeded();
  await expect(last).toBeInViewport();
  await swipe(page);
  await expect(tab(page, '101')).toHaveAttribute('aria-selected', 'true');
  await expect(deviceIn(page, '101', '101窗边空调')).toBeInViewport();
});

// The columns give the button under the rooms, the button under the kinds, where undefined means
// none, and whether the slide of all devices says that there are none.
for (const [what, homeId, byRoom, byKind, isBlank] of [
  ['an empty home', 1004, '新建房间', '添加设备', false],
  ['a home whose units are still to be searched', 1003, '添加空调', '添加空调', true],
  ['a home with rooms', 1005, '房间管理', undefined, false],
] as const) {
  test(`${what} offers what it needs next`, async ({ app, page, cloud }) => {
    startIn(cloud, homeId);
    await app.signIn();
    const offered = page.locator('.floor button');
    const sign = page.getByRole('region', { name: '全部' }).getByText('还没有设备~');
    // A single expected string allows a single match, so a second button on offer fails here as
    // well.
    await expect(offered).toHaveText(byRoom);
    await expect(sign).toHaveCount(isBlank ? 1 : 0);
    await tab(page, '设备').click();
    if (byKind) await expect(offered).toHaveText(byKind);
    else await expect(offered).toHaveCount(0);
    await expect(sign).toHaveCount(isBlank ? 1 : 0);
  });
}

test('on a low phone a home without devices says so above the button', async ({ app, page, cloud }) => {
  await page.setViewportSize({ width: 320, height: 568 });
  startIn(cloud, 1003);
  await app.signIn();
  const sign = (await page.getByText('还没有设备~').boundingBox())!;
  const way = (await button(page, '添加空调').boundingBox())!;
  // The lower edge of the text has to lie above the upper edge of the button, or the two would
  // overlap on this small screen.
  expect(sign.y + sign.height).toBeLessThan(way.y);
});

test('without a home there is the weather, a way to a home and a sample of one', async ({ app, page }) => {
  await app.signIn('13900139000', { stored: { translate: 'en_US' } });
  await expect(button(page, 'Create Home')).toBeVisible();
  await expect(button(page, 'Click to enter virtual experience')).toBeVisible();
  await expect(page.getByRole('region', { name: 'Outdoor data' })).toContainText('Cloudy');
  await button(page, 'Add').click();
  // A list of texts has to match in number and order, so an entry for inviting members would be
  // noticed.
  await expect(page.locator('app-menu button')).toHaveText(['添加设备', 'Join the Family']);
});

test('one menu at a time hangs from its button, and any other tap closes it', async ({ app, page }) => {
  await app.signIn();
  const menu = page.locator('app-menu');
  await button(page, '添加').click();
  await expect(menu).toContainText('邀请成员');
  await button(page, '云栖小院').click();
  // The locator tolerates one menu only; if the first were still open beside the second, this
  // check would fail.
  await expect(menu).toContainText('家庭管理');
  await expect(menu.locator('[aria-current=true]')).toHaveText('云栖小院');
  await page.getByText('室外数据').click();
  await expect(menu).toHaveCount(0);
});

// The first description carries markup: its words and the line break have to show, but neither the
// tags nor the image's handler may arrive in the page.
for (const [what, otaDesc, shown, yes] of [
  [
    'to download',
    '<b>更稳定</b>\n更省电<img src=x onerror="document.title=1">',
    /^更稳定\n更省电\s*$/,
    '立即下载',
  ],
  ['without a description', '', undefined, '立即升级'],
] as const) {
  test(`firmware ${what} is offered in its own words, and the back key decides nothing`, async ({
    app,
    page,
    cloud,
  }) => {
    cloud.state.firmware = [
      { deviceCode: '861500041001001', otaList: [{ otaId: 1, otaDesc, otaProcess: '1', popupFlg: '1' }] },
    ];
    await app.signIn(undefined, { phone: 'android' });
    const offer = page.locator('page-upgrade');
    await expect(button(page, yes)).toBeVisible();
    if (shown) expect(await offer.locator('app-markup').innerText()).toMatch(shown);
    await expect(offer.locator('[onerror]')).toHaveCount(0);
    // The back key closes the offer without an answer to the service, so the list of decisions at
    // the end holds the later acceptance alone.
    await page.evaluate(() => window.phone!.pressBack());
    await expect(offer).toHaveCount(0);

    // Going to another tab and back makes a new visit, on which the undecided offer returns.
    await button(page, '我的').click();
    await button(page, '首页').click();
    await button(page, yes).click();
    await expect(page.locator('ion-toast')).toContainText('设备开始升级');
    expect(cloud.sent('POST', /otaCtrl$/).map(({ body }) => body.ctrlFlg)).toEqual(['1']);
  });
}

test('a monitor opens once it is known to be bound, unless the user has gone on meanwhile', async ({
  app,
  page,
  cloud,
}) => {
  const BOX = 'GET /api/appdevice/homes/1001/box/582d34';
  await app.signIn();
  cloud.answer(BOX, { delay: 2_000 });
  // The wait starts before the tap so that the answer cannot slip by. When it comes, another
  // unit's page is already open.
  const late = page.waitForResponse(/box\/582d34/);
  await button(page, '青萍空气检测仪').click();
  await button(page, '沙发区空调').click();
  await expect(page.locator('page-control')).toBeVisible();
  await late;
  await button(page, '返回').click();
  // The late answer must not have opened the monitor's page in the meantime, neither above the
  // unit nor in place of the dashboard.
  await expect(page.locator('page-device')).toBeVisible();

  // Now the answer comes without delay and nothing else is tapped, so the monitor opens.
  await button(page, '青萍空气检测仪').click();
  await expect(page.locator('page-control-qp')).toBeVisible();
});

test('a new room is named in one dialog, however hastily it is asked for', async ({ app, page, cloud }) => {
  startIn(cloud, 1004);
  await app.signIn();
  await expect(button(page, '湖边小屋')).toBeVisible();
  // Two clicks in one go leave no time for the first dialog to cover the button.
  await button(page, '新建房间').evaluate((one: HTMLElement) => (one.click(), one.click()));
  await button(page, '确定').click();
  await expect(page.locator('ion-toast')).toContainText('房间名称不能为空');
  // The empty name was refused without closing the dialog, and there is one of it in spite of two
  // clicks.
  await expect(page.locator('page-create-room')).toHaveCount(1);
  await button(page, '书房').click();
  await button(page, '确定').click();

  await tab(page, '书房').click();
  await expect(page.getByRole('region', { name: '书房' }).getByText('还没有设备~')).toBeInViewport();
  // One entry in the list means that the refused attempt sent nothing.
  expect(cloud.bodies('POST', '/api/apphome/homes/1004/groups')).toEqual([
    { groupName: '书房', iuList: [], plcList: [], sbrList: [], boxList: [] },
  ]);
});

test('nobody invites to a home on the strength of the one shown before', async ({ app, page, cloud }) => {
  await app.signIn();
  // The second home can never be loaded, so its details stay unknown for the whole test.
  cloud.answer('GET /api/apphome/homes/1002', { drop: true, times: Infinity });
  await button(page, '云栖小院').click();
  await button(page, '爸妈家').click();
  await button(page, '添加').click();
  // The entry for inviting members is missing, although the home shown before offered it.
  await expect(page.locator('app-menu button')).toHaveText(['添加设备', '新建场景', '加入家庭']);
});

test('the states and the rooms go on after a card has vanished under the finger', async ({
  app,
  page,
  cloud,
  context,
}) => {
  await app.signIn();
  await expect(deviceCard(page, '沙发区空调')).toContainText('25℃');
  await button(page, '我的').click();
  // The first unit of the first gateway is the one on the sofa's card. With two seconds of delay
  // the old card is still there to be touched.
  cloud.state.homes[0].deviceList![0].iuList!.shift();
  cloud.answer('GET /api/apphome/homes/1001', { delay: 2_000 });
  await button(page, '首页').click();
  await expect(button(page, '沙发区空调')).toBeVisible();
  const { x, y } = (await button(page, '沙发区空调').boundingBox())!;
  // Raw touch events let the finger rest on the card while the page removes it, which a tap could
  // not do.
  const finger = await context.newCDPSession(page);
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }] });
  await expect(deviceCard(page, '沙发区空调')).toHaveCount(0);
  // The touch ends after its element has gone, so the cards may never hear of it. Queries and
  // swipes must not wait for that end.
  await finger.send('Input.dispatchTouchEvent', { type: 'touchCancel', touchPoints: [] });

  // One poll belongs to the load.
  const before = cloud.sent('POST', STATUS).length;
  await expect.poll(() => cloud.sent('POST', STATUS).length).toBeGreaterThan(before + 1);
  await tab(page, '主卧').click();
  await expect(deviceIn(page, '主卧', '床头空调')).toBeInViewport();
});
