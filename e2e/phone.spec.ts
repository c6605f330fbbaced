import { expect, test } from './app.ts';

test('only a browser that was asked to play a phone has one to play with', async ({ app, page }) => {
  await app.start();
  await expect(page.getByRole('heading', { name: '登录' })).toBeVisible();
  expect(await page.evaluate(() => 'phone' in window)).toBe(false);
  await app.start({ phone: 'ios' });
  await expect(page.getByRole('heading', { name: '登录' })).toBeVisible();
  expect(await page.evaluate(() => (window as { phone?: { kind: string } }).phone?.kind)).toBe('ios');
});
