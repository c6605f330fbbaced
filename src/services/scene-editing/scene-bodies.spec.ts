/*
 * Exercises the path from stored or picked devices through a SceneDraft to the fault text or
 * request body. The helpers build entries with few fields, so each case states only what its
 * outcome depends on. Scene cases cover the checks before saving, the time rule, the choice
 * between stored home and entry, and off-timers. The last case loads a curve's unit beside a
 * dashboard card and compares what is shown with what is sent.
 */
import type { HomeDetail, SmartScene } from '../../core/records/home';
import type { PickedAccessory, SceneIuEntry, ScenePlcEntry } from '../../core/records/scene';
import type { IuCard } from '../home/device-card';
import { type EditedScene, curveBody, sceneBody, sceneFault } from './scene-bodies';
import { SceneDraft } from './scene-draft';
import { loadedUnits, pickedAccessories } from './scene-entries';

const unit = (fields: Partial<SceneIuEntry> = {}): SceneIuEntry => ({
  ...{ iuId: 'G1000a', tiroCode: 'G1', systemNo: '00', iuNo: '0a', deviceType: 'own', ctrlJson: {} },
  ...fields,
});
const accessory = (plcType: number, fields: Partial<ScenePlcEntry>) =>
  ({ tiroCode: 'G1', plcCode: `P${plcType}`, plcType, ctrlJson: {}, ...fields }) as ScenePlcEntry;

/**
 * Passing undefined for units keeps the one default unit, while [] leaves the scene with none,
 * which matters to types that need devices.
 */
function scene(type: string, units = [unit()], accessories: ScenePlcEntry[] = [], fields = {}): EditedScene {
  const draft = new SceneDraft(type);
  draft.iuList.set(units);
  draft.plcList.set(accessories);
  return { homeId: '7', smartId: 3, smartName: '午休', time: '08:30', days: [], draft, ...fields };
}

/**
 * The first record has the smartId and name of the default scene, so the cases also show that a
 * scene does not clash with itself.
 */
const others = [
  { smartId: 3, type: '5', smartName: '午休' },
  { smartId: 4, type: '5', smartName: '聚会' },
] as SmartScene[];
const many = <T>(count: number, one: T) => Array<T>(count).fill(one);

// The first fault in order wins: 33 units are reported before the blank in 'a b', and the blank
// before a length over 10. The same 33 units pass in type 'A', where these checks do not count.
// '聚会' passes in type '6' because only a scene of type '5' has that name.
it.each<[string | undefined, EditedScene]>([
  [undefined, scene('5')],
  [undefined, scene('6', undefined, [], { smartName: '聚会' })],
  [undefined, scene('A', many(33, unit()), [], { smartName: 'a b' })],
  [undefined, scene('7', [])],
  ['SCENE.SCENE_NAME_DUPLICATE', scene('5', undefined, [], { smartName: '聚会' })],
  ['SCENE.SCENE_IU_OVER32', scene('5', many(33, unit()), [], { smartName: 'a b' })],
  ['SCENE.SCENE_PLC_OVER50', scene('5', [], many(51, accessory(2, {})))],
  ['COMMON.ERROR_EMOJI', scene('7', [], [], { smartName: 'a blank in it' })],
  ['SCENE.VALID_NAME', scene('7', [], [], { smartName: '12345678901' })],
  ['请重新选择时间', scene('C', [], [], { time: '' })],
  ['SERVE.ADD_FAIL_4', scene('6', [])],
])('judges a scene before it is saved: %s', (fault, edited) =>
  expect(sceneFault(edited, others)).toBe(fault),
);

// Type '1' gets no timeRule at all, '5' and '7' get an empty one, and only 'C' has its 08:30
// written out.
it('sends a time rule with the types that may have one', () => {
  const rules = ['1', '5', '7', 'C'].map((type) => sceneBody(scene(type), undefined).timeRule);
  expect(rules).toEqual([undefined, '', '', '0 30 08 0']);
});

// The entry has no modbus20 of its own, so only the stored record can bring in the louvre fields.
// The ids differ in case and must still match. The strict comparison also proves that the null
// adCtrl2 is left out rather than sent.
it('takes louvres and gateway from the stored home, else from the entry', () => {
  const edited = scene('5', [unit({ onoff: '1', mode: '4', modbus19: '0101', adCtrl1: '3', adCtrl2: null })]);
  const iuList = [{ iuId: 'G1000A', modbus20: '0000000000000001' }];
  const home = { deviceList: [{ tiroCode: 'G1', type: '2', iuList }] } as HomeDetail;
  const settings = { tempUp: 0, tempDown: 0, onoff: 1, mode: 4 };
  const sent = (stored?: HomeDetail) =>
    sceneBody(edited, stored).iuList.map(({ smartId, deviceType, ctrlJson }) => [
      smartId,
      deviceType,
      ctrlJson,
    ]);
  expect(sent(home)).toStrictEqual([[undefined, '2', { ...settings, afCtrl: '0101', adCtrl1: '3' }]]);
  expect(sent()).toStrictEqual([[3, 'own', settings]]);
});

it('sends only the raise and the power of a sun protection scene', () => {
  const edited = scene('D', [unit({ onoff: '1', mode: '1', temp: 26, ctrlJson: { tempUp: 3 } })]);
  expect(sceneBody(edited, undefined).iuList[0].ctrlJson).toStrictEqual({ tempUp: 3, tempDown: 0, onoff: 1 });
});

// Type 'B' ties the minutes to the switch: off gives 0 * 60 = 0 and on gives 1 * 60 = 60. Type '5'
// offers no off-timer for a socket, so its 90 minutes stay in both states.
it.each([
  ['B', { onoffPlug: 0, onoffPlugMinute: 0 }, { onoffPlug: 1, onoffPlugMinute: 60 }],
  ['5', { onoffPlug: 0, onoffPlugMinute: 90 }, { onoffPlug: 1, onoffPlugMinute: 90 }],
])('switches a socket off and on in a scene of type %s', (type, off, on) => {
  const socket = accessory(9, { ctrlJson: { onoffPlug: 1, onoffPlugMinute: 90 } });
  const edited = scene(type, [], [socket]);
  // Both rounds change the same socket, so the second starts from the off state that the first
  // left.
  for (const expected of [off, on]) {
    edited.draft.changeType(socket, 1);
    expect(sceneBody(edited, undefined).plcList[0].ctrlJson).toEqual(expected);
  }
});

// With no card each way falls back to 0, so the result still names all three ways.
it('starts a lamp that the dashboard does not know with every way off', () => {
  const picked = [{ plcCode: 'P', plcType: 4 } as PickedAccessory];
  const [{ ctrlJson }] = pickedAccessories(picked, { type: '5', smartId: 3, isCurve: false }, {});
  expect(ctrlJson).toEqual({ onoffLamp1: 0, onoffLamp2: 0, onoffLamp3: 0 });
});

it('shows what a curve leaves open for the morning as the unit is now, and saves only what belongs to a phase', () => {
  const card = {
    ...unit(),
    iuId: 'G1000A',
    iuName: '床头',
    iu28Onoff: 1,
    iu31Temp: 26,
    iu29Mode: 1,
  } as unknown as IuCard;
  // The action's mode 4 wins over the card's 1, while power and temperature, which the action
  // lacks, come from the card.
  const units = loadedUnits([unit({ ctrlPhase: 4, ctrlJson: { mode: 4 } })], { iuList: [card] });
  expect(units).toMatchObject([{ iuName: '床头', onoff: 1, temp: 26, mode: 4 }]);

  const { draft } = scene('F', units, [accessory(8, { ctrlPhase: 4 }), accessory(6, { ctrlPhase: 4 })]);
  const { iuList, plcList } = curveBody({ homeId: 7, curveName: '夜', draft }).curveDetail;
  // The card's values reached the entry but not its ctrlJson, so only mode 4 is sent. Accessory
  // type 8 has no part in phase 4 and drops out.
  expect([iuList[0].ctrlJson, plcList.map(({ plcType }) => plcType)]).toEqual([{ mode: 4 }, [6]]);
});
