import type { RegionEntry } from '../../core/records/service-order';

/** The one value of a request for the region list. It only makes each request and its signature differ. */
export const regionQuery = () => ({ str_val: Math.random().toString(36).slice(2) });

export type RegionIds = Pick<RegionEntry, 'province_id' | 'city_id' | 'region_id'>;

/** What the user has chosen: the names as the wheels show them, and the ids that are sent. */
export interface ChosenRegion {
  names: readonly string[];
  ids: RegionIds;
}

/** "广州市天河区" is "天河区" under its city. A district that is named like its city keeps the name. */
function districtLabel({ city, region_name }: RegionEntry): string {
  const name = region_name ?? '';
  return name === city ? name : name.replace(city, '');
}

/** The server's rows as provinces, the cities of each, and the districts of each city. Names tie them together. */
export class RegionList {
  private readonly provinces = new Map<string, string>();
  private readonly cities = new Map<string, Map<string, string>>();
  private readonly districts = new Map<string, Map<string, string>>();

  constructor(rows: readonly RegionEntry[] = []) {
    for (const row of rows) {
      keepFirst(this.provinces, row.province, row.province_id);
      keepFirst(listOf(this.cities, row.province), row.city, row.city_id);
      keepFirst(listOf(this.districts, row.city), districtLabel(row), row.region_id);
    }
  }

  get isEmpty(): boolean {
    return this.provinces.size === 0;
  }

  /** What the next wheel offers after these choices. */
  readonly below = (chosen: readonly string[]): string[] => [...(this.idsBelow(chosen)?.keys() ?? [])];

  /** Nothing unless all three names are known. */
  find(names: readonly string[]): ChosenRegion | undefined {
    const [province_id, city_id, region_id] = [0, 1, 2].map((wheel) =>
      names[wheel] ? this.idsBelow(names.slice(0, wheel))?.get(names[wheel]) : undefined,
    );
    if (province_id === undefined || city_id === undefined || region_id === undefined) return undefined;
    return { names, ids: { province_id, city_id, region_id } };
  }

  private idsBelow(chosen: readonly string[]): Map<string, string> | undefined {
    if (chosen.length === 0) return this.provinces;
    return chosen.length === 1 ? this.cities.get(chosen[0]) : this.districts.get(chosen[1]);
  }
}

function keepFirst(ids: Map<string, string>, name: string, id: string): void {
  if (!ids.has(name)) ids.set(name, id);
}

function listOf(lists: Map<string, Map<string, string>>, name: string): Map<string, string> {
  if (!lists.has(name)) lists.set(name, new Map());
  return lists.get(name)!;
}

/**
 * The district that an address lies in. Many districts share their name, so the city decides, or else the province.
 * A district's name counts from the position `from` on.
 */
export function districtIn(rows: readonly RegionEntry[], address: string, from = 0): RegionEntry | undefined {
  const occurs = (name: string | undefined, start = 0) => !!name && address.includes(name, start);
  const named = rows.filter((row) => occurs(row.region_name, from));
  const inCity = named.filter((row) => occurs(row.city));
  const inProvince = named.filter((row) => occurs(row.province));
  const likely = [inCity, inProvince].find((found) => found.length > 0) ?? named;
  // "绛县" occurs wherever "新绛县" does.
  const isPartOfAnother = (name: string) =>
    likely.some(({ region_name }) => region_name !== name && region_name.includes(name));
  return likely.findLast(({ region_name }) => !isPartOfAnother(region_name));
}
