import { PlcType } from '../../../core/codes/device-codes';
import { type DevicePicture, accessoryPicture } from '../../../ui/picture/device-pictures';

/** While they are being added, all scene panels have a picture. */
export function getPlcInfoIcon(plcType: PlcType): DevicePicture | undefined {
  const isPanel = plcType >= PlcType.ONE_KEY_SCENE_PANEL && plcType <= PlcType.EIGHT_KEY_SCENE_PANEL;
  return isPanel ? 'scene_panel' : accessoryPicture(plcType);
}
