/*
 * Works the panel of the simulated phone by hand and checks that its controls reach the phone and
 * the app, first in a small window where it unfolds, then in a wide one.
 */
import { expect, test } from './app.ts';

test('the simulated phone is worked by hand, where somebody asks for that', async ({ app, cloud, page }) => {
  cloud.state.offlineGateways = [];
  const fold = page.getByRole('button', { name: 'Simulated phone' });
  const panel = page.getByRole('complementary', { name: 'Simulated phone' });
  await app.signIn('13800138000', { phone: 'android', phoneIs: { showsPanel: true } });
  await expect(panel).toBeHidden();

  await fold.click();
  await panel.getByLabel('Camera', { exact: true }).uncheck();
  await panel.getByLabel('Position', { exact: true }).selectOption('No signal');
  // `No signal` is expressed as an empty list of positions, not as a missing one.
  expect(await page.evaluate(() => [window.phone!.camera, window.phone!.positions])).toEqual([false, []]);
  await panel.getByRole('button', { name: 'Send' }).click();
  const alert = page.getByText('家庭云栖小院中的空调发生故障');
  await expect(alert).toBeVisible();

  // At this width the panel stays open and its button goes, so the steps below need not unfold it.
  await page.setViewportSize({ width: 1200, height: 800 });
  await expect(fold).toBeHidden();
  await panel.getByRole('button', { name: 'Back key' }).click();
  await expect(alert).toBeHidden();

  await panel.getByLabel('Position', { exact: true }).selectOption('Leaving home');
  await expect(panel.getByText('Within 17 minutes')).toBeVisible();
  await panel.getByRole('button', { name: 'To its switch' }).click();
  await expect(page.getByRole('switch', { name: '离家未关机提醒' })).toBeVisible();
});
