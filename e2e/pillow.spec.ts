/*
 * Drives the pillow page through its nights, calendar, hints and settings, against a cloud whose
 * nights are fixed beforehand. openPillow writes the reports, sets the browser's clock to the
 * morning of 10 March 2026 and opens the card, so the expected dates and figures follow from NIGHT
 * and the few scores beside it. Two logs tell what the page did behind the screen: the requests of
 * the cloud, emptied by expectAsked, and the calls of the played phone, emptied by a helper in the
 * test of the intervention.
 */
import type { Page } from '@playwright/test';
import type { Cloud } from '../cloud/server.ts';
import { pillowReports } from '../cloud/sleep.ts';
import type { DaySleepReport } from '../src/core/records/sleep.ts';
import { type App, expect, test } from './app.ts';
import { button, pressBack, tab, toast } from './screen.ts';
import { openCard } from './show-flat.ts';

const MAC = 'C464E3100101';
const REPORT = `/api/appdevice/homes/1001/smartbedroom/${MAC}/sleepreport`;
const TUESDAY = new Date('2026-03-10T08:00+08:00');

/**
 * Takes day and time within March 2026 and gives seconds, not milliseconds; the fixed offset keeps
 * the result the same on a machine in another time zone.
 */
const at = (time: string) => Date.parse(`2026-03-${time}+08:00`) / 1000;
/**
 * Neighbours lie 600 seconds apart: bins(3, 4) gives 3 at 23:00 and 4 at 23:10.
 */
const bins = (...values: number[]) =>
  values.map((value, index) => ({ time: at('09T23:00') + 600 * index, value }));
/**
 * The expected texts rest on these numbers: 22:00 to 22:25 is the 0h25 of falling asleep, 100 +
 * 240 + 85 = 425 minutes the 7h5 of sleep, 3 + 4 the 7 snores and 1 + 1 the 2 interventions.
 * Whoever changes one must change the texts too.
 */
const NIGHT: DaySleepReport = {
  score: 86,
  go_to_bed_time: at('09T22:00'),
  time_start: at('09T22:25'),
  time_end: at('10T06:40'),
  wake_up_time: at('10T06:40'),
  sleep_data: [{ status: 2, start: at('09T22:25'), end: at('10T06:40') }],
  deep: { value: 100, percentage: 20 },
  light: { value: 240, percentage: 50 },
  rem: { value: 85, percentage: 18 },
  heart_beat_avg: 62,
  heart_beat: { time: [22, 23, 0], num: [66, 62, 58] },
  breath_avg: 15,
  breath: { time: [22, 23, 0], num: [16, 15, 14] },
  snore_count: bins(3, 4),
  snore: bins(1, 1),
  body_move: bins(10, 8),
  body_revolve: bins(4),
};

const card = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
const charts = (page: Page) => page.locator('page-pillow app-chart svg');

/** The requests since the last look, in whatever order they arrived. */
async function expectAsked(cloud: Cloud, ...reports: string[]): Promise<void> {
  // Both lists are sorted, so order does not count, but a surplus or repeated request does.
  // Polling is needed because a request may arrive a little after the new date is shown. Emptying
  // the log at the end lets the next call see only newer requests.
  const asked = () => cloud.sent('GET', REPORT).map(({ query }) => `${query['type']} ${query['date']}`);
  await expect.poll(() => asked().sort()).toEqual(reports.sort());
  cloud.requests.length = 0;
}

/**
 * Reports and clock are in place before the sign-in, so the page's first read finds them. On 10
 * March the night shown first is that of the 9th.
 */
async function openPillow(app: App, cloud: Cloud, phoneIs = {}): Promise<void> {
  cloud.state.offlineGateways = [];
  // The service has a clock of its own, and must not make up the other nights of February and March.
  for (let day = 1; day <= 59; day++)
    pillowReports(cloud.state, MAC, new Date(Date.UTC(2026, 1, day)).toISOString().slice(0, 10), null);
  // These must come after the loop, which would otherwise overwrite them with null. Its days run
  // on past the end of February: 28 is 28 February, 29 is 1 March and 59 is 31 March.
  pillowReports(cloud.state, MAC, '2026-03-09', NIGHT);
  pillowReports(cloud.state, MAC, '2026-03-08', { score: 90, heart_beat_avg: 58, breath_avg: 15 });
  pillowReports(cloud.state, MAC, '2026-03-04', { score: 90 });
  await app.page.clock.install({ time: TUESDAY });
  await app.signIn(undefined, { phone: 'android', phoneIs });
  await openCard(app, '知夏的枕头');
}

test('the arrows, the tabs and the calendar lead through nights, weeks and months', async ({
  app,
  cloud,
  page,
}) => {
  await openPillow(app, cloud);
  await expect(page.locator('page-pillow').getByRole('status')).toHaveText('在线');
  await expect(button(page, '2026.03.09')).toBeVisible();
  await expectAsked(cloud, 'DAY 2026-03-09', 'DAY 2026-03-08');

  // Five clicks in one turn of the page leave no time to load between them. From the 9th they lead
  // to the 4th, and only that night and the one before it may be asked for.
  await button(page, '前一天').evaluate((arrow: HTMLElement) => [1, 2, 3, 4, 5].forEach(() => arrow.click()));
  await expect(button(page, '2026.03.04')).toBeVisible();
  await expectAsked(cloud, 'DAY 2026-03-04', 'DAY 2026-03-03');

  // The week does not follow the day view: that one stands on 4 March, but the week shown begins
  // on the 9th. The day view keeps its night meanwhile and comes back to the 4th further down.
  await tab(page, '周').click();
  await expect(button(page, '2026.03.09 - 2026.03.15')).toBeVisible();
  await expect(card(page, '睡眠评分')).toContainText(/最佳睡眠日\s*09 周一/);
  await expect(card(page, '睡眠时间分布')).toContainText('7小时5分钟');
  await expect(charts(page)).toHaveCount(7);
  await expectAsked(cloud, 'WEEK 2026-03-09');

  await tab(page, '月').click();
  await expect(button(page, '2026.03')).toBeVisible();
  // The 4th and the 8th both scored 90. The card names the earlier one, while the calendar further
  // down marks both as best.
  await expect(card(page, '睡眠评分')).toContainText(/最佳睡眠日\s*04 周三/);
  await expect(button(page, '3月8日 90')).toBeVisible();
  await expect(button(page, '3月10日')).toHaveAttribute('aria-current', 'date');
  await expect(card(page, '心率').locator('app-chart')).toContainText('010713192531');
  await expectAsked(cloud, 'MONTH 2026-03-01');

  await tab(page, '日').click();
  await expectAsked(cloud, 'DAY 2026-03-04', 'DAY 2026-03-03');

  await button(page, '2026.03.04').evaluate((date: HTMLElement) => [1, 2].forEach(() => date.click()));
  const calendar = page.locator('app-calendar-modal');
  await expect(calendar).toContainText(/2026\.3\s*日\s*一/);
  await expect(calendar.getByRole('button', { name: '最佳' })).toHaveText([/4\s*90/, /8\s*90/]);
  await expectAsked(cloud, 'MONTH 2026-03-01');
  // The clock stands on 10 March, so this night is still to come. Picking it has no effect: the
  // calendar stays open for the next click, and the check after it allows no DAY request.
  await button(page, '3月11日').click();
  await button(page, '上个月').click();
  await expect(calendar).toContainText('2026.2');
  await expect(button(page, '2月28日')).toHaveAttribute('aria-current', 'date');
  await expectAsked(cloud, 'MONTH 2026-02-01');
  await button(page, '2月10日').click();
  await expect(calendar).toHaveCount(0);
  await expect(button(page, '2026.02.10')).toBeVisible();
  await expectAsked(cloud, 'DAY 2026-02-10', 'DAY 2026-02-09');

  // A night can be picked although the scores of its month were refused.
  cloud.answer(`GET ${REPORT}`, { code: '500' });
  await button(page, '2026.02.10').click();
  await expect(calendar.getByRole('button', { name: '请求数据出现异常' })).toBeVisible();
  await button(page, '2月11日').click();
  await expect(button(page, '2026.02.11')).toBeVisible();
  await button(page, '前一天').click();

  // Scores that come after the user has gone on to another night open nothing.
  cloud.answer(`GET ${REPORT}`, { delay: 1000 });
  // The wait is set up before the clicks, so the response cannot slip by. Both clicks run in one
  // evaluate, which puts the step to another night ahead of the delayed scores.
  const scores = page.waitForResponse(/type=MONTH/);
  await button(page, '2026.02.10').evaluate((date: HTMLElement) => {
    date.click();
    (date.nextElementSibling as HTMLElement).click();
  });
  await (await scores).finished();
  // The absence of the calendar could be confirmed too early; waiting for the week view first
  // gives the late scores time to open it.
  await tab(page, '周').click();
  await expect(card(page, '周睡眠评分')).toContainText('86');
  await expect(calendar).toHaveCount(0);
});

test('a night tells its figures and how they compare, and one without a report tells none', async ({
  app,
  cloud,
  page,
}) => {
  await openPillow(app, cloud);
  await expect(card(page, '日睡眠评分')).toContainText(
    /86\s*极好\s*入睡用时\s*0h25\s*上床时间\s*22:00\s*睡眠时长\s*7h5\s*醒来时间\s*06:40\s*体动评测：正常$/,
  );
  const rows = page.locator('app-reasonable-interval li');
  await expect(rows.first()).toHaveText(/深睡眠\s*1h36\s*20%/);
  await expect(card(page, '打鼾次数')).toContainText(/打鼾次数\s*7\s*干预次数\s*2\s*轻度/);
  await expect(card(page, '平均心率')).toContainText(/62\s*bpm\s*最高\s*66\s*pbm\s*最低\s*58\s*pbm\s*正常/);
  await expect(card(page, '平均心率').getByRole('img', { name: '比前一晚高' })).toBeVisible();
  // The name matches as a part, so neither higher nor lower may appear: 15 breaths stand against
  // 15 the night before, while the heart beat of 62 stands against 58.
  await expect(card(page, '平均呼吸频率').getByRole('img', { name: '比前一晚' })).toHaveCount(0);
  await expect(card(page, '微小体动').getByRole('img', { name: '比前一晚低' })).toBeVisible();
  await expect(charts(page)).toHaveCount(5);

  await button(page, '后一天').click();
  await expect(page.getByText('暂无睡眠质量数据')).toHaveCount(5);
  await expect(rows).toHaveText([/深睡眠\s*0h0\s*0%/, /浅睡眠\s*0h0\s*0%/, /REM\s*0h0\s*0%/]);
  // Figures inside list items are left out, because they show zeros for a missing report where the
  // fifteen others show dashes.
  await expect(page.locator('app-day .figure:not(li *)')).toHaveText(Array(15).fill('--'));
  await expect(card(page, '日睡眠评分')).toContainText('体动评测：--');
});

test('without Bluetooth the reports load, and without a network no figure stays under another date', async ({
  app,
  cloud,
  page,
}) => {
  await openPillow(app, cloud, { bluetooth: false });
  await expect(page.locator('page-pillow').getByRole('status')).toHaveText('离线');
  await expect(card(page, '日睡眠评分')).toContainText('86');

  // Two answers are dropped because the day view asks for two reports; the way back to the 9th is
  // then served again.
  cloud.answer(`GET ${REPORT}`, { drop: true, times: 2 });
  await button(page, '前一天').click();
  await page.locator('ion-modal').getByRole('button').click();
  await expect(page.getByText('请求数据出现异常')).toBeVisible();
  await expect(card(page, '日睡眠评分')).toHaveCount(0);
  await expect(page.locator('ion-loading, page-pillow [aria-busy=true]')).toHaveCount(0);

  await button(page, '后一天').click();
  await expect(card(page, '日睡眠评分')).toContainText('86');
});

const HINTS = {
  日: {
    日睡眠评分说明: '什么是睡眠评分?',
    睡眠周期说明: '什么是睡眠周期表?',
    睡眠建议: '分析与建议',
    打鼾次数说明: '打鼾及干预图标如何解读?',
    平均心率说明: '睡眠中的心率',
    平均呼吸频率说明: '睡眠中的呼吸频率',
    微小体动说明: '体动是更加直接',
  },
  ...Object.fromEntries(
    ['周', '月'].map((period) => [
      period,
      {
        [`${period}睡眠评分说明`]: `为什么${period}报告`,
        睡眠评分说明: `每${period}睡眠评分概览表`,
        睡眠时间分布说明: `什么是${period}睡眠时间分布表?`,
        睡眠周期分布说明: `睡眠周期表的${period}表`,
        打鼾干预说明: `鼾声次数及干预${period}报告`,
        心率说明: new RegExp(`${period}体征统计.*最低心率`),
        呼吸频率说明: new RegExp(`${period}体征统计.*最低呼吸频率`),
        体动说明: new RegExp(`${period}体征统计.*翻身`),
      },
    ]),
  ),
};

for (const [period, hints] of Object.entries(HINTS)) {
  test(`every hint of the view "${period}" opens its explanation`, async ({ app, cloud, page }) => {
    test.slow();
    await openPillow(app, cloud);
    await tab(page, period).click();
    const explanation = page.locator('page-know-more');
    for (const [hint, text] of Object.entries(hints)) {
      await button(page, hint).click();
      await expect(explanation).toContainText(text);
      await expect(explanation.locator('article app-picture:empty')).toHaveCount(0);
      await button(page, '返回').last().click();
      await expect(explanation).toHaveCount(0);
    }
  });
}

test('the snore intervention is tuned, remembered, and not switched without a connection', async ({
  app,
  cloud,
  page,
}) => {
  test.slow();
  // Reading the log also empties it, so a call whose result is thrown away serves to forget what
  // came before.
  const calls = () =>
    page.evaluate(() => window.phone!.calls.splice(0).map(({ operation, args }) => [operation, ...args]));
  const knob = page.getByRole('slider');
  const strength = page.locator('page-adjust .figure');
  await openPillow(app, cloud);
  await button(page, '设置').click();
  await expect(page.locator('page-device-set').getByRole('status')).toHaveText('82%');
  const adjust = page.getByRole('button', { name: '调节干预强度' });
  await adjust.click();
  await expect(strength).toHaveText('50');
  await expect(knob).toHaveCSS('top', '150px');

  await calls();
  await knob.hover();
  await page.mouse.down();
  const track = (await page.locator('app-strength-slider').boundingBox())!;
  // At 50 the knob stands at 150 px, and 100 px gives 67, as on a scale of 300 px counted from
  // below: 200 / 300 = 0.667.
  await page.mouse.move(track.x + 60, track.y + 100);
  await page.mouse.up();
  await expect(strength).toHaveText('67');
  await expect(toast(page, '设置成功')).toBeVisible();
  expect(await calls()).toEqual([
    ['deviceStateIsDisconnected', MAC],
    ['settingBluetoothShakesV', MAC, '67'],
  ]);

  await expect(page.locator('ion-loading')).toHaveCount(0);
  await pressBack(page);
  await expect(knob).toHaveCount(0);
  await adjust.click();
  await expect(strength).toHaveText('67');

  await page.evaluate(() => void (window.phone!.pillows[0].isConnected = false));
  await calls();
  await page.getByRole('switch').click();
  await expect(toast(page, '设备已经失去连接...设置失败')).toBeVisible();
  await expect(page.getByRole('switch')).not.toBeChecked();
  expect(await calls()).toEqual([['deviceStateIsDisconnected', MAC]]);
});

test('a new name from the settings becomes the title', async ({ app, cloud, page }) => {
  await openPillow(app, cloud);
  await button(page, '设置').click();
  await page.getByRole('textbox', { name: '设备名称' }).fill('新枕头');
  await button(page, '保存').click();
  await expect(page.getByRole('heading', { name: '新枕头' })).toBeVisible();
});
