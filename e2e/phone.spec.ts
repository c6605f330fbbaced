/*
 * These tests check the played phone that app.start puts on window.phone when it is given a kind,
 * and leaves out otherwise. Through it they raise and lower a keyboard, and they use the browser's
 * way back as the back key, to see how the sign-in page answers. Each test starts the app itself,
 * so none needs the state left by another.
 */
import { expect, test } from './app.ts';
import { button, follow, tap } from './screen.ts';

test('only a browser that was asked to play a phone has one to play with', async ({ app, page }) => {
  await app.start();
  await expect(page.getByRole('heading', { name: '登录' })).toBeVisible();
  expect(await page.evaluate(() => 'phone' in window)).toBe(false);
  await app.start({ phone: 'ios' });
  await expect(page.getByRole('heading', { name: '登录' })).toBeVisible();
  expect(await page.evaluate(() => window.phone?.kind)).toBe('ios');
});

test('the soft keyboard never covers the field in use', async ({ app, page }) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await app.start({ phone: 'android' });
  const password = page.getByLabel('请输入密码');
  const lowerEdge = async () => {
    const box = await password.boundingBox();
    return box!.y + box!.height;
  };
  await password.focus();
  // Shows that the test can fail: in a window 568 px high the field must first reach below 208,
  // the line down to which a keyboard of 360 px leaves room.
  expect(await lowerEdge()).toBeGreaterThan(568 - 360);
  await page.evaluate(() => window.phone!.showKeyboard(360));
  expect(await lowerEdge()).toBeLessThanOrEqual(568 - 360);
  await page.evaluate(() => window.phone!.hideKeyboard());
  expect(await page.locator('main').boundingBox()).toMatchObject({ y: 0, height: 568 });
});

test('the way back of the browser is the back key of an Android phone', async ({ app, page }) => {
  await app.start({ phone: 'android' });
  await page.getByLabel('请输入手机号').click();
  await page.goBack();
  await expect(page.getByText('再按一次退出应用')).toBeVisible();
  await page.goBack();
  await expect.poll(() => page.evaluate(() => window.phone!.hasExited)).toBe(true);
});

test('a browser without a camera says so, and takes a code that is typed', async ({ app, page }) => {
  await app.signIn('13800138012');
  await tap(page, '添加', '添加设备');
  await follow(page, '空调', '下一步');
  await expect(page.getByText('没有可用的摄像头，请手动输入卡号')).toBeVisible();
  await expect(button(page, '相册')).toBeVisible();
  await follow(page, '输入智能卡号');
  await expect(page.getByRole('textbox')).toBeVisible();
});
