import { isPresent, sameId } from '../../core/ids';
import type { PlcRecord, PlcStatusRecord } from '../../core/records/home';
import { WAYS } from '../rooms/room.service';
import { TIMED_WAYS, type TimedWay } from './device-card';

/** The ways whose running timer would set what they are set to already. */
export function satisfiedTimers(accessory: PlcRecord, status: PlcStatusRecord): TimedWay[] {
  const ways = WAYS[status.plcType] ?? [];
  return TIMED_WAYS.filter((way) => {
    const field = ways[way - 1];
    const target = field && accessory[`ctrlJson${way}`]?.[field];
    return (
      field &&
      sameId(accessory[`timerSimpleFlg${way}`], 1) &&
      isPresent(target) &&
      // A target "0" is no 0 on purpose.
      target === status[field]
    );
  });
}
