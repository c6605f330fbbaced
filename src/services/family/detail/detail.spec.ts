/*
 * Tests the home detail services together against a session fixture that supplies the service's
 * answers and records toasts, pages, dialogs and sent requests. Most tests begin with shown, which
 * configures the providers, signs in user 5 and loads home 12. They then change an answer or call
 * a service and compare what the fixture recorded. The first tests call the accessory functions
 * directly and need no fixture.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../../core/event-bus';
import type { Change } from '../../../core/records/change';
import type { GatewayRecord, HomeDetail } from '../../../core/records/home';
import type { PhoneLocation } from '../../../core/records/session';
import { SessionFixture } from '../../../testing/session-fixture';
import { HomeChanges } from '../home-changes';
import { HomeRequests } from '../home-requests';
import { syncRequest, waitingAt } from './accessories';
import { DeviceChanges } from './device-changes';
import { DeviceEntries } from './device-entries';
import { HomeMembers } from './home-members';
import { HomeSettings } from './home-settings';
import { ShownHome } from './shown-home';

/**
 * The key under which the fixture finds its answer when the home is loaded; replacing that answer
 * changes what the next load finds.
 */
const INFO = 'GET /api/apphome/homes/12/homeInfo';
const many = <T>(length: number, make: (index: number) => T) =>
  Array.from({ length }, (_, index) => make(index));
/**
 * Each call builds a new object with the same code "T". One accessory, "S", is already
 * synchronised, and as many as asked for wait as "W0", "W1" and so on.
 */
const gateway = (versionModbusProtocol: number, waiting = 1) =>
  ({
    tiroCode: 'T',
    tiroName: '一楼',
    versionModbusProtocol,
    iuList: [{ iuId: 'T0a', iuName: '床头', updateTime: 3 }],
    plcList: [
      { plcCode: 'S', syncFlg: '1' },
      ...many(waiting, (index) => ({ plcCode: `W${index}`, plcType: 2, syncFlg: '0' })),
    ],
  }) as GatewayRecord;

/**
 * Has to run before a test injects anything, since TestBed takes no further configuration once it
 * has created an injector.
 */
async function shown(home: Partial<HomeDetail>) {
  TestBed.configureTestingModule({
    providers: [
      ...[DeviceChanges, DeviceEntries, HomeChanges],
      ...[HomeMembers, HomeRequests, HomeSettings, ShownHome],
    ],
  });
  const fixture = new SessionFixture();
  // User 5 matches adminId "5", so the signed-in user is the home's administrator unless a test
  // overrides that.
  localStorage.setItem('logininfo', JSON.stringify({ user: { userId: 5 } }));
  fixture.answers[INFO] = { code: '200', data: { homeDetail: { homeId: 12, adminId: '5', ...home } } };
  const state = TestBed.inject(ShownHome);
  state.open(12, undefined);
  await state.getData();
  return { fixture, state, entries: TestBed.inject(DeviceEntries) };
}

it.each([
  [10, 'VX703'],
  [11, 'VX704'],
  [12, 'VX703'],
])(
  'protocol %i synchronises what waits with %s, and without a position where the phone has none',
  (protocol, ctrlType) => {
    // toEqual fails on any additional key that has a value, which proves that no position is sent.
    // "S" is missing from the list because it does not wait.
    expect(syncRequest(12, gateway(protocol), { regionCode: '0' } as PhoneLocation)).toEqual({
      homeId: 12,
      ctrlType,
      tiroCode: 'T',
      plcOperateCount: 0,
      plcCodeList: [{ plcCode: 'W0', plcType: 2 }],
    });
  },
);

it('a synchronisation says what the phone knows of its position', () => {
  const phone = {
    regionCode: '330106',
    lng: 120,
    cityName: '杭州市',
    districtName: '西湖区',
  } as PhoneLocation;
  // The phone has no latitude, which is sent as empty text; city and district are joined into one
  // line.
  expect(syncRequest(12, gateway(11), phone)).toMatchObject({
    positionLat: '',
    position1: '杭州市西湖区',
    position2: '',
  });
});

it('nothing waits at a gateway that is too old', () => {
  // "W0" has the waiting flag here, so the empty list comes from the protocol 9 and not from a
  // lack of accessories.
  expect(waitingAt(gateway(9))).toEqual([]);
});

it('an upload takes the first ten that wait', async () => {
  const { fixture, state, entries } = await shown({ deviceList: [gateway(11, 12)] });
  entries.uploadDevice(state.deviceList()[0]);
  expect(fixture.toasts).toEqual(['单次最多可上传10台智能家居硬件']);
  // The page list starts with one entry, so the opened page is at index 1. Of "W0" to "W11" it
  // gets "W0" to "W9"; toMatchObject also compares the length of an array.
  expect(fixture.pages[1].params).toMatchObject({
    versionModbusProtocol: 11,
    reUploadPlcList: many(10, (index) => ({ plcCode: `W${index}` })),
  });
});

it('a device opens its settings with its gateway and its room, or without a room', async () => {
  // The room writes the unit as "T0A" and the gateway as "T0a"; the room must be found all the
  // same.
  const groupList = [{ groupId: 7, groupName: '主卧', iuList: [{ iuId: 'T0A' }] }] as HomeDetail['groupList'];
  const { fixture, state, entries } = await shown({ deviceList: [gateway(9), gateway(11)], groupList });
  // Taken from the state and not built anew, because the position among the gateways is found by
  // object identity.
  const second = state.deviceList()[1];
  entries.toUnitSet(second, second.iuList![0]);
  entries.toAccessorySet(second, second.plcList![0]);
  // The second gateway gives groupx 2. The room lists no accessories, so "S" gets an empty room id
  // and name.
  expect(fixture.pages.slice(1).map(({ params }) => params)).toMatchObject([
    { deviceType2: 'iu', tiroName: '一楼', groupx: 2, groupId: 7, groupName: '主卧', updateTime: 3 },
    { deviceType2: 'plc', plcCode: 'S', groupId: '', groupName: '' },
  ]);
});

it('a full home takes no more members and no more devices', async () => {
  // Sixteen members and eight gateways put both limits to the test at the first count that is
  // refused.
  const userList = many(16, (userId) => ({ userId, userName: '' }));
  const { fixture, entries } = await shown({ userList, deviceList: many(8, () => gateway(9)) });
  TestBed.inject(HomeMembers).toMemberAdd();
  entries.addDev();
  expect(fixture.toasts).toEqual(['ADD_MEMBER.MSG_204', 'FAMILY_DETAIL.ADD_DEVICE_TOP']);
  // The one page that was there from the start is still the only one.
  expect(fixture.pages).toHaveLength(1);
});

it('a double tap synchronises once and asks once, and a later tap does so again', async () => {
  const { fixture } = await shown({ deviceList: [gateway(11)] });
  const changes = TestBed.inject(DeviceChanges);
  const command = 'POST /api/appcontrol/cmds/multiPlcCtrl';
  // A refusal does not load the home again, so the second round starts from the same state as the
  // first.
  fixture.answers[command] = { code: '500', message: '不行' };
  for (const times of [1, 2]) {
    // The two calls get different gateway objects with the same code, so this also shows that the
    // guard goes by code.
    await Promise.all([changes.tiroSync(gateway(11)), changes.tiroSync(gateway(11))]);
    expect(fixture.sent.filter(({ request }) => request === command)).toHaveLength(times);
    // Not awaited yet: both calls wait for the dialog, which is answered two lines further on.
    // Answering "left" declines, so no release is sent.
    const releases = [changes.relieve(gateway(11)), changes.relieve(gateway(11))];
    expect(fixture.dialogs).toHaveLength(times);
    fixture.dialogs.at(-1)!.answer('left');
    await Promise.all(releases);
  }
});

it('a refused load keeps the home, and one without a reply hides it', async () => {
  const { fixture, state } = await shown({ homeName: '甲' });
  fixture.answers[INFO] = { code: '500', message: '不行' };
  await state.getData();
  expect([state.hasHome(), state.typedName()]).toEqual([true, '甲']);
  // Without an entry the fixture gives no usable reply, which stands for a lost connection, unlike
  // the refusal with code "500" above.
  delete fixture.answers[INFO];
  await state.getData();
  expect(state.hasHome()).toBe(false);
  expect(fixture.toasts).toEqual(['不行', 'COMMON.HTTP_ERROR']);
});

describe('a change of a home', () => {
  const me = { userId: 5, userName: '', updateTime: 1 };
  const guest = { userId: 6, userName: '客人' };
  const pillow = { deviceMac: 'M', deviceName: '枕头', updateTime: 3 } as never;
  const home = { homeName: '甲', userList: [me, guest], deviceList: [gateway(11)], sbrList: [pillow] };
  // Subscribes when called, so it has to be called before the change whose events a test wants to
  // see.
  const hears = () => {
    const told: Change[] = [];
    TestBed.inject(EventBus).subscribe('changed', (change) => told.push(change));
    return told;
  };
  // The change has already been started when it is passed in, so its question, if it has one, is
  // open by now. Renaming asks nothing, hence the optional call.
  const yes = async (fixture: SessionFixture, change: Promise<unknown>) => {
    fixture.dialogs.at(-1)?.answer('right');
    await change;
  };

  // Each row gives what the home looks like afterwards, the change itself and the expected toast.
  // The changes are functions because the rows are built before the providers are configured.
  it.each<[string, Partial<HomeDetail>, () => Promise<unknown>, string]>([
    [
      'its name',
      { homeName: '乙' },
      () => TestBed.inject(HomeSettings).updateFamilyName(),
      'COMMON.SAVE_SUCCESS',
    ],
    [
      'a removed member',
      { userList: [me] },
      () => TestBed.inject(HomeMembers).memberDelete(guest),
      'FAMILY_DETAIL.DELETE_SUCCESS',
    ],
    [
      'a released gateway',
      { deviceList: [] },
      () => TestBed.inject(DeviceChanges).relieve(gateway(11)),
      '处理成功',
    ],
    ['a released pillow', { sbrList: [] }, () => TestBed.inject(DeviceChanges).deleteSbr(pillow), '处理成功'],
  ])('whose answer was lost is found again: %s', async (_, done, change, text) => {
    const { fixture, state } = await shown(home);
    const told = hears();
    state.typedName.set('乙');
    // Replaced after the first load, so the state knew the old home. The write itself has no
    // answer, and its success can be told only from this newer home.
    fixture.answers[INFO] = {
      code: '200',
      data: { homeDetail: { homeId: 12, adminId: '5', ...home, ...done } },
    };
    await yes(fixture, change());
    // Exactly one toast and one event: the lost answer must not show up as an error, nor the
    // change be announced twice.
    expect([fixture.toasts, told.map(({ kind, id }) => [kind, id])]).toEqual([[text], [['home', 12]]]);
  });

  it('that another phone was faster with says so, keeps the typed name and is sent again with the new stamp', async () => {
    const { fixture, state } = await shown(home);
    const NAME = 'PUT /api/apphome/homes/12';
    // The stamp sent with a new name is that of the user's own entry in the member list, here
    // raised from 1 to 8.
    const userList = [{ ...me, updateTime: 8 }, guest];
    fixture.answers[INFO] = { code: '200', data: { homeDetail: { ...home, homeName: '丙', userList } } };
    fixture.answers[NAME] = { code: '211', message: '已被修改' };
    state.typedName.set('乙');
    const settings = TestBed.inject(HomeSettings);
    expect([await settings.updateFamilyName(), fixture.toasts]).toEqual([false, ['已被修改']]);
    // The reload takes over the other phone's name for the home but leaves the text in the field,
    // so the user can send it again.
    expect([state.homeName(), state.typedName()]).toEqual(['丙', '乙']);
    fixture.answers[NAME] = { code: '200', message: '好' };
    expect(await settings.updateFamilyName()).toBe(true);
    expect(fixture.sent.at(-1)!.body).toEqual({ homeName: '乙', updateTime: 8 });
  });

  it('is not taken back by an answer from before it', async () => {
    const { fixture, state } = await shown(home);
    const old = fixture.answers[INFO];
    let answerLate!: () => void;
    // The promise runs its function at once, so answerLate is set before it is used.
    fixture.answers[INFO] = new Promise((resolve) => (answerLate = () => resolve(old)));
    // Has to start while the pending promise is the answer; the lines after it give later loads
    // the home without the guest.
    const late = state.getData();
    fixture.answers[INFO] = { code: '200', data: { homeDetail: { ...home, userList: [me] } } };
    fixture.answers['DELETE /api/apphome/homes/12/deleteusers/6'] = { code: '200' };
    await yes(fixture, TestBed.inject(HomeMembers).memberDelete(guest));
    // The old answer, which still lists the guest, arrives after the removal and must be ignored.
    answerLate();
    await late;
    expect(state.members()).toEqual([me]);
  });
});
