/*
 * Answers the app's regular question of what has changed in a home. Due timers and scenes run
 * first, and what they change at once can be part of the same reply. Then units, accessories and
 * monitors are compared with the timestamps that the app sent, and only newer records of this home
 * are returned. A list that the query leaves out stays undefined in the reply.
 */
import type { StatusQuery } from '../../src/core/records/command.ts';
import type { HomeDetail, PlcStatusRecord, StatusReply } from '../../src/core/records/home.ts';
import { letAirMove } from '../air.ts';
import { currentTime } from '../clock.ts';
import { accessoriesBehind } from '../devices-of.ts';
import { ok, type CloudRequest, type Handlers } from '../routing.ts';
import { letGatewayWork, takeTheirTime } from '../gateway-work.ts';
import { runDueScenes } from '../scenes/self-starting.ts';
import { accessoryReports, type CloudState, type MonitorStatus } from '../state.ts';
import { homeOf } from './homes.ts';

function changedUnits(
  state: CloudState,
  home: HomeDetail,
  query: Partial<StatusQuery>,
): StatusReply['statusList'] {
  return query.iuIdList?.flatMap(({ tiroCode, iuIds }) => {
    const gateway = home.deviceList?.find((device) => device.tiroCode === tiroCode);
    if (!gateway) return [];
    // With this flag set, the gateway is reported whatever the timestamps say, and without values
    // for its units.
    if (String(gateway.otaFlg) === '1') return [{ tiroCode, otaFlg: '1', values: [] }];
    const values = iuIds.flatMap(({ iuId, timestamp }) => {
      const status = state.units[iuId.toUpperCase()];
      // The unit must belong to the gateway it was asked under. The comparison is strict: with 500
      // sent, a record of 500 is left out and one of 501 is returned.
      return status?.tiroCode === tiroCode && status.roundTime > timestamp ? [status] : [];
    });
    return values.length ? [{ tiroCode, otaFlg: '0', values }] : [];
  });
}

function changedAccessories(
  state: CloudState,
  home: HomeDetail,
  query: Partial<StatusQuery>,
): PlcStatusRecord[] | undefined {
  return query.plcList?.flatMap(({ plcCode, timestamp }) => {
    const status = state.accessories[plcCode];
    // An unknown `plcCode` has no status, and undefined equals no gateway's code, so the line
    // below does not read from a missing record.
    const isHere = home.deviceList?.some(({ tiroCode }) => tiroCode === status?.tiroCode);
    return isHere && status.timestamp > timestamp ? [status] : [];
  });
}

function changedMonitors(
  state: CloudState,
  home: HomeDetail,
  query: Partial<StatusQuery>,
): MonitorStatus[] | undefined {
  return query.boxList?.flatMap(({ boxCode, timestamp }) => {
    const status = state.monitors[boxCode];
    if (!status || !home.boxList?.some((box) => box.boxCode === boxCode)) return [];
    // Runs before the comparison, so that a timestamp it renews counts in this reply, and only for
    // monitors of this home.
    letAirMove(state, boxCode);
    return status.timestamp > timestamp ? [status] : [];
  });
}

/** Switches what the simple timers that are due were set to switch. */
export function runSimpleTimers(state: CloudState, home: HomeDetail): void {
  for (const accessory of accessoriesBehind(home.deviceList)) {
    for (const way of [1, 2, 3, 4] as const) {
      // A timer without a time is compared as Infinity and never falls due.
      const isDue =
        accessory[`timerSimpleFlg${way}`] === '1' &&
        (accessory[`timerSimpleTime${way}`] ?? Infinity) <= currentTime();
      if (!isDue) continue;
      // Cleared before the work starts, so that the next request does not run the timer again
      // while the gateway may still be busy.
      accessory[`timerSimpleFlg${way}`] = '0';
      // The change belongs to the same channel as the timer: way 2 takes `ctrlJson2`, or an empty
      // change if there is none. It is read now, even if the report comes later.
      const { plcCode, tiroCode, [`ctrlJson${way}` as const]: change = {} } = accessory;
      const report = () => accessoryReports(state, plcCode, change);
      // The report is handed over as a function, so that `letGatewayWork` decides when it runs;
      // otherwise it takes effect at once.
      if (takeTheirTime(state)) letGatewayWork(state, tiroCode, report);
      else report();
    }
  }
}

export const statusPaths: Handlers = {
  'POST /api/appstatus/homes/:homeId/status': (request: CloudRequest<Partial<StatusQuery>>) => {
    const { state, body } = request;
    const home = homeOf(request);
    runSimpleTimers(state, home);
    runDueScenes(state, home);
    const reply: StatusReply = {
      statusList: changedUnits(state, home, body),
      plcStatusList: changedAccessories(state, home, body),
      boxStatusList: changedMonitors(state, home, body),
    };
    return ok(reply);
  },
};
