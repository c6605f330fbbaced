import type { HomeDetail, SmartScene } from '../../core/records/home';
import type { RecommendedScene } from '../scenes/recommended-scenes';
import { showSmart } from './scene-strip';

const recommended = [
  { type: '1', smartName: '离家', favoriteFlg: '1', isFirstUse: true },
  { type: '2', smartName: '回家', favoriteFlg: '1', isFirstUse: true },
] as RecommendedScene[];

/** Scenes by their types; those in capitals or with a star are favourites. */
function scenes(types: string): SmartScene[] {
  return types
    .split(' ')
    .filter(Boolean)
    .map((type) => ({
      smartId: 1,
      smartName: type,
      type: type[0],
      openFlg: '0',
      favoriteFlg: type.endsWith('*') ? '1' : '0',
    }));
}

const home = (types: string, rest: Partial<HomeDetail> = {}) =>
  ({
    deviceList: [{ tiroCode: 'T', type: '1', iuList: [{}] }],
    smartList: scenes(types),
    commonSmartFlg: '1',
    plcSmartFlg: '1',
    ...rest,
  }) as HomeDetail;

const names = (detail: HomeDetail, offered = recommended) =>
  showSmart(detail, offered)
    .map(({ smartName }) => smartName)
    .join(' ');

it.each([
  ['no scene of its own', home(''), '离家 回家'],
  ['no scene, and none offered', home('', { commonSmartFlg: '0', plcSmartFlg: 0 }), ''],
  ['no favourite', home('5 6'), '离家 回家'],
  ['one favourite', home('C* 5'), '离家 回家 C*'],
  ['one favourite that it may not use', home('C*', { plcSmartFlg: '0' }), '离家 回家'],
  ['two favourites', home('5* 6*'), '回家 离家 5* 6*'],
  ['its own way of leaving', home('1* 5*'), '回家 1* 5*'],
  ['five favourites', home('1* 2* 3* 5* A*'), '1* 2* 3* 5*'],
  ['no unit and no accessory', home('1*', { deviceList: [{ tiroCode: 'T', type: '1', iuList: [] }] }), ''],
])('a home with %s', (_what, detail, expected) => {
  expect(names(detail)).toBe(expected);
});

it('without recommended scenes shows the favourites alone', () => {
  expect(names(home('4* 5 6*'), [])).toBe('4* 6*');
});
