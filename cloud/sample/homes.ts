/*
 * Describes the sample homes and has them built into one Sample. Most sketches are functions, so a
 * build starts from new objects, and only the address and the members used in several homes are
 * shared constants. Names tie a sketch together: scenes name devices, devices name rooms and panel
 * keys name scenes, so a renaming has to be carried through the whole sketch. The courtyard's
 * linkages take their direction from two temperatures: 28 and 25 start at 28 or above and stop at
 * 25 or below, while 18 and 22 start at 18 or below and stop at 22 or above.
 */
import type { BoxSceneJson } from '../../src/core/records/linkage.ts';
import { HOUR } from '../china-time.ts';
import { currentTime } from '../clock.ts';
import { bigFamily, portrait } from './big-family.ts';
import {
  buildSample,
  type AccessorySketch,
  type GatewaySketch,
  type HomeSketch,
  type Sample,
  type UnitSketch,
} from './build.ts';
import { gardenHouse } from './rooms.ts';
import { showFlat } from './show-flat.ts';

/**
 * Shared by the courtyard, the guest house and the empty home. The last spreads it and replaces
 * both position texts, yet keeps the region code and coordinates, so it still has a point on the
 * map. buildHome copies the fields into each home, so changing a built home leaves this object
 * alone.
 */
const xihu = {
  regionCode: '330106',
  position1: '浙江省 杭州市 西湖区',
  position2: '云栖路 18 号',
  positionLng: 120.0931,
  positionLat: 30.1802,
};

/**
 * The id is that of the account whose default home is the courtyard. Where this member stands in a
 * list matters, since the first one becomes admin: that holds for the courtyard, the new home, the
 * empty home and the guest house, but in the parents' home user 505 comes first and this member
 * only belongs to it.
 */
const zhixia = { userId: 501, userName: '知夏' };
/**
 * Matches account 503, whose default home is 1006. As the only member of that flat, this user is
 * also its admin.
 */
const oliver = { userId: 503, userName: 'Oliver' };

/** Starts at one temperature and switches off at the other. */
const byTemperature = (start: number, stop: number): BoxSceneJson => ({
  condBegin: {
    conditions: [{ field: 'qp_temp', cmp: start > stop ? 'ge' : 'le', value: start }],
    join: 'OR',
  },
  condEnd: { conditions: [{ field: 'qp_temp', cmp: start > stop ? 'le' : 'ge', value: stop }], join: 'AND' },
  endBehaviour: 'OFF',
});

/** Something of everything, each in another state. */
export const courtyard = (now: number): HomeSketch => ({
  id: 1001,
  name: '云栖小院',
  place: xihu,
  members: [zhixia, { userId: 504, userName: '陈屿', avatar: portrait(2) }],
  rooms: ['客厅', '主卧', '儿童房', '书房', '餐厅', '影音室', '阁楼'],
  gateways: [
    {
      code: '861500041001001',
      name: '一楼空调机组',
      units: [
        { name: '沙发区空调', room: '客厅', model: 'comfort', status: { iu31Temp: 25, iu33Ad1: '3' } },
        { name: '床头空调', room: '主卧', model: 'duct', status: { iu30Wind: 3, iu34Status4: 1 } },
        { name: '小书桌空调', room: '儿童房', model: 'cassette', status: { iu28Onoff: 0, iu30Wind: 0 } },
        {
          name: '窗边空调',
          room: '书房',
          model: 'duct',
          status: { iu31Temp: 25, iu34Status01: 3, iu35Alarm: '31' },
        },
        {
          name: '餐桌空调',
          room: '餐厅',
          model: 'comfort',
          status: { iu29Mode: 4, iu31Temp: 21.5, iu39Ti: 18, iu36: '0000000000000001' },
        },
        { name: '全热新风机', room: '客厅', model: 'fullHeat', status: { iu29Mode: 2 } },
        { name: '新风换热器', room: '餐厅', model: 'heatExchanger', status: { iu29Mode: 3 } },
      ],
      accessories: [
        { name: '客厅灯', room: '客厅', type: 3, ways: ['主灯', '灯带'], status: { onoffLamp1: 1 } },
        { name: '书房灯', room: '书房', type: 2, ways: ['台灯'] },
        {
          name: '走廊灯',
          room: '餐厅',
          type: 5,
          ways: ['玄关', '走廊', '楼梯', '夜灯'],
          status: { onlineFlg: 0 },
          record: { onlineFlg: '0' },
        },
        { name: '客厅窗帘', room: '客厅', type: 6, ways: ['窗帘'], status: { onoffCurtain1: 1 } },
        { name: '主卧窗帘', room: '主卧', type: 7, ways: ['布帘', '纱帘'], status: { onoffCurtain2: 1 } },
        {
          name: '加湿器插座',
          room: '主卧',
          type: 8,
          status: {
            onoffPlug: 1,
            plugElecValue: 15.5,
            plugVoltage: 235.1,
            plugElectricCurrent: 0.1,
            plugPower: 29,
          },
          record: {
            timerSimpleFlg1: '1',
            timerSimpleMinute1: 120,
            timerSimpleTime1: now + 2 * HOUR,
            ctrlJson1: { onoffPlug: 0 },
          },
        },
        { name: '玄关面板', room: '客厅', type: 13, keys: ['安心离家', '回家即享', '睡前娱乐', '极致观影'] },
        { name: '待同步开关', type: 2, record: { syncFlg: '0' } },
      ],
    },
    {
      code: '861500041001002',
      name: '阁楼空调机组',
      offline: true,
      units: [{ name: '阁楼空调', room: '阁楼', model: 'coolingOnly' }],
    },
    {
      code: '861500041001003',
      name: '二楼空调机组',
      units: [{ name: '影音室空调', room: '影音室', model: 'cassette', status: { iu28Onoff: 0 } }],
      accessories: [{ name: '影音室灯', room: '影音室', type: 2, ways: ['顶灯'] }],
    },
  ],
  monitors: [
    { boxCode: '582d34', boxName: '青萍空气检测仪', subType: '1201', version: '4.1.8', room: '客厅' },
  ],
  pillows: [{ deviceMac: 'C464E3100101', deviceName: '知夏的枕头', deviceType: '1', room: '主卧' }],
  scenes: [
    {
      id: 1,
      name: '安心离家',
      type: '1',
      favorite: true,
      units: { 沙发区空调: { onoff: 0 }, 床头空调: { onoff: 0 }, 影音室空调: { onoff: 0 } },
      accessories: { 客厅灯: { onoffLamp1: 0, onoffLamp2: 0 }, 加湿器插座: { onoffPlug: 0 } },
    },
    {
      id: 2,
      name: '回家即享',
      type: '2',
      favorite: true,
      units: { 沙发区空调: { onoff: 1, mode: 1, temp: 25, wind: 0 } },
      accessories: { 客厅灯: { onoffLamp1: 1, onoffLamp2: 1 } },
    },
    {
      id: 3,
      name: '睡前娱乐',
      type: 'B',
      favorite: true,
      units: { 床头空调: { onoff: 1, mode: 1, temp: 26, wind: 3 } },
      accessories: {
        主卧窗帘: { onoffCurtain1: 0, onoffCurtain2: 0 },
        书房灯: { onoffLamp1: 1, onoffLamp1Minute: 30 },
        加湿器插座: { onoffPlug: 1, onoffPlugMinute: 120 },
      },
    },
    {
      id: 4,
      name: '极致观影',
      type: 'E',
      favorite: true,
      accessories: { 客厅灯: { onoffLamp1: 0, onoffLamp2: 1 }, 客厅窗帘: { onoffCurtain1: 0 } },
    },
    {
      id: 5,
      name: '周末晨起',
      type: '6',
      open: true,
      timeRule: '0 30 07 6,7',
      units: { 餐桌空调: { onoff: 1 } },
    },
    { id: 6, name: '来客人了', type: '5' },
    {
      id: 7,
      name: '阳光叫醒',
      type: 'C',
      timeRule: '0 00 07 1,2,3,4,5',
      accessories: { 主卧窗帘: { onoffCurtain1: 1, onoffCurtain2: 1 } },
    },
    {
      id: 21,
      name: '节能',
      type: '3',
      units: { 沙发区空调: { onoff: 1, mode: 1, temp: 27, wind: 3 }, 影音室空调: { onoff: 0 } },
    },
    { id: 22, name: '开窗通风', type: '7', units: { 全热新风机: { onoff: 1, mode: 1, wind: 1 } } },
    {
      id: 8,
      name: '夏季智能场景',
      type: 'G',
      boxCode: '582d34',
      linkage: { effectFrom: 8 * 3600, effectTo: 22.5 * 3600, boxSceneJson: byTemperature(28, 25) },
      units: { 沙发区空调: { onoff: 1, temp: 26, wind: 3, mode: 1 } },
    },
    {
      id: 9,
      name: '冬季智能场景',
      type: 'H',
      boxCode: '582d34',
      open: true,
      linkage: { effectFrom: 0, effectTo: 86_340, boxSceneJson: byTemperature(18, 22) },
      units: { 沙发区空调: { onoff: 1, temp: 20, wind: 2, mode: 4 } },
    },
    {
      id: 10,
      name: '睡眠管理',
      type: 'F',
      curves: [
        {
          name: '夏夜好眠',
          pillow: { deviceMac: 'C464E3100101', deviceType: '1' },
          phases: {
            2: {
              accessories: {
                主卧窗帘: { onoffCurtain1: 0, onoffCurtain2: 0 },
                加湿器插座: { onoffPlug: 1, onoffPlugMinute: 120 },
              },
            },
            3: { units: { 床头空调: { wind: 3, curveMode: 2 } }, accessories: { 书房灯: { onoffLamp1: 0 } } },
            4: {
              units: { 床头空调: { onoff: 0 } },
              accessories: { 主卧窗帘: { onoffCurtain1: 1, onoffCurtain2: 1 } },
            },
          },
        },
      ],
    },
  ],
});

/** Units without a room, a battery to take out and a firmware offer. */
export const parentsHome = (): HomeSketch => ({
  id: 1002,
  name: '爸妈家',
  place: {
    regionCode: '120116',
    position1: '天津市 滨海新区 滨海新区',
    position2: '洞庭路 6 号',
    positionLng: 117.7107,
    positionLat: 39.0102,
  },
  members: [{ userId: 505, userName: '林建国', avatar: portrait(8) }, zhixia],
  rooms: ['卧室'],
  gateways: [
    {
      code: '861500041002001',
      name: '空调机组',
      battery: true,
      units: [
        { name: '客厅空调', model: 'fixedMode' },
        { name: '卧室空调', room: '卧室', model: 'duct', status: { iu28Onoff: 0 } },
      ],
      accessories: [{ name: '电热毯插座', room: '卧室', type: 8 }],
    },
  ],
});

/** The gateways are fitted, the units are still to be searched. */
export const newHome = (): HomeSketch => ({
  id: 1003,
  name: '新房',
  place: {
    regionCode: '310115',
    position1: '上海市 上海市 浦东新区',
    position2: '',
    positionLng: 121.5447,
    positionLat: 31.2222,
  },
  members: [zhixia],
  gateways: [
    { code: '861500041003001', name: '空调机组' },
    { code: '861500041003002', name: '空调机组(2)' },
  ],
});

/** Nothing at all, and an address that names only the city. */
export const emptyHome = (): HomeSketch => ({
  id: 1004,
  name: '湖边小屋',
  place: { ...xihu, position1: '杭州市', position2: '' },
  members: [zhixia],
});

/** 200 devices behind eight gateways, for the figures of speed. */
const guestHouse = (): HomeSketch => {
  // One gateway for each floor, with the floor as the last digit of its code: floor 3 has
  // 861500041005003. Keep to single digits, as a floor 10 would make the code one digit longer
  // than the others.
  const floors = [1, 2, 3, 4, 5, 6, 7, 8];
  // Floor 3 has the rooms 301 to 304. The same helper names the rooms of the home and those of its
  // devices, so the two cannot drift apart, and the floor in front keeps device names unique
  // across the house.
  const roomsOf = (floor: number) => [1, 2, 3, 4].map((door) => `${floor}0${door}`);
  // Each floor has 4 rooms with 5 units, which makes 20, then 4 lamps and 1 socket: 25 devices, or
  // 200 on eight floors. Changing the rooms, the places or the floors changes that total. Of the
  // five units in a room, the second and fourth get iu28Onoff 1 and the rest 0. The socket belongs
  // to the floor, so it names no room and no room lists it. The return type on the lamp callback
  // is needed for this: without it, concat would expect a room on the socket as well.
  return {
    id: 1005,
    name: '云栖客栈',
    place: xihu,
    members: [zhixia],
    rooms: floors.flatMap(roomsOf),
    gateways: floors.map((floor): GatewaySketch => ({
      code: `86150004100500${floor}`,
      name: `${floor}楼空调机组`,
      units: roomsOf(floor).flatMap((room) =>
        ['窗边', '床头', '玄关', '浴室', '书桌'].map((place, index): UnitSketch => ({
          name: `${room}${place}空调`,
          room,
          model: 'duct',
          status: { iu28Onoff: index % 2 },
        })),
      ),
      accessories: roomsOf(floor)
        .map((room): AccessorySketch => ({ name: `${room}灯`, room, type: 2 }))
        .concat({ name: `${floor}楼插座`, type: 8 }),
    })),
  };
};

/**
 * The home of a user whose language is en_US, with its own texts in English too. The keys under
 * `units` in the scenes are the unit names, so 'Sofa side' needs its quotes and has to be spelt as
 * above. The bedside unit starts with iu28Onoff 0, so the sleep scene has something to switch,
 * while leaving home changes only the sofa side. The light's single way fills plcName1, and its
 * code is made up from the gateway's as 4100600100A0.
 */
const lakesideFlat = (): HomeSketch => ({
  id: 1006,
  name: 'Lakeside Flat',
  place: {
    regionCode: '330106',
    position1: 'Zhejiang Hangzhou Xihu',
    position2: '7 Lake Road',
    positionLng: 120.1406,
    positionLat: 30.2502,
  },
  members: [oliver],
  rooms: ['Living room', 'Bedroom'],
  gateways: [
    {
      code: '861500041006001',
      name: 'Outdoor unit',
      units: [
        { name: 'Sofa side', room: 'Living room', model: 'comfort', status: { iu31Temp: 24 } },
        { name: 'Bedside', room: 'Bedroom', model: 'cassette', status: { iu28Onoff: 0 } },
      ],
      accessories: [{ name: 'Reading light', room: 'Bedroom', type: 2, ways: ['Lamp'] }],
    },
  ],
  scenes: [
    {
      id: 61,
      name: 'Leave home',
      type: '1',
      favorite: true,
      units: { 'Sofa side': { onoff: 0 }, Bedside: { onoff: 0 } },
    },
    { id: 62, name: 'Sleep', type: '4', units: { Bedside: { onoff: 1, mode: 1, temp: 27, wind: 6 } } },
  ],
});

/**
 * The default is read anew at each call, so two calls without an argument can differ in their
 * times. Pass a fixed time to get the same timestamps again.
 */
export function sampleHomes(now = currentTime()): Sample {
  // The same `now` goes to the courtyard and to the builder. The courtyard's socket timer ends at
  // now plus two hours, which fits its 120 minutes only if the records around it are dated from
  // the same moment. The homes come out in the order of this list.
  return buildSample(
    [
      courtyard(now),
      parentsHome(),
      newHome(),
      emptyHome(),
      guestHouse(),
      lakesideFlat(),
      bigFamily(),
      gardenHouse(),
      showFlat(),
    ],
    now,
  );
}
