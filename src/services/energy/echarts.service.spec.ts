import { TestBed } from '@angular/core/testing';
import { HttpService } from '../requests/http.service';
import { EchartsService } from './echarts.service';

describe('what sockets have used', () => {
  const httpGet = vi.fn();
  let service: EchartsService;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [{ provide: HttpService, useValue: { httpGet } }] });
    service = TestBed.inject(EchartsService);
  });

  it.each([
    ['day', '', 24, '00', '23'],
    ['month', '20240215', 29, '01', '29'],
    ['month', '202302', 28, '01', '28'],
    ['month', 'never', 31, '01', '31'],
    ['year', '202402', 7, '周日', '周六'],
    ['week', '202402', 0, undefined, undefined],
  ])('labels a %s of "%s" in %i places', (kind, date, count, first, last) => {
    const labels = service.initAxisX(kind, date);
    expect([labels.length, labels[0], labels.at(-1)]).toEqual([count, first, last]);
  });

  it.each([
    ['month', { '02': 2, '01': 1, '04': 4 }, [1, 2, null]],
    ['day', { 9: 9, 23: 1 }, [...Array(23).fill(null), 1]],
    ['year', null, []],
  ])('puts the values of a %s under their labels', (kind, elecData, values) => {
    expect(service.initAxisY(elecData, kind)).toEqual(values);
  });

  it.each([
    ['ABC', [70, 80, 90]],
    ['AC', [0.3, 22, null]],
    ['CA', [0.3, 22]],
    ['X', []],
  ])('sums the sockets %s', (chosen, seriesDate) => {
    const period = {
      sumData: { elecData: { 0: 70, 1: 80, 2: 90 } },
      plcList: [
        { plcCode: 'A', elecData: { 0: 0.1, 1: 2, 2: 3 } },
        { plcCode: 'B', elecData: { 0: 5, 1: 5, 2: 5 } },
        { plcCode: 'C', elecData: { 0: 0.2, 1: 20 } },
      ],
    };
    const plugs = [...new Set(`${chosen}ABC`)].map((plcCode) => ({
      plcCode,
      isChecked: chosen.includes(plcCode),
    }));
    expect(service.initEchartsData(period, plugs, chosen.length, 'year', '202403').seriesDate).toEqual(
      seriesDate,
    );
  });

  it('asks for all sockets of a home, and hands a failure on', async () => {
    httpGet.mockRejectedValue(new Error('lost'));
    await expect(service.getPlcTrendAll({ homeId: 7, date: '20240310' })).rejects.toThrow('lost');
    expect(httpGet.mock.lastCall![0]).toMatch(/\/homes\/7\/plugElecCurve\/date\/20240310$/);
  });
});
