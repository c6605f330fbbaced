/*
 * Keeps the rooms of a home and which devices each one lists. An edit is first built as a copy by
 * changed, after a check of the room's stamp; save then tests the copies together with the
 * untouched rooms and puts the new list in place. Devices carry their room's name in their own
 * records, so saving and deleting both end in placeDevices. Codes from byCode are what ties a
 * room's entry to the home's device.
 */
import type { HomeDetail, RoomRecord } from '../../src/core/records/home.ts';
import type { AddRoomInDto, RoomListOutDto, UpdateRoomInDto } from '../../src/core/records/room.ts';
import { currentTime } from '../clock.ts';
import { accessoriesBehind, unitsBehind } from '../devices-of.ts';
import { ok, Refusal, type CloudRequest, type Handlers } from '../routing.ts';
import { laterThan } from '../state.ts';
import { homeOf } from './homes.ts';

type Lists = Pick<RoomRecord, 'iuList' | 'plcList' | 'sbrList' | 'boxList'>;

/** The records of the devices in some lists, a room's or a whole home's, each with what identifies it. */
function byCode<T extends Lists>({ iuList, plcList, sbrList = [], boxList = [] }: T) {
  // The prefix keeps ids of different kinds apart, and upper case makes spelling irrelevant: a box
  // "a1" becomes "BOX A1" and cannot be taken for a socket "a1".
  return [
    ...iuList.map((device) => [`iu ${device.iuId}`, device] as const),
    ...plcList.map((device) => [`plc ${device.plcCode}`, device] as const),
    ...sbrList.map((device) => [`sbr ${device.deviceMac}`, device] as const),
    ...boxList.map((device) => [`box ${device.boxCode}`, device] as const),
  ].map(([code, device]) => ({ code: code.toUpperCase(), device }));
}

/**
 * placeDevices writes into the devices returned here, so these have to be the home's own records
 * and not copies.
 */
function devicesOf({ deviceList = [], sbrList, boxList }: HomeDetail) {
  const iuList = unitsBehind(deviceList);
  const plcList = accessoriesBehind(deviceList);
  return byCode({ iuList, plcList, sbrList, boxList });
}

/** Writes into each device's record the name of the room that lists it. To be called after every change of rooms. */
export function placeDevices(home: HomeDetail): void {
  const rooms = new Map(
    (home.groupList ?? []).flatMap((room) => byCode(room).map(({ code }) => [code, room.groupName])),
  );
  for (const { code, device } of devicesOf(home)) {
    // A device that no room lists gets an empty name, which clears the one left from its former
    // room.
    const groupName = rooms.get(code) ?? '';
    // Accessories carry the name in a second field as well. For other devices the last argument is
    // false, which Object.assign ignores.
    Object.assign(device, { groupName }, 'plcCode' in device && { plcGroupName: groupName });
  }
}

/**
 * Ids are compared as text, since they come as text from a path and as numbers from a body. The
 * result is the stored room itself, and deleting relies on that identity.
 */
export function roomOf(home: HomeDetail, groupId: unknown): RoomRecord {
  const room = home.groupList?.find((room) => String(room.groupId) === String(groupId));
  if (!room) throw new Refusal('202', '房间不存在', 'Room does not exist');
  return room;
}

function checkStamp(room: RoomRecord, updateTime: unknown): void {
  if (String(room.updateTime) !== String(updateTime))
    throw new Refusal('211', '房间信息已被修改，请刷新后重试', 'The room was changed meanwhile');
}

/** Of an entry, the service keeps the fields that it knows. */
function kept<T extends object>(entries: T[] = [], ...fields: (keyof T)[]): T[] {
  return entries.map(
    (entry) => Object.fromEntries(Object.entries(entry).filter(([f]) => fields.includes(f as keyof T))) as T,
  );
}

function changed(room: RoomRecord, change: UpdateRoomInDto): RoomRecord {
  checkStamp(room, change.updateTime);
  if (!change.groupName) throw new Refusal('400', '房间名称不能为空', 'The room needs a name');
  // The stored room stays untouched, so a later refusal loses nothing. The spread keeps fields
  // such as groupId and homeId, which the request cannot change; a list that is not sent becomes
  // empty and its devices leave the room.
  return {
    ...room,
    groupName: change.groupName,
    updateTime: laterThan(change.updateTime),
    iuList: kept(change.iuList, 'tiroCode', 'iuId', 'systemNo', 'iuNo', 'iuSn', 'iuType', 'deviceType'),
    plcList: kept(change.plcList, 'tiroCode', 'plcCode', 'plcType'),
    sbrList: kept(change.sbrList, 'deviceMac', 'deviceType'),
    boxList: kept(change.boxList, 'boxCode', 'deviceType', 'subType'),
  };
}

const hasRepeats = (texts: string[]) => new Set(texts).size < texts.length;

/** Takes all the changed rooms, or none. */
function save(home: HomeDetail, changes: RoomRecord[]): void {
  // The checks look at the rooms as they would be afterwards. Two rooms may therefore swap names,
  // or a device may move from one to the other, if both come in the same request; sent one by one,
  // the first step could be refused.
  const rooms = (home.groupList ?? []).map(
    (room) => changes.find(({ groupId }) => groupId === room.groupId) ?? room,
  );
  if (hasRepeats(rooms.map(({ groupName }) => groupName)))
    throw new Refusal('210', '房间名称重复', 'There is a room of this name');
  const own = new Set(devicesOf(home).map(({ code }) => code));
  // Only the changed rooms are tested here, so an untouched room that still lists a departed
  // device does not block the edit.
  if (changes.flatMap(byCode).some(({ code }) => !own.has(code)))
    throw new Refusal('217', '设备不属于该家庭', 'The device is not in this home');
  // This also catches a device listed twice in one room, because the codes of all rooms form a
  // single list.
  if (hasRepeats(rooms.flatMap(byCode).map(({ code }) => code)))
    throw new Refusal('219', '设备已在其他房间中', 'The device is in another room');
  home.groupList = rooms;
  placeDevices(home);
}

export const roomPaths: Handlers = {
  'GET /api/apphome/homes/:homeId/groups': (request) => ok({ groupList: homeOf(request).groupList }),

  'POST /api/apphome/homes/:homeId/groups': (request: CloudRequest<AddRoomInDto>) => {
    const home = homeOf(request);
    const { homeId } = home;
    const rooms = (home.groupList ??= []);
    const { groupName } = request.body;
    if (!groupName) throw new Refusal('400', '房间名称不能为空', 'The room needs a name');
    if (rooms.some((room) => room.groupName === groupName))
      throw new Refusal('400', '房间名称重复', 'There is a room of this name');
    // Ids start from a hundred times the home's: home 42 gets 4201 first, then 4202. Taking the
    // highest existing id keeps a new room from sharing one after an earlier room was deleted.
    const groupId = Math.max(homeId * 100, ...rooms.map((room) => room.groupId)) + 1;
    const updateTime = currentTime();
    const lists = { iuList: [], plcList: [], boxList: [], sbrList: [] };
    rooms.push({ homeId, groupId, groupName, groupType: '1', updateTime, ...lists });
    return ok({ groupId, updateTime }, '新建房间成功', 'Room created');
  },

  'PUT /api/apphome/homes/:homeId/groups': (request: CloudRequest<RoomListOutDto>) => {
    const home = homeOf(request);
    save(
      home,
      request.body.groupList.map((change) => changed(roomOf(home, change.groupId), change)),
    );
    return ok(null, '保存成功', 'Saved');
  },

  'GET /api/apphome/homes/:homeId/groups/:groupId': (request) =>
    ok(roomOf(homeOf(request), request.params.groupId)),

  'PUT /api/apphome/homes/:homeId/groups/:groupId': (request: CloudRequest<UpdateRoomInDto>) => {
    const home = homeOf(request);
    // The room is the one in the path; a groupId in the body has no effect.
    const room = changed(roomOf(home, request.params.groupId), request.body);
    save(home, [room]);
    return ok({ updateTime: room.updateTime }, '保存成功', 'Saved');
  },

  'DELETE /api/apphome/homes/:homeId/groups/:groupId/:updateTime': (request) => {
    const home = homeOf(request);
    const room = roomOf(home, request.params.groupId);
    checkStamp(room, request.params.updateTime);
    home.groupList = home.groupList!.filter((other) => other !== room);
    // The deleted room's devices stay in the home, and this clears its name from their records.
    placeDevices(home);
    return ok(null, '删除成功', 'Deleted');
  },
};
