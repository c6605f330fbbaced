/*
 * Plays the daily use of the dashboard against a simulated cloud: loading a home, switching
 * devices, running scenes, answering firmware offers, changing homes and getting by without a
 * network. Before each test the gateways are online and devices react at once, so a delay or
 * failure is one that the test itself arranges. Tests alter the cloud's state or its answers, move
 * the page's clock through `pass`, and then compare the cards with the requests that arrived. The
 * clock and the network do not run together, so requests are often polled for after the time has
 * been moved.
 */
import type { Page } from '@playwright/test';
import { accessoryReports, unitReports } from '../cloud/state.ts';
import { expect, test } from './app.ts';
import { home, scene } from './records.ts';
import { button, deviceCard, pressBack } from './screen.ts';

/**
 * The gateways are known by these codes; a unit's id is the code with four more digits, as in the
 * reports below.
 */
const GROUND_FLOOR = '861500041001001';
const FIRST_FLOOR = '861500041001003';
const COMMAND = '/api/appcontrol/cmds/multiIuOuCtrl';
const STATUS = '/api/appstatus/homes/1001/status';

const dialog = (page: Page) => page.getByRole('alertdialog');
const toast = (page: Page, text: string) => page.locator('ion-toast', { hasText: text });

/** How many seconds the app believes to have passed. */
const pass = (page: Page, seconds: number) => page.clock.runFor(seconds * 1000);

// This runs before the hooks and bodies of the tests below, which may set either value anew.
test.beforeEach(({ cloud }) => {
  cloud.state.offlineGateways = [];
  cloud.state.reactionTime = 0;
});

test('opens with the home, its surroundings and the state of every device', async ({ app, page, cloud }) => {
  await page.clock.install();
  await app.signIn();
  await expect(deviceCard(page, '沙发区空调')).toContainText('25℃');
  // Method and path in one string let the table below count the requests, so one too many fails as
  // much as one too few.
  const asked = cloud.requests.map(({ method, path }) => `${method} ${path}`);
  for (const [request, times] of [
    ['GET /api/apphome/users/501/homes', 1],
    ['GET /api/apphome/homes/1001', 1],
    ['GET /api/appweather/weather/330106', 1],
    ['POST /api/appdevice/getOtas', 2],
    ['POST /api/appdevice/homes/1001/batteryStatus', 1],
    ['POST /api/appcontrol/cmds/onlineStatus', 1],
  ] as const) {
    expect(
      asked.filter((one) => one === request),
      request,
    ).toHaveLength(times);
  }

  await pass(page, 2);
  await expect.poll(() => cloud.sent('POST', STATUS).length).toBe(2);
  const [first, second] = cloud.bodies('POST', STATUS);
  // Collects the timestamps of units, sockets and boxes alike, whose lists differ in shape: units
  // are grouped by gateway.
  const times = (query: typeof first) =>
    [
      ...query.iuIdList.flatMap(({ iuIds }: { iuIds: object[] }) => iuIds),
      ...query.plcList,
      ...query.boxList,
    ].map(({ timestamp }: { timestamp: number }) => timestamp);
  expect(first.noNetTip).toBe(true);
  // At the start everything is asked for in full, with a timestamp of 0. Two seconds later the
  // query carries later times and wants just the news.
  expect(new Set(times(first))).toEqual(new Set([0]));
  expect(times(second).every((time) => time > 0)).toBe(true);
  // A device that is not yet synchronised has no state to ask for, so it is left out of the query,
  // though the stored home still lists it.
  const waiting = cloud.state.homes[0].deviceList![0].plcList!.find(({ syncFlg }) => syncFlg === '0')!;
  expect(JSON.stringify(first)).not.toContain(waiting.plcCode);

  const detail = JSON.stringify(await app.stored('homeDetail'));
  expect(detail).toContain(waiting.plcCode);
  expect(detail).toContain('"positionCity":"杭州市"');
  expect(detail).not.toContain('睡眠管理');
  expect(await app.stored('1001')).toBe('云栖小院');
  // These entries have to be there and not empty after the load; the key is passed along so that a
  // failure names it.
  for (const key of [
    'familyNum',
    'airNum',
    'currentBoxList',
    'iuAllListToSmart:',
    'iuList',
    'plcList',
    'boxList',
  ])
    expect(await app.stored(key), key).toBeTruthy();
});

test('a socket is switched from its card, and its timer goes with it', async ({ app, page, cloud }) => {
  await page.clock.install();
  await app.signIn();
  const humidifier = deviceCard(page, '加湿器插座');
  await expect(humidifier).toContainText('小时后关闭');
  // The code and the timer's time are read before the switch, because the deletion of the timer
  // may change the record.
  const { plcCode, timerSimpleTime1 } = cloud.state.homes[0].deviceList![0].plcList!.find(
    ({ plcName }) => plcName === '加湿器插座',
  )!;
  const switches = humidifier.getByRole('button', { name: '加湿器插座的开关' });
  await expect(switches).toHaveAttribute('aria-pressed', 'true');
  await switches.click();

  await expect(toast(page, '控制成功')).toBeVisible();
  await expect(switches).toHaveAttribute('aria-pressed', 'false');
  await expect(humidifier).not.toContainText('小时后关闭');
  // The bar of tabs is still there: a tap on the switch has not opened the socket's own page.
  await expect(page.locator('page-tabs nav')).toBeVisible();
  const [{ body }] = cloud.sent('POST', COMMAND);
  expect(body.ctrlList[0]).toMatchObject({
    iuCtrlInfo: [],
    plcCtrlInfo: [{ plcCode, ctrlJson: { onoffPlug: 0 } }],
  });
  // The socket was switched off, so its timer has nothing left to do and is deleted by a request
  // of its own.
  const [deletion] = cloud.sent('DELETE', /simpleTimer/);
  expect(deletion.path).toBe(`/api/appdevice/homes/1001/plcs/${plcCode}/simpleTimer/${timerSimpleTime1}`);
  expect(deletion.query).toEqual({ timerNo: '1' });

  /** How often everything about the socket was asked for, and not only what is new. */
  const wholeStates = () =>
    cloud
      .sent('POST', STATUS)
      .flatMap(({ body }) => body.plcList)
      .filter((one: { plcCode: string; timestamp: number }) => one.plcCode === plcCode && !one.timestamp)
      .length;
  const atStart = wholeStates();
  await pass(page, 20);
  // After 20 seconds there were queries for news but none for the whole state. That one follows
  // once half a minute is over, within the 33 seconds passed below.
  expect(wholeStates()).toBe(atStart);
  await pass(page, 13);
  // The clock may run through a second poll before the first is answered.
  await expect.poll(wholeStates).toBeGreaterThan(atStart);
});

// The last column is in hours. A phone's clock that is wrong by hours must change neither the
// promise on the card nor its end.
for (const [what, isOnAgain, phoneIsAhead] of [
  ['by itself', false, 0],
  ['and is on again at the wall', true, 0],
  ['on a phone whose clock is late', true, -5],
  ['on a phone whose clock is ahead', false, 5],
] as const) {
  test(`no card promises that a socket will go off once it has done so: ${what}`, async ({
    app,
    page,
    cloud,
  }) => {
    // The page starts at a shifted time: -5 gives 18,000,000 ms before the real one.
    await page.clock.install({ time: Date.now() + phoneIsAhead * 3_600_000 });
    await app.signIn();
    const humidifier = deviceCard(page, '加湿器插座');
    const switches = humidifier.getByRole('button', { name: '加湿器插座的开关' });
    await expect(humidifier).toContainText('小时后关闭');
    await pass(page, 60);
    await expect(humidifier).toContainText('小时后关闭');

    // The cloud goes two hours ahead first, and the socket reports, so the page finds the new
    // state when its own clock follows.
    await cloud.letTimePass(7_200_000);
    const socket = home(cloud).deviceList![0].plcList!.find(({ plcName }) => plcName === '加湿器插座')!;
    socket.timerSimpleFlg1 = '0';
    accessoryReports(cloud.state, socket.plcCode, { onoffPlug: Number(isOnAgain) });
    await page.clock.fastForward(7_200_000);
    await pass(page, 4);
    await expect(switches).toHaveAttribute('aria-pressed', String(isOnAgain));
    await expect(humidifier).not.toContainText('小时后关闭');
    // Switching on by hand after the timer has run must not bring the old promise back.
    if (!isOnAgain) await switches.click();
    await expect(switches).toHaveAttribute('aria-pressed', 'true');
    await expect(humidifier).not.toContainText('小时后关闭');
  });
}

test('what is offline says so and is sent nothing', async ({ app, page, cloud }) => {
  await app.signIn();
  // With this alarm the card says that the unit is offline, although its gateway is online.
  unitReports(cloud.state, `${GROUND_FLOOR}0000`, { iu35Alarm: '64' });
  await expect(deviceCard(page, '沙发区空调')).toContainText('(离线)');
  await button(page, '沙发区空调的开关').click();
  await expect(toast(page, '设备已离线，无法控制设备')).toBeVisible();
  await button(page, '沙发区空调').click();
  await expect(toast(page, '设备已离线，无法进入控制页')).toBeVisible();
  // Neither the switch nor the card may send a command once the app knows of it.
  expect(cloud.sent('POST', COMMAND)).toHaveLength(0);
});

test.describe('leaving a home with two gateways', () => {
  test.beforeEach(({ cloud }) => {
    const leave = scene(cloud, '安心离家');
    // The second gateway is skipped; the scene spans the first and the third.
    const [ground, , first] = cloud.state.homes[0].deviceList!;
    const [unit] = first.iuList!;
    const panel = ground.plcList!.find(({ plcType }) => plcType === 13)!;
    // The unit of the first floor is put in front, so the order of gateways expected in the
    // command does not simply repeat the order of the scene's units.
    leave.iuList = [
      { ...unit, ctrlJson: { onoff: 0 } },
      ...leave.iuList!.filter(({ tiroCode }) => tiroCode === GROUND_FLOOR),
    ];
    // The panel has nothing to be told. It is in the scene to show that it is left out of the
    // command.
    leave.plcList!.push({ ...panel, ctrlJson: {} });
  });

  test('sends each its share and waits for both', async ({ app, page, cloud }) => {
    await page.clock.install();
    await app.signIn();
    await button(page, '安心离家').click();
    await expect(dialog(page)).toContainText('确认要执行场景吗？');
    // Both gateways are asked whether they are online before the question is put, and no command
    // has gone out yet.
    expect(cloud.sent('POST', '/api/appcontrol/cmds/onlineStatus').at(-1)!.body.tiroCodeList).toEqual([
      { tiroCode: GROUND_FLOOR, deviceType: '1' },
      { tiroCode: FIRST_FLOOR, deviceType: '1' },
    ]);
    await dialog(page).getByRole('button', { name: '确认' }).click();
    await expect(page.locator('page-executive-order-modal')).toBeVisible();

    await expect.poll(() => cloud.sent('POST', COMMAND).length).toBe(1);
    const [{ body }] = cloud.sent('POST', COMMAND);
    // The keys are compared in full: a scene sends none of the address fields that a unit's own
    // page adds.
    expect(Object.keys(body).toSorted()).toEqual(['ctrlList', 'ctrlType', 'homeId']);
    expect(body).toMatchObject({ homeId: 1001, ctrlType: 'VX431' });
    expect(body.ctrlList.map(({ tiroCode }: { tiroCode: string }) => tiroCode)).toEqual([
      GROUND_FLOOR,
      FIRST_FLOOR,
    ]);
    expect(JSON.stringify(body)).not.toMatch(/plcGatewayMac|"plcType":13/);

    await pass(page, 2);
    // There is one question for the result per gateway, and success is told after both have
    // answered.
    await expect.poll(() => cloud.sent('POST', '/api/appcontrol/cmds/ctrlResult').length).toBe(2);
    await pass(page, 2);
    // The app's time has run ahead of the question's way out.
    await expect(dialog(page).filter({ hasText: '场景已执行' })).toBeVisible();
    await expect(page.locator('page-executive-order-modal')).toHaveCount(0);
  });

  test('runs on after the back key, and says so to whoever taps another scene', async ({
    app,
    page,
    cloud,
  }) => {
    const executing = page.locator('page-executive-order-modal');
    await page.clock.install();
    await app.signIn(undefined, { phone: 'android' });
    // Every question for the result gets 205, so the scene keeps running until the app gives up.
    cloud.answer('POST /api/appcontrol/cmds/ctrlResult', { code: '205', times: Infinity });
    await button(page, '安心离家').click();
    await dialog(page).getByRole('button', { name: '确认' }).click();
    await expect(executing).toBeVisible();
    // The first round taps another scene, the second the running one; both bring its progress back
    // instead of starting anything.
    for (const next of ['回家即享', '安心离家']) {
      // The back key hides the progress but does not stop the scene, whose card remains busy.
      await pressBack(page);
      await expect(executing).toHaveCount(0);
      await expect(button(page, '安心离家')).toHaveAttribute('aria-busy', 'true');
      // The buttons are disabled for assistive technology while a scene runs, and Playwright would
      // wait for them to be enabled; force skips that.
      await button(page, next).click({ force: true });
      // The message of the first round may still be there in the second, so the latest is taken.
      await expect(toast(page, '“安心离家”还在执行').last()).toBeVisible();
      await expect(executing).toBeVisible();
    }
    await pass(page, 20);
    await expect(dialog(page)).toHaveText(/安心离家\s*命令执行失败/);
    expect(cloud.sent('POST', COMMAND)).toHaveLength(1);
  });

  test('is not done when one of them fails', async ({ app, page, cloud }) => {
    await page.clock.install();
    await app.signIn();
    await button(page, '安心离家').click();
    await dialog(page).getByRole('button', { name: '确认' }).click();
    // Both commands have to be recorded before the second can be made to fail.
    await expect.poll(() => Object.keys(cloud.state.commands).length).toBe(2);
    Object.values(cloud.state.commands)[1].result.moduleResult = '1';
    await pass(page, 2);
    await expect.poll(() => cloud.sent('POST', '/api/appcontrol/cmds/ctrlResult').length).toBe(2);
    await pass(page, 2);
    // The first gateway has done its part, yet one failure makes the whole scene a failed one.
    await expect(dialog(page).filter({ hasText: '命令执行失败' })).toBeVisible();
  });

  test('starts only when both can do their part', async ({ app, page, cloud }) => {
    await app.signIn();
    await expect(deviceCard(page, '沙发区空调')).toContainText('25℃');
    cloud.state.offlineGateways = [FIRST_FLOOR];
    await button(page, '安心离家').click();
    await expect(toast(page, '请保证场景执行对象在线')).toBeVisible();
    cloud.state.offlineGateways = [];
    // The gateway is online again but may not control accessories, which is refused with a message
    // of its own.
    cloud.state.homes[0].deviceList![2].plcEnableFlg = 0;
    // The app holds the home it loaded, so the test leaves the dashboard and returns to have it
    // read anew.
    await button(page, '我的').click();
    await button(page, '首页').click();
    await expect.poll(() => cloud.sent('GET', '/api/apphome/homes/1001').length).toBe(2);
    // The request may have arrived before its answer is in use. Until then a tap meets the old
    // home, so tap and check are repeated, with a short wait per try.
    await expect(async () => {
      await button(page, '安心离家').click();
      await expect(toast(page, '请先设置场景设备的室外机在线')).toBeVisible({ timeout: 500 });
    }).toPass();
    expect(cloud.sent('POST', COMMAND)).toHaveLength(0);
  });
});

test('a scene that was tapped shows that it is looked at, and its question names it', async ({
  app,
  page,
  cloud,
}) => {
  await app.signIn();
  // The finger slides off the entry that opens the scanner.
  await button(page, '添加').click();
  await button(page, '加入家庭').dispatchEvent('pointerdown');
  await page.locator('app-menu').dispatchEvent('pointerleave');
  await button(page, '添加').click();

  // A second of delay keeps the scene in the state between tap and question, in which it is busy
  // and the other one is locked.
  cloud.answer('POST /api/appcontrol/cmds/onlineStatus', { delay: 1000 });
  await button(page, '回家即享').click();
  await expect(button(page, '回家即享')).toHaveAttribute('aria-busy', 'true');
  await expect(button(page, '安心离家')).toHaveAttribute('aria-disabled', 'true');
  await expect(dialog(page)).toContainText(/回家即享\s*确认要执行场景吗？/);
  await button(page, '取消').click();
  await button(page, '安心离家').click();
  await expect(dialog(page).filter({ hasText: /安心离家\s*确认要执行场景吗？/ })).toBeVisible();
});

test('a summer scene takes over from the winter scene of the same monitor', async ({ app, page, cloud }) => {
  await app.signIn();
  const monitor = deviceCard(page, '青萍空气检测仪');
  const summer = monitor.getByRole('button', { name: '夏季智能场景' });
  await summer.click();
  await expect(dialog(page)).toContainText('将关闭冬季智能场景，继续打开此场景？');
  await dialog(page).getByRole('button', { name: '确认' }).click();
  await expect(toast(page, '场景已开启')).toBeVisible();
  await expect(summer).toHaveAttribute('aria-pressed', 'true');
  await expect(monitor.getByRole('button', { name: '冬季智能场景' })).toHaveAttribute(
    'aria-pressed',
    'false',
  );
  // One request is enough: the page asks just for the summer scene to be opened, and the winter
  // scene's switch follows without a request of its own.
  const switched = cloud.sent('PUT', /openFlg$/);
  expect(switched.map(({ body }) => [body.smartId, body.openFlg])).toEqual([
    [scene(cloud, '夏季智能场景').smartId, '1'],
  ]);

  // This tap opens the scene's page, in contrast to the summer scene, which was switched in place.
  await monitor.getByRole('button', { name: '除湿智能场景' }).click();
  await expect(page.locator('page-auto-scene-detail')).toBeVisible();
});

test('new firmware is offered once a visit, and the answer is told to the service', async ({
  app,
  page,
  cloud,
}) => {
  const offers = (deviceCode: string, ...texts: string[]) => ({
    deviceCode,
    otaList: texts.map((otaDesc) => ({ otaId: otaDesc[0], otaDesc, otaProcess: '3', popupFlg: '1' })),
  });
  cloud.state.firmware = [
    offers(GROUND_FLOOR, '1 更稳定', '1 重复', '2 更省电'),
    offers(FIRST_FLOOR, '3 另一台'),
  ];
  const decisions = () => cloud.sent('POST', '/api/appdevice/homes/1001/otaCtrl');
  await app.signIn();
  await expect(dialog(page)).toHaveCount(1);
  // The duplicate is shown once, and the texts for both gateways do not need two dialogs.
  await expect(dialog(page)).toContainText('1 更稳定2 更省电');
  await button(page, '暂不升级').click();
  await expect(toast(page, '已暂缓升级')).toBeVisible();
  // Postponing is told with ctrlFlg '0' and names the whole list as it came, duplicate included.
  expect(decisions().map(({ body }) => body)).toEqual([
    { homeId: 1001, ctrlFlg: '0', xkqList: [], deviceList: cloud.state.firmware },
  ]);

  // The postponement holds for this visit; coming back to the dashboard brings the offer again.
  await button(page, '我的').click();
  await button(page, '首页').click();
  await expect(button(page, '立即升级')).toBeVisible();
  cloud.state.offlineGateways = [FIRST_FLOOR];
  await button(page, '立即升级').click();
  await expect(toast(page, '二楼空调机组已离线')).toBeVisible();
  // An upgrade needs its gateways online. With one away nothing is sent, and the earlier
  // postponement stays the only decision.
  expect(decisions()).toHaveLength(1);
});

test('without a network the last states stay, and everything goes on when it is back', async ({
  app,
  page,
  cloud,
  context,
}) => {
  await page.clock.install();
  await app.signIn();
  const sofa = deviceCard(page, '沙发区空调');
  await expect(sofa).toContainText('25℃');
  // Dialogs are loaded some seconds after the start; once one has shown, they surely are.
  await button(page, '安心离家').click();
  await button(page, '取消').click();
  await context.setOffline(true);
  await pass(page, 10);
  await expect(sofa).toContainText('25℃');
  // Queries that fail in the background are not worth a dialog; the card just keeps its last
  // state.
  await expect(dialog(page)).toHaveCount(0);

  // A command by hand is another matter: its failure has to be told.
  await button(page, '沙发区空调的开关').click();
  await expect(dialog(page)).toHaveCount(2);
  const failure = dialog(page).filter({ hasText: '命令执行失败' });
  await expect(failure).toContainText('请检查网络状态');
  await context.setOffline(false);
  // The temperature changes while the app is recovering, so 27 degrees on the card prove that a
  // new query got through.
  unitReports(cloud.state, `${GROUND_FLOOR}0000`, { iu31Temp: 27 });
  await pass(page, 2);
  await expect(sofa).toContainText('27℃');
});

test('another home takes the place of the current one', async ({ app, page, cloud }) => {
  await app.signIn();
  await expect(deviceCard(page, '沙发区空调')).toBeVisible();
  // The first request for the other home is lost, so its devices appear only if the app asks
  // again.
  cloud.answer('GET /api/apphome/homes/1002', { drop: true });
  await button(page, '云栖小院').click();
  await button(page, '爸妈家').click();
  await expect(deviceCard(page, '客厅空调')).toContainText('℃');
  await expect(deviceCard(page, '沙发区空调')).toHaveCount(0);
  await expect(page.getByText('滨海新区')).toBeVisible();
});

test('a home that is refused at the start has its name, and keeps nobody from the other homes', async ({
  app,
  page,
  cloud,
}) => {
  // The details of the home never come. Its name has to be taken from the list of homes.
  cloud.answer('GET /api/apphome/homes/1001', { code: '500', times: Infinity });
  await app.signIn();
  await expect(toast(page, '服务器内部错误')).toBeVisible();
  await button(page, '云栖小院').click();
  await expect(page.locator('app-menu [aria-current=true]')).toHaveText('云栖小院');
  await button(page, '爸妈家').click();
  await expect(deviceCard(page, '客厅空调')).toBeVisible();
});

test('whoever comes back from the homes without a network finds the devices as soon as it is there', async ({
  app,
  page,
  context,
}) => {
  await app.signIn(undefined, { phone: 'android' });
  await button(page, '云栖小院').click();
  await button(page, '家庭管理').click();
  // The dashboard has to be out of sight before the network goes, or the test would not cover the
  // way back.
  await expect(page.locator('page-device')).toBeHidden();
  await context.setOffline(true);
  await page.evaluate(() => window.phone!.pressBack());
  await expect(page.locator('page-device')).toBeVisible();
  // Nothing is tapped from here on; the app has to load the home by itself.
  await context.setOffline(false);
  await expect(deviceCard(page, '沙发区空调')).toBeVisible();
});

test('an ordinary unit opens its page over the dashboard on an iPhone', async ({ app, page, cloud }) => {
  await app.signIn(undefined, { phone: 'ios' });
  // The answer is held back so long that the scene is still waiting when a unit is opened.
  cloud.answer('POST /api/appcontrol/cmds/onlineStatus', { delay: 60_000, times: Infinity });
  await button(page, '回家即享').click();
  const tapped = page.locator('page-device [aria-busy]');
  await expect(tapped).toHaveCount(1);
  await button(page, '沙发区空调').click();
  await expect(page.locator('ion-modal')).toBeVisible();
  // Opening the unit has ended the wait of the scene, which would otherwise put its question over
  // another page.
  await expect(tapped).toHaveCount(0);
  const loads = () => cloud.sent('GET', '/api/apphome/homes/1001').length;
  const before = loads();
  // Closing the unit's page loads the home again, and that answer is held back too, to show that
  // the cards work meanwhile.
  cloud.answer('GET /api/apphome/homes/1001', { delay: 60_000 });
  await page.locator('ion-modal').getByRole('button', { name: '返回' }).click();
  await expect.poll(loads).toBe(before + 1);
  // Nobody has to wait for the home to open the next one.
  await button(page, '小书桌空调').click();
  await expect(page.locator('ion-modal')).toBeVisible();
});

test('somebody without a home is not left waiting when the list of homes is refused', async ({
  app,
  cloud,
  page,
}) => {
  cloud.answer('GET /api/apphome/users/:userId/homes', { code: '500', message: 'Try later' });
  await app.signIn('13900139000');
  await expect(page.getByText('Try later')).toBeVisible();
  // Without a home to show, a refused list has to end the waiting as surely as an answer would.
  await expect(page.locator('page-device ion-spinner')).toHaveCount(0);
  // The list is asked for twice and no more.
  expect(cloud.sent('GET', '/api/apphome/users/:userId/homes')).toHaveLength(2);
});
