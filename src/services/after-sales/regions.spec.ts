import type { RegionEntry } from '../../core/records/service-order';
import { RegionList, districtIn } from './regions';

const rows = [
  '1 山西省 11 运城市 111 新绛县',
  '1 山西省 11 运城市 112 绛县',
  '2 浙江省 21 杭州市 211 西湖区',
  '3 江西省 31 南昌市 311 西湖区',
  '4 广东省 41 广州市 411 广州市天河区',
  '4 广东省 42 东莞市 421 东莞市',
  '5 江苏省 51 南京市 511 鼓楼区',
  '5 江苏省 52 徐州市 521 鼓楼区',
  '6 另一省 61 徐州市 611 ',
].map((row): RegionEntry => {
  const [province_id, province, city_id, city, region_id, region_name] = row.split(' ');
  return { province_id, province, city_id, city, region_id, region_name };
});

describe('the region list', () => {
  const list = new RegionList([...rows, ...rows]);

  it.each([
    [[], ['山西省', '浙江省', '江西省', '广东省', '江苏省', '另一省']],
    [['广东省'], ['广州市', '东莞市']],
    [['广东省', '广州市'], ['天河区']],
    [['广东省', '东莞市'], ['东莞市']],
    [
      ['另一省', '徐州市'],
      ['鼓楼区', ''],
    ],
  ])('offers below %j the entries %j', (chosen, entries) => {
    expect(list.below(chosen)).toEqual(entries);
  });

  it('has ids only for a whole choice, and those of that very city', () => {
    expect(list.find(['江苏省', '南京市', '鼓楼区'])?.ids).toEqual({
      province_id: '5',
      city_id: '51',
      region_id: '511',
    });
    expect(list.find(['江苏省', '徐州市', ''])).toBeUndefined();
  });

  it.each([
    ['浙江省杭州市西湖区云栖路8号', 0, '211'],
    ['浙江省西湖区', 0, '211'],
    ['西湖区', 0, '311'],
    ['西湖区', 1, undefined],
    ['江苏省南京市鼓楼区', 0, '511'],
    ['山西省运城市新绛县', 0, '111'],
    ['山西省运城市绛县', 0, '112'],
    ['徐州市', 0, undefined],
  ])('finds in %s from position %i the district %s', (address, from, id) => {
    expect(districtIn(rows, address, from)?.region_id).toBe(id);
  });
});
