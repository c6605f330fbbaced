import { TestBed } from '@angular/core/testing';
import { StaticVariable } from '../../core/static-variable';
import { Phone } from '../../platform/phone';
import { SessionFixture } from '../../testing/session-fixture';
import { DeviceService } from '../device/device.service';
import { HttpError } from '../requests/http-error';
import { HttpService } from '../requests/http.service';
import { formatServiceDate, groupOf, maskedPhone, reservationGroupOf } from './service-order';
import { ServiceOrderClient, objKeySortForStr, outcomeOf } from './service-order-client';

describe('ServiceOrderClient', () => {
  let fixture: SessionFixture;
  let client: ServiceOrderClient;
  const httpGet = vi.fn();
  const query = () => httpGet.mock.lastCall![0].split('?')[1];

  beforeEach(() => {
    fixture = new SessionFixture();
    Object.assign(TestBed.inject(HttpService), {
      httpGet: httpGet.mockReset().mockResolvedValue({ flag: 1 }),
    });
    client = TestBed.inject(ServiceOrderClient);
  });

  it.each([
    [
      'all',
      { phoneNumber: '13800138000', brand_id: 'QM' },
      'phoneNumber=13800138000&brand_id=QM&time=&sign=1149c2fae227b393533f41cf',
    ],
    [
      ['regionId'],
      { regionId: 330106, brand_id: 'QM' },
      'regionId=330106&brand_id=QM&time=&sign=1f6942a8944cb5f4b516eee8',
    ],
    [
      'none',
      { a: "东 &=#+!'()*-_.~", b: '😀\ud83d' },
      'a=%E4%B8%9C%20%26%3D%23%2B%21%27%28%29%2A-_.~&b=%F0%9F%98%80%EF%BF%BD',
    ],
  ] as const)('escapes the values and signs %s', async (signing, params, expected) => {
    await client.sendServiceRequest('WB_SERVICE_LIST', params, signing);
    expect(query()).toBe(`method=getWbServiceList&${expected}`);
  });

  it('orders the signed values by the character codes of their names', () => {
    expect(objKeySortForStr({ phones: 4, content_id: 2, phoneNumber: 3, c: '', content: 1 })).toBe('1234');
  });

  it('goes through the plugin on iOS, and nowhere in the demonstration', async () => {
    const networkByIOS = vi.fn().mockResolvedValue({ flag: '2' });
    Object.assign(TestBed.inject(DeviceService), { networkByIOS });
    Object.assign(TestBed.inject(Phone), { kind: 'ios' });
    expect(outcomeOf(await client.sendServiceRequest('REGION_QUERY', {}))).toBe('unverified');
    StaticVariable.isShowModel = true;
    expect(await client.submit('REGION_QUERY', {})).toBeUndefined();
    StaticVariable.isShowModel = false;
    expect([networkByIOS.mock.calls.length, httpGet.mock.calls.length, fixture.toasts]).toEqual([1, 0, []]);
  });

  it('waits for the plugin no longer than for any other answer', async () => {
    vi.useFakeTimers();
    Object.assign(TestBed.inject(Phone), { kind: 'ios' });
    fixture.phone.answers.networkByIOS = () => undefined;
    const reply = client.submit('REPAIR_UPDATE', {});
    await vi.advanceTimersByTimeAsync(60_000);
    vi.useRealTimers();
    expect([await reply, fixture.toasts]).toEqual([undefined, ['COMMON.TIMEOUT']]);
  });

  it.each([
    ['submit', 'transport', ['COMMON.CHECK_NET']],
    ['submit', 'status', ['COMMON.CHECK_NET']],
    ['submit', 'timeout', ['COMMON.TIMEOUT']],
    ['read', 'transport', []],
  ] as const)('%s after a failure of kind %s says %j', async (how, kind, toasts) => {
    httpGet.mockRejectedValue(new HttpError(kind, 'GET'));
    expect(await client[how]('REPAIR_UPDATE', {})).toBeUndefined();
    expect(fixture.toasts).toEqual(toasts);
  });

  it('does not say again what the user has just been told', async () => {
    httpGet.mockRejectedValue(Object.assign(new HttpError('timeout', 'GET'), { wasTold: true }));
    await client.submit('REPAIR_UPDATE', {});
    expect(fixture.toasts).toEqual([]);
  });
});

describe('a service order', () => {
  it('is grouped by its whole code', () => {
    const codes = ['-1', '2', '6', '17', '18', '52', '100', '', undefined];
    const groups = ['accept', 'dispatch', 'service', 'estimate', undefined, 'estimate', 'estimate'];
    expect(codes.map(groupOf)).toEqual([...groups, undefined, undefined]);
    expect(['51', '100'].map(reservationGroupOf)).toEqual(['estimate', undefined]);
  });

  it('hides the middle of its phone number', () => {
    expect(['13800138000', '1380013', '13'].map(maskedPhone)).toEqual(['138****8000', '138****', '13****']);
  });

  it.each([
    ['2024-05-01', '2024-05-01 00:00:00'],
    ['2027/3/9 8:05', '2027-03-09 08:05:00'],
    ['2027-03-09 23:59:58.0', '2027-03-09 23:59:58'],
    [new Date(2027, 2, 9, 0, 30).getTime(), '2027-03-09 00:30:00'],
    ['2027-02-30', '2027-02-30'],
    ['明天', '明天'],
    [undefined, ''],
  ])('shows the date %s as "%s"', (value, shown) => {
    expect(formatServiceDate(value, 'yyyy-MM-dd HH:mm:ss')).toBe(shown);
  });
});
