import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../core/event-bus';
import type { ControlRequest } from '../../core/records/command';
import type { HomeDetail } from '../../core/records/home';
import type { PhoneLocation } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { SessionFixture } from '../../testing/session-fixture';
import { CommandDialogs } from '../control/command-dialogs';
import { DeviceService } from '../device/device.service';
import { GatewayReach } from '../device/gateway-reach';
import type { IuCard, PlcCard } from '../home/device-card';
import { CurrentHome } from '../home/current-home';
import { StorageService } from '../storage.service';
import { OpenRoom } from './open-room';
import { RoomControl } from './room-control';

const ROOMS = '/api/apphome/homes/7/groups';
const ROOM = `${ROOMS}/70`;
const STATUS = 'POST /api/appstatus/homes/7/status';
const COMMAND = 'POST /api/appcontrol/cmds/multiIuOuCtrl';

const unit = { tiroCode: 'G', iuId: 'G000a', systemNo: '00', iuNo: '0a' };
const socket = { tiroCode: 'G', plcCode: 'P', plcType: 8 };
const timer = { timerSimpleFlg1: '1', timerSimpleTime1: 45 * 60_000, ctrlJson1: { onoffPlug: 0 } };
const homeDetail = {
  sysTime: 0,
  deviceList: [
    {
      tiroCode: 'G',
      type: 1,
      plcEnableFlg: 1,
      iuList: [{ ...unit, iuId: 'G000A', iuName: '新风', iuType: '4D', iuSn: 'SN' }],
      plcList: [{ ...socket, ...timer, syncFlg: '1', onlineFlg: '0' }],
    },
  ],
};
const states = (iu28Onoff: number, onoffPlug = 0) => ({
  code: '200',
  data: {
    statusList: [{ tiroCode: 'G', values: [{ ...unit, iu28Onoff, iu29Mode: 1, iu31Temp: 26, iu39Ti: 0 }] }],
    plcStatusList: [{ ...socket, onlineFlg: 1, onoffPlug }],
  },
});

describe('an open room of another home than the current one', () => {
  let world: SessionFixture;
  let room: OpenRoom;
  let control: RoomControl;
  const unitCard = () => room.cards()[0] as IuCard;
  const socketCard = () => room.cards()[1] as PlcCard;
  const sent = (request: string) =>
    world.sent.filter((one) => one.request === request).map(({ body }) => body);
  const report = (tiroCode: string, isOnline: boolean) => {
    TestBed.inject(CurrentHome).write({ homeId: 1, deviceList: [{ tiroCode }] } as HomeDetail);
    TestBed.inject(GatewayReach).tell([{ tiroCode, online: isOnline ? 1 : 0 }]);
  };

  beforeEach(async () => {
    vi.useFakeTimers();
    vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    TestBed.configureTestingModule({ providers: [OpenRoom, RoomControl, CommandDialogs] });
    world = new SessionFixture();
    StaticVariable.currentHomeId = 1;
    StaticVariable.ctrlLocationObj = null;
    TestBed.inject(DeviceService).refreshStatus = vi.fn();
    const held = { groupId: 70, groupName: '甲', updateTime: 1, iuList: [unit], plcList: [socket] };
    world.answers = {
      'GET /api/apphome/homes/7': { code: '200', data: { homeDetail } },
      [`GET ${ROOM}`]: { code: '200', data: held },
      [`GET ${ROOMS}`]: { code: '200', data: { groupList: [{ ...held, updateTime: 2 }] } },
      [STATUS]: states(1),
    };
    room = TestBed.inject(OpenRoom);
    control = TestBed.inject(RoomControl);
    await room.open('7', 70);
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
    StaticVariable.ctrlLocationObj = null;
  });

  it("completes the states from the home's records", () => {
    expect(unitCard()).toMatchObject({ iuName: '新风', temp: '-', groupName: '甲' });
    expect(socketCard()).toMatchObject({ timerStr1: 1, onoff1: 0, offline: true });
    expect(room.groupTemp()).toBe('0');
    expect(sent(STATUS)[0]).not.toHaveProperty('boxList');
  });

  it('keeps the card of a device that came after older states were asked for', async () => {
    let answerLate!: () => void;
    const { statusList } = states(1).data;
    world.answers[STATUS] = new Promise((resolve) => {
      answerLate = () => resolve({ code: '200', data: { statusList } });
    });
    const late = room.getDeviceStatus();
    world.answers[STATUS] = states(1);
    await room.load();
    answerLate();
    expect([await late, room.cards().length]).toEqual([true, 2]);
  });

  it('promises nothing of a timer whose time has passed, whatever the socket does', async () => {
    await vi.advanceTimersByTimeAsync(45 * 60_000 - 1);
    expect(socketCard().timerSimpleFlg1).toBe('1');
    await vi.advanceTimersByTimeAsync(1);
    expect(socketCard().timerSimpleFlg1).toBe('0');
    await room.getDeviceStatus();
    expect(socketCard().timerSimpleFlg1).toBe('0');
  });

  it.each([
    ['at once', 0, 0],
    ['after 8 s', 8, 9],
    ['after 29 s', 29, 45],
  ])('shows that a timer has switched its socket off: %s', async (_what, reported, shown) => {
    const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
    world.answers[STATUS] = states(1, 1);
    await room.getDeviceStatus();
    setTimeout(() => (world.answers[STATUS] = states(1, 0)), (45 * 60 + reported) * 1000 - 1);
    await pass(45 * 60 + shown - 1);
    expect(socketCard().onoffPlug).toBe(1);
    await pass(1);
    expect(socketCard().onoffPlug).toBe(0);
    await pass(600);
    expect(sent(STATUS)).toHaveLength(2 + 5);
  });

  it('promises no more what somebody else has ended, once it looks after a command', async () => {
    const [gateway] = homeDetail.deviceList;
    const withoutTimer = {
      ...homeDetail,
      deviceList: [{ ...gateway, plcList: [{ ...socket, syncFlg: '1' }] }],
    };
    world.answers['GET /api/apphome/homes/7'] = { code: '200', data: { homeDetail: withoutTimer } };
    world.answers[COMMAND] = { code: '200' };
    await control.preControlAir(unitCard());
    expect(socketCard().timerStr1).toBe(1);
    await vi.advanceTimersByTimeAsync(30_000);
    expect(socketCard().timerStr1).toBeUndefined();
  });

  it('stays as it was after the sleep of the phone until its network is back', async () => {
    const { [STATUS]: _, ...others } = world.answers;
    const answers = { ...others, [STATUS]: states(0) };
    world.answers = {};
    TestBed.inject(EventBus).publish('reception');
    await vi.advanceTimersByTimeAsync(2000);
    expect([unitCard().iu28Onoff, room.hasFailed()]).toEqual([1, false]);
    world.answers = answers;
    await vi.advanceTimersByTimeAsync(1000);
    expect(unitCard().iu28Onoff).toBe(0);
  });

  it('keeps a unit offline until its next state, and sends it nothing meanwhile', async () => {
    report('G', false);
    report('G', true);
    expect([unitCard().offline, socketCard().offline]).toEqual([true, false]);
    await control.preControlAir(unitCard());
    expect([world.toasts, sent(COMMAND)]).toEqual([['DEVICE.IU_OFF'], []]);
    await room.getDeviceStatus();
    expect(unitCard().offline).toBe(false);
  });

  it("leaves an accessory offline while only the current home's gateways are known", async () => {
    report('other', true);
    await room.getDeviceStatus();
    expect(socketCard().offline).toBe(true);
  });

  it.each([
    ['330106', '浙江省杭州市'],
    ['3301', undefined],
  ])(
    'sends one command at a time from region %s, and reads again 30 s later',
    async (regionCode, position1) => {
      StaticVariable.ctrlLocationObj = {
        regionCode,
        provinceName: '浙江省',
        cityName: '杭州市',
      } as PhoneLocation;
      world.answers[COMMAND] = { code: '200' };
      await Promise.all([control.preControlAir(unitCard()), control.preControlAir(unitCard())]);
      const iuCtrlInfo = [{ iuSn: 'SN', iuType: '4D', iuNo: '0a', ctrlJson: { onoff: 0 } }];
      expect(sent(COMMAND)).toMatchObject([
        { homeId: 7, ctrlType: 'VX420', ctrlList: [{ deviceType: '1', plcGatewayMac: '0', iuCtrlInfo }] },
      ]);
      expect((sent(COMMAND)[0] as ControlRequest).position1).toBe(position1);
      await vi.advanceTimersByTimeAsync(29_999);
      expect(unitCard().iu28Onoff).toBe(0);
      await vi.advanceTimersByTimeAsync(1);
      expect(unitCard().iu28Onoff).toBe(1);
    },
  );

  it('shows what became of a switch whose answer was lost', async () => {
    await control.preControlAir(unitCard());
    expect(unitCard().iu28Onoff).toBe(1);
    world.answers[STATUS] = states(0);
    await vi.advanceTimersByTimeAsync(30_000);
    expect(unitCard().iu28Onoff).toBe(0);
  });

  it.each([
    ['puts a refused switch back', false, 1],
    ['leaves it to a state that has come since', true, 0],
  ])('%s', async (_what, isReadMeanwhile, shown) => {
    let refuse!: () => void;
    world.answers[COMMAND] = new Promise(
      (resolve) => (refuse = () => resolve({ code: '204', message: '不行' })),
    );
    const command = control.preControlAir(unitCard());
    expect(unitCard().iu28Onoff).toBe(0);
    world.answers[STATUS] = states(0);
    if (isReadMeanwhile) await room.getDeviceStatus();
    refuse();
    await command;
    expect([unitCard().iu28Onoff, world.toasts]).toEqual([shown, ['不行']]);
  });

  it.each([
    ['keeps the edits after a refusal', '211', false, 1, 2],
    ["shows the service's room after a failure", '500', false, 2, 1],
    ['keeps the edits after a failure when the picker had been open', '500', true, 1, 2],
  ])('%s, and saves again what still differs', async (_what, code, isStored, cards, saves) => {
    room.isEdit.set(true);
    room.takeOut(socketCard());
    if (isStored) TestBed.inject(StorageService).set('roomDetailOutDto', room.roomDetailOutDto()!);
    world.answers[`PUT ${ROOM}`] = { code, message: '不行' };
    await room.saveEdit();
    expect([room.cards().length, room.isEdit()]).toEqual([cards, true]);
    await room.saveEdit();
    expect(sent(`PUT ${ROOM}`)).toHaveLength(saves);
  });

  it('keeps what is taken out while the room is on its way, and saves it with the newest stamp', async () => {
    room.isEdit.set(true);
    const late = room.load();
    room.takeOut(socketCard());
    await late;
    expect(room.cards()).toHaveLength(1);
    await room.saveEdit();
    expect([room.cards().length, room.isEdit()]).toEqual([1, true]);
    world.answers[`PUT ${ROOM}`] = { code: '200', message: '好' };
    await room.saveEdit();
    expect(sent(`PUT ${ROOM}`)).toMatchObject([{ updateTime: 1 }, { updateTime: 2, plcList: [] }]);
    expect(room.isEdit()).toBe(false);
  });

  it('hears of a new name of its own, and stays calm for other rooms', async () => {
    const told = (id: number) =>
      TestBed.inject(EventBus).publish('changed', { kind: 'room', id, homeId: 7, name: '乙' });
    world.sent.length = 0;
    told(71);
    expect(world.sent).toEqual([]);
    told(70);
    expect(world.sent).toHaveLength(1);
  });
});
