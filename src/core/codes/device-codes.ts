/** The kinds of device that can be bound to a home. */
export enum DeviceType {
  NB = 0,
  AIR_BOX = 1,
  PLC = 2,
  SBR = 3,
  AIR_BOX_LITE = 4,
}

/** The kinds of accessory behind a gateway, as the service numbers them. */
export enum PlcType {
  NONE = 0,
  GATE_WAY = 1,
  ONE_KEY_LIGHT = 2,
  TWO_KEY_LIGHT = 3,
  THREE_KEY_LIGHT = 4,
  FOUR_KEY_LIGHT = 5,
  MONORAIL_CURTAIN = 6,
  DOUBLE_CURTAIN = 7,
  AMPERE_SOCKET_10 = 8,
  AMPERE_SOCKET_16 = 9,
  ONE_KEY_SCENE_PANEL = 10,
  TWO_KEY_SCENE_PANEL = 11,
  THREE_KEY_SCENE_PANEL = 12,
  FOUR_KEY_SCENE_PANEL = 13,
  FIVE_KEY_SCENE_PANEL = 14,
  SIX_KEY_SCENE_PANEL = 15,
  SEVEN_KEY_SCENE_PANEL = 16,
  EIGHT_KEY_SCENE_PANEL = 17,
}

/** The type that an accessory carries in its own code: its number as four upper-case hexadecimal digits. */
export function plcTypeOfCode(code: string): PlcType {
  const type = /^[0-9A-F]{4}$/.test(code) ? parseInt(code, 16) : PlcType.NONE;
  return type in PlcType ? type : PlcType.NONE;
}

/** What a command is for, sent as its `ctrlType`. A scene is run with "VX43" and the scene's type. */
export enum ControlType {
  SINGLE_CONTROL = 'VX420',
  LEAVE_HOME_CONTROL = 'VX431',
  BACK_HOME_CONTROL = 'VX432',
  SAVE_ENERGE_CONTROL = 'VX433',
  /** Not the code that runs a sleep scene; that one is "VX434". */
  SLEEP_CONTROL = 'VX43g',
  MANUAL_SCENE_CONTROL = 'VX435',
  WAKE_UP_CONTROL = 'VX43A',
  BEFORE_SLEEP_CONTROL = 'VX43B',
  FANG_SHAI_CONTROL = 'VX43D',
  MOVIE_CONTROL = 'VX43E',
  VOICE_CONTROL = 'VX440',
  FILTER_RESET_CONTROL = 'VX470',
}

/** The models of air monitors, by their `subType`. */
export enum MonitorModel {
  WIFI = '1201',
  LITE = '1203',
}
