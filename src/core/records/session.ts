/** Flags travel as "1" and "0", sometimes as numbers. Compare them with `sameId`. */
export type Flag = string | number;

/** Every reply of the cloud service. "200" is success; the meaning of other codes is the request's. */
export interface ResponseEnvelope<T = unknown> {
  code: string;
  message: string;
  messageEn?: string;
  data: T;
}

/** The signed-in user. */
export interface UserInfo {
  userId: number;
  phoneNo: string;
  token: string;
  realName?: string;
  userName?: string;
  sex?: string;
  birthday?: number;
  avatar?: string;
  /** "zh_CN", "en_US" or "auto". */
  language?: string;
  /** "1" while the leave-home reminder is on. */
  leaveMode?: string;
  remindFlg?: string;
  defaultHomeId?: number | '';
  /** "1" while the user's wish to delete the account is pending. */
  delFlg?: string;
  version?: number;
  createTime?: number;
  openId?: string;
  appleId?: string;
}

export interface UserPolicy {
  /** Markup; sanitise before showing. */
  content: string;
  version: string | number;
  updateTime?: number;
}

/** What a successful sign-in answers, stored whole under `logininfo`. Periods are seconds. */
export interface LoginResult {
  user: UserInfo;
  homeList: HomeListItem[];
  serviceTel?: string;
  policyFlg?: string;
  policy?: UserPolicy;
  activeServiceTip?: string;
  deviceDiscoverLoadingTime?: string | number;
  statRefTime?: string;
  ctrlRefTime?: string;
  ctrlTimeOut?: string;
  onlineRefTimeNB?: string;
  leaveModeRefTime?: string;
  weatherRefTime?: string;
}

/** A newer release of the app, as the cloud service tells of it. */
export interface VersionInfo {
  version?: string;
  updateTime?: number;
  content?: string;
  /** Where the app for Android is downloaded. */
  url?: string;
}

/** The sign-in form as kept on the phone. Passwords never go there; `pwd` stays empty. */
export interface StoredLogin {
  mobileNum: string;
  pwd: string;
  isReme: boolean;
  autoLogin?: boolean;
}

/** One of the user's homes in a list of homes. */
export interface HomeListItem {
  homeId: number;
  homeName: string;
  tiroCode?: string;
  leaveMode?: string;
  positionLng?: number;
  positionLat?: number;
  position1?: string;
  position2?: string;
  attitude?: number;
  updateTime?: number;
  iuCount?: number;
  syncedPlcCount?: number;
  sbrCount?: number;
  boxCount?: number;
  groupCount?: number;
  userCount?: number;
}

/** A push message as kept on the phone, newest first. */
export interface MessageRecord {
  phoneNo: string;
  msgType: string;
  msgGroup: string;
  title: string;
  msg: string;
  date: number;
  /** 1 once it was read. */
  status: number;
}

/** The phone's position with its address. */
export interface PhoneLocation {
  lat: number;
  lng: number;
  regionCode: string;
  provinceName: string;
  cityName: string;
  districtName: string;
  position2: string;
}
