/*
 * Signs in normally, then has each request to port 8101 refused and opens the listed pages one
 * after another with their parameters from `samples`. Each must show the error text, and where a
 * claim is given, must not show that claim beside it.
 */
import { expect, test } from './app.ts';
import { PHONE_NO, type PageSample, samples } from './page-samples.ts';

/** Pages that have nothing of their own to show, and what some of them must not claim meanwhile. */
const PAGES: [keyof typeof samples, string?][] = [
  ['FamilyPage', '没有家庭'],
  ['RemoveAdminPage'],
  ['RoomPage'],
  ['RoomDetailPage'],
  ['RoomManagePage', '还没有设备'],
  ['EquipmentInformationPage', '暂无内容'],
  ['SelectSmartPage'],
  ['QpCleanReportListPage'],
  ['AutoSecenAddDevicePage'],
  ['SceneDetailPage', '还没有设备'],
  ['AddDevicePage'],
  ['SleepSecenDetailPage'],
  ['PolicyPage'],
  ['PolicyPartPage'],
  ['NearbyPointPage'],
  ['ElecInfoPage', '没有数据'],
  ['EnergyReportPage'],
  ['ReportListPage', '共'],
];

test('a page that is refused says so, and does not claim to be empty', async ({ app, page }) => {
  test.slow();
  await app.signIn(PHONE_NO, { phone: 'android' });
  await expect(page.getByRole('article').first()).toBeVisible();
  // Set up only after the first devices are shown, since signing in needs real answers. The
  // refusal lies in the `code` of the body; the HTTP status stays 200.
  await page.route(/:8101\//, (route) =>
    route.fulfill({ json: { code: '500', message: '服务器内部错误', data: null } }),
  );

  for (const [name, claim] of PAGES) {
    await app.open(name, (samples[name] as PageSample).params);
    const shown = page.locator('main:visible', { hasText: '请求数据出现异常' });
    await expect(shown, name).toBeVisible();
    // Asked after the error text is there, because a page that is still loading would pass this at
    // once.
    if (claim) await expect(shown, name).not.toContainText(claim);
    await page.evaluate(() => window.phone!.closePages());
    await expect(shown).toHaveCount(0);
  }
});
