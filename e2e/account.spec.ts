/*
 * Takes a signed-in user through the account's pages: profile, password, phone number,
 * cancellation, reminder and messages. A test first sets the cloud's state or the stored values,
 * because signing in already reads them, and then acts through the names that the controls show.
 * Results are checked on the page, in the app's storage and in the requests that the cloud has
 * recorded. Prepared answers have to be in place before the tap that needs them.
 */
import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import QRCode from 'qrcode';
import { settings } from '../src/core/settings.ts';
import { turnWheels } from './after-sales.ts';
import { expect, test } from './app.ts';
import { signInAgain, swipeBack, tap, watchRequests } from './screen.ts';

const USER = '/api/appuser/users/501';
const CANCEL = '/api/appuser/cancelAccount';

/**
 * Takes the last match, because pages and dialogs that lie beneath can hold a button of the same
 * name. For a pattern, exact has no effect.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();
/**
 * The same toast can be there twice, and a locator with two matches would fail the expectation.
 */
const toast = (page: Page, text: string) => page.locator('ion-toast').getByText(text).first();
const dialog = (page: Page) => page.locator('app-dialog');

test.beforeEach(({ cloud }) => {
  cloud.state.offlineGateways = [];
});

test('the tab shows the account, and the profile changes it', async ({ app, cloud, page }) => {
  // Months count from 0, so 5 is June: 25 June 2015, 08:00 UTC.
  cloud.state.accounts[0].user.birthday = Date.UTC(2015, 5, 25, 8);
  await app.signIn(undefined, { phone: 'android' });
  // Counts the requests anew at each call, so that it can be polled. Each entry is split at its
  // space into method and path.
  const asked = () =>
    [`GET ${USER}`, `GET ${USER}/avatar`, 'POST /checkVersion'].map(
      (one) => cloud.sent(...(one.split(' ') as [string, string])).length,
    );
  // Signing in asks each question once, and opening the tab asks each a second time. Waiting here
  // keeps the two rounds apart.
  await expect.poll(asked).toEqual([1, 1, 1]);
  // The page's numbers are compared with the stored ones below, so these have to be there first.
  await expect.poll(() => app.stored('airNum')).toBeGreaterThan(0);
  await tap(page, '我的');
  await expect(button(page, '关于 有新版本')).toBeVisible();
  await expect.poll(asked).toEqual([2, 2, 2]);
  const counts = [`家庭 ${await app.stored('familyNum')}`, '女', `设备 ${await app.stored('airNum')}`];
  await expect(page.locator('page-my .person p span')).toHaveText(counts);

  await tap(page, '修改资料', '昵称 知夏');
  await page.getByRole('textbox').fill('张-三');
  await tap(page, '完成');
  await expect(toast(page, '不支持输入特殊符号')).toBeVisible();
  await page.getByRole('textbox').fill('小夏');
  // The double click must send the name only once, as the list of requests below shows.
  await button(page, '完成').dblclick();
  await expect(toast(page, '修改成功')).toBeVisible();
  await tap(page, '性别 女士');
  await page.getByRole('radio', { name: '先生' }).click();
  await expect(button(page, '性别 先生')).toBeVisible();
  await expect(button(page, '昵称 小夏')).toBeVisible();
  expect(await app.stored('logininfo')).toMatchObject({ user: { sex: '1' } });

  await tap(page, '生日 2015-06-25');
  // Turns the wheel of the day alone. The time of day stays: 1435219200000 + 86400000 =
  // 1435305600000, which is 26 June, 08:00 UTC.
  await turnWheels(page, { 日: '26' });
  await expect(button(page, '生日 2015-06-26')).toBeVisible();
  await expect
    .poll(() => app.stored('userinfo'))
    .toMatchObject({ userName: '小夏', birthday: 1435305600000 });
  // Each change is sent by itself, with nothing but its own field. The name with the special
  // character is missing because the page refused it.
  expect(cloud.bodies('PUT', USER)).toEqual([
    { userName: '小夏' },
    { sex: '1' },
    { birthday: 1435305600000 },
  ]);
  // An overlay that is still open could take the press of back in place of the page.
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await page.evaluate(() => window.phone!.pressBack());
  await expect(page.getByRole('heading', { name: '小夏' })).toBeVisible();
});

test('a long first name stays in one piece on a small phone', async ({ app, cloud, page }) => {
  Object.assign(cloud.state.accounts[0].user, { userName: 'Bartholomew', language: 'en_US' });
  await page.setViewportSize({ width: 320, height: 568 });
  await app.signIn(undefined, { stored: { translate: 'en_US' } });
  await button(page, 'Me').click();
  const name = page.getByRole('heading', { name: 'Bartholomew' });
  // Height divided by line height gives the number of lines. With lines of 24 pixels, a name
  // broken in two would be 48 / 24 = 2.
  const lines = () =>
    name.evaluate((part) => part.clientHeight / parseFloat(getComputedStyle(part).lineHeight));
  await expect.poll(lines).toBe(1);
});

test('a nickname shows also to whoever has left before its answer', async ({ app, cloud, page }) => {
  await app.signIn();
  await tap(page, '我的', '修改资料', '昵称 知夏');
  await page.getByRole('textbox').fill('小夏');
  // The answer comes two seconds later, after the user has gone back. The old name shows first,
  // and the new one must replace it without another tap.
  cloud.answer(`PUT ${USER}`, { delay: 2_000 });
  await tap(page, '完成', '返回');
  await expect(button(page, '昵称 知夏')).toBeVisible();
  await expect(button(page, '昵称 小夏')).toBeVisible();
});

test('the about page offers the new version and marks new firmware', async ({ app, page }) => {
  await app.signIn(undefined, { phone: 'ios', phoneIs: { versionNumber: '2.1.99_alpha' } });
  await tap(page, '我的', /^关于/);
  await expect(button(page, '设备版本信息 有新版本')).toBeVisible();
  await expect(page.getByAltText('扫描二维码下载')).toHaveAttribute('src', /debug/);
  await tap(page, '当前版本(2.1.99_alpha) 有新版本');
  await expect(dialog(page)).toContainText('版本：2.2.0 时间：2026-07-08 更新说明：');
  // Draws each address again and compares the result with the stored picture character by
  // character. A changed address therefore fails until its picture is drawn anew. The path is
  // relative, so the tests have to be started in the project's root.
  for (const [build, address] of Object.entries(settings.downloadAddresses)) {
    const drawn = readFileSync(`src/assets/imgs/download-${build}.svg`, 'utf8');
    expect(drawn).toBe(await QRCode.toString(address, { type: 'svg', margin: 0 }));
  }
});

test('WeChat and Apple are unlinked, and WeChat is linked again', async ({ app, cloud, page }) => {
  await app.signIn(undefined, { phone: 'ios' });
  await tap(page, '我的', '修改资料', '苹果账号 已绑定', '确定');
  await expect(button(page, '苹果账号 未绑定')).toBeVisible();
  // Set after Apple has been unlinked, so it meets the first attempt for WeChat. That one fails
  // and the entry stays linked; the second attempt goes through.
  cloud.answer(`PUT ${USER}/unbind`, { status: 502 });
  await tap(page, '微信号 已绑定', '确定');
  await expect(toast(page, '解绑失败')).toBeVisible();
  // The last tap is on the entry that is now unlinked, and it starts the linking that leads to the
  // page for the phone number.
  await tap(page, '微信号 已绑定', '确定', '微信号 未绑定');
  expect(cloud.state.accounts[0].user).toMatchObject({ openId: '', appleId: '' });
  await expect(page.locator('page-tabs page-weixin-validate-phone')).toBeVisible();
});

test('a large photo is cropped to a small PNG, which the next sign-in shows too', async ({
  app,
  cloud,
  page,
}) => {
  await app.signIn();
  const buffer = await page.screenshot({ type: 'jpeg' });
  const pick = async () => {
    // Starts waiting before the tap that opens the chooser, since an event that fires earlier
    // would be missed. It is awaited only after the tap.
    const chooser = page.waitForEvent('filechooser');
    await tap(page, '头像', '从相册上传');
    await (await chooser).setFiles({ name: 'me.jpg', mimeType: 'image/jpeg', buffer });
    // The button is enabled only when the picture can be cropped, so both callers may tap straight
    // away.
    await expect(button(page, '确定')).toBeEnabled();
  };
  await tap(page, '我的', '修改资料');
  await pick();
  await tap(page, '取消');
  await expect(page.locator('ion-modal, ion-toast')).toHaveCount(0);
  // Forgets the requests made so far, so that the list below holds just what saving the photo
  // causes: one change and one read of the avatar.
  cloud.requests.length = 0;
  await pick();
  await tap(page, '确定');

  await expect(page.locator('page-setting img')).toBeVisible();
  expect(
    cloud.requests.filter(({ path }) => path.startsWith(USER)).map(({ method, path }) => `${method} ${path}`),
  ).toEqual([`PUT ${USER}`, `GET ${USER}/avatar`]);
  const [{ avatar }] = cloud.bodies('PUT', USER);
  const png = Buffer.from(avatar.replace('data:image/png;base64,', ''), 'base64');
  // A PNG has its name in bytes 1 to 3, its width at byte 16 and its height at byte 20, both as
  // big-endian 32-bit numbers. The result must be 200 by 200 whatever the size of the photo.
  expect([png.toString('ascii', 1, 4), png.readUInt32BE(16), png.readUInt32BE(20)]).toEqual([
    'PNG',
    200,
    200,
  ]);
  await tap(page, '返回');
  await expect(page.locator('page-my img')).toHaveAttribute('src', avatar);
  await tap(page, '退出登录', '确认');
  // The picture has to come back from the service after a new sign-in, identical to what was sent.
  await signInAgain(page, '13800138000', 'abc123');
  await tap(page, '我的');
  await expect(page.locator('page-my img')).toHaveAttribute('src', avatar);
});

test('after a change of the password only the new one signs in', async ({ app, cloud, page }) => {
  const lines: string[] = [];
  // Listens from before the sign-in, so that the search for passwords at the end covers the whole
  // run.
  page.on('console', (line) => lines.push(line.text()));
  // A stored message of another number, which must be gone too once the change has signed the user
  // out.
  await app.signIn(undefined, { phone: 'android', stored: { message: [{ phoneNo: '13900139000' }] } });
  await tap(page, '我的', '修改资料', '修改密码');
  const fields = page.locator('page-revise-password input');
  const submit = async (...typed: string[]) => {
    // Fills the fields from the first one on and leaves the rest alone. The third call gives only
    // the old password, so both fields for the new one keep "new456".
    for (const [index, text] of typed.entries()) await fields.nth(index).fill(text);
    await tap(page, '确认修改');
  };
  // This new password is refused on the page itself, which marks its field. That is why the list
  // of requests below has two entries and not three.
  await submit('wrong1', 'abcdef', 'abcdef');
  await expect(fields.nth(1)).toHaveAttribute('aria-invalid', 'true');
  // Now the new password is acceptable and the service refuses the old one, so the first field is
  // marked.
  await submit('wrong1', 'new456', 'new456');
  await expect(fields.nth(0)).toHaveAttribute('aria-invalid', 'true');
  await submit('abc123');
  await expect(dialog(page)).toContainText('密码已经修改，请重新登录');
  expect(cloud.bodies('POST', '/api/appuser/updatePwd')).toEqual(
    ['wrong1', 'abc123'].map((oldPwd) => ({ userId: 501, oldPwd, newPwd: 'new456' })),
  );

  await tap(page, '确定');
  await expect(page.locator('page-tabs')).toHaveCount(0);
  expect([await app.stored('message'), await app.stored('userLogin')]).toEqual([null, null]);
  for (const hint of ['请输入手机号', '请输入密码'])
    await expect(page.getByPlaceholder(hint)).toHaveValue('');
  // Gathers the app's storage and the phone's log; with the console's lines they may contain
  // neither the old password nor the new one.
  const left = await page.evaluate(() => JSON.stringify([localStorage, window.phone!.log]));
  expect(left + lines.join()).not.toMatch(/abc123|new456/);
  await signInAgain(page, '13800138000', 'abc123');
  await expect(page.getByText('用户名或密码输入有误')).toBeVisible();
  await signInAgain(page, '13800138000', 'new456');

  // An account with new credentials is not safe enough to be cancelled.
  await tap(page, '我的', '修改资料', '注销账号', '确认');
  await page.getByRole('checkbox').click();
  await tap(page, '申请注销');
  await expect(page.getByText('注销无法完成！')).toBeVisible();
  // The check of the account's safety has already failed, so its orders must not be asked for at
  // all.
  expect(cloud.sent('GET', /REZIVOR/)).toEqual([]);
});

test('the account moves to a number that a code has proved', async ({ app, cloud, page }) => {
  await app.signIn();
  await tap(page, '我的', '修改资料', '手机号码 已绑定');
  await expect(page.getByText('138****8000')).toBeVisible();
  const fields = page.locator('page-revise-input-phone input');
  // All three fields start out wrong, so that the loop below can see them refused one by one.
  for (const [index, text] of [
    [0, 'wrong1'],
    [1, '13900139000'],
    [2, '0'],
  ] as const)
    await fields.nth(index).fill(text);
  // Each round submits, expects the mark on the next field and corrects it: first the password,
  // then the number, then the code. The code is only emptied, because the real one has not been
  // requested yet.
  for (const [index, better] of ['abc123', '13500135000', ''].entries()) {
    await tap(page, '确认更换');
    await expect(fields.nth(index)).toHaveAttribute('aria-invalid', 'true');
    await fields.nth(index).fill(better);
  }
  await tap(page, '获取验证码');
  await expect(button(page, /秒$/)).toBeDisabled();
  // The code exists in the cloud only after the button was tapped, and the countdown shows that
  // this has happened. It is kept under the new number, not the old one.
  await fields.nth(2).fill(cloud.state.smsCodes['13500135000']);
  await tap(page, '确认更换');
  await expect(page.locator('page-revise-input-phone')).toHaveCount(0);
  await tap(page, '确定');
  await signInAgain(page, '13500135000', 'abc123');
  await expect(page.locator('page-tabs nav')).toBeVisible();
});

test('an account without orders is cancelled, and the next sign-in offers to keep it', async ({
  app,
  cloud,
  page,
}) => {
  const phoneNo = '13800138000';
  // With an open order the cancellation would be refused, as another test below shows.
  cloud.state.serviceOrders = {};
  await app.signIn(phoneNo);
  await tap(page, '我的', '修改资料', '注销账号');
  await expect(dialog(page)).toContainText('是否申请注销');
  // Tapped without the tick, which leads only to the toast. The safety check is therefore counted
  // once further down, for the second attempt.
  await tap(page, '确认', '申请注销');
  await expect(toast(page, '请您先阅读并同意《重要提醒》')).toBeVisible();
  await page.getByRole('checkbox').click();
  await tap(page, '申请注销');
  await expect(page.getByText('验证身份')).toBeVisible();
  expect(cloud.sent('GET', `${CANCEL}/checkSafeStatus`)).toHaveLength(1);
  expect(cloud.sent('GET', /REZIVOR/)).toMatchObject([
    { query: { method: 'getWbServiceList', phoneNumber: phoneNo, brand_id: 'QM' } },
  ]);

  const fields = page.locator('page-authentication input');
  await fields.nth(0).fill(phoneNo);
  await button(page, '获取验证码').click();
  await expect(toast(page, '获取成功')).toBeVisible();
  // The countdown is between 59 and 50, so it has only just begun.
  await expect(button(page, /^5\d秒$/)).toBeDisabled();
  const verifyCode = cloud.state.smsCodes[phoneNo];
  // The code could happen to be 000000, and then 000001 is taken, so the first attempt is wrong in
  // any case.
  const wrong = verifyCode === '000000' ? '000001' : '000000';
  await fields.nth(1).fill(wrong);
  await tap(page, '申请注销');
  await expect(toast(page, '申请注销失败，验证码错误')).toBeVisible();
  await expect(fields.nth(1)).toHaveValue(wrong);
  await fields.nth(1).fill(verifyCode);
  await button(page, '申请注销').click();
  await expect(toast(page, '申请注销成功')).toBeVisible();
  await signInAgain(page, phoneNo, 'abc123');
  await expect(dialog(page)).toContainText('是否取消注销申请？');
  // The attempt with the wrong code is in the list as well, so only the last request is compared.
  expect(cloud.bodies('POST', CANCEL).at(-1)).toEqual({ phoneNo, verifyCode });
  expect(cloud.sent('POST', '/logout')).toHaveLength(1);
});

test('an order refuses the cancellation, and the way back ends on the tab', async ({ app, page }) => {
  await app.signIn(undefined, { phone: 'ios' });
  await tap(page, '我的', '修改资料', '注销账号', '确认');
  await page.getByRole('checkbox').click();
  // Reads the notice after ticking the box. The tick has to survive the way there and back, or the
  // next request would stop at the toast.
  await tap(page, '《重要提醒》');
  await expect(page.getByText('400-000-0000转1')).toBeVisible();
  await tap(page, '返回', '申请注销');
  await expect(page.getByText('注销无法完成！')).toBeVisible();
  // A swipe ends there like the arrow.
  await expect(page.locator('page-application-cancellation')).toHaveCount(0);
  // The page of the request has left the stack, so the gesture must lead straight to the tab and
  // not back to the form.
  await swipeBack(page);
  await expect(button(page, '退出登录')).toBeVisible();
  // Opened directly, without the pages before it, the arrow has to reach the tab too.
  await app.open('ApplicationFailPage');
  await tap(page, '返回');
  await expect(button(page, '退出登录')).toBeVisible();
});

test('the reminder is switched on, and stays on when the service refuses its end', async ({
  app,
  cloud,
  page,
}) => {
  await app.signIn(undefined, { phone: 'android' });
  await tap(page, '我的', '设置');
  const reminder = page.getByRole('switch', { name: '离家未关机提醒' });
  await reminder.click();
  await expect(dialog(page)).toContainText('使用此功能需要');
  await expect.poll(() => cloud.sent('GET', '/api/apphome/homes/homeList/deviceList')).toHaveLength(1);
  // Waits for the end of loading first. Otherwise the check that no success is shown could pass
  // simply because it came too early.
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await expect(toast(page, '修改成功')).toHaveCount(0);
  await tap(page, '确定');

  // Applies to switching off, as switching on has already been answered. The switch and the stored
  // value have to stay on although the request was sent.
  cloud.answer(`PUT ${USER}`, { code: '500', message: '服务器异常' });
  await reminder.click();
  await expect(toast(page, '服务器异常')).toBeVisible();
  await expect(reminder).toBeChecked();
  expect(await app.stored('leaveMode')).toBe('1');
  expect(cloud.bodies('PUT', USER)).toEqual([{ leaveMode: '1' }, { leaveMode: '0' }]);
});

test('messages are read without a network, and a name typed meanwhile is sent afterwards', async ({
  app,
  cloud,
  page,
}) => {
  // Starts watching before the sign-in, so that no running request escapes it.
  const untilQuiet = watchRequests(page);
  await app.signIn(undefined, { phone: 'android' });
  await tap(page, '我的');
  await page.evaluate(() =>
    window.phone!.receiveMessage({ msgType: '6', msgGroup: '2', msg: '书房空调出现故障' }),
  );
  await tap(page, '确定', '修改资料', '昵称 知夏');
  // Whoever opens a page is told when its question is lost.
  await untilQuiet();
  await page.route('**/api/**', (route) => route.abort());
  await page.getByRole('textbox').fill('小夏');
  await tap(page, '完成');
  await expect(dialog(page)).toContainText('网络');
  await tap(page, '确定', '完成');
  // The second attempt without a network has to come to an end before the network returns;
  // otherwise the third tap could meet a page that is still busy.
  await expect(page.locator('[aria-busy=true], app-dialog, ion-loading')).toHaveCount(0);
  await page.unroute('**/api/**');
  await tap(page, '完成');
  await expect(button(page, '昵称 小夏')).toBeVisible();
  // Blocked requests never reach the cloud, so three taps leave one entry, from the last of them.
  expect(cloud.bodies('PUT', USER)).toEqual([{ userName: '小夏' }]);
  await tap(page, '返回');
  await untilQuiet();

  await page.route('**/api/**', (route) => route.abort());
  const card = '设备故障 刚刚 书房空调出现故障';
  // Opening the card is enough to move it to the read messages, and this must work with every call
  // to the service blocked.
  await tap(page, '消息中心 1', card, '返回');
  await expect(page.locator('app-message-card')).toHaveCount(0);
  await page.getByRole('tab', { name: '已读消息' }).click();
  await expect(page.locator('page-my .count')).toHaveCount(0);
  await tap(page, card, '删除', '确认');
  // The deleted message was the only one, so nothing is left to clear.
  await expect(button(page, '清空消息')).toBeDisabled();
});

test('a long list of messages grows as it is scrolled, and is cleared', async ({ app, page }) => {
  // The number is that of the account that signs in, so the messages count as its own.
  const message = Array.from({ length: 30 }, (_, n) => ({
    phoneNo: '13800138000',
    title: `第${n}条`,
    date: n,
    status: 0,
  }));
  await app.signIn(undefined, { stored: { message } });
  await tap(page, '我的', '消息中心 30');
  // The wheel acts where the pointer is, so the pointer has to be over the list first.
  await page.mouse.move(200, 400);
  // One turn of the wheel may reach only the end of what is drawn so far. Scrolling and checking
  // are therefore repeated together, and the short timeout keeps each try brief.
  await expect(async () => {
    await page.mouse.wheel(0, 3000);
    await expect(page.getByText('第29条')).toBeInViewport({ timeout: 500 });
  }).toPass();
  await tap(page, '清空消息', '确认');
  await expect(page.locator('app-message-card')).toHaveCount(0);
  expect(await app.stored('message')).toBeNull();
});

test('the pages that no control opens work when they are opened', async ({ app, cloud, page }) => {
  // Starts with an empty stored user, so that the number found in it at the end can come only from
  // the change.
  await app.signIn(undefined, { phone: 'ios', stored: { userData: { user: {} } } });
  await tap(page, '我的');
  await app.open('ClausePage');
  await expect(page.locator('#showText')).toContainText('使用条款');
  // This page gets its data from whoever opens it, so the record is handed over here.
  await app.open('UpdataTelPage', { record: { password: 'abc123', newTelno: '13500135000', userId: 501 } });
  cloud.answer('POST /api/appuser/updateTel', { code: '200' });
  // Registering is possible only once a code has been typed.
  await expect(button(page, '注册')).toBeDisabled();
  await page.getByRole('textbox').fill('012345');
  await tap(page, '获取验证码', '注册');
  await expect(page.locator('page-setting')).toBeVisible();
  expect(cloud.bodies('POST', '/register/getRegCode')).toEqual([{ userId: '13500135000' }]);
  // The record's user id is not sent along; the stored user ends up with the new number as its id.
  expect(cloud.bodies('POST', '/api/appuser/updateTel')).toEqual([
    { password: 'abc123', verifyCode: '012345', newTelno: '13500135000' },
  ]);
  expect(await app.stored('userData')).toEqual({ user: { userId: '13500135000' } });
  await app.open('SettingHomePage');
  await tap(page, '语言');
  await expect(page.getByRole('switch', { name: '离家未关机提醒' })).toBeVisible();
});
