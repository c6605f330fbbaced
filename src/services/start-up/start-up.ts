import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { isPresent } from '../../core/ids';
import { MESSAGES_AHEAD, loadMessagesAhead } from './messages-ahead';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { AppLife } from '../../platform/app-life';
import { Logger, LoggerConfig } from '../../platform/logger';
import { NetUdpPlugin } from '../../platform/net-udp-plugin';
import { Phone } from '../../platform/phone';
import { SoftKeyboard } from '../../platform/screen/soft-keyboard';
import { Splash } from '../../platform/screen/splash';
import { SystemBars } from '../../platform/screen/system-bars';
import { DeviceService } from '../device/device.service';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { AutoSignIn } from '../session/auto-sign-in';
import { StorageService } from '../storage.service';
import { AppVersion } from './app-version';
import { LinkProbe } from './link-probe';
import { PushMessages } from './push-messages';
import { PushStart } from './push-start';
import { SessionEnd } from './session-end';
import { WayBack } from './way-back';

/** The user sees the app after this time at the latest. */
const SPLASH_LIMIT = 5000;
const BARS_SETTLE = 100;
const KEEP_ALIVE = 1800000;
const POSITION_ATTEMPTS = 5;

/** Everything that happens once, when the app starts. */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly phone = inject(Phone);
  private readonly appLife = inject(AppLife);
  private readonly splash = inject(Splash);
  private readonly systemBars = inject(SystemBars);
  private readonly keyboard = inject(SoftKeyboard);
  private readonly plugin = inject(NetUdpPlugin);
  private readonly deviceService = inject(DeviceService);
  private readonly logger = inject(Logger);
  private readonly storage = inject(StorageService);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly events = inject(EventBus);
  private readonly linkProbe = inject(LinkProbe);
  private readonly autoSignIn = inject(AutoSignIn);
  private readonly appVersion = inject(AppVersion);
  private readonly pushStart = inject(PushStart);
  private readonly pushMessages = inject(PushMessages);
  private readonly wayBack = inject(WayBack);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly timers = new Timers({ outlivesSession: true });

  /** The cloud service is asked before the phone is ready: both may take their time. */
  async run(): Promise<void> {
    this.hideSplashLater();
    void this.pushStart.initJpush();
    void this.findService();
    holdPicturesStill();
    this.timers.after(MESSAGES_AHEAD, () => void loadMessagesAhead());

    await this.appLife.ready;
    LoggerConfig.platformReady = true;
    StaticVariable.isIos = this.phone.isAppleDevice;
    this.prepareScreen();
    this.followAppLife();
    this.followKeyboard();
    this.wayBack.registerBackEvent();
    this.sessionEnd.listen();
    this.pushMessages.listen();
    this.remainActive();
    if (this.phone.kind !== 'browser') this.deviceService.setCanOutPutLog();
    this.deviceService.getPhoneScreenInfo();
    void this.appVersion.store();
    if (this.phone.isIos) void this.readIosVersion();
    void this.getLocationObj();
  }

  /** Signs the last user in as soon as the service answers. */
  private async findService(): Promise<void> {
    const isReached = await this.linkProbe.judgeLinkModel();
    // The remembered password, WeChat and Apple are the phone's to give.
    await this.appLife.ready;
    if (!isReached) return this.splash.hide();
    await this.appVersion.store();
    await this.autoSignIn.start();
  }

  private hideSplashLater(): void {
    this.timers.after(SPLASH_LIMIT, () => void this.splash.hide());
  }

  private prepareScreen(): void {
    if (this.phone.isAndroid) {
      void this.systemBars.show();
      this.timers.after(BARS_SETTLE, () => {
        void this.systemBars.layStatusBarOver();
        void this.systemBars.useDarkSigns();
      });
    }
    void this.systemBars.useDarkSigns();
    void this.systemBars.keepTextSize();
    // Whoever is about to be signed in goes on looking at the splash until then.
    if (this.storage.get('userLogin')) this.hideSplashLater();
    else void this.splash.hide();
  }

  private followAppLife(): void {
    this.appLife.resumed.subscribe(() => {
      StaticVariable.SHOW_ALERT = true;
      this.events.publish('reception');
    });
    this.appLife.paused.subscribe(() => {
      StaticVariable.SHOW_ALERT = false;
      this.events.publish('backstage');
    });
  }

  private followKeyboard(): void {
    document.addEventListener('keyup', ({ key, target }) => {
      if (key !== 'Enter') return;
      void this.keyboard.close();
      // On a button it has pressed that button, and in a dialog it is not meant for the page below.
      if (!(target as Element).closest?.('button, ion-modal')) this.events.publish('EnterEvent');
    });
    if (!this.phone.isIos) return;
    void this.keyboard.keepPageStill();
    // What stands at the bottom of some pages would come up with the keyboard, see `styles/_ground.scss`.
    const { classList } = document.documentElement;
    this.keyboard.shown.subscribe(() => classList.add('typing'));
    this.keyboard.hidden.subscribe(() => classList.remove('typing'));
  }

  private remainActive(): void {
    this.timers.every(KEEP_ALIVE, () => this.keepSessionAlive());
  }

  private keepSessionAlive(): void {
    const userId = this.storage.get('userId');
    if (!isPresent(userId)) return;
    const homes = this.urlService.getUrl('FAMILY_LIST', { userId });
    this.httpService.httpGet(homes, { noNetTip: true }).catch(() => undefined);
  }

  private async readIosVersion(): Promise<void> {
    StaticVariable.iosSysVer = parseInt(await this.phone.osVersion(), 10);
    if (StaticVariable.iosSysVer > 13) this.plugin.getAdvertisingTrackingAuthority();
  }

  /** Commands carry where the phone was at the start of the app. */
  private async getLocationObj(): Promise<void> {
    if (this.phone.isIos) {
      const authorization = await this.deviceService.checkIOSAuthorization('location').catch(() => 'refused');
      if (authorization === 'refused') return this.logger.warn('The position is not allowed.');
    }
    for (let attempt = 1; attempt <= POSITION_ATTEMPTS; attempt++) {
      try {
        StaticVariable.ctrlLocationObj = (await this.deviceService.theLocation()) ?? null;
        return;
      } catch {
        // The device service has written down why.
      }
    }
  }
}

/** A finger that rests on a picture or a link would otherwise carry it away. */
function holdPicturesStill(): void {
  document.addEventListener('dragstart', (event) => {
    if ((event.target as Element).closest?.('img, a')) event.preventDefault();
  });
}
