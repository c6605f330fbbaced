import { SceneType } from '../../../core/codes/scene-types';
import { isPresent } from '../../../core/ids';
import type { SmartScene } from '../../../core/records/home';
import { isLinkage } from '../linkage/linkage-scenes';
import { isOn } from '../scene-codes';
import { readTimeRule } from '../time-rule';

/** A card of the list: a scene of the home, one that is only recommended so far, or a monitor's placeholder. */
export type SceneEntry = Omit<SmartScene, 'openFlg'> & Partial<Pick<SmartScene, 'openFlg'>>;

type Typed = Pick<SmartScene, 'type'>;
const ofType =
  (types: string) =>
  ({ type }: Typed) =>
    [...types].includes(type);

const isEveryday = ofType('1234');
const isOldSleep = ofType(SceneType.OLD_SLEEP);
/** A home shows one scene of each of these types. */
export const isOneOfAKind = ofType('1234ABCDEF');
export const isSleepManagement = ofType(SceneType.SLEEP_MANAGEMENT);
export const isTimed = ofType('6C');
/** Named by the user, who may also delete it. */
export const isUsersOwn = ofType('567');
export const hasSwitch = (scene: Typed) => ofType('67C')(scene) || isLinkage(scene);
export const hasStar = (scene: Typed) => !isSleepManagement(scene) && !isLinkage(scene);
export const isFavourite = ({ favoriteFlg }: SceneEntry) => isOn(favoriteFlg);
export const hasActions = ({ iuList, plcList }: SceneEntry) => !!(iuList?.length || plcList?.length);
/** While it waits for its hour or its reading, it cannot be edited. */
export const isLocked = (scene: SceneEntry) =>
  (scene.type === SceneType.TIMED || isLinkage(scene)) && isOn(scene.openFlg);

/** The key of the text that says what a scene lacks to be switched. */
export function switchRefusal(scene: SceneEntry): string | undefined {
  if (isSleepManagement(scene)) return scene.curveList?.length ? undefined : 'SCENE.PLEASE_ADD_SLEEP_CURVE';
  const hasDevices = isLinkage(scene) ? scene.iuList?.length : hasActions(scene);
  return hasDevices ? undefined : 'SCENE.PLEASE_ADD_DEVICE';
}

/** The key of the text that says what a scene was switched to. */
export function switchNotice(scene: SceneEntry, openFlg: string): string {
  const isTriggered = isSleepManagement(scene) || isLinkage(scene);
  return `SCENE.${isOn(openFlg) ? 'ENABLE' : 'CANCEL'}_${isTriggered ? 'UN_SCENE' : 'TIMING'}`;
}

/** What a card is known by, also after a reload and after it has become the home's own. */
export function keyOf(scene: SceneEntry): string {
  if (isOneOfAKind(scene)) return scene.type;
  return scene.falseFlg ? `${scene.type} ${scene.boxCode}` : `scene ${scene.smartId}`;
}

/** The recommended scenes that the home has not got, and then its own. */
export function mergeScenes(recommended: readonly SceneEntry[], stored: readonly SceneEntry[]): SceneEntry[] {
  const own = withoutOldSleep(stored);
  const offered = recommended
    .filter(({ type }) => !own.some((scene) => scene.type === type))
    .map((scene) => (own.length ? scene : { ...scene, favoriteFlg: '0' }));
  const leadsWithEveryday = !own.some(isEveryday) && own.filter(isFavourite).length <= 1;
  return removeDuplicationScene([...offered, ...own]).map((scene) =>
    leadsWithEveryday && isEveryday(scene) ? { ...scene, favoriteFlg: '1' } : scene,
  );
}

/** Cards that show already stay in their order; new ones follow. */
export function inOrderOf(shown: readonly SceneEntry[], scenes: readonly SceneEntry[]): SceneEntry[] {
  const places = new Map(shown.map((scene, index) => [keyOf(scene), index]));
  const placeOf = (scene: SceneEntry) => places.get(keyOf(scene)) ?? shown.length;
  return scenes.toSorted((one, other) => placeOf(one) - placeOf(other));
}

/** Sleep management takes the place of the older sleep scene. */
function withoutOldSleep(scenes: readonly SceneEntry[]): readonly SceneEntry[] {
  const [older, newer] = [scenes.find(isOldSleep), scenes.find(isSleepManagement)];
  if (!older || !newer) return scenes;
  return scenes.filter((scene) => scene !== newer).map((scene) => (scene === older ? newer : scene));
}

/** Of several scenes of one recommended type, the one that was changed longest ago stays. */
function removeDuplicationScene(scenes: readonly SceneEntry[]): SceneEntry[] {
  const kept = new Map<string, SceneEntry>();
  for (const scene of scenes.filter(isOneOfAKind)) {
    const isNewer = Number(kept.get(scene.type)?.updateTime) < Number(scene.updateTime);
    if (!isNewer) kept.set(scene.type, scene);
  }
  return scenes.filter((scene) => !isOneOfAKind(scene) || kept.get(scene.type) === scene);
}

/** What a card shows at its right. */
export enum RunType {
  NO_BUTTON = 1,
  GREY_BUTTON = 2,
  BUTTON = 3,
  UNFINISHED = 4,
}

export function showRunType(scene: SceneEntry): RunType {
  if (isSleepManagement(scene)) return RunType.NO_BUTTON;
  if (isTimed(scene) || isLinkage(scene)) return hasActions(scene) ? RunType.NO_BUTTON : RunType.UNFINISHED;
  return hasActions(scene) ? RunType.BUTTON : RunType.GREY_BUTTON;
}

/** The time and the days of a timed scene, as its card writes them in every language. */
export function timeLabels(timeRule: string | undefined): { time: string; strWeek: string } | undefined {
  const timing = readTimeRule(timeRule);
  return timing && { time: timing.time, strWeek: weekLabel(timing.days) };
}

function weekLabel(days: readonly number[]): string {
  if (!days.length) return '只执行一次';
  if (days.length === 7) return '每天';
  const names = days.map((day) => '一二三四五六日'[day - 1]);
  const isUnbroken = days.length === days.at(-1)! - days[0] + 1;
  return isUnbroken ? `周${names[0]}~周${names.at(-1)}` : `周${names.join('、')}`;
}

type OrderItem = Partial<Pick<SmartScene, 'smartId'>>;

/** The order as the service takes it. Placeholders are left out, but their places count. */
export function orderItems(scenes: readonly SceneEntry[]): OrderItem[] {
  return scenes.flatMap<OrderItem>((scene, index) => {
    const { smartId, smartName, type, openFlg, timeRule, favoriteFlg } = scene;
    if (!isPresent(smartId)) return [];
    const isDescribed = isOneOfAKind(scene) && !isSleepManagement(scene);
    const item = {
      smartId: scene.isFirstUse ? undefined : smartId,
      sort: index + 1,
      ...(isDescribed && { smartName, type, openFlg, timeRule, favoriteFlg }),
    };
    return Object.fromEntries(Object.entries(item).filter(([, value]) => (value ?? null) !== null));
  });
}
