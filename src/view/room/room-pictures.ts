/*
 * Chooses the picture of a device from its kind and, for a 'plc', its type; `managementPicture`
 * settles its special cases and leaves the rest to `pickerPicture`.
 */
import { PlcType } from '../../core/codes/device-codes';
import { sameId } from '../../core/ids';
import type { RoomDevice } from '../../services/rooms/room-devices';
import { type DevicePicture, accessoryKindPicture } from '../../ui/picture/device-pictures';

const KINDS = { iu: 'indoor_unit', sbr: 'pillow', box: 'monitor' } as const;

export function pickerPicture({ kind, entry }: RoomDevice): DevicePicture | undefined {
  return kind === 'plc' ? accessoryKindPicture(Number(entry.plcType)) : KINDS[kind];
}

/** Room management tells the two sockets apart, and knows every panel. */
export function managementPicture(device: RoomDevice): DevicePicture | undefined {
  if (device.kind === 'sbr' && !sameId(device.entry.deviceType, 1)) return undefined;
  const plcType = device.kind === 'plc' ? Number(device.entry.plcType) : PlcType.NONE;
  // This relies on the order of the codes: the named one and each higher one count as scene
  // panels. A type that is no number fails both comparisons and is left to `pickerPicture`.
  if (plcType >= PlcType.ONE_KEY_SCENE_PANEL) return 'scene_panel';
  return plcType === PlcType.AMPERE_SOCKET_10 ? 'socket_three' : pickerPicture(device);
}
