/*
 * Walks through the demonstration by a table: a way's buttons are pressed, its page is checked,
 * the ways beyond are walked, and the back button must then bring the former page out again. One
 * test runs for each subject of the table, and a last one tries pretended commands, the change of
 * homes and the exit. All of them start through `enter`, whose list goes on filling while the
 * browser works, so it has to be compared after the steps it should judge.
 */
import type { Page } from '@playwright/test';
import { mapPaths } from '../cloud/paths/map.ts';
import { matchPath } from '../cloud/routing.ts';
import { type App, expect as expectSoon, test } from './app.ts';
import { button, pressBack, tap } from './screen.ts';

/** The buttons that lead to a page, its selector without "page-", and the ways that lead on from there. */
type Way = [buttons: string | RegExp | (string | RegExp)[], page: string, further?: Way[]];

const settings: Way[] = [['设置', 'device-set']];
const roomOfSample: Way[] = [['设置', 'device-set', [[/^客厅/, 'room-detail']]]];
const scanner: Way[] = [
  ['输入智能卡号', 'manual-input'],
  ['忘记智能卡号？', 'lose-code'],
];

/**
 * A key ends up in a test's title, and each subject gets a test with a fresh start. The second
 * entry names the page that the tab opens and that the ways set out from. Where a way has several
 * buttons, one page is awaited after all of them: 注销账号 and 确认 together lead to
 * `application-cancellation`.
 */
const WALKS: Record<string, [tab: string, page: string, ways: Way[]]> = {
  devices: [
    '首页',
    'device',
    [
      ['沙发区空调', 'control', settings],
      ['全热新风机', 'control-full-heat', settings],
      ['客厅灯', 'control-plc', roomOfSample],
      ['客厅窗帘', 'control-plc'],
      ['加湿器插座', 'control-plc'],
      ['知夏的枕头', 'pillow', settings],
      ['除湿智能场景', 'auto-scene-detail', [[/点击设置时间/, 'time']]],
      ['房间管理', 'room', [['房间管理', 'room-manage']]],
      ['语音控制', 'voice'],
    ],
  ],
  homes: [
    '首页',
    'device',
    [
      [
        ['云栖小院', '家庭管理'],
        'family',
        [
          [
            /^云栖小院/,
            'family-detail',
            [
              [/^家庭位置/, 'address-update'],
              ['移交管理员', 'remove-admin'],
              ['邀请成员', 'member-add'],
              ['房间管理', 'room'],
              [/^插座耗电量/, 'elec-info'],
            ],
          ],
          [/^爸妈家/, 'family-detail'],
          [/^新房/, 'family-detail'],
          [/^湖边小屋/, 'family-detail'],
          ['新建家庭', 'family-add'],
          ['扫码加入家庭', 'scan'],
        ],
      ],
      [
        ['添加', '添加设备'],
        'binding',
        [
          ['空调', 'bind-nb', [['下一步', 'scan-nb-code', scanner]]],
          ['智能枕', 'bind-zuzov'],
          ['青萍空气检测仪', 'bind-box'],
          ['青萍空气检测仪lite', 'bind-box-lite'],
        ],
      ],
    ],
  ],
  scenes: [
    '场景',
    'intelligent',
    [
      ...['防晒节能', '安心离家', '回家即享', '极致观影', '来客人了', '阳光叫醒'].map((name): Way => [
        name,
        'scene-detail',
      ]),
      [
        '添加',
        'add',
        [
          [/添加手动场景/, 'add-secen', [['添加设备', 'add-device']]],
          [/添加定时场景/, 'add-secen', [[/点击设置重复时间/, 'repeat']]],
          ['如何添加场景?', 'demonstration-intelligence'],
        ],
      ],
    ],
  ],
  service: [
    '服务',
    'serve',
    [
      ['在线报修', 'repair', [['扫描制造编号', 'scan-nb-code']]],
      ['我的报修', 'maintenance'],
      [
        '保养服务',
        'maintenance-service',
        [[/^标准保养预约/, 'reservation-maintenance', [['申请预约', 'appointment-application']]]],
      ],
      ['我的预约', 'my-reserve'],
      ['故障查询', 'fault-inquiry'],
      ['服务政策', 'policy'],
      ['App功能指引', 'demonstration', [['家庭共享', 'demonstration-home-share']]],
      ['用户反馈', 'user-feedback'],
    ],
  ],
  account: [
    '我的',
    'my',
    [
      [
        '修改资料',
        'setting',
        [
          [/^姓名/, 'revise-realname'],
          [/^昵称/, 'revise-name'],
          [/^性别/, 'revise-sex'],
          [/^手机号码/, 'revise-input-phone'],
          [['注销账号', '确认'], 'application-cancellation', [['《重要提醒》', 'important-note']]],
        ],
      ],
      [/^消息中心/, 'device-message', [[/^设备故障/, 'message-detail']]],
      [
        /^关于/,
        'about',
        [
          [/^设备版本信息/, 'equipment-information'],
          ['《软件使用条款》', 'user-agreement'],
        ],
      ],
      ['设置', 'translate-list'],
    ],
  ],
};

/** These ask before they are given up. */
const FORMS = ['add-secen', 'repair', 'appointment-application', 'user-feedback'];

// Far less than the half minute after which an indicator gives up by itself.
const expect = expectSoon.configure({ timeout: 15_000 });
// A walk visits many pages in one test, and each wait may last 15 seconds, so the whole needs far
// more time than a single check.
test.describe.configure({ timeout: 300_000 });
// Without a limit of its own, a click on a missing button would wait until the whole test runs out
// of time.
test.use({ actionTimeout: 15_000 });

const isForTheMap = (path: string) =>
  Object.keys(mapPaths).some((route) => matchPath(route.split(' ')[1], path));

/** Starts the demonstration. What comes back tells of all that has gone wrong since. */
async function enter(app: App): Promise<string[]> {
  const { page } = app;
  const faults: string[] = [];
  await app.start({ phone: 'android' });
  await button(page, '功能体验').click();
  // The listeners are added after the click, so what the start itself logs or requests is not held
  // against the demonstration.
  page.on('pageerror', (error) => faults.push(String(error)));
  page.on('console', (line) => line.type() === 'error' && faults.push(line.text()));
  page.on('request', (request) => {
    // Requests to other ports are passed over. The map's routes are written as method, space,
    // path, and the path alone is compared, so a map path is allowed with whatever method.
    const { port, pathname } = new URL(request.url());
    if (port === '8101' && !isForTheMap(pathname)) faults.push(`asks for ${pathname}`);
  });
  await expect(button(page, '沙发区空调')).toBeVisible();
  return faults;
}

/** The page has come in, nothing covers it, and it shows no missing value. */
async function shows(page: Page, name: string): Promise<void> {
  // Several pages of one name may be in the document, and a locator that finds more than one fails
  // on `toBeVisible`. The last one is taken.
  const shown = page.locator(`page-${name}`).last();
  await expect(shown).toBeVisible();
  // `nth` counts from 0, so this asks that there be no second visible page in the same `ion-nav`.
  // While one page slides over another both are visible, and the check waits for that to end.
  await expect(page.locator(`ion-nav:has(> page-${name}) > .ion-page:visible`).nth(1)).toHaveCount(0);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  // The spinner inside a refresher is left out, as it does not tell of content still loading.
  await expect(shown.locator('ion-spinner:visible:not(ion-refresher *)')).toHaveCount(0);
  // This passes as soon as the words are gone: a missing value may flash up while data arrives,
  // but must not stay.
  await expect(shown).not.toContainText(/undefined|NaN|null/);
}

/**
 * Goes depth first and expects `from` to be showing. For 客厅灯 it opens `control-plc`, `device-set`
 * and `room-detail`, then goes back three times. As every round ends on `from` again, the next way
 * can start from there.
 */
async function walk(page: Page, from: string, ways: Way[]): Promise<void> {
  for (const [buttons, to, further = []] of ways) {
    await test.step(`${buttons}`, async () => {
      // A single button and a list of them become the same flat list.
      await tap(page, ...[buttons].flat());
      await shows(page, to);
      await walk(page, to, further);
      await pressBack(page);
      // Going back from a form opens a question first. Unless it is confirmed the form stays, and
      // the count below never reaches zero.
      if (FORMS.includes(to))
        await page
          .getByRole('alertdialog')
          .getByRole('button', { name: /^确[认定]$/ })
          .click();
      // The page must have left the document, not just be hidden. For this reason a way must not
      // lead to a page that is already open further up: the outer one would still be counted.
      await expect(page.locator(`page-${to}`)).toHaveCount(0);
      await shows(page, from);
    });
  }
}

for (const [subject, [tab, root, ways]] of Object.entries(WALKS)) {
  test(`the demonstration's pages open and close by themselves: ${subject}`, async ({ app, page }) => {
    const faults = await enter(app);
    await page.locator('page-tabs nav').getByRole('button', { name: tab }).click();
    await shows(page, root);
    await walk(page, root, ways);
    // A plain comparison that does not wait, so it comes after the last way back.
    expect(faults).toEqual([]);
  });
}

test('the demonstration pretends to obey, shows each of its homes, and ends', async ({ app, page }) => {
  const faults = await enter(app);
  const notice = page.getByRole('alertdialog');
  await tap(page, '小书桌空调的开关');
  await expect(page.getByText('命令已发送，状态稍后更新')).toBeVisible();
  await expect(notice).toHaveCount(0);
  await tap(page, '回家即享', '确认');
  await expect(page.getByText('场景已执行')).toBeVisible();
  await expect(notice).toHaveCount(0);

  const homes = ['云栖小院', '爸妈家', '新房', '湖边小屋'];
  // `index` runs one behind `home` because the first name was cut off. In round 0 the button bears
  // homes[0], 云栖小院, and 爸妈家 is picked; in round 2 it bears 新房, and 湖边小屋 is picked.
  for (const [index, home] of homes.slice(1).entries()) {
    await tap(page, homes[index], home);
    await expect(page.getByRole('heading', { name: home, level: 1 })).toBeVisible();
    await shows(page, 'device');
  }
  await tap(page, '我的', '退出试用');
  // Compared before the exit is confirmed, since what the app requests on its way to the login no
  // longer belongs to the demonstration.
  expect(faults).toEqual([]);
  await tap(page, '确认');
  await expect(button(page, '登录')).toBeVisible();
});
