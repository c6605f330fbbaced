/*
 * Answers for the devices in a home: batteries, monitors, firmware offers, and accessories with
 * their timers and panel keys. The accessory handlers go through `accessoryOf`, which lets due
 * timers switch and then hands out the stored record, so what they assign to it stays. Ways and
 * keys are numbered 1 to 4, and the field names are put together from that number.
 */
import type { PlcRenameRequest, PlcSimpleTimerParam } from '../../src/core/records/command.ts';
import type { PlcRecord } from '../../src/core/records/home.ts';
import { MINUTE } from '../china-time.ts';
import { currentTime } from '../clock.ts';
import { accessoriesBehind } from '../devices-of.ts';
import { type CloudRequest, type Handlers, Refusal, noSuchDevice, ok, wrongParameter } from '../routing.ts';
import { homeOf, homesOf } from './homes.ts';
import { runSimpleTimers } from './status.ts';

/** The accessory that the path names, after the timers that are due have switched. */
export function accessoryOf(request: CloudRequest): PlcRecord {
  runSimpleTimers(request.state, homeOf(request));
  const accessories = accessoriesBehind(homeOf(request).deviceList);
  const found = accessories.find(({ plcCode }) => plcCode === request.params['plcCode']);
  if (!found) throw noSuchDevice('201');
  return found;
}

/** The way that a request about a simple timer names. */
function wayOf({ query }: CloudRequest): 1 | 2 | 3 | 4 {
  // A missing or non-numeric `timerNo` becomes NaN and is refused. The comparisons also narrow the
  // type, which lets field names such as `timerSimpleFlg2` be checked by the compiler.
  const way = Number(query['timerNo']);
  if (way !== 1 && way !== 2 && way !== 3 && way !== 4) throw wrongParameter();
  return way;
}

export const devicePaths: Handlers = {
  'POST /api/appdevice/homes/:homeId/batteryStatus': (request: CloudRequest<{ tiroList: string[] }>) => {
    const gateways = homeOf(request).deviceList?.filter(({ tiroCode }) =>
      request.body.tiroList.includes(tiroCode),
    );
    return ok({ result: gateways?.map(({ tiroCode, batteryStatus }) => ({ tiroCode, batteryStatus })) });
  },

  'GET /api/appdevice/homes/:homeId/box/:boxCode': (request) => {
    // An unknown monitor is no error: spreading undefined adds nothing, and the answer is just the
    // status 'unbound'.
    const monitor = homeOf(request).boxList?.find(({ boxCode }) => boxCode === request.params.boxCode);
    return ok({ ...monitor, bindingStatus: monitor ? 'bound' : 'unbound' });
  },

  'GET /api/appdevice/homes/:homeId/plcs/:plcCode': (request) =>
    ok({ ...accessoryOf(request), systemTime: currentTime() }),

  'PUT /api/appdevice/homes/:homeId/plcs/:plcCode': (request: CloudRequest<PlcRenameRequest>) => {
    const accessory = accessoryOf(request);
    // Lets through `plcName` and `plcName1` to `plcName4`. Any other field in the body is ignored
    // and cannot overwrite the record.
    const names = Object.entries(request.body).filter(([field]) => /^plcName[1-4]?$/.test(field));
    Object.assign(accessory, Object.fromEntries(names));
    accessory.updateTime = currentTime();
    return ok({ updateTime: accessory.updateTime }, '修改成功', 'Saved');
  },

  'POST /api/appdevice/homes/:homeId/plcs/:plcCode/simpleTimer': (
    request: CloudRequest<
      PlcSimpleTimerParam & { timerSimpleMinute: number; ctrlJson: PlcRecord['ctrlJson1'] }
    >,
  ) => {
    const accessory = accessoryOf(request);
    const way = wayOf(request);
    // Read once, so that the end of the timer and the `systemTime` in the answer differ by exactly
    // the minutes asked for.
    const systemTime = currentTime();
    const timerSimpleTime = systemTime + request.body.timerSimpleMinute * MINUTE;
    // Each way has room for one timer. Starting another on the same way overwrites the one before.
    accessory[`timerSimpleFlg${way}`] = '1';
    accessory[`timerSimpleMinute${way}`] = request.body.timerSimpleMinute;
    accessory[`timerSimpleTime${way}`] = timerSimpleTime;
    accessory[`ctrlJson${way}`] = request.body.ctrlJson;
    return ok({ timerSimpleTime, systemTime }, '定时已开启', 'Timer started');
  },

  'DELETE /api/appdevice/homes/:homeId/plcs/:plcCode/simpleTimer/:timerSimpleTime': (request) => {
    const accessory = accessoryOf(request);
    const way = wayOf(request);
    // The end time serves as the name of the timer. A request that still carries the end time of a
    // replaced timer therefore does not cancel the new one.
    const isThisOne = String(accessory[`timerSimpleTime${way}`]) === request.params.timerSimpleTime;
    if (accessory[`timerSimpleFlg${way}`] !== '1' || !isThisOne)
      throw new Refusal('201', '定时不存在', 'No such timer');
    // The minutes and `ctrlJson` of the timer stay in the record; only the flag and the end time
    // are reset.
    accessory[`timerSimpleFlg${way}`] = '0';
    accessory[`timerSimpleTime${way}`] = null;
    return ok(null, '定时已取消', 'Timer cancelled');
  },

  'PUT /api/appdevice/homes/:homeId/plcs/:plcCode/panelSmartId': (
    request: CloudRequest<{ keyNo: number; panelSmartId: number | null }>,
  ) => {
    const accessory = accessoryOf(request);
    const { keyNo, panelSmartId } = request.body;
    const scene = homeOf(request).smartList?.find(({ smartId }) => String(smartId) === String(panelSmartId));
    // Null is allowed and clears the key. An id that matches no scene of the home is refused.
    if (panelSmartId !== null && !scene)
      throw new Refusal('203', '该场景已被删除', 'This scene has been deleted');
    // The key itself is left out, so giving it the scene it already has is accepted. With `keyNo`
    // 2, keys 1, 3 and 4 are compared.
    const otherKeys = ([1, 2, 3, 4] as const).filter((other) => other !== keyNo);
    if (scene && otherKeys.some((other) => accessory[`panel${other}SmartId`] === scene.smartId))
      throw new Refusal('204', '该场景已关联其他按键', 'This scene is on another key');
    const key = `panel${keyNo}`;
    // Id, name and type are written together, so a key does not show the name of one scene with
    // the id of another. Without a scene all three become null.
    Object.assign(accessory, {
      [`${key}SmartId`]: scene?.smartId ?? null,
      [`${key}SmartName`]: scene?.smartName ?? null,
      [`${key}SmartType`]: scene?.type ?? null,
    });
    return ok(null, '设置成功', 'Saved');
  },

  'POST /api/appdevice/getOtas': ({
    state,
    account,
    body,
  }: CloudRequest<{ homeIdList: (number | string)[] }>) => {
    // Ids may arrive as numbers or text and are compared as text. Homes that are not the user's
    // are left out without a refusal.
    const homes = homesOf(state, account!.user.userId).filter(({ homeId }) =>
      body.homeIdList.map(String).includes(String(homeId)),
    );
    // A gateway can have several offers or none; `flatMap` below joins them into one list for each
    // home.
    const offersTo = (code: string) => state.firmware.filter(({ deviceCode }) => deviceCode === code);
    return ok({
      homeList: homes.map(({ homeId, deviceList }) => ({
        homeId,
        deviceList: deviceList?.flatMap(({ tiroCode }) => offersTo(tiroCode)) ?? [],
      })),
    });
  },
};
