/*
 * Answers the requests about a home's scenes: listing, adding, editing, deleting, sorting and
 * switching them. A handler looks up the home, and the scene if the path names one, and then
 * changes the records of the shared state in place. Edits, deletions and switches of a named scene
 * pass through `change`, which refuses a request whose `updateTime` is out of date. Checks throw
 * before anything is stored, so a refused request leaves the scenes as they were. New names and
 * deletions are carried over to the panel keys that run the scene.
 */
import type { HomeDetail, SmartScene } from '../../src/core/records/home.ts';
import type { IuFunctionRecord } from '../../src/core/records/unit.ts';
import { currentTime } from '../clock.ts';
import { accessoriesBehind, unitsBehind } from '../devices-of.ts';
import { type CloudRequest, type Handlers, Refusal, ok, wrongParameter } from '../routing.ts';
import { runDueScenes } from '../scenes/self-starting.ts';
import type { CloudState } from '../state.ts';
import { hasMode, restrictions } from '../unit.ts';
import { homeOf } from './homes.ts';

/** Leaving and coming home are favourites from the start. */
const FAVORITE_TYPES = '12';
/** A home has one scene of each of these types at most. */
const RECOMMENDED_TYPES = '1234ABCDEF';

/** The scenes that users name themselves: how many a home may have, and the refusal of one more. */
const CEILINGS: Partial<Record<string, { most: number; code: string }>> = {
  5: { most: 16, code: '205' },
  6: { most: 16, code: '206' },
  7: { most: 24, code: '203' },
};

/** What a request may set. */
const SETTABLE = [
  ...['smartName', 'openFlg', 'favoriteFlg', 'timeRule', 'iuList', 'plcList'],
  ...['boxCode', 'effectFrom', 'effectTo', 'boxSceneJson'],
];

const HEALTH_FUNCTION = 3;
const isVentilation = ({ iuType }: IuFunctionRecord) => iuType === '0D' || iuType === '4D';
/**
 * Ventilation units are left out whatever modes they have; only type K takes them.
 */
const canDo = (mode: number) => (unit: IuFunctionRecord) => !isVentilation(unit) && hasMode(unit, mode);

/** By type of linkage scene, the units that can cool, heat, dry or purify. */
const SUITS: Partial<Record<string, (unit: IuFunctionRecord) => boolean>> = {
  G: canDo(1),
  H: (unit) => canDo(4)(unit) && !restrictions(unit).coolingOnly,
  J: canDo(2),
  // The index counts from the right end of a text of 16 characters, so function 3 is read at 15 -
  // 3 = 12.
  K: (unit) => isVentilation(unit) || unit.modbus19[15 - HEALTH_FUNCTION] === '1',
};

interface Switch {
  openFlg: string;
  updateTime: number;
}

export const noScene = () => new Refusal('201', '场景不存在', 'No such scene');

/** The scene that the path names. */
export function sceneOf(request: CloudRequest): SmartScene {
  // A path parameter is text, so the id is turned into text before the strict comparison.
  const scene = homeOf(request).smartList?.find(
    ({ smartId }) => String(smartId) === request.params['smartId'],
  );
  if (!scene) throw noScene();
  return scene;
}

/** Changes a scene or sleep curve and gives it a new stamp, unless somebody else changed it since it was read. */
export function change(target: { updateTime?: number | string }, readAt: unknown, changes: object = {}) {
  // `Number` is applied to both sides because the stamp comes as text from a path and as a number
  // from a body. A request without a stamp gives NaN, which differs from everything, and is
  // refused.
  if (Number(readAt) !== Number(target.updateTime))
    throw new Refusal('211', '数据已更新，请刷新后重试', 'Changed meanwhile. Reload and try again');
  // The new stamp must be higher than the one read, even if the clock has not moved on. With 5000
  // read and the clock at 5000 or 4000 it becomes 5001, so a second request that still holds 5000
  // is refused.
  const updateTime = Math.max(currentTime(), Number(readAt) + 1);
  Object.assign(target, changes, { updateTime });
  return { updateTime };
}

export function toggle(target: { updateTime?: number | string }, { openFlg, updateTime }: Switch) {
  // This throws on an old stamp, so the reply below is built only after the switch is stored.
  const stamp = change(target, updateTime, { openFlg });
  return openFlg === '1' ? ok(stamp, '场景已开启', 'Scene on') : ok(stamp, '场景已关闭', 'Scene off');
}

/**
 * Fields outside the list are dropped without a refusal. A body therefore cannot replace
 * `smartId`, `homeId`, `type` or `updateTime`.
 */
const settable = (body: object) =>
  Object.fromEntries(Object.entries(body).filter(([field]) => SETTABLE.includes(field)));

function checkName(home: HomeDetail, { smartId, smartName, type }: Partial<SmartScene>): void {
  if (!smartName || !type) throw wrongParameter();
  // The scene's own id is left out, so that saving it under its present name is no clash. A new
  // scene has no id yet and is compared with all the others.
  const isTaken = home.smartList?.some(
    (other) => other.smartId !== smartId && other.type === type && other.smartName === smartName,
  );
  // Only the types with a ceiling (5, 6 and 7) need distinct names; the same name under another
  // type is no clash either.
  if (isTaken && CEILINGS[type]) throw new Refusal('204', '场景名称重复', 'There is a scene of this name');
}

function checkRoom(home: HomeDetail, type: string, boxCode: string | undefined): void {
  const sameType = (home.smartList ?? []).filter((scene) => scene.type === type);
  const ceiling = CEILINGS[type];
  // The count is taken before the scene is added: with 15 scenes of type 5 another fits, with 16
  // it is refused with 205.
  if (ceiling && sameType.length >= ceiling.most)
    throw new Refusal(ceiling.code, '场景数已达上限', 'The home has too many scenes of this kind');
  if (RECOMMENDED_TYPES.includes(type) && sameType.length)
    throw new Refusal('214', '场景已存在', 'This scene exists');
  // Linkage scenes are limited per monitor, not per home: two of type G can exist if their
  // `boxCode` differs.
  if (SUITS[type] && sameType.some((scene) => scene.boxCode === boxCode))
    throw new Refusal('207', '该检测仪已有此类场景', 'The monitor has such a scene already');
}

function addScene(state: CloudState, home: HomeDetail, type: string, fields: object): SmartScene {
  // Ids are unique across all homes, not just within this one. The 0 in `Math.max` below gives the
  // first scene the id 1 when there are none.
  const everyId = state.homes
    .flatMap(({ smartList }) => smartList ?? [])
    .map(({ smartId }) => Number(smartId));
  // `fields` is spread last, so the caller's values replace the defaults above it. Callers that
  // pass on a request body must filter it with `settable` first, or it could replace the id and
  // the stamp.
  const scene: SmartScene = {
    smartId: Math.max(0, ...everyId) + 1,
    smartName: '',
    type,
    homeId: home.homeId,
    openFlg: '0',
    favoriteFlg: FAVORITE_TYPES.includes(type) ? '1' : '0',
    timeRule: '',
    updateTime: currentTime(),
    iuList: [],
    plcList: [],
    ...fields,
  };
  (home.smartList ??= []).push(scene);
  return scene;
}

/** Sleep management comes with the home's first pillow. */
function offerSleepManagement(state: CloudState, home: HomeDetail): void {
  // Runs at each listing but adds the scene once, because a scene of type F stops it. If that
  // scene is deleted while the home still has a pillow, the next listing adds it again.
  if (home.sbrList?.length && !home.smartList?.some(({ type }) => type === 'F'))
    addScene(state, home, 'F', { smartName: '睡眠管理', curveList: [] });
}

/** Tells the panel keys that run a scene what it is called now, or that it is gone. */
function updatePanelKeys(home: HomeDetail, { smartId }: SmartScene, fields: Record<string, unknown>): void {
  for (const panel of accessoriesBehind(home.deviceList)) {
    for (const key of [1, 2, 3, 4] as const) {
      // Each of the four keys is compared by itself, so a scene that sits on several keys is
      // updated on all of them.
      if (panel[`panel${key}SmartId`] !== smartId) continue;
      // The field name is put together from key and suffix: `SmartName` on key 2 is written to
      // `panel2SmartName`.
      for (const [field, value] of Object.entries(fields))
        Object.assign(panel, { [`panel${key}${field}`]: value });
    }
  }
}

/**
 * Ids are compared without regard to case. If either scene has no `iuList`, the result is
 * undefined, which counts as no shared unit.
 */
const usesSameUnit = (one: SmartScene, other: SmartScene) =>
  one.iuList?.some(({ iuId }) =>
    other.iuList?.some((unit) => unit.iuId.toUpperCase() === iuId.toUpperCase()),
  );

export const scenePaths: Handlers = {
  'GET /api/apptimer/homes/:homeId/smarts': (request) => {
    const home = homeOf(request);
    // Both calls come before `smartList` is read, so that the reply includes what they change in
    // it.
    offerSleepManagement(request.state, home);
    runDueScenes(request.state, home);
    return ok({ smartList: home.smartList });
  },

  'GET /api/apptimer/homes/:homeId/smarts/smartPanel': (request) =>
    ok({ smartList: homeOf(request).smartList ?? [] }),

  'GET /api/apptimer/homes/:homeId/boxScenes/iuList/:type/:smartId/:boxCode': (request) => {
    // Only the linkage types G, H, J and K have an entry here. The scene and monitor in the path
    // do not affect the answer.
    const suits = SUITS[request.params['type']];
    if (!suits) throw wrongParameter();
    const units = unitsBehind(homeOf(request).deviceList);
    return ok({ iuList: units.filter(suits).map(({ iuId }) => iuId) });
  },

  'POST /api/apptimer/homes/:homeId/smarts': (request: CloudRequest<Partial<SmartScene>>) => {
    const home = homeOf(request);
    const { smartName, type = '', boxCode } = request.body;
    // No `smartId` is passed, so the name is compared with every scene of the home. This also
    // refuses an empty type before `checkRoom` and `addScene` use it.
    checkName(home, { smartName, type });
    checkRoom(home, type, boxCode);
    const { smartId, updateTime } = addScene(request.state, home, type, settable(request.body));
    return ok({ smartId, updateTime }, '添加成功', 'Scene added');
  },

  'PUT /api/apptimer/homes/:homeId/smarts/:smartId': (request: CloudRequest<Partial<SmartScene>>) => {
    const home = homeOf(request);
    const scene = sceneOf(request);
    const changes = settable(request.body);
    // The check sees the scene as it would be after the edit: a body without `smartName` is
    // checked with the stored name, and `type` is always the stored one.
    checkName(home, { ...scene, ...changes });
    const stamp = change(scene, request.body.updateTime, changes);
    updatePanelKeys(home, scene, { SmartName: scene.smartName });
    return ok(stamp, '修改成功', 'Saved');
  },

  'DELETE /api/apptimer/homes/:homeId/smarts/:smartId/:type/:updateTime': (request) => {
    const home = homeOf(request);
    const scene = sceneOf(request);
    // Called for its check of the stamp: an outdated request must be refused before the scene is
    // taken out of the list.
    change(scene, request.params['updateTime']);
    home.smartList = home.smartList?.filter((other) => other !== scene);
    // The removed object still holds its `smartId`, by which the keys are found before that field
    // is cleared on them.
    updatePanelKeys(home, scene, { SmartId: null, SmartName: null, SmartType: null });
    return ok(null, '删除成功', 'Scene deleted');
  },

  'PUT /api/apptimer/homes/:homeId/smarts/:smartId/favoriteFlg': (
    request: CloudRequest<Pick<SmartScene, 'favoriteFlg' | 'updateTime'>>,
  ) => {
    const { favoriteFlg, updateTime } = request.body;
    return ok(change(sceneOf(request), updateTime, { favoriteFlg }));
  },

  /** Scenes that the order does not name follow the others. */
  'PUT /api/apptimer/homes/:homeId/smartsSort': (
    request: CloudRequest<{ smartList: { smartId?: number | string; sort: number }[] }>,
  ) => {
    // If an id occurs twice, its last place counts. For scenes 1, 2, 3 and the places 3→1 and 1→2
    // the result is 3, 1, 2. Scenes without a place compare as equal, and the stable sort keeps
    // their order.
    const places = new Map(request.body.smartList.map(({ smartId, sort }) => [String(smartId), sort]));
    const placeOf = ({ smartId }: SmartScene) => places.get(String(smartId)) ?? Number.MAX_SAFE_INTEGER;
    homeOf(request).smartList?.sort((one, other) => placeOf(one) - placeOf(other));
    return ok();
  },

  /** A unit follows one type of linkage at a time. */
  'PUT /api/apptimer/homes/:homeId/smarts/:smartId/openFlg': (request: CloudRequest<Switch>) => {
    const scene = sceneOf(request);
    // Must come before the rivals are touched, so that a refused request switches none of them
    // off.
    const reply = toggle(scene, request.body);
    if (SUITS[scene.type] && request.body.openFlg === '1') {
      // Scenes of the same type are no rivals. Switching on a G scene turns off an H scene that
      // shares a unit with it, but not another G scene.
      const rivals =
        homeOf(request).smartList?.filter(({ type }) => SUITS[type] && type !== scene.type) ?? [];
      for (const rival of rivals) if (usesSameUnit(rival, scene)) rival.openFlg = '0';
    }
    return reply;
  },
};
