import type { InputSignal } from '@angular/core';
import type { PlannedPages } from './planned-pages';

const planned = () => import('../view/planned/planned.page').then((m) => m.PlannedPage);

/**
 * Every page by the name of its class, loaded when it is first opened. Names are texts because release builds
 * shorten class names, and because pages that open each other would otherwise import each other in a circle.
 */
export const pages = {
  LoginPage: () => import('../view/login/login.page').then((m) => m.LoginPage),
  TiroHomePage: () => import('../view/home/tiro-home.page').then((m) => m.TiroHomePage),
  TabsPage: () => import('../view/tabs/tabs.page').then((m) => m.TabsPage),

  // The tabs
  DevicePage: () => import('../view/device/device.page').then((m) => m.DevicePage),
  IntelligentPage: planned,
  ServePage: planned,
  MyPage: () => import('../view/my/my.page').then((m) => m.MyPage),
  VoicePage: planned,

  // Signing in
  RegisterPage: () => import('../view/register/registration/register.page').then((m) => m.RegisterPage),
  RegisterValidateCodePage: () =>
    import('../view/register/code-step/register-validate-code.page').then((m) => m.RegisterValidateCodePage),
  UserAgreementPage: () =>
    import('../view/register/user-agreement/user-agreement.page').then((m) => m.UserAgreementPage),
  WeixinValidatePhonePage: () =>
    import('../view/register/phone-binding/weixin-validate-phone.page').then(
      (m) => m.WeixinValidatePhonePage,
    ),
  PerfectInformationPage: () =>
    import('../view/register/perfect-information/perfect-information.page').then(
      (m) => m.PerfectInformationPage,
    ),
  ChoosePhotoPage: planned,
  ForgetPwdCodePage: () =>
    import('../view/forget-password/forget-pwd-code.page').then((m) => m.ForgetPwdCodePage),
  ResetPwdPage: () => import('../view/forget-password/reset-pwd.page').then((m) => m.ResetPwdPage),
  ForgetPasswordPage: () =>
    import('../view/forget-password/forget-password.page').then((m) => m.ForgetPasswordPage),
  FamilyChoicePage: () => import('../view/family/family-choice.page').then((m) => m.FamilyChoicePage),

  // Devices
  ControlPage: () => import('../view/control/control.page').then((m) => m.ControlPage),
  ControlFullHeatPage: () =>
    import('../view/control-full-heat/control-full-heat.page').then((m) => m.ControlFullHeatPage),
  ControlPlcPage: planned,
  SelectSmartPage: planned,
  ControlQpPage: planned,
  PillowPage: planned,
  DeviceSetPage: planned,
  UpgradePage: () => import('../view/modal/upgrade/upgrade.page').then((m) => m.UpgradePage),
  VirtualPage: planned,
  EnergyReportPage: planned,

  // Homes, rooms and binding
  FamilyPage: planned,
  FamilyAddPage: planned,
  MemberAddPage: planned,
  ScanPage: planned,
  RoomPage: planned,
  RoomDetailPage: planned,
  RoomManagePage: planned,
  SelectDevicePage: planned,
  BindingPage: planned,
  BindNbPage: planned,

  // Scenes
  AddPage: planned,
  AutoSceneDetailPage: planned,

  // Service
  RepairPage: planned,
  ReservationMaintenancePage: planned,

  // Account
  SettingPage: planned,
  DeviceMessagePage: planned,

  /** Every shared part in its states. The release build leaves it out. */
  PartsPage: ngDevMode ? () => import('../view/parts/parts.page').then((m) => m.PartsPage) : planned,
};
export type PageName = keyof typeof pages;

/** What can be given to a component when it opens. */
export type InputsOf<T> = {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  [K in keyof T as T[K] extends InputSignal<any> ? K : never]?: T[K] extends InputSignal<infer V> ? V : never;
};

/** What a page can be opened with: its signal inputs, or what is agreed on for a page still to be built. */
export type PageParams<N extends PageName> = N extends keyof PlannedPages
  ? PlannedPages[N]
  : InputsOf<InstanceType<Awaited<ReturnType<(typeof pages)[N]>>>>;
