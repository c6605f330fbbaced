/*
 * Shows a scene in detail and manages the sleep curves, which live in the curveList of the home's
 * scene of type F. The curve paths reach that scene through sleepManagementOf, and those for an
 * existing curve continue through curveOf, so a missing scene or curve ends in the same refusal.
 * Stamps and switching are left to change and toggle, shared with the scenes.
 */
import type { SmartScene } from '../../src/core/records/home.ts';
import type { SleepCurve } from '../../src/core/records/scene.ts';
import { currentTime } from '../clock.ts';
import { type CloudRequest, type Handlers, Refusal, ok, wrongParameter } from '../routing.ts';
import { sceneDetail } from '../scenes/detail.ts';
import { homeOf } from './homes.ts';
import { change, noScene, sceneOf, toggle } from './scenes.ts';

const MOST_CURVES = 12;

type CurveRequest = CloudRequest<{ curveDetail?: Partial<SleepCurve> }>;

function sleepManagementOf(request: CloudRequest): SmartScene {
  const scene = homeOf(request).smartList?.find(({ type }) => type === 'F');
  if (!scene) throw noScene();
  return scene;
}

function curveOf(request: CloudRequest): SleepCurve {
  const curve = sleepManagementOf(request).curveList?.find(
    ({ curveId }) => String(curveId) === request.params['curveId'],
  );
  if (!curve) throw noScene();
  return curve;
}

/** A curve has a name and one of the home's pillows. */
function sentCurve(request: CurveRequest) {
  const { curveName, sbrList = [], iuList = [], plcList = [] } = request.body.curveDetail ?? {};
  // Only the first pillow is compared with the home's. With an empty list its address is undefined
  // and matches none, so a curve without a pillow is refused.
  const isAtHome = homeOf(request).sbrList?.some(({ deviceMac }) => deviceMac === sbrList[0]?.deviceMac);
  if (!curveName || !isAtHome) throw wrongParameter();
  return { curveName, sbrList, iuList, plcList };
}

/** Curves are kept and never run. These paths come after those of the scenes, where "smartPanel" is no scene's id. */
export const sceneDetailPaths: Handlers = {
  'GET /api/apptimer/homes/:homeId/smarts/:smartId': (request) =>
    ok(sceneDetail(sceneOf(request), homeOf(request))),

  'POST /api/apptimer/homes/:homeId/sleepcurves': (request: CurveRequest) => {
    // The assignment puts a new array into the scene when there is none, so that the push below
    // reaches the stored state.
    const curves = (sleepManagementOf(request).curveList ??= []);
    if (curves.length >= MOST_CURVES)
      throw new Refusal('203', '睡眠联动场景数已达上限', 'The home has too many sleep curves');
    // Ids are unique across all homes, not just in this one: if the highest anywhere is 7, the new
    // curve gets 8, and the very first gets 1.
    const everyId = request.state.homes
      .flatMap(({ smartList }) => smartList ?? [])
      .flatMap(({ curveList }) => curveList?.map(({ curveId }) => curveId) ?? []);
    const stamp = { curveId: Math.max(0, ...everyId) + 1, updateTime: currentTime() };
    // sentCurve runs before the push, so a refused curve is not added. New curves start with
    // openFlg '0'.
    curves.push({ ...sentCurve(request), ...stamp, openFlg: '0' });
    return ok(stamp, '添加成功', 'Curve added');
  },

  'PUT /api/apptimer/homes/:homeId/sleepcurve/:curveId': (request: CurveRequest) =>
    ok(
      change(curveOf(request), request.body.curveDetail?.updateTime, sentCurve(request)),
      '修改成功',
      'Saved',
    ),

  'PUT /api/apptimer/homes/:homeId/sleepcurve/:curveId/openFlg': (request) =>
    toggle(curveOf(request), request.body),

  'DELETE /api/apptimer/homes/:homeId/sleepcurve/:curveId/:updateTime': (request) => {
    const scene = sleepManagementOf(request);
    const curve = curveOf(request);
    // Called with the stamp and no new values, before the removal, so that a refusal leaves the
    // curve in the list.
    change(curve, request.params['updateTime']);
    scene.curveList = scene.curveList?.filter((other) => other !== curve);
    return ok(null, '删除成功', 'Curve deleted');
  },
};
