import type { BoxRecord, HomeDetail } from '../core/records/home';
import type { RoomDetailOutDto } from '../core/records/room';
import type { HomeListItem, LoginResult, MessageRecord, UserInfo, UserPolicy } from '../core/records/session';
import type { IuFunctionRecord, IuStatusRecord } from '../core/records/unit';
import type { MonitorFound } from '../platform/net-udp-plugin';
import type { LeaveHomeDistance } from './device/leave-home/leave-home-reminder';
import type { BoxCard, IuCard, PlcCard } from './home/device-card';
import type { RecommendedScene } from './scenes/recommended-scenes';
import type { SignInForm } from './session/stored-logins';

/** Every key of the storage with what lies under it. */
export interface Stored {
  // Session and account
  /** Empty while a sign-in is under way. */
  token: string;
  logininfo: LoginResult;
  homeList: HomeListItem[];
  userId: number;
  /** The user's real name. */
  userName: string;
  serviceTel: string;
  leaveMode: string;
  currentHomeId: number | string;
  /** The version of the last sign-in, sent back by an automatic one. */
  lastLoginNum: number;
  /** 0 password, 1 WeChat, 2 Apple. */
  loginType: number;
  /** Earlier versions of the app kept the passwords here too. */
  userLogin: SignInForm & { againPwd?: string };
  userPolicy: UserPolicy;
  /** There once the terms were opened. */
  agreement: '1';
  registrationID: string;
  userinfo: UserInfo;
  userAvatar: string;
  userData: { user?: { userId?: string } };

  // The app's settings
  /** "zh_CN", "en_US" or "auto". */
  translate: string;
  /** The same in demonstration mode. */
  translateTryOnce: string;
  versionCode: string;

  // Messages and reminders
  /** Newest first. */
  message: MessageRecord[];
  leaveHomeDistanceList: LeaveHomeDistance[];

  // The current home and its devices
  homeDetail: HomeDetail;
  /** Ids in upper case; written when the service says that what the units can do has changed. */
  iuAllList: IuFunctionRecord[];
  'iuAllListToSmart:': IuFunctionRecord[];
  iuAllListSecenUse: IuCard[];
  iuList: IuCard[];
  plcList: PlcCard[];
  boxList: BoxCard[];
  currentBoxList: BoxRecord[];
  currentLeaveMode: string;
  familyNum: number;
  /** The devices of all homes. */
  airNum: number;

  // Binding
  /** The readings of the lite monitor that was bound last. */
  boxLiteInfo: Partial<Omit<MonitorFound, 'mac' | 'wifimac'>> & { timestamp: number };
  isFirstBindBox: boolean;
  iuStatusArray: IuStatusRecord[];

  // Scenes
  commonSmartList: RecommendedScene[];
  commonSmartList_showMode: RecommendedScene[];
  plcSmartList: RecommendedScene[];
  plcSmartList_showMode: RecommendedScene[];
  sleepSecen: RecommendedScene[];

  // Rooms
  fromPage: 'devicePage' | 'familyDetailPage';
  roomHomeId: number | string;
  roomGroupId: number;
  /** The room being edited. */
  roomDetailOutDto: RoomDetailOutDto;

  // Policies of the after-sales service
  SERVE_POLICE_RULE: string;
  SERVE_POLICE_RULE_TYPE: string;
  SERVE_BAOXIU_RULE: string;
  SERVE_BAOXIU_RULE_TIME: number;

  // Built from an id
  /** A home's name; see `homeNameKey`. */
  [homeId: `${number}`]: string;
  [unit: `iuAllList:${string}`]: IuFunctionRecord;
  /** There once a scene has set the unit to the automatic fan speed. */
  [unit: `${string}AutoWindControl`]: '1';

  // Written by earlier versions of the app only
  device: never;
  family: never;
  groups: never;
  roomGroup: never;
  sbrList: never;
  sceneExecute: never;
  'SCENE:LIST': never;
  'SCENE:DETAIL': never;
}
export type StorageKey = keyof Stored;

/** Where a home's name is kept. An id from outside must not be able to name any other key. */
export function homeNameKey(homeId: number | string): `${number}` {
  return /^\d+$/.test(String(homeId)) ? `${Number(homeId)}` : '-1';
}
