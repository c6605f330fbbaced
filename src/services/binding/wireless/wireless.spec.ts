import { TestBed } from '@angular/core/testing';
import { bindingFixture, ok, pass } from '../../../testing/binding-fixture';
import type { SessionFixture } from '../../../testing/session-fixture';
import { RoomChoice } from '../room-choice';
import { LiteMonitorSetup } from './lite-monitor-setup';
import { MonitorBinding } from './monitor-binding';
import { PillowSetup } from './pillow-setup';
import { networksOf } from './wifi-access';

let fixture: SessionFixture;
const operations = () => fixture.phone.calls.map(({ operation }) => operation);

beforeEach(() => {
  fixture = bindingFixture(LiteMonitorSetup, MonitorBinding, PillowSetup, RoomChoice);
});

describe('a pillow', () => {
  async function enter(): Promise<PillowSetup> {
    const setup = TestBed.inject(PillowSetup);
    setup.loader.show = () => () => undefined;
    await setup.enter();
    await pass();
    return setup;
  }

  it('is not searched while Bluetooth is off', async () => {
    fixture.phone.bluetooth = false;
    expect([(await enter()).step(), operations()]).toEqual(['notFound', []]);
  });

  it('is given up after twenty seconds, and offered when it reports after all', async () => {
    for (const pillow of fixture.phone.pillows) pillow.isInReach = false;
    const setup = await enter();
    await pass(20_000);
    expect(setup.step()).toBe('notFound');
    fixture.phone.pillows[1].isInReach = true;
    await pass(3000);
    expect([setup.step(), setup.bluetoothList().length]).toEqual(['choosing', 1]);
  });

  it('does not stay connected when it answers after the page was left', async () => {
    const setup = await enter();
    setup.selected.set(setup.bluetoothList()[0]);
    setup.toConnectDevice();
    setup.leave();
    await pass();
    expect([fixture.phone.pillows[0].isConnected, setup.step()]).toEqual([false, 'choosing']);
  });
});

describe('a lite monitor', () => {
  async function start(): Promise<LiteMonitorSetup> {
    const setup = TestBed.inject(LiteMonitorSetup);
    await setup.start();
    return setup;
  }

  it.each([
    ['"a","b",a,', ['a', 'b']],
    ['', []],
  ])('lists the networks of %j', (list, names) => expect(networksOf(list)).toEqual(names));

  it('is given up after ten seconds without a connection, and goes on when that comes after all', async () => {
    fixture.phone.answers.connectQingping = (_, connected) => setTimeout(connected, 12_000);
    fixture.phone.answers.getWifiList = () => undefined;
    const setup = await start();
    await pass(10_000);
    expect(setup.step()).toBe('notFound');
    await pass(3000 + 15_000);
    expect([setup.step(), setup.isListing(), fixture.toasts]).toEqual([
      'network',
      false,
      ['获取Wi-Fi列表超时'],
    ]);
  });

  it('fails with a password that it refuses, and is let go by its Wi-Fi address', async () => {
    const setup = await start();
    await pass(1000);
    setup.wifi.ssid.set('a');
    setup.wifi.password.set(fixture.phone.refusedWifiPassword);
    void setup.jumpConWifi();
    await pass(3000);
    expect([setup.step(), fixture.toasts]).toEqual(['failed', ['配网失败']]);
    setup.leave();
    expect(fixture.phone.calls.at(-1)).toEqual({
      operation: 'disconnectBluetoothDevice',
      args: ['582D3470A1B3'],
    });
  });
});

it.each([
  [[], ok(), '空气检测仪', true],
  [[], { code: '201' }, '空气检测仪', null],
  [['1201', '1203', '1201'], ok(), '空气检测仪3', null],
])(
  'a monitor beside %j, answered %j, is named %s and the first: %s',
  async (subTypes, reply, name, isFirst) => {
    localStorage.setItem('currentBoxList', JSON.stringify(subTypes.map((subType) => ({ subType }))));
    fixture.answers['POST /api/appdevice/homes/3/box'] = reply;
    const binding = TestBed.inject(MonitorBinding);
    binding.open(3, 1201);
    await binding.bind('246810');
    expect([binding.boxName(), fixture.stored('isFirstBindBox')]).toEqual([name, isFirst]);
  },
);

it.each([
  ['M1', '空气检测仪', '绑定成功'],
  ['M0', '空气检测仪', undefined],
  ['M1', '别的', undefined],
])(
  'a monitor whose answer was lost: the room has %s named %s, so the user is told %s',
  async (boxCode, boxName, text) => {
    localStorage.setItem(
      'currentBoxList',
      JSON.stringify([{ boxCode: 'M0', boxName: '旧的', subType: '1203' }]),
    );
    const groupList = [{ groupId: 4, boxList: [{ boxCode }] }];
    const homeDetail = { groupList, boxList: [{ boxCode, boxName }] };
    fixture.answers['GET /api/apphome/homes/3/homeInfo'] = ok({ homeDetail });
    const binding = TestBed.inject(MonitorBinding);
    binding.open(3, 1201);
    TestBed.inject(RoomChoice).chosen.set({ groupId: 4, groupName: '', iuList: [], plcList: [] });
    expect((await binding.bind('246810'))?.message).toBe(text);
  },
);
