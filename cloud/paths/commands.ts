/*
 * Takes commands for gateways and answers with one token for each, by which the result is asked
 * for later. `addressees` finds the gateways, `changesOf` works out what a share would change
 * without applying it, and `accept` queues the changes and hands them to `letGatewayWork`. The
 * callback given there and the entry in `state.commands` share one result object, so `ctrlResult`
 * sees what the callback wrote.
 */
import { randomUUID } from 'node:crypto';
import type {
  ControlAck,
  ControlRequest,
  DeviceControlItem,
  IuControlInfo,
} from '../../src/core/records/command.ts';
import type { GatewayRecord } from '../../src/core/records/home.ts';
import type { IuStatusRecord } from '../../src/core/records/unit.ts';
import { currentTime } from '../clock.ts';
import { gatewaysOf, unitsBehind } from '../devices-of.ts';
import { letGatewayWork } from '../gateway-work.ts';
import { ok, Refusal, type CloudRequest, type Handlers } from '../routing.ts';
import { reactToScene, switchWays } from '../scenes/actions.ts';
import { unitReports, type CloudState } from '../state.ts';
import { react } from '../unit.ts';
import { homesOf } from './homes.ts';
import { runSimpleTimers } from './status.ts';

interface GatewayList {
  tiroCodeList: { tiroCode: string }[];
}

/** What a command changes behind one gateway. */
interface Changes {
  gateway: GatewayRecord;
  /**
   * These same objects go into `state.unitsToReport` and are later taken out by identity, so they
   * must not be copied on the way.
   */
  units: CloudState['unitsToReport'];
  /**
   * Switching is wrapped in functions, so that an accessory changes only when the gateway has done
   * its work.
   */
  accessories: (() => void)[];
}

const isOffline = (state: CloudState, { tiroCode }: GatewayRecord) =>
  state.offlineGateways.includes(tiroCode);

/** The gateways that a command names, all of them in its home. */
function addressees(
  { state, account, body }: CloudRequest<{ homeId?: number | string }>,
  items: { tiroCode?: string }[],
): GatewayRecord[] {
  const homes = homesOf(state, account!.user.userId);
  const home = homes.find(({ homeId }) => String(homeId) === String(body.homeId));
  if (!home) throw new Refusal('201', '家庭不存在', 'Home does not exist');
  runSimpleTimers(state, home);
  // The result has the order and length of `items`, repeated codes included. `multiIuOuCtrl`
  // relies on that when it pairs gateways with items by index.
  return items.map(({ tiroCode }) => {
    const gateway = home.deviceList?.find((device) => device.tiroCode === tiroCode);
    if (!gateway) throw notInHome();
    return gateway;
  });
}

const notInHome = () => new Refusal('204', '设备不在该家庭中', 'The device is not in this home');
const offline = (name = '') => new Refusal('209', `${name}已离线`, `${name} is offline`);

/** A spoken command names a unit once for each change. They are judged together: a temperature depends on the mode. */
function mergedByUnit(items: IuControlInfo[] = []): IuControlInfo[] {
  const units = new Map<string, IuControlInfo>();
  for (const item of items) {
    const address = `${item.systemNo}|${item.iuNo}`;
    // Later items win field by field: `iu28Onoff` 1 and then 0 for system 1, unit 3 leaves a
    // single entry under `1|3` with 0. Fields that only the earlier item set are kept.
    units.set(address, { ...item, ctrlJson: { ...units.get(address)?.ctrlJson, ...item.ctrlJson } });
  }
  return [...units.values()];
}

/** What a unit will have reported when it has done all that it was told. */
function expectedOf({ units, unitsToReport }: CloudState, iuId: string): IuStatusRecord {
  const told = unitsToReport.filter((one) => one.iuId === iuId).map(({ change }) => change);
  // Waiting changes are laid over the last report in the order they were queued, so the newest
  // wins. The empty object as target keeps the stored report unchanged.
  return Object.assign({}, units[iuId.toUpperCase()], ...told);
}

/** The changes that a gateway's share of a command makes; refused as a whole when a unit cannot do its part. */
function changesOf(
  state: CloudState,
  gateway: GatewayRecord,
  item: DeviceControlItem,
  isScene: boolean,
): Changes {
  if (isOffline(state, gateway)) throw offline(gateway.tiroName);
  const units = mergedByUnit(item.iuCtrlInfo).map(({ systemNo, iuNo, ctrlJson }) => {
    const unit = gateway.iuList?.find((one) => one.systemNo === systemNo && one.iuNo === iuNo);
    if (!unit) throw notInHome();
    // The unit is judged by what it will be after the commands still waiting, not by its last
    // report. Two quick commands, first the mode and then the temperature, therefore fit together.
    // A string in place of a change is the reason for refusing.
    const change = (isScene ? reactToScene : react)(unit, expectedOf(state, unit.iuId), ctrlJson);
    if (typeof change === 'string') throw new Refusal('400', change, `${unit.iuName} cannot do this`);
    return { iuId: unit.iuId, change };
  });
  const accessories = (item.plcCtrlInfo ?? []).map(({ plcCode, ctrlJson }) => {
    const accessory = gateway.plcList?.find((one) => one.plcCode === plcCode);
    if (!accessory) throw notInHome();
    if (!state.accessories[plcCode].onlineFlg) throw offline(accessory.plcName);
    return () => switchWays(state, accessory, ctrlJson);
  });
  return { gateway, units, accessories };
}

/** Accepts a command: its devices report some time later, its result can be asked for by the token. */
function accept(state: CloudState, shares: Changes[]) {
  const acks = shares.map(({ gateway, units, accessories }): ControlAck => {
    const { tiroCode } = gateway;
    const vxiotToken = randomUUID();
    // Set at once, because the callback touches it only if the gateway turns out to be offline:
    // '1' means offline, '2' is the outcome otherwise.
    const result = { moduleResult: isOffline(state, gateway) ? '1' : '2' };
    // Queued before the gateway starts, so that `expectedOf` counts these changes for any command
    // that comes in meanwhile.
    state.unitsToReport.push(...units);
    const doneAt = letGatewayWork(state, tiroCode, () => {
      // Removes just the entries of this command. Those of a later command for the same unit keep
      // waiting.
      state.unitsToReport = state.unitsToReport.filter((unit) => !units.includes(unit));
      // The gateway may have gone offline since the command was accepted. Then no unit reports and
      // no accessory switches, and the queued changes are already gone.
      if (isOffline(state, gateway)) {
        result.moduleResult = '1';
        return;
      }
      for (const { iuId, change } of units) unitReports(state, iuId, change);
      for (const change of accessories) change();
    });
    state.commands[vxiotToken] = { tiroCode, asked: 0, doneAt, result };
    return { tiroCode, vxiotToken };
  });
  return ok(acks, '命令已发送', 'Command sent');
}

export const commandPaths: Handlers = {
  'POST /api/appcontrol/cmds/multiIuOuCtrl': (request: CloudRequest<ControlRequest>) => {
    const { state, body } = request;
    const gateways = addressees(request, body.ctrlList);
    // An automatic scene has no code.
    const isScene = body.ctrlType === '' || !!body.ctrlType?.startsWith('VX43');
    // Every share is worked out before `accept` is entered, so a refusal for one gateway leaves
    // nothing queued for the others.
    return accept(
      state,
      body.ctrlList.map((item, index) => changesOf(state, gateways[index], item, isScene)),
    );
  },

  /** Switches off every indoor unit behind those of the gateways that can be reached. */
  'POST /api/appcontrol/cmds/batchControl': (
    request: CloudRequest<{ homeId: number; controlList: { tiroCode: string }[] }>,
  ) => {
    const { state, body } = request;
    // An offline gateway is not refused here as it is in `changesOf`. It gets a share without
    // units, and `accept` gives it the result '1'.
    const shares = addressees(request, body.controlList).map((gateway) => ({
      gateway,
      units: isOffline(state, gateway)
        ? []
        : unitsBehind([gateway]).map(({ iuId }) => ({ iuId, change: { iu28Onoff: 0 } })),
      accessories: [],
    }));
    return accept(state, shares);
  },

  'POST /api/appcontrol/cmds/ctrlResult': ({ state, body }: CloudRequest<{ tokenList: ControlAck[] }>) => {
    const commands = body.tokenList.map(({ vxiotToken }) => state.commands[vxiotToken]);
    // Checked before counting, so a list with an unknown token does not use up an answer of the
    // other commands.
    if (commands.some((command) => !command)) throw new Refusal('201', '命令不存在', 'No such command');
    for (const command of commands) command.asked++;
    // One unfinished command holds back the whole list. With `unfinishedAnswers` at 2, the first
    // two questions are refused, and the third succeeds if `doneAt` has passed for all of them.
    if (commands.some(({ asked, doneAt }) => asked <= state.unfinishedAnswers || doneAt > currentTime()))
      throw new Refusal('205', '命令执行中', 'Under way');
    const results = commands.map(({ result }) => ({ moduleTime: currentTime(), ...result }));
    return ok(results, '控制成功', 'Done');
  },

  'POST /api/appcontrol/cmds/onlineStatus': ({ state, body }: CloudRequest<GatewayList>) => {
    const data = body.tiroCodeList.map(({ tiroCode }) => ({
      tiroCode,
      online: state.offlineGateways.includes(tiroCode) ? 0 : 1,
    }));
    const silent = data.filter(({ online }) => !online);
    if (!silent.length) return ok(data, '室外机已恢复在线', 'The outdoor unit is online again');
    const names = silent.map(({ tiroCode }) => nameOf(state, tiroCode)).join('、');
    // The refusal carries `data` too, so the caller still learns the state of each gateway it
    // asked about.
    throw new Refusal(
      '209',
      `${names}已离线，请检查电源和信号`,
      `${names} is offline. Check its power and signal`,
      data,
    );
  },
};

function nameOf(state: CloudState, tiroCode: string): string {
  const gateways = gatewaysOf(state.homes);
  // The code stands in for the name when no gateway is found or it has no name.
  return gateways.find((gateway) => gateway.tiroCode === tiroCode)?.tiroName ?? tiroCode;
}
