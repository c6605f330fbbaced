import { PlcType } from '../../../core/codes/device-codes';
import type { PlcRecord } from '../../../core/records/home';
import { type DevicePicture, accessoryKindPicture } from '../../../ui/picture/device-pictures';

/** One picture for each kind; here every scene panel has one. */
export function plcPicture({ plcType }: PlcRecord): DevicePicture | undefined {
  const isPanel = plcType >= PlcType.ONE_KEY_SCENE_PANEL && plcType <= PlcType.EIGHT_KEY_SCENE_PANEL;
  return isPanel ? 'scene_panel' : accessoryKindPicture(plcType);
}
