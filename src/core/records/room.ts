import type { PlcType } from '../codes/device-codes';

export interface RoomIuItem {
  systemNo: string;
  iuNo: string;
  iuSn: string;
  iuId: string;
  tiroCode: string;
  deviceType: string;
  iuType: string;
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
  deviceType: string | number;
}

export interface RoomBoxItem {
  boxCode: string;
  deviceType: string | number;
  subType?: string;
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

/** A room as the service returns it. */
export interface RoomDetailOutDto {
  groupId: number;
  groupName: string;
  updateTime: number;
  iuList: RoomIuItem[];
  plcList: RoomPlcItem[];
  sbrList: RoomSbrItem[];
  boxList: RoomBoxItem[];
}
