import { randomUUID } from 'node:crypto';
import type { ControlAck, ControlRequest, DeviceControlItem } from '../../src/core/records/command.ts';
import type { GatewayRecord, HomeDetail } from '../../src/core/records/home.ts';
import { ok, Refusal, type CloudRequest, type Handlers } from '../routing.ts';
import { waysOf } from '../sample/build.ts';
import { accessoryReports, unitReports, type CloudState } from '../state.ts';
import { react } from '../unit.ts';
import { homesOf } from './homes.ts';

interface GatewayList {
  tiroCodeList: { tiroCode: string }[];
}

/** The home that a command names, and its gateways, all of which must be in reach. */
function addressees(
  { state, account, body }: CloudRequest<{ homeId?: number | string }>,
  items: { tiroCode?: string }[],
) {
  const home = homesOf(state, account!.user.userId).find(
    ({ homeId }) => String(homeId) === String(body.homeId),
  );
  if (!home) throw new Refusal('201', '家庭不存在', 'Home does not exist');
  return items.map(({ tiroCode }) => reachable(state, home, tiroCode));
}

function reachable(state: CloudState, home: HomeDetail, tiroCode: string | undefined): GatewayRecord {
  const gateway = home.deviceList?.find((device) => device.tiroCode === tiroCode);
  if (!gateway) throw new Refusal('204', '设备不在该家庭中', 'The device is not in this home');
  if (state.offlineGateways.includes(gateway.tiroCode))
    throw new Refusal('209', `${gateway.tiroName}已离线`, `${gateway.tiroName} is offline`);
  return gateway;
}

/** The changes that a gateway's share of a command makes; refused as a whole when a unit cannot do its part. */
function changesOf(state: CloudState, gateway: GatewayRecord, item: DeviceControlItem): (() => void)[] {
  const units = item.iuCtrlInfo.map(({ systemNo, iuNo, ctrlJson }) => {
    const unit = gateway.iuList?.find((one) => one.systemNo === systemNo && one.iuNo === iuNo);
    if (!unit) throw new Refusal('204', '设备不在该家庭中', 'The device is not in this home');
    const reaction = react(unit, state.units[unit.iuId.toUpperCase()], ctrlJson);
    if (typeof reaction === 'string') throw new Refusal('400', reaction, `${unit.iuName} cannot do this`);
    return () => unitReports(state, unit.iuId, reaction);
  });
  const accessories = item.plcCtrlInfo.map(({ plcCode, ctrlJson }) => {
    const accessory = gateway.plcList?.find((one) => one.plcCode === plcCode);
    if (!accessory) throw new Refusal('204', '设备不在该家庭中', 'The device is not in this home');
    const ways = (waysOf[accessory.plcType] ?? []).filter((way) => ctrlJson[way] !== undefined);
    return () =>
      accessoryReports(state, plcCode, Object.fromEntries(ways.map((way) => [way, Number(ctrlJson[way])])));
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
  const acks = gateways.map(({ tiroCode }): ControlAck => {
    const vxiotToken = randomUUID();
    state.commands[vxiotToken] = { tiroCode, asked: 0, result: { moduleResult: '2' } };
    return { tiroCode, vxiotToken };
  });
  return ok(acks, '命令已发送', 'Command sent');
}

export const commandPaths: Handlers = {
  'POST /api/appcontrol/cmds/multiIuOuCtrl': (request: CloudRequest<ControlRequest>) => {
    const { state, body } = request;
    const gateways = addressees(request, body.ctrlList);
    const changes = body.ctrlList.flatMap((item, index) => changesOf(state, gateways[index], item));
    return accept(state, gateways, changes);
  },

  /** Switches off every indoor unit behind the gateways. */
  'POST /api/appcontrol/cmds/batchControl': (
    request: CloudRequest<{ homeId: number; controlList: { tiroCode: string }[] }>,
  ) => {
    const { state, body } = request;
    const gateways = addressees(request, body.controlList);
    const units = gateways.flatMap(({ iuList }) => iuList ?? []);
    return accept(
      state,
      gateways,
      units.map(
        ({ iuId }) =>
          () =>
            unitReports(state, iuId, { iu28Onoff: 0 }),
      ),
    );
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
    const offline = data.filter(({ online }) => !online);
    if (!offline.length) return ok(data, '室外机已恢复在线', 'The outdoor unit is online again');
    const names = offline.map(({ tiroCode }) => nameOf(state, tiroCode)).join('、');
    throw new Refusal(
      '209',
      `${names}已离线，请检查电源和信号`,
      `${names} is offline. Check its power and signal`,
      data,
    );
  },
};

function nameOf(state: CloudState, tiroCode: string): string {
  const gateways = state.homes.flatMap(({ deviceList }) => deviceList ?? []);
  return gateways.find((gateway) => gateway.tiroCode === tiroCode)?.tiroName ?? tiroCode;
}
