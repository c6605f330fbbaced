import type { ControlResult } from '../src/core/records/command.ts';
import type { HomeDetail, OtaStrategy, PlcStatusRecord, WeatherRecord } from '../src/core/records/home.ts';
import type { UserInfo, UserPolicy, VersionInfo } from '../src/core/records/session.ts';
import type { DaySleepReport } from '../src/core/records/sleep.ts';
import type { IuStatusRecord } from '../src/core/records/unit.ts';
import type { MonitorAir } from './air.ts';
import { currentTime } from './clock.ts';
import { sampleAccounts, samplePolicies, sampleRelease } from './sample/accounts.ts';
import { sampleFirmware } from './sample/firmware.ts';
import { sampleHomes } from './sample/homes.ts';
import { type BindingState, sampleBinding } from './sample/installations.ts';
import { type ProductState, sampleProducts } from './sample/products.ts';
import { type ServiceOrderState, sampleServiceOrders } from './sample/service-orders.ts';
import { sampleAir } from './sample/show-flat.ts';
import { sampleWeather } from './sample/weather.ts';
import type { OffTimer } from './scenes/actions.ts';
import type { Before } from './scenes/linkage.ts';

export interface Account {
  user: UserInfo;
  password: string;
  /** The version of the terms that the user last agreed to; an older one brings them up again at sign-in. */
  policyVersion: number;
  /** The sign-in offers the proactive after-sales service until the user has answered. */
  offerService?: boolean;
  /** The password or the number was changed, which keeps the account from being cancelled. */
  hasNewCredentials?: boolean;
}

export interface MonitorStatus {
  boxCode: string;
  timestamp: number;
  onlineFlg: number;
}

/** Everything that the service knows: plain records, to be read and changed by tests. */
export interface CloudState extends BindingState, ProductState, ServiceOrderState {
  accounts: Account[];
  /** Session token to user id. */
  sessions: Record<string, number>;
  /** The SMS code last sent to a phone number. */
  smsCodes: Record<string, string>;
  /** By type; "1" holds the terms of use. */
  policies: Record<string, UserPolicy>;
  /** The newest app for Android. */
  release: Required<VersionInfo>;
  /** A home belongs to the users in its `userList`. */
  homes: HomeDetail[];
  /** The id of the home that was created last. None is given twice. */
  lastHomeId: number;
  /** By `nameKey`, the names that members have given a home for themselves. */
  ownHomeNames: Record<string, string>;
  /** By their token. */
  invitations: Record<string, { homeId: number; madeAt: number }>;
  /** What the indoor units last reported, by `iuId` in upper case. Change them with `unitReports`. */
  units: Record<string, IuStatusRecord>;
  /** What the accessories last reported, by `plcCode`. Change them with `accessoryReports`. */
  accessories: Record<string, PlcStatusRecord>;
  monitors: Record<string, MonitorStatus>;
  /** What the air monitors measure, by `boxCode`. Read it with `airOf`, change it with `monitorReports`. */
  air: Record<string, MonitorAir>;
  /** The nights that stand in place of those that are made up. Put one in with `pillowReports`. */
  nights: Record<string, DaySleepReport | null>;
  /** The codes of the gateways that cannot be reached. */
  offlineGateways: string[];
  /** By region code; other regions have the weather of "". */
  weather: Record<string, WeatherRecord>;
  firmware: OtaStrategy[];
  /** By scene id, the minute for which a timed scene last ran. */
  timedRuns: Record<string, number>;
  /** By scene id, the linkage scenes that have started their units. */
  linkageRuns: Record<string, Before>;
  offTimers: OffTimer[];
  /** By `vxiotToken`: how often the result of a command was asked for, when it is there, and what it will be. */
  commands: Record<string, { tiroCode: string; asked: number; doneAt: number; result: ControlResult }>;
  /** What units were told and have not reported yet, oldest first. */
  unitsToReport: { iuId: string; change: Partial<IuStatusRecord> }[];
  /**
   * Milliseconds until a device reports what a command changed. With a range each command takes its own time, a
   * gateway does one after the other, and the result is there only when the devices are done.
   */
  reactionTime: number | [least: number, most: number];
  /** By `tiroCode`, when a gateway will have done all that it was told. */
  busyUntil: Record<string, number>;
  /** How often a device took its own time. */
  worksDone: number;
  /** How often the result of a command is answered with "not finished" first. */
  unfinishedAnswers: number;
  /** Seconds between two looks of the leave-home reminder, which the sign-in tells the app. */
  leaveHomePeriod: number;
  /** Every request crosses a phone's network: see `phone-network.ts`. */
  hasPhoneNetwork: boolean;
  /** Chooses what is left to chance: the same number makes devices and network behave in the same way again. */
  seed: number;
}

export function freshState(): CloudState {
  const sample = sampleHomes();
  return {
    accounts: sampleAccounts(),
    sessions: {},
    smsCodes: {},
    policies: samplePolicies(),
    release: sampleRelease(),
    ...sample,
    lastHomeId: 2000,
    ownHomeNames: {},
    invitations: {},
    ...sampleBinding(sample),
    offlineGateways: [],
    air: sampleAir(),
    nights: {},
    weather: { '': sampleWeather() },
    firmware: sampleFirmware(),
    timedRuns: {},
    linkageRuns: {},
    offTimers: [],
    ...sampleServiceOrders(),
    ...sampleProducts(),
    commands: {},
    unitsToReport: [],
    reactionTime: 600,
    busyUntil: {},
    worksDone: 0,
    unfinishedAnswers: 1,
    leaveHomePeriod: 300,
    hasPhoneNetwork: false,
    seed: 1,
  };
}

/** A unit reports a change, so that the next status request brings it. */
export function unitReports(state: CloudState, iuId: string, change: Partial<IuStatusRecord>): void {
  const unit = state.units[iuId.toUpperCase()];
  Object.assign(unit, change, { roundTime: laterThan(unit.roundTime) });
}

export function accessoryReports(state: CloudState, plcCode: string, change: Partial<PlcStatusRecord>): void {
  const accessory = state.accessories[plcCode];
  Object.assign(accessory, change, { timestamp: laterThan(accessory.timestamp) });
}

/** Two reports or changes within a millisecond must still follow one another. */
export function laterThan(time: number): number {
  return Math.max(currentTime(), time + 1);
}
