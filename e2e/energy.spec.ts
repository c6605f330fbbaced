/*
 * Drives the pages for socket use and for the monthly energy report on a simulated Android phone,
 * against a cloud whose state and answers the tests set. The expected figures come from the
 * cloud's own calculations, so a test compares what a page draws with what the cloud counts for
 * the same sockets, day and clock. Except for the demonstration, the tests sign in through signIn,
 * which fixes the clock first, because week, month and report month follow from it. They then act
 * on the page as fingers would, and compare the requests that the cloud has recorded.
 */
import type { Page } from '@playwright/test';
import { DAY, startOf } from '../cloud/china-time.ts';
import { reportOf } from '../cloud/paths/reports/energy-reports.ts';
import type { Cloud } from '../cloud/server.ts';
import { socketsOf, sumOf, useInDay } from '../cloud/socket-use.ts';
import { turnWheels } from './after-sales.ts';
import { type App, expect, test } from './app.ts';
import { home } from './records.ts';
import { button, tab, told } from './screen.ts';

/**
 * A Tuesday, so the week shown at first begins on Sunday 8 March, and the last complete month is
 * February. It feeds both the browser's clock and the expected sums, which would differ if the two
 * had another idea of now.
 */
const TODAY = new Date('2026-03-10T15:30:00+08:00');
const [COURTYARD, PARENTS, GUEST_HOUSE] = [1001, 1002, 1005];
const TREND = `/api/appdevice/homes/${GUEST_HOUSE}/plugElecCurve/date`;
const LIMIT = `/api/apphome/homes/${GUEST_HOUSE}/energyLimitPlug`;
const REPORT = `/api/apphome/homes/${COURTYARD}/energyDetail`;

const toast = (page: Page, text: string) => page.locator('ion-toast').getByText(text, { exact: true });
const field = (page: Page) => page.getByRole('textbox', { name: '插座耗电量提醒设定值' });
const reminder = (page: Page) => page.getByRole('switch', { name: '消息提醒' });
/**
 * The match is exact, so that 21 is not found in 210. Numbers become text first, as getByText
 * takes no number.
 */
const inChart = (page: Page, text: string | number) =>
  page.locator('app-chart').getByText(String(text), { exact: true });
/**
 * Keeps the paths in the order of the requests. Comparing the whole list therefore also proves
 * that nothing was asked twice.
 */
const asked = (cloud: Cloud, path: RegExp) => cloud.sent('GET', path).map((request) => request.path);
const bodies = (cloud: Cloud, path: string) => cloud.bodies('PUT', path);

async function signIn(app: App, cloud: Cloud, start: Parameters<App['start']>[0] = { phone: 'android' }) {
  cloud.state.offlineGateways = [];
  // Must come before the app loads, or its first dates would be those of the machine that runs the
  // test.
  await app.page.clock.install({ time: TODAY });
  await app.signIn(undefined, start);
  await expect(app.page.locator('app-device-card').first()).toBeVisible();
}

/** The page has come in, and no other shows beside it. */
async function shows(page: Page, selector: string): Promise<void> {
  // While pages slide, two of them can be visible in the same ion-nav. The first check waits until
  // the new one takes input, the second until the old one is out of sight.
  await expect(page.locator(`${selector}:not([inert])`)).toBeVisible();
  await expect(page.locator(`ion-nav:has(> ${selector}) > .ion-page:visible`)).toHaveCount(1);
}

async function toSockets(page: Page): Promise<void> {
  await button(page, /^插座耗电量/).tap();
  await shows(page, 'page-elec-info');
  // The label appears with the chart, so whoever calls this may measure and tap bars straight
  // away.
  await expect(inChart(page, '周日')).toBeVisible();
}

async function openSockets(app: App, cloud: Cloud, homeId = GUEST_HOUSE): Promise<void> {
  await signIn(app, cloud);
  await app.open('FamilyDetailPage', { homeId });
  await toSockets(app.page);
}

/** What these sockets used on one day. */
const usedOn = (day: number, sockets: { plcCode: string }[]) =>
  sumOf(sockets.map(({ plcCode }) => useInDay(plcCode, day, TODAY.getTime())));

/** A finger on the first bar of the week brings this value. */
async function sundayShows(page: Page, value: number): Promise<void> {
  // The chart may still move or be redrawn, so each try measures afresh. A missing box makes the
  // destructuring throw, which counts as a failed try and not as the end of the test.
  await expect(async () => {
    await inChart(page, '周日').scrollIntoViewIfNeeded();
    const { x, y, width } = (await inChart(page, '周日').boundingBox())!;
    // The label stands below its bar. With x 100, y 500 and width 20 the finger lands on 110, 460,
    // which is above the middle of the label.
    await page.touchscreen.tap(x + width / 2, y - 40);
    // A short wait, so that a tap that missed is soon repeated instead of using up the time of the
    // test.
    await expect(inChart(page, value)).toBeVisible({ timeout: 1000 });
  }).toPass();
}

async function chooseDay(page: Page, day: string): Promise<void> {
  await button(page, /^日期/).tap();
  await turnWheels(page, { 日: day });
}

test('the use of all sockets, then of two, by week, day and month from one reply', async ({
  app,
  cloud,
  page,
}) => {
  // In the order of the list on the page: the ticks 0 and 2 below stand for the sockets 0 and 2
  // here.
  const sockets = socketsOf(home(cloud, GUEST_HOUSE));
  const sunday = startOf('20260308');
  const ticks = page.locator('elec-list-cmp').getByRole('checkbox');
  const bars = page.locator('app-chart path[fill="#d3dcdc"]');
  await openSockets(app, cloud);
  await expect(tab(page, '周')).toHaveAttribute('aria-selected', 'true');
  await sundayShows(page, usedOn(sunday, sockets));

  await tab(page, '日').tap();
  // A bar for each hour of the day, and below one for each of the 31 days of March, including
  // those still to come.
  await expect(bars).toHaveCount(24);
  await tab(page, '月').tap();
  await expect(bars).toHaveCount(31);

  await button(page, '全部插座').tap();
  await expect(ticks).toHaveCount(8);
  // The sockets are ticked to begin with, so a tap on each leaves none, and the page has to refuse
  // that choice.
  for (const tick of await ticks.all()) await tick.tap();
  await button(page, '确定').tap();
  await told(page, '未选择智能插座设备');
  await ticks.nth(0).tap();
  await ticks.nth(2).tap();
  // Ticks that nobody has confirmed do not count.
  await tab(page, '周').tap();
  await sundayShows(page, usedOn(sunday, sockets));

  await button(page, '确定').tap();
  await expect(button(page, /^插座\s+x2$/)).toBeVisible();
  await sundayShows(page, usedOn(sunday, [sockets[0], sockets[2]]));
  // One request for the list and one for the curve: neither the tabs nor the choice of sockets
  // asks the cloud again. The page works out these views from the reply it holds.
  expect(asked(cloud, /elecPlugList|plugElecCurve/)).toEqual([
    `/api/appdevice/homes/${GUEST_HOUSE}/elecPlugList`,
    `${TREND}/20260310`,
  ]);

  await chooseDay(page, '7');
  await expect(button(page, '日期 20260307')).toBeVisible();
  // 7 March is a Saturday, so its week began on Sunday 1 March, seven days before the 8th. The
  // choice of two sockets outlives the change of date.
  await sundayShows(page, usedOn(sunday - 7 * DAY, [sockets[0], sockets[2]]));
});

test('the administrator sets the reminder, and finds it again', async ({ app, cloud, page }) => {
  await openSockets(app, cloud);
  await field(page).fill('150');
  // Puts the cursor behind the 1 of 150. The minus sign is dropped and the full-width 2 becomes a
  // plain one where the cursor stands, which gives 1250.
  await field(page).press('Home');
  await field(page).press('ArrowRight');
  await field(page).pressSequentially('-２');
  await expect(field(page)).toHaveValue('1250');

  await field(page).blur();
  await field(page).tap();
  // 500 comes out only if the tap makes way for new digits and the leading zero goes. Appended to
  // the old value it would be another number.
  await field(page).pressSequentially('0500');
  await field(page).blur();
  await expect(field(page)).toHaveValue('500');
  await field(page).fill('699999');
  await field(page).blur();
  await told(page, '操作成功');
  // One more than the highest value allowed. It stays in the field for correction, but the list of
  // bodies below shows that it was not sent.
  await field(page).fill('700000');
  await field(page).blur();
  await told(page, '插座耗电量提醒设定值最大699999kW·h');
  await expect(field(page)).toHaveValue('700000');
  await reminder(page).tap();
  await expect(reminder(page)).toBeChecked();
  expect(bodies(cloud, LIMIT).map(({ topValue }) => topValue)).toEqual([1250, 500, 699999]);
  expect(bodies(cloud, `${LIMIT}Flg`)).toEqual([{ homeId: GUEST_HOUSE, flag: '1' }]);

  await page.locator('page-elec-info').getByRole('button', { name: '返回' }).tap();
  await shows(page, 'page-family-detail');
  await toSockets(page);
  // What was saved last, not the refused 700000 that stood in the field on leaving.
  await expect(field(page)).toHaveValue('699999');
  await expect(reminder(page)).toBeChecked();

  // A value that is saved on the way out arrives after the home has been read again.
  let release = () => {};
  // The executor runs at once, so release already lets the request go when it is called below.
  // Until then the PUT stays on its way.
  const held = new Promise<void>((resolve) => (release = resolve));
  await page.route(/energyLimitPlug$/, (request) => held.then(() => request.continue()));
  const homeIsRead = () => page.waitForResponse(new RegExp(`homes/${GUEST_HOUSE}/homeInfo`));
  // No blur here: leaving the page has to save the value.
  await field(page).fill('80');
  // The wait for the response starts before the back key is pressed, otherwise a quick reply could
  // be missed. This first reading of the home still has the old value, as the PUT is held.
  await Promise.all([homeIsRead(), page.evaluate(() => window.phone!.pressBack())]);
  await shows(page, 'page-family-detail');
  // Once the PUT is through, the home has to be read a second time. Without that the page would
  // open with 699999 again.
  await Promise.all([homeIsRead(), release()]);
  await toSockets(page);
  await expect(field(page)).toHaveValue('80');
});

test('a refusal and a lost network leave switch, field and chart as they were', async ({
  app,
  cloud,
  page,
}) => {
  await openSockets(app, cloud);
  cloud.answer(`PUT ${LIMIT}Flg`, { code: '500', message: '稍后再试' });
  await reminder(page).tap();
  await told(page, '稍后再试');
  await expect(reminder(page)).not.toBeChecked();

  cloud.answer('GET /api/*', { drop: true, times: Infinity });
  cloud.answer(`PUT ${LIMIT}`, { drop: true });
  await field(page).fill('42');
  await field(page).blur();
  await told(page, '请求数据出现异常');
  // The alert lies over the page and has to go before the date can be tapped.
  await page.getByRole('alertdialog').filter({ hasText: '网络连接异常' }).getByRole('button').tap();
  await expect(field(page)).toHaveValue('42');

  await chooseDay(page, '7');
  // Waits until the request has really gone out. The old date is on the button before that too, so
  // the next check alone would prove nothing.
  await expect.poll(() => cloud.sent('GET', `${TREND}/20260307`).length).toBe(1);
  await expect(button(page, '日期 20260310')).toBeVisible();
  await sundayShows(page, usedOn(startOf('20260308'), socketsOf(home(cloud, GUEST_HOUSE))));
  expect(bodies(cloud, `${LIMIT}Flg`)).toHaveLength(1);
});

test('a member sees the use, and is told who may change the reminder', async ({ app, cloud, page }) => {
  await openSockets(app, cloud, PARENTS);
  await expect(field(page)).not.toBeEditable();
  await expect(reminder(page)).toBeDisabled();
  for (const control of [field(page), reminder(page)]) {
    // Without force the tap would wait in vain for the disabled switch to become enabled.
    await control.tap({ force: true });
    await expect(toast(page, '非管理员无法操作')).toHaveCount(1);
    // Moves the page's clock past the life of the toast. It must be gone before the next control
    // is tried, or its text could pass for the second answer.
    await page.clock.fastForward(3000);
    await expect(toast(page, '非管理员无法操作')).toHaveCount(0);
  }
  expect(cloud.sent('PUT', /energyLimitPlug/)).toEqual([]);
});

test('last month by gateway, then September from the list, which is shared', async ({ app, cloud, page }) => {
  // Spaces and an ampersand, which have to be encoded in the shared link, or the name would end at
  // the ampersand.
  cloud.state.accounts[0].user.userName = 'Ann & Bo';
  const february = reportOf(home(cloud, COURTYARD), '202602');
  const third = february.energyList[2];
  await signIn(app, cloud);
  await app.open('EnergyReportPage');
  await expect(page.getByRole('heading', { name: '我的2月耗电报告' })).toBeVisible();
  await expect(page.locator('.average')).toHaveText(String(february.energyIndex));
  await expect(page.locator('page-energy-report').getByRole('tab')).toHaveCount(3);
  await tab(page, third.tiroName!).tap();
  await expect(page.locator('.index')).toHaveText(String(third.energyIndex));
  const { x, y, width } = (await inChart(page, 21).last().boundingBox())!;
  await page.touchscreen.tap(x + width / 2, y - 60);
  // Day 21 is at index 20, as the lists count from 0.
  await expect(inChart(page, third.realValue[20]).last()).toBeVisible();
  await expect(inChart(page, third.ratedValue[20]).last()).toBeVisible();

  await button(page, '查看往期清单 >').tap();
  await expect(page.getByText('共12个清单')).toBeVisible();
  const september = reportOf(home(cloud, COURTYARD), '202509');
  // Set for the third gateway, whose tab was tapped above. The share page and the link both show
  // 94.5 rounded up to 95.
  september.energyList[2].energyIndex = 94.5;
  cloud.answer(`GET ${REPORT}/202509`, { data: september });
  await button(page, /^九月份/).tap();
  await expect(page.getByRole('heading', { name: '我的9月耗电报告' })).toBeVisible();
  await shows(page, 'page-energy-report');
  expect(asked(cloud, /energyDetail/)).toEqual([`${REPORT}/202602`, `${REPORT}/202509`]);

  await button(page, '分享').tap();
  await expect(page.locator('page-share .figure')).toHaveText('95');
  const shared = () => page.evaluate(() => window.phone!.shared);
  for (const [index, target] of ['微信', '微博', '朋友圈'].entries()) {
    await button(page, target).tap();
    // Waits for each share to be recorded before the next tap, so that the order of the list is
    // certain.
    await expect.poll(shared).toHaveLength(index + 1);
  }
  const url =
    'http://localhost:8101/energyShare?userId=501&month=9&nickName=Ann%20%26%20Bo&energyIndex=95&qrCodeFlg=test';
  // The picture is made in the browser, so there is no fixed text to compare with. It is taken
  // from the second share, and must be the same in the other two.
  const image = (await shared())[1]['image'] as string;
  const words = { title: '', description: '我的耗电报告' };
  const media = { type: 'webpage', webpageUrl: url };
  const message = { ...words, thumb: image, messageExt: 'NB-IOT节能报告测试', media };
  expect(await shared()).toEqual([
    { service: 'WeChat', message, scene: 'chat' },
    { service: 'Weibo', ...words, url, image },
    { service: 'WeChat', message, scene: 'timeline' },
  ]);
  // In a PNG the bytes 1 to 3 spell its name, and the header has the width at byte 16 and the
  // height at byte 20, both big-endian.
  const png = Buffer.from(image.replace('data:image/png;base64,', ''), 'base64');
  expect([png.toString('ascii', 1, 4), png.readUInt32BE(16), png.readUInt32BE(20)]).toEqual([
    'PNG',
    180,
    180,
  ]);
  await expect(page.locator('page-share')).toBeVisible();
  await page.locator('page-share').getByRole('button', { name: '关闭' }).tap();
  await expect(page.locator('page-share')).toHaveCount(0);

  // Back from the list without a choice it is last month again, which has no report by now.
  await button(page, '查看往期清单 >').tap();
  await shows(page, 'page-report-list');
  // Set while the list is open, so that the page meets it when it asks for February again on the
  // way back.
  cloud.answer(`GET ${REPORT}/202602`, { data: {} });
  await page.evaluate(() => window.phone!.pressBack());
  await expect(page.getByText('抱歉, 当前没有数据')).toBeVisible();
  await expect(page.locator('.index')).toBeEmpty();
  await button(page, '分享').tap();
  await told(page, '抱歉, 当前无可分享的内容');

  // Opens the very link that was shared, which proves that the encoded name can be read back.
  await page.goto(url);
  await expect(page.getByText('nickName: Ann & Bo')).toBeVisible();
});

test('the demonstration shows samples, saves by itself and shares nothing', async ({ app, cloud, page }) => {
  await app.start({ phone: 'android' });
  await button(page, '功能体验').tap();
  await expect(page.locator('app-device-card').first()).toBeVisible();
  await app.open('ElecInfoPage', { homeId: -1 });
  await expect(inChart(page, '周日')).toBeVisible();
  await reminder(page).tap();
  await told(page, '处理成功');
  await expect(reminder(page)).toBeChecked();
  await tab(page, '月').tap();
  await expect(inChart(page, '29')).toBeVisible();

  await app.open('EnergyReportPage');
  await expect(page.locator('page-energy-report').getByRole('tab')).toHaveText(['1', '2', '3', '4', '5']);
  await button(page, '分享').tap();
  await button(page, '微信').tap();
  await told(page, '功能体验中不可分享');
  // A tap near the upper edge, beside the share panel, closes it.
  await page.touchscreen.tap(195, 20);
  await expect(page.locator('page-share')).toHaveCount(0);
  await button(page, '查看往期清单 >').tap();
  await expect(page.locator('page-report-list .card')).toHaveCount(3);
  await expect(page.locator('page-report-list .bad')).toHaveText(/二月份.*88/);

  await app.open('QrCodeSharePage');
  await expect(page.getByRole('img', { name: '下载App的二维码' })).toBeVisible();
  // The switch did change and reported success above, yet nothing about energy was sent to the
  // cloud.
  expect(cloud.sent('PUT', /energy/)).toEqual([]);
  expect(await page.evaluate(() => window.phone!.shared)).toEqual([]);
});
