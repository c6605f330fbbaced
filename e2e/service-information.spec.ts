/*
 * Walks through the service pages as a user would: fault lookup, warranty and charges, feedback,
 * service points, products and installations. The journeys enter through openService, move between
 * pages with follow, and then compare what the screen shows with the requests that the cloud has
 * recorded. A failure is staged by giving cloud.answer a reply, and a late reply by holding the
 * request in page.route until the test releases it. Both have to be in place before the tap that
 * makes the app ask.
 */
import type { Page } from '@playwright/test';
import { openService, queries, route } from './after-sales.ts';
import { expect, test } from './app.ts';
import { button, exactToast, field, follow, heading } from './screen.ts';

// Ninety seconds for each test, because one journey opens many pages in turn and follow waits for
// the old page to go out of sight each time.
test.describe.configure({ timeout: 90_000 });

const FEEDBACK = '/api/appuser/users/501/feedback';
/**
 * The method belongs to the constant, because the same string both picks recorded requests and
 * names the request that cloud.answer replaces.
 */
const SECOND_FEEDBACK = '/REZIVOR/TIRO2HttpAction.action?method=saveAppKtEvaluate';
/**
 * Unlike the helper of this name in screen.ts, this one is not exact, so part of a tab's label is
 * enough.
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name });
/**
 * Gives undefined as long as no web page has been opened, hence the assertion where it is used.
 */
const lastWebPage = (page: Page) => page.evaluate(() => window.phone!.webPages.at(-1));

/**
 * Can be called again on a form that was refused, since fill replaces the old text. The grades are
 * fixed at 3 and 5 stars, and the tests count on that: appGrade 3, ktGrade 5, and 3 + 5 = 8 lit
 * stars.
 */
async function fillFeedback(page: Page, good: string, bad: string) {
  await field(page, '您觉得满意的地方').fill(good);
  await field(page, '您觉得我们需要改进的地方').fill(bad);
  await page.getByRole('radiogroup', { name: 'App使用' }).getByRole('radio', { name: '3星' }).check();
  await page.getByRole('radiogroup', { name: '空调使用' }).getByRole('radio', { name: '5星' }).check();
}

/**
 * Shows the code only once the scan window is reading, and returns when the scan page has left the
 * document. It does not wait for what the app does with the code, so the caller has to expect the
 * outcome itself.
 */
async function scan(page: Page, control: string, code: string) {
  await follow(page, control);
  await expect(page.locator('app-scan-window.reading')).toBeVisible();
  await page.evaluate((text) => window.phone!.showCode(text), code);
  await expect(page.locator('page-scan-nb-code')).toHaveCount(0);
}

test('I read two answers, look up my fault code and go on to the repair form', async ({
  app,
  page,
  cloud,
}) => {
  await openService(app, cloud);
  await follow(page, '故障查询');
  await expect(button(page, /^\d+、/)).toHaveCount(10);
  await button(page, /^1、/).click();
  await button(page, /^2、/).click();
  const answers = page.locator('.answer:visible');
  await expect(answers).toHaveCount(2);
  // An image that has not loaded has a natural width of 0, so this waits for the picture itself
  // and not just for its element.
  await expect(answers.locator('img').last()).not.toHaveJSProperty('naturalWidth', 0);

  await tab(page, '故障代码').click();
  await field(page, '故障代码').fill('31');
  await follow(page, '查询');
  const result = page.locator('page-fault-inquiry-second main');
  await expect(result).toContainText(/^31故障代码\s*室内机与室外机不匹配：/);
  await follow(page, '继续查询');
  // Going back to the form keeps the code that was typed, while changing tabs closes the answers
  // that were open.
  await expect(field(page, '故障代码')).toHaveValue('31');
  await tab(page, '常见问题').click();
  await expect(button(page, /^1、/)).toHaveAttribute('aria-expanded', 'false');
  await tab(page, '故障代码').click();
  // A code without an entry, and one with a leading zero: the result must repeat it as 09, not as
  // 9.
  await field(page, '故障代码').fill('09');
  await follow(page, '查询');
  await expect(result).toContainText(/^09故障代码\s*抱歉，找不到故障代码对应的故障原因/);
  // The whole lookup, found and not found, has to get by without a GET for these paths. This is
  // checked before the repair form opens, whose own requests would blur the result.
  expect(cloud.sent('GET', /REZIVOR|policies\/[2-6]|assets/)).toEqual([]);
  // Searches from the parent of main, so that a button beside main is found too, while buttons of
  // the same name on other pages are left out.
  await result.locator('..').getByRole('button', { name: '在线报修' }).click();
  await expect(page.locator('page-repair')).toBeVisible();
});

test('I read the warranty twice and both tables of charges', async ({ app, page, cloud }) => {
  const warranty = cloud.state.policies[2];
  // Two ways for markup to run code. A script element put in through innerHTML does not run by
  // itself, but the failed image would still call its onerror, so the test needs both.
  warranty.content += '<script>window.wasRun = true</script><img src="x" onerror="window.wasRun = true">';
  // A function, so that the record is read when it is called and not here. It shortens
  // /policies/2/0 to 2/0.
  const asked = () => cloud.sent('GET', /policies\/[2-6]/).map(({ path }) => path.replace('/policies/', ''));
  await openService(app, cloud);
  // The first visit finds no stored copy, the second finds the one that the first has left. Only
  // the first goes back, so the checks below still have the warranty page open.
  for (const visit of [1, 2]) {
    await follow(page, '服务政策');
    await expect(page.getByRole('cell', { name: '整机' })).toBeVisible();
    if (visit === 1) await follow(page, '返回');
  }
  await expect(page.locator('app-markup b').first()).toHaveCSS('font-weight', '600');
  // The text is stored just as the server sent it, script included, together with its update time,
  // which the second visit sends along.
  expect(await app.stored('SERVE_BAOXIU_RULE')).toBe(warranty.content);
  expect(await app.stored('SERVE_BAOXIU_RULE_TIME')).toBe(warranty.updateTime);
  expect(await page.evaluate(() => 'wasRun' in window)).toBe(false);

  await tab(page, '费用标准').click();
  await follow(page, /^保外费用/);
  await expect(page.getByRole('cell', { name: '更换压缩机' })).toBeVisible();
  await follow(page, '返回');
  await follow(page, /^保养收费标准/);
  await expect(page.getByRole('cell', { name: '新风滤芯' })).toBeVisible();
  // The part after the slash is 0 while the phone holds no copy, and the stored update time
  // afterwards. So the warranty is asked for as 2/0 and then with its time, and the two tables,
  // each opened once, as 4/0 and 3/0 in the order of the taps.
  expect(asked()).toEqual(['2/0', `2/${warranty.updateTime}`, '4/0', '3/0']);
});

test('my feedback is checked, and reaches both servers', async ({ app, page, cloud }) => {
  // Both texts are exactly ten characters long, the shortest that is accepted. The second holds &,
  // =, #, a space and +, which would break a query string if they were not encoded.
  const [good, bad] = ['界面很清楚用着很顺手', 'a&b=c #1 +'];
  await openService(app, cloud);
  await follow(page, '用户反馈');
  await button(page, '提 交').click();
  await expect(exactToast(page, 'APP反馈意见内容不能为空')).toBeVisible();
  // The box takes 200 UTF-16 units. The emoji needs two, units 200 and 201, so cutting at 200
  // would leave half a character; it has to go as a whole, and 199 remain. The other text is one
  // character short of ten, which brings the next refusal.
  await fillFeedback(page, '好'.repeat(199) + '😀多', bad.slice(1));
  await expect(field(page, '您觉得满意的地方')).toHaveValue('好'.repeat(199));
  await button(page, '提 交').click();
  await expect(exactToast(page, '请填写十个字以上的反馈意见')).toBeVisible();

  await fillFeedback(page, good, bad);
  await button(page, '提 交').click();
  await expect(exactToast(page, '意见反馈成功')).toBeVisible();
  await expect(page.locator('page-user-feedback')).toHaveCount(0);
  const feedback = { appFeedback: good, ktFeedback: bad, appGrade: 3, ktGrade: 5 };
  // Compared as text, so the order of the keys counts too. The single entry also proves that the
  // two refused taps sent nothing.
  expect(cloud.sent('POST', FEEDBACK).map(({ body }) => JSON.stringify(body))).toEqual([
    JSON.stringify(feedback),
  ]);
  expect(cloud.state.feedback).toEqual([{ userId: 501, ...feedback }]);
  const [{ search, headers }] = cloud.sent('GET', SECOND_FEEDBACK);
  // decodeURIComponent leaves a plus sign as it is. A space sent as + would therefore come out as
  // + and fail here; it has to travel as %20, and the real plus as %2B.
  expect(decodeURIComponent(search)).toBe(
    `method=saveAppKtEvaluate&app_feedback=${good}&kt_feedback=${bad}&app_grade=3&kt_grade=5&brand_code=QM&user_phone=13800138000&user_name=林知夏`,
  );
  // The session's authorization header must not go to the second server.
  expect(headers.authorization).toBeUndefined();
  expect(cloud.state.serviceFeedback[0].kt_feedback).toBe(bad);
});

test('feedback that is refused or lost stays on the page until I give it up', async ({
  app,
  page,
  cloud,
}) => {
  await openService(app, cloud, { phone: 'android' });
  await follow(page, '用户反馈');
  await fillFeedback(page, '界面很清楚用着很顺手', '夜里室外机的声音有点大');
  cloud.answer(`POST ${FEEDBACK}`, { code: '500', message: '今天的反馈太多了' });
  await button(page, '提 交').click();
  await expect(exactToast(page, '今天的反馈太多了')).toBeVisible();

  await page.context().setOffline(true);
  await button(page, '提 交').click();
  await expect(page.getByText('网络连接异常')).toBeVisible();
  // The network is back before the dialog is closed, so the next attempt fails only through the
  // answer set for it below.
  await page.context().setOffline(false);
  await page.locator('app-dialog .button').click();
  // The second server is asked only after the first has accepted, so neither the refusal nor the
  // lost connection may leave a request here.
  expect(cloud.sent('GET', SECOND_FEEDBACK)).toEqual([]);

  // Now the first server can accept and only the second request is lost. That still counts as a
  // failure, and the form stays filled in.
  cloud.answer(`GET ${SECOND_FEEDBACK}`, { drop: true });
  await button(page, '提 交').click();
  await expect(exactToast(page, '意见反馈失败')).toBeVisible();
  await expect(field(page, '您觉得我们需要改进的地方')).toHaveValue('夜里室外机的声音有点大');
  await expect(page.locator('app-stars .lit')).toHaveCount(8);

  await button(page, '返回').click();
  await expect(page.getByText('放弃反馈？')).toBeVisible();
  await follow(page, '取消');
  await expect(page.locator('app-dialog')).toHaveCount(0);
  // The phone's own back key has to ask the same question as the button on the page; the first
  // time it was declined, this time it is confirmed.
  await page.evaluate(() => window.phone!.pressBack());
  await button(page, '确认').click();
  await expect(page.locator('page-user-feedback')).toHaveCount(0);
});

test('what I write with an input method is cut only once it is written', async ({ app, page, cloud }) => {
  await openService(app, cloud, { phone: 'android' });
  await follow(page, '用户反馈');
  const box = field(page, '您觉得满意的地方');
  await box.fill('好'.repeat(198));
  // Only the DevTools protocol can imitate an input method, so this test needs Chromium.
  const keyboard = await page.context().newCDPSession(page);
  // The unfinished 7 letters make 198 + 7 = 205, beyond the limit of 200, and must stay whole:
  // cutting them would disturb the composition.
  await keyboard.send('Input.imeSetComposition', { text: 'hen hao', selectionStart: 7, selectionEnd: 7 });
  await expect(box).toHaveValue(/hen hao$/);
  // Committing replaces the letters with three characters, 198 + 3 = 201, and only now is the last
  // one cut.
  await keyboard.send('Input.insertText', { text: '很好用' });
  await expect(box).toHaveValue('好'.repeat(198) + '很好');
});

for (const phone of ['android', 'ios'] as const) {
  test(`I find a service point and the way there on ${phone}`, async ({ app, page, cloud }) => {
    const address = '浙江省杭州市西湖区云栖路18号';
    await openService(app, cloud, { phone });
    // The delay keeps the indicator on the screen long enough to be seen. For the same reason the
    // expectation below starts together with the opening of the page, not after it.
    cloud.answer(route('getRegion'), { delay: 1000 });
    await Promise.all([
      expect(page.getByText('附近服务网点查询中...')).toBeVisible(),
      app.open('NearbyPointPage'),
    ]);
    await follow(page, /^云栖小镇服务中心/);
    expect(queries(cloud, 'getServerInfoByRegion')).toEqual([
      'regionId=330106&brand_id=QM&time=&sign=1f6942a8944cb5f4b516eee8',
    ]);
    await expect(page.locator('#allmap .pin')).toBeVisible();

    // Starts listening for the new page before the taps, since the event could otherwise be
    // missed. Both clicks run in one evaluate, so no timer or answer can come between them.
    const [routePage] = await Promise.all([
      page.context().waitForEvent('page'),
      // Two quick taps are one.
      button(page, '到这去').evaluate((control: HTMLElement) => [control.click(), control.click()]),
    ]);
    await expect(routePage.getByText('origin_region: 杭州市')).toBeVisible();
    await routePage.close();
    const way = `http://127.0.0.1:8101/direction?origin=latlng:30.1802,120.0931|name:我的位置&destination=${address}&mode=driving&origin_region=杭州市&destination_region=杭州市西湖区&coord_type=bd09ll&output=html&src=`;
    // On iOS the address is handed over already encoded, on Android as plain text.
    expect((await lastWebPage(page))!.address).toContain(phone === 'ios' ? encodeURI(way) : way);
    // Leaves out lookups with pois=1, so that just the two made for the route remain: address to
    // position, then position to address. The key is blanked before comparing. On iOS both also
    // carry a callback name.
    const asked = cloud.sent('GET', '/geocoder/v2/').filter(({ query }) => query.pois !== '1');
    expect(asked.map(({ search }) => decodeURIComponent(search).replace(/ak=\w+/, 'ak'))).toEqual([
      `address=${address}&output=json&ak${phone === 'ios' ? '&callback=showLocationServicePoint' : ''}`,
      `${phone === 'ios' ? 'callback=renderReverseGoHere&' : ''}location=30.18,120.09&output=json&pois=0&latest_admin=1&ak`,
    ]);

    await follow(page, '返回');
    await expect.poll(() => queries(cloud, 'getServerInfoByRegion')).toHaveLength(2);
    // The set drops repeats, so 2 means that the region was asked for with two different queries.
    expect(new Set(queries(cloud, 'getRegion')).size).toBe(2);
  });
}

test('a search that I have left asks no question over the repair form', async ({ app, page, cloud }) => {
  // Without camera permission the app has a question to ask, which makes it visible when the
  // abandoned search would put it in the wrong place.
  await openService(app, cloud, { phone: 'android', phoneIs: { camera: false } });
  let release = () => {};
  const held = new Promise<void>((resolve) => (release = resolve));
  // Holds back the first region request only; later ones pass. The executor above runs at once, so
  // release is already the real resolver here.
  await page.route(/getRegion/, (request) => held.then(() => request.continue()), { times: 1 });
  await app.open('NearbyPointPage');
  await page.clock.fastForward(3000);
  await page.locator('page-nearby-point').getByRole('button', { name: '在线报修' }).click();
  await expect(page.locator('page-nearby-point')).toBeHidden();
  release();
  await expect.poll(() => queries(cloud, 'getRegion')).not.toEqual([]);
  await button(page, '返回').click();
  // The dialog over the form must be the one that going back opens. The camera question may appear
  // only after that is confirmed, and then once.
  await expect(page.locator('app-dialog')).not.toContainText('相机权限');
  await button(page, '确认').click();
  await expect(page.getByText('相机权限')).toHaveCount(1);
});

test('I see my products, scroll through their models and scan another', async ({ app, page, cloud }) => {
  await openService(app, cloud, { phone: 'android' });
  await app.open('MyProductListPage');
  await expect(page.getByRole('article')).toHaveText([/138\*{4}8000.*卡号：JK88001380/, /1202室$/]);
  await follow(page, /XM24050018/);
  const models = page.locator('app-product-facts li');
  await expect(models).toHaveCount(4);
  await expect(page.getByText('2024-05-18 至 2027-05-17')).toBeVisible();
  await page.mouse.move(200, 400);
  await button(page, '更多').click();
  await expect(models).toHaveCount(9);
  for (const count of [12]) {
    await expect(async () => {
      // Scrolls only while models are missing, then gives the next ones half a second to arrive.
      // toPass repeats both steps until there are twelve.
      if ((await models.count()) < count) await page.mouse.wheel(0, 30);
      await expect(models).toHaveCount(count, { timeout: 500 });
    }).toPass();
  }
  await follow(page, '返回');

  await follow(page, '扫码查询');
  // Two buttons share this name: the one pressed before leads to a page, and the one on that page
  // starts the scanner.
  await scan(page, '扫码查询', 'SN2024030801');
  const added = page.locator('page-my-product-add');
  await expect(added).toContainText(/XM24030008.*13800138000.*金卡用户/);
  await scan(page, '扫码添加', ' unknown');
  await expect(added).toContainText('XM24030008');
  await scan(page, '扫码添加', 'SN2024051801');
  await expect(added).toContainText('XM24050018');
  // The leading space of the scanned code goes out untrimmed, and the failed search has left the
  // earlier product on the page.
  expect(queries(cloud, 'getProjectInfo')[2]).toContain('row_id=&phones=&serial_no= unknown&brand_id=QM&');
  await follow(page, '返回');

  // An answer that comes after the page was left opens nothing.
  let release = () => {};
  const held = new Promise<void>((resolve) => (release = resolve));
  await page.route(/getProjectInfo/, (request) => held.then(() => request.continue()));
  await scan(page, '扫码查询', 'SN2024030801');
  await follow(page, '返回');
  // Waits for the response from before the release, so the late answer has certainly arrived when
  // the next page is opened.
  await Promise.all([page.waitForResponse(/getProjectInfo/), release()]);
  await follow(page, /XM24030008/);
  await expect(heading(page, '产品详情')).toBeVisible();
  await expect(added).toHaveCount(0);
});

test('I grade my finished installation', async ({ app, page, cloud }) => {
  await openService(app, cloud, { phone: 'ios' });
  await app.open('MyInstallPage');
  await expect(page.getByRole('article')).toHaveText([/待派工/, /已派工/, /已调试验收.*评价/, /已调试验收/]);
  await follow(page, /云栖路8号阁楼加装/);
  await expect(page.locator('page-my-install-detail')).toContainText(/AZ27030012.*清和暖通.*服务评价/);
  await follow(page, '返回');
  await follow(page, '评价');
  // The third name comes up twice on purpose: its second click clears the choice. B and G remain,
  // which the request lists as content_id=3,6.
  for (const name of ['B.安装规范', 'A.安装人员态度', 'G.其他', 'A.安装人员态度'])
    await page.getByRole('checkbox', { name }).click();
  await button(page, '提交').click();
  await expect(exactToast(page, '评价提交成功')).toBeVisible();
  await expect(heading(page, '我的安装')).toBeVisible();
  expect(queries(cloud, 'setWbEvaluate')[0]).toContain(
    'wb_id=AZ24050018&wb_type=2&mark=10&content=&link_id=&content_id=3,6&time=',
  );
  expect(cloud.state.installOrders[2].eval_status_code).toBe('1');
});

test('lists that cannot be read say so, and a search without a position ends', async ({
  app,
  page,
  cloud,
}) => {
  await openService(app, cloud, { phone: 'android' });
  for (const [name, method] of [
    ['MyProductListPage', 'getProjectList'],
    ['MyInstallPage', 'getPrEngineeringList'],
  ]) {
    cloud.answer(route(method), { drop: true });
    await app.open(name);
    await expect.poll(() => queries(cloud, method)).toHaveLength(1);
    await expect(page.getByText('请求数据出现异常')).toBeVisible();
    await follow(page, '返回');
  }
  await page.evaluate(() => (window.phone!.positions = []));
  const indicator = page.getByText('附近服务网点查询中...');
  await Promise.all([expect(indicator).toBeVisible(), app.open('NearbyPointPage')]);
  // Lets the search run out on the app's clock. With no position there is no region to ask about,
  // so the list of service points is never requested.
  await page.clock.fastForward(3000);
  await expect(indicator).toBeHidden();
  await expect(page.getByText('当前页面暂无内容')).toBeVisible();
  expect(queries(cloud, 'getServerInfoByRegion')).toEqual([]);
  await follow(page, '返回');

  await page.evaluate(
    () => (window.phone!.positions = [{ province: '浙江省', city: '杭州市', district: '西湖区' }]),
  );
  cloud.answer(route('getServerInfoByRegion'), { drop: true });
  await app.open('NearbyPointPage');
  // The error text is itself a button, and tapping it asks again.
  await button(page, /请求数据出现异常/).click();
  await expect(button(page, /^云栖小镇服务中心/)).toBeVisible();
});
