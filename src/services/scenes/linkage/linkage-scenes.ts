import { SceneType } from '../../../core/codes/scene-types';
import type { BoxRecord, HomeDetail, SmartScene } from '../../../core/records/home';
import type { LinkageType } from './air-box-linkage-tables';

/** The scene types that an air monitor can trigger, with the names of those still to be made. */
const LINKAGE_SCENES: Record<LinkageType, string> = {
  [SceneType.SUMMER]: '夏季智能场景',
  [SceneType.WINTER]: '冬季智能场景',
  [SceneType.DRYING]: '除湿智能场景',
  [SceneType.CLEANING]: '净化智能场景',
};
const LINKAGE_TYPES = Object.keys(LINKAGE_SCENES) as LinkageType[];

export const isLinkage = ({ type }: Pick<SmartScene, 'type'>) => type in LINKAGE_SCENES;

/** Gives a monitor its linkage scenes: the first of each type. */
export function getBoxSmartList(
  monitor: Pick<BoxRecord, 'boxCode'> & { smartList?: SmartScene[] },
  scenes: readonly SmartScene[],
): void {
  const own = scenes.filter(({ boxCode }) => boxCode && boxCode === monitor.boxCode);
  monitor.smartList = LINKAGE_TYPES.flatMap((type) => own.find((scene) => scene.type === type) ?? []);
}

/** Stands in for the linkage scenes that the home's monitors do not have yet; without indoor units there are none. */
export function addBoxFalseSmartList(scenes: readonly SmartScene[], home?: HomeDetail): SmartScene[] {
  if (!home?.deviceList?.some(({ iuList }) => iuList?.length)) return [];
  return (home.boxList ?? []).flatMap(({ boxCode }, position) =>
    LINKAGE_TYPES.filter(
      (type) => !scenes.some((scene) => scene.boxCode === boxCode && scene.type === type),
    ).map((type) => placeholder(type, home.homeId, boxCode, position)),
  );
}

function placeholder(type: LinkageType, homeId: number, boxCode: string, position: number): SmartScene {
  return {
    smartId: '',
    smartName: LINKAGE_SCENES[type] + (position || ''),
    homeId,
    type,
    brand: '1',
    openFlg: '0',
    favoriteFlg: '0',
    timeRule: '',
    ctrlJsonArray: [],
    iuList: [],
    plcList: [],
    curveList: [],
    sort: 0,
    createTime: Date.now(),
    boxCode,
    falseFlg: true,
  };
}
