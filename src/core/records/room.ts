import type { PlcType } from '../codes/device-codes';

/** An indoor unit in a room. A reply carries at least its gateway and its id; names are filled in for display. */
export interface RoomIuItem {
  tiroCode: string;
  iuId: string;
  systemNo?: string;
  iuNo?: string;
  iuSn?: string;
  iuType?: string;
  deviceType?: string;
  iuName?: string;
}

export interface RoomPlcItem {
  plcCode: string;
  tiroCode: string;
  plcType: PlcType;
  plcName?: string;
}

export interface RoomSbrItem {
  deviceMac: string;
  deviceType?: string | number;
  deviceName?: string;
}

export interface RoomBoxItem {
  boxCode: string;
  deviceType?: string | number;
  /** What an entry made from a monitor's record has in place of `deviceType`. */
  type?: string;
  subType?: string;
  boxName?: string;
}

/** Creates a room; a new one is always empty. */
export class AddRoomInDto {
  iuList: RoomIuItem[] = [];
  plcList: RoomPlcItem[] = [];
  sbrList: RoomSbrItem[] = [];
  boxList: RoomBoxItem[] = [];
  constructor(public groupName: string) {}
}

/** Changes a room. The service refuses a stale `updateTime`. */
export class UpdateRoomInDto extends AddRoomInDto {
  constructor(
    groupName: string,
    public updateTime: number,
  ) {
    super(groupName);
  }
}

export interface RoomLists {
  iuList: RoomIuItem[];
  plcList: RoomPlcItem[];
  sbrList: RoomSbrItem[];
  boxList: RoomBoxItem[];
}

/** A room as a page holds it: with all four lists, whichever the service left out. */
export interface RoomDetailOutDto extends RoomLists {
  homeId?: number;
  groupId: number;
  groupName: string;
  /** Where the service sends one, it goes back in the room's entries. */
  iugroupName?: string;
  updateTime: number;
}

/** The devices that are in no room, as the picker is offered them: entries, or the home's own records. */
export interface UnSelectDevice {
  unSelectIu: RoomIuItem[];
  unSelectPlc: RoomPlcItem[];
  unSelectSbr: RoomSbrItem[];
  unSelectBox: RoomBoxItem[];
}

/** Those of them that were picked, each kind in the order of the taps. */
export interface SelectedDevices {
  selectDeviceList: RoomIuItem[];
  selectPlcDeviceList: RoomPlcItem[];
  selectSbrDeviceList: RoomSbrItem[];
  selectBoxDeviceList: RoomBoxItem[];
}

/** All rooms of a home, as they are read and as they are saved at once. */
export interface RoomListOutDto {
  groupList: RoomDetailOutDto[];
}
