import type { Page } from '@playwright/test';
import { unitReports } from '../cloud/state.ts';
import type { SmartScene } from '../src/core/records/home.ts';
import { type App, expect, test } from './app.ts';
import { home, scene } from './records.ts';
import { toast } from './screen.ts';

const GROUND_FLOOR = '861500041001001';
const FIRST_FLOOR = '861500041001003';
const BED_UNIT = `${GROUND_FLOOR}0001`;
const SMARTS = '/api/apptimer/homes/1001/smarts';
const COMMAND = '/api/appcontrol/cmds/multiIuOuCtrl';
const RESULT = '/api/appcontrol/cmds/ctrlResult';
const MONITOR = '582d34';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
const tick = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true });
const toggle = (page: Page, name: string) => page.getByRole('switch', { name, exact: true });
const card = (page: Page, name: string) => page.locator('app-list-card', { hasText: name });
const names = (page: Page) => page.locator('app-list-card h2');
const dialog = (page: Page, hasText = '') => page.getByRole('alertdialog').filter({ hasText });
const answer = async (page: Page, name: string | RegExp = /确[认定]/) => {
  await dialog(page).getByRole('button', { name }).click();
  await expect(dialog(page)).toHaveCount(0);
};
const finish = (page: Page, selector: string) =>
  page.locator(selector).getByRole('button', { name: '完成' }).click();

/** Opens the tab once the dashboard knows what the devices do. */
async function openTab({ page }: App) {
  await expect(page.getByRole('article', { name: '沙发区空调' })).toContainText('℃');
  await page.locator('page-tabs nav').getByRole('button', { name: '场景' }).click();
  await expect(names(page).first()).toBeVisible();
}

async function newScene(page: Page, kind: string, name: string) {
  await button(page, '添加').click();
  await page.getByRole('button', { name: kind }).click();
  await page.getByLabel('场景名称').fill(name);
  await button(page, '添加设备').click();
  await tick(page, '床头空调').click();
  await tick(page, '客厅灯').click();
  await finish(page, 'page-add-device');
  await expect(page.locator('app-unit-card')).toBeVisible();
}

async function turnWheels(page: Page, time: string) {
  const wheels = page.locator('app-wheels app-carousel');
  await wheels.first().click({ trial: true });
  for (const [index, entry] of time.split(':').entries()) {
    await wheels.nth(index).getByText(entry, { exact: true }).dispatchEvent('click');
  }
  await expect(wheels.getByRole('option', { selected: true })).toHaveText(time.split(':'));
  await button(page, '确定').click();
  await expect(page.locator('app-wheels')).toHaveCount(0);
}

test.beforeEach(({ cloud }) => {
  cloud.state.offlineGateways = [];
  cloud.state.reactionTime = 0;
  cloud.state.unfinishedAnswers = 0;
});

test('lists recommended and own scenes, and switches a timer only as the service does', async ({
  app,
  page,
  cloud,
}) => {
  const timed = { ...scene(cloud, '周末晨起'), timeRule: '0 05 22 1,3,5' };
  const other = (smartId: number, smartName: string, type: string) => ({
    ...timed,
    smartId,
    smartName,
    type,
    timeRule: '',
  });
  home(cloud).boxList = [];
  home(cloud).smartList = [
    scene(cloud, '来客人了'),
    other(90, '旧睡眠', '4'),
    timed,
    scene(cloud, '睡眠管理'),
    other(91, '起床', 'A'),
  ];
  await app.signIn();
  await openTab(app);
  await expect(names(page)).toHaveText(
    '安心离家 回家即享 睡前娱乐 阳光叫醒 防晒节能 极致观影 来客人了 睡眠管理 周末晨起 起床'.split(' '),
  );
  await expect(card(page, '来客人了')).toContainText('待编辑');
  await expect(button(page, '执行来客人了')).toHaveClass(/inert-look/);
  await expect(card(page, '周末晨起')).toContainText(/22:05\s*周一、三、五/);
  await button(page, '周末晨起').click();
  await expect(toast(page, '请先关闭场景后再进行编辑')).toBeVisible();

  const { updateTime } = timed;
  await toggle(page, '周末晨起').click();
  await expect(toast(page, '取消定时')).toBeVisible();
  await expect(toggle(page, '周末晨起')).not.toBeChecked();
  expect(cloud.sent('PUT', `${SMARTS}/5/openFlg`)[0].body).toEqual({
    homeId: 1001,
    smartId: 5,
    openFlg: '0',
    updateTime,
  });

  Object.assign(timed, { updateTime: 1, timeRule: '0 00 06 0' });
  await toggle(page, '周末晨起').click();
  await expect(toast(page, '数据已更新')).toBeVisible();
  await expect(card(page, '周末晨起')).toContainText('只执行一次');

  cloud.answer('PUT /api/apptimer/*', { drop: true });
  await toggle(page, '周末晨起').click();
  await answer(page);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await expect(toggle(page, '周末晨起')).not.toBeChecked();

  // The switch is accepted, but the list does not come again.
  cloud.answer(`GET ${SMARTS}`, { drop: true });
  await toggle(page, '周末晨起').click();
  await answer(page);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await expect(toggle(page, '周末晨起')).toBeChecked();
});

test('runs a scene on two gateways, and says so only when both have done it', async ({
  app,
  page,
  cloud,
}) => {
  const { iuList } = scene(cloud, '安心离家');
  scene(cloud, '来客人了').iuList = iuList!
    .toReversed()
    .map((unit) => ({ ...unit, ctrlJson: { onoff: 1, temp: 19 } }));
  await app.signIn();
  await openTab(app);
  const run = async (times: number) => {
    cloud.answer('POST /api/appcontrol/cmds/onlineStatus', { delay: 500 });
    await button(page, '执行来客人了').click();
    await expect(button(page, '执行来客人了')).toHaveAttribute('aria-busy', 'true');
    await expect(button(page, '执行安心离家')).toHaveAttribute('aria-disabled', 'true');
    await expect(dialog(page)).toContainText(/来客人了\s*确认要执行场景吗？/);
    await dialog(page).getByRole('button', { name: '确认' }).click();
    await expect(page.locator('page-executive-order-modal')).toBeVisible();
    await expect.poll(() => cloud.sent('POST', COMMAND).length).toBe(times);
  };

  await run(1);
  expect(cloud.sent('POST', '/api/appcontrol/cmds/onlineStatus').at(-1)!.body.tiroCodeList).toHaveLength(2);
  const { ctrlType, ctrlList } = cloud.sent('POST', COMMAND)[0].body;
  expect(ctrlType).toBe('VX435');
  expect(ctrlList).toMatchObject([
    { tiroCode: GROUND_FLOOR, pushFlg: true, plcGatewayMac: 'A4C138001001' },
    { tiroCode: FIRST_FLOOR },
  ]);
  expect(JSON.stringify(ctrlList[1])).not.toMatch(/pushFlg|plcGatewayMac/);
  await expect(dialog(page)).toContainText(/来客人了\s*场景已执行/);
  await expect(dialog(page)).toHaveCount(0);

  cloud.answer(`POST ${RESULT}`, { data: [{ moduleResult: '1' }] });
  await run(2);
  await expect(dialog(page, '命令执行失败')).toBeVisible();
  await answer(page);

  await page.locator('page-tabs nav').getByRole('button', { name: '首页' }).click();
  await expect(page.getByRole('article', { name: '沙发区空调' })).toContainText('19℃');
});

test('runs nothing that cannot do its work, and creates a recommended scene once', async ({
  app,
  page,
  cloud,
}) => {
  const sunShade = {
    ...scene(cloud, '睡前娱乐'),
    smartId: 90,
    smartName: '防晒节能',
    type: 'D',
    favoriteFlg: '0',
  };
  home(cloud).smartList!.push(sunShade);
  unitReports(cloud.state, BED_UNIT, { iu29Mode: 4 });
  await app.signIn();
  await openTab(app);
  cloud.state.offlineGateways = [FIRST_FLOOR];
  for (const [name, refusal] of [
    ['防晒节能', '当前场景仅适合夏季场景'],
    ['来客人了', '请先点击场景卡片添加设备'],
    ['安心离家', '请保证场景执行对象在线'],
  ]) {
    await button(page, `执行${name}`).click();
    await expect(toast(page, refusal)).toBeVisible();
  }
  expect(cloud.sent('POST', COMMAND)).toEqual([]);

  cloud.answer(`POST ${SMARTS}`, { delay: 1000 });
  await page.getByRole('button', { name: '元气复苏', exact: true }).evaluate((open: HTMLElement) => {
    open.click();
    open.click();
  });
  await expect(page.locator('page-intelligent')).toBeHidden();
  expect(cloud.bodies('POST', SMARTS)).toEqual([
    { homeId: 1001, smartName: '元气复苏', type: 'A', iuList: [], plcList: [] },
  ]);
});

test('orders, favours and deletes scenes, and the dashboard follows', async ({ app, page, cloud }) => {
  const panel = home(cloud).deviceList![0].plcList!.find(({ plcType }) => plcType === 13)!;
  panel.panel4SmartId = Number(scene(cloud, '来客人了').smartId);
  await app.signIn();
  await openTab(app);
  await button(page, '编辑').click();
  await button(page, '在首页显示来客人了').click();
  await expect(toast(page, '最多收藏4个场景')).toBeVisible();
  await button(page, '在首页显示极致观影').click();
  await expect(card(page, '极致观影')).toContainText('已从首页移除');
  await button(page, '在首页显示防晒节能').click();
  await expect(card(page, '防晒节能')).toContainText('已添加至首页');

  await expect(button(page, '删除安心离家')).toBeDisabled();
  await button(page, '删除来客人了').click();
  await answer(page);
  await expect(card(page, '来客人了')).toHaveCount(0);
  await expect.poll(() => cloud.sent('GET', SMARTS).length).toBe(2);
  expect(panel).toMatchObject({ panel3SmartName: '睡前娱乐', panel4SmartId: null, panel4SmartName: null });

  await button(page, '上移回家即享').click();
  await button(page, '完成').click();
  await expect.poll(() => home(cloud).smartList![0].smartName).toBe('回家即享');
  await page.locator('page-tabs nav').getByRole('button', { name: '首页' }).click();
  await expect(page.locator('app-scene-strip')).toContainText(/回家即享\s*安心离家\s*睡前娱乐\s*防晒节能/);
});

test('puts a timed scene together', async ({ app, page, cloud }) => {
  cloud.state.accessories['4100100100A0'].onoffLamp2 = 1;
  await app.signIn();
  await openTab(app);
  await newScene(page, '添加定时场景', '晚安');
  await finish(page, 'page-add-secen');
  await expect(toast(page, '添加场景失败，时间不能为空')).toBeVisible();

  await button(page, '主灯的开关').click();
  await page.getByRole('button', { name: '点击设置时间' }).click();
  await turnWheels(page, '22:30');
  await page.getByRole('button', { name: '点击设置重复时间' }).click();
  await tick(page, '每周日').click();
  await tick(page, '每周六').click();
  await finish(page, 'page-repeat');
  await expect(page.locator('app-scene-rows')).toContainText(/22：30.*每周六、日/);
  await page.locator('page-add-secen .finish').dblclick();

  await expect(dialog(page, '场景创建成功！')).toBeVisible();
  await expect(card(page, '晚安')).toContainText(/22:30\s*周六~周日/);
  const [{ body }, ...further] = cloud.sent('POST', SMARTS);
  expect(further).toEqual([]);
  expect(body).toMatchObject({ smartName: '晚安', type: '6', openFlg: '1', timeRule: '0 30 22 6,7' });
  expect([body.iuList[0].ctrlJson, body.plcList[0].ctrlJson]).toEqual([
    { onoff: 1, temp: 26, tempUp: 0, tempDown: 0, wind: 3, mode: 1 },
    { onoffLamp1: 0, onoffLamp2: 1, onoffLamp3Minute: 0, onoffLamp4Minute: 0 },
  ]);
});

test('keeps all the input of a new scene that cannot be saved', async ({ app, page, cloud }) => {
  const timed = scene(cloud, '周末晨起');
  for (let more = 1; more < 16; more++)
    home(cloud).smartList!.push({ ...timed, smartId: 100 + more, smartName: `定时${more}` });
  await app.signIn('13800138000', { phone: 'android' });
  await openTab(app);
  await newScene(page, '添加定时场景', '周末晨起');
  await page.getByRole('button', { name: '点击设置时间' }).click();
  await turnWheels(page, '06:00');
  await button(page, '床头空调').click();
  await page.locator('page-iu-detail').getByRole('button', { name: '升高' }).click();
  await button(page, '确认').click();
  const save = async (name: string, refusal: string) => {
    await page.getByLabel('场景名称').fill(name);
    await finish(page, 'page-add-secen');
    await expect(toast(page, refusal)).toBeVisible();
  };
  await save('周末晨起', '场景名称重复');
  await save('晚 安', '不支持输入特殊符号');
  expect(cloud.sent('POST', SMARTS)).toEqual([]);
  await save('晚安', '定时场景数已达上限（16 个）');

  cloud.answer(`POST ${SMARTS}`, { drop: true });
  await finish(page, 'page-add-secen');
  await answer(page);
  await page.evaluate(() => window.phone!.pressBack());
  await expect(dialog(page, '放弃编辑场景？')).toBeVisible();
  await answer(page, '取消');

  home(cloud).smartList!.pop();
  cloud.answer(`POST ${SMARTS}`, { dropAnswer: true });
  await finish(page, 'page-add-secen');
  await answer(page);
  await expect(card(page, '晚安')).toContainText(/06:00\s*只执行一次/);
  expect(scene(cloud, '晚安').iuList![0].ctrlJson.temp).toBe(27);
});

test('sets up a summer scene within what its unit can do', async ({ app, page, cloud }) => {
  home(cloud).smartList = home(cloud).smartList!.filter(({ type }) => type !== 'G');
  home(cloud).deviceList![0].iuList![1].modbus5766 = `${'0000'.repeat(6)}0023${'0000'.repeat(3)}`;
  await app.signIn();
  await openTab(app);
  await button(page, '夏季智能场景').click();
  const [start, stop] = ['启动设定', '停止设定'].map((name) => page.getByRole('button', { name }));
  await start.click();
  await expect(toast(page, '请先选择设备')).toBeVisible();
  await button(page, '添加设备').click();
  await tick(page, '床头空调').click();
  expect(cloud.sent('GET', `/api/apptimer/homes/1001/boxScenes/iuList/G/0/${MONITOR}`)).toHaveLength(1);
  await expect(tick(page, '全热新风机')).toHaveCount(0);
  await finish(page, 'page-auto-secen-add-device');
  await expect(page.getByRole('group', { name: '床头空调' })).toBeVisible();

  await start.click();
  await button(page, '上一个温度高于').click({ clickCount: 9 });
  await expect(page.getByRole('status', { name: '温度高于' })).toHaveText('18℃');
  await page.locator('page-setModule').getByRole('button', { name: '取消' }).click();
  for (const half of [start, stop]) {
    await half.click();
    await button(page, '确定').click();
    await expect(page.locator('page-setModule')).toHaveCount(0);
  }
  await expect(start).toContainText('温度高于26℃，制冷，26℃，低风');
  await expect(stop).toContainText('温度低于23℃，关机');
  await finish(page, 'page-auto-scene-detail');
  await expect(toast(page, '请选择生效时间')).toBeVisible();
  await tick(page, '全天生效').click();
  await page.locator('page-auto-scene-detail .finish').dblclick();

  await expect(page.locator('page-auto-scene-detail')).toHaveCount(0);
  const [{ body }, ...further] = cloud.sent('POST', SMARTS);
  expect(further).toEqual([]);
  expect(body).toMatchObject({ type: 'G', boxCode: MONITOR, openFlg: '0', effectFrom: 0, effectTo: 86340 });
  const { ctrlJson, ...unit } = body.iuList[0];
  expect(ctrlJson).toEqual({ onoff: 1, temp: 26, wind: 3, mode: 1 });
  expect(unit).toMatchObject({ coldMin: 18, onoff: '1', iuType: '01', groupName: '主卧', deviceType: '1' });
  expect(Object.keys(unit).join()).not.toMatch(/\b(mode|wind|temp)\b/);
  expect(body.boxSceneJson).toEqual({
    condBegin: { conditions: [{ field: 'qp_temp', cmp: 'ge', value: 26 }], join: 'OR' },
    condEnd: { conditions: [{ field: 'qp_temp', cmp: 'le', value: 23 }], join: 'AND' },
    endBehaviour: 'OFF',
  });
});

test('a linkage scene whose units did not load keeps them when its hours are changed, and when one is added', async ({
  app,
  page,
  cloud,
}) => {
  const { iuList, boxSceneJson }: SmartScene = structuredClone(scene(cloud, '夏季智能场景'));
  const editor = page.locator('page-auto-scene-detail');
  const sign = editor.getByRole('button', { name: '请求数据出现异常' });
  await app.signIn();
  await openTab(app);
  cloud.answer('GET /api/apphome/homes/:homeId', { drop: true, times: Infinity });
  await button(page, '夏季智能场景').click();
  await expect(sign).toBeVisible();
  await expect(editor.getByRole('button', { name: /添加设备|启动设定|停止设定/ })).toHaveCount(0);
  await page.getByRole('button', { name: '08:00-22:30' }).click();
  await page.getByRole('button', { name: '结束时间' }).click();
  await turnWheels(page, '06:00');
  await finish(page, 'page-time');
  await finish(page, 'page-auto-scene-detail');
  await expect(toast(page, '修改成功')).toBeVisible();
  expect(scene(cloud, '夏季智能场景')).toMatchObject({
    iuList,
    boxSceneJson,
    effectFrom: 8 * 3600,
    effectTo: 30 * 3600,
  });

  await button(page, '夏季智能场景').click();
  await expect(sign).toBeVisible();
  cloud.answer('GET /api/apphome/homes/:homeId', { delay: 1 });
  await sign.click();
  await expect(editor.getByRole('group')).toHaveCount(1);
  cloud.answer('GET /api/apptimer/homes/1001/boxScenes/*', { code: '200' });
  await button(page, '添加设备').click();
  await expect(toast(page, '暂无设备')).toBeVisible();
  cloud.answer('GET /api/apphome/homes/:homeId', { code: '500', times: Infinity });
  await button(page, '添加设备').click();
  const picker = page.locator('page-auto-secen-add-device');
  const again = picker.getByRole('button', { name: '请求数据出现异常' });
  await expect(again).toBeVisible();
  await expect(picker).not.toContainText('已选择');
  cloud.answer('GET /api/apphome/homes/:homeId', { delay: 1 });
  await again.click();
  await expect(picker).toContainText('已选择1个设备');
  await tick(page, '床头空调').click();
  await finish(page, 'page-auto-secen-add-device');
  await expect(editor.getByRole('group')).toHaveCount(2);
  await finish(page, 'page-auto-scene-detail');
  await expect(editor).toHaveCount(0);
  expect(scene(cloud, '夏季智能场景')).toMatchObject({
    iuList: [{ iuId: iuList![0].iuId }, { iuId: BED_UNIT }],
    boxSceneJson,
  });

  await toggle(page, '夏季智能场景').click();
  await expect(dialog(page, '将关闭冬季智能场景，继续打开此场景？')).toBeVisible();
  await answer(page);
  await expect(toggle(page, '夏季智能场景')).toBeChecked();
  await expect(toggle(page, '冬季智能场景')).not.toBeChecked();
});

test('asks for the home itself while the stored one is the former', async ({ app, page }) => {
  await app.signIn();
  await openTab(app);
  const tab = (name: string) => page.locator('page-tabs nav').getByRole('button', { name }).click();
  await tab('服务');
  await page.evaluate(() =>
    localStorage.setItem('homeDetail', localStorage['homeDetail'].replace('1001', '1002')),
  );
  await tab('场景');
  await expect(names(page).first()).toBeVisible();
  await expect(page.getByText('当前家庭下暂无设备，请先添加空调吧。')).toHaveCount(0);
});

test('the demonstration runs and switches scenes, and lets the rest fail quietly', async ({ app, page }) => {
  await app.start();
  await button(page, '功能体验').click();
  await openTab(app);
  await toggle(page, '周末晨起').click();
  await expect(toggle(page, '周末晨起')).not.toBeChecked();
  await button(page, '执行回家即享').click();
  await dialog(page).getByRole('button', { name: '确认' }).click();
  await expect(dialog(page, '场景已执行')).toBeVisible();
  await button(page, '编辑').click();
  await button(page, '在首页显示回家即享').click();
  await button(page, '完成').click();
  await button(page, '夏季智能场景').click();
  await button(page, '添加设备').click();
  await expect(page.getByRole('button', { name: '启动设定' })).toContainText('温度高于28℃，制冷，26℃，低风');
  await expect(page.locator('ion-loading, ion-modal')).toHaveCount(0);
});
