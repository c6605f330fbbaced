import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../core/event-bus';
import type { GatewayOnline } from '../../core/records/home';
import type { PhoneLocation } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { HttpService } from '../requests/http.service';
import { StorageService } from '../storage.service';
import { controlPosition } from './control-request';
import { ControlService } from './control.service';

const A = { tiroCode: 'A', type: '1' };
const B = { tiroCode: 'B', type: '1' };
const C = { tiroCode: 'C', type: '4' };

const home = {
  homeId: 7,
  homeName: '云栖小院',
  regionCode: '330106',
  position1: '浙江省 杭州市 西湖区',
  position2: '云栖路 18 号',
  positionCity: '杭州市',
  positionLng: 120.1,
  positionLat: 30.2,
  deviceList: [A, B],
};
const phone: PhoneLocation = {
  regionCode: '310115',
  provinceName: '上海市',
  cityName: '上海市',
  districtName: '浦东新区',
  position2: '世纪大道 1 号',
  lng: 121.5,
  lat: 31.2,
};
const fromPhone = {
  regionCode: '310115',
  position1: '上海市上海市浦东新区',
  position2: '世纪大道 1 号',
  positionCity: '上海市',
  positionLng: 121.5,
  positionLat: 31.2,
};
const { homeId: _, homeName: __, deviceList: ___, ...fromHome } = home;

describe('where a command comes from', () => {
  it.each([
    ['the phone', phone, fromPhone],
    ['the home when the phone has no position', null, fromHome],
    [
      'the home for what the phone does not know',
      { ...phone, regionCode: '', position2: '' },
      { ...fromPhone, regionCode: '330106', position2: '云栖路 18 号' },
    ],
  ])('%s', (_what, position, expected) => {
    expect(controlPosition(position, home)).toEqual(expected);
  });
});

describe('asking whether gateways can be reached', () => {
  let service: ControlService;
  let published: [string, GatewayOnline['lastOnline']][][];
  let reply: unknown;
  const httpPost = vi.fn(async () => reply);

  beforeEach(() => {
    httpPost.mockClear();
    TestBed.configureTestingModule({ providers: [{ provide: HttpService, useValue: { httpPost } }] });
    service = TestBed.inject(ControlService);
    TestBed.inject(StorageService).set('homeDetail', home);
    published = [];
    TestBed.inject(EventBus).subscribe('tiroOnlineStatusIsChange', (list) =>
      published.push(list.map(({ tiroCode, lastOnline }) => [tiroCode, lastOnline])),
    );
  });

  it('names each gateway once and keeps failures quiet', async () => {
    reply = { code: '200' };
    expect(await service.getNBControllerOnlineStatus([A, A])).toBe(true);
    expect(httpPost).toHaveBeenCalledWith(expect.stringMatching(/onlineStatus$/), {
      noNetTip: true,
      tiroCodeList: [{ tiroCode: 'A', deviceType: '1' }],
    });
  });

  it('remembers what was answered, for the gateways that the home has by now', async () => {
    reply = { code: '209', data: [{ tiroCode: 'A', online: 0 }] };
    expect(await service.getNBControllerOnlineStatus([A])).toBe(false);
    TestBed.inject(StorageService).set('homeDetail', { ...home, deviceList: [A, C] });
    reply = { code: '210', data: [{ tiroCode: 'C', online: 0 }] };
    await service.getNBControllerOnlineStatus([C]);
    reply = { code: '200' };
    await service.getNBControllerOnlineStatus([C]);
    expect(published).toEqual([
      [
        ['A', 0],
        ['B', true],
      ],
      [
        ['A', 0],
        ['C', 0],
      ],
      [
        ['A', true],
        ['C', true],
      ],
    ]);
  });

  it('counts every other answer, and none, as a no that changes nothing', async () => {
    reply = { code: '203' };
    expect(await service.getNBControllerOnlineStatus([A])).toBe(false);
    httpPost.mockRejectedValueOnce(new Error());
    expect(await service.getNBControllerOnlineStatus([A])).toBe(false);
    expect(published).toEqual([]);
  });

  it('asks nobody in demonstration mode', async () => {
    StaticVariable.isShowModel = true;
    expect(await service.getNBControllerOnlineStatus([A])).toBe(true);
    StaticVariable.isShowModel = false;
    expect(httpPost).not.toHaveBeenCalled();
  });
});
