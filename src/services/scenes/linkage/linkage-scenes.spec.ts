/*
 * Checks both sides of the linkage list: the stored scenes picked for a monitor, and the
 * placeholders for the types it lacks. Both work from the same five scenes.
 */
import type { HomeDetail, SmartScene } from '../../../core/records/home';
import { addBoxFalseSmartList, getBoxSmartList } from './linkage-scenes';

it('gives a monitor the first scene of each linkage type, and stands in for those still to be made', () => {
  const scene = (type: string, boxCode: string, smartName = type) =>
    ({ type, boxCode, smartName }) as SmartScene;
  // H stands before G to show that the result follows the order of the type table, not of this
  // list.
  const scenes = [
    scene('H', 'A'),
    scene('G', 'A', 'first'),
    scene('G', 'A'),
    scene('5', 'A'),
    scene('J', 'B'),
  ];
  const monitor = { boxCode: 'A', smartList: [] as SmartScene[] };
  getBoxSmartList(monitor, scenes);
  expect(monitor.smartList.map(({ smartName }) => smartName)).toEqual(['first', 'H']);

  const home = { homeId: 7, boxList: [{ boxCode: 'A' }, { boxCode: 'B' }] } as HomeDetail;
  expect(addBoxFalseSmartList(scenes, home)).toEqual([]);
  const withUnits = { ...home, deviceList: [{ iuList: [{}] }] } as HomeDetail;
  // Monitor A is at position 0, so its names get no number; B, at 1, does.
  expect(addBoxFalseSmartList(scenes, withUnits).map(({ smartName }) => smartName)).toEqual([
    ...['除湿智能场景', '净化智能场景'],
    ...['夏季智能场景1', '冬季智能场景1', '净化智能场景1'],
  ]);
});
