import { StaticVariable } from '../../core/static-variable';
import { UrlService, fillIn } from './url.service';

describe('addresses', () => {
  afterEach(() => (StaticVariable.isShowModel = false));

  it.each([
    ['/homes/:homeId', { homeId: 12 }, '/homes/12'],
    ['/homes/:homeId', { homeId: 0, other: 1 }, '/homes/0'],
    ['/report/:year/:month', { year: 2021, month: '03' }, '/report/2021/03'],
    ['/:smartId/:type/:updateTime', { smartId: 1, updateTime: 2 }, '/1/undefined/2'],
    ['/bed/:mac', { mac: 'AA:BB' }, '/bed/AA:BB'],
    // What was scanned or typed may not lead anywhere else.
    ['/equips/:code/check', { code: '../../x?a=' }, '/equips/..%2F..%2Fx%3Fa%3D/check'],
    ['/equips/:code/check', { code: ':homeId', homeId: 3 }, '/equips/:homeId/check'],
    ['/equips/:code', { code: '..' }, undefined],
    ['/homes/:homeId', undefined, '/homes/:homeId'],
  ])('fills %s with %o', (path, values, filled) => {
    expect(fillIn(path, values)).toBe(filled);
  });

  it('are local files in demonstration mode, where there is one', () => {
    const service = new UrlService();
    expect(service.getUrl('FAMILY_DETAIL', { homeId: 12 })).toBe(
      `${service.getHostServer()}/api/apphome/homes/12`,
    );
    StaticVariable.isShowModel = true;
    expect(service.getUrl('FAMILY_DETAIL_2')).toBe('assets/data/family-detail-2.json');
    expect(service.getUrl('SLEEP_REPORT')).toBeUndefined();
    expect(service.getServiceUrl('REGION_QUERY')).toBeUndefined();
  });
});
