import { TestBed } from '@angular/core/testing';
import type { GatewayRecord, HomeDetail } from '../../../core/records/home';
import type { PhoneLocation } from '../../../core/records/session';
import { SessionFixture } from '../../../testing/session-fixture';
import { HomeRequests } from '../home-requests';
import { syncRequest, waitingAt } from './accessories';
import { DeviceChanges } from './device-changes';
import { DeviceEntries } from './device-entries';
import { HomeMembers } from './home-members';
import { ShownHome } from './shown-home';

const INFO = 'GET /api/apphome/homes/12/homeInfo';
const many = <T>(length: number, make: (index: number) => T) =>
  Array.from({ length }, (_, index) => make(index));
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

async function shown(home: Partial<HomeDetail>) {
  TestBed.configureTestingModule({
    providers: [DeviceChanges, DeviceEntries, HomeMembers, HomeRequests, ShownHome],
  });
  const fixture = new SessionFixture();
  localStorage.setItem('logininfo', JSON.stringify({ user: { userId: 5 } }));
  fixture.answers[INFO] = { code: '200', data: { homeDetail: { homeId: 12, adminId: '5', ...home } } };
  const state = Object.assign(TestBed.inject(ShownHome), { homeId: 12 });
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
  expect(syncRequest(12, gateway(11), phone)).toMatchObject({
    positionLat: '',
    position1: '杭州市西湖区',
    position2: '',
  });
});

it('nothing waits at a gateway that is too old', () => {
  expect(waitingAt(gateway(9))).toEqual([]);
});

it('an upload takes the first ten that wait', async () => {
  const { fixture, state, entries } = await shown({ deviceList: [gateway(11, 12)] });
  entries.uploadDevice(state.deviceList()[0]);
  expect(fixture.toasts).toEqual(['单次最多可上传10台智能家居硬件']);
  expect(fixture.pages[1].params).toMatchObject({
    versionModbusProtocol: 11,
    reUploadPlcList: many(10, (index) => ({ plcCode: `W${index}` })),
  });
});

it('a device opens its settings with its gateway and its room, or without a room', async () => {
  const groupList = [{ groupId: 7, groupName: '主卧', iuList: [{ iuId: 'T0A' }] }] as HomeDetail['groupList'];
  const { fixture, state, entries } = await shown({ deviceList: [gateway(9), gateway(11)], groupList });
  const second = state.deviceList()[1];
  entries.toUnitSet(second, second.iuList![0]);
  entries.toAccessorySet(second, second.plcList![0]);
  expect(fixture.pages.slice(1).map(({ params }) => params)).toMatchObject([
    { deviceType2: 'iu', tiroName: '一楼', groupx: 2, groupId: 7, groupName: '主卧', updateTime: 3 },
    { deviceType2: 'plc', plcCode: 'S', groupId: '', groupName: '' },
  ]);
});

it('a full home takes no more members and no more devices', async () => {
  const userList = many(16, (userId) => ({ userId, userName: '' }));
  const { fixture, entries } = await shown({ userList, deviceList: many(8, () => gateway(9)) });
  TestBed.inject(HomeMembers).toMemberAdd();
  entries.addDev();
  expect(fixture.toasts).toEqual(['ADD_MEMBER.MSG_204', 'FAMILY_DETAIL.ADD_DEVICE_TOP']);
  expect(fixture.pages).toHaveLength(1);
});

it('a double tap synchronises once and asks once, and a later tap does so again', async () => {
  const { fixture } = await shown({ deviceList: [gateway(11)] });
  const changes = TestBed.inject(DeviceChanges);
  const command = 'POST /api/appcontrol/cmds/multiPlcCtrl';
  fixture.answers[command] = { code: '500', message: '不行' };
  for (const times of [1, 2]) {
    await Promise.all([changes.tiroSync(gateway(11)), changes.tiroSync(gateway(11))]);
    expect(fixture.sent.filter(({ request }) => request === command)).toHaveLength(times);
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
  delete fixture.answers[INFO];
  await state.getData();
  expect(state.hasHome()).toBe(false);
  expect(fixture.toasts).toEqual(['不行', 'COMMON.HTTP_ERROR']);
});
