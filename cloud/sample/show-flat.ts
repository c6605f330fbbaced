import { type MonitorAir, ordinaryAir } from '../air.ts';
import { monthsBefore } from '../china-time.ts';
import { currentTime } from '../clock.ts';
import type { HomeSketch } from './build.ts';

/** An accessory of every kind, all in reach, and both models of the air monitor. Nobody has set up leaving home. */
export const showFlat = (): HomeSketch => ({
  id: 1012,
  name: '样板间',
  place: {
    regionCode: '330108',
    position1: '浙江省 杭州市 滨江区',
    position2: '江南大道 100 号',
    positionLng: 120.2119,
    positionLat: 30.2084,
  },
  members: [{ userId: 512, userName: '顾南' }],
  rooms: ['客厅', '卧室'],
  gateways: [
    {
      code: '861500041012001',
      name: '空调机组',
      units: [
        { name: '客厅空调', room: '客厅', model: 'comfort' },
        { name: '卧室空调', room: '卧室', model: 'duct' },
      ],
      accessories: [
        { name: '玄关灯', type: 2, ways: ['顶灯'] },
        { name: '客厅灯', room: '客厅', type: 3, ways: ['吊灯', '落地灯'], status: { onoffLamp1: 1 } },
        {
          name: '卧室灯',
          room: '卧室',
          type: 4,
          ways: ['吊灯', '落地灯', '壁灯'],
          status: { onoffLamp1: 1, onoffLamp3: 1 },
        },
        { name: '走廊灯', type: 5, ways: ['玄关', '走廊', '楼梯', '夜灯'], status: { onoffLamp4: 1 } },
        { name: '客厅窗帘', room: '客厅', type: 6, ways: ['窗帘'], status: { onoffCurtain1: 1 } },
        { name: '卧室窗帘', room: '卧室', type: 7, ways: ['纱帘', '布帘'], status: { onoffCurtain1: 1 } },
        { name: '饮水机插座', room: '客厅', type: 8, status: { onoffPlug: 1 } },
        { name: '热水器插座', type: 9 },
        { name: '门口面板', room: '客厅', type: 13, keys: ['回家即享', '', '周末朋友来聚会', '极致观影'] },
      ],
    },
  ],
  monitors: [
    { boxCode: '582e12', boxName: '客厅空气盒子', subType: '1201', version: '4.1.8', room: '客厅' },
    { boxCode: '7c1203', boxName: '床头空气盒子', subType: '1203', version: '2.0.3' },
  ],
  pillows: [
    { deviceMac: 'C464E3101201', deviceName: '左边的枕头', deviceType: '1', room: '卧室' },
    { deviceMac: 'C464E3101202', deviceName: '右边的枕头', deviceType: '1' },
  ],
  scenes: [
    { id: 41, name: '回家即享', type: '2', accessories: { 客厅灯: { onoffLamp1: 1, onoffLamp2: 1 } } },
    { id: 42, name: '周末朋友来聚会', type: '5', units: { 客厅空调: { onoff: 1 } } },
    { id: 43, name: '极致观影', type: 'E', accessories: { 客厅窗帘: { onoffCurtain1: 0 } } },
    { id: 44, name: '午休', type: '5', accessories: { 卧室窗帘: { onoffCurtain1: 0, onoffCurtain2: 0 } } },
    { id: 45, name: '早起', type: '6', timeRule: '0 30 06 1,2,3,4,5', units: { 卧室空调: { onoff: 0 } } },
    { id: 46, name: '睡眠管理', type: 'F', curves: [] },
    {
      id: 47,
      name: '夏季智能场景',
      type: 'G',
      boxCode: '582e12',
      units: { 客厅空调: { onoff: 1, mode: 1 } },
    },
  ],
});

/** The Wi-Fi monitors have been there for two years, the lite one for less than a month. */
export const sampleAir = (): Record<string, MonitorAir> => ({
  '582d34': ordinaryAir(monthsBefore(currentTime(), 23)),
  '582e12': ordinaryAir(monthsBefore(currentTime(), 23)),
  '7c1203': ordinaryAir(),
});
