/*
 * Binds gateways to a home and finds the units behind them. The app first asks for a report and
 * polls for it, then binds the gateway, starts a search, polls for the units and finally saves
 * their names. Each command returns a time that the matching poll must hand back, since it
 * identifies the errand. Installations are the devices that exist; the home's own list holds what
 * has been bound of them. Searching for a lost code works by the same pattern of command and poll.
 */
import type { IuSearchResult, NbIotInfo } from '../../../src/core/records/binding.ts';
import type { GatewayRecord } from '../../../src/core/records/home.ts';
import type { IuFunctionRecord } from '../../../src/core/records/unit.ts';
import { currentTime } from '../../clock.ts';
import { type CloudRequest, type Handlers, Refusal, noSuchDevice, ok } from '../../routing.ts';
import { spareCodes } from '../../sample/installations.ts';
import { laterThan, unitReports, type CloudState } from '../../state.ts';
import { alreadyBound, askErrand, checkReach, gatewayIn, homeOfCommand, startErrand } from './errands.ts';
import { homeOf } from '../homes.ts';

const MOST_GATEWAYS = 8;

type Command = CloudRequest<{ homeId: number | string; tiroCode: string }>;

/**
 * Looks through every home, as a gateway can be bound to one only.
 */
const isBound = (state: CloudState, code: string) =>
  state.homes.some(({ deviceList }) => deviceList?.some(({ tiroCode }) => tiroCode === code));

/**
 * Codes come from requests, and one such as "toString" would otherwise find what every object
 * inherits instead of undefined.
 */
const installationOf = (state: CloudState, code: string) =>
  Object.hasOwn(state.installations, code) ? state.installations[code] : undefined;

function reportOf({ tiroCode, version = '', versionModbusProtocol }: GatewayRecord): NbIotInfo {
  return { tiroCode, version, versionModbus: '1.2', versionModbusProtocol: versionModbusProtocol ?? 0 };
}

/** Units that the home has already keep their names and rooms. */
function unitsBehind(state: CloudState, gateway: GatewayRecord): IuFunctionRecord[] {
  // What the home has comes first and unchanged, followed by fitted units it lacks. With 1 and 2
  // known and 1, 2 and 3 fitted, the result is 1, 2 and 3, where only 3 has its room name emptied.
  const known = gateway.iuList ?? [];
  const fitted = installationOf(state, gateway.tiroCode)?.gateway.iuList ?? [];
  const added = fitted.filter(({ iuId }) => !known.some((unit) => unit.iuId === iuId));
  return [...known, ...added.map((unit) => ({ ...unit, groupName: '' }))];
}

/** Stands in for a person who walks from room to room and works each unit's controller while the units are named. */
export function workControllersInTurn(state: CloudState, period = 7000): void {
  let turn = 0;
  // One counter serves all gateways, and the remainder wraps it: three units report in the order
  // 0, 1, 2, 0, each every 21 seconds at the usual period. The timer is unreferenced, so it does
  // not keep the process alive.
  setInterval(() => {
    for (const code of state.beingNamed) {
      const statuses = Object.values(state.units).filter(({ tiroCode }) => tiroCode === code);
      // A gateway without units is skipped, as a remainder by zero is NaN and would pick nothing.
      if (statuses.length) unitReports(state, statuses[turn % statuses.length].iuId, {});
    }
    turn++;
  }, period).unref();
}

export const bindGatewayPaths: Handlers = {
  'POST /api/appcontrol/cmds/bindControl': (request: Command) => {
    homeOfCommand(request);
    return ok({ bindTime: startErrand(request.state, 'report', request.body.tiroCode), deviceType: '1' });
  },

  /** A code that no installation has never reports. */
  'GET /api/appdevice/homes/:homeId/equips/:tiroCode/times/:ctrlTime': (request) => {
    const { state, params } = request;
    homeOf(request);
    const isDone = askErrand(state, 'report', params.tiroCode, params.ctrlTime);
    const installation = installationOf(state, params.tiroCode);
    // An empty object means no report yet. A code without an installation gets the same answer
    // even when its errand is done, so the app goes on waiting.
    return ok(isDone && installation ? reportOf(installation.gateway) : {});
  },

  'POST /api/appdevice/homes/:homeId/equips': (request: CloudRequest<NbIotInfo>) => {
    const { state, body } = request;
    const home = homeOf(request);
    const gateways = (home.deviceList ??= []);
    const installation = installationOf(state, body.tiroCode);
    if (!installation) throw noSuchDevice('400');
    if (isBound(state, body.tiroCode)) throw alreadyBound();
    // The eighth gateway is still accepted, the ninth refused.
    if (gateways.length >= MOST_GATEWAYS)
      throw new Refusal('400', '您的设备数量已达上限', 'The home cannot take more devices');
    const updateTime = currentTime();
    const tiroName = `空调机组${body.tiroCode.slice(-3)}`;
    const { homeId } = home;
    // Both lists begin empty even if the installation has units: these enter the home when their
    // names are saved, and accessories when they are added.
    gateways.push({ ...installation.gateway, tiroName, homeId, updateTime, iuList: [], plcList: [] });
    // The home's flag is only ever switched on here; a gateway that takes no accessories leaves it
    // as it was.
    if (installation.gateway.plcEnableFlg) home.plcSmartFlg = '1';
    return ok({ updateTime }, '绑定成功', 'Bound');
  },

  'POST /api/appcontrol/cmds/searchControl': (request: Command) => {
    const { state, body } = request;
    checkReach(state, gatewayIn(homeOfCommand(request), body.tiroCode));
    return ok({ searchTime: startErrand(state, 'search', body.tiroCode) });
  },

  'GET /api/appdevice/homes/:homeId/equips/:tiroCode/searchIus/:ctrlTime': (request) => {
    const { state, params } = request;
    const { tiroCode } = params;
    const gateway = gatewayIn(homeOf(request), tiroCode);
    if (!askErrand(state, 'search', tiroCode, params.ctrlTime)) return ok({});
    // Units with a status keep it, so a repeated search does not undo what has been set since. New
    // ones get a copy, which leaves the installation as it was. Keys are in upper case.
    for (const status of installationOf(state, tiroCode)?.statuses ?? [])
      state.units[status.iuId.toUpperCase()] ??= { ...status };
    // Listed once however often the app polls. From here until the names are saved,
    // `workControllersInTurn` lets the units report.
    if (!state.beingNamed.includes(tiroCode)) state.beingNamed.push(tiroCode);
    // The result is only shown to the app. The gateway's own list changes when the names are
    // saved.
    const iuList = unitsBehind(state, gateway);
    const result: IuSearchResult = {
      ...reportOf(gateway),
      period: 60,
      systemCount: 1,
      systemNos: '00',
      ouCount: 1,
      iuCount: iuList.length,
      otaFlg: '0',
      iuList,
      ouList: [{ tiroCode, ouId: `${tiroCode}0000`, systemNo: '00', ouNo: '00' }],
    };
    return ok(result);
  },

  'PUT /api/appdevice/homes/:homeId/equips/:tiroCode/ius': (
    request: CloudRequest<IuSearchResult & { updateTime: number }>,
  ) => {
    const { state, params, body } = request;
    const gateway = gatewayIn(homeOf(request), params.tiroCode);
    // Compared as text, so the stamp may arrive as a number or a string. Somebody else's save in
    // between has moved it on, and the app must load the home again.
    if (String(body.updateTime) !== String(gateway.updateTime))
      throw new Refusal('211', '设备信息已被修改，请刷新后重试', 'The device was changed meanwhile');
    const updateTime = (gateway.updateTime = laterThan(body.updateTime));
    // The body decides which units stay and what they are called; everything else comes from the
    // service's own records. With 1, 2 and 3 behind the gateway and 1, 3 and 9 in the body, 1 and
    // 3 are saved: 2 is dropped and 9 ignored.
    gateway.iuList = unitsBehind(state, gateway).flatMap((unit) => {
      const named = body.iuList?.find(({ iuId }) => iuId === unit.iuId);
      return named ? [{ ...unit, iuName: named.iuName ?? '', updateTime }] : [];
    });
    state.beingNamed = state.beingNamed.filter((code) => code !== gateway.tiroCode);
    return ok({ updateTime }, '保存成功', 'Saved');
  },

  // The search for a lost code

  'POST /api/appstatus/homes/:homeId/statusCheck': (request: CloudRequest<{ count: number }>) => {
    homeOf(request);
    const imei = [spareCodes.oneUnit, spareCodes.threeUnits].find((code) => !isBound(request.state, code));
    // A count below 2 finds nothing even when a gateway is free, so the app has to ask more than
    // once. With both spare gateways bound, no count helps.
    if (!imei || request.body.count < 2) throw new Refusal('202', '未找到设备', 'No device was found');
    return ok({ imei });
  },

  'POST /api/appcontrol/cmds/locationCtrl': (request: Command) => {
    homeOfCommand(request);
    const { tiroCode } = request.body;
    return ok({ tiroCode, locationTime: startErrand(request.state, 'location', tiroCode) });
  },

  'POST /api/appstatus/homes/:homeId/locationCheck': (
    request: CloudRequest<{ imei: string; locationTime: number }>,
  ) => {
    const { state, body } = request;
    homeOf(request);
    // Success carries no data. Until the errand is done the answer is 202, and the app asks again
    // with the same `locationTime`.
    if (askErrand(state, 'location', body.imei, body.locationTime, 1)) return ok();
    throw new Refusal('202', '设备尚未上报位置', 'The device has not told its position yet');
  },
};
