import { PlcType } from '../../../core/codes/device-codes';
import { type AccessoryEntry, shownWays, simpleTimerNote } from '../../../services/scenes/new-scene';
import { isOff, isOn } from '../../../services/scenes/scene-codes';
import { StringPipe } from '../../../ui/pipes/string.pipe';
import type { AccessoryCardLook, WayLook } from '../../../ui/scene-cards/card-looks';

export function accessoryLook(accessory: AccessoryEntry): AccessoryCardLook {
  const fields = shownWays(accessory);
  const isCurtain = [PlcType.MONORAIL_CURTAIN, PlcType.DOUBLE_CURTAIN].includes(accessory.plcType);
  const ways = fields.map((field, index): WayLook => {
    const state = accessory[field];
    // A single curtain whose state is not known lights both its buttons, a double one neither.
    if (fields.length === 1) return { isOn: isCurtain ? !isOff(state) : isOn(state), isClosed: !isOn(state) };
    const way = (index + 1) as 1 | 2 | 3;
    const name = new StringPipe().transform(accessory[`plcName${way}`], 2);
    return { name, isOn: isOn(state), isClosed: isOff(state), line: simpleTimerNote(accessory, way) };
  });
  return { name: accessory.plcName, room: accessory.groupName, isCurtain, isFaded: false, ways };
}
