import { areaList } from '@vant/area-data';
import type { RegionEntry } from '../../src/core/records/service-order.ts';

/**
 * The app finds a city's districts by its name, so no two cities may share one. A county directly under its province
 * becomes a city of its own, and the counties of 重庆市 belong to that city.
 */
function cityOf(county: string): Pick<RegionEntry, 'city_id' | 'city'> {
  if (county.slice(2, 4) === '90') return { city_id: county, city: areaList.county_list[county] };
  const city_id = county.startsWith('50') ? '500100' : `${county.slice(0, 4)}00`;
  return { city_id, city: areaList.city_list[city_id] };
}

/** Every district of the country, with its official code as its id. */
export const regions: RegionEntry[] = Object.entries(areaList.county_list).map(([region_id, region_name]) => {
  const province_id = `${region_id.slice(0, 2)}0000`;
  const province = areaList.province_list[province_id];
  return { province_id, province, ...cityOf(region_id), region_id, region_name };
});
