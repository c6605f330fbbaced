/*
 * Plays one account through the app in a single long test: it registers, sets up a home with
 * devices, a room and a scene, invites a second person, reports a fault, logs out and signs in
 * again. The steps build on each other and cannot be run alone or reordered, since the last one
 * checks what the earlier ones have left. Codes that a person would get by message are read from
 * `cloud.printed`. Errors from both phones gather in one list, which is compared only at the end.
 */
import type { Page } from '@playwright/test';
import { samplePassword } from '../cloud/sample/accounts.ts';
import { spareCodes } from '../cloud/sample/installations.ts';
import type { Cloud } from '../cloud/server.ts';
import { fillRepair } from './after-sales.ts';
import { App, expect as expectSoon, test } from './app.ts';
import {
  acceptTerms,
  button,
  deviceCard,
  field,
  follow,
  signInAgain,
  tap,
  toast,
  waitFor,
} from './screen.ts';

const [PHONE_NO, PASSWORD] = ['13500135000', 'ours123'];
const [HOME, ROOM, UNIT, LAMP, SCENE] = ['湖边小屋', '书房', '书房空调', '台灯', '读书'];
/**
 * The order counts: the first three names go to the units of the gateway by their position, and
 * the lamp joins as the fourth later on.
 */
const DEVICES = [UNIT, '主卧', '餐厅空调', LAMP];
const LAMP_CODE = spareCodes.accessories['lamp switch, one way'];
const PANEL = 'Simulated phone';
const BY_HAND = { phone: 'android', phoneIs: { showsPanel: true } } as const;

/**
 * Covers the assertions, while `actionTimeout` below does the same for clicks and input. Both stay
 * far below the 600 seconds that the whole test may take.
 */
const expect = expectSoon.configure({ timeout: 30_000 });
test.use({ actionTimeout: 30_000 });

/**
 * The state is part of the search: the button is found only when it is pressed as asked, so
 * waiting for it to be visible is the check of on or off.
 */
const power = (page: Page, isOn: boolean) =>
  page.getByRole('button', { name: `${UNIT}的开关`, pressed: isOn });

/** What follows these words in the stand-in's terminal, where a person would read it. */
async function printed(cloud: Cloud, words: string): Promise<string> {
  // Takes the last matching line, so that an earlier message with the same beginning is not read.
  // For the words `SMS to 13500135000: ` only the code behind them is returned.
  const line = () => cloud.printed.findLast((one) => one.startsWith(words));
  await expect.poll(line).toBeTruthy();
  return line()!.slice(words.length);
}

async function toChooser(page: Page): Promise<void> {
  await tap(page, '添加', '添加设备');
  // The device page must be out of sight before the next tap, which could otherwise still meet a
  // button on it.
  await expect(page.locator('page-device')).toBeHidden();
}

async function scan(page: Page, code: string): Promise<void> {
  // The code is shown only once the scan window is reading, so it comes before a camera that is in
  // use.
  await expect(page.locator('app-scan-window.reading')).toBeVisible();
  await button(page, PANEL).click();
  await page.getByLabel('Code in front of the camera').fill(code);
  await button(page, 'Show').click();
}

async function say(page: Page, sentence: string): Promise<void> {
  await button(page, PANEL).click();
  await page.getByLabel('What you say').fill(sentence);
  // The second press on the same button folds the panel away again. The sentence is entered before
  // the speech button is pressed, so it is ready when the app begins to listen.
  await button(page, PANEL).click();
  await page.locator('#btn-speech').click();
}

async function expectDevices(page: Page, names: string[]): Promise<void> {
  for (const name of names) await expect(deviceCard(page, name)).toBeVisible();
}

/**
 * Has to start on the tab 服务 and ends there: one 返回 leads from the order to the list, the other
 * from the list to the tab.
 */
async function expectOrder(page: Page): Promise<void> {
  await follow(page, '我的报修');
  await page.getByRole('article').filter({ hasText: '生成中' }).first().click();
  // The flag `s` lets the dots run across line breaks, so state, address and fault may stand on
  // separate lines but must come in this order.
  await expect(page.locator('page-service-schedule main')).toContainText(/受理中.*云栖路8号.*不制冷/s);
  await expect(page.locator('page-maintenance')).toBeHidden();
  await follow(page, '返回', '返回');
}

test('one life, from the registration to the next sign-in', async ({
  address,
  app,
  browser,
  cloud,
  page,
}) => {
  test.setTimeout(600_000);
  const errors: Error[] = [];
  // Errors are collected instead of ending the test at once; the second phone writes into the same
  // list.
  page.on('pageerror', (error) => errors.push(error));
  await page.clock.install();
  await app.start(BY_HAND);

  await test.step('register', async () => {
    await follow(page, '用户注册');
    await field(page, '请输入手机号码').fill(PHONE_NO);
    await tap(page, '发送验证码');
    // `printed` waits for the line to appear, so the tap before it does not have to wait for the
    // message itself.
    await field(page, '请输入验证码').fill(await printed(cloud, `SMS to ${PHONE_NO}: `));
    await field(page, '请输入密码').fill(PASSWORD);
    await field(page, '确认密码').fill(PASSWORD);
    await acceptTerms(page);
    await tap(page, '注册');
  });

  await test.step('give a first profile', async () => {
    await field(page, '请输入姓名').fill('林知夏');
    await field(page, '请输入昵称').fill('知夏');
    await page.getByRole('radio', { name: '女士' }).click();
    await tap(page, '确认');
  });

  await test.step('create a home', async () => {
    await follow(page, '新建家庭');
    // The region fills in from the phone's position. Waiting for it keeps the home from being
    // saved without one.
    await expect(button(page, /^位置/)).toContainText('浙江省 杭州市 西湖区');
    await page.getByLabel('家庭名称').fill(HOME);
    await tap(page, '完成', '好的');
    await expect(button(page, HOME)).toBeVisible();
  });

  await test.step('bind a gateway and name its units', async () => {
    await toChooser(page);
    await follow(page, '空调', '下一步');
    await scan(page, spareCodes.threeUnits);
    await waitFor(page, page.getByText('扫描到空调3台'));
    await tap(page, '下一步');
    // The labels count from 1 and `entries` from 0, so `书房空调` with index 0 goes into `设置空调名称 1`.
    for (const [index, name] of DEVICES.slice(0, 3).entries())
      await page.getByLabel(`设置空调名称 ${index + 1}`).fill(name);
    await follow(page, '完成添加');
    await expectDevices(page, DEVICES.slice(0, 3));
  });

  await test.step('bind a lamp', async () => {
    await toChooser(page);
    await follow(page, '智能家居硬件', '确认');
    await scan(page, LAMP_CODE);
    await page.getByLabel('设备名称').fill(LAMP);
    // An accessory needs a room from the start, and this home has none yet.
    await tap(page, '新建', '客厅', '确定', '确认添加', '保存设置');
    await waitFor(page, button(page, '完成添加'));
    await follow(page, '完成添加');
    await expectDevices(page, DEVICES);
  });

  await test.step('make a room and put both in', async () => {
    await follow(page, '房间管理');
    // Only what is in no room can be added to one.
    await tap(page, '删除客厅', '确认');
    await expect(deviceCard(page, '客厅')).toHaveCount(0);
    await follow(page, '房间管理');
    await tap(page, '新建房间', ROOM, '确定', `${ROOM}的菜单`, '添加设备');
    await expect(page.locator('page-room-manage')).toBeHidden();
    for (const name of [UNIT, LAMP]) await page.getByRole('checkbox', { name }).click();
    await follow(page, '确定');
    await tap(page, '完成');
    await expect(toast(page, '保存成功')).toBeVisible();
    await follow(page, '返回');
    // One of each kind, as both the unit and the lamp were ticked above.
    await expect(deviceCard(page, ROOM)).toContainText(/1 个空调\s*1 个智能设备/);
    await follow(page, '返回');
    for (const name of [UNIT, LAMP])
      await expect(deviceCard(page, name).getByText(ROOM, { exact: true })).toBeVisible();
  });

  await test.step('switch the unit on by voice', async () => {
    await expect(power(page, false)).toBeVisible();
    await tap(page, '语音控制');
    await say(page, `打开${UNIT}`);
    await waitFor(page, page.locator('#voice-list').getByText('控制成功'));
    await tap(page, '关闭');
    // The words in the voice window only report success. The switch on the device page shows that
    // the new state has arrived there too.
    await waitFor(page, power(page, true));
  });

  await test.step('make a scene that lights the lamp, and run it', async () => {
    await tap(page, '场景');
    await expect(page.locator('page-intelligent')).toBeVisible();
    await follow(page, '添加', /添加手动场景/);
    await page.getByLabel('场景名称').fill(SCENE);
    await follow(page, '添加设备');
    for (const name of [UNIT, LAMP]) await page.getByRole('checkbox', { name, exact: true }).click();
    await follow(page, '完成');
    // Only the lamp is switched here; the unit is part of the scene with the settings it came
    // with.
    await tap(page, `${LAMP}的开关`);
    await follow(page, '完成');
    await tap(page, `执行${SCENE}`, '确认');
    await waitFor(page, page.getByText('场景已执行'));
    await tap(page, '首页');
    // The cloud keeps accessories under the scanned code without its first six characters. Its
    // state is read directly, so the scene must really have reached the lamp and not just the
    // screen.
    await expect.poll(() => cloud.state.accessories[LAMP_CODE.slice(6)].onoffLamp1).toBe(1);
  });

  await test.step('invite somebody, who joins and sees the devices', async () => {
    await tap(page, '添加', '邀请成员');
    await expect(page.locator('page-device')).toBeHidden();
    await expect(page.getByRole('img', { name: '家庭二维码' })).toBeVisible();
    // A context of its own shares no storage with the first phone, so the second person can be
    // signed in at the same time. The app's buttons are asked for in English there, while home and
    // devices keep the names given on the first phone.
    const otherPhone = await browser.newContext();
    const theirs = await otherPhone.newPage();
    theirs.on('pageerror', (error) => errors.push(error));
    await new App(theirs, address).start(BY_HAND);
    await signInAgain(theirs, '13900139000', samplePassword);
    await tap(theirs, 'Add', 'Join the Family');
    await scan(theirs, await printed(cloud, `Invitation to ${HOME}: `));
    await expect(theirs.getByRole('heading', { name: HOME })).toBeVisible();
    await follow(theirs, 'Confirm to add');
    await expectDevices(theirs, DEVICES);
    await otherPhone.close();
    await follow(page, '返回');
  });

  await test.step('report a fault and find the order', async () => {
    await tap(page, '服务');
    await fillRepair(page);
    await tap(page, '确认报修');
    await expect(page.getByRole('alertdialog', { name: '报修成功' })).toBeVisible();
    await expect(page.locator('page-repair')).toHaveCount(0);
    await expectOrder(page);
  });

  await test.step('change the nickname and log out', async () => {
    await tap(page, '我的');
    await follow(page, '修改资料', '昵称 知夏');
    await page.getByRole('textbox').fill('小夏');
    await follow(page, '完成');
    await expect(button(page, '昵称 小夏')).toBeVisible();
    await follow(page, '返回');
    await tap(page, '退出登录', '确认');
  });

  await test.step('sign in again and find everything as it was left', async () => {
    await signInAgain(page, PHONE_NO, PASSWORD);
    await expectDevices(page, DEVICES);
    await expect(power(page, true)).toBeVisible();
    for (const name of [UNIT, LAMP])
      await expect(deviceCard(page, name).getByText(ROOM, { exact: true })).toBeVisible();
    await tap(page, HOME, '家庭管理');
    await expect(page.locator('page-device')).toBeHidden();
    // Three units and the lamp make 4 devices. The room is 1, because 客厅 was deleted before 书房 was
    // made, and the members are 2 since the invitation was accepted.
    await expect(page.locator('page-family .card')).toContainText(/设备：\s*4\s*房间：\s*1\s*成员：\s*2/);
    await follow(page, '返回');
    await tap(page, '场景');
    await expect(button(page, `执行${SCENE}`)).toBeVisible();
    await tap(page, '服务');
    await expectOrder(page);
    await tap(page, '我的');
    await expect(page.locator('page-my .person')).toContainText(/小夏.*家庭\s1.*女.*设备\s4/s);
  });

  expect(errors).toEqual([]);
  // Also fails when the cloud met a request that it does not know or could not carry out, even if
  // no page showed a sign of it.
  expect(cloud.printed.filter((line) => /is not built| failed: /.test(line))).toEqual([]);
});
