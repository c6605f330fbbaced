import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { isPresent, sameId } from '../../core/ids';
import type { HomeListItem, LoginResult, UserInfo } from '../../core/records/session';
import { SessionLife } from '../../core/session-life';
import { StaticVariable } from '../../core/static-variable';
import { Phone } from '../../platform/phone';
import { CommonService } from '../common.service';
import { DeviceService } from '../device/device.service';
import { CurrentHome } from '../home/current-home';
import { homeNameKey } from '../storage-keys';
import { StorageService } from '../storage.service';
import { PushTags } from './push-tags';
import { Shell } from './shell';
import { type SignInForm, StoredLogins } from './stored-logins';
import { KEPT_FOR_RETURN, SESSION_KEYS } from './user-keys';

/** The ways in. */
export type SignInRoad =
  | 'password'
  | 'weChat'
  | 'apple'
  | 'passwordAtStart'
  | 'weChatAtStart'
  | 'appleAtStart'
  | 'weChatAfterBinding'
  | 'appleAfterBinding'
  | 'passwordAfterRegistration'
  | 'weChatAtRegistration'
  | 'passwordAfterCodeStep';

interface SetupOptions {
  /** By what road the next start signs in. */
  loginType?: 0 | 1 | 2;
  /** What of the page's form stays on the phone; without it the stored form stays as it is. */
  keeps?: (form: SignInForm) => SignInForm;
  /** What the dashboard remembered of the user before. */
  drops?: ('iuList' | 'plcList')[];
  /** Fields of the reply that this road does not take over. */
  ignores?: ('deviceDiscoverLoadingTime' | 'refreshPeriods')[];
  /** The user's default home counts also when the reply lists no homes. */
  trustsDefaultHome?: boolean;
  /** Who switches the leave-home reminder on: the user, or any of the homes; the last without asking the phone. */
  reminder: 'user' | 'homes' | 'homesUnchecked';
}

const AT_START = { drops: ['iuList'], reminder: 'user' } satisfies SetupOptions;
const BY_IDENTITY = {
  keeps: (form) => ({ ...form, pwd: '', autoLogin: true }),
  drops: ['iuList', 'plcList'],
  ignores: ['deviceDiscoverLoadingTime'],
  reminder: 'user',
} satisfies SetupOptions;
const AFTER_BINDING = {
  keeps: ({ mobileNum }) => ({ mobileNum }),
  reminder: 'homes',
} satisfies SetupOptions;

const ROADS: Record<SignInRoad, SetupOptions> = {
  password: {
    loginType: 0,
    keeps: (form) => ({ ...form, autoLogin: true }),
    drops: ['iuList', 'plcList'],
    reminder: 'user',
  },
  weChat: { ...BY_IDENTITY, loginType: 1 },
  apple: { ...BY_IDENTITY, loginType: 2 },
  passwordAtStart: { ...AT_START, loginType: 0 },
  weChatAtStart: { ...AT_START, loginType: 1 },
  appleAtStart: { ...AT_START, loginType: 2 },
  weChatAfterBinding: { ...AFTER_BINDING, loginType: 1 },
  appleAfterBinding: { ...AFTER_BINDING, loginType: 2 },
  passwordAfterRegistration: {
    keeps: ({ mobileNum }) => ({ mobileNum, isReme: false, autoLogin: false }),
    ignores: ['refreshPeriods'],
    reminder: 'homesUnchecked',
  },
  weChatAtRegistration: { drops: ['iuList'], reminder: 'user', loginType: 1 },
  passwordAfterCodeStep: {
    keeps: ({ mobileNum }) => ({ mobileNum }),
    trustsDefaultHome: true,
    ignores: ['refreshPeriods'],
    reminder: 'homesUnchecked',
  },
};

/** Turns a successful sign-in reply into a session. Every way in ends here. */
@Injectable({ providedIn: 'root' })
export class SessionSetup {
  private readonly storage = inject(StorageService);
  private readonly currentHome = inject(CurrentHome);
  private readonly session = inject(SessionLife);
  private readonly storedLogins = inject(StoredLogins);
  private readonly pushTags = inject(PushTags);
  private readonly commonService = inject(CommonService);
  private readonly deviceService = inject(DeviceService);
  private readonly phone = inject(Phone);
  private readonly events = inject(EventBus);
  private readonly shell = inject(Shell);

  /** `form` is the page's own. The next page may open at once. */
  run(road: SignInRoad, result: LoginResult, form?: SignInForm): void {
    const options = ROADS[road];
    const { user } = result;
    const homeList = result.homeList ?? [];
    const phoneNo = String(user.phoneNo ?? '');
    this.begin();
    this.forgetOthers(user);

    this.storage.set('logininfo', result);
    this.storage.set('homeList', homeList);
    this.storage.set('serviceTel', result.serviceTel);
    this.storage.set('leaveMode', user.leaveMode);
    this.storage.set('userId', user.userId);
    this.storage.set('userName', user.realName);
    this.storage.set('lastLoginNum', user.version);
    if (options.loginType !== undefined) this.storage.set('loginType', options.loginType);
    this.storage.remove(...(options.drops ?? []));

    this.chooseHome(options, user, homeList);
    for (const { homeId, homeName } of homeList) this.storage.set(homeNameKey(homeId), homeName);
    this.pushTags.setAlias(phoneNo);
    this.pushTags.follow(homeList);

    if (!options.ignores?.includes('refreshPeriods')) this.commonService.setRefreshTime(result);
    if (!options.ignores?.includes('deviceDiscoverLoadingTime')) {
      StaticVariable.deviceDiscoverLoadingTime = result.deviceDiscoverLoadingTime ?? '';
    }
    this.remind(options.reminder, user, homeList);
    this.keepForm(options, phoneNo, form);
  }

  /** The demonstration has a user and homes, but nothing of a real session. */
  runDemonstration(result: LoginResult, homeList: HomeListItem[]): void {
    this.begin();
    this.storage.set('logininfo', result);
    this.storage.set('homeList', homeList);
    this.storage.set('serviceTel', result.serviceTel);
    this.storage.set('token', result.user.token);
    this.currentHome.choose(result.user.defaultHomeId);
    this.storage.remove('iuList', 'plcList');
  }

  private begin(): void {
    this.session.begin();
    StaticVariable.POP_TO_LOGIN = false;
    this.shell.onceOpen(undefined);
  }

  /** A session that the service has ended leaves everything where it was. */
  private forgetOthers({ userId }: UserInfo): void {
    const last = this.storage.get('userId');
    if (isPresent(last) && !sameId(last, userId)) this.storage.remove(...SESSION_KEYS, ...KEPT_FOR_RETURN);
  }

  /** The user's own choice, else the first home. */
  private chooseHome({ trustsDefaultHome }: SetupOptions, user: UserInfo, homeList: HomeListItem[]): void {
    const hasChosen = (homeList.length || trustsDefaultHome) && Number(user.defaultHomeId);
    this.currentHome.choose(hasChosen ? user.defaultHomeId : homeList[0]?.homeId);
  }

  private keepForm({ keeps }: SetupOptions, phoneNo: string, form?: SignInForm): void {
    if (keeps && form) {
      this.storedLogins.write(keeps(form));
    } else if (!this.storedLogins.read()) {
      // A stored form is the mark of a user who may get push messages.
      this.storedLogins.write({ mobileNum: phoneNo, isReme: false, autoLogin: false });
    }
  }

  private remind(reminder: SetupOptions['reminder'], user: UserInfo, homeList: HomeListItem[]): void {
    const switches = reminder === 'user' ? [user] : homeList;
    if (!switches.some(({ leaveMode }) => sameId(leaveMode, 1))) return;
    if (reminder === 'homesUnchecked') this.deviceService.leaveMode();
    else this.shell.onceOpen(() => void this.remindIfAllowed());
  }

  private async remindIfAllowed(): Promise<void> {
    // A browser asks for itself.
    const allows = {
      ios: () => this.iosAllows(),
      android: () => this.androidAllows(),
      browser: async () => true,
    };
    const isAllowed = await allows[this.phone.kind]().catch(() => false);
    if (isAllowed) this.deviceService.leaveMode();
  }

  /** A phone that gives the position only while the app is in use has already switched the reminder off. */
  private async iosAllows(): Promise<boolean> {
    const answer = await this.deviceService.checkIOSAuthorization('location');
    return answer === 'granted' || answer === 'NotDetermined';
  }

  private async androidAllows(): Promise<boolean> {
    const isAllowed =
      (await this.deviceService.getGPSPermissionTwo()) && (await this.deviceService.isLocationEnabled());
    if (!isAllowed) this.events.publish('leaveModeChange');
    return isAllowed;
  }
}
