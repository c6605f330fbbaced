/*
 * Plays a user's handling of the accessories in one sample home (lamp, socket, panel and curtain)
 * and holds what the pages show against what the cloud was asked. Helpers alter the cloud's
 * records first, because the pages read them once a device or its card is opened. Prepared answers
 * that refuse, delay or lose a request have to be set before the tap that sends it. The recorded
 * requests then show that nothing was sent twice or left out, while the page's clock is moved
 * forward instead of waiting.
 */
import type { Page } from '@playwright/test';
import type { Cloud } from '../cloud/server.ts';
import { accessoryReports } from '../cloud/state.ts';
import type { PlcRecord } from '../src/core/records/home.ts';
import { expect, test } from './app.ts';
import { button, deviceCard, follow, pressBack, tap, waitFor } from './screen.ts';
import { HOME, openCard, openDevice } from './show-flat.ts';

const COMMAND = '/api/appcontrol/cmds/multiIuOuCtrl';
const STATUS = `/api/appstatus/homes/${HOME}/status`;
const SCENES = `/api/apptimer/homes/${HOME}/smarts`;

/**
 * Switch, texts and timer of one way are looked up inside its group, so those of the other way
 * cannot match.
 */
const way = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
const home = (cloud: Cloud) => cloud.state.homes.find(({ homeId }) => homeId === HOME)!;

/** Changes an accessory of the sample home, and returns it with its address. */
function given(cloud: Cloud, name: string, change: Partial<PlcRecord> = {}) {
  // Searches the first device only. A name that is not there makes the next line throw, so a
  // misspelt name ends the test at once.
  const accessory = home(cloud).deviceList![0].plcList!.find(({ plcName }) => plcName === name)!;
  // Changes the cloud's own record in place. The returned accessory is that same object, so a test
  // can go on changing it later and the service will see it.
  Object.assign(accessory, change);
  return { accessory, path: `/api/appdevice/homes/${HOME}/plcs/${accessory.plcCode}` };
}

/** The second way is off, and its timer will switch it on. */
function timedLamp(cloud: Cloud) {
  // One hour ahead in milliseconds. By the time the page is read some seconds have passed, so it
  // shows 00:59 and not 01:00. The value is returned because the path that deletes the timer ends
  // with it.
  const due = Date.now() + 3_600_000;
  const timer = { timerSimpleFlg2: '1', timerSimpleTime2: due, ctrlJson2: { onoffLamp2: 1 } };
  return { due, ...given(cloud, '客厅灯', timer) };
}

/** The dashboard asks for all devices, an accessory's page for its own alone. */
const ownReads = (cloud: Cloud) =>
  cloud.sent('POST', STATUS).filter(({ body }) => body.plcList?.length === 1);

test('a lamp is switched on by hand: its timer goes, and its state is read half a minute later', async ({
  app,
  cloud,
  page,
}) => {
  const { accessory, path, due } = timedLamp(cloud);
  const { plcCode, tiroCode } = accessory;
  const scripts: Promise<string>[] = [];
  // Listens before the page is opened, or the first scripts would be missed. The handler cannot
  // wait for the texts, so it keeps their promises, which are awaited at the end of the test.
  page.on('response', (response) => response.url().endsWith('.js') && scripts.push(response.text()));
  await openDevice(app, '客厅灯');
  await expect(way(page, '落地灯').getByRole('timer')).toHaveText(/00:59:\d\d\s*后打开/);
  await expect(page.getByRole('img', { name: '吊灯亮，落地灯灭' })).toBeVisible();
  expect(cloud.sent('GET', path)).toHaveLength(1);
  // A single read for this accessory alone, with no units or boxes in it; the count goes up to two
  // only after the clock has moved on.
  expect(ownReads(cloud).map(({ body }) => body)).toEqual([
    { iuIdList: [], boxList: [], plcList: [{ plcCode, tiroCode, timestamp: 0 }] },
  ]);

  await button(way(page, '落地灯'), '开关').click();
  await expect(page.getByRole('img', { name: '吊灯亮，落地灯亮' })).toBeAttached();
  await expect(page.getByText('命令已发送，状态稍后更新')).toBeVisible();
  // The other way is locked too until the state has been read again; near the end it is enabled
  // once more.
  await expect(button(way(page, '吊灯'), '开关')).toHaveAttribute('aria-disabled', 'true');
  expect(cloud.bodies('POST', COMMAND)).toMatchObject([
    {
      ctrlType: 'VX420',
      ctrlList: [{ tiroCode, deviceType: '1', versionModbusProtocol: 11, iuCtrlInfo: [] }],
    },
  ]);
  // Compared with toEqual, so an additional field would fail. The command carries the state of
  // both ways although only the second was touched.
  expect(cloud.sent('POST', COMMAND)[0].body.ctrlList[0].plcCtrlInfo).toEqual([
    { plcCode, plcType: 3, ctrlJson: { onoffLamp1: 1, onoffLamp2: 1 } },
  ]);
  await expect(way(page, '落地灯').getByText('请设置定时')).toBeVisible();
  // The timer is named by its due time in the path and by its way in the query.
  expect(cloud.sent('DELETE', `${path}/simpleTimer/${due}`)).toMatchObject([{ query: { timerNo: '2' } }]);

  // Waits until the command has taken effect in the cloud. Then the first way reports off, which
  // the page cannot know by itself, so the next picture can come only from a fresh read.
  await expect.poll(() => cloud.state.accessories[plcCode].onoffLamp2).toBe(1);
  accessoryReports(cloud.state, plcCode, { onoffLamp1: 0 });
  await page.clock.fastForward(30_000);
  await expect(page.getByRole('img', { name: '吊灯灭，落地灯亮' })).toBeVisible();
  await expect(button(way(page, '吊灯'), '开关')).toBeEnabled();
  expect(ownReads(cloud)).toHaveLength(2);
  // The text is a marker inside the chart library. A lamp has no chart, so no script loaded for
  // its page may contain it.
  expect((await Promise.all(scripts)).filter((script) => script.includes('_echarts_instance_'))).toEqual([]);
});

test('a socket shows what it has used, and switches itself off after the chosen hours', async ({
  app,
  cloud,
  page,
}) => {
  const { accessory, path } = given(cloud, '饮水机插座');
  // In London it is still the day before.
  await openDevice(app, '饮水机插座', new Date('2024-03-10T07:00+08:00'));
  await expect(page.getByRole('img', { name: '每小时耗能' })).toContainText('20');
  // 07:00 at +08:00 is 23:00 UTC on 9 March, so a date taken in UTC would ask for 20240309.
  expect(cloud.sent('GET', '*/elecCurve/day/20240310')).toHaveLength(1);
  await page.getByRole('tab', { name: '当月耗能' }).click();
  await expect(page.getByRole('img', { name: '每日耗能' })).toContainText('29');
  expect(cloud.sent('GET', '*/elecCurve/yearMonth/202403')).toHaveLength(1);

  await button(page, '添加定时').click();
  await expect(page.getByRole('dialog')).toBeVisible();
  await expect(page.locator('app-simple-timer')).toHaveText(/添加简易定时\s*0\.5\s*小时后\s*插座自动关闭/);
  // Each click adds half an hour to the initial 0.5: 0.5 + 4 × 0.5 = 2.5 hours, which are the 150
  // minutes in the request and the 02:30:00 on the timer.
  await button(page, '增加半小时').click({ clickCount: 4 });
  await button(page, '执行定时').click();
  await expect(page.getByText('简易定时添加成功')).toBeVisible();
  await expect(page.getByRole('timer')).toHaveText(/02:(30:00|29:\d\d)\s*后关闭/);
  const [{ query, body }] = cloud.sent('POST', `${path}/simpleTimer`);
  expect([query, body]).toEqual([
    { timerNo: '1' },
    {
      ctrlJson: { onoffPlug: 0 },
      homeId: HOME,
      plcCode: accessory.plcCode,
      timerSimpleMinute: 150,
      timerNo: 1,
    },
  ]);

  await button(page, '删除定时').click();
  await expect(page.getByText('是否删除简易定时?')).toBeVisible();
  await button(page, '确定').click();
  await expect(page.getByText('删除成功', { exact: true })).toBeVisible();

  // Holds for the next request only: the first round of the loop is refused with this message, the
  // second succeeds.
  cloud.answer(`POST ${path}/simpleTimer`, { code: '209', message: '插座已离线' });
  for (const toast of ['简易定时添加失败:插座已离线', '简易定时添加成功']) {
    // The dialog of the round before has to be gone, or the button beneath it could not be
    // clicked.
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await button(page, '添加定时').click();
    await button(page, '执行定时').click();
    await expect(page.getByText(toast).last()).toBeVisible();
  }
  await expect(page.getByRole('timer')).toContainText(/00:(30|29)/);
  // Moving the page's clock does not touch the cloud's record, so its timer is made due
  // separately.
  accessory.timerSimpleTime1 = Date.now();
  await page.clock.fastForward('30:00');
  await expect(page.getByRole('img', { name: '10A插座，已断电' })).toBeVisible();
  // The month's tab was chosen earlier, so the chart has gone back to the day.
  await expect(page.getByRole('tab', { name: '当日耗能' })).toHaveAttribute('aria-selected', 'true');
});

test('page and card promise what the service will do, though answers are late or lost', async ({
  app,
  cloud,
  page,
}) => {
  const { path } = given(cloud, '饮水机插座');
  const card = deviceCard(page, '饮水机插座');
  // Insists on exactly one dialog, so a second alert for the same lost request would fail here.
  const closeAlert = async () => {
    await expect(page.locator('app-dialog')).toHaveCount(1);
    await pressBack(page);
    await expect(page.locator('app-dialog')).toHaveCount(0);
  };
  await openDevice(app, '饮水机插座');
  // The user leaves the page while the answer is still on its way, and the card must name the
  // timer all the same.
  cloud.answer(`POST ${path}/simpleTimer`, { delay: 4000 });
  await tap(page, '添加定时', '执行定时');
  await follow(page, '返回');
  await expect(card).toContainText('小时后关闭');

  // The page's own read is lost. It still has to show the timer, next to the alert about the lost
  // request.
  cloud.answer(`GET ${path}`, { drop: true });
  await openCard(app, '饮水机插座');
  await expect(page.getByRole('timer')).toContainText('后关闭');
  await closeAlert();
  await waitFor(page, page.getByRole('timer').getByText(/00:(30|29)/));

  // Only the answer is lost here. The page must still report that the timer is deleted, and the
  // alert comes on top of that.
  cloud.answer(`DELETE ${path}/simpleTimer/:due`, { dropAnswer: true });
  await tap(page, '删除定时', '确定');
  await expect(page.getByText('删除成功', { exact: true })).toBeVisible();
  await closeAlert();
  cloud.answer(`POST ${path}/simpleTimer`, { dropAnswer: true });
  await tap(page, '添加定时', '执行定时');
  await expect(page.getByRole('timer')).toContainText(/00:(30|29)/);
});

test('a socket that was switched from its card is on everywhere, though it takes its time', async ({
  app,
  cloud,
  page,
}) => {
  const { accessory } = given(cloud, '饮水机插座');
  // The socket starts switched off, so that the first click on its card means on.
  accessoryReports(cloud.state, accessory.plcCode, { onoffPlug: 0 });
  // The state in the cloud follows a command only after 20 seconds, so a page that merely repeated
  // the cloud would show the old state.
  cloud.state.reactionTime = 20_000;
  await page.clock.install();
  await app.signIn('13800138012', { phone: 'android' });
  const onCard = button(page, '饮水机插座的开关');
  await onCard.click();
  await expect(onCard).toHaveAttribute('aria-pressed', 'true');
  await openCard(app, '饮水机插座');
  // Matches the drawing whether the socket is on or off, so the same locator can be checked again
  // after the second switch.
  const drawing = page.getByRole('img', { name: /10A插座/ });
  await expect(drawing).toHaveAccessibleName('10A插座，已通电');

  await follow(page, '设置', /^客厅/);
  // The card's switch bears the same name, so the search is limited to the room's page.
  const inRoom = page.locator('page-room-detail').getByRole('button', { name: '饮水机插座的开关' });
  await expect(inRoom).toHaveAttribute('aria-pressed', 'true');
  await inRoom.click();
  await expect(inRoom).toHaveAttribute('aria-pressed', 'false');
  await expect(inRoom).not.toHaveAttribute('aria-busy');
  await follow(page, '返回', '返回');
  await expect(drawing).toHaveAccessibleName('10A插座，已断电');
  // Exactly two commands, on and then off: going from page to page sends none.
  expect(
    cloud.bodies('POST', COMMAND).map(({ ctrlList }) => ctrlList[0].plcCtrlInfo[0].ctrlJson.onoffPlug),
  ).toEqual([1, 0]);
});

test('a free key of the panel gets a recommended scene, which is created only once', async ({
  app,
  cloud,
  page,
}) => {
  const { accessory, path } = given(cloud, '门口面板');
  await openDevice(app, '门口面板');
  await expect(button(page, '按键3 周末朋友来聚会')).toBeVisible();
  await button(page, '按键2 选择场景').click();
  await expect(page.getByRole('heading', { name: '选择按键02关联场景' })).toBeVisible();
  await expect(page.getByRole('checkbox')).toHaveText(['午休', '早起', '安心离家']);

  await page.getByRole('checkbox', { name: '安心离家' }).click();
  // The scene is created but its binding to the key is lost. The choice has to stay ticked, and
  // saving again must use the scene that is already there.
  cloud.answer(`PUT ${path}/panelSmartId`, { drop: true });
  await button(page, '保存').click();
  await expect(page.getByText('请求错误')).toBeVisible();
  await button(page, '确定').click();
  await expect(page.getByRole('checkbox', { checked: true })).toHaveText('安心离家');

  // A double click has to count as one. Three clicks on save in all lead to one new scene and two
  // bindings, the lost one and the one that succeeded.
  await button(page, '保存').dblclick();
  await expect(page.getByText('设置成功', { exact: true })).toBeVisible();
  await expect(button(page, '按键2 安心离家')).toBeVisible();
  expect(cloud.bodies('POST', SCENES)).toEqual([
    { homeId: HOME, smartName: '安心离家', type: '1', iuList: [], plcList: [] },
  ]);
  // The service gives the scene its id, so it can be read only after saving.
  const panelSmartId = home(cloud).smartList!.find(({ type }) => type === '1')!.smartId;
  const binding = { homeId: HOME, keyNo: 2, plcCode: accessory.plcCode, panelSmartId };
  expect(cloud.bodies('PUT', `${path}/panelSmartId`)).toEqual([binding, binding]);
});

test('a command that is refused or lost leaves the way and its timer as they were', async ({
  app,
  cloud,
  page,
}) => {
  const { path } = timedLamp(cloud);
  await openDevice(app, '客厅灯');
  const lamp = way(page, '落地灯');
  await expect(lamp.getByRole('timer')).toContainText('00:59');

  cloud.answer(`POST ${COMMAND}`, { code: '220', message: '网关正忙' });
  await button(lamp, '开关').click();
  await expect(page.getByText('网关正忙')).toBeVisible();
  // The way was off before the click, so a refused command must not leave it shown as on.
  await expect(button(lamp, '开关')).toHaveAttribute('aria-pressed', 'false');

  await page.clock.fastForward(2000);
  cloud.answer(`POST ${COMMAND}`, { drop: true });
  await button(lamp, '开关').click();
  // A lost command raises two dialogs, one of them about the failed command. Each press of back
  // closes just one, hence 1 and then 0 are left.
  await expect(page.locator('app-dialog')).toHaveCount(2);
  await expect(page.getByText('命令执行失败')).toBeVisible();
  for (const left of [1, 0]) {
    await page.evaluate(() => window.phone!.pressBack());
    await expect(page.locator('app-dialog')).toHaveCount(left);
  }
  await expect(page.getByRole('img', { name: '吊灯亮，落地灯灭' })).toBeVisible();
  await expect(lamp.getByRole('timer')).toBeVisible();
  // Neither the refused nor the lost command may delete the timer.
  expect(cloud.sent('DELETE', '*')).toEqual([]);

  // The first name contains a space and is refused before anything is sent, so only the second
  // appears among the requests below.
  for (const [name, toast] of [
    ['沙发 灯', '不支持输入特殊符号'],
    ['沙发灯', '名称修改成功'],
  ]) {
    await button(page, '落地灯 命名').click();
    await page.getByPlaceholder('请输入名称').fill(name);
    await button(page, '确定').click();
    await expect(page.getByText(toast)).toBeVisible();
    await expect(page.locator('app-dialog')).toHaveCount(0);
  }
  await expect(way(page, '沙发灯')).toBeVisible();
  expect(cloud.bodies('PUT', path)).toEqual([{ plcName2: '沙发灯' }]);
});

test('an accessory takes the name that its settings have saved', async ({ app, cloud, page }) => {
  const { path } = given(cloud, '客厅窗帘');
  await openDevice(app, '客厅窗帘');
  await button(page, '设置').click();
  await page.getByRole('textbox').fill('阳台窗帘');
  await button(page, '保存').click();
  // The click returns before the request has arrived, so the list is polled. Only the name is
  // sent, not the whole record.
  await expect.poll(() => cloud.bodies('PUT', path)).toEqual([{ plcName: '阳台窗帘' }]);
  await expect(page.locator('page-control-plc h1')).toHaveText('阳台窗帘');
});
