import { TestBed } from '@angular/core/testing';
import type { RegionEntry } from '../../core/records/service-order';
import { Links } from '../../platform/other-apps/links';
import { SessionFixture } from '../../testing/session-fixture';
import { type Geocoding, MapService } from '../map.service';
import { HttpError } from '../requests/http-error';
import { StorageService } from '../storage.service';
import { Feedback, feedbackFault } from './feedback';
import { FirstHelp } from './first-help';
import { Policies } from './policies';
import { ServiceOrderClient } from './service-order-client';
import { ServicePoints } from './service-points';

const TEN = '一二三四五六七八九十';
const complete = { appFeedback: TEN, ktFeedback: ' '.repeat(10), appGrade: 1, ktGrade: 5 };

describe('first help', () => {
  it('compares codes exactly, in the file of the language setting', async () => {
    const fixture = new SessionFixture();
    const reasonOf = async (code: string) => (await TestBed.inject(FirstHelp).lookUp(code, 'sorry'))?.reason;
    fixture.answers['GET assets/data/trouble-code.json'] = { code: '', data: [{ code: 'b1', reason: '甲' }] };
    expect(await Promise.all(['b1', 'B1', 'b1 ', ''].map(reasonOf))).toEqual([
      '甲',
      'sorry',
      'sorry',
      'sorry',
    ]);
    TestBed.inject(StorageService).set('translate', 'en_US');
    expect(await reasonOf('b1')).toBeUndefined();
    expect(fixture.sent.at(-1)?.request).toBe('GET assets/data/trouble-code-english.json');
  });
});

describe('the warranty', () => {
  it('falls back on its copy only when the service has answered without a text', async () => {
    const fixture = new SessionFixture();
    const read = (stamp: number, code?: string, data?: object) => {
      fixture.answers = code ? { [`GET /policies/2/${stamp}`]: { code, data } } : {};
      return TestBed.inject(Policies).warranty();
    };
    expect(await read(0, '200', { content: '甲', updateTime: 7 })).toBe('甲');
    expect(await read(7)).toBe('');
    expect(await read(7, '200', { content: '', updateTime: 8 })).toBe('');
    expect(await read(7, '500')).toBe('甲');
    expect(await read(7, '200', { content: '乙' })).toBe('乙');
    expect(await read(0, '201')).toBe('乙');
  });
});

describe('feedback', () => {
  it.each([
    [{ appFeedback: '短', ktFeedback: '' }, '空调反馈意见内容不能为空'],
    [{ appFeedback: TEN.slice(1), appGrade: 0 }, '请填写十个字以上的反馈意见'],
    [{ appGrade: 0, ktGrade: 0 }, '请给App打分'],
    [{ ktGrade: 0 }, '请给空调打分'],
    [{}, undefined],
  ])('with %j is told %s', (change, words) => expect(feedbackFault({ ...complete, ...change })).toBe(words));

  it.each([
    ['refused', async () => ({ flag: 0 }), ['意见反馈失败']],
    ['timed out', () => Promise.reject(new HttpError('timeout', 'GET')), ['意见反馈失败']],
  ])('has failed when its second request is %s', async (_, answer, toasts) => {
    const fixture = new SessionFixture();
    TestBed.inject(StorageService).set('logininfo', {
      user: { userId: 5, phoneNo: '138', token: 'T' },
      homeList: [],
    });
    fixture.answers['POST /api/appuser/users/5/feedback'] = { code: '200' };
    const second = vi
      .spyOn(TestBed.inject(ServiceOrderClient), 'sendServiceRequest')
      .mockImplementation(answer);
    expect(await TestBed.inject(Feedback).send(complete)).toBe(false);
    expect(second.mock.calls[0][1]).toMatchObject({ user_name: '' });
    expect(fixture.toasts).toEqual(toasts);
  });
});

describe('the search for service points', () => {
  it('asks the map service for the names of a position that has none', async () => {
    const { phone } = new SessionFixture();
    phone.positions = [{ latitude: 29.9, longitude: 121.6, province: '', city: '', district: '' }];
    const addressComponent = { province: '浙江省', city: '宁波市', district: '海曙区' };
    vi.spyOn(TestBed.inject(MapService), 'reverseGeocode').mockResolvedValue({
      result: { addressComponent },
    } as Geocoding);
    expect(await TestBed.inject(ServicePoints).locate()).toEqual({
      position: '浙江省宁波市海曙区',
      loction: { myLat: 29.9, myLng: 121.6 },
    });
  });

  it('takes the points whatever the flag says', async () => {
    new SessionFixture();
    const point = { server_name: '云栖小镇服务中心', address: '云栖路18号' };
    const reply = { flag: 0, data: [point] };
    vi.spyOn(TestBed.inject(ServiceOrderClient), 'sendServiceRequest').mockResolvedValue(reply);
    expect(await TestBed.inject(ServicePoints).getServerInfoByRegion('330106')).toEqual([point]);
  });
});

describe('the pages about a service point', () => {
  it.each([
    ['android', 44],
    ['ios', 64],
  ] as const)('get its address whole on %s', (kind, height) => {
    const { phone } = new SessionFixture(kind);
    vi.spyOn(TestBed.inject(Links), 'open').mockReturnValue();
    const clickObj = { server_name: '', address: 'A&B大厦#3 +5%26' };
    const region = { city: '杭州市', region_name: '西湖区' } as RegionEntry;
    TestBed.inject(ServicePoints).openRoute({ clickObj }, '宁波市海曙区');
    TestBed.inject(ServicePoints).openSurroundings({ clickObj, region }, { lat: 30, lng: 120 });
    const [way, around] = phone.webPages.map(({ address }) =>
      Object.fromEntries(new URL(address).searchParams),
    );
    expect(way).toMatchObject({ destination: clickObj.address, origin_region: '', coord_type: 'bd09ll' });
    expect(around).toMatchObject({ query: clickObj.address, location: '30,120', region: '杭州市西湖区' });
    expect(phone.webPages.map(({ options }) => options.toolbar.height)).toEqual([height, 64]);
  });
});
