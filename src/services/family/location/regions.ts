import type { AddressRegion, MapPoint } from '../../../core/records/place';

export interface RegionNames {
  provinceName: string;
  cityName: string;
  districtName: string;
}

export interface RegionCodes {
  provinceCode?: string;
  cityCode?: string;
  districtCode?: string;
}

const [PROVINCE, CITY, DISTRICT] = ['1', '2', '3'];

export const namesFrom = ([
  provinceName = '',
  cityName = '',
  districtName = '',
]: readonly string[]): RegionNames => ({
  provinceName,
  cityName,
  districtName,
});

export const namesIn = ({ provinceName, cityName, districtName }: RegionNames) => [
  provinceName,
  cityName,
  districtName,
];

/** The three names in a home's address, which older homes have without blanks. */
export function regionNamesOf(position1: string | null | undefined): RegionNames {
  if (!position1 || position1.includes('null')) return namesFrom([]);
  const parts = position1.split(' ');
  if (parts.length >= 3 && !position1.includes('undefined')) return namesFrom(parts);
  const [province, city, district] = ['省', '市', '区'].map((ending) => position1.indexOf(ending) + 1);
  const cut = (start: number, end: number) => position1.substring(start, end);
  return namesFrom([cut(0, province), cut(province, city), cut(city, district)]);
}

/** The provinces, cities and districts that a home can be in. */
export class Regions {
  constructor(private readonly entries: readonly AddressRegion[]) {}

  /** The provinces, the cities of a province, or the districts of a city. */
  readonly below = ([province, city]: readonly string[]): string[] => {
    const isBelow = ({ level, provinceName, cityName }: AddressRegion) => {
      if (city !== undefined) return level === DISTRICT && cityName === city;
      return province === undefined ? level === PROVINCE : level === CITY && provinceName === province;
    };
    return this.entries.filter(isBelow).map(({ regionName }) => regionName);
  };

  /** Only the codes of the names that the list knows. */
  codesOf(names: RegionNames): RegionCodes {
    const named = (level: string, name: string) =>
      this.entries.find((entry) => entry.level === level && entry.regionName === name);
    const [province, city] = [named(PROVINCE, names.provinceName), named(CITY, names.cityName)];
    return {
      ...(province && { provinceCode: province.regionCode }),
      ...(city && { cityCode: city.regionCode }),
      ...this.districtCodeOf(names),
    };
  }

  districtCodeOf(names: RegionNames): RegionCodes {
    const district = this.district(names);
    return district ? { districtCode: district.regionCode } : {};
  }

  /** The centre of the district's city. */
  centreOf(names: RegionNames): MapPoint | undefined {
    const district = this.district(names);
    return district && { lat: Number(district.cityLat), lng: Number(district.cityLng) };
  }

  private district({ cityName, districtName }: RegionNames): AddressRegion | undefined {
    return this.entries.find(
      (entry) => entry.level === DISTRICT && entry.cityName === cityName && entry.regionName === districtName,
    );
  }
}
