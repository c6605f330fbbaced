/*
 * Drives the page of a single unit in a browser against a simulated cloud, and compares what the
 * page shows with the commands it posts. In most tests `given` first rewrites a unit in the
 * cloud's state, then `open` signs in and taps its card, so the unit has to be prepared before the
 * app reads it. The page's clock is moved by hand while the cloud keeps its own time, which lets a
 * test look at the seconds between a command and the unit's reaction. What was sent is read back
 * through `commands` and `changes`.
 */
import { AxeBuilder } from '@axe-core/playwright';
import type { Page, Route } from '@playwright/test';
import type { Cloud } from '../cloud/server.ts';
import { unitReports } from '../cloud/state.ts';
import type { ControlRequest } from '../src/core/records/command.ts';
import type { IuFunctionRecord, IuStatusRecord } from '../src/core/records/unit.ts';
import { type App, expect, test } from './app.ts';
import { button, deviceCard, follow } from './screen.ts';

const COMMAND = '/api/appcontrol/cmds/multiIuOuCtrl';
const RESULT = '/api/appcontrol/cmds/ctrlResult';
const STATUS = '/api/appstatus/homes/1001/status';
/**
 * Sixteen digits, the length of afCtrl in a command; a test that has switched on no function
 * expects exactly this.
 */
const NONE = '0'.repeat(16);

const mode = (page: Page, name: string) =>
  page.getByRole('listbox', { name: '模式' }).getByRole('option', { name });
/** Pulls the wheel until the chosen mode has given way to another, so many places to its right. */
async function swipeModes(page: Page, places: number): Promise<void> {
  // The box is null for an element that is not visible, so the wheel has to be on the page before
  // it is pulled.
  const { x, y, width, height } = (await page.getByRole('listbox', { name: '模式' }).boundingBox())!;
  // The pull starts far to the right to leave room for the way left. A place counts as a quarter
  // of the width: three places end at 0.9 - 0.75 = 0.15 of it, still inside the wheel.
  await page.mouse.move(x + 0.9 * width, y + height / 2);
  await page.mouse.down();
  // The steps make a drag of many small moves, where a single jump would give the page nothing to
  // follow.
  await page.mouse.move(x + (0.9 - places / 4) * width, y + height / 2, { steps: 12 });
  await page.mouse.up();
}
const temperature = (page: Page) => page.getByRole('slider', { name: '设定温度' });

/** Makes a unit of the sample home another one, without a motion sensor, and returns it. */
function given(
  cloud: Cloud,
  name: string,
  status: Partial<IuStatusRecord> = {},
  abilities: Partial<IuFunctionRecord> = {},
): IuFunctionRecord {
  // With no gateway offline, the unit can be opened and commanded whatever the sample home says.
  cloud.state.offlineGateways = [];
  const gateways = cloud.state.homes.flatMap(({ deviceList }) => deviceList ?? []);
  // The first unit of that name in any home is taken. A name that no unit has gives undefined, and
  // the assignment below throws.
  const unit = gateways.flatMap(({ iuList }) => iuList ?? []).find(({ iuName }) => iuName === name)!;
  Object.assign(unit, abilities);
  // Object.assign copies undefined values too, so these two overwrite what the sample holds. They
  // come before `status`, which lets a test set them again.
  const noMotionSensor = { iu37Bit1Rg: undefined, iu37Bit78: undefined };
  // Abilities belong to the unit's record in the home, its state to a separate table whose keys
  // are the ids in capitals.
  Object.assign(cloud.state.units[unit.iuId.toUpperCase()], noMotionSensor, status);
  return unit;
}

async function open(app: App, page: Page, name: string): Promise<void> {
  // The clock is installed before signing in, so that the timers which the app starts on its way
  // are already under control.
  await page.clock.install();
  await app.signIn();
  await button(page, name).click();
  // The page has come in once the dashboard is out of sight.
  await expect(button(page, name)).toBeHidden();
}

const commands = (cloud: Cloud) => cloud.sent('POST', COMMAND).map(({ body }) => body as ControlRequest);
/**
 * The outer list has an entry per command, the inner one an entry per unit in the first item of
 * its ctrlList. [[{ temp: 25 }]] is thus one command to one unit.
 */
const changes = (cloud: Cloud) =>
  commands(cloud).map(({ ctrlList: [item] }) => item.iuCtrlInfo.map(({ ctrlJson }) => ctrlJson));

test('one degree warmer: set, confirmed, sent once, and read again half a minute later', async ({
  app,
  cloud,
  page,
}) => {
  // iu34Status4 is 0 because a 1 brings up the filter reminder, and iu36 is set so that the afCtrl
  // expected below is known.
  const unit = given(cloud, '床头空调', { iu31Temp: 24, iu34Status4: 0, iu36: NONE });
  await open(app, page, '床头空调');
  await button(page, '升高').click();
  await expect(temperature(page)).toHaveAttribute('aria-valuetext', '25 ℃');
  // The second click of the pair must not send the command again; the lists below have room for
  // one.
  await button(page, '确定').dblclick();
  await expect(page.getByText('命令已发送，状态稍后更新')).toBeVisible();

  expect(commands(cloud)).toMatchObject([
    {
      homeId: 1001,
      ctrlType: 'VX420',
      regionCode: '330106',
      positionLng: 120.0931,
      positionLat: 30.1802,
      position1: '浙江省 杭州市 西湖区',
      position2: '云栖路 18 号',
      positionCity: '杭州市',
      ctrlList: [{ tiroCode: unit.tiroCode, plcCtrlInfo: [] }],
    },
  ]);
  // afCtrl goes along although nothing but the temperature was touched.
  expect(changes(cloud)).toEqual([[{ temp: 25, afCtrl: NONE }]]);

  await page.clock.fastForward(2_000);
  await expect(page.getByText('命令已发送，状态稍后更新')).toBeHidden();
  // Nothing has been set since the command, so this press must send nothing; the count at the end
  // of the test would show it.
  await button(page, '确定').click();
  await page.clock.fastForward(26_000);
  const asked = () => cloud.bodies('POST', STATUS);
  // 28 seconds have been skipped by now. Counting here leaves in the slice just the queries of the
  // next 2.5 seconds, in which the half minute runs out.
  const before = asked().length;
  await page.clock.fastForward(2_500);
  await expect
    .poll(() => asked().slice(before))
    .toEqual([
      {
        iuIdList: [{ tiroCode: unit.tiroCode, iuIds: [{ iuId: unit.iuId.toUpperCase(), timestamp: 0 }] }],
        plcList: [],
        boxList: [],
      },
    ]);
  expect(commands(cloud)).toHaveLength(1);
});

test('a command that is not taken is undone on the page, and the page says why', async ({
  app,
  cloud,
  page,
}) => {
  given(cloud, '床头空调', { iu31Temp: 24, iu34Status4: 0 });
  // A refusal with a code brings the service's own message, and the temperature falls back from 25
  // to 24.
  cloud.answer(`POST ${COMMAND}`, { code: '211', message: '室外机正在升级' });
  await open(app, page, '床头空调');
  await button(page, '升高').click();
  await button(page, '确定').click();
  await expect(page.getByText('室外机正在升级')).toBeVisible();
  await expect(temperature(page)).toHaveAttribute('aria-valuetext', '24 ℃');

  await page.clock.fastForward(2_000);
  // This time no answer comes at all, so the page has no message to pass on and names the network
  // in a dialog instead.
  cloud.answer(`POST ${COMMAND}`, { drop: true });
  await button(page, '升高').click();
  await button(page, '确定').click();
  const failure = page.getByRole('alertdialog', { name: '命令执行失败' });
  await expect(failure).toContainText('请检查网络状态');
  await expect(temperature(page)).toHaveAttribute('aria-valuetext', '24 ℃');
});

test('after a while in the pocket the page shows the unit as it is now, once the phone has its network', async ({
  app,
  cloud,
  page,
}) => {
  const unit = given(cloud, '沙发区空调', { iu31Temp: 25 });
  // The phone option puts `window.phone` into the page, through which the test sends the app to
  // the background and back.
  await app.signIn(undefined, { phone: 'android' });
  await button(page, '沙发区空调').click();
  await expect(temperature(page)).toHaveAttribute('aria-valuetext', '25 ℃');
  await expect(button(page, '沙发区空调')).toBeHidden();
  await page.evaluate(() => window.phone!.pause());
  unitReports(cloud.state, unit.iuId, { iu31Temp: 18 });
  // The status query after waking up is lost. The 18 degrees can arrive only if the page asks
  // again, and it has to do so without a dialog about the failure.
  cloud.answer('POST /api/appstatus/*', { drop: true });
  await page.evaluate(() => window.phone!.resume());
  await expect(temperature(page)).toHaveAttribute('aria-valuetext', '18 ℃');
  await expect(page.locator('app-dialog')).toHaveCount(0);
});

test('a card that is tapped before the dashboard has caught up opens the unit as it is now', async ({
  app,
  cloud,
  page,
}) => {
  const unit = given(cloud, '沙发区空调', { iu31Temp: 25 });
  await open(app, page, '小书桌空调');
  // While another unit's page is open, the dashboard still remembers 25 degrees for the sofa unit.
  await page.clock.fastForward(10_000);
  unitReports(cloud.state, unit.iuId, { iu31Temp: 18, iu34Status4: 1 });
  // With two status answers lost, the card is tapped before the dashboard has heard of the change.
  cloud.answer('POST /api/appstatus/*', { drop: true, times: 2 });
  await button(page, '返回').click();
  await button(page, '沙发区空调').click();
  // The reminder belongs to the iu34Status4 just reported, so it too shows that the newer state
  // has come in.
  await page.getByRole('alertdialog', { name: '滤网清洗提醒' }).getByRole('button', { name: '关闭' }).click();
  await expect(temperature(page)).toHaveAttribute('aria-valuetext', '18 ℃');
});

test('from cool to heat, temperature, louvre and functions follow', async ({ app, cloud, page }) => {
  const status = { iu28Onoff: 1, iu31Temp: 30, iu33Ad1: '0', iu36: '0000000000001001' };
  const heatLess = '000000000000000000000000000200000000000000';
  // The 30 degrees set for cooling are more than a unit with these abilities takes in heat, so the
  // change of mode has to lower them to 28.
  given(cloud, '小书桌空调', status, { heatMax: 30, modbus5766: heatLess });
  await open(app, page, '小书桌空调');
  await swipeModes(page, 3);
  await expect(mode(page, '制热')).toHaveAttribute('aria-selected', 'true');
  await expect(temperature(page)).toHaveAttribute('aria-valuetext', '28 ℃');
  await button(page, '确定').click();
  await expect
    .poll(() => changes(cloud))
    .toEqual([[{ temp: 28, mode: 4, afCtrl: '0001000000000000', adCtrl1: '0' }]]);
});

test('a unit that only cools slides back from heat', async ({ app, cloud, page }) => {
  given(cloud, '阁楼空调');
  await open(app, page, '阁楼空调');
  await swipeModes(page, 3);
  await expect(page.getByText('当前空调模式为“单冷模式”')).toBeVisible();
  await expect(mode(page, '制冷')).toHaveAttribute('aria-selected', 'true');
  // The selection alone could be right with the wheel still between two places; a ratio of 1
  // demands that the option has come back into full view.
  await expect(mode(page, '制冷')).toBeInViewport({ ratio: 1 });
  await button(page, '确定').click();
  // The command holds no mode, since the attempt at heat has been taken back.
  await expect.poll(() => changes(cloud)).toEqual([[{ afCtrl: NONE }]]);
});

test('a clean filter is told to the unit, and its answer waited for', async ({ app, cloud, page }) => {
  given(cloud, '床头空调', { iu34Status4: 1 });
  // Three times the question for the result is answered with 205, so the page has to go on asking
  // before it may report success.
  cloud.answer(`POST ${RESULT}`, { code: '205', times: 3 });
  await open(app, page, '床头空调');
  const reminder = page.getByRole('alertdialog', { name: '滤网清洗提醒' });
  // Half a second of delay keeps the progress text up long enough to be seen.
  cloud.answer(`POST ${COMMAND}`, { delay: 500 });
  await reminder.getByRole('button', { name: '清洗完毕' }).click();
  await expect(page.getByText('正在执行命令，请稍等')).toBeVisible();
  await expect(page.getByText('正在执行命令，请稍等')).toBeHidden();
  await expect.poll(() => commands(cloud)).toMatchObject([{ ctrlType: 'VX470' }]);
  expect(changes(cloud)).toEqual([[{ resetClean: '1' }]]);

  // `runFor` fires repeated timers as often as they fall due, whereas `fastForward` fires a due
  // timer at most once and would skip questions.
  await page.clock.runFor(7_000);
  await expect(page.getByText('等待响应结果')).toBeVisible();
  await expect
    .poll(() => cloud.sent('POST', RESULT)[0]?.body)
    .toEqual({
      noNetTip: true,
      tokenList: [{ tiroCode: expect.any(String), vxiotToken: expect.any(String) }],
    });
  await page.clock.runFor(6_000);
  await expect(page.getByText('命令已发送，状态稍后更新')).toBeVisible();

  await button(page, '设置').click();
  await expect(page.getByRole('textbox', { name: '设备名称' })).toBeVisible();
  // More than one back button may match; the last in the document belongs to the page opened on
  // top.
  await button(page, '返回').last().click();
  await expect(reminder).toBeVisible();
});

test('the dial follows a finger and the keys of a slider', async ({ app, cloud, page }) => {
  given(cloud, '沙发区空调', { iu31Temp: 24 });
  await open(app, page, '沙发区空调');
  const dial = temperature(page);
  const { x, y, width, height } = (await dial.boundingBox())!;
  // At 0.4 of the width from the centre the pointer lies on the ring, not on the figures within
  // it.
  const [centre, radius] = [{ x: x + width / 2, y: y + height / 2 }, 0.4 * width];
  await page.mouse.move(centre.x, centre.y - radius);
  await page.mouse.down();
  await page.mouse.move(centre.x + radius, centre.y, { steps: 5 });
  await expect(dial).toHaveAttribute('aria-valuetext', '29.5 ℃');
  // Across the gap at the bottom lies the other end.
  await page.mouse.move(centre.x + 0.3 * radius, centre.y + radius, { steps: 5 });
  // The finger has now passed to the low end of the scale, yet the dial has to stay at 32 and not
  // jump to the lowest temperature.
  await page.mouse.move(centre.x - 0.9 * radius, centre.y + radius, { steps: 5 });
  await expect(dial).toHaveAttribute('aria-valuetext', '32 ℃');
  await page.mouse.up();

  await dial.focus();
  // An arrow moves by half a degree, 32 to 31.5, and a page key by two degrees, 31.5 to 29.5.
  await dial.press('ArrowLeft');
  // Nobody presses two keys within one frame.
  await expect(dial).toHaveAttribute('aria-valuetext', '31.5 ℃');
  await dial.press('PageDown');
  await expect(dial).toHaveAttribute('aria-valuetext', '29.5 ℃');
  await button(page, '确定').click();
  await expect.poll(() => changes(cloud)).toMatchObject([[{ temp: 29.5 }]]);
});

test('the ring shows the same temperature in a mode with another range', async ({ app, cloud, page }) => {
  given(cloud, '餐桌空调', { iu31Temp: 24, iu36: NONE }, { coldMin: 19 });
  await open(app, page, '餐桌空调');
  const lit = temperature(page).locator('.lit');
  // Four marks light up per degree above the lower end of the range: 4 × 8 = 32 from 16 degrees,
  // and 4 × 5 = 20 when the other mode starts at 19.
  await expect(lit).toHaveCount(4 * (24 - 16));
  await mode(page, '送风').click();
  await expect(lit).toHaveCount(4 * (24 - 19));
  await expect(temperature(page).locator('.held')).toHaveCount(1);
});

test('extra functions exclude each other, and lock what they decide themselves', async ({
  app,
  cloud,
  page,
}) => {
  given(cloud, '沙发区空调', { iu36: NONE });
  await open(app, page, '沙发区空调');
  await button(page, '更多功能').click();
  await button(page, '静音').click();
  await button(page, '节能').click();
  await expect(button(page, '静音')).toHaveAttribute('aria-pressed', 'false');
  await button(page, '升高').click();
  await expect(page.getByText('节能设定中，温度不可更改')).toBeVisible();
  await button(page, '确定').click();
  // No temperature is sent, because the energy saving function refused the change, and quiet
  // running has lost its digit to it.
  await expect.poll(() => changes(cloud)).toEqual([[{ afCtrl: '1000000000000000' }]]);
});

test('a double tap on a tile opens one dialog, and starts one cleaning', async ({ app, cloud, page }) => {
  given(cloud, '沙发区空调', { iu36: NONE });
  await open(app, page, '沙发区空调');
  // Both clicks happen in one evaluation, so the page cannot draw a dialog or disable the tile
  // between them.
  const tapTwice = (name: string) =>
    button(page, name).evaluate((tile: HTMLElement) => [tile.click(), tile.click()]);
  await tapTwice('人感');
  await button(page, '取消设置').click();
  // One cancellation has to clear the page; a second dialog from the double tap would still stand
  // here.
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await button(page, '开关').click();
  await expect(button(page, '自清洁')).toBeEnabled();
  await tapTwice('自清洁');
  await button(page, '终止').click();
  await expect
    .poll(() => changes(cloud))
    .toEqual([[{ onoff: 1, afCtrl: '0000000100000000' }], [{ onoff: 0, afCtrl: NONE }]]);
});

test('a page that is opened again shows what was set, though the unit takes its time', async ({
  app,
  cloud,
  page,
}) => {
  const unit = given(cloud, '沙发区空调', { iu28Onoff: 1, iu31Temp: 26, iu36: NONE });
  // The unit adopts a command 20 seconds late by the cloud's own time, which the page's clock does
  // not move.
  cloud.state.reactionTime = 20_000;
  await open(app, page, '沙发区空调');
  // Eight presses of half a degree lead from 26 to 22.
  for (let degrees = 0; degrees < 8; degrees++) await button(page, '降低').click();
  await button(page, '更多功能').click();
  await button(page, '静音').click();
  await button(page, '确定').click();
  await expect(page.getByText('命令已发送，状态稍后更新')).toBeVisible();
  await page.clock.fastForward(2_000);
  await follow(page, '返回');
  await expect(deviceCard(page, '沙发区空调')).toContainText('22℃');
  await button(page, '沙发区空调').click();
  await expect(temperature(page)).toHaveAttribute('aria-valuetext', '22 ℃');
  await expect(button(page, '静音')).toHaveAttribute('aria-pressed', 'true');
  // The cloud still has 26, so the 22 on the card and on the page come from what the app remembers
  // of the command.
  expect(cloud.state.units[unit.iuId.toUpperCase()].iu31Temp).toBe(26);

  // For the unit no time has passed. Half a minute later the page says what it really does.
  await page.clock.runFor(31_000);
  await expect(temperature(page)).toHaveAttribute('aria-valuetext', '26 ℃');
});

test('a unit that is switched off in its room is off on its own page', async ({ app, cloud, page }) => {
  given(cloud, '沙发区空调', { iu28Onoff: 1, iu36: NONE });
  await open(app, page, '沙发区空调');
  await follow(page, '设置', /^客厅/);
  await button(page, '沙发区空调的开关').click();
  await expect(page.getByText('控制成功')).toBeVisible();
  await follow(page, '返回', '返回');
  await expect(button(page, '开关')).toHaveAttribute('aria-pressed', 'false');
  await button(page, '开关').click();
  await button(page, '确定').click();
  // The switch in the room sends the power alone, while the unit's page adds afCtrl to it.
  await expect.poll(() => changes(cloud)).toEqual([[{ onoff: 0 }], [{ onoff: 1, afCtrl: NONE }]]);
});

test('a faulty unit offers the hotline with its extension, and a repair', async ({ app, cloud, page }) => {
  given(cloud, '沙发区空调', { iu34Status01: 3, iu35Alarm: '03' });
  await open(app, page, '沙发区空调');
  // The comma before the last digit makes the phone pause while dialling, so the extension goes
  // out after the call is taken.
  await expect(page.getByRole('link', { name: '拨打400电话' })).toHaveAttribute('href', /^tel:[\d-]+,\d$/);
  await follow(page, '报修服务');
  await expect(button(page, '确认报修')).toBeVisible();
});

test('a ventilation unit is told its mode and power, and nothing else', async ({ app, cloud, page }) => {
  given(cloud, '全热新风机', { iu28Onoff: 1, iu29Mode: 2 });
  await open(app, page, '全热新风机');
  await mode(page, '普通换气').click();
  await button(page, '开关').click();
  await button(page, '确定').click();
  // Neither a temperature nor afCtrl may appear here, unlike in the commands to air conditioners
  // above.
  await expect.poll(() => changes(cloud)).toEqual([[{ onoff: 0, mode: 1 }]]);
});

test('a page that opens while its card is being switched catches up with the unit', async ({
  app,
  cloud,
  page,
}) => {
  given(cloud, '沙发区空调', { iu28Onoff: 0 });
  cloud.state.reactionTime = 0;
  await page.clock.install();
  await app.signIn();
  let deliver!: () => void;
  // The command is held in the browser until `deliver` is called, so the unit's page opens while
  // the switch is still under way and first shows the old state.
  const delivered = new Promise<void>((resolve) => (deliver = resolve));
  await page.route(`**${COMMAND}`, (route) => delivered.then(() => route.continue()));
  await page.locator('.shown app-device-card', { hasText: '沙发区空调' }).locator('.on-off').click();
  await button(page, '沙发区空调').click();
  const power = page.locator('page-control .round.large');
  await expect(power).toHaveAttribute('aria-pressed', 'false');
  deliver();
  await expect(page.getByText('控制成功')).toBeVisible();
  // Half a minute on, the state is read again, and the page has to drop the one it opened with.
  await page.clock.fastForward(30_000);
  await expect(power).toHaveAttribute('aria-pressed', 'true');

  const { violations } = await new AxeBuilder({ page }).withRules('aria-required-children').analyze();
  expect(violations).toEqual([]);
});

test('what became of a command is not told once the user has logged out', async ({ app, cloud, page }) => {
  given(cloud, '沙发区空调');
  await open(app, page, '沙发区空调');
  // The promise yields the intercepted request itself, which stays unanswered until the test
  // fulfils it after the logout.
  const held = new Promise<Route>((resolve) => void page.route(`**${COMMAND}`, resolve));
  await page.locator('page-control .round.large').click();
  await page.locator('app-unit-footer .button').click();
  await button(page, '返回').click();
  for (const name of ['我的', '退出登录', '确认']) await button(page, name).click();
  await expect(button(page, '登录')).toBeVisible();
  // The wait is set up before the answer is given, as a response that has already passed would not
  // be noticed.
  const answered = page.waitForResponse(`**${COMMAND}`);
  await (await held).fulfill({ json: { code: '200' } });
  await answered;
  // A dialog gets half a second of the page's time to appear; without it the count of 0 would
  // prove little.
  await page.clock.runFor(500);
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('a unit that is being upgraded says so until its state is known', async ({ app, cloud, page }) => {
  given(cloud, '床头空调', { iu34Status4: 0 });
  const gateway = cloud.state.homes[0].deviceList![0];
  gateway.otaFlg = '1';
  await open(app, page, '床头空调');
  await expect(page.locator('page-control')).toContainText('系统升级中');
  // The upgrade ends on the gateway, not on the unit; within ten seconds the page has to learn of
  // it and show the dial.
  gateway.otaFlg = '0';
  await page.clock.fastForward(10_000);
  await expect(temperature(page)).toBeVisible();
});

test('a unit that heats fits a small phone with a home indicator', async ({ app, cloud, page }) => {
  given(cloud, '沙发区空调', { iu28Onoff: 1, iu29Mode: 4 });
  cloud.state.accounts[0].user.language = 'en_US';
  await page.setViewportSize({ width: 320, height: 640 });
  await app.signIn(undefined, { stored: { translate: 'en_US' } });
  // The variable stands for the strip of the home indicator. It is added after signing in, since
  // loading a page would discard it.
  await page.addStyleTag({ content: 'html { --ion-safe-area-bottom: 34px !important }' });
  await button(page, '沙发区空调').click();

  await expect(page.getByRole('heading', { name: 'Extra functions' })).toBeAttached();
  // `sideways` is what sticks out of the page to the right, `unused` the height that the first
  // section leaves empty. Both have to be 0.
  const { sideways, unused } = await page.locator('page-control main').evaluate((main) => ({
    sideways: main.scrollWidth - main.clientWidth,
    unused: main.clientHeight - main.querySelector('.first')!.clientHeight,
  }));
  // Soft expectations let the test go on, so one run reports both measures.
  expect.soft(sideways).toBe(0);
  expect.soft(unused).toBe(0);
});
