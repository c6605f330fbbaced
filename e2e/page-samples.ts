/*
 * Gives each released page the parameters with which it has something to show, together with hints
 * on how it lies on the screen and how it can be left. One fresh cloud state is made when the
 * module loads; a home, a gateway, a room and some devices and orders are picked from it, and the
 * samples are put together from these. The ids therefore fit a cloud that starts from the same
 * `freshState`. The mapped type of `samples` demands an entry for every page and checks its
 * parameters against that page.
 */
import { monthsBefore } from '../cloud/china-time.ts';
import { freshState } from '../cloud/state.ts';
import type { PageName, PageParams } from '../src/core/pages.ts';

/** The page of parts is only there while developing. */
type ReleasedPage = Exclude<PageName, 'PartsPage'>;

/**
 * With a page name for `N`, the parameters must be those of that page, which is how `samples` uses
 * it. Left at the default, as in `shows` or in a loop over names, it stands for a sample of
 * whichever page.
 */
export interface PageSample<N extends PageName = PageName> {
  /**
   * Optional for every page, even for one that cannot do without. The compiler insists on an entry
   * per page and on fitting parameters, but not on their presence, so an empty `{}` is a statement
   * that the page opens without them.
   */
  params?: PageParams<N>;
  /** It lies over the other pages. */
  look?: 'dialog' | 'sheet' | 'page';
  /** It is what the shell shows at this place of the tab bar, counted from 0. */
  tab?: number;
  /** The page that it holds. */
  shows?: PageName;
  /** It is seen before signing in. */
  signedOut?: true;
  /** What it draws late, without a request that could be waited for. */
  waitsFor?: string;
  /** Why it has no button to go back, cancel or close. */
  noWayBack?: string;
}

/** The account whose first home has something of everything. */
export const PHONE_NO = '13800138000';

/** It is on the phone from the start. */
export const message = {
  ...{ phoneNo: PHONE_NO, msgType: '6', msgGroup: '2', date: Date.now(), status: 0 },
  ...{ title: '设备故障', msg: '书房的窗边空调出现故障，请及时查看或申请报修' },
};

/**
 * Made once per import. What follows are references into this one object, not copies, and several
 * samples share them: a test that changed a unit through one sample would change it in the others
 * too. Treat them as read-only.
 */
const state = freshState();
const home = state.homes[0];
/**
 * `updateTime` travels with `homeId` to the pages that change the home, such as
 * `AddressUpdatePage` and `RemoveAdminPage`, so both come from the same record.
 */
const { homeId, homeName, updateTime } = home;
/**
 * The exclamation marks here and below rest on the first home having at least one gateway, room,
 * air monitor and pillow. If one of these were taken out of the data, the import itself would
 * throw, and each spec that uses this module would fail with it.
 */
const gateway = home.deviceList![0];
const { tiroCode, tiroName } = gateway;
const room = home.groupList![0];
/**
 * Pages about a scene get this whole list and, where they edit one, also an element found in it by
 * `scene`. The scene being edited is thus always part of the list beside it.
 */
const smartList = home.smartList!;
const monitor = home.boxList![0];
const pillow = home.sbrList![0];
/**
 * Keyed by phone number, so these are the orders of the account above. Another `PHONE_NO` needs
 * orders of its own, with the types and states looked for below.
 */
const orders = state.serviceOrders[PHONE_NO];
/**
 * Spread into the samples of units, of the pillow and of the room's device choice, so that all of
 * them name the same room as `RoomDetailPage` opens.
 */
const inRoom = { groupId: room.groupId, groupName: room.groupName };
/**
 * For pages that only need to know which air monitor is meant. `ControlQpPage` takes the whole
 * record instead, and the report pages add `subType`.
 */
const ofMonitor = { homeId, boxCode: monitor.boxCode };
/**
 * Reckoned from today, so the reports ask for a month that has just ended, however old this file
 * gets. The list holds one month here, and the brackets take it out.
 */
const [lastMonth] = monthsBefore(Date.now(), 1);

/**
 * Found by the name that is shown, which has to be spelled exactly as in the sample data. The `!`
 * only quiets the compiler: for an unknown name `find` gives undefined, and the failure appears
 * where the result is first used, which for `scene` and `repair` may be only in the page.
 */
const unit = (name: string) => gateway.iuList!.find(({ iuName }) => iuName === name)!;
const accessory = (name: string) => gateway.plcList!.find(({ plcName }) => plcName === name)!;
const scene = (name: string) => smartList.find(({ smartName }) => smartName === name)!;
/**
 * The first order in this state wins, so the order of the data decides when several share it.
 * `ServiceSchedulePage`, `ChangeAboutPage` and `EvaluateServePage` each ask for another state.
 */
const repair = (status: string) => orders.find(({ wb_status_code }) => wb_status_code === status)!;

/**
 * Stands for an indoor unit wherever one is needed. Pages that expect more than the gateway's list
 * holds get a copy with the rest added: `IuDetailPage` for instance adds that it is on, with
 * `temp` 26 and `wind` 2.
 */
const sofa = unit('沙发区空调');
/**
 * `ControlPlcPage` joins this entry with the state found under `plcCode`. That code is used as it
 * stands, while a unit's id must be put in capitals first.
 */
const lamp = accessory('客厅灯');
/**
 * Both conditions are needed, as repairs lie in the same list. The page of its details gets the
 * same `'2'` as `serviceType`, so the two have to be changed together.
 */
const reservation = orders.find((order) => order.service_type === '2' && order.wb_status_code === '1')!;

/**
 * Builds the parameters from the two records of one unit: its entry in the gateway's list and its
 * present state. `ControlFullHeatPage` uses the result as well, so this compiles only as long as
 * the parameters of both pages agree.
 */
function unitPage(name: string): PageSample<'ControlPage'> {
  const iuFunction = unit(name);
  // The states are kept under ids in capitals. Without `toUpperCase` an id in small letters would
  // find nothing, and spreading undefined adds no fields and raises no error. The fields after the
  // spread win over equal ones in the state, so name, gateway and room come from the list.
  const iuData = { ...state.units[iuFunction.iuId.toUpperCase()], iuName: name, tiroName, ...inRoom };
  return { params: { iuData, iuFunction, groupx: 1, versionModbusProtocol: 11, deviceType: '1' } };
}

/**
 * A constant so that its type is `true` and not `boolean`, as `PageSample` demands, and the
 * samples can use the short form.
 */
const signedOut = true;
/**
 * Places count from 0: `tab(0)` is the device page, 1 the scenes, 2 the service and 3 the account.
 * The reason for the absent way back is the same for all of them and is given here once.
 */
const tab = (place: number) => ({ tab: place, noWayBack: 'The tab bar leads on.' });

/** How to open every page so that it has something to show. A page that is missing here does not compile. */
export const samples: { [N in ReleasedPage]: PageSample<N> } = {
  LoginPage: { signedOut, noWayBack: 'It is the first page.' },
  TiroHomePage: { ...tab(0), shows: 'DevicePage' },
  TabsPage: { ...tab(0), shows: 'DevicePage' },
  DevicePage: tab(0),

  // Signing in
  RegisterPage: { signedOut },
  RegisterValidateCodePage: { signedOut, params: { user: { mobileNum: '13800138555', pwd: 'abc123' } } },
  UserAgreementPage: { signedOut, params: { pageName: 'register' } },
  WeixinValidatePhonePage: { signedOut, params: { isAppleLogin: '0', openId: 'wechat-new' } },
  PerfectInformationPage: {},
  ForgetPwdCodePage: { signedOut },
  ResetPwdPage: { signedOut, params: { record: { userId: '501', verifyCode: '123456' } } },
  ForgetPasswordPage: { signedOut },

  // Indoor units
  ControlPage: unitPage('沙发区空调'),
  ControlFullHeatPage: unitPage('全热新风机'),

  // Homes and members
  FamilyChoicePage: { noWayBack: 'It follows the registration, and can be skipped.' },
  FamilyPage: { params: { homeId } },
  FamilyAddPage: {},
  AddressUpdatePage: {
    params: {
      ...{ homeId, updateTime, regionCode: home.regionCode },
      ...{ position1: home.position1, position2: home.position2 },
      ...{ lat: home.positionLat, lng: home.positionLng },
    },
  },
  FamilyDetailPage: { params: { homeId, index: 0 } },
  RemoveAdminPage: { params: { homeId, index: 0, updateTime } },
  MemberAddPage: { params: { homeId, familyName: homeName } },
  ScanPage: { params: { isFamily: true } },
  FamilyJoinPage: { params: { homeId: 1012, homeName: '样板间', iuCount: '2', userCount: '1' } },

  // Binding devices
  BindingPage: { params: { homeId, homeDetail: home } },
  BindNbPage: { params: { homeId } },
  ScanNBCodePage: { params: { homeId, pageName: 'BindNbPage' } },
  ManualInputPage: { params: { homeId, pageTitle: '绑定空调', inputTitle: '请输入智能卡号' } },
  LoseCodePage: {},
  LoseCodeTodoPage: {},
  BindPlcPage: { params: { homeId } },
  BindBoxPage: { params: { homeId } },
  BindZuzovPage: { params: { homeId } },
  BindBoxLitePage: { params: { homeId } },

  // Rooms and device settings
  RoomPage: { params: { homeId, fromPage: 'devicePage' } },
  RoomDetailPage: { params: { homeId, roomItem: room.groupId, fromPage: 'deviceSetPage' } },
  RoomManagePage: { params: { homeId } },
  SelectDevicePage: {
    params: {
      roomDetailOutDto: {
        ...inRoom,
        homeId,
        updateTime: 0,
        iuList: [],
        plcList: [],
        sbrList: [],
        boxList: [],
      },
      unSelectDevice: { unSelectIu: [sofa], unSelectPlc: [lamp], unSelectSbr: [pillow], unSelectBox: [] },
    },
  },
  DeviceSetPage: {
    params: {
      ...{ deviceType2: 'iu', homeId, tiroCode, tiroName, updateTime, groupId: room.groupId },
      ...{ iuId: sofa.iuId, iuName: sofa.iuName, systemNo: sofa.systemNo, iuNo: sofa.iuNo },
    },
  },
  EquipmentInformationPage: {},
  CreateRoomModal: { look: 'dialog', params: { groupList: home.groupList } },
  UpgradePage: {
    look: 'dialog',
    noWayBack: 'Both of its answers close it.',
    params: { desc: '<p>提升了连接的稳定性</p>', progress: '1' },
  },

  // Accessories and air monitors
  ControlPlcPage: { params: { iuData: { ...lamp, ...state.accessories[lamp.plcCode], homeId } } },
  SelectSmartPage: { params: { smart: { index: 0 }, iuData: accessory('玄关面板') } },
  ControlQpPage: { params: { iuData: monitor } },
  QpControlSetPage: { params: { ...ofMonitor, boxName: monitor.boxName, version: monitor.version } },
  QpControlDetailPage: { params: { ...ofMonitor, index: 2, indexInfo: { latest: 620, max: 910, avg: 580 } } },
  QpControlDetailTextPage: { params: { index: 1 } },
  QpCleanReportPage: {
    params: { ...ofMonitor, subType: monitor.subType, cleanIndex: 92, cleanIndexStr: '优' },
  },
  QpCleanReportListPage: { params: { ...ofMonitor, subType: monitor.subType } },
  QpCleanReportDetailPage: { params: { ...ofMonitor, subType: monitor.subType, yearMonth: lastMonth } },

  // The scene list and new scenes
  IntelligentPage: tab(1),
  AddSecenPage: { params: { secen_mode: 2, smartList } },
  RepeatPage: { params: { repeatDayList: [{ code: 6 }, { code: 7 }] } },
  AutoSceneDetailPage: { params: { smartScene: scene('夏季智能场景'), smartList } },
  SetModulePage: {
    look: 'sheet',
    params: {
      ...{ openSet: '1', sceneType: 'G', subType: monitor.subType },
      selectIuList: [{ ...sofa, groupName: room.groupName, deviceType: '1' }],
    },
  },
  TimePage: { params: { sTime: '08:00', eTime: '22:30' } },
  AutoSecenAddDevicePage: {
    params: {
      selectIuIdList: [sofa.iuId],
      allIuIdList: gateway.iuList!.map(({ iuId }) => iuId),
      smartId: 8,
      smartType: 'G',
      boxCode: monitor.boxCode,
    },
  },

  // Editing scenes
  AddPage: { params: { smartList } },
  SceneDetailPage: { params: { smartScene: scene('睡前娱乐'), smartList } },
  AddDevicePage: { params: { iuList: [sofa], plcList: [lamp], smartType: '5' } },
  IuDetailPage: { look: 'sheet', params: { entry: { ...sofa, onoff: 1, mode: 1, temp: 26, wind: 2 } } },
  LightControlPage: { params: { switchNo: 1, item: lamp, nowMin: 60 } },
  SleepSecenDetailPage: { params: { smartScene: scene('睡眠管理'), smartList } },
  SleepHelpPage: { look: 'dialog' },

  // Voice
  VoicePage: { look: 'page' },
  HintPage: { look: 'dialog' },

  // The account
  MyPage: tab(3),
  AboutPage: {},
  DeviceMessagePage: {},
  MessageDetailPage: {
    params: { item: message },
  },
  TranslateListPage: {},
  SettingHomePage: {},
  SettingPage: {},
  ChoosePhotoPage: { look: 'sheet' },
  ClausePage: {},
  ReviseNamePage: { params: { userName: '知夏' } },
  ReviseRealnamePage: { params: { realName: '林知夏' } },
  ReviseSexPage: { params: { sex: '2' } },
  RevisePasswordPage: {},
  ReviseInputPhonePage: { params: { phoneNo: PHONE_NO } },
  UpdataTelPage: { params: { record: { password: 'abc123', newTelno: '13800138555', userId: 501 } } },
  ApplicationCancellationPage: {},
  ImportantNotePage: {},
  ApplicationFailPage: {},
  AuthenticationPage: {},

  // Repairs and reservations
  ServePage: tab(2),
  RepairPage: {},
  MaintenancePage: {},
  ServiceSchedulePage: { params: { item: repair('3') } },
  ChangeAboutPage: { params: { item: repair('1') } },
  EvaluateServePage: { params: { item: repair('20') } },
  MaintenanceServicePage: {},
  ReservationMaintenancePage: {},
  CleaningServicePage: {},
  MoveMachinePage: {},
  AppointmentApplicationPage: {},
  CleaningApplicationPage: {},
  MoveMachineSecondPage: {},
  MyReservePage: {},
  ReserveDetailPage: {
    params: { wb_id: reservation.wb_id, order_id: reservation.order_id, serviceType: '2' },
  },

  // Service information and products
  FaultInquiryPage: {},
  FaultInquirySecondPage: { params: { code: '31' } },
  PolicyPage: {},
  PolicyAbroadPage: {},
  PolicyPartPage: {},
  PolicySecondPage: {},
  ExtensionInsurancePage: {},
  ExtensionInsuranceSecondPage: {},
  UserFeedbackPage: {},
  NearbyPointPage: {},
  ServicePointPage: {
    params: { data: { clickObj: { server_name: '云栖服务中心', address: '浙江省杭州市西湖区云栖路8号' } } },
  },
  MyProductListPage: {},
  MyProductScanPage: {},
  MyProductAddPage: { params: { productInfo: state.products[1] } },
  MyProductInfoPage: { params: { item: state.products[0] } },
  MyInstallPage: {},
  MyInstallDetailPage: { params: { item: state.installOrders[2] } },
  MyInstallEvaluatePage: { params: { web_id: state.installOrders[2].row_id } },

  // The pillow
  PillowPage: { params: { iuData: { ...pillow, ...inRoom, deviceType2: 'sbr', title: '' } } },
  KnowMorePage: { params: { type: 1 } },
  AdjustPage: { params: { mac: pillow.deviceMac } },

  // Energy
  ElecInfoPage: { params: { homeId, adminId: home.adminId, energyLimitPlug: 200, energyLimitPlugFlg: '1' } },
  EnergyReportPage: {},
  ReportListPage: { params: { yearMonth: lastMonth } },
  SharePage: { look: 'dialog', params: { title: homeName, energyIndex: 86, month: '7' } },
  QrCodeSharePage: { params: { title: homeName, energyIndex: 86 } },

  // Guides
  VirtualPage: { params: { flag: 1 } },
  DemonstrationPage: {},
  DemonstrationFunctionPage: {},
  DemonstrationAirPage: {},
  DemonstrationAdddevicePage: {},
  DemonstrationHomePage: {},
  DemonstrationHomeSharePage: {},
  DemonstrationAirControlPage: {},
  DemonstrationDevicectlPage: {},
  DemonstrationAirDeletePage: {},
  DemonstrationIntelligencePage: {},
  DemonstrationVoicePage: {},
  DemonstrationSalePage: {},
  DemonstrationLeaveHomePage: {},
  DemonstrationMemberPage: {},
  DemonstrationNewPage: {},
  InstructionPage: {},
  PdfViewPage: { waitsFor: 'app-pdf-viewer:not(:has(ion-spinner))' },
};
