import type { PhoneLocation } from './records/session';

/** State and settings of this run of the app that pages and services share. Nothing here survives a restart. */
export class StaticVariable {
  // Mode, network and session
  /** Demonstration mode: local files answer every request. */
  static isShowModel = false;
  /** "0" until the cloud service has answered for the first time, then "1". */
  static netModel: '0' | '1' = '0';
  /** Milliseconds between two link probes. */
  static repeatTime = 30000;
  /** Set once a time-out or network failure was shown; the next reply clears it. */
  static showNetError = false;
  /** True from the end of a session to the next sign-in; polls stop while it is. */
  static POP_TO_LOGIN = false;
  /** The empty text while the user has no home. 0 is a home. */
  static currentHomeId: number | string = '';

  // Refresh periods in seconds, empty until a sign-in brings them; see `seconds`
  static statRefTime = '';
  static weatherRefTime = '';
  static onlineRefTime = '';
  static ctrlRefTime = '';
  static ctrlTimeOut = '';
  static ctrlRemindTime = '';
  static leaveModeRefTime = '';

  // Phone, position and screen
  static isIos = false;
  static iosSysVer?: number;
  /** "zh_CN" or "en_US", found out while the language setting is "auto". */
  static sysLang = '';
  static wxInstalled = false;
  /** The position taken once at start; commands carry it. */
  static ctrlLocationObj: PhoneLocation | null = null;
  static SCREEN_HEIGHT = 812;
  static SCREEN_RATIO = 0;
  static CONTROL_SCREEN_INDEX = 1;
  static SCAN_SCREEN_INDEX = 1;
  static OTHER_SCREEN_INDEX = 1;

  // Life cycle, push and pages
  /** False while the app is in the background. */
  static SHOW_ALERT = true;
  static isBackground = false;
  /** "1" once the push registration id is known or given up. */
  static isJPushInit: '0' | '1' = '0';
  /** Above 0 once an outage of a gateway was shown; a fully online answer resets it. */
  static NB_OFFLINE_NUM = 0;
  static tiroOnlineStatus = true;
  static reachedTiroCode = '';
  static CURRENT_PAGE: '' | 'devicePage' | 'familyDetailPage' = '';
  static STOP_SCAN = false;
  /** False while a code scanner shows its camera view. */
  static DESTROY_CAMERA = true;
  /** Seconds that a change on a wired controller takes to reach the service. */
  static deviceDiscoverLoadingTime: string | number = '';
  static position1 = '';
  static position2 = '';
}

/** The milliseconds of a refresh period, or its default while none was set. */
export function milliseconds(period: string, defaultSeconds: number): number {
  const seconds = parseInt(period, 10);
  return 1000 * (seconds > 0 ? seconds : defaultSeconds);
}
