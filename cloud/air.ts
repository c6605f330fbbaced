import { clamp, toDecimals } from '../src/core/numbers.ts';
import { currentTime } from './clock.ts';
import type { CloudState } from './state.ts';

/** What an air monitor measures. Each model has either `tvoc` or `pm100`, which is PM10. */
export interface AirReadings {
  temp: number;
  humi: number;
  pm25: number;
  pm100: number;
  co2: number;
  tvoc: number;
  cleanIndex: number;
}

export interface MonitorAir {
  readings: AirReadings;
  /** `status` is "1" while it charges. */
  battery: { percentage: number; status: string };
  /** "1" while its home is told of changes in the air. */
  remindFlg: string;
  /** The months that have a report, as "202205", the newest first. */
  reports: string[];
}

/** The air of an ordinary living room: each reading, how far it wanders from minute to minute, and its decimals. */
export const ORDINARY_AIR: Record<keyof AirReadings, { usual: number; sway: number; decimals: number }> = {
  temp: { usual: 25.4, sway: 0.3, decimals: 1 },
  humi: { usual: 58, sway: 1.5, decimals: 1 },
  pm25: { usual: 28, sway: 3, decimals: 0 },
  pm100: { usual: 46, sway: 4, decimals: 0 },
  co2: { usual: 860, sway: 40, decimals: 0 },
  tvoc: { usual: 0.21, sway: 0.03, decimals: 2 },
  cleanIndex: { usual: 88, sway: 2, decimals: 0 },
};
const READINGS = Object.keys(ORDINARY_AIR) as (keyof AirReadings)[];

/** A monitor that is online speaks up once a minute. */
const MONITOR_PERIOD = 60_000;

export function ordinaryAir(reports: string[] = []): MonitorAir {
  const readings = {} as AirReadings;
  for (const reading of READINGS) readings[reading] = ORDINARY_AIR[reading].usual;
  return { readings, battery: { percentage: 82, status: '0' }, remindFlg: '0', reports };
}

/** A value as the monitor would send it. */
export function measured(reading: keyof AirReadings, value: number): number {
  const most = reading === 'cleanIndex' || reading === 'humi' ? 100 : Infinity;
  const least = reading === 'temp' ? -Infinity : 0;
  return toDecimals(clamp(value, least, most), ORDINARY_AIR[reading].decimals);
}

/** What a monitor reports now. */
export function airOf(state: CloudState, boxCode: string): MonitorAir {
  letAirMove(state, boxCode);
  return state.air[boxCode];
}

/** Makes up for the reports that a monitor has sent since anybody asked. A new one begins with ordinary air. */
export function letAirMove(state: CloudState, boxCode: string): void {
  const { readings } = (state.air[boxCode] ??= ordinaryAir());
  const status = state.monitors[boxCode];
  if (!status?.onlineFlg || currentTime() - status.timestamp <= MONITOR_PERIOD) return;
  const swing = Math.sin(currentTime() / MONITOR_PERIOD) - Math.sin(status.timestamp / MONITOR_PERIOD);
  for (const reading of READINGS) {
    readings[reading] = measured(reading, readings[reading] + swing * ORDINARY_AIR[reading].sway);
  }
  status.timestamp = currentTime();
}

/** A monitor reports other readings. They stay as they are for a minute, and wander around them afterwards. */
export function monitorReports(state: CloudState, boxCode: string, change: Partial<AirReadings>): void {
  Object.assign(airOf(state, boxCode).readings, change);
  const status = state.monitors[boxCode];
  status.timestamp = Math.max(currentTime(), status.timestamp + 1);
}
