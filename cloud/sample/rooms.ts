import type { HomeSketch } from './build.ts';

/** A home that is half arranged: a device of each kind is in no room yet, and one room is empty. */
export const gardenHouse = (): HomeSketch => ({
  id: 1071,
  name: '花园洋房',
  place: {
    regionCode: '330106',
    position1: '浙江省 杭州市 西湖区',
    position2: '桂花路 9 号',
    positionLng: 120.1102,
    positionLat: 30.2731,
  },
  members: [{ userId: 571, userName: '何雨' }],
  rooms: ['客厅', '卧室', '书房'],
  gateways: [
    {
      code: '861500041071001',
      name: '南侧空调机组',
      units: [
        { name: '南窗空调', room: '客厅', model: 'comfort', status: { iu31Temp: 25, iu39Ti: 27 } },
        { name: '卧室空调', room: '卧室', model: 'duct', status: { iu28Onoff: 0, iu34Status4: 1 } },
        { name: '走廊空调', model: 'duct' },
      ],
      accessories: [
        { name: '客厅吊灯', room: '客厅', type: 3, ways: ['吊灯', '灯带'] },
        { name: '新装的开关', room: '客厅', type: 2, record: { syncFlg: '0' } },
        {
          name: '电暖器插座',
          room: '卧室',
          type: 8,
          status: { plugAlarm: 1 },
          record: { plugAlarmName: '功率过载' },
        },
        { name: '阳台插座', type: 9 },
      ],
    },
    {
      code: '861500041071002',
      name: '北侧空调机组',
      units: [{ name: '北窗空调', room: '客厅', model: 'cassette' }],
    },
  ],
  monitors: [
    { boxCode: '582e71', boxName: '客厅检测仪', subType: '1201', room: '客厅' },
    { boxCode: '582D34710001', boxName: '随身检测仪', subType: '1203' },
  ],
  pillows: [
    { deviceMac: 'C464E3107101', deviceName: '何雨的枕头', deviceType: '1', room: '卧室' },
    { deviceMac: 'C464E3107102', deviceName: '客人的枕头', deviceType: '1' },
  ],
});
