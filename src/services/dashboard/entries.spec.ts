import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { PageStack } from '../../core/navigation/page-stack';
import { Dialogs } from '../../core/overlays/dialogs';
import { PageOverlays } from '../../core/overlays/page-overlays';
import type { HomeDetail } from '../../core/records/home';
import type { HomeListItem } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { Phone } from '../../platform/phone';
import { CommonService } from '../common.service';
import { DeviceService } from '../device/device.service';
import type { DeviceCard } from '../home/device-card';
import { type CreationPlace, HomeCreation } from '../home/home-creation';
import { HttpService } from '../requests/http.service';
import { AddEntries } from './add-entries';
import { DevicePages } from './device-pages';
import { HomeLoader } from './home-loader';
import { type HomeFlag, HomeStore } from './home-store';
import { StatusPoll } from './status-poll';

interface Situation {
  phone?: 'android' | 'ios';
  /** Position and camera. */
  isAllowed?: boolean;
  button?: 'left' | 'right';
  gateways?: object[];
}

/** Returns what the user is led to, in order. */
function setUp({ phone = 'android', isAllowed = true, button, gateways = [] }: Situation): unknown[][] {
  const seen: unknown[][] = [];
  const note = async (...what: unknown[]) => void seen.push(what);
  const deviceService = {
    isLocationEnabled: async () => isAllowed,
    getCameraPermission: async () => isAllowed,
    checkIOSAuthorization: async () => (isAllowed ? 'granted' : 'refused'),
    toLocationSetting: () => note('location settings'),
    toSystemSettingPage: () => note('permissions'),
    toWifiSetting: () => note('settings'),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      [HomeStore, AddEntries, DevicePages, HomeCreation],
      [HomeLoader, StatusPoll, PageOverlays].map((provide) => ({ provide, useValue: {} })),
      { provide: Phone, useValue: { isAndroid: phone === 'android', isIos: phone === 'ios' } },
      { provide: DeviceService, useValue: deviceService },
      { provide: PageStack, useValue: { push: note } },
      { provide: CommonService, useValue: { showToast: note } },
      { provide: Dialogs, useValue: { customConfirm: async () => ({ button }) } },
      {
        provide: HttpService,
        useValue: { httpGet: async () => ({ code: '200', data: { bindingStatus: 'unbound' } }) },
      },
    ],
  });
  Object.assign(StaticVariable, { currentHomeId: 1, isShowModel: false });
  const home = { homeId: 1, deviceList: gateways } as HomeDetail;
  TestBed.inject(HomeStore).homeDetail.set(home);
  TestBed.inject(HomeStore).flag.set(1);
  TestBed.inject(HomeStore).deviceList.set(home.deviceList!);
  return seen;
}

it.each<[Situation, unknown[]]>([
  [{}, ['FamilyAddPage', {}]],
  [{ isAllowed: false, button: 'left' }, ['FamilyAddPage', { defaultAddress: 1 }]],
  [{ isAllowed: false, button: 'right' }, ['location settings']],
  [{ phone: 'ios' }, ['FamilyAddPage', { newUser: 1 }]],
  [{ phone: 'ios', isAllowed: false, button: 'left' }, ['FamilyAddPage', { defaultAddress: 1, newUser: 1 }]],
  [{ phone: 'ios', isAllowed: false, button: 'right' }, ['settings']],
])('creating a home, %j, leads to %j', async (situation, next) => {
  const seen = setUp(situation);
  await TestBed.inject(HomeCreation).toFamilyAdd('dashboard');
  expect(seen).toEqual([next]);
});

it.each<[CreationPlace, Situation, unknown[]]>([
  ['control', { phone: 'ios' }, ['FamilyAddPage', {}]],
  ['virtual', { phone: 'ios' }, ['FamilyAddPage', { newUser: 1 }]],
  ['virtual', { phone: 'ios', isAllowed: false, button: 'right' }, ['location settings']],
  ['firstChoice', { isAllowed: false, button: 'left' }, ['FamilyAddPage', { defaultAddress: 1, newUser: 1 }]],
])('creating a home from %s, %j, leads to %j', async (place, situation, next) => {
  const seen = setUp(situation);
  await TestBed.inject(HomeCreation).toFamilyAdd(place);
  expect(seen).toEqual([next]);
});

it('the list of homes asks an undecided iPhone once a second, however often it is tapped, until it is left', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const seen = setUp({ phone: 'ios' });
  const ask = vi
    .spyOn(TestBed.inject(DeviceService), 'checkIOSAuthorization')
    .mockResolvedValue('NotDetermined');
  const creation = TestBed.inject(HomeCreation);
  await creation.toFamilyAdd('homeList');
  await creation.toFamilyAdd('homeList');
  await vi.advanceTimersByTimeAsync(3000);
  creation.forget();
  await vi.advanceTimersByTimeAsync(3000);
  expect(ask).toHaveBeenCalledTimes(5);

  ask.mockResolvedValue('whenInUse');
  await creation.toFamilyAdd('homeList');
  expect(seen).toEqual([]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(seen).toEqual([['FamilyAddPage', {}]]);
});

it.each<[number, Situation, unknown[][]]>([
  [7, {}, [['ScanPage', { isFamily: true }]]],
  [8, {}, [['FAMILY_ADD.OVER_EIGHT']]],
  [1, { isAllowed: false, button: 'right' }, [['permissions']]],
  [1, { isAllowed: false, button: 'left' }, []],
  [1, { phone: 'ios', isAllowed: false, button: 'right' }, [['settings']]],
  [1, { phone: 'ios', isAllowed: false, button: 'left' }, [['CAMERA_MSG']]],
])('joining a home with %i homes, %j, leads to %j', async (homes, situation, next) => {
  const seen = setUp(situation);
  TestBed.inject(HomeStore).homeList.set(Array<HomeListItem>(homes));
  await TestBed.inject(AddEntries).toScan();
  expect(seen).toEqual(next);
});

it.each([
  [7, 'BindingPage'],
  [8, 'FAMILY_DETAIL.ADD_DEVICE_TOP'],
])('adding a device to %i gateways leads to %s', async (length, next) => {
  const seen = setUp({ gateways: Array.from({ length }, () => ({})) });
  await TestBed.inject(AddEntries).toBindList();
  expect(seen.map(([what]) => what)).toEqual([next]);
});

it.each<[string, HomeFlag | undefined, number | '', unknown[][]]>([
  ['before the first answer', undefined, 1, []],
  ['without a home', 0, '', [['FamilyAddPage']]],
  ['after a home was left, before the next is known', 5, '', []],
  ['in a home that is still on its way', 5, 1, [['BindingPage', expect.objectContaining({ homeId: 1 })]]],
])('adding a device %s leads to %j', async (_, flag, homeId, next) => {
  const seen = setUp({});
  StaticVariable.currentHomeId = homeId;
  TestBed.inject(HomeStore).flag.set(flag);
  await TestBed.inject(AddEntries).toBindList();
  expect(seen).toEqual(next);
});

it.each<[string, object[], boolean, unknown[][]]>([
  ['with a gateway', [{}], true, [['AddPage']]],
  ['without one', [], true, [['请先添加Ovaro中央空调。']]],
  ['that has not come yet', [], false, []],
])('adding a scene in a home %s leads to %j', async (_, gateways, hasCome, next) => {
  const seen = setUp({ gateways });
  if (!hasCome) TestBed.inject(HomeStore).homeDetail.set(undefined);
  await TestBed.inject(AddEntries).addScene();
  expect(seen).toEqual(next);
});

describe('A card', () => {
  const fullHeat = { iuId: 'T20001', iuType: '4D', updateTime: 5 };
  const gateways = [
    { tiroCode: 'T1', type: '1', versionModbusProtocol: null, plcGatewayMac: null },
    {
      tiroCode: 'T2',
      type: '2',
      tiroName: '二楼',
      versionModbusProtocol: 10,
      plcGatewayMac: 77,
      iuList: [fullHeat],
    },
  ];
  const defaults = { versionModbusProtocol: 0, plcGatewayMac: '0' };

  it.each([
    [
      { deviceType2: 'iu', tiroCode: 'T2', iuId: 'T20001' },
      'ControlFullHeatPage',
      {
        groupx: 2,
        deviceType: '2',
        versionModbusProtocol: 10,
        plcGatewayMac: '77',
        iuFunction: fullHeat,
        iuData: { updateTime: 5, tiroName: '二楼' },
      },
    ],
    [{ deviceType2: 'plc', tiroCode: 'T1' }, 'ControlPlcPage', { groupx: 1, deviceType: '1', ...defaults }],
  ])('%j opens %s with what is known of its gateway', async (card, page, params) => {
    const seen = setUp({ phone: 'ios', gateways });
    await TestBed.inject(DevicePages).toDeviceControl(card as DeviceCard);
    expect(seen).toMatchObject([[page, { virtualExperience: false, ...params }]]);
  });

  it('of a pillow opens its page, whether it is in reach or not', async () => {
    const seen = setUp({});
    const iuData = { deviceType2: 'sbr', deviceMac: 'AB', offline: true };
    await TestBed.inject(DevicePages).toDeviceControl(iuData as unknown as DeviceCard);
    expect(seen).toEqual([['PillowPage', { iuData }]]);
  });

  it('of a monitor that is not bound opens nothing and says nothing', async () => {
    const seen = setUp({});
    await TestBed.inject(DevicePages).toDeviceControl({ deviceType2: 'box', boxCode: 'B' } as DeviceCard);
    expect(seen).toEqual([]);
  });
});
