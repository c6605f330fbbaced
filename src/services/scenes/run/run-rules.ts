import { SceneType } from '../../../core/codes/scene-types';
import { sameId } from '../../../core/ids';
import type { GatewayRecord, SmartScene } from '../../../core/records/home';
import type { IuCard } from '../../home/device-card';
import { isEnabled } from '../../home/device-look';
import { uses } from '../conflicting-scene';
import { hasActions, isTimed } from '../list/scene-entries';
import { SceneMode, isOff, isOn } from '../scene-codes';
import { type RunPlace, canBeRun } from '../scene-request';

/** A scene as it is at the tap, with its gateways. What units do matters for a summer scene only. */
export interface Found {
  scene: SmartScene;
  gateways: readonly GatewayRecord[];
  areOnline: boolean;
  units: readonly Pick<IuCard, 'iuId' | 'iu28Onoff' | 'iu29Mode'>[];
}

export const isForSummer = ({ type, iuList }: SmartScene) =>
  type === SceneType.SUN_PROTECTION && !!iuList?.length;

const isEmpty = ({ scene }: Found) => !hasActions(scene);
const isDisabled = ({ gateways }: Found) => !gateways.every(({ plcEnableFlg }) => isEnabled(plcEnableFlg));
const isOffline = ({ areOnline }: Found) => !areOnline;
const isHeating = ({ scene, units }: Found) =>
  units
    .filter(({ iuId }) => uses(scene, iuId))
    .some(({ iu28Onoff, iu29Mode }) => isOn(iu28Onoff) && sameId(iu29Mode, SceneMode.MODE_HOT));

/** What keeps a scene from being run, in the order in which it is looked for, and what the user is told. */
const REFUSALS: Record<RunPlace, readonly [(found: Found) => boolean, string][]> = {
  dashboard: [
    [isEmpty, 'DEVICE.SMART_NO_DEVICE'],
    [isHeating, '当前场景仅适合夏季场景'],
    [isDisabled, '请先设置场景设备的室外机在线。'],
    [isOffline, '请保证场景执行对象在线'],
    [({ scene }) => !isTimed(scene) && !canBeRun(scene.type), ''],
  ],
  list: [
    [isDisabled, '请保证场景执行对象在线'],
    [isOffline, '请保证场景执行对象在线'],
    [({ scene }) => isTimed(scene), 'SCENE.NO_CLICK'],
    [isHeating, '当前场景仅适合夏季场景'],
    [isEmpty, 'SCENE.RUN_SECEN'],
  ],
};

export const refusalOf = (place: RunPlace, found: Found) =>
  REFUSALS[place].find(([hinders]) => hinders(found))?.[1];

/** The gateways of the home that hold a device of the scene. */
export function gatewaysOf({ iuList, plcList }: SmartScene, home: readonly GatewayRecord[]): GatewayRecord[] {
  const actions = [...(iuList ?? []), ...(plcList ?? [])];
  return home.filter(({ tiroCode }) => actions.some((action) => sameId(action.tiroCode, tiroCode)));
}

/** Timed scenes are switched. One that is neither on nor off is asked about without words. */
export function questionOf(scene: SmartScene): string {
  if (!isTimed(scene)) return 'SCENE.SURE_EXECUTE_SCENE';
  if (isOn(scene.openFlg)) return '该定时场景正处于开启状态，确认要关闭吗？';
  return isOff(scene.openFlg) ? '该定时场景正处于关闭状态，确认要开启吗？' : '';
}

export function noticeOf(scene: SmartScene): string {
  if (!isTimed(scene)) return 'SCENE.SCENE_SUCCESS';
  return `SCENE.SCENE_SUCCESS_TIME_${isOn(scene.openFlg) ? 'CLOSE' : 'OPEN'}`;
}
