/** The weather codes of the service by the drawing that shows them. */
const CODES = {
  icon_sun: ['00'],
  icon_duoyun: ['01'],
  icon_cloud: ['02'],
  icon_rain: '03 04 05 06 07 08 09 10 11 12 19 21 22 23 24 25'.split(' '),
  icon_snow: '13 14 15 16 17 26 27 28 33'.split(' '),
  icon_mai: '20 29 30 31 53 54 55 56'.split(' '),
  icon_fog: '18 32 49 57 58'.split(' '),
};

/** Nothing for a code that has neither a drawing nor a name. */
export function weatherPicture(code: string | undefined): string | undefined {
  return Object.entries(CODES).find(([, codes]) => codes.includes(code ?? ''))?.[0];
}

/** The highest air-quality index of each grade. */
const AIR_GRADES = [
  [50, 'WEATHER.WEATHER_A'],
  [100, 'WEATHER.WEATHER_B'],
  [150, 'WEATHER.WEATHER_C'],
  [200, 'WEATHER.WEATHER_D'],
  [300, 'WEATHER.WEATHER_E'],
  [Infinity, 'WEATHER.WEATHER_F'],
] as const;

/** The key of what the air is called; nothing without an index. */
export function airGrade(index: string | undefined): string | undefined {
  return index ? AIR_GRADES.find(([highest]) => Number(index) <= highest)?.[1] : undefined;
}
