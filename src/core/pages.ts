/*
 * Maps the name of each page to a function that imports the page's module and resolves to its
 * component class. Evaluating this table loads none of the pages, because the imports run only
 * when an entry is called. The types at the end are derived from the table: `PageName` from its
 * keys, and `PageParams` from the class that an entry resolves to, so that a name and its inputs
 * are checked together, as in `PageOverlays.show`. A new page therefore needs an entry here and no
 * separate type.
 */
import type { InputSignal } from '@angular/core';
/**
 * Has to stay a function. A bare `import()` in this place would start to load the guide topics as
 * soon as this table is evaluated, and not when the first of them is opened.
 */
const topics = () => import('../view/serve/guide/topic.pages');

/**
 * Every page by the name of its class, loaded when it is first opened. Names are texts because release builds
 * shorten class names, and because pages that open each other would otherwise import each other in a circle.
 */
export const pages = {
  // The pattern of the table: `import()` resolves to the module's exports, and `then` picks the
  // class from them. The path has to be a plain string literal, since TypeScript reads the page's
  // type through it and a bundler finds the module by it. A wrong path or a class that the module
  // does not export is thus an error at compile time.
  LoginPage: () => import('../view/login/login.page').then((m) => m.LoginPage),
  TiroHomePage: () => import('../view/home/tiro-home.page').then((m) => m.TiroHomePage),
  TabsPage: () => import('../view/tabs/tabs.page').then((m) => m.TabsPage),

  // The dashboard
  DevicePage: () => import('../view/device/device.page').then((m) => m.DevicePage),

  // Signing in
  RegisterPage: () => import('../view/register/registration/register.page').then((m) => m.RegisterPage),
  // The key and the class agree by convention only. An entry that picked the class of another page
  // would still compile; the name would then open that other page, and `PageParams` would offer
  // its inputs. Rename both together.
  RegisterValidateCodePage: () =>
    import('../view/register/code-step/register-validate-code.page').then((m) => m.RegisterValidateCodePage),
  UserAgreementPage: () =>
    import('../view/register/user-agreement/user-agreement.page').then((m) => m.UserAgreementPage),
  WeixinValidatePhonePage: () =>
    import('../view/register/phone-binding/weixin-validate-phone.page').then(
      (m) => m.WeixinValidatePhonePage,
    ),
  // Broken over several lines, an entry is still one expression whose promise is returned. With
  // braces around it and no `return`, the caller would get undefined in place of the promise.
  PerfectInformationPage: () =>
    import('../view/register/perfect-information/perfect-information.page').then(
      (m) => m.PerfectInformationPage,
    ),
  // The folder and the file name appear in the path alone. Moving a page changes this string,
  // while code that opens it by its key stays as it is.
  ForgetPwdCodePage: () =>
    import('../view/forget-password/forget-pwd-code.page').then((m) => m.ForgetPwdCodePage),
  ResetPwdPage: () => import('../view/forget-password/reset-pwd.page').then((m) => m.ResetPwdPage),
  ForgetPasswordPage: () =>
    import('../view/forget-password/forget-password.page').then((m) => m.ForgetPasswordPage),

  // Indoor units
  ControlPage: () => import('../view/control/control.page').then((m) => m.ControlPage),
  ControlFullHeatPage: () =>
    import('../view/control-full-heat/control-full-heat.page').then((m) => m.ControlFullHeatPage),

  // Homes and members
  FamilyChoicePage: () => import('../view/family/family-choice.page').then((m) => m.FamilyChoicePage),
  FamilyPage: () => import('../view/family/family.page').then((m) => m.FamilyPage),
  FamilyAddPage: () => import('../view/family/family-add.page').then((m) => m.FamilyAddPage),
  AddressUpdatePage: () =>
    import('../view/family/location/address-update.page').then((m) => m.AddressUpdatePage),
  FamilyDetailPage: () => import('../view/family/detail/family-detail.page').then((m) => m.FamilyDetailPage),
  RemoveAdminPage: () => import('../view/family/remove-admin.page').then((m) => m.RemoveAdminPage),
  MemberAddPage: () => import('../view/family/invitation/member-add.page').then((m) => m.MemberAddPage),
  // Keys have to differ over the whole table and not just within a section, as TypeScript refuses
  // an object literal that has the same key twice. Hence `ScanPage` here, `ScanNBCodePage` among
  // the bindings and `MyProductScanPage` among the products.
  ScanPage: () => import('../view/family/invitation/scan.page').then((m) => m.ScanPage),
  FamilyJoinPage: () => import('../view/family/invitation/family-join.page').then((m) => m.FamilyJoinPage),

  // Binding devices
  BindingPage: () => import('../view/binding/binding.page').then((m) => m.BindingPage),
  BindNbPage: () => import('../view/binding/gateway/bind-nb.page').then((m) => m.BindNbPage),
  // Capitals count in a key: it is `NB` here but `Nb` in `BindNbPage`, each as in the class that
  // is exported. `ScanNbCodePage` would not be a `PageName`.
  ScanNBCodePage: () => import('../view/binding/scanner/scan-nb-code.page').then((m) => m.ScanNBCodePage),
  ManualInputPage: () => import('../view/binding/scanner/manual-input.page').then((m) => m.ManualInputPage),
  LoseCodePage: () => import('../view/binding/lost-code/lose-code.page').then((m) => m.LoseCodePage),
  LoseCodeTodoPage: () =>
    import('../view/binding/lost-code/lose-code-todo.page').then((m) => m.LoseCodeTodoPage),
  BindPlcPage: () => import('../view/binding/accessories/bind-plc.page').then((m) => m.BindPlcPage),
  BindBoxPage: () => import('../view/binding/monitors/bind-box.page').then((m) => m.BindBoxPage),
  BindZuzovPage: () => import('../view/binding/pillow/bind-zuzov.page').then((m) => m.BindZuzovPage),
  BindBoxLitePage: () => import('../view/binding/monitors/bind-box-lite.page').then((m) => m.BindBoxLitePage),

  // Rooms and device settings
  RoomPage: () => import('../view/room/room/room.page').then((m) => m.RoomPage),
  RoomDetailPage: () => import('../view/room/room-detail/room-detail.page').then((m) => m.RoomDetailPage),
  RoomManagePage: () => import('../view/room/room-manage/room-manage.page').then((m) => m.RoomManagePage),
  SelectDevicePage: () =>
    import('../view/room/select-device/select-device.page').then((m) => m.SelectDevicePage),
  DeviceSetPage: () =>
    import('../view/device-settings/device-set/device-set.page').then((m) => m.DeviceSetPage),
  EquipmentInformationPage: () =>
    import('../view/device-settings/equipment-information/equipment-information.page').then(
      (m) => m.EquipmentInformationPage,
    ),
  // The one key that does not end in `Page`. It is a `PageName` like the others and can be opened
  // the same way, so nothing may tell pages by that ending.
  CreateRoomModal: () => import('../view/modal/create-room/create-room.modal').then((m) => m.CreateRoomModal),
  UpgradePage: () => import('../view/modal/upgrade/upgrade.page').then((m) => m.UpgradePage),

  // Accessories and air monitors
  ControlPlcPage: () =>
    import('../view/control-plc/control-plc/control-plc.page').then((m) => m.ControlPlcPage),
  SelectSmartPage: () =>
    import('../view/control-plc/select-smart/select-smart.page').then((m) => m.SelectSmartPage),
  ControlQpPage: () => import('../view/air-monitor/control-qp/control-qp.page').then((m) => m.ControlQpPage),
  QpControlSetPage: () =>
    import('../view/air-monitor/qp-control-set/qp-control-set.page').then((m) => m.QpControlSetPage),
  QpControlDetailPage: () =>
    import('../view/air-monitor/history/qp-control-detail.page').then((m) => m.QpControlDetailPage),
  QpControlDetailTextPage: () =>
    import('../view/air-monitor/history/qp-control-detail-text.page').then((m) => m.QpControlDetailTextPage),
  QpCleanReportPage: () =>
    import('../view/air-monitor/reports/qp-clean-report.page').then((m) => m.QpCleanReportPage),
  QpCleanReportListPage: () =>
    import('../view/air-monitor/reports/qp-clean-report-list.page').then((m) => m.QpCleanReportListPage),
  QpCleanReportDetailPage: () =>
    import('../view/air-monitor/reports/qp-clean-report-detail.page').then((m) => m.QpCleanReportDetailPage),

  // The scene list and new scenes
  IntelligentPage: () => import('../view/intelligent/list/intelligent.page').then((m) => m.IntelligentPage),
  // Both `Secen` and `Scene` occur among the keys: here, in `AutoSecenAddDevicePage` and in
  // `SleepSecenDetailPage` it is the former, in `AutoSceneDetailPage` and `SceneDetailPage` the
  // latter. Copy a key letter by letter; one with the other spelling does not compile as a
  // `PageName`.
  AddSecenPage: () => import('../view/intelligent/new-scene/add-secen.page').then((m) => m.AddSecenPage),
  RepeatPage: () => import('../view/intelligent/repeat/repeat.page').then((m) => m.RepeatPage),
  AutoSceneDetailPage: () =>
    import('../view/intelligent/linkage/auto-scene-detail.page').then((m) => m.AutoSceneDetailPage),
  SetModulePage: () => import('../view/intelligent/linkage/set-module.page').then((m) => m.SetModulePage),
  TimePage: () => import('../view/intelligent/linkage/time.page').then((m) => m.TimePage),
  AutoSecenAddDevicePage: () =>
    import('../view/intelligent/linkage/auto-secen-add-device.page').then((m) => m.AutoSecenAddDevicePage),

  // Editing scenes
  AddPage: () => import('../view/scene-editing/add/add.page').then((m) => m.AddPage),
  SceneDetailPage: () =>
    import('../view/scene-editing/scene-detail/scene-detail.page').then((m) => m.SceneDetailPage),
  // Not the same as `AutoSecenAddDevicePage` above: the two are separate classes in separate
  // folders, each with the inputs of its own class.
  AddDevicePage: () =>
    import('../view/scene-editing/add-device/add-device.page').then((m) => m.AddDevicePage),
  IuDetailPage: () => import('../view/scene-editing/iu-detail/iu-detail.page').then((m) => m.IuDetailPage),
  LightControlPage: () =>
    import('../view/scene-editing/light-control/light-control.page').then((m) => m.LightControlPage),
  SleepSecenDetailPage: () =>
    import('../view/scene-editing/sleep-secen-detail/sleep-secen-detail.page').then(
      (m) => m.SleepSecenDetailPage,
    ),
  SleepHelpPage: () =>
    import('../view/scene-editing/sleep-help/sleep-help.page').then((m) => m.SleepHelpPage),

  // Voice
  VoicePage: () => import('../view/voice/voice.page').then((m) => m.VoicePage),
  HintPage: () => import('../view/voice/hint.page').then((m) => m.HintPage),

  // The account
  MyPage: () => import('../view/my/my.page').then((m) => m.MyPage),
  AboutPage: () => import('../view/my/about/about.page').then((m) => m.AboutPage),
  DeviceMessagePage: () => import('../view/my/messages/device-message.page').then((m) => m.DeviceMessagePage),
  MessageDetailPage: () => import('../view/my/messages/message-detail.page').then((m) => m.MessageDetailPage),
  TranslateListPage: () => import('../view/my/settings/translate-list.page').then((m) => m.TranslateListPage),
  SettingHomePage: () => import('../view/my/settings/setting-home.page').then((m) => m.SettingHomePage),
  // `SettingHomePage` comes from `my/settings` and this one from `setting`. They are two modules,
  // so a change to one entry leaves the other alone.
  SettingPage: () => import('../view/setting/setting.page').then((m) => m.SettingPage),
  ChoosePhotoPage: () => import('../view/setting/choose-photo.page').then((m) => m.ChoosePhotoPage),
  ClausePage: () => import('../view/setting/clause.page').then((m) => m.ClausePage),
  ReviseNamePage: () => import('../view/setting/editors/revise-name.page').then((m) => m.ReviseNamePage),
  ReviseRealnamePage: () =>
    import('../view/setting/editors/revise-realname.page').then((m) => m.ReviseRealnamePage),
  ReviseSexPage: () => import('../view/setting/editors/revise-sex.page').then((m) => m.ReviseSexPage),
  RevisePasswordPage: () =>
    import('../view/setting/credentials/revise-password.page').then((m) => m.RevisePasswordPage),
  ReviseInputPhonePage: () =>
    import('../view/setting/credentials/revise-input-phone.page').then((m) => m.ReviseInputPhonePage),
  UpdataTelPage: () => import('../view/setting/credentials/updata-tel.page').then((m) => m.UpdataTelPage),
  ApplicationCancellationPage: () =>
    import('../view/setting/cancellation/application-cancellation.page').then(
      (m) => m.ApplicationCancellationPage,
    ),
  ImportantNotePage: () =>
    import('../view/setting/cancellation/important-note.page').then((m) => m.ImportantNotePage),
  ApplicationFailPage: () =>
    import('../view/setting/cancellation/application-fail.page').then((m) => m.ApplicationFailPage),
  AuthenticationPage: () =>
    import('../view/setting/cancellation/authentication.page').then((m) => m.AuthenticationPage),

  // Repairs and reservations
  ServePage: () => import('../view/serve/serve.page').then((m) => m.ServePage),
  RepairPage: () => import('../view/serve/repair/repair.page').then((m) => m.RepairPage),
  MaintenancePage: () =>
    import('../view/serve/repair-orders/maintenance.page').then((m) => m.MaintenancePage),
  ServiceSchedulePage: () =>
    import('../view/serve/repair-orders/service-schedule.page').then((m) => m.ServiceSchedulePage),
  ChangeAboutPage: () =>
    import('../view/serve/repair-orders/change-about.page').then((m) => m.ChangeAboutPage),
  EvaluateServePage: () =>
    import('../view/serve/evaluation/evaluate-serve.page').then((m) => m.EvaluateServePage),
  MaintenanceServicePage: () =>
    import('../view/serve/maintenance-service/maintenance-service.page').then(
      (m) => m.MaintenanceServicePage,
    ),
  ReservationMaintenancePage: () =>
    import('../view/serve/introduction/reservation-maintenance.page').then(
      (m) => m.ReservationMaintenancePage,
    ),
  CleaningServicePage: () =>
    import('../view/serve/introduction/cleaning-service.page').then((m) => m.CleaningServicePage),
  MoveMachinePage: () =>
    import('../view/serve/introduction/move-machine.page').then((m) => m.MoveMachinePage),
  AppointmentApplicationPage: () =>
    import('../view/serve/reservation-form/appointment-application.page').then(
      (m) => m.AppointmentApplicationPage,
    ),
  CleaningApplicationPage: () =>
    import('../view/serve/reservation-form/cleaning-application.page').then((m) => m.CleaningApplicationPage),
  // The table knows no order among pages. This entry gives its class whether or not
  // `MoveMachinePage` was opened before, so whatever has to come first is up to the code that
  // opens the page.
  MoveMachineSecondPage: () =>
    import('../view/serve/reservation-form/move-machine-second.page').then((m) => m.MoveMachineSecondPage),
  MyReservePage: () => import('../view/serve/reservations/my-reserve.page').then((m) => m.MyReservePage),
  ReserveDetailPage: () =>
    import('../view/serve/reservations/reserve-detail.page').then((m) => m.ReserveDetailPage),

  // Service information and products
  FaultInquiryPage: () => import('../view/serve/faults/fault-inquiry.page').then((m) => m.FaultInquiryPage),
  FaultInquirySecondPage: () =>
    import('../view/serve/faults/fault-inquiry-second.page').then((m) => m.FaultInquirySecondPage),
  PolicyPage: () => import('../view/serve/policies/policy.page').then((m) => m.PolicyPage),
  // The policy pages share a folder, but each has a module of its own. Unlike the guide topics
  // below, they are imported one by one.
  PolicyAbroadPage: () => import('../view/serve/policies/policy-abroad.page').then((m) => m.PolicyAbroadPage),
  PolicyPartPage: () => import('../view/serve/policies/policy-part.page').then((m) => m.PolicyPartPage),
  PolicySecondPage: () => import('../view/serve/policies/policy-second.page').then((m) => m.PolicySecondPage),
  ExtensionInsurancePage: () =>
    import('../view/serve/extension-insurance/extension-insurance.page').then(
      (m) => m.ExtensionInsurancePage,
    ),
  ExtensionInsuranceSecondPage: () =>
    import('../view/serve/extension-insurance/extension-insurance-second.page').then(
      (m) => m.ExtensionInsuranceSecondPage,
    ),
  UserFeedbackPage: () => import('../view/serve/feedback/user-feedback.page').then((m) => m.UserFeedbackPage),
  NearbyPointPage: () =>
    import('../view/serve/service-points/nearby-point.page').then((m) => m.NearbyPointPage),
  ServicePointPage: () =>
    import('../view/serve/service-points/service-point.page').then((m) => m.ServicePointPage),
  MyProductListPage: () =>
    import('../view/serve/products/my-product-list.page').then((m) => m.MyProductListPage),
  MyProductScanPage: () =>
    import('../view/serve/products/my-product-scan.page').then((m) => m.MyProductScanPage),
  MyProductAddPage: () =>
    import('../view/serve/products/my-product-add.page').then((m) => m.MyProductAddPage),
  MyProductInfoPage: () =>
    import('../view/serve/products/my-product-info.page').then((m) => m.MyProductInfoPage),
  MyInstallPage: () => import('../view/serve/installations/my-install.page').then((m) => m.MyInstallPage),
  MyInstallDetailPage: () =>
    import('../view/serve/installations/my-install-detail.page').then((m) => m.MyInstallDetailPage),
  // Its module lies in `evaluation`, beside that of `EvaluateServePage`, while the other two
  // `MyInstall` pages come from `installations`. The sections of this table go by subject and not
  // by folder.
  MyInstallEvaluatePage: () =>
    import('../view/serve/evaluation/my-install-evaluate.page').then((m) => m.MyInstallEvaluatePage),

  // The pillow
  PillowPage: () => import('../view/device/pillow/pillow.page').then((m) => m.PillowPage),
  KnowMorePage: () => import('../view/device/pillow/know-more/know-more.page').then((m) => m.KnowMorePage),
  AdjustPage: () => import('../view/device/pillow/adjust/adjust.page').then((m) => m.AdjustPage),

  // Energy
  ElecInfoPage: () => import('../view/elec-info/elec-info.page').then((m) => m.ElecInfoPage),
  EnergyReportPage: () => import('../view/energy-report/energy-report.page').then((m) => m.EnergyReportPage),
  ReportListPage: () => import('../view/energy-report/report-list.page').then((m) => m.ReportListPage),
  SharePage: () => import('../view/energy-report/share/share.page').then((m) => m.SharePage),
  QrCodeSharePage: () =>
    import('../view/energy-report/share/qr-code-share.page').then((m) => m.QrCodeSharePage),

  // Guides
  VirtualPage: () => import('../view/virtual/virtual.page').then((m) => m.VirtualPage),
  // Comes from its own module and not through `topics()`, as do `DemonstrationMemberPage` and
  // `DemonstrationNewPage` further down. The common beginning of these names does not tell which
  // module a page is in.
  DemonstrationPage: () => import('../view/serve/guide/demonstration.page').then((m) => m.DemonstrationPage),
  // From here to `DemonstrationLeaveHomePage`, twelve entries pick their classes from one module.
  // Each calls `topics()` anew, but a module that has been loaded is not evaluated again: opening
  // this page and then `DemonstrationAirPage` makes two calls and runs the module once. A further
  // topic exported there still needs its own entry here to have a name.
  DemonstrationFunctionPage: () => topics().then((m) => m.DemonstrationFunctionPage),
  DemonstrationAirPage: () => topics().then((m) => m.DemonstrationAirPage),
  DemonstrationAdddevicePage: () => topics().then((m) => m.DemonstrationAdddevicePage),
  DemonstrationHomePage: () => topics().then((m) => m.DemonstrationHomePage),
  DemonstrationHomeSharePage: () => topics().then((m) => m.DemonstrationHomeSharePage),
  DemonstrationAirControlPage: () => topics().then((m) => m.DemonstrationAirControlPage),
  DemonstrationDevicectlPage: () => topics().then((m) => m.DemonstrationDevicectlPage),
  DemonstrationAirDeletePage: () => topics().then((m) => m.DemonstrationAirDeletePage),
  DemonstrationIntelligencePage: () => topics().then((m) => m.DemonstrationIntelligencePage),
  DemonstrationVoicePage: () => topics().then((m) => m.DemonstrationVoicePage),
  DemonstrationSalePage: () => topics().then((m) => m.DemonstrationSalePage),
  DemonstrationLeaveHomePage: () => topics().then((m) => m.DemonstrationLeaveHomePage),
  DemonstrationMemberPage: () =>
    import('../view/serve/guide/demonstration-member.page').then((m) => m.DemonstrationMemberPage),
  DemonstrationNewPage: () =>
    import('../view/serve/guide/demonstration-new.page').then((m) => m.DemonstrationNewPage),
  InstructionPage: () => import('../view/instruction/instruction.page').then((m) => m.InstructionPage),
  PdfViewPage: () => import('../view/pdf-view/pdf-view.page').then((m) => m.PdfViewPage),

  /** Every shared part in its states. The release build leaves it out. */
  PartsPage: () =>
    ngDevMode
      ? import('../view/parts/parts.page').then((m) => m.PartsPage)
      : Promise.reject(new Error('A release has no page of parts.')),
};
/**
 * A union of the literal keys, `'LoginPage' | 'TiroHomePage'` and so on. It stays exact because
 * `pages` has no type annotation; as a `Record<string, …>` its keys would widen to string, and
 * misspelt names would compile. `PartsPage` belongs to the union in a release too, although its
 * loader rejects there. An import can fail as well, for instance when its file cannot be fetched,
 * so whoever calls an entry has to expect a rejection.
 */
export type PageName = keyof typeof pages;

/** What can be given to a component when it opens. */
export type InputsOf<T> = {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  [K in keyof T as T[K] extends InputSignal<any> ? K : never]?: T[K] extends InputSignal<infer V> ? V : never;
};

/**
 * Read from the inside out: for `'LoginPage'` the entry is a function, `ReturnType` gives a
 * promise of the class, `Awaited` the class, and `InstanceType` the component itself. All this
 * happens in types and loads nothing. `InputsOf` then keeps the public members that are signal
 * inputs and unwraps them: `ReadingMarkComponent` would give `{ text?: string }`. Each is optional
 * there, even one declared with `input.required`, so the compiler does not ask for it when a page
 * is opened. For `PartsPage` the rejecting branch adds only `never`, which vanishes from the
 * union.
 */
type PageOf<N extends PageName> = InstanceType<Awaited<ReturnType<(typeof pages)[N]>>>;

/** What a page can be opened with: its signal inputs. */
export type PageParams<N extends PageName> = InputsOf<PageOf<N>>;
