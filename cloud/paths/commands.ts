import { randomUUID } from 'node:crypto';
import type {
  ControlAck,
  ControlRequest,
  DeviceControlItem,
  IuControlInfo,
} from '../../src/core/records/command.ts';
import type { GatewayRecord } from '../../src/core/records/home.ts';
import { gatewaysOf, unitsBehind } from '../devices-of.ts';
import { ok, Refusal, type CloudRequest, type Handlers } from '../routing.ts';
import { reactToScene, switchWays } from '../scenes/actions.ts';
import { unitReports, type CloudState } from '../state.ts';
import { react } from '../unit.ts';
import { homesOf } from './homes.ts';
import { runSimpleTimers } from './status.ts';

interface GatewayList {
  tiroCodeList: { tiroCode: string }[];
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
    units.set(address, { ...item, ctrlJson: { ...units.get(address)?.ctrlJson, ...item.ctrlJson } });
  }
  return [...units.values()];
}

/** The changes that a gateway's share of a command makes; refused as a whole when a unit cannot do its part. */
function changesOf(
  state: CloudState,
  gateway: GatewayRecord,
  item: DeviceControlItem,
  isScene: boolean,
): (() => void)[] {
  if (isOffline(state, gateway)) throw offline(gateway.tiroName);
  const units = mergedByUnit(item.iuCtrlInfo).map(({ systemNo, iuNo, ctrlJson }) => {
    const unit = gateway.iuList?.find((one) => one.systemNo === systemNo && one.iuNo === iuNo);
    if (!unit) throw notInHome();
    const reaction = (isScene ? reactToScene : react)(unit, state.units[unit.iuId.toUpperCase()], ctrlJson);
    if (typeof reaction === 'string') throw new Refusal('400', reaction, `${unit.iuName} cannot do this`);
    return () => unitReports(state, unit.iuId, reaction);
  });
  const accessories = (item.plcCtrlInfo ?? []).map(({ plcCode, ctrlJson }) => {
    const accessory = gateway.plcList?.find((one) => one.plcCode === plcCode);
    if (!accessory) throw notInHome();
    if (!state.accessories[plcCode].onlineFlg) throw offline(accessory.plcName);
    return () => switchWays(state, accessory, ctrlJson);
  });
  return [...units, ...accessories];
}

/** Accepts a command: its devices report a moment later, its result can be asked for by the token. */
function accept(state: CloudState, gateways: GatewayRecord[], changes: (() => void)[]) {
  const { units } = state;
  const report = () => {
    const wasReset = state.units !== units;
    if (!wasReset) changes.forEach((change) => change());
  };
  setTimeout(report, state.reactionTime).unref();
  const acks = gateways.map((gateway): ControlAck => {
    const { tiroCode } = gateway;
    const vxiotToken = randomUUID();
    const result = { moduleResult: isOffline(state, gateway) ? '1' : '2' };
    state.commands[vxiotToken] = { tiroCode, asked: 0, result };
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
    const changes = body.ctrlList.flatMap((item, index) => changesOf(state, gateways[index], item, isScene));
    return accept(state, gateways, changes);
  },

  /** Switches off every indoor unit behind those of the gateways that can be reached. */
  'POST /api/appcontrol/cmds/batchControl': (
    request: CloudRequest<{ homeId: number; controlList: { tiroCode: string }[] }>,
  ) => {
    const { state, body } = request;
    const gateways = addressees(request, body.controlList);
    const units = unitsBehind(gateways.filter((gateway) => !isOffline(state, gateway)));
    const switchOff = () => units.forEach(({ iuId }) => unitReports(state, iuId, { iu28Onoff: 0 }));
    return accept(state, gateways, [switchOff]);
  },

  'POST /api/appcontrol/cmds/ctrlResult': ({ state, body }: CloudRequest<{ tokenList: ControlAck[] }>) => {
    const commands = body.tokenList.map(({ vxiotToken }) => state.commands[vxiotToken]);
    if (commands.some((command) => !command)) throw new Refusal('201', '命令不存在', 'No such command');
    for (const command of commands) command.asked++;
    if (commands.some(({ asked }) => asked <= state.unfinishedAnswers))
      throw new Refusal('205', '命令执行中', 'Under way');
    const results = commands.map(({ result }) => ({ moduleTime: Date.now(), ...result }));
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
  return gateways.find((gateway) => gateway.tiroCode === tiroCode)?.tiroName ?? tiroCode;
}
