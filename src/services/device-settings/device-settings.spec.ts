import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../core/event-bus';
import type { Change } from '../../core/records/change';
import { SessionFixture } from '../../testing/session-fixture';
import { DeviceRename, type RenamedDevice } from './device-rename';
import { Equipment } from './equipment';
import { PillowLink } from './pillow-link';

let world: SessionFixture;
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  TestBed.configureTestingModule({ providers: [DeviceRename, Equipment, PillowLink] });
  world = new SessionFixture();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

describe('a name', () => {
  const HOME = 'GET /api/apphome/homes/7';
  const UNIT = 'PUT /api/appdevice/homes/7/equips/G/ius/AB';
  const named = (iuName: string, updateTime: number) => ({
    code: '200',
    data: { homeDetail: { deviceList: [{ tiroCode: 'G', iuList: [{ iuId: 'AB', iuName, updateTime }] }] } },
  });

  function open(device: Partial<RenamedDevice> = {}) {
    const told: Change[] = [];
    TestBed.inject(EventBus).subscribe('changed', (change) => told.push(change));
    const rename = TestBed.inject(DeviceRename);
    rename.open({
      deviceType2: 'iu',
      homeId: 7,
      code: 'ab',
      tiroCode: 'G',
      name: '甲',
      updateTime: 1,
      ...device,
    });
    return { rename, told };
  }

  it.each([
    ['iu', 'equips/G/ius/AB', '299', []],
    ['iu', 'equips/G/ius/AB', '211', ['不行']],
    ['iu', 'equips/G/ius/AB', '230', ['不行']],
    ['plc', 'plcs/ab', '299', ['不行']],
    ['sbr', 'smartbedroom/AB/name', '500', ['不行']],
    ['box', 'box/ab', '299', ['不行']],
  ] as const)('of kind %s at %s is refused with %s', async (deviceType2, path, code, toasts) => {
    world.answers[`PUT /api/appdevice/homes/7/${path}`] = { code, message: '不行' };
    expect([await open({ deviceType2 }).rename.rename('乙'), world.toasts]).toEqual([false, toasts]);
  });

  it('whose answer was lost is found again, and told with the new stamp', async () => {
    world.answers[HOME] = named('乙', 2);
    const { rename, told } = open();
    expect(await rename.rename('乙')).toBe(true);
    expect(told).toEqual([{ kind: 'unit', id: 'ab', homeId: 7, name: '乙', updateTime: 2 }]);
  });

  it('that another member was faster with is sent again with the new stamp', async () => {
    Object.assign(world.answers, { [UNIT]: { code: '211', message: '已被修改' }, [HOME]: named('丙', 5) });
    const { rename } = open();
    expect(await rename.rename('乙')).toBe(false);
    expect([rename.name, world.toasts]).toEqual(['丙', ['已被修改']]);
    world.answers[UNIT] = { code: '200', data: { updateTime: 6 } };
    expect(await rename.rename('乙')).toBe(true);
    expect(world.sent.at(-1)!.body).toMatchObject({ iuName: '乙', updateTime: 5 });
  });
});

describe('the link to a pillow', () => {
  const open = async (wasOutOfReach: boolean) => {
    const link = TestBed.inject(PillowLink);
    void link.open(world.phone.pillows[0].mac, wasOutOfReach);
    await pass(0);
    return link;
  };

  it.each([
    [false, '连接中'],
    [true, '连接失败'],
  ])('is made after 1.5 s, when it was out of reach (%s) too', async (wasOutOfReach, text) => {
    const link = await open(wasOutOfReach);
    await pass(1499);
    expect([link.powerStatusStr(), world.phone.pillows[0].isConnected]).toEqual([text, false]);
    await pass(100);
    expect(link.progress()).toBe(82);
  });

  it('is asked for again when the answer came while its page was covered', async () => {
    const link = await open(false);
    link.leave();
    await pass(2000);
    expect(link.connectDevice).toBe('connecting');
    link.enter();
    await pass(100);
    expect(link.connectDevice).toBe('connected');
  });
});

describe('the equipment of nine homes', () => {
  const OFFERS = 'POST /api/appdevice/getOtas';
  const PROGRESS = 'POST /api/appstatus/otaProgress';
  const ids = [1, 2, 3, 4, 5, 6, 7, 8, 9];
  const sent = (request: string) =>
    world.sent.filter((one) => one.request === request).map(({ body }) => body);

  async function load(...otaTypes: string[]): Promise<Equipment> {
    const allHomeDeviceList = ids.map((homeId) => ({ homeId, deviceList: [{ tiroCode: `G${homeId}` }] }));
    const offer = { deviceCode: 'G1', otaFlg: '1', otaList: otaTypes.map((otaType) => ({ otaType })) };
    world.answers['GET /api/apphome/homes/homeList/deviceList'] = {
      code: '200',
      data: { allHomeDeviceList },
    };
    world.answers[OFFERS] = { code: '200', data: { homeList: [{ deviceList: [offer] }] } };
    const equipment = TestBed.inject(Equipment);
    await equipment.getAllIuModuleList();
    await pass(199);
    expect(sent(OFFERS)).toEqual([]);
    await pass(1);
    return equipment;
  }

  it('lists eight, asks for the offers of all, and follows no mixed upgrade', async () => {
    const equipment = await load('4', '1');
    expect([equipment.homes()!.length, equipment.hasMore()]).toEqual([8, true]);
    expect([sent(OFFERS), sent(PROGRESS)]).toEqual([[{ homeIdList: ids }], []]);
    await equipment.otaUpgrade({ tiroCode: 'G2', type: '1' });
    expect(world.toasts).toEqual(['没有更新']);
  });

  it("follows an upgrade of a gateway's own firmware through failures, until nothing runs", async () => {
    await load('4');
    await pass(2000);
    expect(sent(PROGRESS)).toHaveLength(2);
    world.answers[PROGRESS] = { code: '200', data: { deviceList: [] } };
    await pass(10_000);
    expect(sent(PROGRESS)).toHaveLength(3);
  });
});
