import { PlcType } from '../../../core/codes/device-codes';
import { type AccessoryEntry, shownWays, simpleTimerNote } from '../../../services/scenes/new-scene';
import { isOff, isOn } from '../../../services/scenes/scene-codes';
import type { AccessoryCardLook, WayLook } from '../../../ui/scene-cards/card-looks';

export function accessoryLook(accessory: AccessoryEntry): AccessoryCardLook {
  const fields = shownWays(accessory);
  const isCurtain = [PlcType.MONORAIL_CURTAIN, PlcType.DOUBLE_CURTAIN].includes(accessory.plcType);
  const ways = fields.map((field, index): WayLook => {
    const state = accessory[field];
    // A single curtain whose state is not known lights both its buttons, a double one neither.
    if (fields.length === 1) return { isOn: isCurtain ? !isOff(state) : isOn(state), isClosed: !isOn(state) };
    const way = (index + 1) as 1 | 2 | 3;
    const line = simpleTimerNote(accessory, way);
    return { name: accessory[`plcName${way}`], isOn: isOn(state), isClosed: isOff(state), line };
  });
  return { name: accessory.plcName, room: accessory.groupName, isCurtain, isFaded: false, ways };
}
