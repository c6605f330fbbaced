import type { DeviceSetParams } from './records/control-page';
import type { HomeDetail, SmartScene } from './records/home';

/**
 * Pages that are still to be built, with the parameters that others already open them with.
 * A page that is finished leaves this list: its own inputs say the same from then on.
 */
export interface PlannedPages {
  IntelligentPage: object;
  ServePage: object;
  VoicePage: object;
  ChoosePhotoPage: object;
  ControlPlcPage: object;
  ControlQpPage: object;
  PillowPage: object;
  DeviceSetPage: DeviceSetParams;
  VirtualPage: { flag?: number };
  FamilyPage: { homeId?: number | string };
  FamilyAddPage: { defaultAddress?: 1; newUser?: 1 };
  MemberAddPage: { homeId?: number | string; familyName?: string };
  ScanPage: { isFamily?: boolean; newUser?: 1 };
  RoomPage: { fromPage?: 'devicePage' | 'familyDetailPage' };
  BindingPage: { homeId?: number | string; homeDetail?: HomeDetail };
  BindNbPage: {
    nbUpdateTime?: number;
    tiroCode?: string;
    homeId?: number | string;
    step?: number;
    onlyBindNb?: boolean;
    deviceType?: string;
  };
  AddPage: object;
  AutoSceneDetailPage: { smartScene?: SmartScene };
  RepairPage: object;
  ReservationMaintenancePage: object;
  DeviceMessagePage: object;
  SettingPage: object;
  RoomDetailPage: object;
  RoomManagePage: object;
  SelectDevicePage: object;
  SelectSmartPage: object;
  EnergyReportPage: object;
}
