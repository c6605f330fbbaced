import { isPresent, sameId } from '../../core/ids';
import type { PlcControlJson } from '../../core/records/command';
import type { PlcRecord, PlcStatusRecord } from '../../core/records/home';
import { WAYS } from '../rooms/room.service';
import { TIMED_WAYS, type TimedWay } from './device-card';

/** Whether the running timer of a way would set what it is set to already. */
export function isSatisfied(
  accessory: PlcRecord,
  status: PlcControlJson & Pick<PlcStatusRecord, 'plcType'>,
  way: TimedWay | 4,
): boolean {
  const field = WAYS[status.plcType]?.[way - 1];
  const target = field && accessory[`ctrlJson${way}`]?.[field];
  return (
    !!field &&
    sameId(accessory[`timerSimpleFlg${way}`], 1) &&
    isPresent(target) &&
    // A target "0" is no 0 on purpose.
    target === status[field]
  );
}

/** Those among the ways that a card shows. */
export function satisfiedTimers(accessory: PlcRecord, status: PlcStatusRecord): TimedWay[] {
  return TIMED_WAYS.filter((way) => isSatisfied(accessory, status, way));
}
