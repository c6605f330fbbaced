/*
 * Plays the journeys of the service tab in a browser against a test cloud, from reporting a fault
 * to booking maintenance, moving a visit and grading a repair. The form helpers bring a page to a
 * known state; a test then checks both what the page says and which queries reached the cloud.
 * Faults such as a lost or late answer are set with `cloud.answer` before the tap that sends the
 * request. Because `openService` starts the clock on 8 March 2027 and the helpers fill in fixed
 * values, whole queries can be compared, signature included. The last test leaves the pages out
 * and asks the server directly.
 */
import type { Page } from '@playwright/test';
import { servicePath } from '../cloud/paths/service/service-methods.ts';
import { regions } from '../cloud/sample/regions.ts';
import {
  chooseRegion,
  fillCustomer,
  fillRepair,
  openService,
  queries,
  route,
  turnWheels,
} from './after-sales.ts';
import { expect, test } from './app.ts';
import { button, exactToast, field, follow, heading, swipeBack, watchRequests } from './screen.ts';
import { letTimePass } from './time.ts';

/**
 * The ids that 浙江省, 杭州市 and 西湖区 turn into when a form is sent. They must go with the names that
 * `fillCustomer` chooses.
 */
const HZ = 'province_id=330000&city_id=330100&region_id=330106';
/**
 * Decoded, as `queries` returns it. The phone number is the one `openService` signs in with; no
 * helper types it.
 */
const CUSTOMER = `customer_name=林知夏&telephone=13800138000&${HZ}`;

// These journeys fill in whole forms.
test.slow();

/**
 * Matches part of the text, so the text must be found in a single card before it can be tapped.
 */
const card = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text });
/**
 * The name matches in part, so 受理中 also finds the tab while it reads 受理中2.
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name });

// The hyphen in 8-2 makes the form refuse the address before anything is sent. With 8号 the same
// form goes through.
test('a fault is reported once, and then waits in the list', async ({ app, page, cloud }) => {
  await openService(app, cloud);
  await fillRepair(page, '云栖路8-2');
  await expect(field(page, '手机')).toHaveValue('13800138000');
  await expect(page.getByRole('radio', { name: '女士' })).toBeChecked();
  await button(page, '确认报修').click();
  await expect(exactToast(page, '不支持输入特殊符号')).toBeVisible();
  expect(queries(cloud, 'setRepairData')).toEqual([]);

  await field(page, '详细地址').fill('云栖路8号');
  // The order arrives, and the list shows that it did.
  cloud.answer(route('setRepairData'), { dropAnswer: true });
  // Both clicks run in one call inside the page, so no answer and no redrawing can come between
  // them. Two Playwright clicks would leave time for that.
  await button(page, '确认报修').evaluate((confirm: HTMLElement) => [confirm.click(), confirm.click()]);
  await expect(page.getByRole('alertdialog', { name: '报修成功' })).toBeVisible();
  await expect(page.locator('page-repair')).toHaveCount(0);
  // One entry proves that the second click sent nothing. The visit falls on 9 March, the day after
  // the clock's date, because `fillRepair` confirms those wheels as they stand. Note the two date
  // forms: hyphens for the purchase, slashes for the visit.
  expect(queries(cloud, 'setRepairData')).toEqual([
    `${CUSTOMER}&address=云栖路8号&model_id=&fault_desc=不制冷&series_no=&make_no=&buy_date=2024-05-01&repair_date=2027/03/09&repair_time_interval=上午&sex=女&origin_flag=9&time=&sign=167ed29f56b507177b128cea`,
  ]);

  // One read comes before the order goes out and one after its answer was lost. The second is how
  // the form learns that the order arrived.
  expect(queries(cloud, 'getWbServiceList')).toHaveLength(2);

  await follow(page, '我的报修');
  // The first count is the sum of the others: 2 + 1 + 1 + 1 = 5, with the new order among the 2.
  await expect(page.getByRole('tab')).toHaveText(['全部5', '受理中2', '派工中1', '服务中1', '待评价1']);
  await expect(page.getByRole('article')).toHaveCount(6);
  await tab(page, '受理中').click();
  await expect(card(page, '2027-03-09 上午')).toContainText('报修工单编号：生成中');
  expect(queries(cloud, 'getWbServiceList').at(-1)).toBe(
    'phoneNumber=13800138000&brand_id=QM&time=&sign=1149c2fae227b393533f41cf',
  );
  // Lists the requests that carry the header, so a failure shows which ones they were.
  expect(cloud.sent('GET', /REZIVOR/).filter(({ headers }) => headers.authorization)).toEqual([]);

  await card(page, '2027-03-09 上午').click();
  // The `s` flag lets the dots run across line breaks, so one pattern checks the fields and their
  // order.
  await expect(page.locator('page-service-schedule main')).toContainText(
    /受理中.*生成中.*浙江省杭州市西湖区云栖路8号.*机型\s*未填写.*2024-05-01.*不制冷.*2027\/03\/09 上午/s,
  );
});

test('the region is only what was meant, and a scanned number only one that fits', async ({
  app,
  page,
  cloud,
}) => {
  await openService(app, cloud, { phone: 'android' });
  await follow(page, '在线报修');
  const region = button(page, /^所在地区/);
  // Two quick taps open one picker.
  await expect(page.locator('page-repair main')).not.toHaveAttribute('inert');
  // `click()` inside the page skips Playwright's checks that the row is ready, hence the wait for
  // `inert` above. A second picker would be caught by `turnWheels`, which ends only when none is
  // left.
  await region.evaluate((row: HTMLElement) => [row.click(), row.click()]);
  await turnWheels(page);
  await expect(exactToast(page, '请输入完整的省市区')).toBeVisible();
  await expect(region).toContainText('请选择所在地区');
  await chooseRegion(page, { 省份: '江苏省', 城市: '南京市', 区县: '鼓楼区' });
  await region.click();
  // A trial click waits until the picker stands still, but does not press the button.
  await button(page, '确定').click({ trial: true });
  const wheel = (name: string) => page.getByRole('listbox', { name }).getByRole('option', { selected: true });
  // Another province empties the two wheels that depend on it. Going back to 江苏省 does not bring
  // 南京市 back, so city and district are turned again below.
  await page.getByRole('option', { name: '浙江省' }).dispatchEvent('click');
  await expect(wheel('城市')).toHaveText('请选择');
  await expect(wheel('区县')).toHaveText('请选择');
  await page.getByRole('option', { name: '江苏省' }).dispatchEvent('click');
  await turnWheels(page, { 城市: '南京市', 区县: '鼓楼区' });
  // 徐州市 has a district of the same name.
  await chooseRegion(page, { 城市: '徐州市' });
  // Turning the city empties the district, even though the new city has a 鼓楼区 too. What was
  // confirmed is therefore incomplete, and the earlier region stays.
  await expect(region).toContainText(/南京市\s*鼓楼区/);

  // The code is shown again until the form is back, since the first one may come before the
  // scanner listens. The short timeout leaves room for those repeats.
  const scan = async (code: string) => {
    await follow(page, '扫描制造编号');
    await expect(async () => {
      await page.evaluate((text) => window.phone!.showCode(text), code);
      await expect(field(page, '制造编号')).toBeVisible({ timeout: 1000 });
    }).toPass();
  };
  await scan('A24051800126');
  await expect(field(page, '制造编号')).toHaveValue('A24051800126');
  // One character short: 11 where the accepted number has 12. The refusal also clears the number
  // that was there before, but leaves the region alone.
  await scan('A2405180012');
  await expect(exactToast(page, '请扫描或输入正确的设备制造编号')).toBeVisible();
  await expect(field(page, '制造编号')).toHaveValue('');
  await expect(region).toContainText(/南京市\s*鼓楼区/);

  await field(page, '故障描述').click();
  await page.evaluate(() => window.phone!.showKeyboard(300));
  const confirm = (await button(page, '确认报修').boundingBox())!;
  const fault = (await field(page, '故障描述').boundingBox())!;
  // The keyboard covers the lowest 300 pixels. In a viewport 800 high, the button would have to
  // end above 500, and the field above the button.
  expect(confirm.y + confirm.height).toBeLessThan(page.viewportSize()!.height - 300);
  expect(fault.y + fault.height).toBeLessThan(confirm.y);
  await page.evaluate(() => window.phone!.hideKeyboard());

  await page.evaluate(() => window.phone!.pressBack());
  await page.getByRole('alertdialog', { name: '放弃报修？' }).getByRole('button', { name: '确认' }).click();
  await expect(page.locator('page-repair')).toHaveCount(0);
});

test('the regions are asked for again when their wheels open without them', async ({ app, page, cloud }) => {
  await openService(app, cloud);
  // The first loss meets the request made as the form opens, the second the one made by tapping
  // the row. The third, from `chooseRegion`, gets through, which makes the 3 counted at the end.
  cloud.answer(route('getRegion'), { drop: true, times: 2 });
  await follow(page, '在线报修');
  await button(page, /^所在地区/).click();
  await expect(exactToast(page, '请检查网络状态')).toBeVisible();
  await turnWheels(page);
  await chooseRegion(page, { 省份: '浙江省', 城市: '杭州市', 区县: '西湖区' });
  await expect(button(page, /^所在地区/)).toContainText(/杭州市\s*西湖区/);
  expect(queries(cloud, 'getRegion')).toHaveLength(3);
});

for (const phone of ['android', 'ios'] as const) {
  test(`a form whose order hangs can be left, and its outcome is told all the same (${phone})`, async ({
    app,
    page,
    cloud,
  }) => {
    await openService(app, cloud, { phone });
    await fillRepair(page);
    // The order itself reaches the cloud at once; its answer is what hangs.
    cloud.answer(route('setRepairData'), { answerDelay: 40_000 });
    await button(page, '确认报修').click();
    await expect.poll(() => queries(cloud, 'setRepairData')).toHaveLength(1);
    // 31 of the 40 seconds, so the form is left while the answer is still out. The poll above
    // makes sure that the order was sent before the time moves.
    await letTimePass(31_000, cloud, page);
    await button(page, '返回').click();
    await button(page.getByRole('alertdialog', { name: '放弃报修？' }), '确认').click();
    await expect(page.locator('page-repair')).toHaveCount(0);
    // The notice goes by itself.
    await expect(async () => {
      // Small steps, so that the notice cannot come and go between two looks. `isVisible` looks
      // once and does not wait, which leaves the repeating to `toPass`.
      await letTimePass(1000, cloud, page);
      expect(await page.getByRole('alertdialog', { name: '报修成功' }).isVisible()).toBe(true);
    }).toPass();
  });
}

/**
 * The key completes the test's title. `orders` is both the number of orders expected at the cloud
 * and the number of success notices.
 */
const ENDINGS: Record<string, { end: (page: Page) => Promise<void>; orders: number }> = {
  'is given up is never sent': {
    end: async (page) => {
      await button(page, '返回').click();
      await button(page.getByRole('alertdialog', { name: '放弃报修？' }), '确认').click();
    },
    orders: 0,
  },
  'closes with its home is sent all the same': {
    // Here the app closes the form because of a message, not the user by a decision, so the order
    // still counts as wanted.
    end: (page) =>
      page.evaluate(() => window.phone!.receiveMessage({ msgType: '2', msg: '您已被移出家庭', homeId: 99 })),
    orders: 1,
  },
};
for (const [name, { end, orders }] of Object.entries(ENDINGS)) {
  test(`an order whose form waits for the list and ${name}`, async ({ app, page, cloud }) => {
    await openService(app, cloud, { phone: 'android' });
    await fillRepair(page);
    // The form reads the list before it sends the order, so a slow list holds the order back.
    cloud.answer(route('getWbServiceList'), { answerDelay: 40_000 });
    await button(page, '确认报修').click();
    await expect.poll(() => queries(cloud, 'getWbServiceList')).toHaveLength(1);
    await letTimePass(31_000, cloud, page);
    await end(page);
    await page.clock.runFor(1000);
    await expect(page.locator('page-repair')).toHaveCount(0);
    // Set up before the time moves, or the event could pass unseen. 31 and 10 seconds together go
    // beyond the 40 of the answer.
    const answer = page.waitForEvent('requestfinished', (request) => /getWbServiceList/.test(request.url()));
    const untilQuiet = watchRequests(page);
    await letTimePass(10_000, cloud, page);
    await answer;
    // An order would go out only after the list's answer. Counting before the requests have
    // settled would find 0 even if one were about to be sent.
    await untilQuiet();
    expect(queries(cloud, 'setRepairData')).toHaveLength(orders);
    await expect(page.getByRole('alertdialog', { name: '报修成功' })).toHaveCount(orders);
  });
}

test('the wheels of the regions do not come over the question whether to give the form up', async ({
  app,
  page,
  cloud,
}) => {
  await openService(app, cloud);
  // Without this loss the form would already hold the regions, and tapping the row would have
  // nothing to wait for.
  cloud.answer(route('getRegion'), { drop: true });
  await follow(page, '在线报修');
  await expect(page.locator('page-repair main')).not.toHaveAttribute('inert');
  cloud.answer(route('getRegion'), { answerDelay: 5000 });
  const region = button(page, /^所在地区/);
  await region.click();
  await button(page, '返回').click();
  const question = page.getByRole('alertdialog', { name: '放弃报修？' });
  await expect(question).toBeVisible();
  // Brings the late answer in while the question is still open.
  await letTimePass(5000, cloud, page);
  await expect(page.locator('page-repair main')).not.toHaveAttribute('inert');
  await button(question, '取消').click();
  // Looked at after the question is gone, so wheels that were merely put off until then would be
  // found too.
  await expect(page.locator('app-wheel-picker')).toHaveCount(0);
  await chooseRegion(page, { 省份: '浙江省', 城市: '杭州市', 区县: '西湖区' });
  await expect(region).toContainText(/杭州市\s*西湖区/);
});

test('a swipe does not give a form up', async ({ app, page, cloud }) => {
  await openService(app, cloud, { phone: 'ios' });
  await follow(page, '在线报修');
  await field(page, '故障描述').fill('不制冷');
  // The question can still be raised afterwards, which shows that the swipe left the form open.
  await swipeBack(page);
  await button(page, '返回').click();
  await button(page.getByRole('alertdialog', { name: '放弃报修？' }), '确认').click();
  await expect(page.locator('page-repair')).toHaveCount(0);
});

test('maintenance is booked and called off', async ({ app, page, cloud }) => {
  await openService(app, cloud);
  await follow(page, '保养服务');
  await expect(button(page, /^延保服务/)).toBeDisabled();
  await follow(page, /^标准保养预约/);
  await expect(page.getByText('300元/次')).toBeVisible();
  expect(cloud.sent('GET', '/policies/5/0')).toHaveLength(1);
  await follow(page, '申请预约');
  await fillCustomer(page);
  await field(page, '项目地址').fill('云栖路8号(东门)');
  await button(page, '确认预约').click();
  await expect(exactToast(page, '预约成功')).toBeVisible();
  await expect(page.locator('page-appointment-application')).toHaveCount(0);
  expect(queries(cloud, 'setBespeakServiceData')).toEqual([
    `${CUSTOMER}&address=云栖路8号(东门)&service_type=2&prod_code=&other_require=&origin_flag=11&time=&sign=be43cfce4c2c7dc3bce6c739`,
  ]);
  // Looks at the raw query, because `queries` decodes and would hide the difference.
  // `encodeURIComponent` leaves parentheses as they are, so they need escaping of their own.
  expect(cloud.sent('GET', servicePath('setBespeakServiceData'))[0].search).toMatch(/%28.*%29&/);

  await follow(page, '返回');
  await follow(page, '返回');
  await follow(page, '我的预约');
  await expect(card(page, '东门')).toContainText(/待受理.*138\*{4}8000/);
  await follow(page, /东门/);
  // Holds the answer long enough to return to the list, where the card must first show the old
  // status and then change by itself.
  cloud.answer(route('delBespeakOrder'), { delay: 3000 });
  await button(page, '在线退订').click();
  await button(page, '确认').click();
  await follow(page, '返回');
  await expect(card(page, '东门')).toContainText('待受理');
  await expect(exactToast(page, '在线退订成功')).toBeVisible();
  await expect(card(page, '东门')).toContainText('已完成');
  // The signature is left open here; just the order, the phone number and the start of the rest
  // are compared.
  expect(queries(cloud, 'delBespeakOrder')).toEqual([
    expect.stringMatching(/^wb_id=8001&phones=13800138000&time=&sign=/),
  ]);
  await follow(page, /东门/);
  await expect(page.getByText('您的预约申请已取消')).toBeVisible();
  await expect(page.locator('page-reserve-detail .footer')).toHaveCount(0);
});

test('each kind of reservation is read when its tab is chosen, and lands on its own slide', async ({
  app,
  page,
  cloud,
}) => {
  await openService(app, cloud);
  await follow(page, '我的预约');
  await expect(card(page, 'BY')).toHaveCount(5);
  let release!: () => void;
  // The executor runs at once, so `release` is set before it is used. The `!` tells the compiler
  // so.
  const held = new Promise<void>((resolve) => (release = resolve));
  await page.route(/serviceType=3/, (request) => held.then(() => request.continue()));
  await tab(page, '深度保养').click();
  await tab(page, '预约移机').click();
  await expect(card(page, 'YJ')).toHaveCount(5);
  // The answer for 深度保养 arrives while 预约移机 is on show. It must fill its own slide and leave the
  // five visible cards as they are.
  release();
  await expect(page.locator('section[aria-label=深度保养] app-order-card')).toHaveCount(5);
  await expect(card(page, 'YJ')).toHaveCount(5);
  await tab(page, '延保服务').click();
  await expect(page.getByText('该功能暂未开放')).toBeVisible();
  const asked = cloud.sent('GET', servicePath('getBespeakServiceList')).map(({ query }) => query.serviceType);
  // In order of arrival at the cloud: 3 was chosen before 1 but held back in the browser. 延保服务
  // adds no entry, as its tab asks for nothing.
  expect(asked).toEqual(['2', '1', '3']);
});

test('a visit is moved', async ({ app, page, cloud }) => {
  await openService(app, cloud);
  await follow(page, '我的报修');
  await tab(page, '服务中').click();
  await follow(page, '改约');
  await button(page, '提交').click();
  await expect(exactToast(page, '请选择上门日期')).toBeVisible();
  await button(page, /^上门时间/).click();
  await turnWheels(page);

  // Sending needs the region's ids, so losing the region list stops the first attempt before the
  // change goes out.
  cloud.answer(route('getRegion'), { drop: true });
  await button(page, '提交').click();
  await expect(exactToast(page, '请检查网络状态')).toBeVisible();
  await button(page, '提交').click();
  await expect(heading(page, '我的报修')).toBeVisible();
  await expect(exactToast(page, '改约成功')).toBeVisible();
  // The second attempt does not read the order's details again.
  expect(queries(cloud, 'getWbServiceInfo')).toHaveLength(1);
  expect(queries(cloud, 'setRepairUpdate')).toEqual([
    `order_id=WX27030001&telephone=13800138000&repair_date=2027/03/09&repair_time_interval=8:00~12:00&${HZ}&origin_flag=10&time=&sign=2bb60e84733902440c6a0f3b`,
  ]);

  await expect(page.locator('page-change-about')).toHaveCount(0);
  await follow(page, '返回');
  await follow(page, '我的报修');
  await expect(card(page, 'WX27030001')).toContainText('2027-03-09 8:00~12:00');
});

test('a repair is graded', async ({ app, page, cloud }) => {
  await openService(app, cloud);
  await follow(page, '我的报修');
  await follow(page, /WX27020002/);
  await follow(page, '服务评价');
  await expect(page.getByRole('checkbox')).toHaveCount(5);
  for (let step = 0; step < 5; step++) await page.getByRole('slider').press('ArrowLeft');
  await expect(page.getByText('不满意')).toBeVisible();
  await expect(page.getByRole('checkbox')).toHaveCount(6);
  // B is ticked and then unticked. F and A remain, and are sent as 6,1: in the order they were
  // chosen, not sorted.
  for (const name of ['F.', 'B.', 'A.', 'B.']) await page.getByRole('checkbox', { name }).click();
  // A tap on these words ticks nothing, as no 3 turns up in `content_id`.
  await page.getByText('C.服务人员态度').click();
  await field(page, '宝贵意见').fill('a&b=c +1');
  await button(page, '提交').click();
  await expect(exactToast(page, '评价提交成功')).toBeVisible();
  await expect(heading(page, '维修工单详情')).toBeVisible();
  expect(queries(cloud, 'setWbEvaluate')).toEqual([
    'wb_id=WX27020002&wb_type=1&mark=5&content=a&b=c +1&link_id=&content_id=6,1&time=&sign=7df9a526c005c377851f3bc9',
  ]);
  // The decoded query cannot show whether `&`, `=` and `+` were escaped. The stored text can: a
  // bare `&` would have ended it after the a.
  expect(cloud.state.evaluations['WX27020002'].content).toBe('a&b=c +1');
});

for (const phone of [undefined, 'ios'] as const) {
  test(`a request that is lost or refused says so and keeps the form (${phone ?? 'browser'})`, async ({
    app,
    page,
    cloud,
  }) => {
    await openService(app, cloud, { phone });
    cloud.answer(route('getWbServiceList'), { drop: true });
    await follow(page, '我的报修');
    await expect(page.getByText('请求数据出现异常')).toBeVisible();
    await follow(page, '返回');
    // This failure is told on the page itself, so no toast may be left over.
    await expect(page.locator('ion-toast')).toHaveCount(0);

    await fillRepair(page);
    cloud.answer(route('setRepairData'), { drop: true });
    await button(page, '确认报修').click();
    await expect(exactToast(page, '请检查网络状态')).toBeVisible();
    await expect(page.locator('ion-loading')).toHaveCount(0);

    cloud.answer(route('setRepairData'), { reply: { flag: '2' } });
    await button(page, '确认报修').click();
    await expect(exactToast(page, '安全验证失败')).toBeVisible();
    await expect(button(page, '确认报修')).toBeDisabled();
    await expect(field(page, '故障描述')).toHaveValue('不制冷');
    const [lost, refused] = queries(cloud, 'setRepairData');
    // Compares two things at once: the second attempt repeats the first to the letter, and its
    // last 24 characters are the signature known from the first test, whose form had the same
    // entries.
    expect([lost, refused.slice(-24)]).toEqual([refused, '167ed29f56b507177b128cea']);
  });
}

test('the server takes only what is signed, and only steps that an order allows', async ({ cloud }) => {
  const ask = async (method: string, query: string) => {
    // `servicePath` already holds the method as a query parameter, hence the `&`.
    const reply = await fetch(`http://127.0.0.1:${cloud.port}${servicePath(method)}&${query}`);
    return (await reply.json()).flag;
  };
  const move = `order_id=WX27030001&telephone=13800138000&repair_date=2027/03/09&repair_time_interval=8:00~12:00&${HZ}&origin_flag=10`;
  const sign = '&time=&sign=2bb60e84733902440c6a0f3b';
  // A copy, because the server changes its orders in place; comparing the state with itself would
  // prove nothing.
  const before = structuredClone(cloud.state.serviceOrders);
  // The signature belongs to 03/09, so the altered date gets 2, just like a query with no
  // signature.
  expect(await ask('setRepairUpdate', move.replace('03/09', '03/10') + sign)).toBe(2);
  expect(await ask('setRepairUpdate', move)).toBe(2);
  expect(cloud.state.serviceOrders).toEqual(before);
  expect(await ask('setRepairUpdate', move + sign)).toBe(1);
  // The same signed query that got 1 now gets 0: the refusal comes from the order's status, not
  // from the signature.
  cloud.state.serviceOrders['13800138000'].find(({ order_id }) => order_id === 'WX27030001')!.wb_status_code =
    '20';
  expect(await ask('setRepairUpdate', move + sign)).toBe(0);

  // The wheels are turned by name. If two ids shared one city name, there would be fewer names
  // than ids.
  const cities = (key: 'city' | 'city_id') => new Set(regions.map((row) => row[key])).size;
  expect(cities('city')).toBe(cities('city_id'));
});
