/*
 * Tests the local cloud service itself over HTTP, along with the means that other tests lean on:
 * prepared answers, time that is moved on, and a poor phone network. One service lasts for the
 * whole file; before each test it is reset, and a new login puts a token where call picks it up.
 * The helpers command and changedSince are built on call, while tests also read and set
 * cloud.state directly.
 */
import { expect, test } from '@playwright/test';
import { accessoriesBehind } from '../cloud/devices-of.ts';
import { crossPhoneNetwork } from '../cloud/phone-network.ts';
import { startCloud, type Cloud } from '../cloud/server.ts';
import { accessoryReports } from '../cloud/state.ts';

const gateway = '861500041001001';
const sofaUnit = `${gateway}0000`;
const bedUnit = `${gateway}0001`;
const COMMAND = '/api/appcontrol/cmds/multiIuOuCtrl';
const RESULT = '/api/appcontrol/cmds/ctrlResult';
const STATUS = '/api/appstatus/homes/1001/status';

let cloud: Cloud;
let token: string;

test.beforeAll(async () => {
  cloud = await startCloud({ log: () => {} });
});
test.afterAll(() => cloud.close());

test.beforeEach(async () => {
  cloud.reset();
  // Comes after the reset, which would put the default back. At 0 a command does not wait for a
  // slow device.
  cloud.state.reactionTime = 0;
  token = '';
  token = (await call('GET', '/login?phoneNo=13800138000&password=abc123')).data.user.token;
});

async function call(method: string, path: string, body?: unknown) {
  const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` };
  const reply = await fetch(`http://127.0.0.1:${cloud.port}${path}`, {
    method,
    headers,
    body: JSON.stringify(body),
  });
  // The HTTP status and the code in the body are separate results, so both are returned. A dropped
  // connection gives no reply at all and makes call reject.
  return { status: reply.status, ...(await reply.json()) };
}

/** Sends a command to one unit. */
function command(iuId: string, ctrlJson: object, homeId = 1001) {
  // The id is the 15 digits of the gateway, two for the system and two for the unit:
  // 8615000410010010001 gives systemNo 00 and iuNo 01.
  const iuCtrlInfo = [{ systemNo: iuId.slice(15, 17), iuNo: iuId.slice(17), ctrlJson }];
  return call('POST', COMMAND, {
    homeId,
    ctrlType: 'VX420',
    ctrlList: [{ tiroCode: gateway, iuCtrlInfo, plcCtrlInfo: [] }],
  });
}

/** The states of two units that are newer than the given time. */
async function changedSince(timestamp: number) {
  const iuIds = [sofaUnit, bedUnit].map((iuId) => ({ iuId, timestamp }));
  const reply = await call('POST', STATUS, { iuIdList: [{ tiroCode: gateway, iuIds }] });
  // With nothing newer there is no entry for the gateway, which callers see as an empty list.
  return reply.data.statusList[0]?.values ?? [];
}

test('a command shows in the next status, which brings nothing else, and has a result at the second question', async () => {
  const [first] = await changedSince(0);
  expect(await changedSince(first.roundTime)).toEqual([]);

  // Positions differ between the two strings: the tenth character of afCtrl turns up as the
  // fifteenth of iu36, while the second stays where it is. The list of one also shows that the bed
  // unit did not change.
  const accepted = await command(sofaUnit, { temp: 23.5, wind: 5, afCtrl: '0100000001000000' });
  expect(accepted.code).toBe('200');
  await expect
    .poll(() => changedSince(first.roundTime))
    .toMatchObject([{ iuId: sofaUnit, iu31Temp: 23.5, iu30Wind: 5, iu29Mode: 1, iu36: '0100000000000010' }]);

  // The change is already visible, yet the first question for the result still gets 205, so a
  // caller has to ask again.
  expect((await call('POST', RESULT, { tokenList: accepted.data })).code).toBe('205');
  expect((await call('POST', RESULT, { tokenList: accepted.data })).data).toMatchObject([
    { moduleResult: '2' },
  ]);
});

// Limits belong to the unit: half a degree is refused here to the bed unit but taken by the sofa
// unit in the test above.
for (const [what, iuId, ctrlJson] of [
  ['half a degree', bedUnit, { temp: 24.5 }],
  ['a temperature above the limit of heating', sofaUnit, { mode: 4, temp: 31 }],
  ['a mode that it lacks', bedUnit, { mode: 0 }],
  ['a fan speed that it lacks', bedUnit, { wind: 4 }],
  ['an extra function that it lacks', bedUnit, { afCtrl: '0000000100000000' }],
] as const) {
  test(`a unit refuses ${what}`, async () => {
    expect(await command(iuId, ctrlJson)).toMatchObject({ code: '400', message: expect.stringMatching(/./) });
  });
}

test('a gateway out of reach takes no command and says so', async () => {
  cloud.state.offlineGateways = [gateway];
  expect((await command(sofaUnit, { onoff: 0 })).code).toBe('209');
  const online = await call('POST', '/api/appcontrol/cmds/onlineStatus', {
    tiroCodeList: [{ tiroCode: gateway }],
  });
  expect(online).toMatchObject({ code: '209', data: [{ tiroCode: gateway, online: 0 }] });
});

test('without a session there is no home, with one only the own homes', async () => {
  // A foreign home is refused with a code in the body, a made-up token with HTTP status 401;
  // /api/v answers even with that token.
  expect((await call('GET', '/api/apphome/homes/1006')).code).toBe('201');
  expect((await command(sofaUnit, { onoff: 0 }, 1006)).code).toBe('201');
  token = 'made up';
  expect((await call('GET', '/api/apphome/homes/1001')).status).toBe(401);
  expect((await call('GET', '/api/v')).status).toBe(200);
});

test('a test decides what is answered, how late, or not at all, and a reset forgets it', async () => {
  // Rules that match the same request are used up in order: two failures, then the delayed but
  // real answer for the third call.
  cloud.answer('GET /api/apphome/homes/:homeId', { code: '500', message: 'broken', times: 2 });
  cloud.answer('GET /api/apphome/*', { delay: 300 });
  cloud.answer('POST /api/appstatus/*', { drop: true, times: Infinity });
  const home = () => call('GET', '/api/apphome/homes/1001');
  expect([await home(), await home()]).toMatchObject([{ code: '500', message: 'broken' }, { code: '500' }]);

  const start = Date.now();
  expect((await home()).data.homeDetail.homeName).toBe('云栖小院');
  expect(Date.now() - start).toBeGreaterThan(250);

  await expect(changedSince(0)).rejects.toThrow();
  expect(cloud.sent('GET', '/api/apphome/homes/1001')).toHaveLength(3);

  cloud.state.homes.length = 0;
  cloud.reset();
  expect(cloud.requests).toEqual([]);
  expect(cloud.state.homes).not.toEqual([]);
  // A 401 instead of a lost connection shows that the endless drop is gone, and the old session
  // with it.
  expect((await call('POST', STATUS, {})).status).toBe(401);
});

test('an answer on its way is overtaken, and one that is lost leaves its work done', async () => {
  const route = '/api/apphome/homes/1001';
  const nameOf = async (home: ReturnType<typeof call>) => (await home).data.homeDetail.homeName;
  const { userList } = (await call('GET', route)).data.homeDetail;
  // Both renames can use the same stamp because the first is dropped before it does anything.
  const rename = (homeName: string) => call('PUT', route, { homeName, updateTime: userList[0].updateTime });

  cloud.answer(`GET ${route}`, { answerDelay: 60_000 });
  cloud.answer(`PUT ${route}`, { drop: true });
  cloud.answer(`PUT ${route}`, { dropAnswer: true });
  const older = nameOf(call('GET', route));
  // An earlier GET fetched the user list, so a count of 2 means that the slow one has arrived
  // before any rename is sent.
  await expect.poll(() => cloud.sent('GET', route)).toHaveLength(2);
  await expect(rename('one')).rejects.toThrow();
  expect(await nameOf(call('GET', route))).toBe('云栖小院');
  await expect(rename('two')).rejects.toThrow();
  expect(await nameOf(call('GET', route))).toBe('two');
  await cloud.letTimePass(60_000);
  // The late answer keeps the name from when it was asked for, though the home has been renamed
  // since.
  expect(await older).toBe('云栖小院');
});

test('real devices do one thing after the other, and have a result when they are done', async () => {
  // The first command takes 18.7 s with this seed, the second would take 3.
  Object.assign(cloud.state, { reactionTime: [3_000, 20_000], unfinishedAnswers: 0, seed: 179 });
  const results = (...replies: { data: unknown[] }[]) =>
    Promise.all(replies.map(async ({ data }) => (await call('POST', RESULT, { tokenList: data })).code));
  // A copy, because the entry in the state may be changed in place and would then be compared with
  // itself.
  const before = { ...cloud.state.units[sofaUnit] };
  const heating = await command(sofaUnit, { onoff: 1, mode: 4, temp: 30 });
  // Too cold for the mode that it is still in.
  const cooler = await command(sofaUnit, { temp: 17 });
  // After 8 s the second command would be done on its own, but it waits behind the first. At 20 s
  // both are through, and 17 degrees lands on the heating mode that the first one set.
  await cloud.letTimePass(8_000);
  expect(await results(heating, cooler)).toEqual(['205', '205']);
  expect(cloud.state.units[sofaUnit]).toEqual(before);
  await cloud.letTimePass(12_000);
  expect(await results(heating, cooler)).toEqual(['200', '200']);
  expect(cloud.state.units[sofaUnit]).toMatchObject({ iu28Onoff: 1, iu29Mode: 4, iu31Temp: 17 });
});

test('ten minutes go by at once, and a timer switches its lamp in them', async () => {
  const lamp = accessoriesBehind(cloud.state.homes[0].deviceList).find(({ plcType }) => plcType === 3)!;
  const plc = `/api/appdevice/homes/1001/plcs/${lamp.plcCode}`;
  const isOn = async () => {
    const plcList = [{ plcCode: lamp.plcCode, tiroCode: lamp.tiroCode, timestamp: 0 }];
    return (await call('POST', STATUS, { plcList })).data.plcStatusList[0].onoffLamp1;
  };
  accessoryReports(cloud.state, lamp.plcCode, { onoffLamp1: 1 });
  const timer = { timerSimpleMinute: 10, ctrlJson: { onoffLamp1: 0 } };
  const { timerSimpleTime } = (await call('POST', `${plc}/simpleTimer?timerNo=1`, timer)).data;
  // Ten minutes are 600 s. Stopping at 599 leaves one second of slack for the requests in between.
  await cloud.letTimePass(599_000);
  expect(await isOn()).toBe(1);
  await cloud.letTimePass(1_000);
  expect(await isOn()).toBe(0);
  expect(cloud.state.accessories[lamp.plcCode].timestamp).toBeGreaterThanOrEqual(timerSimpleTime);
});

test("a phone's network is slow, loses a little each way, and does so again with the same seed", async () => {
  const TOTAL = 500;
  const crossings = (seed: number) =>
    Array.from({ length: TOTAL }, (_, index) => crossPhoneNetwork(seed, 'GET /api/v', index + 1));
  const times = crossings(3).map(({ there, back }) => there + back);
  expect([Math.min(...times) >= 200, Math.max(...times)]).toEqual([true, 10_000]);
  expect(times.filter((time) => time <= 3_000).length).toBeGreaterThan(0.9 * TOTAL);
  const lost = crossings(3).filter(({ isRequestLost, isAnswerLost }) => isRequestLost || isAnswerLost);
  expect(lost.length / TOTAL).toBeGreaterThan(0.02);
  expect(lost.length / TOTAL).toBeLessThan(0.08);
  expect(crossings(4)).not.toEqual(crossings(3));

  // The same seed makes the service lose just as many of the 500 requests as the crossings
  // computed above.
  Object.assign(cloud.state, { hasPhoneNetwork: true, seed: 3 });
  // A failed call becomes false, since a single rejection would end Promise.all at once.
  const answers = Array.from({ length: TOTAL }, () =>
    call('GET', '/api/v').then(
      () => true,
      () => false,
    ),
  );
  // All requests must have arrived before time moves on by 10 s, which is the longest round trip
  // found above.
  await expect.poll(() => cloud.sent('GET', '/api/v')).toHaveLength(TOTAL);
  await cloud.letTimePass(10_000);
  expect((await Promise.all(answers)).filter((hasArrived) => !hasArrived)).toHaveLength(lost.length);
});

test('a forgotten password is replaced with the code that was sent', async () => {
  const phoneNo = '13800138000';
  await call('POST', '/resetPwd/getVerifyCode', { phoneNo });
  expect((await call('POST', '/resetPwd', { phoneNo, password: 'new123', verifyCode: 'abcdef' })).code).toBe(
    '201',
  );
  const verifyCode = cloud.state.smsCodes[phoneNo];
  expect((await call('POST', '/resetPwd', { phoneNo, password: 'new123', verifyCode })).code).toBe('200');
  expect((await call('GET', `/login?phoneNo=${phoneNo}&password=abc123`)).code).toBe('202');
  expect((await call('GET', `/login?phoneNo=${phoneNo}&password=new123`)).code).toBe('200');
});

test('all rooms are saved or none, and never with a stale stamp, a repeat or a stranger', async () => {
  const ROOMS = '/api/apphome/homes/1001/groups';
  const { groupList } = (await call('GET', ROOMS)).data;
  const [first, second] = groupList;
  // The first room's new name is valid in each case, and only the second room is wrong. The
  // unchanged list at the end proves that 大厅 was not saved either.
  for (const [change, code] of [
    [{ updateTime: 1 }, '211'],
    [{ groupName: '书房' }, '210'],
    [{ iuList: [{ iuId: '8615000410020010000' }] }, '217'],
    [{ iuList: first.iuList }, '219'],
  ] as const) {
    const changed = [
      { ...first, groupName: '大厅' },
      { ...second, ...change },
    ];
    expect((await call('PUT', ROOMS, { groupList: changed })).code).toBe(code);
  }
  // The last part of the path is the stamp, here 1 and so stale.
  expect((await call('DELETE', `${ROOMS}/${first.groupId}/1`)).code).toBe('211');
  expect((await call('GET', ROOMS)).data.groupList).toEqual(groupList);
});

test("a pillow's months are made of its nights, and only its home is told of them", async () => {
  const sleep = (type: string, date: string, pillow = '1001/smartbedroom/C464E3100101') =>
    call('GET', `/api/appdevice/homes/${pillow}/sleepreport?type=${type}&date=${date}`);
  const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString().slice(0, 10);
  // No month is longer than 31 days, so 45 days back falls in a month that is over: from 15 March
  // it is January.
  const month = `${daysAgo(45).slice(0, 7)}-01`;
  const { scoreList } = (await sleep('MONTH', month)).data.report;
  expect(scoreList.length).toBeGreaterThan(15);
  for (const { date, score } of scoreList) expect((await sleep('DAY', date)).data.report.score).toBe(score);
  expect(await sleep('WEEK', daysAgo(140))).toMatchObject({ code: '201', data: null });
  expect(await sleep('DAY', daysAgo(-1))).toMatchObject({ code: '201', data: null });
  expect(await sleep('MONTH', month, '1001/smartbedroom/C464E3100901')).toMatchObject({
    code: '202',
    data: null,
  });
});
