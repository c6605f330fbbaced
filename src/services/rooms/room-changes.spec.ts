import { TestBed } from '@angular/core/testing';
import type { RoomDetailOutDto } from '../../core/records/room';
import { SessionFixture } from '../../testing/session-fixture';
import { HttpService } from '../requests/http.service';
import { devicesOf, listsOf } from './room-devices';
import { RoomPlan } from './room-plan';
import { RoomRequests } from './room-requests';
import { RoomService } from './room.service';

const ROOMS = '/api/apphome/homes/7/groups';

let world: SessionFixture;
beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  TestBed.configureTestingModule({ providers: [RoomPlan] });
  world = new SessionFixture();
});
afterEach(() => void vi.restoreAllMocks());

describe('changing one room', () => {
  const room: RoomDetailOutDto = { groupId: 70, groupName: '甲', updateTime: 5, ...listsOf([]) };
  const outcomeOf = (change: Promise<boolean>) => change.catch((reason) => `rejected: ${reason}`);

  it.each([
    ['200', true, ['保存成功']],
    ['211', false, []],
    ['400', 'rejected: 不行', ['保存失败不行']],
    ['500', 'rejected: 不行', ['保存失败']],
    [undefined, false, []],
  ])('a rename answered with %s', async (code, outcome, toasts) => {
    const service = TestBed.inject(RoomService);
    service.askRoomName = async () => '乙';
    if (code) world.answers[`PUT ${ROOMS}/70`] = { code, message: '不行' };
    expect([await outcomeOf(service.editRoom(room, [], 7)), world.toasts]).toEqual([outcome, toasts]);
  });

  it.each([
    ['211', 'rejected: 不行'],
    ['999', false],
  ])('a deletion answered with %s', async (code, outcome) => {
    Object.assign(TestBed.inject(HttpService), { httpDelete: async () => ({ code, message: '不行' }) });
    const service = TestBed.inject(RoomService);
    expect(await outcomeOf(service.removeRoom(room, 7))).toBe(outcome);
    expect([await service.removeAndTell(room, 7), world.toasts]).toEqual([false, []]);
  });
});

describe('the plan of all rooms', () => {
  const NO_ROOM = 2;
  const units = ['G01', 'G0A'].map((iuId) => ({ tiroCode: 'G', iuId, iuName: `空调${iuId}` }));
  let plan: RoomPlan;

  beforeEach(async () => {
    const homeDetail = {
      deviceList: [{ tiroCode: 'G', type: 3, iuList: units, plcList: [{ plcCode: 'P', syncFlg: '2' }] }],
      boxList: [{ boxCode: 'B', type: '9' }],
    };
    const groupList = [
      { groupId: 70, iuList: [{ tiroCode: 'G', iuId: 'G0a' }], plcList: [{ plcCode: 'P' }] },
      { groupId: 71, iuList: [], plcList: [] },
    ];
    world.answers['GET /api/apphome/homes/7'] = { code: '200', data: { homeDetail } };
    world.answers[`GET ${ROOMS}`] = { code: '200', data: { groupList, sort: 1 } };
    plan = TestBed.inject(RoomPlan);
    await plan.load(7);
  });

  it('is as it was read after a move there and back', () => {
    const [unit] = devicesOf(plan.rooms()[0]);
    plan.move(unit, 0, 1);
    expect(plan.isAsRead()).toBe(false);
    plan.move(unit, 1, 0);
    expect([plan.isAsRead(), plan.pageIsChange]).toEqual([true, true]);
  });

  it('is saved as it came, with what joined it and without what is not synchronised', async () => {
    for (const device of devicesOf(plan.unSelectDevice())) plan.move(device, NO_ROOM, 1);
    await TestBed.inject(RoomRequests).saveAll(7, plan.roomListOutDto());
    const none = listsOf([]);
    expect(world.sent.at(-1)!.body).toEqual({
      sort: 1,
      groupList: [
        { ...none, groupId: 70, iuList: [{ ...units[1], iuId: 'G0a', iugroupName: '' }] },
        {
          ...none,
          groupId: 71,
          iuList: [{ ...units[0], deviceType: '3', iugroupName: '' }],
          boxList: [{ boxCode: 'B', type: '9', deviceType: '9', iugroupName: '' }],
        },
      ],
    });
  });
});
