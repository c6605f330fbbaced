import type { StorageKey } from '../storage-keys';

/** What belongs to the user and not to the phone. It goes with the log-out. */
export const SESSION_KEYS: StorageKey[] = [
  'device',
  'homeDetail',
  'userAvatar',
  'userinfo',
  'leaveMode',
  'lastLoginNum',
  'roomGroup',
  'groups',
  'SCENE:LIST',
  'sceneExecute',
  'SCENE:DETAIL',
  'homeList',
  'logininfo',
  'loginType',
  'iuAllList',
  'iuAllListToSmart:',
  'iuList',
];

/** What the phone keeps for this user's return. It goes when somebody else signs in. */
export const KEPT_FOR_RETURN: StorageKey[] = [
  'plcList',
  'boxList',
  'iuAllListSecenUse',
  'currentBoxList',
  'currentLeaveMode',
  'familyNum',
  'airNum',
  'leaveHomeDistanceList',
  'boxLiteInfo',
  'isFirstBindBox',
  'iuStatusArray',
  'fromPage',
  'roomHomeId',
  'roomGroupId',
  'roomDetailOutDto',
];
