import type { HomeDetail, SmartScene } from '../../src/core/records/home.ts';
import type { BoxConditions, ReadingField } from '../../src/core/records/linkage.ts';
import type { IuStatusRecord } from '../../src/core/records/unit.ts';
import { airOf, type AirReadings } from '../air.ts';
import { unitReports, type CloudState } from '../state.ts';
import { runScene, unitsInReach } from './actions.ts';

const DAY = 86_400;

/** By `iuId`, what the units of a linkage scene did before it started them. */
export type Before = Record<string, Partial<IuStatusRecord>>;

/** Levels count from 1; each ends at its bound. */
const levelOf = (value: number, bounds: number[]) => 1 + bounds.filter((bound) => value > bound).length;

const READ: Record<ReadingField, (air: AirReadings) => number> = {
  qp_temp: ({ temp }) => temp,
  qp_humi: ({ humi }) => humi,
  qp_pm25Level: ({ pm25 }) => levelOf(pm25, [35, 75, 115, 150, 250]),
  qp_co2Level: ({ co2 }) => levelOf(co2, [1000, 2000, 3000]),
  qp_pm100Level: ({ pm100 }) => levelOf(pm100, [50, 150, 250, 350, 420]),
  qp_tvocLevel: ({ tvoc }) => levelOf(tvoc, [0.3, 1, 3, 9]),
};

function holds(rule: BoxConditions | undefined, air: AirReadings): boolean {
  const met = rule?.conditions.map(({ field, cmp, value }) =>
    cmp === 'ge' ? READ[field](air) >= value : READ[field](air) <= value,
  );
  return !!met?.length && (rule?.join === 'AND' ? met.every(Boolean) : met.some(Boolean));
}

/** The window's last minute belongs to it. */
function isInWindow({ effectFrom = 0, effectTo = DAY }: SmartScene, now: number): boolean {
  const minute = new Date(now).getHours() * 3600 + new Date(now).getMinutes() * 60;
  return [minute, minute + DAY].some((second) => effectFrom <= second && second <= effectTo);
}

function start(state: CloudState, home: HomeDetail, scene: SmartScene): void {
  state.linkageRuns[scene.smartId] = Object.fromEntries(
    unitsInReach(state, home, scene).map(({ unit, status: { iu28Onoff, iu29Mode, iu30Wind, iu31Temp } }) => [
      unit.iuId,
      { iu28Onoff, iu29Mode, iu30Wind, iu31Temp },
    ]),
  );
  runScene(state, home, scene);
}

function stop(state: CloudState, home: HomeDetail, scene: SmartScene, before: Before): void {
  delete state.linkageRuns[scene.smartId];
  const { endBehaviour } = scene.boxSceneJson ?? {};
  if (endBehaviour === 'RETAIN') return;
  for (const { unit } of unitsInReach(state, home, scene)) {
    unitReports(state, unit.iuId, endBehaviour === 'RESTORE' ? before[unit.iuId] : { iu28Onoff: 0 });
  }
}

/** A scene starts its units once, and is ready again when it has stopped them or was switched off. */
export function runLinkageScenes(state: CloudState, home: HomeDetail, now: number): void {
  for (const scene of home.smartList ?? []) {
    const { boxCode, boxSceneJson, smartId } = scene;
    if (String(scene.openFlg) !== '1') delete state.linkageRuns[smartId];
    else if (boxCode && state.monitors[boxCode]?.onlineFlg && isInWindow(scene, now)) {
      const { readings } = airOf(state, boxCode);
      const before = state.linkageRuns[smartId];
      // Where a reading meets both rules the start holds, or the units would go on and off for ever.
      if (holds(boxSceneJson?.condBegin, readings)) {
        if (!before) start(state, home, scene);
      } else if (before && holds(boxSceneJson?.condEnd, readings)) {
        stop(state, home, scene, before);
      }
    }
  }
}
