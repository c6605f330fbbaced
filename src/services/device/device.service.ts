import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import type { PhoneLocation } from '../../core/records/session';
import { SessionLife } from '../../core/session-life';
import { StaticVariable } from '../../core/static-variable';
import { within } from '../../core/within';
import { type AndroidPermission, AndroidPermissions } from '../../platform/android-permissions';
import { Logger } from '../../platform/logger';
import { NetUdpPlugin, type StoreVersionInfo } from '../../platform/net-udp-plugin';
import { Phone } from '../../platform/phone';
import { Position, type PositionFix } from '../../platform/position';
import { timeoutValue } from '../requests/http.service';
import { CommandResult } from './command-result';
import { GatewayWatch } from './gateway-watch';
import { dealTiroCodeList } from './gateways';
import { LeaveHomeReminder } from './leave-home/leave-home-reminder';
import { PhoneLocator } from './phone-locator';
import { screenScale } from './screen-scale';
import { ServiceAlert } from './service-alert';

/** How far an iOS phone allows something. Only "refused" is a no. */
export type IosAuthorization = 'granted' | 'whenInUse' | 'NotDetermined' | 'refused';

/**
 * The one service through which pages reach the phone. Questions are promises: they reject when the phone cannot
 * answer, and always in a plain browser, which has no plugin to ask. The user may take any time to answer, so what was
 * asked in a session that is over brings nothing back.
 */
@Injectable({ providedIn: 'root' })
export class DeviceService {
  private readonly plugin = inject(NetUdpPlugin);
  private readonly permissions = inject(AndroidPermissions);
  private readonly phone = inject(Phone);
  private readonly position = inject(Position);
  private readonly phoneLocator = inject(PhoneLocator);
  private readonly gatewayWatch = inject(GatewayWatch);
  private readonly commandResult = inject(CommandResult);
  private readonly leaveHomeReminder = inject(LeaveHomeReminder);
  private readonly serviceAlert = inject(ServiceAlert);
  private readonly events = inject(EventBus);
  private readonly session = inject(SessionLife);
  private readonly logger = inject(Logger);

  // Permissions

  async checkIOSAuthorization(name: 'location' | 'camera' | 'micphone'): Promise<IosAuthorization> {
    const answer = await this.answerOf<unknown>((...ask) => this.plugin.checkIOSAuthorization(name, ...ask));
    if (name !== 'location') return answer ? 'granted' : 'refused';
    // The leave-home reminder needs the position also while the app is not in use.
    if (answer === 'Denied' || answer === 'WhenInUse') this.events.publish('leaveModeChange');
    const allowed = { NotDetermined: 'NotDetermined', WhenInUse: 'whenInUse', Always: 'granted' } as const;
    return allowed[answer as keyof typeof allowed] ?? 'refused';
  }

  getGPSPermissionTwo = () => this.checkAndroidAuthorization('ACCESS_FINE_LOCATION');
  getAudioPermissionTwo = () => this.checkAndroidAuthorization('RECORD_AUDIO');
  getPhoneStatePermission = () => this.checkAndroidAuthorization('READ_PHONE_STATE');
  getCameraPermission = () => this.checkAndroidAuthorization('CAMERA');

  async checkAndroidAuthorization(permission: AndroidPermission): Promise<boolean> {
    const answer = await this.answerOf<{ code: number }>((...ask) =>
      this.plugin.checkAndroidAuthorization(permission, ...ask),
    );
    return Number(answer?.code) === 1;
  }

  /** Whether pictures may be stored on the phone. Only Android asks the user. */
  async getPer(): Promise<boolean> {
    if (this.phone.isNotAndroid) return true;
    const storage = 'WRITE_EXTERNAL_STORAGE';
    return (await this.permissions.has(storage)) || (await this.permissions.request(storage));
  }

  /** Whether the phone's location services are on. A phone that cannot tell counts as off. */
  async isLocationEnabled(): Promise<boolean> {
    return this.answerOf<boolean>((resolve) =>
      this.plugin.isLocationEnabled(
        (answer) => resolve(!!answer?.isLocationEnabled),
        () => resolve(false),
      ),
    );
  }

  // Pages of the phone's settings

  /** 0: the app's permissions. */
  toSystemSettingPage = (page = 0) => this.tryTo(() => this.plugin.toSystemSettingPage(page));
  /** The settings app; the way to permissions on iOS. */
  toWifiSetting = () => this.tryTo(() => this.plugin.setNetWork());
  toAppDetailPage = () => this.tryTo(() => this.plugin.toAppDetailPage());
  toLocationSetting = () => this.tryTo(() => this.plugin.toLocationSetting());

  // Position

  /** With its address. Nothing when it was asked only a moment ago and no position has ever been found. */
  theLocation = (): Promise<PhoneLocation | undefined> => this.session.answer(this.phoneLocator.locate());
  getSimpleLocation = (): Promise<PositionFix> => this.session.answer(this.position.fix());
  /** For the height above the sea. */
  getLocation = () =>
    this.answerOf<{ altitude: number }>((...ask) => this.plugin.getLocation('null', ...ask));

  // Screen and log

  /** Measures the screen once; turning the phone changes nothing. */
  getPhoneScreenInfo(): void {
    const { clientWidth: bodyWidth, clientHeight: bodyHeight } = document.body;
    const { width: screenWidth, height: screenHeight } = screen;
    const sizes = { bodyWidth, bodyHeight, screenWidth, screenHeight, pixelRatio: devicePixelRatio };
    const { control, scan, other } = screenScale(sizes);
    StaticVariable.SCREEN_HEIGHT = bodyHeight;
    StaticVariable.SCREEN_RATIO = bodyWidth / bodyHeight;
    StaticVariable.CONTROL_SCREEN_INDEX = control;
    StaticVariable.SCAN_SCREEN_INDEX = scan;
    StaticVariable.OTHER_SCREEN_INDEX = other;
  }

  setCanOutPutLog = () => this.tryTo(() => this.plugin.setCanOutPutLog());

  // Other things that only the phone can do

  /** A GET past the web view, whose answer is JSON. */
  networkByIOS = <T>(url: string) => {
    const answer = new Promise<T>((ok, error) =>
      this.plugin.networkByIOS({ url }, (reply) => ok(reply as T), error),
    );
    return this.session.answer(within(timeoutValue, answer));
  };

  /** What the iOS store offers; nothing when this version is the newest. */
  async versionCheck(): Promise<StoreVersionInfo | undefined> {
    return this.answerOf<StoreVersionInfo>((...ask) => this.plugin.versionCheck(...ask)).catch((error) => {
      if (error === 'false') return undefined;
      throw error;
    });
  }

  /** A local notification. The answer comes whenever the user acts on it. */
  sendNotification: NetUdpPlugin['sendNotification'] = (...notice) =>
    this.tryTo(() => this.plugin.sendNotification(...notice));

  /** Takes the place of the alert that this service showed before. */
  showAlert = (title: string, message: string) => this.serviceAlert.show(message, title);

  // Gateways and commands

  refreshStatus = () => this.gatewayWatch.start();
  getTiroStatus = () => this.gatewayWatch.ask();
  clearStatusTimer = () => this.gatewayWatch.stop();
  dealTiroCodeList = dealTiroCodeList;
  getControlResult: CommandResult['follow'] = (...command) => this.commandResult.follow(...command);

  // Leave-home reminder

  leaveMode = () => this.leaveHomeReminder.start();
  stopLeaveMode = () => this.leaveHomeReminder.stop();
  saveLeaveHomeDistanceList = (forget = false) => this.leaveHomeReminder.saveDistances(forget);

  /** One answer of a plugin operation. */
  private answerOf<T>(operation: (ok: (answer: T) => void, error: (error: unknown) => void) => void) {
    return this.session.answer(new Promise<T>(operation));
  }

  /** For what may fail without anybody waiting for it. */
  private tryTo(act: () => void): void {
    try {
      act();
    } catch (error) {
      this.logger.warn((error as Error).message);
    }
  }
}
