/*
 * Plays through what a signed-in user can look at without owning a home: the room with sample
 * devices, the guide lessons, the slides and a PDF document. Tests sign in through the `app`
 * fixture, act on the page by role or tag name, and where the network matters script or read the
 * fake `cloud`. `enterRoom`, `leave` and `swipeOn` carry the waits that keep one step from running
 * into the next. Account changes and error listeners have to be in place before the sign-in;
 * scripted answers only before the request they are meant for.
 */
import type { Locator, Page } from '@playwright/test';
import { type App, expect, test } from './app.ts';
import { button, heading, pressBack } from './screen.ts';

const DOCUMENT = '/documents/sample.pdf';

async function enterRoom(app: App, start: Parameters<App['signIn']>[1]) {
  await app.signIn('13900139000', start);
  await button(app.page, '点击进入虚拟体验').click();
  await expect(heading(app.page, '虚拟体验')).toBeVisible();
}

async function leave(page: Page, selector: string) {
  // The button is looked up inside the given page because the page beneath can have a 返回 of its
  // own. Waiting for a count of 0 means the element has left the DOM, so the next step cannot hit
  // a page that is still sliding out.
  await button(page.locator(selector), '返回').click();
  await expect(page.locator(selector)).toHaveCount(0);
}

async function swipeOn(page: Page, carousel: Locator) {
  // Wheel events go to whatever lies under the pointer, so the hover comes first. Scrolling by the
  // carousel's own width moves it by one slide.
  await carousel.hover();
  await page.mouse.wheel((await carousel.boundingBox())!.width, 0);
}

// The account without a home speaks English.
test.beforeEach(({ cloud }) => {
  // This runs before the sign-in in the test body, since the tests look for Chinese labels. The
  // `!` makes a missing account fail here and not later in some label.
  cloud.state.accounts.find(({ user }) => user.phoneNo === '13900139000')!.user.language = 'zh_CN';
});

test('somebody without a home tries the four devices while the cloud service is out of reach', async ({
  app,
  cloud,
  page,
}) => {
  test.slow();
  await enterRoom(app, { phone: 'android' });
  // Set only after `enterRoom`, so that signing in and opening the room are not hit by the drops.
  // `Infinity` keeps the routes dead for the rest of the test.
  for (const method of ['GET', 'POST', 'PUT'])
    cloud.answer(`${method} /api/app*`, { drop: true, times: Infinity });

  // The locator is evaluated afresh at each expectation. `toHaveText` with an array also checks
  // the number of matches, so `[/入户/]` means that this lamp group is lit and no other.
  const lit = page.getByRole('group').filter({ has: page.getByRole('button', { pressed: true }) });
  await button(page, '灯光').click();
  await expect(lit).toHaveText([/入户/]);
  await button(page.getByRole('group', { name: '客厅主灯' }), '开关').click();
  await expect(page.getByText('命令已发送，状态稍后更新')).toBeVisible();
  await expect(lit).toHaveText([/入户/, /客厅主灯/]);
  await leave(page, 'page-control-plc');
  // Opening the lights again shows the first state: the lamp switched on before is not remembered.
  await button(page, '灯光').click();
  await expect(lit).toHaveText([/入户/]);
  await leave(page, 'page-control-plc');

  await button(page, '窗帘').click();
  await expect(heading(page, '虚拟智能窗帘')).toBeVisible();
  await leave(page, 'page-control-plc');
  await button(page, '插座').click();
  await expect(heading(page, '虚拟智能插座')).toBeVisible();
  await expect(page.locator('app-trend-chart').locator('canvas, svg').first()).toBeVisible();
  await leave(page, 'page-control-plc');

  await button(page, '空调').click();
  await expect(heading(page, '虚拟空调')).toBeVisible();
  // On Android the sample unit is not shown in a modal, unlike on the iPhone in the next test.
  await expect(page.locator('ion-modal page-control')).toHaveCount(0);
  // Recorded requests to the control, device, status and timer routes would mean that a sample
  // device had been treated as a real one.
  expect(cloud.requests.filter(({ path }) => /^\/api\/app(control|device|status|timer)/.test(path))).toEqual(
    [],
  );
});

test('on an iPhone the sample unit lies over the room, once for two taps', async ({ app, page }) => {
  await enterRoom(app, { phone: 'ios' });
  // Both clicks happen inside one `evaluate`, so the page cannot finish opening between them. Two
  // Playwright clicks would each wait for the button to be reachable, and the second would never
  // meet this case.
  await button(page, '空调').evaluate((unit: HTMLElement) => [unit.click(), unit.click()]);
  await expect(heading(page, '虚拟空调')).toBeVisible();
  await expect(page.locator('ion-modal.page-from-right')).toHaveCount(1);
  await leave(page, 'page-control');
  await expect(heading(page, '虚拟体验')).toBeVisible();
});

test('a home that is created from the sample unit of an iPhone shows its dashboard', async ({
  app,
  page,
}) => {
  await enterRoom(app, { phone: 'ios' });
  await button(page, '空调').click();
  await button(page.locator('page-control'), '体验完毕，立即去新建家庭').click();
  // The region is awaited before the form is filled and sent, because the position arrives after
  // the page does.
  await expect(page.locator('page-family-add')).toContainText('西湖区');
  await page.locator('page-family-add input').fill('新家');
  await button(page, '完成').click();
  await expect(page.locator('page-control, page-virtual, page-family-add')).toHaveCount(0);
  await expect(page.locator('page-device')).toContainText('新家');
});

test('the room leads on to a new home, with or without the position', async ({ app, page }) => {
  await enterRoom(app, { phone: 'android', phoneIs: { locationServices: false } });
  // Counts over the whole life of the page, so the expected values add up: 0 after 关闭, 1 after 确认.
  const settingsOpened = () =>
    page.evaluate(
      () => window.phone!.calls.filter(({ operation }) => operation === 'toLocationSetting').length,
    );
  const answer = async (name: string) => {
    // Each answer asks the question anew. The closing modal has to be gone before the next round,
    // or its buttons could be hit instead.
    await button(page, '体验完毕，立即去新建家庭').click();
    await button(page.locator('ion-modal'), name).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  };
  await answer('关闭');
  expect(await settingsOpened()).toBe(0);
  await answer('确认');
  expect(await settingsOpened()).toBe(1);
  // Going to the settings does not open the form. Only 取消, in the last round, leads on without a
  // position, and the form then still names a region.
  await expect(page.locator('page-family-add')).toHaveCount(0);
  await answer('取消');
  await expect(page.locator('page-family-add')).toContainText('西湖区');
});

test('the guide runs from the chosen topic to its end, and back to the menu as it was', async ({
  app,
  page,
}) => {
  await app.signIn('13900139000', { phone: 'android' });
  await page.locator('page-tabs nav').getByText('服务').click();
  await button(page, 'App功能指引').click();
  const menu = page.locator('page-demonstration main');
  await expect(menu.getByRole('button')).toHaveCount(12);
  await button(menu, '场景').scrollIntoViewIfNeeded();
  const scrolled = await menu.evaluate(({ scrollTop }) => scrollTop);
  // Guards the comparison at the end: with a menu that had not scrolled, 0 would equal 0 and prove
  // nothing.
  expect(scrolled).toBeGreaterThan(0);
  // A dispatched event does not scroll the button into view as `click` may, so the remembered
  // `scrollTop` stays true.
  await button(menu, '场景').dispatchEvent('click');

  await expect(page.getByRole('img', { name: '1 / 2' })).toBeVisible();
  await swipeOn(page, page.locator('app-lesson app-carousel'));
  await expect(page.getByRole('img', { name: '2 / 2' })).toBeVisible();
  // The lessons follow in menu order from the chosen one. After the fourth, the same button closes
  // the guide.
  for (const title of ['场景', '智能语音', '售后服务', '离家未关机提醒']) {
    await expect(page.locator('app-lesson h2')).toHaveText([title]);
    await button(page, '我懂了，下一个').click();
  }
  await expect(page.locator('app-lesson')).toHaveCount(0);
  await expect(menu).toBeVisible();
  expect(await menu.evaluate(({ scrollTop }) => scrollTop)).toBe(scrolled);
});

test('the back key leaves the guide for the chooser of scenes in one step', async ({ app, page }) => {
  await app.signIn('13900139000', { phone: 'android' });
  await app.open('AddPage');
  await button(page, '如何添加场景?').click();
  // The button is pressed before the title is checked, so the guide is two lessons deep when the
  // back key comes. One press must leave it altogether, not step back a lesson.
  for (const title of ['智能语音', '售后服务']) {
    await button(page, '我懂了，下一个').click();
    await expect(page.locator('app-lesson h2')).toHaveText([title]);
  }
  await pressBack(page);
  await expect(page.locator('app-lesson')).toHaveCount(0);
  await expect(button(page, '如何添加场景?')).toBeVisible();
});

test('the slides and the two lone pages open by their names', async ({ app, page }) => {
  await app.signIn('13900139000', { phone: 'android' });
  await app.open('InstructionPage');
  const slide = page.locator('page-instruction .shown');
  // The pattern is anchored at both ends, so the shown slide has to begin with its title and end
  // with its counter.
  await expect(slide).toHaveText(/^设备联网.*添加方式一.*1\/13$/);
  await swipeOn(page, page.locator('page-instruction app-carousel'));
  await expect(slide).toHaveText(/^添加设备添加方式二.*2\/13$/);
  await expect(page.locator('page-instruction')).not.toContainText('INSTRUCTIONS.');
  for (const [name, title] of [
    ['DemonstrationMemberPage', '操作演示'],
    ['DemonstrationNewPage', '新增功能'],
  ]) {
    await app.open(name);
    await expect(heading(page, title)).toBeVisible();
    await pressBack(page);
    await expect(page.locator('app-lesson')).toHaveCount(0);
  }
});

test('a document is paged, zoomed, turned and searched, and its worker ends with the page', async ({
  app,
  cloud,
  page,
}) => {
  await app.signIn('13900139000', { phone: 'android' });
  await app.open('PdfViewPage');
  await expect(page.getByText('页数: 3')).toBeVisible({ timeout: 20_000 });
  await expect(page.getByText('当前页面: 1')).toBeVisible();
  const sheet = (number: number) => page.locator(`.page[data-page-number="${number}"]`);
  // Takes the first run of digits from the label, so a label with 125% in it would give 125. It
  // throws if there are none.
  const zoom = async () => Number(/\d+/.exec(await page.getByText('视口比例').innerText())![0]);
  const fitted = await zoom();
  const width = (await page.getByRole('document').last().boundingBox())!.width;
  // A precision of -1 allows a difference of less than 5 pixels between the sheet and the width of
  // its container.
  expect((await sheet(1).boundingBox())!.width).toBeCloseTo(width, -1);
  const [{ headers }] = cloud.sent('GET', DOCUMENT);
  // The document is fetched without the session: no header of the request may begin with `x-`,
  // `authorization` or `cookie`.
  expect(Object.keys(headers).filter((name) => /^(x-|authorization|cookie)/.test(name))).toEqual([]);

  await button(page, '下一页').click();
  await expect(page.getByText('当前页面: 2')).toBeVisible();
  await button(page, '放大').click();
  await expect.poll(zoom).toBeGreaterThan(fitted);
  await button(page, '搜索单词“PDF”').click();
  // The search starts on page 2 and finds its word on page 3, which must also be scrolled into
  // view.
  await expect(sheet(3).locator('.highlight')).toHaveText('PDF');
  await expect(sheet(3).locator('.highlight')).toBeInViewport();
  await button(page, '适应屏幕').click();
  await expect.poll(zoom).toBe(fitted);
  await button(page, '文件左转').click();
  // A quarter turn to the left from 0 is -90 degrees, written as 270.
  await expect(sheet(3).locator('.textLayer')).toHaveAttribute('data-main-rotation', '270');

  expect(page.workers()).toHaveLength(1);
  await leave(page, 'pdf-view');
  // Polled, because a worker ends a moment after the page has gone.
  await expect.poll(() => page.workers()).toEqual([]);
});

test('a document that cannot be had says so, and one that is left is not waited for', async ({
  app,
  cloud,
  page,
}) => {
  const errors: Error[] = [];
  // Listening starts before the sign-in, so that the empty list at the end speaks for the whole
  // test.
  page.on('pageerror', (error) => errors.push(error));
  await app.signIn('13900139000', { phone: 'android' });
  cloud.answer(`GET ${DOCUMENT}`, { drop: true });
  await app.open('PdfViewPage');
  await expect(page.getByText('请求数据出现异常')).toBeVisible({ timeout: 20_000 });
  await expect(page.locator('pdf-view ion-spinner')).toHaveCount(0);
  const buttons = page.locator('pdf-view main').getByRole('button');
  // The tools are pressed while there is no document, and must not throw. The retry button is left
  // out, since it would start the next load.
  for (const tool of await buttons.filter({ hasNotText: '点击重试' }).all()) await tool.click();
  await buttons.filter({ hasText: '点击重试' }).click();
  await expect(page.getByText('Living with your air conditioner')).toBeVisible({ timeout: 20_000 });
  await leave(page, 'pdf-view');

  cloud.answer(`GET ${DOCUMENT}`, { delay: 60_000 });
  await app.open('PdfViewPage');
  // The third request: the first was dropped, the second was the retry. Waiting for it makes sure
  // that the page is left in the middle of a load.
  await expect.poll(() => cloud.sent('GET', DOCUMENT), { timeout: 20_000 }).toHaveLength(3);
  // Registered before leaving, because the request may be aborted while `leave` is still waiting.
  const givenUp = page.waitForEvent('requestfailed', (request) => request.url().endsWith(DOCUMENT));
  await leave(page, 'pdf-view');
  await givenUp;
  await expect.poll(() => page.workers()).toEqual([]);
  expect(errors).toEqual([]);
});
