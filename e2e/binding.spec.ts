/*
 * Walks through the binding of air conditioners, accessories, pillows and air monitors in a
 * browser, and checks both what the pages show and what reached the local cloud service. Most
 * journeys enter through openChooser, which signs in on a simulated phone and ends where a kind of
 * device is chosen. From there a test prepares lost, late or failing replies with cloud.answer
 * before the tap that needs them, then compares the recorded requests. The page's clock and the
 * cloud's time are moved on separately.
 */
import type { Page } from '@playwright/test';
import { toBuffer, toDataURL } from 'qrcode';
import { spareCodes } from '../cloud/sample/installations.ts';
import type { Cloud } from '../cloud/server.ts';
import { unitReports } from '../cloud/state.ts';
import { type App, expect, test } from './app.ts';
import { button, follow, swipeBack, waitFor } from './screen.ts';

const HOME = '/api/appdevice/homes/1001';
const STATUS = '/api/appstatus/homes/1001/status';

// Each of them passes through many pages.
test.describe.configure({ timeout: 90_000 });

/**
 * Hidden copies of the same words are filtered out, since a Playwright action or check on one
 * element fails when the locator matches several.
 */
const text = (page: Page, words: string) => page.getByText(words, { exact: true }).filter({ visible: true });

/**
 * Changes the state before the sign-in, so the first data that the app loads already shows it. The
 * clock goes in before the page loads as well; timers started earlier would stay on real time.
 */
async function openChooser(
  app: App,
  cloud: Cloud,
  page: Page,
  phone: 'android' | 'ios' = 'android',
): Promise<void> {
  cloud.state.offlineGateways = [];
  cloud.state.notYetAnswers = 1;
  await page.clock.install();
  await app.signIn(undefined, { phone });
  await expect(button(page, '床头空调')).toBeVisible();
  await button(page, '添加').click();
  await button(page, '添加设备').click();
  await expect(button(page, '床头空调')).toBeHidden();
}

/** Says that the network is bad. */
const dismissAlert = (page: Page) =>
  page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click();

async function showCode(page: Page, code: string): Promise<void> {
  // Holding a code up before the window reads would make the outcome depend on how fast the camera
  // started.
  await expect(page.locator('app-scan-window.reading')).toBeVisible();
  await page.evaluate((shown) => window.phone!.showCode(shown), code);
}

test('a new installation: scanned, searched, its units named, and switched from the dashboard', async ({
  app,
  cloud,
  page,
}) => {
  const tiroCode = spareCodes.threeUnits;
  await openChooser(app, cloud, page);
  await follow(page, '空调');
  await follow(page, '下一步');
  // Without its first character the code is one short. The window must refuse it and go on
  // reading, as the full code is shown later without opening it again.
  await showCode(page, tiroCode.slice(1));
  await expect(text(page, '不是有效二维码/条形码')).toBeVisible();
  await page.clock.fastForward(2500);
  await expect(text(page, '不是有效二维码/条形码')).toBeHidden();
  // Of these three requests the first and the last are dropped before they do anything, whereas
  // the POST is carried out and only its answer is lost. The app must get past all three by
  // itself; the test merely dismisses the alert.
  cloud.answer(`GET ${HOME}/equips/${tiroCode}/times/*`, { drop: true });
  cloud.answer(`POST ${HOME}/equips`, { dropAnswer: true });
  cloud.answer(`GET ${HOME}/equips/${tiroCode}/searchIus/*`, { drop: true });
  await showCode(page, tiroCode);
  await waitFor(page, page.getByText('扫描到空调3台，请点击下一步完成添加'));
  await dismissAlert(page);
  expect(await page.evaluate(() => window.phone!.isCameraOn)).toBe(false);

  const position = { regionCode: '330106', positionCity: '杭州市', position1: '浙江省杭州市西湖区' };
  expect(cloud.bodies('POST', '/api/appcontrol/cmds/bindControl')).toMatchObject([
    { homeId: 1001, ctrlType: 'VX100', tiroCode, ...position },
  ]);
  // Exactly one body is expected: the POST whose answer was lost has been carried out, so the app
  // must not store the installation a second time.
  expect(cloud.bodies('POST', `${HOME}/equips`)).toEqual([
    { tiroCode, version: '2.3.1', versionModbus: '1.2', versionModbusProtocol: 10, type: '1' },
  ]);
  expect(cloud.bodies('POST', '/api/appcontrol/cmds/searchControl')).toMatchObject([
    { ctrlType: 'VX200', tiroCode, deviceType: '1', cleanFlg: '1', ...position },
  ]);

  await button(page, '下一步').click();
  await page.clock.fastForward(2000);
  await expect.poll(() => app.stored('iuStatusArray')).toHaveLength(3);
  unitReports(cloud.state, `${tiroCode}0001`, { iu28Onoff: 0 });
  await waitFor(page, page.locator('app-unit-naming .answering'));
  await expect(page.locator('app-unit-naming .answering input')).toHaveValue('空调2');

  await page.getByLabel('设置空调名称 1').fill('主卧');
  // Index 1 is the second row, so both rows now carry 主卧. The repeat has to be caught in the app:
  // no PUT may have been sent.
  await button(page, '快捷命名').nth(1).click();
  await page.getByRole('dialog').getByRole('button', { name: '主卧' }).click();
  await button(page, '完成添加').click();
  await expect(text(page, '主卧名称重复')).toBeVisible();
  expect(cloud.sent('PUT', `${HOME}/equips/${tiroCode}/ius`)).toEqual([]);

  await page.getByLabel('设置空调名称 1').fill('茶室空调');
  // Lost on the way there, this PUT changes nothing and the app reports a failure. The next one is
  // lost on the way back, after it has been carried out, and the app must still report success.
  cloud.answer(`PUT ${HOME}/equips/${tiroCode}/ius`, { drop: true });
  await button(page, '完成添加').click();
  await expect(text(page, '空调保存失败')).toBeVisible();
  await dismissAlert(page);
  cloud.answer(`PUT ${HOME}/equips/${tiroCode}/ius`, { dropAnswer: true });
  await button(page, '完成添加').click();
  await expect(text(page, '保存成功')).toBeVisible();
  await dismissAlert(page);
  // Index 1 is the second attempt, since the dropped PUT is recorded as well. 空调3 was never typed:
  // the third unit keeps its default name.
  expect(cloud.bodies('PUT', `${HOME}/equips/${tiroCode}/ius`)[1]).toMatchObject({
    tiroCode,
    iuCount: 3,
    iuList: ['茶室空调', '主卧', '空调3'].map((iuName) => ({ iuName, regionCode: '330106' })),
    ouList: [{ regionCode: '330106' }],
  });
  await page.getByLabel('茶室空调的开关').click();
  await expect.poll(() => cloud.state.units[`${tiroCode}0000`].iu28Onoff).toBe(1);
});

test('a lost code is found at the wired controller, and its single unit takes a quick name', async ({
  app,
  cloud,
  page,
}) => {
  await openChooser(app, cloud, page);
  await follow(page, '空调');
  await follow(page, '下一步');
  // With location off, the button leads to a prompt instead of the search. The app can only call
  // up the settings, so the test itself turns location on again before the second tap.
  await page.evaluate(() => (window.phone!.locationServices = false));
  await button(page, '忘记智能卡号？').click();
  await button(page, '去开启').click();
  await expect
    .poll(() => page.evaluate(() => window.phone!.calls.at(-1)?.operation))
    .toBe('toLocationSetting');
  await page.evaluate(() => (window.phone!.locationServices = true));
  await follow(page, '忘记智能卡号？');
  await page.getByRole('option', { name: '开机' }).click();
  await follow(page, '下一步');
  // Each step confirms one temperature set at the wired controller. The first check goes out with
  // 17, 18 and 19 and does not settle the search, so 20 is asked for and the second check carries
  // all four with a count of 2.
  for (const temperature of [17, 18, 19, 20]) {
    await waitFor(page, page.getByText(`在线控器上将温度调至${temperature}℃`));
    await page.getByText('我已确认上述操作').click();
    await button(page, '下一步').click();
  }
  await waitFor(page, page.getByText('扫描到空调1台'));
  expect(cloud.bodies('POST', '/api/appstatus/homes/1001/statusCheck')).toEqual([
    { temp: '17,18,19', mode: 1, count: 1, onoff: 1 },
    { temp: '17,18,19,20', mode: 1, count: 2, onoff: 1 },
  ]);
  await button(page, '下一步').click();
  await button(page, '书房').click();
  await expect(page.getByLabel('设置空调名称 1')).toHaveValue('书房');

  await page.evaluate(() => window.phone!.pressBack());
  await expect(text(page, '是否放弃当前操作？')).toBeVisible();
  await button(page, '确认').click();
  await expect(page.locator('page-bind-nb')).toHaveCount(0);
  // The count is taken after the page has gone. runFor fires each timer that falls due in the five
  // seconds, so a status poll left running would raise it.
  const asked = cloud.sent('POST', STATUS).length;
  await page.clock.runFor(5000);
  await follow(page, '智能枕');
  expect(cloud.sent('POST', STATUS)).toHaveLength(asked);
});

test('a swipe leaves a binding only while nothing would be lost', async ({ app, cloud, page }) => {
  await openChooser(app, cloud, page, 'ios');
  await follow(page, '空调', '下一步');
  await showCode(page, spareCodes.oneUnit);
  await waitFor(page, page.getByText('扫描到空调1台'));
  // A unit has been found, so this swipe must do nothing. The tap on 返回 proves it: the binding
  // page is still there to ask whether to give up.
  await swipeBack(page);
  await button(page, '返回').click();
  await expect(text(page, '是否放弃当前操作？')).toBeVisible();
  await button(page, '确认').click();
  await expect(page.locator('page-bind-nb')).toHaveCount(0);

  await follow(page, '空调');
  // Nothing is scanned this time, so the swipe must leave. One made too early may have no effect,
  // so swipe and check are repeated; the inner limit of 2 s lets the next swipe come soon.
  await expect(async () => {
    await swipeBack(page);
    await expect(page.locator('page-bind-nb')).toHaveCount(0, { timeout: 2000 });
  }).toPass();
});

test('two accessories, scanned and typed, of which one must be uploaded again', async ({
  app,
  cloud,
  page,
}) => {
  const tiroCode = '861500041001003';
  const [lamp, socket] = [spareCodes.accessories['lamp switch, two ways'], spareCodes.failsOnce];
  cloud.state.homes[0].deviceList![2].versionModbusProtocol = 10;
  await openChooser(app, cloud, page);
  await expect(button(page, '智能家居硬件')).not.toHaveClass(/offline/);
  await follow(page, '智能家居硬件');
  await button(page, '确认').click();
  await expect(text(page, '请先选择一个Ovaro中央空调')).toBeVisible();
  await page.getByRole('checkbox', { name: '二楼空调机组' }).click();
  await follow(page, '确认');
  await showCode(page, lamp);
  await expect(page.getByLabel('设备名称')).toHaveValue('灯控开关');
  expect(cloud.sent('GET', `${HOME}/equips/${tiroCode}/plcs/${lamp.slice(6)}/check`)).toHaveLength(1);
  await button(page, '确认添加').click();
  await expect(text(page, '请先选择一个房间')).toBeVisible();
  await button(page, '书房').click();
  await button(page, '确认添加').click();

  await follow(page, '继续添加');
  await follow(page, '输入智能卡号');
  await button(page, '打开手电筒').click();
  await expect.poll(() => page.evaluate(() => window.phone!.isTorchOn)).toBe(true);
  await page.getByRole('textbox').fill(socket.slice(1));
  await button(page, '确认').click();
  await expect(text(page, '请输入18位的设备卡号')).toBeVisible();
  await page.getByRole('textbox').fill(socket);
  await button(page, '确认').click();
  await button(page, '客厅').click();
  await button(page, '确认添加').click();
  expect(await page.evaluate(() => window.phone!.isTorchOn)).toBe(false);
  cloud.answer('GET /api/appdevice/equips/*', { drop: true });
  await button(page, '保存设置').click();
  await waitFor(page, button(page, '重新上传'));
  await expect(page.getByRole('img', { name: '同步成功' })).toHaveCount(1);
  await expect(page.getByRole('img', { name: '同步失败' })).toHaveCount(1);
  await button(page, '重新上传').click();
  await waitFor(page, button(page, '完成添加'));
  await button(page, '完成添加').click();
  await expect(button(page, '灯控开关')).toBeAttached();
  await expect(button(page, '智能插座')).toBeAttached();

  const both = [
    { plcCode: lamp.slice(6), plcType: 3 },
    { plcCode: socket.slice(6), plcType: 8 },
  ];
  // Each accessory is stored once, in spite of the second upload. The retry repeats only the VX701
  // command, and only for the socket: its count drops from 2 to 1.
  expect(cloud.bodies('POST', `${HOME}/plcs`)).toEqual([
    { homeId: 1001, tiroCode, ...both[0], plcName: '灯控开关', groupId: 100104 },
    { homeId: 1001, tiroCode, ...both[1], plcName: '智能插座', groupId: 100101 },
  ]);
  expect(cloud.bodies('POST', '/api/appcontrol/cmds/multiPlcCtrl')).toMatchObject([
    { ctrlType: 'VX701', tiroCode, plcOperateCount: 2, plcCodeList: both },
    { ctrlType: 'VX701', tiroCode, plcOperateCount: 1, plcCodeList: [both[1]] },
  ]);
});

test('accessories are refused only once it is known that the home cannot take any', async ({
  app,
  cloud,
  page,
}) => {
  // A prepared answer serves one request unless times says otherwise, so the delay is given again
  // before the second visit. It runs on the cloud's time, which letTimePass moves.
  const late = { delay: 60_000 };
  cloud.answer('GET /api/apphome/homes/:homeId/homeInfo', late);
  await openChooser(app, cloud, page);
  const accessories = button(page, '智能家居硬件');
  await accessories.click();
  await expect(page.getByRole('status', { name: '加载中' })).toBeVisible();
  await cloud.letTimePass(late.delay);
  await expect(page.locator('page-binding')).toBeHidden();

  for (const gateway of cloud.state.homes[0].deviceList!) gateway.plcEnableFlg = 0;
  cloud.answer('GET /api/apphome/homes/:homeId/homeInfo', late);
  await follow(page, '返回');
  await accessories.click();
  // Checked while the answer is still held back: a toast now would refuse on a guess. Only after
  // the minute has passed may the refusal show.
  await expect(page.locator('ion-toast')).toHaveCount(0);
  await cloud.letTimePass(late.delay);
  await expect(page.locator('ion-toast')).toContainText('请先添加Ovaro中央空调并保持室外机在线');
  await expect(page.locator('page-bind-plc')).toHaveCount(0);
});

test('a pillow gets its network at the second try, a name and a new room', async ({ app, cloud, page }) => {
  await openChooser(app, cloud, page);
  // Fails one request for the rooms. This shows later on the naming page: no new room can be made
  // until the retry has loaded the list.
  cloud.answer('GET /api/apphome/homes/1001/groups', { code: '500' });
  await follow(page, '智能枕');
  await page.clock.runFor(2000);
  await expect(page.getByRole('checkbox')).toHaveCount(2);
  await page.getByRole('checkbox', { name: 'Vx-ZUZOV-E:FF' }).click();
  await button(page, '确认').click();
  await page.getByLabel('Wi-Fi名称').fill('Yunqi-Home');
  await page.getByLabel('Wi-Fi密码').fill('wrong');
  await page.clock.runFor(2000);
  await button(page, '连接').click();
  await button(page, '重试').click();
  await page.getByLabel('Wi-Fi密码').fill('s3cret-of-ours');
  await button(page, '连接').click();
  await expect(text(page, '配网成功')).toBeVisible();
  await page.getByLabel('设备名称').fill('客房枕头');
  await expect(button(page, '新建')).toHaveCount(0);
  await button(page, /请求数据出现异常/).click();
  await expect(button(page, '书房')).toBeVisible();
  await button(page, '新建').click();
  await page.getByRole('dialog').getByRole('button', { name: '客房' }).click();
  await button(page, '确定').click();
  // The dialog had a button of the same name; the chips limit the match to the list of rooms,
  // where the new one must be selected already.
  await expect(
    page.getByRole('button', { name: '客房', pressed: true }).and(page.locator('.chips *')),
  ).toBeVisible();
  await button(page, '确认').click();
  await expect(text(page, '添加成功')).toBeVisible();
  await expect(page.locator('page-bind-zuzov')).toHaveCount(0);

  const { groupId } = cloud.state.homes[0].groupList!.at(-1)!;
  const pillow = { deviceCode: 'ZUZOV-DDEEFF', deviceMac: 'AABBCCDDEEFF', deviceType: '1' };
  expect(cloud.bodies('POST', `${HOME}/smartbedrooms`)).toEqual([
    { homeId: 1001, brand: '1', ...pillow, deviceName: '客房枕头', groupId },
  ]);
  await expect
    .poll(() => cloud.bodies('PUT', `${HOME}/smartbedroom/AABBCCDDEEFF/version`))
    .toEqual([{ homeId: 1001, mac: 'AABBCCDDEEFF', deviceVersion: '1.4.2' }]);
  const { log, pillows, calls } = await page.evaluate(() => ({ ...window.phone!, events: null }));
  expect(pillows[1].isConnected).toBe(false);
  expect(calls.map(({ operation }) => operation)).toContain('stopBluetoothScan');
  // The Wi-Fi password may stay behind neither in the phone's log nor in local storage.
  expect(JSON.stringify([log, await page.evaluate(() => ({ ...localStorage }))])).not.toContain('s3cret');
});

test('both air monitors: one by the code that it shows, one over Bluetooth', async ({ app, cloud, page }) => {
  await openChooser(app, cloud, page);
  await follow(page, '青萍空气检测仪');
  await page.getByText('已完成上述操作').click();
  await button(page, '我已看到验证码').click();
  await page.getByLabel('验证码').fill(spareCodes.wifiMonitor);
  await waitFor(page, page.getByLabel('设备名称'));
  await page.getByLabel('设备名称').fill('书房空气');
  await button(page, '书房').click();
  await button(page, '完成添加').click();
  await expect(text(page, '添加成功')).toBeVisible();
  await expect(button(page, '书房空气')).toBeAttached();
  await expect(page.locator('page-bind-box')).toHaveCount(0);

  await app.open('BindBoxLitePage', { homeId: 1001 });
  await button(page, 'Yunqi-Home').click();
  await page.getByLabel('Wi-Fi密码').fill('s3cret-of-ours');
  await button(page, '连接').click();
  await waitFor(page, page.getByLabel('设备名称'));
  // The name of the first monitor is used again on purpose. The two bodies expected below show
  // that the refused name was never posted.
  await page.getByLabel('设备名称').fill('书房空气');
  await button(page, '餐厅').click();
  await button(page, '完成添加').click();
  await expect(text(page, '该名称已存在，请修改')).toBeVisible();
  await page.getByLabel('设备名称').fill('餐厅空气');
  await button(page, '完成添加').click();
  await expect(button(page, '餐厅空气')).toBeAttached();

  expect(cloud.bodies('POST', `${HOME}/box`)).toEqual([
    {
      deviceToken: spareCodes.wifiMonitor,
      productId: 1201,
      deviceType: '9',
      boxName: '书房空气',
      groupId: 100104,
    },
    { deviceToken: '582D3470A1B2', productId: 1203, deviceType: '9', boxName: '餐厅空气', groupId: 100105 },
  ]);
  expect(await app.stored('boxLiteInfo')).toMatchObject({ co2: 620, pm25: 12 });
});

test('a plain browser reads a code from a picture and with its camera, with nothing from outside', async ({
  app,
  cloud,
  page,
}) => {
  const hosts = new Set<string>();
  page.on('request', (request) => hosts.add(new URL(request.url()).hostname));
  cloud.state.offlineGateways = [];
  await app.signIn();
  await button(page, '添加').click();
  await button(page, '添加设备').click();
  await follow(page, '空调');
  await follow(page, '下一步');
  // Awaited only after the click, but registered before it, since the event could otherwise pass
  // unnoticed.
  const choosing = page.waitForEvent('filechooser');
  await button(page, '相册').click();
  const buffer = await toBuffer('861500041002001');
  await (await choosing).setFiles({ name: 'code.png', mimeType: 'image/png', buffer });
  cloud.state.notYetAnswers = 0;
  await expect(text(page, '该设备已被绑定')).toBeVisible();

  await page.evaluate(
    async (label) => {
      const picture = await createImageBitmap(await (await fetch(label)).blob());
      const canvas = document.createElement('canvas');
      // A canvas stream brings a new frame when the canvas is drawn on, so the picture is
      // repainted ten times a second for a video that attaches later.
      setInterval(() => canvas.getContext('2d')!.drawImage(picture, 0, 0), 100);
      navigator.mediaDevices.getUserMedia = async () => canvas.captureStream();
    },
    await toDataURL(spareCodes.oneUnit),
  );
  await button(page, '重新绑定').click();
  // Index 1 is the second binding; the first was for the code from the picture. Until the second
  // arrives, the lookup yields undefined and the poll goes on.
  await expect
    .poll(() => cloud.bodies('POST', '/api/appcontrol/cmds/bindControl')[1]?.tiroCode)
    .toBe(spareCodes.oneUnit);
  await expect(page.locator('video')).toHaveCount(0);
  expect([...hosts].filter((host) => !['', 'localhost', '127.0.0.1'].includes(host))).toEqual([]);
});
