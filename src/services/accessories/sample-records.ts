/** What the accessories of the demonstration and of the virtual experience have in common. */

export const SAMPLE_CARD = { deviceType2: 'plc', haveStatus: true, groupId: 1, groupName: '客厅' };

export const SAMPLE_TIMERS = {
  timerSimpleFlg2: '0',
  timerSimpleFlg3: '0',
  timerSimpleFlg4: '0',
  timerSimpleMinute1: 30,
  timerSimpleMinute2: 30,
  ctrlJson1: { onoff: '1' },
  ctrlJson2: { onoff: '0' },
  ctrlJson3: { onoff: '0' },
  ctrlJson4: { onoff: '0' },
};

export const NO_PANEL_SCENES = Object.fromEntries(
  [1, 2, 3, 4, 5, 6, 7, 8].map((key) => [`panel${key}SmartId`, null]),
);

export const SAMPLE_LAMP = {
  ...{ plcName1: '入户', plcName2: '客厅主灯', plcName3: '', plcName4: '' },
  ...{ onlineFlg: 0, offline: true, onoffLamp3: 0, onoffLamp4: 0 },
};

export const SAMPLE_CURTAIN = { ...SAMPLE_LAMP, plcName1: '窗帘', plcName2: '2路', onlineFlg: 1 };

export const SAMPLE_SOCKET = {
  ...{ plcName1: '24CA-1', plcName2: '24CA-2', plcName3: '24CA-3', plcName4: '24CA-4' },
  ...{ onlineFlg: 1, offline: false, timerSimpleFlg1: '0' },
  ...{ plugAlarm: 2, plugAlarmName: '电压过载' },
  ...{ plugVoltage: 235.1, plugElectricCurrent: 0.1, plugPower: 29, plugElecValue: 155833949 },
};
