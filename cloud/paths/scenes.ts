import type { SmartScene } from '../../src/core/records/home.ts';
import { ok, Refusal, type CloudRequest, type Handlers } from '../routing.ts';
import type { SleepCurve } from '../sample/build.ts';
import { homeOf } from './homes.ts';

/** Linkage scenes of one air monitor, of which only one runs at a time. */
const LINKAGE_TYPES = 'GHJK';
/** What the keys of a scene panel can run. */
const PANEL_TYPES = '12345ABDE';
/** Leaving and coming home are favourites from the start. */
const FAVORITE_TYPES = '12';

interface Switch {
  openFlg: string;
  updateTime: number;
}

/** Switches a scene or sleep curve, unless somebody else changed it since it was read. */
function toggle(
  target: { openFlg: string | number; updateTime?: number } | undefined,
  { openFlg, updateTime }: Switch,
) {
  if (!target) throw new Refusal('201', '场景不存在', 'No such scene');
  if (Number(updateTime) !== target.updateTime)
    throw new Refusal('211', '数据已更新，请刷新后重试', 'Changed meanwhile. Reload and try again');
  target.openFlg = openFlg;
  target.updateTime = Math.max(Date.now(), updateTime + 1);
  return ok(
    { updateTime: target.updateTime },
    openFlg === '1' ? '场景已开启' : '场景已关闭',
    openFlg === '1' ? 'Scene on' : 'Scene off',
  );
}

const usesSameUnit = (one: SmartScene, other: SmartScene) =>
  one.iuList?.some(({ iuId }) => other.iuList?.some((unit) => unit.iuId === iuId));

export const scenePaths: Handlers = {
  'GET /api/apptimer/homes/:homeId/smarts': (request) => ok({ smartList: homeOf(request).smartList }),

  'GET /api/apptimer/homes/:homeId/smarts/smartPanel': (request) =>
    ok({ smartList: homeOf(request).smartList?.filter(({ type }) => PANEL_TYPES.includes(type)) }),

  'POST /api/apptimer/homes/:homeId/smarts': (request: CloudRequest<Partial<SmartScene>>) => {
    const home = homeOf(request);
    const scenes = (home.smartList ??= []);
    const { smartName, type, timeRule = '', iuList = [], plcList = [] } = request.body;
    if (!smartName || !type) throw new Refusal('400', '参数有误', 'Parameter error');
    if (scenes.some((scene) => scene.smartName === smartName && scene.type === type))
      throw new Refusal('214', '场景已存在', 'This scene exists');
    const everyId = request.state.homes
      .flatMap(({ smartList }) => smartList ?? [])
      .map(({ smartId }) => Number(smartId));
    const smartId = Math.max(...everyId) + 1;
    const updateTime = Date.now();
    const favoriteFlg = request.body.favoriteFlg ?? (FAVORITE_TYPES.includes(type) ? '1' : '0');
    scenes.push({
      smartId,
      smartName,
      type,
      homeId: home.homeId,
      openFlg: '0',
      favoriteFlg,
      timeRule,
      updateTime,
      iuList,
      plcList,
    });
    return ok({ smartId, updateTime }, '添加成功', 'Scene added');
  },

  'PUT /api/apptimer/homes/:homeId/smarts/:smartId/openFlg': (request: CloudRequest<Switch>) => {
    const scenes = homeOf(request).smartList ?? [];
    const scene = scenes.find(({ smartId }) => String(smartId) === request.params['smartId']);
    const reply = toggle(scene, request.body);
    if (scene?.boxCode && request.body.openFlg === '1') {
      const rivals = scenes.filter(
        (other) => other !== scene && other.boxCode === scene.boxCode && LINKAGE_TYPES.includes(other.type),
      );
      for (const rival of rivals) if (usesSameUnit(rival, scene)) rival.openFlg = '0';
    }
    return reply;
  },

  'PUT /api/apptimer/homes/:homeId/sleepcurve/:curveId/openFlg': (request: CloudRequest<Switch>) => {
    const curves = homeOf(request).smartList?.flatMap(
      (scene) => (scene as { curveList?: SleepCurve[] }).curveList ?? [],
    );
    return toggle(
      curves?.find(({ curveId }) => String(curveId) === request.params['curveId']),
      request.body,
    );
  },
};
