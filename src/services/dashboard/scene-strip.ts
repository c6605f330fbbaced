import { sameId } from '../../core/ids';
import type { HomeDetail, SmartScene } from '../../core/records/home';
import type { RecommendedScene } from '../scenes/recommended-scenes';

/** A scene of the strip: one of the home's, or one that is recommended until the home has its like. */
export type StripScene = SmartScene | (RecommendedScene & Partial<SmartScene>);

const MOST_SCENES = 4;

/** The everyday scenes. While the home has none, the recommended ones lead the strip. */
const EVERYDAY = ['1', '2', '4'];
/** Scenes for accessories. */
const OF_ACCESSORIES = ['A', 'B', 'C', 'D', 'E'];

/** Whether the home may use scenes that it has not made itself. */
export const offersScenes = ({ commonSmartFlg, plcSmartFlg }: HomeDetail) =>
  sameId(commonSmartFlg, 1) || sameId(plcSmartFlg, 1);

/** The scenes above the cards. A home without units and accessories has nothing that a scene could set. */
export function showSmart(home: HomeDetail, recommended: readonly RecommendedScene[]): StripScene[] {
  const hasDevices = home.deviceList?.some(({ iuList, plcList }) => iuList?.length || plcList?.length);
  const scenes = hasDevices ? initSceneStorage(home, recommended) : [];
  const showsAccessories = !sameId(home.plcSmartFlg, 0);
  return scenes.filter(({ type }) => showsAccessories || !OF_ACCESSORIES.includes(type));
}

function initSceneStorage(home: HomeDetail, recommended: readonly RecommendedScene[]): StripScene[] {
  const scenes = home.smartList ?? [];
  if (!scenes.length) return offersScenes(home) ? [...recommended] : [];
  const favourites = scenes.filter(isFavourite);
  const hasEveryday = scenes.some(({ type }) => EVERYDAY.includes(type));
  if (favourites.length <= 1 && !hasEveryday) return [...recommended, ...favourites];
  const missing = recommended.filter(({ type }) => !scenes.some((scene) => scene.type === type));
  return [...missing.toReversed(), ...scenes].filter(isFavourite).slice(0, MOST_SCENES);
}

const isFavourite = ({ favoriteFlg }: Pick<SmartScene, 'favoriteFlg'>) => sameId(favoriteFlg, 1);
