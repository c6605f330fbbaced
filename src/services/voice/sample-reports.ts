import { UNIT_TYPE, type VoiceDeviceEntry } from '../../platform/speech/engine';

// Reports to try a speech engine with, where there is no home. The app itself sends neither.

const GATEWAY = '861500040000001';
const wifiID = 'wifiID001';
const ROOMS = ['客厅', '餐厅', '主卧', '次卧', '书房', '儿童房', '客房', '厨房', '阁楼'];

export const SAMPLE_UNIT_REPORT: VoiceDeviceEntry[] = ROOMS.map((room, iuNo) => ({
  wifiID,
  deviceID: `${GATEWAY}|00|0${iuNo}`,
  deviceType: UNIT_TYPE,
  nickName: `${room}空调`,
}));

/** Made-up types, none of which a real report holds. */
const KINDS = [
  { name: '灯', deviceType: '020001', deviceSubType: 'light' },
  { name: '窗帘', deviceType: '020002', deviceSubType: 'curtain' },
  { name: '传感器', deviceType: '020003', deviceSubType: 'sensor' },
];

export const SAMPLE_ACCESSORY_REPORT: (VoiceDeviceEntry & { deviceSubType: string })[] = KINDS.flatMap(
  ({ name, deviceType, deviceSubType }) =>
    ROOMS.slice(0, 4).map((room, number) => ({
      wifiID,
      deviceID: `${GATEWAY}|${deviceSubType}${number}`,
      deviceType,
      nickName: room + name,
      deviceSubType,
    })),
);
