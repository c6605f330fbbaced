import type { PickedLocation } from '../../core/records/place';
import type { PhoneLocation } from '../../core/records/session';
import { settings } from '../../core/settings';
import { nameFault, noLongerThan, noPunctuation, notEmpty } from '../names';

/** Where a new home shall be, as far as that is known yet. */
export type HomeForm = Partial<Omit<PhoneLocation, 'lat' | 'lng'>> & {
  lat?: number | string;
  lng?: number | string;
};

export const LONGEST_NAME = 10;

/** The key of the text that says why a home cannot have this name. Each page has its own section of texts. */
export function homeNameFault(name: string, texts: 'FAMILY_ADD' | 'FAMILY_DETAIL'): string | undefined {
  return nameFault(
    name,
    noPunctuation('COMMON.ERROR_EMOJI'),
    notEmpty(`${texts}.MSG_3`),
    noLongerThan(LONGEST_NAME, `${texts}.MSG_4`),
  );
}

export function defaultLocation(isEnglish: boolean): HomeForm {
  const { lat, lng, regionCode, inEnglish } = settings.defaultPlace;
  const { province, city, district, street } = isEnglish ? inEnglish : settings.defaultPlace;
  return {
    lat,
    lng,
    regionCode,
    provinceName: province,
    cityName: city,
    districtName: district,
    position2: street,
  };
}

/** What the picker could not find out stays as it was. */
export function withPicked(form: HomeForm, picked: PickedLocation): HomeForm {
  const { provinceName, cityName, districtName, position2 } = picked;
  return {
    ...{ provinceName, cityName, districtName, position2 },
    regionCode: picked.districtCode || form.regionCode,
    lat: picked.latitude || form.lat,
    lng: picked.longitude || form.lng,
  };
}

/** The demonstration creates a home also where nothing could be found out. */
export function withGapsFilled(form: HomeForm, isEnglish: boolean): HomeForm {
  return {
    ...form,
    lng: form.lng ?? 116.38,
    lat: form.lat ?? 39.9,
    position2: form.position2 || defaultLocation(isEnglish).position2,
    regionCode: form.regionCode ?? '110000',
  };
}
