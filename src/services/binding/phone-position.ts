import { StaticVariable } from '../../core/static-variable';

/** Where a command of the binding comes from: the phone's position or none, and never the home's. */
export function phonePosition(phone = StaticVariable.ctrlLocationObj) {
  if (!phone) return undefined;
  return {
    regionCode: phone.regionCode ?? '',
    positionLng: phone.lng ?? '',
    positionLat: phone.lat ?? '',
    position1: [phone.provinceName, phone.cityName, phone.districtName].join(''),
    position2: phone.position2 ?? '',
    positionCity: phone.cityName ?? '',
  };
}

/** A synchronisation of accessories carries the position only with a whole region code. */
export function syncPosition(phone = StaticVariable.ctrlLocationObj) {
  return String(phone?.regionCode).length === 6 ? phonePosition(phone) : undefined;
}
