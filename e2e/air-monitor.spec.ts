/*
 * Follows two air monitors, a WiFi and a lite one, from their readings to history, monthly
 * reports, reminder and name. The tests put readings or reports into the cloud's state, open a
 * device at a chosen time where dates matter, and compare the page with the requests that arrived.
 * `cloud.answer` makes a request fail or wait and has to come before the action that sends it. The
 * lite monitor's test begins with readings from the phone's storage instead of the cloud.
 */
import type { Page } from '@playwright/test';
import { monitorReports } from '../cloud/air.ts';
import { monthsBefore } from '../cloud/china-time.ts';
import type { Cloud } from '../cloud/server.ts';
import { expect, test } from './app.ts';
import { button, follow, pressBack, tab, told } from './screen.ts';
import { HOME, openCard, openDevice } from './show-flat.ts';

const WIFI = '582e12';
const LITE = '7c1203';
/**
 * `:boxCode` stands for whichever monitor is asked about, so a count covers both.
 */
const BOX = `/api/appdevice/homes/${HOME}/box/:boxCode`;
/**
 * The last day of a week that begins on Monday 4 March, which is why the week's history is asked
 * for by 2024-03-04.
 */
const SUNDAY = new Date('2024-03-10T15:00+08:00');

const card = (page: Page, name: string) => page.locator('app-reading-card', { hasText: name });
/**
 * What follows `/index/` in the latest history request, such as `1/day/2024-03-10`. It is
 * undefined as long as none was sent, so a check right after a tap has to poll.
 */
const lastHistory = (cloud: Cloud) => cloud.sent('GET', `${BOX}/index/*`).at(-1)?.path.split('/index/')[1];

/**
 * Waits for the previous refresh to end, then drags 300 pixels down in 12 moves, so that the page
 * sees a drag and not a jump. It does not wait for the new readings; the caller does.
 */
async function pull(page: Page): Promise<void> {
  await expect(page.locator('page-control-qp ion-refresher')).not.toHaveClass(/refresher-active/);
  await page.mouse.move(195, 150);
  await page.mouse.down();
  await page.mouse.move(195, 450, { steps: 12 });
  await page.mouse.up();
}

test('the readings say their levels, and lead to their history by day, week and month', async ({
  app,
  cloud,
  page,
}) => {
  monitorReports(cloud.state, WIFI, { co2: 1234, pm25: 151 });
  await openDevice(app, '客厅空气盒子', SUNDAY);
  await expect(card(page, 'CO₂')).toHaveText(/1,234\s*ppm\s*CO₂\s*浓度略高/);
  await expect(card(page, 'PM2.5')).toContainText('重度污染');
  await expect(card(page, 'TVOC')).toBeVisible();
  await expect(page.getByText('电量82%')).toBeVisible();
  // 0 says that no reading is held yet. The array also pins the number of requests to one.
  expect(cloud.sent('GET', `${BOX}/data/latest`)).toMatchObject([{ query: { timestamp: '0' } }]);

  await card(page, 'PM2.5').click();
  await expect(page.locator('app-level-bar i')).toHaveCSS('background-color', 'rgb(204, 0, 104)');
  await expect.poll(() => lastHistory(cloud)).toBe('1/day/2024-03-10');
  const chart = page.getByRole('img', { name: '浓度变化' });
  const loneValues = chart.locator('image');
  await expect(loneValues).toHaveCount(1);

  await tab(page, '周').click();
  await expect(button(page, '2024.03.04-2024.03.10')).toBeVisible();
  await expect(chart).toContainText('周日');
  expect(lastHistory(cloud)).toBe('1/week/2024-03-04');

  await tab(page, '月').click();
  // The days on the axis tell the month: March has a 31, while February 2024 ends at 29. `exact`
  // keeps longer texts that contain these digits out.
  await expect(chart.getByText('31', { exact: true })).toHaveCount(1);
  await button(page, '前一月').click();
  await expect(chart.getByText('31', { exact: true })).toHaveCount(0);
  await expect(chart.getByText('29', { exact: true })).toHaveCount(1);
  expect(lastHistory(cloud)).toBe('1/month/2024-02-01');

  // Meets the request for January. The chart must not keep February's values under the message,
  // and a tap on the error asks again.
  cloud.answer(`GET ${BOX}/index/*`, { code: '500', message: '服务繁忙' });
  await button(page, '前一月').click();
  await expect(page.getByText('服务繁忙')).toBeVisible();
  await expect(loneValues).toHaveCount(0);
  await button(page, /请求数据出现异常/).click();
  await expect(chart).toBeVisible();
  // Choosing the tab that is already open leads from January back to the current month.
  await tab(page, '月').click();
  await expect(button(page, '2024.03')).toBeVisible();

  await tab(page, '日').click();
  await button(page, '2024.03.10').click();
  await expect(page.getByRole('heading', { name: '2024.3' })).toBeVisible();
  expect(lastHistory(cloud)).toBe('1/month/2024-03-01');
  // 11 March is tomorrow for this clock. The tap chooses nothing, and the calendar stays open for
  // the 6th.
  await page.getByRole('button', { name: /^3月11日/ }).click();
  await page.getByRole('button', { name: /^3月6日 \d+$/ }).click();
  await expect(button(page, '2024.03.06')).toBeVisible();
  await expect.poll(() => lastHistory(cloud)).toBe('1/day/2024-03-06');

  await button(page, '了解更多').click();
  await expect(page.getByRole('heading', { name: '什么是PM2.5?' })).toBeVisible();
});

test('past reports come ten at a time, and a page that failed is asked for again', async ({
  app,
  cloud,
  page,
}) => {
  // 23 reports make pages of 10, 10 and 3.
  cloud.state.air[WIFI].reports = monthsBefore(+SUNDAY, 23);
  await openDevice(app, '客厅空气盒子', SUNDAY);
  await button(page, '当前洁净指数').click();
  await button(page, '查看往期').click();
  const rows = page.getByRole('button', { name: /^\d{4}年\d\d月$/ });
  await expect(rows).toHaveCount(10);
  await expect(button(page, '查看往期')).toBeHidden();

  cloud.answer(`GET ${BOX}/report`, { code: '500' });
  const pages = () =>
    cloud.sent('GET', `${BOX}/report`).map(({ query }) => `${query['pageSize']}/${query['pageNum']}`);
  // The wheel turns whatever lies under the mouse, so the mouse has to be over the list first.
  await page.mouse.move(195, 400);
  await expect(async () => {
    // Going up a little first makes the way down a new arrival at the end, which asks for the next
    // page again after a failure.
    await page.mouse.wheel(0, -200);
    await page.mouse.wheel(0, 3000);
    await expect(rows).toHaveCount(23, { timeout: 700 });
  }).toPass();
  // 10/2 stands twice because its first answer was the error; page 3 is asked for only after page
  // 2 has come. Requests beyond the fifth are left open, as the scrolling may repeat.
  expect(pages().slice(0, 5)).toEqual(['10/1', '10/1', '10/2', '10/2', '10/3']);

  await button(page, '2022年05月').click();
  await expect(page.getByRole('heading', { name: '2022年5月空气洁净指数' })).toBeVisible();
  await expect(page.locator('page-qp-clean-report-detail h2')).toHaveText([
    '清洁指数',
    'PM2.5',
    'TVOC',
    'CO₂',
  ]);
  await expect(page.locator('app-chart image')).toHaveCount(4);
  expect(cloud.sent('GET', `${BOX}/report/2022/5`)).toHaveLength(2);

  await expect(rows).toHaveCount(0);
  cloud.state.air[LITE].reports = ['202205'];
  // Opens the report directly. The lite monitor measures PM10 but has no TVOC, so the charts
  // differ from those above.
  await app.open('QpCleanReportDetailPage', {
    homeId: HOME,
    boxCode: LITE,
    subType: '1203',
    yearMonth: '202205',
  });
  await expect(page.getByRole('img', { name: '每日PM10' })).toContainText('μg/m³');
  await expect(page.getByRole('img', { name: '每日TVOC' })).toHaveCount(0);
});

test('a lite monitor that was just bound shows its first readings, until a pull brings newer ones', async ({
  app,
  cloud,
  page,
}) => {
  // Readings as they lie in the phone's storage after binding. They must be on show before the
  // cloud has been asked for any.
  const boxLiteInfo = { temp: '21', humi: 40, pm25: 75, co2: 2000, pm100: 150, timestamp: Date.now() };
  await app.signIn('13800138012', { phone: 'android', stored: { boxLiteInfo, isFirstBindBox: true } });
  await button(page, '床头空气盒子').click();
  await button(page, '可点击卡片查看数据详情').click();
  expect(await app.stored('isFirstBindBox')).toBe(false);
  await expect(page.locator('app-clean-index')).toHaveText(/47\.5\s*每分钟更新一次\s*差/);
  await expect(card(page, 'PM10')).toHaveText(/150\s*μg\/m³\s*PM10\s*良/);
  expect(cloud.sent('GET', `${BOX}/data/latest`)).toEqual([]);

  monitorReports(cloud.state, LITE, { pm100: 421 });
  await pull(page);
  await expect(card(page, 'PM10')).toContainText('严重污染');
  // The pull that fails must leave 421 from the pull before on the card.
  cloud.answer(`GET ${BOX}/data/latest`, { drop: true });
  await pull(page);
  await button(page, '确定').click();
  await expect(page.locator('page-control-qp ion-refresher')).not.toHaveClass(/refresher-active/);
  await expect(card(page, 'PM10')).toContainText('421');
  const timestamps = cloud.sent('GET', `${BOX}/data/latest`).map(({ query }) => Number(query['timestamp']));
  // The first pull sends 0, although the stored readings had a time of their own. The second sends
  // the time of the reading that the first one brought.
  expect(timestamps).toEqual([0, cloud.state.monitors[LITE].timestamp]);

  await button(page, '当前洁净指数').click();
  await button(page, '查看往期').click();
  await expect(page.getByText('往期数据在每月底进行计算，请在下月初进行查看')).toBeVisible();
});

test('the reminder and the name change only when the service takes them', async ({ app, cloud, page }) => {
  await openDevice(app, '客厅空气盒子');
  const reminder = page.getByRole('switch', { name: '空气质量变化提醒' });
  await reminder.click();
  await expect(page.getByText('提醒已开启')).toBeVisible();
  cloud.answer(`PUT ${BOX}/remindFlg`, { drop: true });
  await reminder.click();
  await button(page, '确定').click();
  // The switch was on, and the request to turn it off was lost, so it has to show on again. Both
  // requests are still counted below.
  await expect(reminder).toBeChecked();
  expect(cloud.bodies('PUT', `${BOX}/remindFlg`)).toEqual([{ remindFlg: '1' }, { remindFlg: '0' }]);

  await button(page, '设置').click();
  await expect(page.getByRole('button', { name: /所属房间/ })).toHaveText(
    /客厅\s*共 1 个空调\s*5 个智能设备/,
  );
  await page.getByRole('button', { name: /所属房间/ }).click();
  await expect(page.locator('page-room-detail').getByText('饮水机插座')).toBeVisible();
  await expect(page.getByRole('heading', { name: '详情' })).toBeHidden();
  await pressBack(page);
  const name = page.getByRole('textbox', { name: '设备名称' });
  // The space makes the name invalid. It stays in the field for correcting, and the list of bodies
  // at the end shows that it was not sent.
  await name.fill('沙发 盒子');
  await button(page, '保存').click();
  await expect(page.getByText('不支持输入特殊符号')).toBeVisible();
  await expect(name).toHaveValue('沙发 盒子');
  await name.fill('沙发盒子');
  await button(page, '保存').click();
  await expect(page.getByText('修改成功')).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('heading', { name: '沙发盒子', level: 1 })).toBeVisible();
  expect(cloud.bodies('PUT', BOX)).toEqual([{ boxName: '沙发盒子' }]);
});

test('a new name reaches the dashboard when its pages were left before the answer, lost or not', async ({
  app,
  cloud,
  page,
}) => {
  // The name now on the dashboard. Each round finds the card by it and leaves its own new name for
  // the next.
  let shown = '客厅空气盒子';
  await app.signIn('13800138012', { phone: 'android' });
  for (const [name, dropAnswer] of [
    ['沙发盒子', false],
    ['窗边盒子', true],
  ] as const) {
    await openCard(app, shown);
    await follow(page, '设置');
    await page.getByRole('textbox', { name: '设备名称' }).fill(name);
    // The delay outlasts the way back through both pages. In the second round the cloud takes the
    // name but its answer is lost, and the dashboard must show the new name even so.
    cloud.answer(`PUT ${BOX}`, { delay: 2_500, dropAnswer });
    await button(page, '保存').click();
    await follow(page, '返回', '返回');
    await expect(button(page.locator('page-device'), name)).toBeVisible();
    shown = name;
  }
  await told(page, '保存成功');
});
