import { sameIuId } from '../../core/ids';
import type { SmartScene } from '../../core/records/home';
import { isLinkage } from './linkage/linkage-scenes';
import { isOn } from './scene-codes';

type Scene = Pick<SmartScene, 'type'> & Partial<SmartScene>;

export const uses = ({ iuList }: Scene, iuId: string) =>
  !!iuList?.some((action) => sameIuId(action.iuId, iuId));

/** A linkage scene of another type that is on and sets one of the same units. Only one may: the service closes it. */
export function conflictingScene<S extends Scene>(scene: S, others: readonly S[]): S | undefined {
  const rivals = others.filter(
    (other) => isLinkage(other) && other.type !== scene.type && !other.falseFlg && isOn(other.openFlg),
  );
  return (scene.iuList ?? []).map(({ iuId }) => rivals.find((rival) => uses(rival, iuId))).findLast(Boolean);
}

export const conflictQuestion = ({ smartName }: Scene) => `将关闭${smartName}，继续打开此场景？`;

/** Why a linkage scene cannot be switched on now. What has no card counts as online. */
export function offlineRefusal(
  scene: Scene,
  monitor: { offline?: boolean } | undefined,
  units: readonly { iuId: string; offline?: boolean }[],
): string | undefined {
  if (monitor?.offline) return '请保证空气检测仪在线。';
  return units.some(({ iuId, offline }) => offline && uses(scene, iuId))
    ? '请保证该场景下的设备在线。'
    : undefined;
}
