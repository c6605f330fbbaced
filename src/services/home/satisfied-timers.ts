import { isPresent, sameId } from '../../core/ids';
import type { PlcControlJson } from '../../core/records/command';
import type { PlcRecord, PlcStatusRecord } from '../../core/records/home';
import { REACTION_TIME } from '../control/orders';
import { WAYS } from '../accessories/ways';
import { TIMED_WAYS, type TimedWay } from './device-card';

/**
 * Whether the running timer of a way would set what it is set to already. A state with a `timestamp` is one that was
 * reported: it tells nothing of a timer that was set only a moment before, maybe together with a command whose device
 * is still on its way.
 */
export function isSatisfied(
  accessory: PlcRecord,
  status: PlcControlJson & Pick<PlcStatusRecord, 'plcType'> & Partial<Pick<PlcStatusRecord, 'timestamp'>>,
  way: TimedWay | 4,
): boolean {
  const field = WAYS[status.plcType]?.[way - 1];
  const target = field && accessory[`ctrlJson${way}`]?.[field];
  return (
    !!field &&
    sameId(accessory[`timerSimpleFlg${way}`], 1) &&
    isPresent(target) &&
    // A target "0" is no 0 on purpose.
    target === status[field] &&
    !isOlder(status.timestamp, accessory, way)
  );
}

function isOlder(timestamp: number | undefined, accessory: PlcRecord, way: TimedWay | 4): boolean {
  const [due, minutes] = [accessory[`timerSimpleTime${way}`], accessory[`timerSimpleMinute${way}`]];
  return !!timestamp && !!due && !!minutes && timestamp < due - minutes * 60_000 + REACTION_TIME;
}

/** Those among the ways that a card shows. */
export function satisfiedTimers(accessory: PlcRecord, status: PlcStatusRecord): TimedWay[] {
  return TIMED_WAYS.filter((way) => isSatisfied(accessory, status, way));
}
