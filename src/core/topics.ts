import type { PlcCheckResult } from './records/binding';
import type { Change } from './records/change';
import type { DeviceChange } from './records/command';
import type { GatewayOnline, PillowRecord } from './records/home';
import type { LinkageUnit, TimeWindow } from './records/linkage';
import type { SelectedDevices } from './records/room';
import type { OffTimerChoice, PickedAccessory, PickedUnit, RepeatDayEntry } from './records/scene';

/** Every topic of the event bus with the values that travel with it. */
export interface Topics {
  // Session and life cycle
  Login: [];
  DeleteUser: [];
  UpdateDevicePage: [];
  device: [];
  Clear_Login_Data: [];
  reception: [];
  backstage: [];
  EnterEvent: [];
  leaveModeChange: [];
  msgIsChange: [boolean];
  translateChange: [boolean];
  avatarIsChange: [];
  modBusIsChange: [boolean];
  tiroOnlineStatusIsChange: [readonly GatewayOnline[]];
  homeIsChange: [boolean];

  // Changes made by other people
  adminChanged: [boolean];
  familyAddressChanged: [boolean?];
  nbresearch: [boolean];
  nbrelieve: [boolean];
  nbUpdateTime: [boolean];

  // Binding and scanning
  nbCodeGetSuccess: [string];
  plcCodeGetSuccess: [PlcCheckResult];
  addPlcNbSuccess: [];
  backEvent: [];

  // The back key on pages that decide themselves how they are left
  detail: [];
  detail2: [];
  repair: [];
  userFeedback: [];
  demonstration: [];
  room: [];
  roomDetail: [];
  selectDevice: [];
  importantNote: [];
  authentication: [];
  applicationFail: [];
  applicationCancellation: [];
  settingPage: [];
  BindPlcPageEventBack: [];
  BindNbPageEventBack: [];
  /** Heard, but never said: the back key closes the pillow's adjustment like any page. */
  BlueAdjustPageEventBack: [];

  // What was chosen for a scene
  selectIuList: [PickedUnit[]];
  selectPlcList: [PickedAccessory[]];
  selectSbrList: [PillowRecord[]];
  smartId: [number | '' | undefined];
  effectiveTime: [TimeWindow];
  selectIuListBoxScene: [{ smartId?: number | ''; selectIuList: LinkageUnit[] }];
  'light-hour': [OffTimerChoice];

  /** Told by the service that sent the change, whether the page that asked for it still lives or not. */
  changed: [Change];

  // Told by the line to the devices
  /** What these devices do from now on, because the service has accepted a command, or its gateway has failed. */
  devicesChanged: [readonly DeviceChange[]];
  /** These have had their time since a command: whoever shows one of them looks once more what it does. */
  devicesSettled: [readonly DeviceChange['device'][]];

  // From page to page
  /** The chosen weekdays for a new scene, and for the scene editor as seven flags; Monday first. */
  repeatDayList: [RepeatDayEntry[]];
  updateRepeatDaySuccess: [boolean[]];
  refreshRoom: [];
  getSelected: [SelectedDevices];
  BACK_FROM_ROOM: [];
}
export type Topic = keyof Topics;
export type Handler<T extends Topic> = (...values: Topics[T]) => void;
