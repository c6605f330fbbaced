import type { IuControlJson, PlcControlJson } from '../../src/core/records/command.ts';
import type { HomeDetail, PlcRecord, SmartScene } from '../../src/core/records/home.ts';
import type { IuFunctionRecord, IuStatusRecord } from '../../src/core/records/unit.ts';
import { MINUTE } from '../china-time.ts';
import { currentTime } from '../clock.ts';
import { accessoriesBehind, unitsBehind } from '../devices-of.ts';
import { waysOf } from '../sample/build.ts';
import { accessoryReports, unitReports, type CloudState } from '../state.ts';
import { react, temperatureRange } from '../unit.ts';

/** A way that a scene switched on for some minutes. */
export interface OffTimer {
  plcCode: string;
  way: string;
  due: number;
}

/** A scene sets what a unit can do and passes over the rest, which would make it refuse a command of its own. */
export function reactToScene(
  unit: IuFunctionRecord,
  status: IuStatusRecord,
  action: IuControlJson,
): Partial<IuStatusRecord> {
  const change: Partial<IuStatusRecord> = {};
  const attempt = (command: IuControlJson) => {
    const reaction = react(unit, { ...status, ...change }, command);
    if (typeof reaction !== 'string') Object.assign(change, reaction);
  };
  for (const field of ['onoff', 'mode', 'wind', 'temp', 'humi'] as const) {
    const value = parseFloat(String(action[field]));
    if (!Number.isNaN(value)) attempt({ [field]: value });
  }
  for (const louvre of ['adCtrl1', 'adCtrl2'] as const) {
    if (/^\d$/.test(String(action[louvre]))) attempt({ [louvre]: String(action[louvre]) });
  }
  const { iu29Mode, iu31Temp } = { ...status, ...change };
  if (action.tempUp && iu31Temp !== undefined) {
    attempt({ temp: Math.min(iu31Temp + Number(action.tempUp), temperatureRange(unit, iu29Mode).max) });
  }
  return change;
}

/** Sets the ways that are named. One that comes on with minutes goes off after them, unless it is set again first. */
export function switchWays(state: CloudState, { plcCode, plcType }: PlcRecord, action: PlcControlJson): void {
  const ways: string[] = (waysOf[plcType] ?? []).filter((way) => action[way] !== undefined);
  const valueOf = (field: string) => Number(action[field as keyof PlcControlJson] ?? 0);
  accessoryReports(state, plcCode, Object.fromEntries(ways.map((way) => [way, valueOf(way)])));
  state.offTimers = [
    ...state.offTimers.filter((timer) => timer.plcCode !== plcCode || !ways.includes(timer.way)),
    ...ways
      .filter((way) => valueOf(way) && valueOf(`${way}Minute`))
      .map((way) => ({ plcCode, way, due: currentTime() + valueOf(`${way}Minute`) * MINUTE })),
  ];
}

const gatewaysInReach = (state: CloudState, { deviceList = [] }: HomeDetail) =>
  deviceList.filter(({ tiroCode }) => !state.offlineGateways.includes(tiroCode));

/** The units of a scene that are still in the home and can be reached, each with its state and its action. */
export function unitsInReach(state: CloudState, home: HomeDetail, scene: SmartScene) {
  const units = unitsBehind(gatewaysInReach(state, home));
  return (scene.iuList ?? []).flatMap(({ iuId, ctrlJson }) => {
    const unit = units.find((one) => one.iuId.toUpperCase() === iuId.toUpperCase());
    const status = state.units[iuId.toUpperCase()];
    return unit && status ? [{ unit, status, ctrlJson }] : [];
  });
}

/** Runs a scene that nobody tapped: what cannot be reached is left out. */
export function runScene(state: CloudState, home: HomeDetail, scene: SmartScene): void {
  for (const { unit, status, ctrlJson } of unitsInReach(state, home, scene)) {
    unitReports(state, unit.iuId, reactToScene(unit, status, ctrlJson ?? {}));
  }
  const accessories = accessoriesBehind(gatewaysInReach(state, home));
  for (const { plcCode, ctrlJson } of scene.plcList ?? []) {
    const accessory = accessories.find((one) => one.plcCode === plcCode);
    if (accessory && state.accessories[plcCode]?.onlineFlg) switchWays(state, accessory, ctrlJson ?? {});
  }
}
