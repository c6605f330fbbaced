import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { GatewayRecord, SmartScene } from '../../core/records/home';
import type { PhoneLocation } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { CommandResult } from '../device/command-result';
import { HttpService } from '../requests/http.service';
import { sceneRequest } from './scene-request';
import { SmartService } from './smart.service';

const gateways: GatewayRecord[] = [
  { tiroCode: 'T1', type: '1', versionModbusProtocol: 11, plcGatewayMac: 'M1' },
  { tiroCode: 'T2', type: '2' },
  { tiroCode: 'T3', type: '1' },
];
const address = { systemNo: '00', iuNo: '01', iuSn: 'SN', iuType: '01' };
const scene = {
  smartId: 1,
  smartName: '离家',
  type: '1',
  homeId: 9,
  iuList: [
    { ...address, tiroCode: 'T3', iuId: 'T30001', ctrlJson: { onoff: 0 } },
    { ...address, tiroCode: 'T1', iuId: 'T10001', ctrlJson: { onoff: 0 } },
  ],
  plcList: [
    { tiroCode: 'T1', plcCode: 'P', plcType: 13, ctrlJson: {} },
    { tiroCode: 'T1', plcCode: 'L', plcType: 2, ctrlJson: { onoffLamp1: 0 } },
  ],
} as unknown as SmartScene;
const place = { regionCode: '330106', provinceName: '浙江省', cityName: '杭州市', lng: 120, lat: 30 };

describe('the command of a scene', () => {
  beforeEach(() => {
    StaticVariable.currentHomeId = 7;
    StaticVariable.ctrlLocationObj = place as PhoneLocation;
  });
  afterEach(() => void (StaticVariable.ctrlLocationObj = null));

  it('from the dashboard names the gateways in the order of the home, without panels and without a place', () => {
    const { ctrlList, ...rest } = sceneRequest(scene, gateways, 'dashboard');
    expect(rest).toEqual({ homeId: 7, ctrlType: 'VX431' });
    expect(ctrlList).toEqual([
      {
        ...{ tiroCode: 'T1', deviceType: '1', versionModbusProtocol: 11 },
        iuCtrlInfo: [{ ...address, ctrlJson: { onoff: 0 } }],
        plcCtrlInfo: [{ plcCode: 'L', plcType: 2, ctrlJson: { onoffLamp1: 0 } }],
      },
      expect.objectContaining({ tiroCode: 'T3', plcCtrlInfo: [] }),
    ]);
  });

  it('from the list of scenes carries what the service wants there', () => {
    const { ctrlList, ...rest } = sceneRequest(scene, gateways, 'list');
    expect(rest).toMatchObject({
      homeId: 9,
      regionCode: '330106',
      position1: '浙江省杭州市',
      positionLat: 30,
    });
    expect(ctrlList[0]).toMatchObject({ pushFlg: true, plcGatewayMac: 'M1' });
    expect(ctrlList[0].plcCtrlInfo).toHaveLength(2);
    expect(ctrlList[1]).not.toHaveProperty('pushFlg');
    StaticVariable.ctrlLocationObj = { ...place, regionCode: '33' } as PhoneLocation;
    expect(sceneRequest(scene, gateways, 'list')).not.toHaveProperty('regionCode');
  });
});

describe('a scene on several gateways', () => {
  type Follow = Parameters<CommandResult['follow']>;
  let followed: Follow[];
  const handlers = { done: vi.fn(), failed: vi.fn(), waiting: vi.fn() };
  const run = async (data: object[] | null) => {
    followed = [];
    for (const handler of Object.values(handlers)) handler.mockClear();
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpService, useValue: { httpPost: async () => ({ code: '200', data }) } },
        provideTranslateService(),
      ],
    });
    TestBed.inject(CommandResult).follow = (...command) => void followed.push(command);
    await TestBed.inject(SmartService).executeScene(scene, gateways, 'dashboard', handlers);
  };

  it('is done when all of them are', async () => {
    await run([{ tiroCode: 'T1' }, { tiroCode: 'T3' }]);
    const [[first, firstDone, , firstWaits], [second, secondDone, , secondWaits]] = followed;
    expect([first.data, second.data]).toEqual([[{ tiroCode: 'T1' }], [{ tiroCode: 'T3' }]]);
    firstWaits('等待');
    secondWaits('等待');
    firstDone('');
    expect(handlers.done).not.toHaveBeenCalled();
    secondDone('');
    expect(handlers.done).toHaveBeenCalledOnce();
    expect(handlers.waiting).toHaveBeenCalledOnce();
  });

  it('has failed with the first that fails, and once', async () => {
    await run([{ tiroCode: 'T1' }, { tiroCode: 'T3' }]);
    const [[, firstDone], [, , secondFails]] = followed;
    secondFails('空调控制失败');
    secondFails('空调控制失败');
    firstDone('');
    expect(handlers.failed.mock.calls).toEqual([['空调控制失败']]);
    expect(handlers.done).not.toHaveBeenCalled();
  });

  it('is followed even when the reply names none, so that it fails', async () => {
    await run([]);
    expect(followed).toHaveLength(1);
  });
});
