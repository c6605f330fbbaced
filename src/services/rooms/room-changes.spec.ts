/*
 * Drives room changes against a faked session: prepared answers go into `world.answers` under
 * method and path, and what was sent or shown is read back from `world.sent` and `world.toasts`.
 * The first group changes one room through RoomService and checks how each answer becomes an
 * outcome and a message. The second loads a RoomPlan for home 7, moves devices about and checks
 * what survives a save, a reload, a refusal or a late answer.
 */
import { TestBed } from '@angular/core/testing';
import type { RoomDetailOutDto } from '../../core/records/room';
import { EventBus } from '../../core/event-bus';
import type { Change } from '../../core/records/change';
import type { RoomRecord } from '../../core/records/home';
import { SessionFixture } from '../../testing/session-fixture';
import { HttpService } from '../requests/http.service';
import { devicesOf, listsOf } from './room-devices';
import { RoomPlan } from './room-plan';
import { RoomService } from './room.service';

const ROOMS = '/api/apphome/homes/7/groups';

let world: SessionFixture;
beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  // RoomPlan must be provided here, as its own decorator puts it in no injector.
  TestBed.configureTestingModule({ providers: [RoomPlan] });
  world = new SessionFixture();
});
afterEach(() => void vi.restoreAllMocks());

describe('changing one room', () => {
  const room: RoomDetailOutDto = { groupId: 70, groupName: '甲', updateTime: 5, ...listsOf([]) };
  // Turns a rejection into text, so that a table can hold resolved and rejected outcomes in the
  // same column.
  const outcomeOf = (change: Promise<boolean>) => change.catch((reason) => `rejected: ${reason}`);

  it.each([
    ['200', true, ['保存成功']],
    ['211', false, ['不行']],
    ['217', false, []],
    ['400', 'rejected: 不行', ['保存失败不行']],
    ['500', 'rejected: 不行', ['保存失败']],
    [undefined, false, []],
  ])('a rename answered with %s', async (code, outcome, toasts) => {
    const service = TestBed.inject(RoomService);
    service.askRoomName = async () => '乙';
    // The row without a code prepares nothing, so its rename gets no answer.
    if (code) world.answers[`PUT ${ROOMS}/70`] = { code, message: '不行' };
    expect([await outcomeOf(service.editRoom(room, [], 7)), world.toasts]).toEqual([outcome, toasts]);
  });

  it.each([
    ['211', 'rejected: 不行', ['不行']],
    ['218', 'rejected: 不行', []],
    ['999', false, []],
  ])('a deletion answered with %s', async (code, outcome, toasts) => {
    // Replaces the method on the shared instance, so the deletion gets its code straight from the
    // row and not from `world.answers`.
    Object.assign(TestBed.inject(HttpService), { httpDelete: async () => ({ code, message: '不行' }) });
    const service = TestBed.inject(RoomService);
    expect([await outcomeOf(service.removeRoom(room, 7)), world.toasts]).toEqual([outcome, toasts]);
  });

  /** The service has done it, but its answer was lost. */
  it.each<[string, Partial<RoomRecord>[], (service: RoomService) => Promise<unknown>, unknown, string]>([
    [
      'a new room',
      [{ groupId: 71, groupName: '乙' }],
      (service) => service.addRoom('乙', 7),
      71,
      '新建房间成功',
    ],
    [
      'a new name',
      [{ groupId: 70, groupName: '乙' }],
      (service) => service.editRoom(room, [], 7),
      true,
      '保存成功',
    ],
    ['a deletion', [], (service) => service.removeAndTell(room, 7, vi.fn()), undefined, 'ROOM_MANAGE.DEL_OK'],
  ])(
    '%s without an answer is looked for, and told when it is there',
    async (_, groupList, change, outcome, text) => {
      const told: Change[] = [];
      TestBed.inject(EventBus).subscribe('changed', (one) => told.push(one));
      const service = TestBed.inject(RoomService);
      service.askRoomName = async () => '乙';
      // Only the list of rooms is prepared, not the change itself. Whether the change was made is
      // judged by this list: room 71 bears the new name, room 70 was renamed, or room 70 is
      // missing.
      world.answers[`GET ${ROOMS}`] = { code: '200', data: { groupList } };
      expect([await change(service), world.toasts]).toEqual([outcome, [text]]);
      expect([told.length, told[0]]).toMatchObject([1, { kind: 'room', homeId: 7 }]);
    },
  );
});

describe('the plan of all rooms', () => {
  // With two rooms at places 0 and 1, place 2 is the one after the last, which `move` takes for no
  // room.
  const NO_ROOM = 2;
  const units = ['G01', 'G0A'].map((iuId) => ({ tiroCode: 'G', iuId, iuName: `空调${iuId}` }));
  let plan: RoomPlan;

  beforeEach(async () => {
    // Accessory P has a `syncFlg` other than 1, so it is dropped from room 70 and not offered as a
    // device without a room either.
    const homeDetail = {
      deviceList: [{ tiroCode: 'G', type: 3, iuList: units, plcList: [{ plcCode: 'P', syncFlg: '2' }] }],
      boxList: [{ boxCode: 'B', type: '9' }],
    };
    // The room writes `G0a` where the home writes `G0A`. Device keys are in upper case, so both
    // mean the same unit.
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
    // Neither place is 2, so no `iugroupName` is added and the entry comes back with the fields it
    // had. `pageIsChange` stays true all the same.
    plan.move(unit, 1, 0);
    expect([plan.isAsRead(), plan.pageIsChange]).toEqual([true, true]);
  });

  it('is saved as it came, with what joined it and without what is not synchronised', async () => {
    // The list is taken once, before the first move, so it yields both G01 and B although each
    // move shortens `unSelectDevice`.
    for (const device of devicesOf(plan.unSelectDevice())) plan.move(device, NO_ROOM, 1);
    await plan.save(7);
    const none = listsOf([]);
    // G0A was not moved, yet gains an `iugroupName`: a unit that joins from no room sets it on the
    // units of all rooms. Its `iuId` stays as the room wrote it, and `deviceType` 3 of G01 is its
    // gateway's type.
    expect(world.sent.find(({ request }) => request === `PUT ${ROOMS}`)!.body).toEqual({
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

  it.each([
    ['a load that was on its way', () => plan.load(7)],
    ['a save that somebody else was faster than', () => plan.save(7)],
  ])('keeps what was moved through %s, and what others have moved', async (_, happens) => {
    plan.move(devicesOf(plan.rooms()[0])[0], 0, 1);
    // Read again, room 70 still has the unit, while somebody else has put monitor B into room 71.
    const groupList = [
      { groupId: 70, updateTime: 9, iuList: [{ tiroCode: 'G', iuId: 'G0a' }] },
      { groupId: 71, updateTime: 9, boxList: [{ boxCode: 'B' }] },
    ];
    world.answers[`GET ${ROOMS}`] = { code: '200', data: { groupList } };
    world.answers[`PUT ${ROOMS}`] = { code: '211', message: '已被修改' };
    await happens();
    // The move of G0A is replayed on the newer rooms. It stands before B, which was there first,
    // because units precede monitors.
    expect(plan.rooms().map((room) => [room.updateTime, ...devicesOf(room).map(({ key }) => key)])).toEqual([
      [9],
      [9, 'iu G0A', 'box B'],
    ]);
    expect(plan.isAsRead()).toBe(false);
  });

  it('lets go of a device that somebody has released meanwhile, says so, and keeps the other moves', async () => {
    plan.move(devicesOf(plan.rooms()[0])[0], 0, 1);
    plan.move(devicesOf(plan.unSelectDevice())[0], NO_ROOM, 1);
    // G01 has left the home. The refusal 217 makes `save` load again, and a move whose device the
    // home no longer lists is dropped.
    const homeDetail = { deviceList: [{ tiroCode: 'G', iuList: [units[1]] }] };
    world.answers['GET /api/apphome/homes/7'] = { code: '200', data: { homeDetail } };
    world.answers[`PUT ${ROOMS}`] = { code: '217', message: '设备不属于该家庭' };
    expect(await plan.save(7)).toEqual({ isDone: false, refusal: '设备不属于该家庭' });
    const left = [plan.rooms()[1], plan.unSelectDevice()].map((lists) => devicesOf(lists));
    expect(left.map((devices) => devices.map(({ key }) => key))).toEqual([['iu G0A'], []]);
  });

  it('shows no older rooms after newer ones', async () => {
    let answerLate!: () => void;
    const old = { code: '200', data: { groupList: [{ groupId: 70, groupName: '旧' }] } };
    world.answers[`GET ${ROOMS}`] = new Promise((resolve) => (answerLate = () => resolve(old)));
    const late = plan.load(7);
    // Lets the first load get past the home and ask for the rooms while the pending answer is
    // still in place; otherwise it could receive the newer one.
    await new Promise((resolve) => setTimeout(resolve));
    world.answers[`GET ${ROOMS}`] = { code: '200', data: { groupList: [{ groupId: 70, groupName: '新' }] } };
    await plan.load(7);
    answerLate();
    await late;
    expect(plan.rooms()[0].groupName).toBe('新');
  });
});
