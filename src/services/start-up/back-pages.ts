import type { Topic } from '../../core/topics';

/** The first pages of the tabs. */
export const TAB_PAGES = ['DevicePage', 'IntelligentPage', 'ServePage', 'MyPage'];

/** Where there is nothing to go back to: here the back key leaves the app. */
export const LAST_PAGES = [...TAB_PAGES, 'LoginPage'];

/** Pages that decide themselves how they are left, with the topic that tells them of the back key. */
export const BACK_TOPICS: Partial<Record<string, Topic>> = {
  SceneDetailPage: 'detail',
  AddSecenPage: 'detail2',
  RepairPage: 'repair',
  AppointmentApplicationPage: 'repair',
  CleaningApplicationPage: 'repair',
  MoveMachineSecondPage: 'repair',
  UserFeedbackPage: 'userFeedback',
  DemonstrationIntelligencePage: 'demonstration',
  DemonstrationVoicePage: 'demonstration',
  DemonstrationSalePage: 'demonstration',
  DemonstrationLeaveHomePage: 'demonstration',
  DemonstrationAirPage: 'demonstration',
  DemonstrationAdddevicePage: 'demonstration',
  DemonstrationHomePage: 'demonstration',
  DemonstrationHomeSharePage: 'demonstration',
  DemonstrationAirControlPage: 'demonstration',
  DemonstrationDevicectlPage: 'demonstration',
  DemonstrationAirDeletePage: 'demonstration',
  DemonstrationFunctionPage: 'demonstration',
  RoomPage: 'room',
  RoomDetailPage: 'roomDetail',
  SelectDevicePage: 'selectDevice',
  ImportantNotePage: 'importantNote',
  AuthenticationPage: 'authentication',
  ApplicationFailPage: 'applicationFail',
  ApplicationCancellationPage: 'applicationCancellation',
  SettingPage: 'settingPage',
  BindPlcPage: 'BindPlcPageEventBack',
  BindNbPage: 'BindNbPageEventBack',
};
