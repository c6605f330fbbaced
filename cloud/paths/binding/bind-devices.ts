/*
 * Adds accessories, air monitors and smart pillows to a home and its rooms. An accessory takes two
 * steps: it is recorded as waiting, with `syncFlg` "0", and a synchronisation command then sets
 * "1" and starts an errand that the app asks about by its `operateTime`. Monitors and pillows are
 * bound in a single request. A device is listed both in the home or its gateway and in a room, so
 * additions and removals must touch both places.
 */
import type { PlcType } from '../../../src/core/codes/device-codes.ts';
import type { HomeDetail, RoomRecord } from '../../../src/core/records/home.ts';
import { currentTime } from '../../clock.ts';
import { accessoriesBehind, gatewaysOf } from '../../devices-of.ts';
import { type CloudRequest, type Handlers, Refusal, noSuchDevice, ok } from '../../routing.ts';
import { buildAccessory } from '../../sample/build.ts';
import { spareCodes } from '../../sample/installations.ts';
import { laterThan } from '../../state.ts';
import { alreadyBound, askErrand, checkReach, gatewayIn, homeOfCommand, startErrand } from './errands.ts';
import { homeOf, homesOf } from '../homes.ts';
import { placeDevices, roomOf } from '../rooms.ts';

interface NewAccessory {
  tiroCode: string;
  plcCode: string;
  plcName: string;
  plcType: PlcType;
  groupId: number;
}

/**
 * The caller decides how far the search goes: all homes to learn whether a code is taken anywhere,
 * or a single home when a device is to be removed from it.
 */
const accessoryIn = (homes: HomeDetail[], code: string) =>
  accessoriesBehind(gatewaysOf(homes)).find(({ plcCode }) => plcCode === code);

/**
 * Makes different spellings of one address equal: "aa:bb:0c" and "AABB0C" both become "AABB0C".
 */
const digitsOf = (mac: string) => mac.replaceAll(':', '').toUpperCase();
const pillowIn = (homes: HomeDetail[], mac: string) =>
  homes
    .flatMap(({ sbrList }) => sbrList ?? [])
    .find(({ deviceMac }) => digitsOf(deviceMac) === digitsOf(mac));

/** A device has been put into the room's list. */
function added(home: HomeDetail, room: RoomRecord) {
  // Expects the device to be in the lists already. A room without a stamp counts as stamped 0.
  room.updateTime = laterThan(room.updateTime ?? 0);
  placeDevices(home);
  return ok(null, '添加成功', 'Added');
}

const accessoryPaths: Handlers = {
  'GET /api/appdevice/homes/:homeId/equips/:tiroCode/plcs/:plcCode/check': (request) => {
    const { state, params } = request;
    const home = homeOf(request);
    const { tiroCode } = gatewayIn(home, params.tiroCode);
    const known = accessoryIn(state.homes, params.plcCode);
    // No home has this code, so it is free to be added.
    if (!known) return ok();
    // Bound to another gateway, or synchronised already: either way it is taken. What gets past
    // this line waits on this very gateway.
    if (known.tiroCode !== tiroCode || known.syncFlg !== '0') throw alreadyBound();
    const { plcCode, plcName, plcType } = known;
    const room = home.groupList?.find(({ plcList }) => plcList.some((entry) => entry.plcCode === plcCode));
    const data = {
      plcCode,
      plcName,
      plcType,
      groupId: room?.groupId ?? '',
      groupName: room?.groupName ?? '',
    };
    // Not a plain failure: the data carry the name, type and room given earlier, so the app can go
    // on with the waiting device. Without a room, both room fields are empty strings.
    throw new Refusal('206', '设备已添加，尚未上传', 'The device waits to be uploaded', data);
  },

  'POST /api/appdevice/homes/:homeId/plcs': (request: CloudRequest<NewAccessory>) => {
    const { state, body } = request;
    const { tiroCode, plcCode, plcName, plcType } = body;
    const home = homeOf(request);
    const gateway = gatewayIn(home, tiroCode);
    const room = roomOf(home, body.groupId);
    // The last check before the first change. Gateway, room and code are all looked up before
    // anything is pushed, so a refusal leaves no half-added accessory.
    if (accessoryIn(state.homes, plcCode)) throw alreadyBound();
    const sketch = { code: plcCode, name: plcName, type: plcType, record: { syncFlg: '0' } };
    (gateway.plcList ??= []).push(
      buildAccessory(sketch, 0, { code: tiroCode, name: '' }, state, currentTime()),
    );
    room.plcList.push({ tiroCode, plcCode, plcType });
    return added(home, room);
  },

  /** Every member may take back one that waits. Any stamp will do that is not older than the record. */
  'DELETE /api/appdevice/homes/:homeId/plcs/:plcCode/:updateTime': (request) => {
    const { state, account, params } = request;
    const home = homeOf(request);
    const accessory = accessoryIn([home], params.plcCode);
    if (!accessory) throw noSuchDevice('201');
    // A synchronised accessory can be released by the administrator alone; the flag decides, not
    // who added it.
    if (accessory.syncFlg !== '0' && home.adminId !== account!.user.userId)
      throw new Refusal('202', '只有管理员可以解除绑定', 'Only the administrator can release a device');
    // Written as "not at least" on purpose of the odd cases: a stamp that is no number becomes
    // NaN, for which every comparison is false, and so is refused. With a record of 500, stamps of
    // 500 and 501 pass and 499 does not.
    if (!(Number(params.updateTime) >= (accessory.updateTime ?? 0)))
      throw new Refusal('211', '设备信息已被修改，请刷新后重试', 'The device was changed meanwhile');
    // Gateways, rooms and the entries of `smartList` each keep a `plcList` of their own. Leaving
    // one out would keep a reference to a device that is gone.
    const holders = [home.deviceList, home.groupList, home.smartList].flatMap(
      (list): { plcList?: { plcCode: string }[] }[] => list ?? [],
    );
    // Holders without a list stay without one.
    for (const holder of holders)
      holder.plcList &&= holder.plcList.filter(({ plcCode }) => plcCode !== accessory.plcCode);
    delete state.accessories[accessory.plcCode];
    return ok(null, '删除成功', 'Deleted');
  },

  'POST /api/appcontrol/cmds/multiPlcCtrl': (
    request: CloudRequest<{ homeId: number; tiroCode: string; plcCodeList: { plcCode: string }[] }>,
  ) => {
    const { state, body } = request;
    const gateway = gatewayIn(homeOfCommand(request), body.tiroCode);
    checkReach(state, gateway);
    const named = body.plcCodeList.map(({ plcCode }) => plcCode);
    // Codes that the gateway does not have are passed over without an error, and so are those
    // without power.
    const answering = (gateway.plcList ?? []).filter(
      ({ plcCode }) => named.includes(plcCode) && !state.unpoweredAccessories.includes(plcCode),
    );
    for (const accessory of answering) accessory.syncFlg = '1';
    // Must follow the choice of who answers. Being named once brings the power back: with A and B
    // named and B unpowered, this command synchronises A, and the next one both.
    state.unpoweredAccessories = state.unpoweredAccessories.filter((code) => !named.includes(code));
    const codes = answering.map(({ plcCode }) => plcCode);
    const operateTime = startErrand(state, 'synchronisation', body.tiroCode, codes);
    return ok({ operateTime }, '同步命令已发送', 'Command sent');
  },

  'GET /api/appdevice/equips/:tiroCode/plcSyncStatus/:operateTime': ({ state, account, params }) => {
    // The path names no home, so the gateway is sought in all homes of the user, wrapped to look
    // like one home for `gatewayIn`.
    const deviceList = gatewaysOf(homesOf(state, account!.user.userId));
    const { tiroCode } = gatewayIn({ deviceList }, params.tiroCode);
    const errand = askErrand(state, 'synchronisation', tiroCode, params.operateTime);
    // Here 201 means that the app should ask again later.
    if (!errand) throw new Refusal('201', '设备同步中', 'Under way');
    // These codes can be fewer than the command named; the difference is what did not answer.
    return ok({ plcCodeList: errand.plcCodeList });
  },
};

export const bindDevicePaths: Handlers = {
  ...accessoryPaths,

  'POST /api/appdevice/homes/:homeId/box': (
    request: CloudRequest<{ deviceToken: string; productId: number; boxName: string; groupId: number }>,
  ) => {
    const { state, body } = request;
    const home = homeOf(request);
    const room = roomOf(home, body.groupId);
    const subType = String(body.productId);
    // Type 1203 identifies itself by its own address, so any token is taken. Other types must give
    // the spare code.
    if (subType !== '1203' && body.deviceToken !== spareCodes.wifiMonitor)
      throw new Refusal('201', '验证码错误', 'The code is wrong');
    const boxCode = subType === '1203' ? digitsOf(body.deviceToken) : `582D34${body.deviceToken}`;
    if (state.homes.some(({ boxList }) => boxList?.some((box) => box.boxCode === boxCode)))
      throw alreadyBound();
    const now = currentTime();
    const status = { boxCode, timestamp: now, onlineFlg: 1 };
    const model = { subType, type: '9', version: '4.1.8' };
    // The monitors' table holds this object, while the home gets a copy of its fields.
    // `letAirMove` later moves the timestamp here only, and the home's record keeps the time of
    // binding. Being online from now on, the readings begin to wander after a minute.
    state.monitors[boxCode] = status;
    (home.boxList ??= []).push({ ...status, ...model, boxName: body.boxName, updateTime: now });
    (room.boxList ??= []).push({ boxCode, deviceType: model.type, subType });
    return added(home, room);
  },

  'POST /api/appdevice/homes/:homeId/smartbedrooms': (
    request: CloudRequest<
      Record<'deviceCode' | 'deviceMac' | 'deviceType' | 'deviceName', string> & { groupId: number }
    >,
  ) => {
    const { deviceCode, deviceMac, deviceType, deviceName, groupId } = request.body;
    const home = homeOf(request);
    const room = roomOf(home, groupId);
    // All homes are searched, so a pillow can belong to one home at a time.
    if (pillowIn(request.state.homes, deviceMac)) throw alreadyBound();
    (home.sbrList ??= []).push({ deviceCode, deviceMac, deviceType, deviceName, updateTime: currentTime() });
    (room.sbrList ??= []).push({ deviceMac, deviceType });
    return added(home, room);
  },

  'PUT /api/appdevice/homes/:homeId/smartbedroom/:mac/version': (
    request: CloudRequest<{ deviceVersion: string }>,
  ) => {
    // Only this home is searched, unlike when a pillow is added.
    const pillow = pillowIn([homeOf(request)], request.params.mac);
    if (!pillow) throw noSuchDevice('201');
    Object.assign(pillow, { deviceVersion: request.body.deviceVersion });
    return ok();
  },
};
