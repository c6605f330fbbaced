/*
 * Holds the choices that the phone panel offers: switches, places and sample push messages. The
 * panel calls the function of a chosen place and hands the resulting list to the phone as its next
 * positions. To a sample message it adds the id of the current home before the phone receives it.
 */
import type { PositionFix } from '../../position';
import type { PushMessage } from '../../push-client';
import { AT_HOME } from '../simulated-phone';

/**
 * `as const` keeps each `field` a literal type, so that it can serve as a checked property name
 * and not just as any string.
 */
export const SWITCHES = [
  { field: 'locationServices', name: 'Location services' },
  { field: 'bluetooth', name: 'Bluetooth' },
  { field: 'camera', name: 'Camera' },
  { field: 'microphone', name: 'Microphone' },
  { field: 'storage', name: 'Storage' },
  { field: 'phoneState', name: 'Phone state' },
  { field: 'weChatInstalled', name: 'WeChat' },
] as const;

/**
 * Changes the latitude alone: 1.2 adds 1.2 / 111.3195, about 0.0108 degrees, to that of `AT_HOME`.
 */
const north = (km: number) => ({ ...AT_HOME, latitude: AT_HOME.latitude + km / 111.3195 });

/** The phone takes the next position of a list for each fix, and stays at the last. */
export const PLACES: Record<string, () => Partial<PositionFix>[]> = {
  'At home in 杭州': () => [AT_HOME],
  'Leaving home': () => [0.2, 1.2, 1.3, 1.4].map(north),
  'In 北京': () => [
    {
      latitude: 39.9151,
      longitude: 116.4039,
      province: '北京市',
      city: '北京市',
      district: '东城区',
      street: '长安街',
      locationDescribe: '在天安门附近',
    },
  ],
  'No signal': () => [],
};

/** "AA" stands for the name of the home. */
export const PUSH_SAMPLES: { name: string; message: PushMessage }[] = [
  {
    name: 'A unit has a fault',
    message: {
      msgType: '6',
      msgGroup: '2',
      msg: '家庭AA中的空调发生故障，故障代码31',
      msgEn: 'An air conditioner in AA has a fault, code 31',
    },
  },
  {
    name: 'A filter needs cleaning',
    message: {
      msgType: '10',
      msgGroup: '3',
      msg: '家庭AA中的空调需要清洗过滤网',
      msgEn: 'The filter of an air conditioner in AA needs cleaning',
    },
  },
  {
    name: 'Another administrator',
    message: {
      msgType: '3',
      msgGroup: '1',
      msg: '家庭AA的管理员已变更',
      msgEn: 'AA has another administrator',
    },
  },
];
