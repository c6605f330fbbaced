/** A position in the map service's own degrees. */
export interface MapPoint {
  lat: number;
  lng: number;
}

/** One entry of the list of regions. Its `level`: "0" the country, "1" a province, "2" a city, "3" a district. */
export interface AddressRegion {
  regionId: string;
  level: string;
  provinceCode: string;
  provinceName: string;
  cityCode: string;
  cityName: string;
  /** The centre of its city. */
  cityLng: string;
  cityLat: string;
  regionCode: string;
  regionName: string;
  regionName2: string;
  parentCode: string;
}

/** What a search of the map finds. */
export interface FoundPlace {
  name: string;
  address?: string;
  province?: string;
  city?: string;
  area?: string;
  location?: MapPoint;
}

/** Where a home that is being created shall be. */
export interface PickedLocation {
  position1: string;
  position2: string;
  altitude: number;
  latitude: number | string;
  longitude: number | string;
  provinceName: string;
  provinceCode?: string;
  cityName: string;
  cityCode?: string;
  districtName: string;
  districtCode?: string;
}
