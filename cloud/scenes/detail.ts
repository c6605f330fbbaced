/*
 * Turns a stored scene into its detail by looking up the device behind each action in the home's
 * gateways. The scene's own lists and those of its curves go through the same two entry builders.
 * An action whose device is gone keeps its own fields.
 */
import type { HomeDetail, SceneIuAction, ScenePlcAction, SmartScene } from '../../src/core/records/home.ts';
import type { SceneDetail, SceneIuEntry, ScenePlcEntry } from '../../src/core/records/scene.ts';
import { accessoriesBehind } from '../devices-of.ts';

/** A scene with every action, its curves' too, merged with the record of its device. */
export function sceneDetail(scene: SmartScene, { deviceList = [] }: HomeDetail): SceneDetail {
  const { smartId } = scene;

  const unitEntry = (action: SceneIuAction): SceneIuEntry => {
    const gateway = deviceList.find(({ tiroCode }) => tiroCode === action.tiroCode);
    const unit = gateway?.iuList?.find(({ iuId }) => iuId.toUpperCase() === action.iuId.toUpperCase());
    const { onoff, wind, mode, temp, humi, afCtrl, adCtrl1, adCtrl2, adCtrl3, adCtrl4 } =
      action.ctrlJson ?? {};
    // The unit's record is spread after the action, so its fields win where both have them.
    // Switch, fan and mode values become text, 1 giving '1', while absent ones stay undefined.
    return {
      ...{ ...action, ...unit, smartId, deviceType: gateway?.type },
      ...{ onoff: onoff?.toString(), wind: wind?.toString(), mode: mode?.toString(), temp, humi },
      ...{ afCtrl, adCtrl1, adCtrl2, adCtrl3, adCtrl4 },
    };
  };

  const accessories = accessoriesBehind(deviceList);
  const accessoryEntry = (action: ScenePlcAction): ScenePlcEntry => {
    const accessory = accessories.find(({ plcCode }) => plcCode === action.plcCode);
    return { ...action, smartId, plcName: accessory?.plcName, groupName: accessory?.groupName };
  };

  const entriesOf = ({ iuList = [], plcList = [] }: Pick<SmartScene, 'iuList' | 'plcList'>) => ({
    iuList: iuList.map(unitEntry),
    plcList: plcList.map(accessoryEntry),
  });
  // Missing device lists come out as empty arrays, but a scene without curves keeps `curveList`
  // undefined.
  return {
    ...scene,
    ...entriesOf(scene),
    curveList: scene.curveList?.map((curve) => ({ ...curve, ...entriesOf(curve) })),
  };
}
