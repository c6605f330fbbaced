import type { PageName } from '../pages';

/** What a page is called in a link. The app itself opens pages by their names, never by these. */
export const deepLinks = {
  BindingPage: 'binding',
  ControlFullHeatPage: 'control-full-heat',
  ControlPlcPage: 'control-plc',
  SelectSmartPage: 'select-smart',
  ControlPage: 'control',
  DevicePage: 'device',
  PillowPage: 'pillow',
  EnergyReportPage: 'energy-report',
  FamilyPage: 'family',
  TiroHomePage: 'tiro-home',
  IntelligentPage: 'intelligent',
  LoginPage: 'login',
  MyPage: 'my',
  RegisterPage: 'register',
  RoomDetailPage: 'room-detail',
  RoomManagePage: 'room-manage',
  RoomPage: 'room',
  SelectDevicePage: 'select-device',
  ServePage: 'serve',
  SettingPage: 'setting',
  TabsPage: 'tabs',
  VoicePage: 'voice',
  Modal: 'modal',
} as const satisfies Partial<Record<PageName | 'Modal', string>>;
