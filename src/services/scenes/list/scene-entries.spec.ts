/*
 * Checks the pure functions behind the scene cards: how recommended and stored scenes merge, what
 * order is sent, and how a card words its time and picks its control.
 */
import { recommend } from '../recommended-scenes';
import { type SceneEntry, mergeScenes, orderItems, showRunType, timeLabels } from './scene-entries';

const own = (smartId: number | '', type: string, more: Partial<SceneEntry> = {}): SceneEntry => ({
  ...{ smartId, type, smartName: `${type}/${smartId}`, openFlg: '0', favoriteFlg: '0' },
  ...more,
});
const offered = recommend('12A', '12');

describe('the list of scenes', () => {
  it.each([
    ['offers what the home has not got', [own(1, '5'), own(2, 'A')], '安心离家 回家即享 5/1 A/2'],
    ['keeps the older sleep scene while it is the only one', [own(1, '4')], '安心离家 回家即享 元气复苏 4/1'],
    [
      'shows of one recommended type the older, or the later of equals',
      [5, 9, 5].map((updateTime, id) => own(id, '1', { updateTime })).concat(own(3, '5'), own(4, '5')),
      '回家即享 元气复苏 1/2 5/3 5/4',
    ],
  ])('%s', (_, stored, names) => {
    // Names of the form type/id are the home's own. Of three scenes of type 1 changed at 5, 9 and
    // 5, the one at 9 drops out and the last of the equals stays, 1/2; both of type 5 remain.
    expect(mergeScenes(offered, stored).map(({ smartName }) => smartName)).toEqual(names.split(' '));
  });

  it.each([
    [[], '110'],
    [[own(1, '5', { favoriteFlg: '1' })], '1111'],
    [[own(1, '5', { favoriteFlg: '1' }), own(2, '6', { favoriteFlg: '1' })], '10111'],
    [[own(1, '3')], '1010'],
  ])('stars the everyday scenes of a home that has hardly any favourites (%#)', (stored, flags) => {
    // With at most one favourite and no everyday scene of its own, types 1 and 2 are starred. Two
    // favourites, or an own scene of type 3, leave the recommended flags as they were.
    const merged = mergeScenes(recommend('12C', '1C'), stored);
    expect(merged.map(({ favoriteFlg }) => favoriteFlg).join('')).toBe(flags);
  });

  it('sends its order without placeholders and without made-up ids', () => {
    const scenes = [
      offered[0],
      own(7, '5'),
      own('', 'G'),
      own(8, 'C', { timeRule: '0 00 07 0' }),
      own(9, 'F'),
    ];
    // The third scene has no id and is left out, yet the next one keeps sort 4. The recommended
    // one goes without its made-up id but with its description, as does type C; types 5 and F need
    // only id and place.
    expect(orderItems(scenes)).toStrictEqual([
      { sort: 1, smartName: '安心离家', type: '1', favoriteFlg: '1' },
      { smartId: 7, sort: 2 },
      {
        smartId: 8,
        sort: 4,
        smartName: 'C/8',
        type: 'C',
        openFlg: '0',
        timeRule: '0 00 07 0',
        favoriteFlg: '0',
      },
      { smartId: 9, sort: 5 },
    ]);
  });
});

describe('a card', () => {
  it.each([
    ['0 30 7 1,2,3,4,5', '07:30', '周一~周五'],
    ['0 5 22 1,3,7', '22:05', '周一、三、日'],
    ['0 00 00 3', '00:00', '周三~周三'],
    ['0 00 00 1,2,3,4,5,6,7', '00:00', '每天'],
    ['0 00 00 0', '00:00', '只执行一次'],
  ])('words "%s"', (rule, time, strWeek) => expect(timeLabels(rule)).toEqual({ time, strWeek }));

  it.each([
    ['F', [1, 1]],
    ['C', [4, 1]],
    ['K', [4, 1]],
    ['7', [2, 3]],
  ])('of type %s has its controls without and with devices', (type, kinds) => {
    // Any entry in the list counts as a device, so an empty object will do.
    expect([own(1, type), own(1, type, { plcList: [{} as never] })].map(showRunType)).toEqual(kinds);
  });
});
