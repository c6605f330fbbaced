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

/** A room as a page holds it: with all four lists, whichever the service left out. */
export interface RoomDetailOutDto {
  homeId?: number;
  groupId: number;
  groupName: string;
  updateTime: number;
  iuList: RoomIuItem[];
  plcList: RoomPlcItem[];
  sbrList: RoomSbrItem[];
  boxList: RoomBoxItem[];
}

/** All rooms of a home, as they are read and as they are saved at once. */
export interface RoomListOutDto {
  groupList: RoomDetailOutDto[];
}
