import type { Browser, Locator, Page } from '@playwright/test';
import type { Cloud } from '../cloud/server.ts';
import type { SmartScene } from '../src/core/records/home.ts';
import { App, expect, test } from './app.ts';
import { home, lastBody, scene } from './records.ts';
import { button, swipeBack, told } from './screen.ts';

const COURTYARD = '/api/apptimer/homes/1001';
const SHOW_FLAT = '/api/apptimer/homes/1012';
const SHOW_FLAT_OWNER = '13800138012';

const answer = async (page: Page, name: string) => {
  await button(page.getByRole('alertdialog'), name).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
};
const editor = (page: Page) => page.locator('page-scene-detail');
const picker = (page: Page) => page.locator('page-add-device');
const card = (within: Locator, name: string) => within.getByRole('group', { name, exact: true });
const tile = (page: Page, name: string) => picker(page).getByRole('checkbox', { name, exact: true });
const finish = (page: Page) => button(editor(page), '完成').click();

/** The page has come in, and no other shows beside it. */
async function shows(page: Page, selector: string): Promise<void> {
  await expect(page.locator(selector)).toBeVisible();
  await expect(page.locator(`ion-nav:has(> ${selector}) > .ion-page:visible`)).toHaveCount(1);
}

/** Signs in, lets the devices report, and goes to the list of scenes. */
async function toScenes(
  app: App,
  cloud: Cloud,
  phoneNo?: string,
  phone: 'android' | 'ios' = 'android',
): Promise<void> {
  cloud.state.offlineGateways = [];
  await app.signIn(phoneNo, { phone, phoneIs: {} });
  await expect.poll(() => app.stored('iuList')).toContainEqual(expect.objectContaining({ haveStatus: true }));
  await app.page.locator('page-tabs nav button').nth(1).click();
  // It has cards of the same names.
  await expect(app.page.locator('page-device')).toBeHidden();
}

async function open(page: Page, name: string, selector = 'page-scene-detail'): Promise<void> {
  await button(page.locator('page-intelligent'), name).click({ position: { x: 30, y: 30 } });
  await shows(page, selector);
}

/** Taps these tiles in the picker that a button of the editor opens. */
async function pick(page: Page, opener: string | RegExp, ...names: string[]): Promise<void> {
  await button(editor(page), opener).click();
  await shows(page, 'page-add-device');
  for (const name of names) await tile(page, name).click();
  await button(picker(page), '完成').click();
  await expect(picker(page)).toHaveCount(0);
}

/** Somebody else of the home, with a phone of their own, at the list of scenes. */
async function otherMember(browser: Browser, address: string, cloud: Cloud): Promise<App> {
  const [{ user, ...account }] = cloud.state.accounts;
  const phoneNo = '13800138004';
  cloud.state.accounts.push({ ...account, user: { ...user, userId: 504, phoneNo } });
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'zh-CN' });
  const other = new App(await context.newPage(), address);
  await toScenes(other, cloud, phoneNo);
  return other;
}

test('a timed scene gets another time and other days, and keeps its devices as they were', async ({
  app,
  page,
  cloud,
}) => {
  const timed = Object.assign(scene(cloud, '周末晨起'), { openFlg: '0', timeRule: '0 30 08 1,3,5' });
  timed.iuList![0].ctrlJson = { onoff: 1, mode: 4, temp: 21.5, wind: 2 };
  timed.plcList = scene(cloud, '回家即享').plcList;
  const { updateTime } = timed;
  await toScenes(app, cloud);
  await open(page, '周末晨起');
  await expect(button(editor(page), /^时间/)).toContainText('08：30');
  await expect(button(editor(page), /^重复/)).toContainText('每周一、三、五');

  await button(editor(page), /^重复/).click();
  for (const name of ['每周二', '每周四']) await page.getByRole('checkbox', { name }).click();
  await button(page.locator('page-repeat'), '完成').click();
  await expect(button(editor(page), /^重复/)).toContainText('工作日');
  await button(editor(page), /^时间/).click();
  const wheels = page.locator('app-wheel-picker');
  // Not before the picker stands still, and without the scrolling that a click would do first.
  await button(wheels, '确定').click({ trial: true });
  await wheels.getByLabel('时', { exact: true }).getByText('07').dispatchEvent('click');
  await wheels.getByLabel('分', { exact: true }).getByText('05').dispatchEvent('click');
  await expect(wheels.getByRole('option', { selected: true })).toHaveText(['07', '05']);
  await button(wheels, '确定').click();
  await finish(page);

  await expect(editor(page)).toHaveCount(0);
  expect(lastBody(cloud, 'PUT', `${COURTYARD}/smarts/5`)).toMatchObject({
    ...{ homeId: 1001, smartName: '周末晨起', type: '6', updateTime, timeRule: '0 05 07 1,2,3,4,5' },
    iuList: [{ deviceType: '1', ctrlJson: { onoff: 1, mode: 4, temp: 21.5, wind: 2 } }],
    plcList: [{ smartId: 5, ctrlJson: { onoffLamp1: 1, onoffLamp2: 1 } }],
  });
  await expect(page.locator('page-intelligent .card', { hasText: '周末晨起' })).toContainText(
    /07:05.*周一~周五/,
  );
});

test('a unit is set within its limits, and does so when the scene runs', async ({ app, page, cloud }) => {
  const unit = home(cloud).deviceList![0].iuList!.find(({ iuName }) => iuName === '小书桌空调')!;
  Object.assign(unit, { heatMax: 30, modbus5766: `${'0'.repeat(24)}0023${'0'.repeat(12)}` });
  const { tiroCode, iuId, systemNo, iuNo } = unit;
  const ctrlJson = { onoff: 1, mode: 4, temp: 16, wind: 0, adCtrl1: '7' };
  scene(cloud, '来客人了').iuList = [{ tiroCode, iuId, systemNo, iuNo, ctrlJson }];
  await toScenes(app, cloud);
  await open(page, '来客人了');
  const sheet = page.locator('page-iu-detail');

  // What is closed without OK is forgotten.
  await button(editor(page), '小书桌空调').click();
  await sheet.getByRole('tab', { name: '关机' }).click();
  await expect(button(sheet, '降低')).toBeDisabled();
  await button(sheet, '关闭').click();
  await expect(sheet).toHaveCount(0);

  await button(editor(page), '小书桌空调').click();
  await button(sheet, '降低').click();
  await expect(sheet.getByRole('status')).toHaveText(['27℃', '制热', '自动', '7档']);
  await button(sheet, '升高').click();
  await expect(sheet.getByRole('status').first()).toHaveText('16℃');
  await button(sheet, '下一个模式').click();
  await expect(sheet.getByRole('status')).toHaveText(['18℃', '制冷', '自动', '5档']);
  await button(sheet, '确认').click();
  await expect(card(editor(page), '小书桌空调')).toContainText(/18℃.*制冷.*自动.*儿童房/);
  await finish(page);
  await expect(editor(page)).toHaveCount(0);
  expect(lastBody(cloud, 'PUT', `${COURTYARD}/smarts/6`).iuList[0].ctrlJson).toEqual({
    ...{ onoff: 1, mode: 1, temp: 18, wind: 0, tempUp: 0, tempDown: 0, afCtrl: unit.modbus19 },
    ...{ adCtrl1: '5', adCtrl2: '-', adCtrl3: '-', adCtrl4: '-' },
  });

  await button(page, '执行来客人了').click();
  await button(page.getByRole('alertdialog'), '确认').click();
  await expect
    .poll(() => cloud.state.units[iuId.toUpperCase()])
    .toMatchObject({ iu28Onoff: 1, iu29Mode: 1, iu31Temp: 18 });
});

test('devices whose names begin alike are told apart where they are chosen and set', async ({
  app,
  page,
  cloud,
}) => {
  const names = ['Bedroom left', 'Bedroom right'];
  home(cloud).deviceList![0].iuList!.forEach((unit, index) => (unit.iuName = names[index] ?? unit.iuName));
  await page.setViewportSize({ width: 320, height: 568 });
  await toScenes(app, cloud);
  await open(page, '来客人了');
  const areWhole = async (within: Locator) => {
    for (const name of names) {
      const heading = within.getByRole('heading', { name, exact: true });
      const cut = await heading.evaluate((part) => part.scrollHeight - part.clientHeight);
      expect(cut, name).toBe(0);
    }
  };

  await button(editor(page), '添加设备').click();
  await shows(page, 'page-add-device');
  await areWhole(picker(page));
  for (const name of names) await tile(page, name).click();
  await button(picker(page), '完成').click();
  await expect(picker(page)).toHaveCount(0);
  await areWhole(editor(page));
});

test('each way of a lamp has its own off-timer before sleep', async ({ app, page, cloud }) => {
  Object.assign<SmartScene, Partial<SmartScene>>(scene(cloud, '午休', 1012), { type: 'B', plcList: [] });
  await toScenes(app, cloud, SHOW_FLAT_OWNER);
  await open(page, '午休');
  await pick(page, '添加设备', '卧室灯');
  const lamp = card(editor(page), '卧室灯');
  const labels = lamp.locator('.line');
  await expect(labels).toHaveText(['1小时后关闭', '1小时后关闭', '1小时后关闭']);

  await labels.nth(2).click();
  await expect(page.locator('page-light-control output')).toHaveText('1');
  await button(page, '增加半小时').click({ clickCount: 3 });
  await button(page, '执行定时').click();
  await expect(labels.nth(2)).toHaveText('2.5小时后关闭');
  await labels.nth(1).click();
  await button(page, '取消定时').click();
  await expect(labels.nth(1)).toHaveText('点击设定定时');
  const before = await lamp.boundingBox();
  await button(lamp, '吊灯的开关').click();
  await expect(labels).toHaveText(['', '点击设定定时', '2.5小时后关闭']);
  expect(await lamp.boundingBox()).toEqual(before);

  await finish(page);
  await expect(editor(page)).toHaveCount(0);
  expect(lastBody(cloud, 'PUT', `${SHOW_FLAT}/smarts/44`).plcList[0].ctrlJson).toEqual({
    ...{ onoffLamp1: 0, onoffLamp2: 1, onoffLamp3: 1 },
    ...{ onoffLamp1Minute: 0, onoffLamp2Minute: 0, onoffLamp3Minute: 150 },
  });
});

test('a name in several lines stands over the middle of its buttons', async ({ app, page, cloud }) => {
  const accessories = home(cloud).deviceList!.flatMap(({ plcList }) => plcList ?? []);
  accessories.find(({ plcName }) => plcName === '主卧窗帘')!.plcName1 = 'Blackout blind beside the balcony';
  await page.setViewportSize({ width: 320, height: 700 });
  await toScenes(app, cloud);
  await open(page, '睡前娱乐');
  const name = editor(page).getByText('Blackout blind beside the balcony');
  const middles = await name.evaluate((element) => {
    const text = document.createRange();
    text.selectNodeContents(element);
    const middle = ({ left, right }: DOMRect) => Math.round((left + right) / 2);
    return [...text.getClientRects(), element.nextElementSibling!.getBoundingClientRect()].map(middle);
  });
  // Fonts differ in how many lines they need.
  expect(middles.length).toBeGreaterThan(2);
  expect(middles).toEqual(middles.map(() => middles[0]));
});

test('a sleep curve is made once, switched and deleted', async ({ app, page, cloud }) => {
  await toScenes(app, cloud, SHOW_FLAT_OWNER);
  await open(page, '睡眠管理', 'page-sleep-secen-detail');
  await expect(page.locator('page-sleep-secen-detail .awaited')).toHaveCount(0);
  // A new curve needs nothing of the scene that it belongs to.
  const reading = 'GET /api/apptimer/homes/:homeId/smarts/:smartId';
  cloud.answer(reading, { delay: 60_000, times: Infinity });
  await button(page, '添加睡眠联动场景').click();
  await expect(editor(page).getByRole('heading', { name: '添加场景' })).toBeVisible();
  await expect(editor(page)).toContainText('还没有设备~');
  await finish(page);
  await told(page, '请输入场景名称');
  await editor(page).getByLabel('场景名称').fill('好眠');
  cloud.answer(reading, { delay: 1 });
  await finish(page);
  await told(page, '请选择触发设备');
  await pick(page, /^触发设备/, '右边的枕头', '左边的枕头');
  await finish(page);
  await told(page, '请添加联动设备');
  await pick(page, '添加设备', '卧室空调', '饮水机插座', '卧室窗帘', '走廊灯');
  await expect(editor(page).locator('app-scene-devices h2')).toHaveText(['睡前', '入睡时', '睡醒后']);

  // The list knows the home already, and shows what becomes of its curves without it.
  cloud.answer('GET /api/apphome/homes/1012', { drop: true, times: Infinity });
  cloud.answer(`POST ${SHOW_FLAT}/sleepcurves`, { delay: 300 });
  await button(editor(page), '完成').dblclick();
  await told(page, '睡眠联动场景创建成功');
  const row = page.locator('page-sleep-secen-detail li');
  await expect(row).toHaveText(/好眠\s*左边的枕头\s*卧室空调、卧室窗帘、走廊灯、饮水机插座\s*$/);
  const [{ body }, ...repeated] = cloud.sent('POST', `${SHOW_FLAT}/sleepcurves`);
  const actions = (list: { ctrlPhase: number; ctrlJson: object }[]) =>
    list.map((one) => [one.ctrlPhase, one.ctrlJson]);
  expect([repeated, Object.keys(body)]).toEqual([[], ['curveDetail']]);
  expect(body.curveDetail.sbrList).toEqual([{ deviceMac: 'C464E3101201', deviceType: '1' }]);
  expect(actions(body.curveDetail.plcList)).toEqual([
    [4, { onoffCurtain1: 1, onoffCurtain2: 1 }],
    [3, { onoffLamp1: 0, onoffLamp2: 0, onoffLamp3: 0, onoffLamp4: 0 }],
    [2, { onoffCurtain1: 0, onoffCurtain2: 0 }],
    [2, { onoffPlug: 1, onoffPlugMinute: 60 }],
  ]);
  expect(actions(body.curveDetail.iuList)).toEqual([
    [4, { onoff: 0 }],
    [3, { wind: 3, curveMode: 1 }],
  ]);

  await row.getByRole('switch').click();
  await expect(row.getByRole('switch')).toBeChecked();
  await row.getByRole('button').click();
  await button(page, '删除联动场景').click();
  await told(page, '睡眠联动场景删除成功');
  await expect(row).toHaveCount(0);
});

test('a curve that somebody else has changed is not saved, and edits that are given up leave nothing', async ({
  app,
  page,
  cloud,
}) => {
  await toScenes(app, cloud);
  await open(page, '睡眠管理', 'page-sleep-secen-detail');
  await button(page, /^夏夜好眠/).click();
  const cooler = button(editor(page), '降温 1℃');
  await cooler.click();
  scene(cloud, '睡眠管理').curveList![0].updateTime! += 1;
  await finish(page);
  await told(page, '数据已更新，请刷新后重试');
  await expect(cooler).toHaveAttribute('aria-pressed', 'true');

  // The list cannot reload, so it opens the record that it had.
  cloud.answer(`GET ${COURTYARD}/smarts/*`, { code: '500', times: Infinity });
  await button(editor(page), '取消').click();
  await expect(editor(page)).toHaveCount(0);
  await button(page, /^夏夜好眠/).click();
  await expect(cooler).toHaveAttribute('aria-pressed', 'false');
});

const lamp = (ways: Record<string, number>) => ({
  plcList: expect.arrayContaining([expect.objectContaining({ ctrlJson: expect.objectContaining(ways) })]),
});
const SAVES = [
  {
    what: 'a scene whose answer was lost, and the look after it',
    path: ['来客人了'],
    ...{ save: 'smarts/*', loss: { dropAnswer: true }, look: 'smarts/*' },
    ...{ control: '灯带的开关', theirs: lamp({ onoffLamp1: 1, onoffLamp2: 0 }) },
  },
  {
    what: 'a sleep curve that was lost',
    path: ['睡眠管理', '夏夜好眠'],
    ...{ save: 'sleepcurve/*', loss: { drop: true }, look: undefined },
    ...{ control: '书房灯的开关', theirs: lamp({ onoffLamp1: 1 }) },
  },
  {
    what: 'a linkage scene that was lost, and the look after it',
    path: ['夏季智能场景'],
    ...{ save: 'smarts/*', loss: { drop: true }, look: 'smarts' },
    ...{ control: '全天生效', theirs: { effectFrom: 0 } },
  },
];
for (const { what, path, save, loss, look, control, theirs } of SAVES) {
  test(`${what}, is not saved over what another member has changed`, async ({
    app,
    address,
    browser,
    cloud,
    page,
  }) => {
    scene(cloud, '来客人了').plcList = structuredClone(scene(cloud, '回家即享').plcList);
    const stored = scene(cloud, path[0]).curveList?.[0] ?? scene(cloud, path[0]);
    const edit = async ({ page }: App) => {
      for (const name of path) {
        const entry = page.getByRole('button', { name: new RegExp(`^(${name}|大家一起)`) }).last();
        await entry.click({ position: { x: 30, y: 30 } });
      }
      return page.locator('page-scene-detail, page-auto-scene-detail');
    };
    const changeThere = async () => {
      const other = await otherMember(browser, address, cloud);
      const editor = await edit(other);
      await editor.getByLabel(control, { exact: true }).click();
      await button(editor, '完成').click();
      await expect(editor).toHaveCount(0);
      await other.page.context().close();
    };
    await toScenes(app, cloud);
    const editor = await edit(app);
    await editor.getByLabel('场景名称').fill('大家一起');

    if (loss.drop) await changeThere();
    cloud.answer(`PUT ${COURTYARD}/${save}`, loss);
    if (look) cloud.answer(`GET ${COURTYARD}/${look}`, { drop: true });
    await button(editor, '完成').click();
    await answer(page, '确定');
    if (loss.dropAnswer) await changeThere();
    await button(editor, '完成').click();
    await told(page, '数据已更新，请刷新后重试');
    await button(editor, '完成').click();
    await expect(editor).toHaveCount(0);
    expect(stored).toMatchObject(theirs);
    expect(Object.values(stored)).toContain('大家一起');
  });
}

test('a new linkage scene leaves that of another member alone', async ({
  app,
  address,
  browser,
  cloud,
  page,
}) => {
  const path = `${COURTYARD}/smarts`;
  home(cloud).smartList = home(cloud).smartList!.filter(({ type }) => type !== 'G');
  const make = async ({ page }: App, name: string) => {
    await open(page, '夏季智能场景', 'page-auto-scene-detail');
    const editor = page.locator('page-auto-scene-detail');
    await editor.getByLabel('场景名称').fill(name);
    await editor.getByLabel('全天生效', { exact: true }).click();
    return button(editor, '完成');
  };
  await toScenes(app, cloud);
  const finish = await make(app, '我的夏天');
  const other = await otherMember(browser, address, cloud);
  await (await make(other, '大家的夏天')).click();
  await expect(other.page.locator('page-auto-scene-detail')).toHaveCount(0);
  await other.page.context().close();

  cloud.answer(`POST ${path}`, { drop: true });
  cloud.answer(`GET ${path}`, { drop: true });
  await finish.click();
  await answer(page, '确定');
  for (const sent of [3, 4]) {
    await finish.click();
    await expect.poll(() => cloud.sent('POST', path)).toHaveLength(sent);
    await told(page, '该检测仪已有此类场景');
  }
  expect(cloud.sent('PUT', `${path}/*`)).toEqual([]);
  expect(scene(cloud, '大家的夏天')).toMatchObject({ type: 'G', effectFrom: 0 });
});

test('a curve shows its state and its devices although its scene cannot be read again', async ({
  app,
  page,
  cloud,
}) => {
  const { smartId, curveList } = scene(cloud, '睡眠管理');
  curveList![0].openFlg = '0';
  await toScenes(app, cloud);
  await open(page, '睡眠管理', 'page-sleep-secen-detail');
  const toggle = page.locator('page-sleep-secen-detail').getByRole('switch');
  await expect(toggle).not.toBeChecked();
  cloud.answer(`GET ${COURTYARD}/smarts/${smartId}`, { code: '500', times: Infinity });
  await toggle.click();
  await expect(toggle).toBeChecked();

  await button(page, /^夏夜好眠/).click();
  await expect(editor(page).locator('app-scene-devices h2')).toHaveText(['睡前', '入睡时', '睡醒后']);
  await finish(page);
  await told(page, '睡眠联动场景更新成功');
});

test('a double tap asks once, and a swipe does not give an edited scene up', async ({ app, page, cloud }) => {
  await toScenes(app, cloud, SHOW_FLAT_OWNER, 'ios');
  await open(page, '午休');
  await editor(page).getByLabel('场景名称').fill('小睡');
  await swipeBack(page);
  for (const name of ['删除场景', /^删除(?!场景)/, '取消']) {
    await button(editor(page), name)
      .first()
      .evaluate((tapped: HTMLElement) => [tapped.click(), tapped.click()]);
    await answer(page, '取消');
  }
  await button(editor(page), '取消').click();
  await answer(page, '确认');
  await expect(editor(page)).toHaveCount(0);

  await open(page, '午休');
  await expect(async () => {
    await swipeBack(page);
    await expect(editor(page)).toHaveCount(0, { timeout: 2000 });
  }).toPass();
});

test('a scene keeps every edit through bad input, a refusal and a lost network', async ({
  app,
  page,
  cloud,
}) => {
  const path = `${SHOW_FLAT}/smarts/44`;
  await toScenes(app, cloud, SHOW_FLAT_OWNER);
  await open(page, '午休');
  const name = editor(page).getByLabel('场景名称');
  await button(editor(page), '打开纱帘').click();
  await name.fill('');
  await finish(page);
  await told(page, '请输入场景名称');
  expect(cloud.sent('PUT', path)).toEqual([]);

  await name.fill('小睡');
  await page.evaluate(() => window.phone!.pressBack());
  await expect(page.getByRole('alertdialog')).toContainText('放弃编辑场景');
  await answer(page, '取消');
  cloud.answer(`PUT ${path}`, { code: '204', message: '已有同名场景' });
  await finish(page);
  await told(page, '已有同名场景');
  cloud.answer(`PUT ${path}`, { drop: true, times: Infinity });
  await finish(page);
  await expect(page.getByRole('alertdialog')).toContainText('网络');
  await answer(page, '确定');

  cloud.answer(`PUT ${path}`, { delay: 1 });
  await finish(page);
  await expect(editor(page)).toHaveCount(0);
  expect(scene(cloud, '小睡', 1012).plcList![0].ctrlJson).toEqual({ onoffCurtain1: 1, onoffCurtain2: 0 });

  await expect(page.locator('page-intelligent')).toContainText('小睡');
  await open(page, '小睡');
  await button(page, '删除场景').click();
  await answer(page, '确认');
  await told(page, '删除成功');
  expect(scene(cloud, '小睡', 1012)).toBeUndefined();
});

test('what could not be read is not saved over, and the picker counts across rooms', async ({
  app,
  page,
  cloud,
}) => {
  await toScenes(app, cloud);
  cloud.answer(`GET ${COURTYARD}/smarts/1`, { code: '500', message: '服务器忙' });
  await open(page, '安心离家');
  await expect(async () => {
    await finish(page);
    await expect(page.locator('ion-toast').last()).toContainText('服务器忙', { timeout: 1000 });
  }).toPass();
  expect(cloud.sent('PUT', `${COURTYARD}/smarts/1`)).toEqual([]);
  await button(editor(page), '取消').click();

  await open(page, '安心离家');
  const cards = editor(page).getByRole('group');
  await expect(cards).toHaveCount(5);
  cloud.answer('GET /api/apphome/homes/1001', { code: '500', times: Infinity });
  await button(editor(page), '添加设备').click();
  await expect(picker(page)).toContainText('请求数据出现异常');
  await expect(picker(page)).not.toContainText('已选择');
  await button(picker(page), '完成').click();
  await expect(cards).toHaveCount(5);

  cloud.answer('GET /api/apphome/homes/1001', { delay: 1 });
  await button(editor(page), '添加设备').click();
  await expect(picker(page)).toContainText('已选择5个设备');
  await expect(tile(page, '待同步开关').or(tile(page, '玄关面板'))).toHaveCount(0);
  await picker(page).getByRole('tab', { name: '书房' }).click();
  await tile(page, '全选').click();
  await expect(picker(page)).toContainText('已选择7个设备');
  await picker(page).getByRole('tab', { name: '全部' }).click();
  await expect(tile(page, '书房灯')).toBeChecked();
  await expect(tile(page, '全选')).not.toBeChecked();
  await button(picker(page), '完成').click();
  await expect(cards).toHaveCount(7);
});

test('in the demonstration a scene of the home and a recommended one each open as themselves', async ({
  app,
  page,
}) => {
  await app.start();
  await button(page, '功能体验').click();
  await expect(page.locator('app-device-card').first()).toBeVisible();
  await page.locator('page-tabs nav button').nth(1).click();
  await open(page, '回家即享');
  await expect(card(editor(page), '沙发区空调')).toContainText(/25℃.*制冷.*客厅/);
  await finish(page);
  await expect(editor(page)).toHaveCount(0);

  const detail = page.waitForResponse(/scene-detail-\d\.json/);
  await open(page, '防晒节能');
  expect((await (await detail).json()).data).toMatchObject({ smartName: '防晒节能', type: 'D' });
});
