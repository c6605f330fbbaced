import { Subject } from 'rxjs';
import type { AndroidPermission } from '../android-permissions';
import type { AppleIdentity } from '../other-apps/apple-sign-in';
import type { BrowserOptions } from '../other-apps/in-app-browser';
import type { MonitorFound, PluginAnswers, PluginOperation, StoreVersionInfo } from '../net-udp-plugin';
import type { PositionFix } from '../position';
import type { PushMessage } from '../push-client';
import type { SpeechResult } from '../speech/engine';
import { type SimulatedPillow, sampleLiteMonitor, samplePillows } from './bluetooth-devices';

/** Answers a call of the own plugin in place of the defaults. It may answer several times, or never. */
export type PluginAnswer<K extends PluginOperation = PluginOperation> = (
  args: unknown[],
  ok: (answer: K extends keyof PluginAnswers ? PluginAnswers[K] : unknown) => void,
  error: (error: unknown) => void,
) => void;

export interface ShownNotification {
  title: string;
  content: string;
  homeId: number | string;
  /** What its close action does: the user wants that home's units off. */
  close(): void;
}

export const AT_HOME: PositionFix = {
  latitude: 30.1802,
  longitude: 120.0931,
  province: '浙江省',
  city: '杭州市',
  district: '西湖区',
  street: '云栖路',
  locationDescribe: '在云栖小镇附近',
};

/**
 * The phone that a browser plays with `?phone=android` or `?phone=ios` in the address; tests and curious people reach
 * it as `window.phone`. As it is, everything is granted, installed and answered. Whatever a test puts into
 * `window.phone` before the app starts (`page.addInitScript`) takes the place of the defaults.
 *
 * Where a member is a list of answers, each question takes the next one, and the last one stays.
 */
export class SimulatedPhone {
  // What it is
  versionNumber = '2.1.99';
  versionCode = '20199';
  osVersion: string;
  deviceId = 'simulated-phone';
  /** Empty: the phone cannot tell. */
  preferredLanguage = navigator.language;

  // What the user allows
  locationServices = true;
  location: 'NotDetermined' | 'Denied' | 'WhenInUse' | 'Always' = 'Always';
  camera = true;
  microphone = true;
  phoneState = true;
  storage = true;

  // Where it is. No position at all: every fix fails.
  positions: Partial<PositionFix>[] = [AT_HOME];

  /** The code in the picture that the user picks. Empty: there is none. Not set: the browser asks for a picture. */
  albumCode?: string;

  /** What the user says while the app listens. */
  sentence = '打开小书桌空调';
  /** What the speech engine answers whatever is said; with `success` "false" it is an error. */
  speechAnswer?: SpeechResult;

  // Bluetooth and what is in its reach
  /** Null: the phone cannot tell. */
  bluetooth: boolean | null = true;
  pillows: SimulatedPillow[] = samplePillows();
  /** One that waits to be paired. */
  liteMonitor: MonitorFound | null = sampleLiteMonitor();
  networks = ['Yunqi-Home', 'Yunqi-Guest', 'ChinaNet-7K2d', 'Yunqi-Home'];
  /** Pillows and monitors take every other one. */
  refusedWifiPassword = 'wrong';

  // WeChat and Apple. An empty code or no identity: the user refuses.
  weChatInstalled = true;
  weChatCodes = ['13800138000'];
  appleIdentity?: AppleIdentity = {
    user: 'apple-13800138000',
    identityToken: 'identity-token',
    authorizationCode: 'authorization-code',
  };

  /** The user backs out of sharing, in WeChat and in Weibo. */
  refusesSharing = false;

  // The push service
  /** An empty text: no id yet. */
  registrationIds = ['simulated-registration-id'];
  alias = '';
  tags: string[] = [];
  /** So many of the next requests for an alias or tags fail. */
  pushFailures = 0;
  badge = 0;

  /** What the iOS store offers, if anything. */
  storeVersion?: StoreVersionInfo = {
    version: '2.2.0',
    currentVersionReleaseDate: '2026-07-08T04:00:00Z',
    releaseNotes: '首页打开更快，并修复了已知问题',
    lineVersionInt: 20200,
    currentVersionInt: 20199,
    trackViewUrl: 'https://apps.example/app/vantro2',
  };

  /** The address of the photo that the user takes or picks; null: the user backs out. Unset, the browser asks for one. */
  photo?: string | null;

  // What the app did to it
  readonly notifications: ShownNotification[] = [];
  readonly log: string[] = [];
  /** What WeChat and Weibo were given to share. */
  readonly shared: ({ service: string } & Record<string, unknown>)[] = [];
  /** Every other call of the own plugin by the name of its operation, such as "toLocationSetting". */
  readonly calls: { operation: string; args: unknown[] }[] = [];
  /** What the in-app browser has opened. */
  readonly webPages: { address: string; options: BrowserOptions }[] = [];
  isCameraOn = false;
  isTorchOn = false;
  hasExited = false;

  /** Whether there is a panel to work it by hand. A test has none unless it asks for it. */
  showsPanel = !navigator.webdriver;

  /** Own answers of the plugin by operation, for scans and the like. */
  answers: { [K in PluginOperation]?: PluginAnswer<K> } = {};

  readonly events = {
    paused: new Subject<void>(),
    resumed: new Subject<void>(),
    codeShown: new Subject<string>(),
    notified: new Subject<ShownNotification>(),
    notificationOpened: new Subject<PushMessage>(),
    notificationReceived: new Subject<PushMessage>(),
    messageReceived: new Subject<PushMessage>(),
  };

  constructor(
    readonly kind: 'android' | 'ios',
    settings: Partial<SimulatedPhone> = {},
  ) {
    this.osVersion = kind === 'ios' ? '17.4' : '14';
    Object.assign(this, settings);
  }

  // What can happen to it
  pause = () => this.events.paused.next();
  resume = () => this.events.resumed.next();
  pressBack = () => void document.dispatchEvent(new Event('backbutton'));
  showKeyboard = (keyboardHeight = 300) =>
    void window.dispatchEvent(Object.assign(new Event('keyboardDidShow'), { keyboardHeight }));
  hideKeyboard = () => void window.dispatchEvent(new Event('keyboardDidHide'));
  /** Holds a code in front of the camera for a moment. A camera that is not reading misses it. */
  showCode = (text: string) => this.events.codeShown.next(text);
  /** A custom push message, which the app itself handles. */
  receiveMessage = (message: PushMessage) => this.events.messageReceived.next(message);
  /** A push notification, which the phone shows. */
  receiveNotification = (notification: PushMessage) => this.events.notificationReceived.next(notification);
  openNotification = (notification: PushMessage) => this.events.notificationOpened.next(notification);

  /** Pushes any page onto the stack that shows, or with a look lays it over the others, once the app runs. */
  open!: (name: string, params?: object, look?: 'dialog' | 'sheet' | 'page') => Promise<void>;
  /** The name of the page that the user sees. */
  shownPage!: () => string | undefined;
  /** Closes whatever lies over the dashboard or the sign-in page, without asking. */
  closePages!: () => Promise<void>;

  has(permission: AndroidPermission): boolean {
    const granted: Record<AndroidPermission, boolean> = {
      ACCESS_FINE_LOCATION: this.location === 'WhenInUse' || this.location === 'Always',
      RECORD_AUDIO: this.microphone,
      READ_PHONE_STATE: this.phoneState,
      CAMERA: this.camera,
      WRITE_EXTERNAL_STORAGE: this.storage,
    };
    return granted[permission];
  }
}

/** The next answer of a list whose last one stays. */
export function next<T>(answers: T[]): T | undefined {
  return answers.length > 1 ? answers.shift() : answers[0];
}
