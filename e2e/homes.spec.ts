/*
 * Follows homes through their life in the app: creating, joining by invitation, moving, handing
 * over, leaving, and looking after units and members. Tests usually walk from the dashboard with
 * `toList`, `toDetail` and `toMap`, each of which ends in `shows`, so that the next click meets a
 * settled page. The fake `cloud` is both a script and a witness: `cloud.answer` arranges a refusal
 * or a loss before the request goes out, and `sent`, `bodies` and `lastBody` tell afterwards what
 * arrived. Changes to `cloud.state` or the clock are made before the app depends on them.
 */
import type { Page } from '@playwright/test';
import type { Cloud } from '../cloud/server.ts';
import { type App, expect, test } from './app.ts';
import { home, lastBody } from './records.ts';
import { button, follow, pressBack, told } from './screen.ts';
import { letTimePass } from './time.ts';

const HOMES = '/api/apphome/homes';
const BIG_FAMILY = '13800138009';
const NETWORK_ALERT = /网络/;

// Each of them passes through many pages.
test.describe.configure({ timeout: 90_000 });

/**
 * The exact name matters, as a plain string would also match a button that merely contains it.
 */
const answer = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name, exact: true }).click();
const tags = (page: Page) => page.evaluate(() => window.phone!.tags);
const detail = (page: Page) => page.locator('page-family-detail');

/** The page has come in, and nothing covers it. */
async function shows(page: Page, selector: string): Promise<void> {
  await expect(page.locator(selector)).toBeVisible();
  // A page can be visible while it is still `inert`, reading its data or behind a loading sign. A
  // click at that time would be lost or would meet the wrong state.
  await expect(page.locator(`${selector}[inert], ${selector} app-reading-mark, ion-loading`)).toHaveCount(0);
  // Exactly one visible page in the same `ion-nav` means that the transition is over and the page
  // beneath is hidden.
  await expect(page.locator(`ion-nav:has(> ${selector}) > .ion-page:visible`)).toHaveCount(1);
}

/**
 * Starts on the dashboard, where the button that opens the menu bears the name of the current
 * home. That is why another account has to pass `current`.
 */
async function toList(page: Page, current = '云栖小院'): Promise<void> {
  await button(page, current).click();
  await button(page, '家庭管理').click();
  await shows(page, 'page-family');
}

/**
 * `current` falls back to `name`, so a single argument serves when the wanted home is also the
 * current one.
 */
async function toDetail(page: Page, name = '云栖小院', current = name): Promise<void> {
  await toList(page, current);
  await page.locator('page-family .card', { hasText: name }).click();
  // The members come with the home's data, so they are awaited before the page is taken as
  // settled.
  await expect(detail(page).locator('app-members')).toBeVisible();
  await shows(page, 'page-family-detail');
}

async function toMap(page: Page): Promise<void> {
  // The optional prefix lets one pattern find the button both in the form for a new home and on
  // the detail page.
  await button(page, /^(家庭)?位置/).click();
  await expect(page.locator('.pin')).toBeVisible();
  await shows(page, 'page-address-update');
}

/** So many pixels east of the marker. */
async function tapMap(page: Page, east: number): Promise<void> {
  // The marker points with the middle of its lower edge, so the distance is counted from there. An
  // `east` of 140 taps to the right of it, -200 to the left.
  const { x, y, width, height } = (await page.locator('.pin').boundingBox())!;
  await page.mouse.click(x + width / 2 + east, y + height);
}

/** Answers the next request to a route with a refusal, and loses the one after it. The page must outlast both. */
async function failsTwice(
  app: App,
  cloud: Cloud,
  route: string,
  send: () => Promise<void>,
  refusal = '现在不行',
) {
  // `refusal` is what the user reads, which need not be the cloud's message: moving a home shows a
  // general text instead. Each answer is scripted just before its own `send`, so the two cannot be
  // mixed up.
  const { page } = app;
  cloud.answer(route, { code: '500', message: '现在不行' });
  await send();
  await told(page, refusal);
  cloud.answer(route, { drop: true });
  await send();
  await expect(page.getByRole('alertdialog')).toContainText(NETWORK_ALERT);
  await answer(page, '确定');
  // Whatever covered the page has to be gone before the caller sends for the third time, now with
  // success.
  await expect(page.locator('ion-loading, ion-modal')).toHaveCount(0);
}

// `void` keeps the hook from returning the array. With no gateway offline, every test starts with
// all units within reach.
test.beforeEach(({ cloud }) => void (cloud.state.offlineGateways = []));

test('a new home starts at the phone, survives refusals, and becomes the current one', async ({
  app,
  cloud,
  page,
}) => {
  await app.signIn(undefined, { phone: 'android' });
  await toList(page);
  await expect(page.locator('page-family .card').first()).toContainText(
    /设备：\s*19\s*房间：\s*7\s*成员：\s*2/,
  );
  await button(page, '新建家庭').click();
  // The position is looked up after the page opens. Sending before it is there would test another
  // case.
  await expect(button(page, /^位置/)).toContainText('浙江省 杭州市 西湖区');
  await shows(page, 'page-family-add');
  const finish = () => button(page, '完成').click();
  // An empty name and one with a space are both turned down in the app, which is why the cloud has
  // seen no POST yet.
  await finish();
  await told(page, '请填写全部家庭信息');
  await page.getByLabel('家庭名称').fill('我的 家');
  await finish();
  await told(page, '不支持输入特殊符号');
  expect(cloud.sent('POST', HOMES)).toEqual([]);

  await page.getByLabel('家庭名称').fill('我的家');
  await failsTwice(app, cloud, `POST ${HOMES}`, finish);
  await finish();
  await expect(page.getByText('家庭创建成功')).toBeVisible();
  // The place is that of the phone, as nothing was chosen by hand. `Date.UTC` counts months from
  // 0, so the creation time is 8 March 2024.
  expect(lastBody(cloud, 'POST', HOMES)).toEqual({
    homeName: '我的家',
    positionLng: 120.0931,
    positionLat: 30.1802,
    position1: '浙江省 杭州市 西湖区',
    position2: '云栖小镇',
    altitude: 0,
    regionCode: '330106',
    userCreateTime: Date.UTC(2024, 2, 8),
  });
  await expect(page.getByText('家庭创建成功')).toBeHidden();
  await answer(page, '好的');
  await told(page, '已开通主动售后服务');
  // Accepting the service writes '2'; the test of the members further down ends with '1' after
  // switching it off.
  expect(lastBody(cloud, 'PUT', `${HOMES}/2001/activeServiceFlg`)).toEqual({
    activeServiceFlg: '2',
    homeId: 2001,
  });
  await expect(button(page, '我的家')).toBeVisible();
  await expect(page.locator('app-device-card')).toHaveCount(0);
  // The new home has to reach three places besides the dashboard: the phone's tags, the name
  // stored under its id, and the stored list.
  expect(await tags(page)).toContain('2001');
  expect(await app.stored('2001')).toBe('我的家');
  expect(await app.stored('homeList')).toContainEqual(expect.objectContaining({ homeId: 2001 }));
});

test('a new home whose answer was lost is found, and not made twice', async ({ app, cloud, page }) => {
  await app.signIn(undefined, { phone: 'android' });
  await toList(page);
  await button(page, '新建家庭').click();
  await expect(button(page, /^位置/)).toContainText('浙江省 杭州市 西湖区');
  await shows(page, 'page-family-add');
  await page.getByLabel('家庭名称').fill('我的家');
  // With `dropAnswer` the cloud does create the home and only the reply is lost, whereas `drop`
  // loses the request itself. The app has to look for the home instead of sending again, hence the
  // single POST at the end.
  cloud.answer(`POST ${HOMES}`, { dropAnswer: true });
  await button(page, '完成').click();
  await expect(page.getByText('家庭创建成功')).toBeVisible();
  await answer(page, '不用了');
  await answer(page, '确定');
  await expect(button(page, '我的家')).toBeVisible();
  expect(cloud.sent('POST', HOMES)).toHaveLength(1);
});

test('a new home whose answer does not come is found under its name, whatever the form says by then', async ({
  app,
  cloud,
  page,
}) => {
  // Installed before the sign-in, so that the app's timers run on this clock from the start.
  await page.clock.install();
  await app.signIn(undefined, { phone: 'android' });
  await toList(page);
  await button(page, '新建家庭').click();
  await expect(button(page, /^位置/)).toContainText('浙江省 杭州市 西湖区');
  await shows(page, 'page-family-add');
  await page.getByLabel('家庭名称').fill('我的家');
  cloud.answer(`POST ${HOMES}`, { answerDelay: 50_000 });
  await button(page, '完成').click();
  // Time may pass only once the request is on its way, or the wait would be over before it began.
  await expect.poll(() => cloud.sent('POST', HOMES)).toHaveLength(1);
  // After 31 of the 50 seconds the form can be used again, though the answer is still 19 seconds
  // away.
  await letTimePass(31_000, cloud, page);

  // The form now holds another name than the request did. The home must be found under the name
  // that was sent.
  await page.getByLabel('家庭名称').fill('新家');
  await button(page, '完成').click();
  await answer(page, '不用了');
  // This brings the total to 56 seconds, past the late answer, which must neither ask a second
  // question nor create a second home.
  await letTimePass(25_000, cloud, page);
  await expect(button(page, '我的家')).toBeVisible();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  expect(cloud.sent('POST', HOMES)).toHaveLength(1);
});

test('a new user without a position chooses the region on the wheel and arrives in the tabs', async ({
  app,
  cloud,
  page,
}) => {
  await app.signIn('13900139000', { phone: 'android', phoneIs: { locationServices: false } });
  await app.open('FamilyChoicePage');
  await button(page, 'Create a Family').click();
  await answer(page, 'Cancel');
  await page.getByLabel('Family name').fill('Nest');
  // Even without a position the form proposes a region.
  await button(page, /^Address Zhejiang Hangzhou Xihu/).click();
  // The next page asks as well, perhaps before this question is out of sight.
  await follow(page, 'Cancel');
  await expect(page.locator('page-address-update')).toBeVisible();
  await expect(page.getByRole('alertdialog')).toHaveCount(1);
  await answer(page, 'Cancel');
  await expect(page.locator('ion-modal, app-map-view')).toHaveCount(0);

  await button(page, /^Your district/).click();
  const wheel = page.locator('app-wheel-picker');
  const confirm = () => wheel.getByRole('button', { name: 'OK' }).click();
  // Confirming an untouched wheel is refused, and the wheel stays open for the choice that
  // follows.
  await confirm();
  await told(page, 'Please input complete district, city and province');
  await wheel.getByText('天津市').click();
  await wheel.getByText('河东区').click();
  await confirm();
  // Only the first and last columns were touched. The city between them follows from the province,
  // so 天津市 appears twice.
  await expect(button(page, /^Your district/)).toContainText('天津市 天津市 河东区');
  await expect(wheel).toHaveCount(0);
  await button(page, 'OK').click();
  await told(page, 'Complete address cannot be null');
  await page.getByLabel('Detailed address').fill('1 River Road');
  await button(page, 'OK').click();
  await shows(page, 'page-family-add');
  await button(page, 'Done').click();
  await expect(page.locator('page-device')).toBeVisible();
  // The phone gave no position, so the coordinates have to come from the chosen region. A
  // precision of 1 allows them to be off by less than 0.05 degrees.
  expect(lastBody(cloud, 'POST', HOMES)).toMatchObject({
    position1: '天津市 天津市 河东区',
    position2: '1 River Road',
    regionCode: '120102',
    positionLng: expect.closeTo(117.2, 1),
    positionLat: expect.closeTo(39.15, 1),
  });
});

test('the saved invitation lets somebody else join from the album', async ({ app, cloud, page }, {
  outputDir,
}) => {
  await app.signIn(BIG_FAMILY);
  await toDetail(page, '四世同堂的山间老宅子');
  await button(page, '邀请成员').click();
  await expect(page.getByRole('img', { name: '家庭二维码' })).toBeVisible();
  // The wait begins before the click, since the download may start while the click is still being
  // carried out. The file chooser below is caught in the same way.
  const download = page.waitForEvent('download');
  await button(page, '保存图片').click();
  await told(page, '保存成功');
  const file = `${outputDir}/invitation.png`;
  await (await download).saveAs(file);

  // The same browser now plays a second person, who must not inherit what the first one stored.
  await page.evaluate(() => localStorage.clear());
  cloud.state.accounts.find(({ user }) => user.userId === 502)!.user.language = 'zh_CN';
  await app.signIn('13900139000');
  await button(page, '添加').click();
  await button(page, '加入家庭').click();
  await shows(page, 'page-scan');
  const chooser = page.waitForEvent('filechooser');
  await button(page, '相册').click();
  await (await chooser).setFiles(file);
  const join = page.locator('page-family-join');
  await expect(join).toContainText(/四世同堂的山间老宅子\s*成员：15\s*设备：4/);
  await expect(join.locator('app-member-picture img')).toBeVisible();
  await expect(page.locator('page-scan')).toHaveCount(0);

  // A code without a text of its own in the app shows the cloud's message. The refusal is used up
  // by the first press, so the second one joins.
  cloud.answer(`GET ${HOMES}/join/1009`, { code: '299', message: '没有列出的回答' });
  await button(page, '确认加入').click();
  await told(page, '没有列出的回答');
  await button(page, '确认加入').click();
  await expect(button(page, '堂屋靠近天井的大空调')).toBeVisible();
  // Index 1 is the second, successful request. Comparing entries instead of objects also fixes the
  // order of the parameters, which `toEqual` would ignore in an object.
  expect(Object.entries(cloud.sent('GET', `${HOMES}/join/1009`)[1].query)).toEqual([
    ['token', Object.keys(cloud.state.invitations)[0]],
    ['homeName', '四世同堂的山间老宅子'],
    ['brand', '1'],
    ['userCreateTime', String(Date.UTC(2024, 2, 8))],
  ]);

  await toDetail(page, '四世同堂的山间老宅子');
  // The fifteen members named on the join page and the one who has just joined.
  await expect(detail(page).locator('app-member-picture')).toHaveCount(16);
  // Somebody who joins is no administrator, so the buttons that change the home are missing. The
  // place can still be tapped, but answers with a refusal.
  await expect(button(page, /^(邀请成员|移交管理员|编辑名称|批量上传|删除.*)$/)).toHaveCount(0);
  await button(page, /^家庭位置/).click();
  await told(page, '操作人非家庭管理员，没有修改权限');
});

test('the camera refuses a foreign code, and a home of the same name is joined under another', async ({
  app,
  cloud,
  page,
}) => {
  // The token has to exist in the cloud before the code is shown, and is made now so that it is
  // not out of date.
  cloud.state.invitations['t'] = { homeId: 1006, madeAt: Date.now() };
  await app.signIn(undefined, { phone: 'ios' });
  await toList(page);
  await button(page, '扫码加入家庭').click();
  const show = async (code: string) => {
    // A code shown before the camera reads could go unnoticed. The wait also proves that reading
    // goes on after the foreign code was refused.
    await expect(page.locator('app-scan-window.reading')).toBeVisible();
    await page.evaluate((text) => window.phone!.showCode(text), code);
  };
  await show('https://other.example/1006?brand=2');
  await expect(page.getByText('不是有效二维码')).toBeVisible();
  await show('https://cloud.example/join/1006?brand=1&token=t&homeName=新房&adminId=503');
  // The code says 新房, but the user already has a home of that name, so the new one gets a number.
  await expect(page.getByRole('heading', { name: '新房(1)' })).toBeVisible();
  await shows(page, 'page-family-join');
  await button(page, '确认加入').click();
  await expect(button(page, '新房(1)')).toBeVisible();
  expect(await tags(page)).toContain('1006');
});

test('whoever has joined a home without hearing of it gets there by the same invitation', async ({
  app,
  cloud,
  page,
}) => {
  cloud.state.invitations['t'] = { homeId: 1006, madeAt: Date.now() };
  await app.signIn(undefined, { phone: 'android' });
  await toList(page);
  const scan = async () => {
    await button(page, '扫码加入家庭').click();
    await expect(page.locator('app-scan-window.reading')).toBeVisible();
    // The host differs from the one in the test above: the invitation is accepted without it being
    // the same.
    await page.evaluate(() => window.phone!.showCode('https://a/1006?brand=1&token=t&homeName=新房'));
    await expect(page.getByRole('heading', { name: '新房(1)', exact: true })).toBeVisible();
    await shows(page, 'page-family-join');
  };
  await scan();
  // The joining succeeds in the cloud, but its answer is lost, and so is the list in which the app
  // could have found the home. That leaves the user with an alert and no news.
  cloud.answer(`GET ${HOMES}/join/1006`, { dropAnswer: true });
  cloud.answer('GET /api/apphome/users/:userId/homes', { drop: true });
  await button(page, '确认加入').click();
  await answer(page, '确定');
  // Going back reads the list again, now with an answer, and the home turns up there.
  await pressBack(page);
  await expect(page.locator('page-family .card', { hasText: '新房(1)' })).toBeVisible();

  // The home already belongs to the user, yet the page must offer it as 新房(1) once more, without a
  // second number, and joining must lead to the dashboard.
  await scan();
  await button(page, '确认加入').click();
  await expect(button(page, '新房(1)')).toBeVisible();
  await expect(page.locator('page-family')).toHaveCount(0);
});

test('an invitation is renewed every twenty minutes, and only a real one is saved', async ({
  app,
  cloud,
  page,
}) => {
  await page.clock.install();
  await app.signIn(undefined, { phone: 'android' });
  // The first answer carries no invitation, so there is no picture, and saving has to fail instead
  // of storing an empty one.
  cloud.answer(`GET ${HOMES}/1001/qrcode`, { data: {} });
  await app.open('MemberAddPage', { homeId: 1001, familyName: '云栖小院' });
  await shows(page, 'page-member-add');
  await button(page, '保存图片').click();
  await told(page, '保存失败');
  // Twenty minutes in the form of minutes and seconds. The renewal gets a real answer, since the
  // scripted one is used up.
  await page.clock.fastForward('20:00');
  await expect(page.getByRole('img', { name: '家庭二维码' })).toBeVisible();
});

test('a home is moved by a tap on the map, and a refused tap moves nothing', async ({ app, cloud, page }) => {
  // Read before the move, because the request has to carry the value the home had until then.
  const { updateTime } = home(cloud, 1001).userList![0];
  await app.signIn();
  await toDetail(page);
  await toMap(page);
  await tapMap(page, 140);
  await expect(button(page, /^所在地区/)).toContainText('浙江省 杭州市 滨江区');
  await expect(page.getByLabel('详细地址')).toHaveValue('东冠路555号');
  await shows(page, 'page-address-update');

  const pin = await page.locator('.pin').boundingBox();
  // The tap stays near the old place, but the question to the geocoder is rewritten to a point in
  // Hong Kong. This way the refusal is tested without dragging the map there.
  await page.route('**/geocoder/**', (route) =>
    route.continue({
      url: route
        .request()
        .url()
        .replace(/location=[^&]+/, 'location=22.3,114.2'),
    }),
  );
  await tapMap(page, -200);
  await told(page, '目前不支持港澳台地区，请重新选择');
  // The marker is where the first tap put it, so a refused tap has not moved it even in passing.
  expect(await page.locator('.pin').boundingBox()).toEqual(pin);

  const finish = () => button(page, '完成').click();
  await failsTwice(app, cloud, `PUT ${HOMES}/1001/loc`, finish, '服务器内部错误');
  await finish();
  await expect(button(page, /^家庭位置/)).toContainText(/浙江省 杭州市 滨江区\s*东冠路555号/);
  // Two digits allow a difference of less than 0.005 degrees, enough for the rounding of a tap to
  // whole pixels.
  expect(lastBody(cloud, 'PUT', `${HOMES}/1001/loc`)).toEqual({
    homeId: 1001,
    position1: '浙江省 杭州市 滨江区',
    position2: '东冠路555号',
    altitude: 0,
    latitude: expect.closeTo(30.18, 2),
    longitude: expect.closeTo(120.141, 2),
    updateTime,
    regionCode: '330108',
  });
});

test('a search shows five places, the others on scrolling, and the chosen one brings its district', async ({
  app,
  cloud,
  page,
}) => {
  await app.signIn(undefined, { phone: 'android' });
  await toDetail(page);
  await toMap(page);
  const rows = page.locator('app-live-list .row');
  await page.getByRole('searchbox').fill('云栖');
  await expect(rows).toHaveCount(5);
  // The pointer has to be over the list for the wheel to scroll it and not the page or the map.
  await rows.last().hover();
  await page.mouse.wheel(0, 300);
  await expect(rows).toHaveCount(8);
  await page.getByRole('searchbox').fill('湘湖');
  await button(page, /^湘湖/).click();
  await expect(page.getByLabel('详细地址')).toHaveValue('湘湖');
  await button(page, '完成').click();
  // Reads the cloud's own record, so the move has been carried out and not just sent. The district
  // code belongs to the found place, not to the old one.
  await expect.poll(() => home(cloud, 1001)).toMatchObject({ regionCode: '330109', positionLat: 30.14 });
});

test('the administrator hands over and leaves, and hears nothing more of the home', async ({
  app,
  cloud,
  page,
}) => {
  await app.signIn(undefined, { phone: 'android' });
  await toDetail(page);
  const leave = async () => {
    await button(page, '退出家庭').click();
    await expect(page.getByRole('alertdialog')).toContainText('确定离开“云栖小院”?');
    await answer(page, '确认');
  };
  // The administrator may confirm, but is told to hand over first. The same steps succeed once
  // somebody else has the role.
  await leave();
  await told(page, '请先移交管理员，再退出家庭');

  await button(page, '移交管理员').click();
  await shows(page, 'page-remove-admin');
  await page.getByRole('radio', { name: '陈屿' }).click();
  const confirm = () => button(page, '确认').click();
  await failsTwice(app, cloud, `PUT ${HOMES}/1001/adminId`, confirm);
  await confirm();
  await shows(page, 'page-family-detail');
  expect(lastBody(cloud, 'PUT', `${HOMES}/1001/adminId`)).toEqual({ adminId: 504 });
  // The detail page has to notice the handover by itself: it was open beneath while the
  // administrator changed.
  await expect(button(page, /^(邀请成员|移交管理员|编辑名称|设备同步)$/)).toHaveCount(0);

  await leave();
  await told(page, '退出成功');
  await shows(page, 'page-family');
  await expect(page.locator('page-family')).not.toContainText('云栖小院');
  expect(await tags(page)).toEqual(['1002', '1003', '1004', '1005']);
  await button(page, '返回').click();
  await expect(button(page, '客厅空调')).toBeVisible();
  // Marks the moment of leaving. Requests before it may speak of the home, those after it may not.
  const since = cloud.requests.findLastIndex(
    ({ method, path }) => `${method} ${path}` === `DELETE ${HOMES}/1001/users/501`,
  );
  const later = cloud.requests.slice(since + 1).map(({ path, body }) => path + JSON.stringify(body));
  // The word boundaries keep 1001 from matching inside longer numbers. Gateway codes, such as
  // 861500041001001, therefore need a pattern of their own.
  expect(later.filter((request) => /\b1001\b|861500041001/.test(request))).toEqual([]);
});

test('the last member leaves the last home and finds an empty dashboard', async ({ app, cloud, page }) => {
  // Setting the length cuts the list in place to its first member, so nobody is left to hand over
  // to and leaving is allowed at once.
  home(cloud, 1009).userList!.length = 1;
  await app.signIn(BIG_FAMILY, { phone: 'android' });
  await toDetail(page, '四世同堂的山间老宅子');
  await button(page, '退出家庭').click();
  await answer(page, '确认');
  await expect(page.getByText('点击新建家庭')).toBeVisible();
  await expect(page.locator('page-device')).not.toContainText('堂');
  expect(await tags(page)).toEqual([]);
  // Nothing of the home may stay in storage, or the next start could show a home the user has
  // left.
  expect([await app.stored('currentHomeId'), await app.stored('homeDetail')]).toEqual([null, null]);
});

test('a unit is renamed and released, and its devices are gone everywhere', async ({ app, cloud, page }) => {
  const UNIT = '/api/appdevice/homes/1001/equips/861500041001001';
  await app.signIn();
  await toDetail(page);
  // Typed but not saved yet. The work on the unit comes in between, and the name has to outlive
  // it.
  await page.getByLabel('家庭名称').fill('小院');
  await button(page, '编辑名称').first().click();
  const field = page.getByRole('textbox', { name: '修改机组名称' });
  // A space is refused while the hyphen below passes. The field stays open after the refusal, so
  // it can simply be filled again.
  await field.fill('一楼 A');
  await answer(page, '确定');
  await told(page, '机组名称最多10个字，不支持特殊符号');
  await field.fill('一楼-A');
  await answer(page, '确定');
  await page.getByRole('group', { name: '一楼-A' }).getByRole('button', { name: '解除绑定' }).click();
  // One body only: the refused name never reached the cloud.
  expect(cloud.bodies('PUT', `${UNIT}/tiroName`)).toEqual([{ tiroName: '一楼-A' }]);
  await answer(page, '确认');
  await expect(detail(page)).not.toContainText('沙发区空调');
  expect(cloud.sent('DELETE', UNIT)).toHaveLength(1);

  // Two reloads have left the typed name alone.
  await button(page, '保存').click();
  await shows(page, 'page-family');
  await button(page, '返回').click();
  await expect(button(page, '小院')).toBeVisible();
  // A device of the other unit is still there, so only the released unit has lost its devices.
  await expect(button(page, '影音室空调')).toBeVisible();
  await expect(button(page, '沙发区空调')).toHaveCount(0);
});

test('members, monitors, pillows and waiting accessories are looked after on one page', async ({
  app,
  cloud,
  page,
}) => {
  await app.signIn(BIG_FAMILY, { phone: 'android' });
  await toDetail(page, '四世同堂的山间老宅子');
  const remove = async (name: string) => {
    await button(page, `删除${name}`).click();
    await answer(page, '确认');
    // The exact text keeps an entry that merely contains the name from counting as a leftover.
    await expect(detail(page).getByText(name, { exact: true })).toHaveCount(0);
  };
  await remove('表哥');
  await remove('外公的枕头');

  const release = () => page.locator('app-monitors').getByRole('button', { name: '解除绑定' }).click();
  await button(page, '外婆床边的空气盒子').click();
  // The router can be changed only while a monitor is chosen. Releasing the monitor ends the
  // choice, so the button is disabled and a second release asks for one.
  await expect(button(page, '更换路由器')).toBeEnabled();
  await release();
  await answer(page, '确认');
  await expect(button(page, '更换路由器')).toBeDisabled();
  await release();
  await told(page, '请选中一个空气检测仪');

  await button(page, '新设备1的操作').click();
  await button(page, '删除设备').click();
  await answer(page, '确认');
  await expect(button(page, '新设备1')).toHaveCount(0);
  await button(page, '设备同步').click();
  // The sync clears the waiting accessories from the page, and its command names the devices in
  // one list.
  await expect(detail(page)).not.toContainText('待添加设备');
  expect(lastBody(cloud, 'POST', '/api/appcontrol/cmds/multiPlcCtrl').plcCodeList).toHaveLength(11);

  // Switching on asks first and takes effect with 好的. Switching off, below, is done without a
  // question.
  await page.getByRole('switch').click();
  await answer(page, '好的');
  await expect(page.getByRole('switch')).toBeChecked();
  await page.getByRole('switch').click();
  await told(page, '处理成功');
  expect(home(cloud, 1009).activeServiceFlg).toBe('1');
});
