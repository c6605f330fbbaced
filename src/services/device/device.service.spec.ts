import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { EventBus } from '../../core/event-bus';
import { Dialogs } from '../../core/overlays/dialogs';
import { simulate } from '../../platform/simulated/simulate';
import { SimulatedPhone } from '../../platform/simulated/simulated-phone';
import { HttpService } from '../requests/http.service';
import { DeviceService } from './device.service';

describe('DeviceService', () => {
  const jsonp = vi.fn();
  const published = vi.fn();
  let phone: SimulatedPhone;

  function serviceOn(kind: 'android' | 'ios' | 'browser'): DeviceService {
    if (kind !== 'browser') phone = new SimulatedPhone(kind);
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: HttpService, useValue: { jsonp } },
        { provide: Dialogs, useValue: {} },
        kind === 'browser' ? [] : simulate(phone),
      ],
    });
    TestBed.inject(EventBus).subscribe('leaveModeChange', published);
    return TestBed.inject(DeviceService);
  }

  beforeEach(() => {
    vi.useFakeTimers();
    published.mockClear();
    jsonp.mockReset();
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  it.each([
    ['Always', true, 'granted', 0],
    ['WhenInUse', true, 'whenInUse', 1],
    ['NotDetermined', true, 'NotDetermined', 0],
    ['Denied', true, 'refused', 1],
    ['Always', false, 'refused', 0],
  ] as const)(
    'iOS answers "%s" (services on: %s): %s, and the reminder goes off %i times',
    async (location, locationServices, expected, times) => {
      const service = serviceOn('ios');
      Object.assign(phone, { location, locationServices });
      expect(await service.checkIOSAuthorization('location')).toBe(expected);
      expect(published).toHaveBeenCalledTimes(times);
    },
  );

  it('finds the position with its address, and asks again only after 5 s', async () => {
    const service = serviceOn('android');
    const place = { adcode: '330106', street: '' };
    jsonp.mockResolvedValue({ status: 0, result: { business: '', addressComponent: place } });
    phone.positions = [{ latitude: 30.18, longitude: 120.09, province: '浙江省', street: '云栖路' }];
    const first = service.theLocation();
    expect(await service.theLocation()).toBeUndefined();
    expect(await first).toMatchObject({
      lat: 30.18,
      lng: 120.09,
      regionCode: '330106',
      provinceName: '浙江省',
      position2: '云栖路',
    });
    vi.setSystemTime(Date.now() + 5000);
    jsonp.mockResolvedValue({ status: 2 });
    await expect(service.theLocation()).rejects.toThrow('status 2');
    expect(await service.theLocation()).toMatchObject({ lat: 30.18 });
    expect(jsonp).toHaveBeenCalledTimes(2);
  });

  it.each([
    ['12', true, true],
    ['12', false, false],
    ['13', false, true],
  ])('Android %s answers %s about storing pictures: allowed is %s', async (osVersion, storage, expected) => {
    const service = serviceOn('android');
    Object.assign(phone, { osVersion, storage });
    expect(await service.getPer()).toBe(expected);
  });

  it('gives up on a position after 20 s though the browser is still asking the user', async () => {
    vi.stubGlobal('navigator', { geolocation: { getCurrentPosition: () => undefined } });
    const failure = serviceOn('browser')
      .getSimpleLocation()
      .catch(({ name }) => name);
    await vi.advanceTimersByTimeAsync(20_000);
    expect(await failure).toBe('TimeoutError');
  });

  it('cannot ask a plain browser for permissions', async () => {
    const service = serviceOn('browser');
    await expect(service.getCameraPermission()).rejects.toThrow('no native plugin');
    await expect(service.getSimpleLocation()).rejects.toThrow();
  });
});
