/*
 * Tries the settings of a unit, a pillow and a sample accessory, and then the firmware page,
 * against a cloud and a phone that the tests can change. A test acts on the screen, alters
 * `cloud.state` or `window.phone` between two steps to stage a conflict or a failure, and reads
 * `cloud.requests` to see what was sent. The pillow tests open their page directly through
 * `openPillow`, whose `phoneIs` sets how the phone behaves. Where time matters, the clock is
 * installed before the sign-in, so that the app's timers can be moved forward.
 */
import type { Page } from '@playwright/test';
import { advanceUpgrade } from '../cloud/paths/device-settings.ts';
import type { Cloud } from '../cloud/server.ts';
import { type App, expect, test } from './app.ts';
import { button, deviceCard, follow, heading, toast } from './screen.ts';

const MAC = 'C464E3100101';
const NORTH = '861500041071002';
const OFFERS = '/api/appdevice/getOtas';
const PROGRESS = '/api/appstatus/otaProgress';

const settings = (page: Page) => page.locator('page-device-set');
const nameField = (page: Page) => page.getByRole('textbox', { name: '设备名称' });
/**
 * Reads the first pillow of the phone inside the browser, at the moment of the call. A caller that
 * expects a change has to poll.
 */
const isConnected = (page: Page) => page.evaluate(() => window.phone!.pillows[0].isConnected);

async function openPillow(app: App, cloud: Cloud, phoneIs = {}): Promise<void> {
  cloud.state.offlineGateways = [];
  // Has to come before the app starts its timers, or `fastForward` would not move them. The
  // installed clock still runs on by itself.
  await app.page.clock.install();
  await app.signIn(undefined, { phone: 'android', phoneIs });
  // The page is given the address in lower case, while the rename is later looked for with `MAC`
  // in capitals. The pattern there minds the case, so the test also covers the conversion.
  const mac = MAC.toLowerCase();
  await app.open('DeviceSetPage', {
    deviceType2: 'sbr',
    iuId: mac,
    mac,
    iuName: '知夏的枕头',
    groupId: '100102',
  });
}

test('a unit gets another name from its page, after a blank and a lost request', async ({
  app,
  page,
  cloud,
}) => {
  const RENAME = '/api/appdevice/homes/1071/equips/861500041071001/ius/8615000410710010000';
  await app.signIn('13500135071');
  await button(page, '南窗空调').click();
  await button(page, '设置').click();
  await expect(settings(page)).toContainText('南侧空调机组（编号：861500041071001）');
  // Neither the monitor nor the accessory that is not synchronised counts.
  await expect(page.getByRole('button', { name: /客厅.*共\s*3\s*个设备/ })).toBeVisible();

  await nameField(page).fill('南 窗');
  await button(page, '保存').click();
  await expect(toast(page, '不支持输入特殊符号')).toBeVisible();
  await expect(nameField(page)).toHaveValue('南 窗');
  // The toast has been awaited by now, so an empty list means that the name was refused before
  // anything was sent.
  expect(cloud.sent('PUT', RENAME)).toEqual([]);

  await nameField(page).fill('沙发空调');
  // The drop hits the first save. The second goes through without the answer being reset, and the
  // typed name has to outlast the dialog in between, as it is not filled in again.
  cloud.answer(`PUT ${RENAME}`, { drop: true });
  await button(page, '保存').click();
  await button(page.getByRole('alertdialog'), '确定').click();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await button(page, '保存').click();
  await expect(settings(page)).toHaveCount(0);
  await expect(page.getByRole('heading', { name: '沙发空调' })).toBeVisible();

  // The unit's page has taken over the new stamp.
  await button(page, '设置').click();
  await nameField(page).fill('南窗空调');
  await button(page, '保存').click();
  await expect(page.getByRole('heading', { name: '南窗空调' })).toBeVisible();
});

test('a unit that another member has renamed meanwhile keeps the typed name, which arrives with the next tap', async ({
  app,
  page,
  cloud,
}) => {
  await app.signIn('13500135071');
  await button(page, '南窗空调').click();
  await button(page, '设置').click();
  await nameField(page).fill('沙发空调');
  // This is the cloud's own object, not a copy. The change below therefore reaches the cloud, and
  // the last line can read the accepted name from it.
  const unit = cloud.state.homes.find(({ homeId }) => homeId === 1071)!.deviceList![0].iuList![0];
  // The page was loaded with the former time, so a value higher by 1 makes its save come too late.
  Object.assign(unit, { iuName: '别人的名字', updateTime: unit.updateTime! + 1 });
  await button(page, '保存').click();
  await expect(toast(page, '设备信息已被修改')).toBeVisible();
  await expect(nameField(page)).toHaveValue('沙发空调');
  // Nothing is reloaded or typed again, so the refusal itself must have left the page able to save
  // over the newer state.
  await button(page, '保存').click();
  await expect(page.getByRole('heading', { name: '沙发空调' })).toBeVisible();
  expect(unit.iuName).toBe('沙发空调');
});

test('a pillow tells its battery, leads to its room and is renamed', async ({ app, page, cloud }) => {
  await openPillow(app, cloud);
  await expect(settings(page).getByRole('status')).toHaveText('82%');
  await page.getByRole('button', { name: /主卧.*共\s*4\s*个设备/ }).click();
  await expect(settings(page)).toBeHidden();
  await expect(deviceCard(page, '加湿器插座')).toContainText('小时后关闭');
  await button(page, '返回').click();

  await nameField(page).fill('新枕头');
  await button(page, '保存').click();
  await expect(toast(page, '保存成功')).toBeVisible();
  await expect(settings(page)).toHaveCount(0);
  const renames = cloud.sent('PUT', new RegExp(`/homes/1001/smartbedroom/${MAC}/name$`));
  // Comparing the whole list also proves that a single rename was sent, with no field besides the
  // name.
  expect(renames.map(({ body }) => body)).toEqual([{ deviceName: '新枕头' }]);
  // Saving closes the page but keeps the pillow connected. Leaving by the arrow, in the test of
  // the pillow out of reach, must end the connection.
  expect(await isConnected(page)).toBe(true);
});

test('without Bluetooth a pillow says so, and gives up after 15 seconds', async ({ app, page, cloud }) => {
  await openPillow(app, cloud, { bluetooth: false });
  await expect(toast(page, '请先开启蓝牙')).toBeVisible();
  // Waiting for this state first makes sure that the attempt has begun before the time jumps; a
  // timer started after the jump would not run out.
  await expect(settings(page).getByRole('status')).toHaveText('连接中');
  await page.clock.fastForward(15_000);
  await expect(settings(page).getByRole('status')).toHaveText('连接失败');
});

test('a pillow out of reach is tried again for its adjustment, and the arrow lets go of it', async ({
  app,
  page,
  cloud,
}) => {
  await openPillow(app, cloud, { pillows: [{ mac: MAC, power: 40, isInReach: false, isConnected: false }] });
  await expect(toast(page, '获取电量失败')).toBeVisible();
  const adjust = page.getByRole('button', { name: '调节干预强度' });
  await adjust.click();
  await expect(toast(page, '请将手机靠近智能枕')).toBeVisible();
  // `void` keeps the assigned value from being returned. The pillow comes within reach while the
  // page stays open, so the next tap on the same button has to try anew.
  await page.evaluate(() => void (window.phone!.pillows[0].isInReach = true));
  await adjust.click();
  await expect(settings(page)).toBeHidden();
  await button(page, '返回').click();
  // During the change of pages two of these buttons can be there. One left means that the
  // adjustment page has gone.
  await expect(button(page, '返回')).toHaveCount(1);
  await button(settings(page), '返回').click();
  // The connection ends some time after the click, so the value is polled.
  await expect.poll(() => isConnected(page)).toBe(false);
});

test('a sample accessory is renamed, and stands alone in its room, without a request', async ({
  app,
  page,
  cloud,
}) => {
  await app.signIn('13500135071', { phone: 'android' });
  // Waits for the real home to be loaded before the sample page is opened.
  await expect(deviceCard(page, '南窗空调')).toBeVisible();
  await app.open('VirtualPage');
  await follow(page, '插座', '设置');
  await nameField(page).fill('窗边插座');
  await follow(page, '保存');
  await expect(toast(page, '保存成功')).toBeVisible();
  await follow(page, '设置', /^客厅.*共\s*1\s*个设备/);
  await expect(heading(page, '客厅')).toBeVisible();
  const room = page.locator('page-room-detail');
  await expect(room.getByRole('article')).toHaveCount(1);
  await expect(deviceCard(page, '窗边插座')).toBeVisible();
  await expect(room.getByRole('button')).toHaveCount(1);
  await follow(page, '返回');
  await expect(settings(page)).toBeVisible();
  // Requests for home 1071 are let through, as signing in loads it. A path such as `/homes/1001/`
  // would be caught, and so would one with groups or plcs, whichever home it names.
  expect(cloud.requests.filter(({ path }) => /groups|plcs|homes\/(?!1071)/.test(path))).toEqual([]);
});

test('firmware is accepted, and followed at the next visit until it is in', async ({ app, page, cloud }) => {
  // Copied before the upgrade begins, because the cloud's state changes along the way and the
  // command is compared with the offer as it was at first.
  const offer = structuredClone(cloud.state.firmware.find(({ deviceCode }) => deviceCode === NORTH));
  const north = deviceCard(page, '北侧空调机组');
  // A function, so that each poll counts anew.
  const reads = () => cloud.sent('POST', PROGRESS).length;
  const visitAgain = async () => {
    await button(page, '返回').click();
    await expect(page.locator('page-equipment-information')).toHaveCount(0);
    await app.open('EquipmentInformationPage');
    // The southern unit is still on offer, so its button shows that the list has loaded. Without
    // this wait, the check that the northern button is missing could pass on an empty page.
    await expect(button(deviceCard(page, '南侧空调机组'), '立即更新')).toBeVisible();
  };
  await page.clock.install();
  await app.signIn('13500135071', { phone: 'android' });
  await expect(deviceCard(page, '南窗空调')).toBeVisible();
  await app.open('EquipmentInformationPage');
  await expect(button(north, '立即更新')).toBeVisible();
  await expect(deviceCard(page, '青萍空气检测仪lite')).toContainText('随身检测仪');

  // Empties the list in place, so that the requests of the sign-in and the first visit do not mix
  // with those that the update sends.
  cloud.requests.length = 0;
  await button(north, '立即更新').click();
  await expect(page.getByRole('alertdialog')).toContainText('缩短空调的响应时间');
  await button(page, '立即升级').click();
  await expect(toast(page, '设备开始升级')).toBeVisible();
  // The progress request is the last of the four compared below, so it is awaited before the list
  // is taken.
  await expect.poll(reads).toBe(1);
  // The pattern ignores case so that `getOtas` is found as well as `otaCtrl` and `otaProgress`.
  const sent = cloud.requests.filter(({ path }) => /ota|onlineStatus/i.test(path));
  // The order counts too: the offers are read again and the unit is asked whether it is online
  // before the command goes out. Progress is then requested for both units, although one was
  // updated.
  expect(sent.map(({ path, body }) => [path, body])).toEqual([
    [OFFERS, { homeIdList: [1071] }],
    ['/api/appcontrol/cmds/onlineStatus', { tiroCodeList: [{ tiroCode: NORTH }] }],
    ['/api/appdevice/homes/1071/otaCtrl', { homeId: 1071, ctrlFlg: '1', xkqList: [], deviceList: [offer] }],
    [PROGRESS, { deviceList: ['861500041071001', NORTH].map((tiroCode) => ({ tiroCode, deviceType: '1' })) }],
  ]);

  await visitAgain();
  await expect(button(north, '立即更新')).toHaveCount(0);
  await page.clock.fastForward(2_000);
  // At least three, not exactly three: the clock also runs on by itself, and a repeated read may
  // come in before the poll looks.
  await expect.poll(reads).toBeGreaterThanOrEqual(3);

  // Moves the northern unit's upgrade on in the cloud itself; the page learns of it at the next
  // visit.
  advanceUpgrade(cloud.state, NORTH, 100);
  await visitAgain();
  await expect(north).toContainText('1.0.7');
});
