/*
 * Runs the scenes of the cloud directly on its state, with neither a server nor a browser. Each
 * test changes a sample scene in place, starts it or asks with catchUp what is due at a given
 * moment, and then reads the units and accessories that it should have changed.
 */
import { expect, test } from '@playwright/test';
import { monitorReports } from '../cloud/air.ts';
import { runScene } from '../cloud/scenes/actions.ts';
import { runDueScenes } from '../cloud/scenes/self-starting.ts';
import { freshState, type CloudState } from '../cloud/state.ts';

const SOFA = '8615000410010010000';
const BED = '8615000410010010001';
const MINUTE = 60_000;

let state: CloudState;
const scene = (name: string) => state.homes[0].smartList!.find(({ smartName }) => smartName === name)!;
const catchUp = (now?: number) => runDueScenes(state, state.homes[0], now);

test.beforeEach(() => void (state = freshState()));

test('a scene sets what each unit can do, and its lamp goes off after its minutes', () => {
  const leave = scene('安心离家');
  const [sofa, bed] = leave.iuList!;
  const [lamp] = leave.plcList!;
  sofa.ctrlJson = { mode: 4, temp: 22, afCtrl: '1111111111111111', adCtrl1: '5', adCtrl2: '-' };
  // Values out of reach are fitted here, not refused: wind 7 becomes 3 on this unit, though a
  // direct command with 4 is turned down.
  bed.ctrlJson = { onoff: 0, wind: 7, tempUp: 2 };
  lamp.ctrlJson = { onoffLamp1: 1, onoffLamp2: 1, onoffLamp2Minute: 30 };
  runScene(state, state.homes[0], leave);
  expect(state.units[SOFA]).toMatchObject({
    iu29Mode: 4,
    iu31Temp: 22,
    iu33Ad1: '5',
    iu33Ad2: '1',
    iu36: '0'.repeat(16),
  });
  expect(state.units[BED]).toMatchObject({ iu28Onoff: 0, iu30Wind: 3, iu31Temp: 28 });
  catchUp(Date.now() + 29 * MINUTE);
  expect(state.accessories[lamp.plcCode].onoffLamp2).toBe(1);
  catchUp(Date.now() + 31 * MINUTE);
  expect(state.accessories[lamp.plcCode]).toMatchObject({ onoffLamp1: 1, onoffLamp2: 0 });
});

// Under day 0 the scene runs once and its openFlg goes to 0.
for (const [days, runs, openFlg] of [
  ['1', 1, '1'],
  ['2,3', 0, '1'],
  ['0', 1, '0'],
] as const) {
  test(`a scene for the days "${days}" runs ${runs} times on a Monday`, () => {
    const due = new Date(2030, 0, 7, 7, 30).getTime();
    const timed = Object.assign(scene('周末晨起'), {
      timeRule: `0 30 07 ${days}`,
      updateTime: due - 60 * MINUTE,
    });
    const unit = state.units[timed.iuList![0].iuId];
    // The unit is switched off before each look, so a 1 means that this very moment ran the scene.
    // For day 1 that gives 0, 1, 0: not a millisecond early, and not again a minute later.
    const seen = [due - 1, due, due + MINUTE].map((now) => {
      unit.iu28Onoff = 0;
      catchUp(now);
      return unit.iu28Onoff;
    });
    expect([seen, timed.openFlg]).toEqual([[0, runs, 0], openFlg]);
  });
}

test('a linkage scene follows its monitor inside its hours', () => {
  // Seconds since midnight: 30 hours is six the next morning, so 3:00 counts and 12:00 does not.
  // At 18 degrees the scene starts, at 21 it holds, at 22 the old settings return.
  const winter = Object.assign(scene('冬季智能场景'), { effectFrom: 22 * 3600, effectTo: 30 * 3600 });
  winter.boxSceneJson!.endBehaviour = 'RESTORE';
  const sofaAt = (hour: number, temp: number) => {
    monitorReports(state, winter.boxCode!, { temp });
    catchUp(new Date().setHours(hour));
    return [state.units[SOFA].iu29Mode, state.units[SOFA].iu31Temp].join();
  };
  expect([sofaAt(12, 15), sofaAt(3, 19), sofaAt(3, 18), sofaAt(3, 21), sofaAt(23, 22)]).toEqual([
    ...['1,25', '1,25'],
    ...['4,20', '4,20'],
    '1,25',
  ]);
});
