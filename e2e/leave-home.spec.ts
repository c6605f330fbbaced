/*
 * Walks a user away from home step by step and checks that units left on lead to a question whose
 * answer switches them off. One test uses the phone's positions and notifications, the other a
 * browser's geolocation and a dialog. Both install the fake clock before the sign-in, then set a
 * position, move time on and wait for the stored distance before the next step.
 */
import gcoord from 'gcoord';
import { expect, test } from './app.ts';

/** So many kilometres north of the courtyard. */
const degrees = (km: number) => ({ latitude: 30.1802 + km / 111.3195, longitude: 120.0931 });
const away = (km: number) => ({ ...degrees(km), province: '浙江省' });

/** The same place as a browser tells it. */
function inBrowser(km: number) {
  const place = degrees(km);
  // `gcoord` takes longitude first. The app's places are in BD09, while a browser reports WGS84;
  // unconverted, the distances would be wrong.
  const [longitude, latitude] = gcoord.transform(
    [place.longitude, place.latitude],
    gcoord.BD09,
    gcoord.WGS84,
  );
  return { latitude, longitude };
}

test('whoever leaves with units on is reminded, and one answer switches them off', async ({
  app,
  cloud,
  page,
}) => {
  const offlineGateways = (cloud.state.offlineGateways = ['861500041001002']);
  const { accounts, homes, units } = cloud.state;
  accounts[0].user.leaveMode = '1';
  // Computed at each call, so it can be polled. `Number` matters because a string '0' would count
  // as on.
  const running = () =>
    homes
      .find(({ homeId }) => homeId === 1001)!
      .deviceList!.filter(({ tiroCode }) => !offlineGateways.includes(tiroCode))
      .flatMap(({ iuList = [] }) => iuList)
      .filter(({ iuId }) => Number(units[iuId.toUpperCase()].iu28Onoff));
  const reminders = () =>
    page.evaluate(() =>
      window.phone!.notifications.filter(({ homeId }) => homeId === 1001).map(({ content }) => content),
    );

  await page.clock.install();
  await app.signIn('13800138000', { phone: 'android' });
  await page.getByRole('button', { name: '确定' }).click();
  // The reminder asks about the gateways of all homes, the dashboard about those of one.
  const gateways = homes
    .filter(({ userList }) => userList?.some(({ userId }) => userId === 501))
    .flatMap(({ deviceList = [] }) => deviceList);
  await expect
    .poll(() => cloud.sent('POST', /onlineStatus/).map(({ body }) => body.tiroCodeList.length))
    .toContain(gateways.length);

  // The first step waits two minutes, the others five. The check at the top of each round shows
  // that 0.2, 1.2 and 1.3 km have not yet led to a request for the home's details; the position at
  // 1.4 km completes the series.
  for (const [index, distance] of [0.2, 1.2, 1.3, 1.4].entries()) {
    expect(cloud.sent('GET', '/api/apphome/homes/1001/homeInfo')).toEqual([]);
    await page.evaluate((fix) => void (window.phone!.positions = [fix]), away(distance));
    await page.clock.fastForward(index ? 300_000 : 120_000);
    await expect.poll(() => app.stored('leaveHomeDistanceList')).toContainEqual({ homeId: 1001, distance });
  }
  await expect.poll(reminders).toEqual([`家庭：云栖小院中有${running().length}个空调未关闭，是否为您关闭`]);

  cloud.state.unfinishedAnswers = 0;
  await page.evaluate(() => window.phone!.notifications.find(({ homeId }) => homeId === 1001)!.close());
  await expect(page.getByText('控制成功')).toBeVisible();
  // The command carries the last position, 1.4 km away, not that of the home.
  expect(cloud.bodies('POST', '/api/appcontrol/cmds/batchControl')).toMatchObject([
    { homeId: 1001, ctrlType: 'VX300', positionLat: away(1.4).latitude, regionCode: '330106' },
  ]);
  // Each gateway takes a moment of its own.
  await expect.poll(running).toEqual([]);
});

test('a plain browser asks the question itself', async ({ app, cloud, context, page }) => {
  cloud.state.accounts[0].user.leaveMode = '1';
  cloud.state.offlineGateways = [];
  cloud.state.unfinishedAnswers = 0;
  // The other homes would ask their own questions.
  cloud.state.homes = cloud.state.homes.filter(({ homeId }) => homeId === 1001);
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation(inBrowser(0.2));
  await page.clock.install();
  await app.signIn();
  // With a single home the number of gateways cannot tell the reminder's request from the
  // dashboard's, so a second request is awaited instead.
  await expect.poll(() => cloud.sent('POST', /onlineStatus/).length).toBeGreaterThan(1);

  for (const [index, distance] of [0.2, 1.2, 1.3, 1.4].entries()) {
    await context.setGeolocation(inBrowser(distance));
    await page.clock.fastForward(index ? 300_000 : 120_000);
    await expect.poll(() => app.stored('leaveHomeDistanceList')).toContainEqual({ homeId: 1001, distance });
  }
  await expect(page.getByText(/云栖小院中有\d+个空调未关闭/)).toBeVisible();
  await page.getByRole('button', { name: '确认' }).click();
  await expect(page.getByText('控制成功')).toBeVisible();
});
