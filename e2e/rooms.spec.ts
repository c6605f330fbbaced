/*
 * Walks through the rooms of a home: the list, one room, the picker for devices and the management
 * page where cards are dragged between rooms. Most tests sign in to home 1071 through openRooms or
 * openManagement, act through the small helpers, and then compare the screen with the requests and
 * records of the cloud. Edits are collected on the page and sent in one save, so many checks are
 * about what has not been sent yet. Emptying the request log before a step makes the next
 * comparison cover that step alone.
 */
import type { Locator, Page, Route } from '@playwright/test';
import type { Cloud } from '../cloud/server.ts';
import { unitReports } from '../cloud/state.ts';
import type { RoomRecord } from '../src/core/records/home.ts';
import { type App, expect, test } from './app.ts';
import { button, deviceCard, swipeBack, toast } from './screen.ts';

const HOME = '/api/apphome/homes/1071';
const ROOMS = `${HOME}/groups`;
const LIVING_ROOM = `${ROOMS}/107101`;
const STATUS = '/api/appstatus/homes/1071/status';
/**
 * Gateway codes; a unit's id is its gateway's code followed by 0000.
 */
const [SOUTH, NORTH] = ['861500041071001', '861500041071002'];

/**
 * The exact name keeps a room from being mistaken for another whose name contains it.
 */
const block = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
const pieces = (page: Page, room: string) => block(page, room).getByRole('listitem');
const piece = (page: Page, name: string) => page.locator('.piece', { hasText: name });
const tile = (page: Page, name: string) => page.getByRole('checkbox', { name });
const home = (cloud: Cloud) => cloud.state.homes.find(({ homeId }) => homeId === 1071)!;
/**
 * Lists requests in the order they were made, keeping those for home 1071 itself, its groups and
 * its status. The groups part is not tied to the end, so a single room such as groups/107101 is
 * kept as well.
 */
const asked = (cloud: Cloud) =>
  cloud.requests
    .map(({ method, path }) => `${method} ${path}`)
    .filter((one) => /1071(\/groups|\/status|$)/.test(one));

/** Taps what leads to another page, and waits until the page with it is out of sight. */
async function leaveBy(page: Page, name: string): Promise<void> {
  // A fixed element is needed here. A locator would search again after the tap and could find a
  // button of the same name, such as the one for going back, on the page that has just opened.
  const way = (await button(page, name).elementHandle())!;
  await way.click();
  await way.waitForElementState('hidden');
}

/**
 * Looks for the button inside the dialog, as the page beneath may have one of the same name.
 * Waiting until the dialog is gone keeps it from covering the next tap.
 */
async function answer(page: Page, question: string, yesOrNo: string): Promise<void> {
  const dialog = page.getByRole('alertdialog').filter({ hasText: question });
  await button(dialog, yesOrNo).click();
  await expect(dialog).toHaveCount(0);
}

async function openRooms(app: App, page: Page): Promise<void> {
  await app.signIn('13500135071', { phone: 'android' });
  await expect(deviceCard(page, '南窗空调')).toBeVisible();
  await app.open('RoomPage', { fromPage: 'devicePage' });
  await expect(page.locator('page-device')).toBeHidden();
}

/**
 * Four cards mean that the living room is filled: two units, a socket and a box. The loading
 * overlay must be gone too, or it would take the touch that is meant for a card.
 */
async function openManagement(app: App, page: Page): Promise<void> {
  await openRooms(app, page);
  await leaveBy(page, '房间管理');
  await expect(pieces(page, '客厅')).toHaveCount(4);
  await expect(page.locator('ion-loading')).toHaveCount(0);
}

/**
 * In window coordinates, which is what touch and mouse input expect. An element at x 10 that is
 * 100 wide gives x 60. The element must be visible, since there is no box otherwise.
 */
async function middleOf(element: Locator) {
  const { x, y, width, height } = (await element.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/** Holds a card with a real touch. The finger is a little below the middle of a card that it moves. */
async function hold(page: Page, name: string) {
  // Touch points are sent over the devtools protocol, which ties these tests to Chromium.
  const devtools = await page.context().newCDPSession(page);
  const touch = (
    type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel',
    ...touchPoints: { x: number; y: number }[]
  ) => devtools.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', await middleOf(piece(page, name)));
  // Moving may start only after the app has picked the card up, so the caller gets the finger no
  // earlier than that.
  await expect(page.locator('.held')).toBeVisible();
  return {
    // A target at y 200 is touched at y 220, which brings the card's middle, rather than the
    // finger, over the target.
    moveTo: ({ x, y }: { x: number; y: number }) => touch('touchMove', { x, y: y + 20 }),
    letGo: () => touch('touchEnd'),
    cancel: () => touch('touchCancel'),
  };
}

test('a room is renamed and deleted, and its devices are in no room then', async ({ app, page, cloud }) => {
  // A copy, because the request must carry the updateTime from before the renaming, and the
  // cloud's own record may have changed by the time it is compared.
  const before = structuredClone(home(cloud).groupList![0]);
  await openRooms(app, page);
  await expect(deviceCard(page, '客厅').locator('app-room-counts > span')).toHaveText([
    '2 个空调',
    '2 个智能设备',
    '0 个智能枕',
  ]);
  expect(asked(cloud).slice(-2)).toEqual([`GET ${HOME}`, `GET ${ROOMS}`]);

  await button(page, '重命名客厅').click();
  await expect(page.getByText('修改房间名称')).toBeVisible();
  const name = page.getByPlaceholder('请输入房间名称');
  await expect(name).toHaveValue('客厅');
  // The name of another room of this home. It is refused and the dialog stays open, so the next
  // name goes into the same field.
  await name.fill('卧室');
  await button(page, '确定').click();
  await expect(toast(page, '房间名称重复，请修改名称')).toBeVisible();
  await name.fill('大厅');
  await button(page, '确定').click();
  await expect(toast(page, '保存成功')).toBeVisible();
  await expect(deviceCard(page, '大厅')).toBeVisible();
  // Renaming sends the whole room back and not just its name; devices left out of the request
  // would be lost to the room. Of the sockets, the first alone is sent.
  const { updateTime, iuList, plcList, sbrList, boxList } = before;
  expect(cloud.bodies('PUT', LIVING_ROOM)).toEqual([
    { groupName: '大厅', updateTime, iuList, plcList: [plcList[0]], sbrList, boxList },
  ]);

  // Read again after the renaming, since the path for deleting ends in the room's current
  // updateTime and the one copied at the start no longer fits.
  const stamp = home(cloud).groupList![0].updateTime;
  await button(page, '删除大厅').click();
  await answer(page, '确认删除房间？', '确认');
  await expect(toast(page, '删除成功')).toBeVisible();
  await expect(deviceCard(page, '大厅')).toHaveCount(0);
  expect(cloud.sent('DELETE', `${LIVING_ROOM}/${stamp}`)).toHaveLength(1);

  await leaveBy(page, '返回');
  // Both the old and the new room name contain this character, so one check rules out either.
  await expect(deviceCard(page, '南窗空调')).not.toContainText('厅');
  expect(await app.stored('roomHomeId')).toBeNull();
});

test('a unit is taken out and two devices are added, in one save that survives a refusal', async ({
  app,
  page,
  cloud,
}) => {
  await openRooms(app, page);
  await expect(deviceCard(page, '客厅')).toBeVisible();
  // The states come in the other order than the room has its units in.
  const statusList = [NORTH, SOUTH].map((tiroCode) => ({
    tiroCode,
    values: [cloud.state.units[`${tiroCode}0000`]],
  }));
  // Reversed on purpose: states matched by position instead of by code would end up on the wrong
  // units.
  cloud.answer(`POST ${STATUS}`, { data: { statusList } });
  // Empties the log in place, so that the list below holds just what opening the room asks for.
  cloud.requests.length = 0;
  await leaveBy(page, '客厅');
  await expect(deviceCard(page, '南窗空调')).toContainText('25℃');
  const reads = [`GET ${HOME}`, `GET ${LIVING_ROOM}`, `POST ${STATUS}`];
  expect(asked(cloud)).toEqual(reads);
  expect(cloud.sent('POST', STATUS)[0].body).toEqual({
    iuIdList: [SOUTH, NORTH].map((tiroCode) => ({
      tiroCode,
      iuIds: [{ iuId: `${tiroCode}0000`, timestamp: 0 }],
    })),
    plcList: [{ tiroCode: SOUTH, plcCode: '4107100100A0', timestamp: 0 }],
    boxList: [{ boxCode: '582e71', timestamp: 0 }],
  });

  await button(page, '编辑设备').click();
  await expect(button(page, '南窗空调的开关')).toHaveCount(0);
  await button(page, '删除北窗空调').click();
  await answer(page, '确定删除设备？', '确认');
  await expect(deviceCard(page, '北窗空调')).toHaveCount(0);
  await expect(page.locator('page-room-detail')).toContainText('1 个空调');

  await leaveBy(page, '添加设备');
  // The north unit was removed on the page and not yet saved, and still it is offered here again.
  const offered = ['走廊空调', '北窗空调', '阳台插座', '客人的枕头', '随身检测仪'];
  await expect(page.locator('app-device-tile h3')).toHaveText(offered);
  await button(page, '确定').click();
  await expect(toast(page, '请选择设备添加')).toBeVisible();
  // Four taps on three tiles: the second tap on the corridor unit takes it back, which leaves two.
  for (const name of ['阳台插座', '走廊空调', '随身检测仪', '走廊空调']) await tile(page, name).click();
  await expect(page.getByText('已选择2个设备')).toBeVisible();
  // Neither the removal nor the choice has sent anything so far.
  expect(asked(cloud)).toEqual(reads);

  // The save is refused, yet the selection and the removal must both outlast it, as the next tap
  // sends them again without any new choice.
  cloud.answer(`PUT ${LIVING_ROOM}`, { code: '211', message: '请稍后再试' });
  await button(page, '确定').click();
  await expect(toast(page, '添加失败，请稍后再试')).toBeVisible();
  cloud.requests.length = 0;
  // Two quick taps must lead to a single save, which the list of requests below confirms.
  await button(page, '确定').dblclick();
  await expect(toast(page, '添加成功')).toBeVisible();
  await expect(deviceCard(page, '阳台插座')).toBeVisible();
  await expect(button(page, '编辑设备')).toBeVisible();
  // The list of rooms behind follows as well.
  expect(asked(cloud)).toEqual([`PUT ${LIVING_ROOM}`, `GET ${ROOMS}`, ...reads]);
  const { iuList, plcList, boxList } = cloud.sent('PUT', LIVING_ROOM)[0].body;
  // The north unit is gone and the corridor unit was deselected, so the south unit alone is left.
  expect(iuList).toEqual([{ tiroCode: SOUTH, iuId: `${SOUTH}0000` }]);
  // The first entry was in the room before; what follows it is what the picker added.
  expect(plcList.slice(1)).toEqual([{ plcCode: '4107100100A3', tiroCode: SOUTH, plcType: 9 }]);
  expect(boxList.slice(1)).toEqual([{ boxCode: '582D34710001', deviceType: '9', subType: '1203' }]);
});

test('a socket is switched in its room, and a removal waits for the network', async ({
  app,
  page,
  cloud,
}) => {
  await openRooms(app, page);
  await leaveBy(page, '卧室');
  await expect(deviceCard(page, '电暖器插座')).toContainText('功率过载');
  await button(page, '电暖器插座的开关').click();
  await expect(toast(page, '控制成功')).toBeVisible();
  await expect(button(page, '电暖器插座的开关')).toHaveAttribute('aria-pressed', 'true');

  await button(page, '编辑设备').click();
  await button(page, '删除何雨的枕头').click();
  await answer(page, '确定删除设备？', '确认');
  // The lost save must leave the room in editing with the pillow still removed, since the second
  // tap on the same button has to finish the job.
  cloud.answer(`PUT ${ROOMS}/107102`, { drop: true });
  await button(page, '完成编辑').click();
  await answer(page, '网络连接异常', '确定');
  await button(page, '完成编辑').click();
  await expect(button(page, '编辑设备')).toBeVisible();
  expect(home(cloud).sbrList![0].groupName).toBe('');

  // Goes back with the phone's own key. The list must show the new count and not the one it was
  // opened with.
  await page.evaluate(() => window.phone!.pressBack());
  await expect(deviceCard(page, '卧室')).toContainText('0 个智能枕');
});

test('a finger drags a unit into another room, and all rooms are saved at once', async ({
  app,
  page,
  cloud,
}) => {
  await openManagement(app, page);
  // Holding and letting go without a move just switches to editing. The seven marks are the four
  // cards of the living room and the three of the bedroom; devices without a room have none.
  await (await hold(page, '南窗空调')).letGo();
  await expect(button(page, '新建房间')).toHaveCount(0);
  await expect(page.locator('.remove')).toHaveCount(7);
  await button(page, '完成').click();
  await expect(toast(page, '没有数据更改')).toBeVisible();
  await expect(page.locator('.remove')).toHaveCount(0);

  const bedroom = await middleOf(block(page, '卧室'));
  let finger = await hold(page, '南窗空调');
  // Dropping a card within its own room must change nothing, and it can be picked up again right
  // after.
  await finger.moveTo({ ...(await middleOf(block(page, '客厅'))), x: 385 });
  await finger.letGo();
  finger = await hold(page, '南窗空调');
  await finger.moveTo(bedroom);
  await expect(block(page, '卧室')).toHaveClass(/receiving/);
  // A cancelled touch, unlike a lifted finger, puts the card back even though the bedroom was
  // ready to receive it.
  await finger.cancel();
  await expect(page.locator('.held')).toHaveCount(0);
  await expect(pieces(page, '客厅')).toHaveCount(4);

  finger = await hold(page, '南窗空调');
  await finger.moveTo(bedroom);
  await finger.letGo();
  // The unit joins behind the other unit and before the socket: cards stay sorted by kind and are
  // not simply appended.
  await expect(pieces(page, '卧室')).toHaveText(['卧室空调', '南窗空调', '电暖器插座', '何雨的枕头']);
  expect(cloud.sent('PUT', ROOMS)).toEqual([]);

  cloud.answer(`PUT ${ROOMS}`, { drop: true });
  await button(page, '完成').click();
  await answer(page, '网络连接异常', '确定');
  // Drops the failed save from the log, so that the next one is counted alone.
  cloud.requests.length = 0;
  await button(page, '客厅的菜单').click();
  await button(page, '重命名').click();
  // Renaming while moves are unsaved first asks to save them, and this answer sends the PUT that
  // was lost before.
  await answer(page, '您的房间信息已修改，是否保存修改？', '确认');
  await expect(toast(page, '保存成功')).toBeVisible();
  // Sorted, because the order in which the rooms and the home are read again after the save is not
  // part of what is tested.
  await expect
    .poll(() => asked(cloud).sort())
    .toEqual([`GET ${HOME}`, `GET ${ROOMS}`, `GET ${ROOMS}`, `PUT ${ROOMS}`]);
  const saved: Required<RoomRecord>[] = cloud.sent('PUT', ROOMS)[0].body.groupList;
  // Counts per room as units, sockets, pillows and boxes. The living room fell from two units to
  // one, the bedroom rose from one to two, and the empty third room is sent along.
  expect(
    saved.map((room) => [room.iuList, room.plcList, room.sbrList, room.boxList].map(({ length }) => length)),
  ).toEqual([
    [1, 1, 0, 1],
    [2, 1, 1, 0],
    [0, 0, 0, 0],
  ]);
  // The renaming that led to the question is not resumed after the save.
  await expect(page.getByText('修改房间名称')).toHaveCount(0);

  await leaveBy(page, '返回');
  await expect(deviceCard(page, '卧室')).toContainText('2 个空调');
});

test('while all rooms are being saved, nothing is moved and nothing is saved twice', async ({
  app,
  page,
}) => {
  await openManagement(app, page);
  const finger = await hold(page, '南窗空调');
  await finger.moveTo(await middleOf(block(page, '卧室')));
  await finger.letGo();
  const saves: Route[] = [];
  // Keeps the save waiting by storing its route without continuing it, which gives time to look at
  // the page meanwhile. Reading the same path goes through as usual.
  await page.route(`**${ROOMS}`, (route) =>
    route.request().method() === 'PUT' ? void saves.push(route) : route.continue(),
  );
  await button(page, '完成').dblclick();
  await expect(page.locator('page-room-manage main')).toHaveAttribute('inert');
  await expect.poll(() => saves.length).toBe(1);
  await saves[0].continue();
  await expect(toast(page, '保存成功')).toBeVisible();
  await expect(page.locator('page-room-manage main')).not.toHaveAttribute('inert');
  // Counted after the save has ended, so a second one sent late would show as well.
  expect(saves).toHaveLength(1);
});

test('a new room is filled from the picker, and leaving asks about it', async ({ app, page, cloud }) => {
  await openManagement(app, page);
  await button(page, '新建房间').click();
  await button(page, '厨房').click();
  await button(page, '确定').click();
  await expect(block(page, '厨房')).toContainText('还没有设备~');

  // A picker that was left without a choice hands nothing to its room later.
  await button(page, '书房的菜单').click();
  await button(page, '添加设备').click();
  await expect(page.locator('page-room-manage')).toBeHidden();
  await leaveBy(page, '返回');
  await button(page, '厨房的菜单').click();
  await button(page, '添加设备').click();
  await tile(page, '随身检测仪').click();
  await leaveBy(page, '确定');
  await expect(pieces(page, '厨房')).toHaveText(['随身检测仪']);
  // The picker opened for this room was left without a choice, so the device chosen later belongs
  // to the kitchen alone.
  await expect(pieces(page, '书房')).toHaveCount(0);

  await button(page, '删除何雨的枕头').click();
  await answer(page, '确定删除设备？', '确认');
  // A device taken out of a room moves to the end of those without one. The detector is missing
  // here because the kitchen has it.
  await expect(pieces(page, '无房间')).toHaveText(['走廊空调', '阳台插座', '客人的枕头', '何雨的枕头']);

  await button(page, '返回').click();
  // Closing the question stays on the page, as the way back can be tapped again; cancelling it
  // leaves without saving.
  await answer(page, '是否保存修改？', '关闭');
  await button(page, '返回').click();
  await answer(page, '是否保存修改？', '取消');
  // The new room itself was already created, but the device picked for it was dropped along with
  // the other unsaved changes.
  await expect(deviceCard(page, '厨房')).toContainText('0 个智能设备');
  expect(cloud.sent('PUT', ROOMS)).toEqual([]);
});

test.describe('in a wide window', () => {
  test.use({ viewport: { width: 1200, height: 560 }, isMobile: false, hasTouch: false });

  test('the mouse drags, and the list scrolls at its edge', async ({ app, page }) => {
    await openManagement(app, page);
    const start = await middleOf(piece(page, '客厅吊灯'));
    await page.mouse.move(start.x, start.y);
    await page.mouse.down();
    await expect(page.locator('.held')).toBeVisible();
    // Alternates between 550 and 551, so each attempt is a real movement. In a window 560 high
    // this stays near the lower edge until scrolling brings the block under the mouse.
    let wobble = 0;
    await expect(async () => {
      await page.mouse.move(600, 550 + (wobble++ % 2));
      await expect(block(page, '无房间')).toHaveClass(/receiving/, { timeout: 300 });
    }).toPass();
    // A precision of -2 allows a difference below 50, so the card may be anywhere between 570 and
    // 670.
    expect((await middleOf(page.locator('.held'))).x).toBeCloseTo(620, -2);
    await page.mouse.up();
    await expect(pieces(page, '无房间')).toContainText(['走廊空调', '客厅吊灯', '阳台插座']);
  });
});

test('rooms that cannot be read leave the way back free', async ({ app, page, cloud }) => {
  await openRooms(app, page);
  await expect(deviceCard(page, '客厅')).toBeVisible();
  cloud.answer(`GET ${ROOMS}`, { code: '500' });
  await leaveBy(page, '房间管理');
  await expect(page.getByText('请求数据出现异常')).toBeVisible();
  await leaveBy(page, '返回');
  await expect(deviceCard(page, '客厅')).toBeVisible();
});

test('a list that hangs is there when it is opened again', async ({ app, page, cloud }) => {
  cloud.answer(`GET ${ROOMS}`, { delay: 60_000 });
  await openRooms(app, page);
  // The first request must be on its way before leaving, or the second visit would be the one to
  // meet the delay.
  await expect.poll(() => cloud.sent('GET', ROOMS).length).toBe(1);
  await leaveBy(page, '返回');
  await app.open('RoomPage', { fromPage: 'devicePage' });
  await expect(deviceCard(page, '客厅')).toBeVisible();
});

test('a room that was in the pocket shows what its devices do now, once the phone has its network', async ({
  app,
  page,
  cloud,
}) => {
  await openRooms(app, page);
  await leaveBy(page, '客厅');
  const power = button(page, '南窗空调的开关');
  await expect(power).toHaveAttribute('aria-pressed', 'true');
  await page.evaluate(() => window.phone!.pause());
  unitReports(cloud.state, `${SOUTH}0000`, { iu28Onoff: 0 });
  // Set between pausing and resuming, so that the first reads after the return are the ones that
  // fail.
  for (const request of [`GET ${HOME}`, `POST ${STATUS}`]) cloud.answer(request, { drop: true });
  await page.evaluate(() => window.phone!.resume());
  // The old state stays while there is no answer. The longer wait after it leaves the app time to
  // ask again by itself, and no dialog may report the failure.
  await expect(power).toHaveAttribute('aria-pressed', 'true');
  await expect(power).toHaveAttribute('aria-pressed', 'false', { timeout: 15_000 });
  await expect(page.locator('app-dialog')).toHaveCount(0);
});

test("another home's rooms are swiped away on an iPhone, and leave nothing behind", async ({
  app,
  page,
  cloud,
}) => {
  // Waits until the page is removed, as being hidden would not prove that it was closed.
  const swipeAway = async (from: string) => {
    await swipeBack(page);
    await expect(page.locator(from)).toHaveCount(0);
  };
  const PARENTS = '/api/apphome/homes/1002/groups';
  cloud.state.offlineGateways = [];
  // Left over from a room of another home; the bedroom opened below must show its own devices
  // regardless.
  const stored = { roomDetailOutDto: { groupId: 1, groupName: '别的房间' } };
  await app.signIn(undefined, { phone: 'ios', stored });
  await expect(deviceCard(page, '沙发区空调')).toBeVisible();
  await app.open('RoomPage', { fromPage: 'familyDetailPage', homeId: 1002 });
  await expect(page.locator('page-device')).toBeHidden();
  await leaveBy(page, '卧室');
  await expect(deviceCard(page, '卧室空调')).toBeVisible();

  await swipeAway('page-room-detail');
  // The first read came from opening the list, the second from swiping back to it.
  await expect.poll(() => cloud.sent('GET', PARENTS).length).toBe(2);
  await swipeAway('page-room');
  // Polled, since the stored home may be cleared slightly after the page is gone.
  await expect.poll(() => app.stored('roomHomeId')).toBeNull();
});
