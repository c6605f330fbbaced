import { TestBed } from '@angular/core/testing';
import { SessionFixture } from '../../testing/session-fixture';
import { DeviceRename } from './device-rename';
import { Equipment } from './equipment';
import { PillowLink } from './pillow-link';

let world: SessionFixture;
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  TestBed.configureTestingModule({ providers: [Equipment, PillowLink] });
  world = new SessionFixture();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

describe('a refused name', () => {
  it.each([
    ['iu', 'equips/G/ius/AB', '211', []],
    ['iu', 'equips/G/ius/AB', '230', ['不行']],
    ['plc', 'plcs/ab', '211', ['不行']],
    ['sbr', 'smartbedroom/AB/name', '500', ['不行']],
  ] as const)('of kind %s at %s with %s', async (deviceType2, path, code, toasts) => {
    world.answers[`PUT /api/appdevice/homes/7/${path}`] = { code, message: '不行' };
    const renamed = await TestBed.inject(DeviceRename).rename(
      { deviceType2, homeId: 7, code: 'ab', tiroCode: 'G' },
      '乙',
    );
    expect([renamed, world.toasts]).toEqual([undefined, toasts]);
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
