/** The numbers that indoor units report and commands carry. */

export const MODE_CODE = {
  MODE_AUTO: 0,
  MODE_COLD: 1,
  MODE_WET: 2,
  MODE_WIND: 3,
  MODE_HOT: 4,
  MODE_AUTO_WET: 5,
  MODE_DRY_WET: 6,
  MODE_STRONG_WET: 7,
  MODE_COOL_WET: 8,
  /** Year-round dehumidification: units report it as 9, whatever the name says. */
  MODE_HEART_SLEEP: 9,
  MODE_HEAT: 10,
  /** No unit reports 11. */
  MODE_YEAR_WET: 11,
} as const;
export type ModeName = keyof typeof MODE_CODE;

export const WIND_CODE = {
  WIND_AUTO: 0,
  WIND_1: 1,
  WIND_2: 2,
  WIND_3: 3,
  WIND_4: 4,
  WIND_5: 5,
  WIND_6: 6,
} as const;

/** For the functions that a command can switch, the number is also their place in its `afCtrl` text. */
export const ADDITIONAL_CODE = {
  ADDITIONAL_SAVE_ENERGY: 0,
  ADDITIONAL_MUTE: 1,
  ADDITIONAL_SLEEP: 2,
  ADDITIONAL_HEALTHY: 3,
  ADDITIONAL_AUX_ELE: 4,
  ADDITIONAL_NO_WIND: 5,
  ADDITIONAL_FOREST_WIND: 6,
  ADDITIONAL_CLEAN_SELF: 7,
  ADDITIONAL_HUMIDIFICATION: 8,
  ADDITIONAL_STRONG: 9,
  ADDITIONAL_FAR_SEND_WIND: 10,
  ADDITIONAL_3D_SEND_WIND: 11,
  ADDITIONAL_GMSJ: 12,
  ADDITIONAL_ZHYZ: 13,
  ADDITIONAL_FWD: 13,
  ADDITIONAL_HUMAN_FEELING2: 14,
} as const;
export type AdditionalName = keyof typeof ADDITIONAL_CODE;

export const WIND_DIRECTION_CODE = {
  WIND_DIRECTION_UP_DOWN: 0,
  WIND_DIRECTION_LEFT_RIGHT: 1,
} as const;

/** The ticks of the temperature dial from the coolest setting to the warmest. */
const color: readonly string[] = (
  '37d0c2 31d8b9 3ed0b9 47d5aa 4ed4a2 51d69c 5ed68d 67d886 68d981 73d973 7ddc66 8bde50 99e03c 9fe13a a6e12e b5db36 ' +
  'bcdc3c bada1c c1db2d c8dc1f ced839 d0d546 d0dc0e d6de00 dbd42c e4cb2b ddd50b e1d500 e9c62c f6c300 f2bc0b f4be06 ' +
  'fbb50d f9b507 ffab0d e7aa0d f1a800 fda602 fba205 f99d03 ff9d0a fd9d18 f9960d fe9615 f3911c ff9420 ff9325 ff922b ' +
  'fe8f36 fe8d3d fe8c43 fe8b4a fe8a4f fe8a4f fe8954 fe8859 fe875f fe8566 fe8569 fe846f fe8374 fe8278 fe817b ff8080'
)
  .split(' ')
  .map((digits) => `#${digits}`);

/** The same dial on a unit that reports a fault, and on a heat exchanger. */
const faultColor: readonly string[] = color.map(() => '#E0E0E0');

/** The member of `MODE_CODE` with this number. */
export function getDeviceModeByDictId(mode: number): ModeName | undefined {
  return (Object.keys(MODE_CODE) as ModeName[]).find((name) => MODE_CODE[name] === mode);
}

/** All the tables together; whoever needs a single code table imports it by itself. */
export const DeviceDictionary = {
  MODE_CODE,
  WIND_CODE,
  ADDITIONAL_CODE,
  WIND_DIRECTION_CODE,
  color,
  faultColor,
  getDeviceModeByDictId,
};
