/*
 * Sketches one crowded home and draws the faces of its members as small inline pictures. The
 * portrait depends on nothing but its number, so the same member looks the same on every run, and
 * other sample data can use it too.
 */
import type { AccessorySketch, HomeSketch } from './build.ts';

/**
 * Five grounds and four hair colours share no factor, so a pair comes back only after 20 numbers:
 * portrait(21) equals portrait(1).
 */
const GROUNDS = ['#ffd9bd', '#b7ece6', '#cfe3ff', '#ffe9a8', '#e4d7ff'];
const HAIR = ['#3b2b27', '#1c2b2d', '#8a5b00', '#9aa5a6'];

/** A drawn face, another for every number. */
export function portrait(number: number): string {
  // Expects a whole number from 0 up, as others index past the lists. 8 takes ground 3 and hair 0.
  const [ground, hair] = [GROUNDS[number % GROUNDS.length], HAIR[number % HAIR.length]];
  const drawing =
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64"><rect width="64" height="64" fill="${ground}"/>` +
    `<rect x="16" y="11" width="32" height="${number % 2 ? 38 : 24}" rx="15" fill="${hair}"/>` +
    `<circle cx="32" cy="72" r="25" fill="#fff"/><ellipse cx="32" cy="33" rx="12" ry="13" fill="#f6c9a5"/>` +
    `<path d="M27 31v2M37 31v2M28 39q4 3 8 0" fill="none" stroke="#3b2b27" stroke-width="2" stroke-linecap="round"/></svg>`;
  // Base64 spares the quotes and # signs of the drawing from being escaped in the URL.
  return `data:image/svg+xml;base64,${Buffer.from(drawing).toString('base64')}`;
}

/**
 * Positions matter: index 3 becomes user 9004 and, like 7 and 11, gets no portrait.
 */
const RELATIVES = [
  '外公',
  '外婆',
  '小满',
  'Christopher',
  '住在三楼的小姨和姨父',
  '',
  '大伯',
  '二叔',
  '姑姑',
  '阿哲',
  '安安',
  '乐乐',
  '王阿姨',
  '表哥',
];
/**
 * Twelve accessories run through these six types twice.
 */
const WAITING_TYPES = [2, 3, 6, 8, 10, 13] as const;

/** Room for one member more, long names, both air monitors, and more waiting accessories than one upload takes. */
export const bigFamily = (): HomeSketch => ({
  id: 1009,
  name: '四世同堂的山间老宅子',
  place: {
    regionCode: '330111',
    position1: '浙江省 杭州市 富阳区',
    position2: '桂花路 25 号鹳山公园东门往北二百米第三个院子',
    positionLng: 119.967,
    positionLat: 30.055,
  },
  members: [
    { userId: 509, userName: '苏晴' },
    ...RELATIVES.map((userName, index) => ({
      userId: 9001 + index,
      userName,
      avatar: index % 4 === 3 ? '' : portrait(index),
    })),
  ],
  rooms: ['堂屋'],
  gateways: [
    {
      code: '861500041009001',
      name: '东厢房和堂屋空调机组',
      units: [{ name: '堂屋靠近天井的大空调', room: '堂屋', model: 'comfort' }],
      accessories: Array.from({ length: 12 }, (_, index): AccessorySketch => ({
        name: `新设备${index + 1}`,
        type: WAITING_TYPES[index % WAITING_TYPES.length],
        record: { syncFlg: '0' },
      })),
    },
  ],
  monitors: [
    { boxCode: '582e09', boxName: '堂屋空气盒子', subType: '1201', room: '堂屋' },
    { boxCode: '7c1209', boxName: '外婆床边的空气盒子', subType: '1203' },
  ],
  pillows: [{ deviceMac: 'C464E3100901', deviceName: '外公的枕头', deviceType: '1', room: '堂屋' }],
});
