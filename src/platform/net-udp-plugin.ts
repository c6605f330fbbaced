import { InjectionToken, inject } from '@angular/core';
import { Bridge } from './bridge';
import type { SpeechResult } from './speech/engine';

/** The argument travels as it is. */
const WHOLE = 'whole';

/**
 * Every operation of the app's own native plugin with what it sends: the caller's argument, or these fields of it in
 * this order, or nothing.
 */
const OPERATIONS = {
  // Settings, permissions and position
  checkIOSAuthorization: WHOLE,
  checkAndroidAuthorization: WHOLE,
  checkAndroidAllAuthorization: ['authorityArray'],
  toSystemSettingPage: WHOLE,
  setNetWork: WHOLE,
  toAppDetailPage: [],
  isLocationEnabled: [],
  toLocationSetting: [],
  notificationCanUse: [],
  getAdvertisingTrackingAuthority: [],
  getLocation: WHOLE,

  // Log file
  writeLog: ['logValue'],
  writeLogCheckDataLength: ['logValue'],
  clearLogFiles: ['msg'],
  setCanOutPutLog: [],
  setCanNotOutPutLog: [],

  // App
  exitApp: WHOLE,
  sendNotification: ['title', 'content', 'tiroCode', 'homeId'],
  versionCheck: [],
  getAlbumQRCode: [],
  networkByIOS: ['url'],
  saveIosImage: WHOLE,

  // Voice
  startSpeech: ['serialNum', 'deviceId'],
  endSpeech: WHOLE,
  reportDevices: ['deviceList', 'deviceId', 'serialNum'],
  releaseVoiceResources: [],

  // Smart pillow
  getBluetoothDeviceList: [],
  stopBluetoothScan: [],
  connectBluetoothDevice: ['mac'],
  disconnectBluetoothDevice: ['mac'],
  deviceStateIsDisconnected: ['mac'],
  addVBluetoothWifi: ['wifiName', 'psd', 'mac'],
  settingBluetoothSeverUrl: ['mac', 'url'],
  findBluetoothVersion: ['mac'],
  realBluetoothTimeData: [],
  findBluetoothShakesS: ['mac'],
  settingBluetoothShakesS: ['mac', 'onoff'],
  findBluetoothShakesV: ['mac'],
  settingBluetoothShakesV: ['mac', 'value'],

  // Air monitor lite
  getBluetoothDeviceListQingping: [],
  stopBluetoothScanQingping: [],
  connectQingping: ['mac'],
  getWifiList: [],
  addVBluetoothWifiQingping: ['wifiName', 'psd'],
  disconnectBluetoothDeviceQingping: ['mac'],
} as const;
export type PluginOperation = keyof typeof OPERATIONS;

/** The native side calls this action by another name. */
const OTHER_NAMES: Partial<Record<PluginOperation, string>> = { checkIOSAuthorization: 'checkAuthorization' };

/** The iOS store's answer about a newer version. */
export interface StoreVersionInfo {
  version: string;
  currentVersionReleaseDate: string;
  releaseNotes: string;
  lineVersionInt: number;
  currentVersionInt: number;
  trackViewUrl: string;
}

export interface MonitorFound {
  mac: string;
  wifimac: string;
  humi: number;
  temp: number;
  pm25: number;
  pm100: number;
  co2: number;
}

/** What the app relies on in the answers; the others carry nothing of use. */
export interface PluginAnswers {
  /** A state for the position, a flag for anything else. */
  checkIOSAuthorization: 'NotDetermined' | 'ServiceOff' | 'Denied' | 'WhenInUse' | 'Always' | boolean;
  /** `code` 1: granted, 0: not. */
  checkAndroidAuthorization: { code: number };
  isLocationEnabled: { isLocationEnabled: boolean };
  getLocation: { altitude: number };
  /** `method` "close": the user wants that home's units off. */
  sendNotification: { method?: string; homeId?: number | string };
  versionCheck: StoreVersionInfo;
  getAlbumQRCode: string;
  networkByIOS: unknown;
  /** On iOS the result as JSON text. */
  startSpeech: string;
  /** On Android the result. */
  endSpeech: SpeechResult;
  /** Once for each pillow found. */
  getBluetoothDeviceList: { mac: string };
  connectBluetoothDevice: { name: string; mac: string };
  /** "0": disconnected. */
  deviceStateIsDisconnected: { value: string };
  findBluetoothVersion: { params: { version: string } };
  realBluetoothTimeData: { params: { power: string | number } };
  findBluetoothShakesS: { params: { shake_s: string } };
  findBluetoothShakesV: { params: { shake_v: string | number } };
  /** Once for each monitor found. */
  getBluetoothDeviceListQingping: MonitorFound;
  /** Names separated by commas. */
  getWifiList: string;
  addVBluetoothWifiQingping: { status: boolean };
}

type AnswerOf<K> = K extends keyof PluginAnswers ? PluginAnswers[K] : unknown;
type Ask<K> = [ok?: (answer: AnswerOf<K>) => void, error?: (error: unknown) => void];
type Operation<K extends PluginOperation> = (typeof OPERATIONS)[K] extends readonly []
  ? (...ask: Ask<K>) => void
  : (typeof OPERATIONS)[K] extends readonly (infer Field extends string)[]
    ? (argument: { [F in Field]?: unknown }, ...ask: Ask<K>) => void
    : (argument?: unknown, ...ask: Ask<K>) => void;

/**
 * The app's own native plugin. Every operation is one call of the bridge; scans and notifications answer several
 * times. Where the plugin is missing, as in a plain browser, every operation throws.
 */
export type NetUdpPlugin = { readonly [K in PluginOperation]: Operation<K> };

export const NetUdpPlugin = new InjectionToken<NetUdpPlugin>('NetUdpPlugin', {
  providedIn: 'root',
  factory: () => {
    const bridge = inject(Bridge);
    const names = Object.keys(OPERATIONS) as PluginOperation[];
    const operations = names.map((name) => [name, operation(bridge, name)]);
    return Object.fromEntries(operations) as NetUdpPlugin;
  },
});

const nothing = () => undefined;

function operation(bridge: Bridge, name: PluginOperation) {
  const sent: typeof WHOLE | readonly string[] = OPERATIONS[name];
  const call = (args: unknown[], ok = nothing, error = nothing) =>
    bridge.call('NetUdpPlugin', OTHER_NAMES[name] ?? name, args, ok, error);
  if (sent === WHOLE) return (argument: unknown, ...ask: []) => call([argument ?? null], ...ask);
  if (!sent.length) return (...ask: []) => call([], ...ask);
  return (argument: Record<string, unknown>, ...ask: []) =>
    call(
      sent.map((field) => argument[field] ?? null),
      ...ask,
    );
}
