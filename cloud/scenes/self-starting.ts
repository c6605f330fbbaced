/*
 * Works out which timed scenes, linkage scenes and off timers have come due by a given moment, and
 * carries them out on the shared state. Timed scenes go first, then linkage scenes; the off timers
 * come last and see whatever both have left in the state. `timedRuns` remembers the minute each
 * scene ran for, so a second look at the same moment runs nothing twice.
 */
import type { HomeDetail, SmartScene } from '../../src/core/records/home.ts';
import { currentTime } from '../clock.ts';
import { accessoryReports, type CloudState } from '../state.ts';
import { runScene } from './actions.ts';
import { runLinkageScenes } from './linkage.ts';

/** When the rule last named a minute; nothing for a scene without a rule. */
function lastMinuteOf({ timeRule }: SmartScene, now: number): number | undefined {
  const [, minutes, hours, days] = timeRule?.split(' ') ?? [];
  if (!days) return undefined;
  // Eight days, not seven: on Monday at 07:00 a rule for Mondays at 08:00 last came up a week ago.
  const lastWeek = Array.from({ length: 8 }, (_, back) => {
    const day = new Date(now);
    day.setDate(day.getDate() - back);
    day.setHours(Number(hours), Number(minutes), 0, 0);
    return day;
  });
  // `getDay` gives 0 for Sunday, which a rule writes as 7; a lone "0" fits any day.
  const isNamed = (day: Date) => days === '0' || days.split(',').includes(String(day.getDay() || 7));
  return lastWeek.find((day) => day.getTime() <= now && isNamed(day))?.getTime();
}

function runTimedScenes(state: CloudState, home: HomeDetail, now: number): void {
  const due = (home.smartList ?? [])
    .filter(({ openFlg }) => String(openFlg) === '1')
    .map((scene) => ({ scene, at: lastMinuteOf(scene, now) ?? 0 }))
    .filter(({ scene, at }) => at > Math.max(Number(scene.updateTime), state.timedRuns[scene.smartId] ?? 0));
  // Oldest first, so the latest scene has the last word on a shared device.
  for (const { scene, at } of due.toSorted((one, other) => one.at - other.at)) {
    runScene(state, home, scene);
    state.timedRuns[scene.smartId] = at;
    if (scene.timeRule?.endsWith(' 0')) Object.assign(scene, { openFlg: '0', updateTime: now });
  }
}

function runOffTimers(state: CloudState, now: number): void {
  for (const { plcCode, way, due } of state.offTimers) {
    if (due <= now && state.accessories[plcCode]) accessoryReports(state, plcCode, { [way]: 0 });
  }
  state.offTimers = state.offTimers.filter(({ due }) => due > now);
}

/** Does what has become due. The stand-in keeps no clock of its own: it catches up whenever somebody looks. */
export function runDueScenes(state: CloudState, home: HomeDetail, now = currentTime()): void {
  runTimedScenes(state, home, now);
  runLinkageScenes(state, home, now);
  runOffTimers(state, now);
}
