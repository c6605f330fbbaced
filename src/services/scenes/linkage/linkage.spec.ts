/*
 * Covers a linkage draft from the rows offered for its start and stop to the record that is stored
 * and the times it runs between. Most cases build a draft with the helpers below, start first and
 * stop second, because the choices of a stop are derived from the start. They then compare the
 * Chinese summaries, in which start conditions are joined by "or" and stop conditions by "and".
 * Later cases begin from a stored scene instead and check what loading, changing units and a
 * change made elsewhere do to it.
 */
import type { SmartScene } from '../../../core/records/home';
import type { LinkageUnit } from '../../../core/records/linkage';
import { type LinkageType, rowOf } from './air-box-linkage-tables';
import {
  type LinkageDraft,
  asStored,
  followed,
  loaded,
  missingRule,
  rowsOfStart,
  rowsOfStop,
  summary,
  withStart,
  withStop,
  withUnits,
  withoutUnit,
} from './linkage-draft';
import { type LinkageRows, startRows, stepped, stopRows } from './setting-rows';
import { windowInSeconds, windowOf } from './time-window';

const unit = (more: Partial<LinkageUnit> = {}) =>
  ({
    iuId: 'A',
    coldMin: 16,
    coldMax: 32,
    heatMin: 16,
    heatMax: 30,
    modbus21: '11111000',
    ...more,
  }) as LinkageUnit;
/**
 * Where every unit has this, the fan speed cases offer the automatic speed as well.
 */
const AUTO = { modbus20: '0000000000010000' };
/**
 * Under this unit the loading case raises a cooling temperature of 17 to 18 and lowers a heating
 * one of 30 to 27.
 */
const NARROWED = { modbus5766: `${'0000'.repeat(6)}0023` };

/**
 * With the default model the third level of a cleaning scene is TVOC; '1203' puts PM10 there.
 */
const sources = (draft: LinkageDraft, subType = '1201') => ({
  ...{ sceneType: draft.type, subType, units: draft.units },
  ...{ start: rowsOfStart(draft), stop: rowsOfStop(draft) },
});
/** The rows as the user leaves them: the conditions at these levels, without those at 0. */
const setTo = ({ cond, set }: LinkageRows, levels: number[]) => ({
  cond: cond.map((row, index) => rowOf(row.index, levels[index] ?? row.level)).filter(({ level }) => level),
  set,
});
/**
 * Levels go by position. One that is not given keeps the level of its row, and a 0 drops the
 * condition.
 */
const start = (draft: LinkageDraft, ...levels: number[]) =>
  withStart(draft, setTo(startRows(sources(draft)), levels));
/**
 * Needs a draft that has its start, since stopRows counts from the start levels and takes a
 * missing one as 0.
 */
const stop = (draft: LinkageDraft, ...levels: number[]) =>
  withStop(draft, setTo(stopRows(sources(draft)), levels));
const fresh = (type: LinkageType, units = [unit()]): LinkageDraft => ({ type, units });
const texts = (draft: LinkageDraft) => [summary(rowsOfStart(draft), '或'), summary(rowsOfStop(draft), '且')];

describe('the start and the stop of a linkage scene', () => {
  it.each([
    ['H', '温度低于20℃，制热，26℃，低风', '温度高于23℃，关机', 'le', 'ge'],
    ['J', '湿度高于60%，除湿，26℃，低风', '湿度低于40%，关机', 'ge', 'le'],
    [
      'K',
      'PM2.5中度污染 或 CO₂浓度较高 或 TVOC浓度较高，开机净化',
      'PM2.5良 且 CO₂正常 且 TVOC良，关机',
      'ge',
      'le',
    ],
  ] as const)('of type %s have their defaults', (type, openDes, closeDes, ...directions) => {
    // For H the start of 20 would allow a stop from 21, but the default is never below 23. For J
    // it is the smaller of 40 and 59.
    const draft = stop(start(fresh(type)));
    expect(texts(draft)).toEqual([openDes, closeDes]);
    const { condBegin, condEnd } = asStored(draft).boxSceneJson!;
    expect([condBegin!.conditions[0].cmp, condEnd!.conditions[0].cmp]).toEqual(directions);
  });

  // G at 26 could stop at 25 but proposes 23; at 23 only 22 and lower remain, so it proposes 22.
  // For K the stop level is at most one below the start, though not under 1 unless the start has
  // no such level.
  it.each([
    ['G', 26, 23, [16, 25]],
    ['G', 23, 22, [16, 22]],
    ['G', 16, 16, [undefined, undefined]],
    ['H', 28, 29, [29, 30]],
    ['J', 38, 37, [35, 37]],
    ['K', 1, '优', ['无', '优']],
    ['K', 4, '良', ['无', '轻度污染']],
    ['K', 0, '无', ['无', '无']],
  ] as const)(
    'of type %s, started at %i, stop at %s and only beyond the start',
    (type, level, value, ends) => {
      const [row] = stopRows(sources(start(fresh(type), level))).cond;
      // G at 16 would have to stop at 15 or lower, which no unit offers: the range is empty and
      // both ends are undefined, while the value stays at 16.
      expect([row.value, row.range[0], row.range.at(-1)]).toEqual([value, ...ends]);
    },
  );

  it('measure PM10 on a lite monitor, and bring back a level that was left out', () => {
    // The zeros leave only PM2.5 in the draft. The rows are then filled up to three from the
    // model, and those the draft lacks show as none and not with their defaults.
    const { cond } = startRows(sources(start(fresh('K'), 2, 0, 0), '1203'));
    expect(cond.map(({ name, value }) => name + value)).toEqual(['PM2.5良', 'CO₂无', 'PM10无']);
  });

  it.each([
    [[{}], '低风 中风 高风'],
    [[AUTO], '低风 中风 高风 自动'],
    [[{ ...AUTO, modbus21: '11111110' }], '自动'],
    [[{}, { modbus21: '11111100' }, { modbus21: '11101110' }], '中风 高风'],
    [[{ modbus21: '00011111' }, { modbus21: '11101111' }], '微风 超低风'],
  ])('offer the fan speeds that the units share (%#)', (units, speeds) => {
    // Narrowing the choices leaves the value alone, so low speed still shows in the cases where
    // the units do not share it.
    const wind = startRows(sources(fresh('G', units.map(unit)))).set[2];
    expect([wind.value, wind.range.join(' ')]).toEqual(['低风', speeds]);
  });

  it('step within the choices, and not at all from a value outside them', () => {
    const { cond, set } = startRows(sources(fresh('G', [unit({ coldMax: 26, modbus21: '11111100' })])));
    // The condition stands at 26, the top of its range, so a step up leaves it there. Low speed,
    // 3, is not among the speeds of this unit and has no place to step from.
    expect([stepped(cond[0], -1).level, stepped(cond[0], 1).level, stepped(set[2], 1).level]).toEqual([
      25, 26, 3,
    ]);
  });

  // A new start of 27 pushes a stop of 27 down to 26. At the limit of the units or of the humidity
  // scale both may meet, as with 16, 30 and 35. A pollutant that leaves the start leaves the stop
  // too; in the last case CO₂ was the only one, so no stop remains and the scene counts as
  // incomplete.
  it.each([
    ['G', [28], [27], [27], '温度低于26℃，关机'],
    ['G', [28], [27], [16], '温度低于16℃，关机'],
    ['H', [18], [21], [22], '温度高于23℃，关机'],
    ['H', [18], [21], [30], '温度高于30℃，关机'],
    ['J', [60], [40], [35], '湿度低于35%，关机'],
    ['K', [4, 3, 4], [3, 1, 2], [1, 0, 4], 'PM2.5优 且 TVOC良，关机'],
    ['K', [4, 3, 4], [0, 1, 0], [4, 0, 4], ''],
  ] as const)('of type %s keep the stop beyond a new start (%#)', (type, first, stops, second, closeDes) => {
    const draft = start(stop(start(fresh(type), ...first), ...stops), ...second);
    expect(texts(draft)[1]).toBe(closeDes);
    expect(missingRule(draft)).toBe(closeDes ? undefined : '请设置停止设定');
  });
});

describe('the units of a linkage scene', () => {
  const stored = (type: string, ctrlJson: object, levels: number[]) => {
    // The first level becomes the start and the second the stop. An empty list leaves both
    // undefined, which is how a scene without rules is made.
    const [condBegin, condEnd] = levels.map((value) => ({ conditions: [{ field: 'qp_temp', value }] }));
    const boxSceneJson = { condBegin, condEnd, endBehaviour: 'RESTORE' };
    return { type, iuList: [{ ctrlJson }], boxSceneJson } as SmartScene;
  };

  it('bring the stored temperatures within their limits', () => {
    const [summer, winter] = [
      stored('G', { wind: 6, temp: 17, mode: 1 }, [20, 16]),
      stored('H', { temp: 30 }, [20, 29]),
    ];
    expect(texts(loaded(summer, [unit(NARROWED)]))).toEqual([
      '温度高于20℃，制冷，18℃，静音',
      '温度低于18℃，恢复联动前状态',
    ]);
    expect(texts(loaded(winter, [unit(NARROWED)]))).toEqual([
      '温度低于20℃，27℃',
      '温度高于27℃，恢复联动前状态',
    ]);
    expect(missingRule(loaded(stored('G', {}, []), [unit()]))).toBe('请设置启动设定');
  });

  it('keep the automatic fan speed only while all have it, and take the rules along when the last goes', () => {
    const draft = loaded(stored('G', { wind: 0 }, [28, 25]), [unit(AUTO)]);
    expect(asStored(withUnits(draft, [unit(AUTO)])).iuList![0].ctrlJson.wind).toBe(0);
    // One unit without the automatic speed is enough to replace 0 by 3, low speed.
    expect(asStored(withUnits(draft, [unit(AUTO), unit()])).iuList![0].ctrlJson.wind).toBe(3);
    // Without units the rules are not stored, yet the draft still words them, so choosing units
    // again finds them in place. Taking away the last unit with withoutUnit clears them from the
    // draft itself.
    expect(asStored(withUnits(draft, []))).toEqual({ iuList: [], boxSceneJson: {} });
    expect(texts(withUnits(draft, []))).toEqual(texts(draft));
    expect(texts(withoutUnit(draft, 'A'))).toEqual(['', '']);
  });

  it('and the rules take over what somebody else has changed, beside what is changed here', () => {
    const before = loaded(stored('G', { temp: 26 }, [28, 25]), [unit()]);
    const now = loaded(stored('G', { temp: 24 }, [29, 26]), [unit(), unit({ iuId: 'B' })]);
    expect(followed(before, before, now)).toEqual(now);
    // The user's start of 26 stands with its own 26℃ and the stop of 25, though the service now
    // has 29, 24 and 26. Only the units, untouched here, come from the newer scene.
    const ownStart = followed(start(before, 26), before, now);
    expect([ownStart.units.length, ...texts(ownStart)]).toEqual([
      2,
      '温度高于26℃，制冷，26℃，低风',
      '温度低于25℃，恢复联动前状态',
    ]);
    const ownUnits = followed(withUnits(before, [unit({ iuId: 'C' })]), before, now);
    expect([ownUnits.units[0].iuId, ...texts(ownUnits)]).toEqual(['C', ...texts(now)]);
  });
});

// An end before the start lies on the next day, so 06:00 becomes 30 hours. Equal times give a
// window of no length, not a whole day.
it.each([
  ['22:00', '06:00', 22 * 3600, 30 * 3600],
  ['08:00', '08:00', 8 * 3600, 8 * 3600],
])('the window from %s to %s is stored by the clock', (sTime, eTime, effectFrom, effectTo) => {
  expect(windowInSeconds({ sTime, eTime })).toEqual({ effectFrom, effectTo });
  expect(windowOf({ effectFrom, effectTo })).toEqual({ sTime, eTime });
});
