import { hear } from '../../core/event-bus';
import type { DeviceChange } from '../../core/records/command';
import { Timers } from '../../core/timers';
import { REACTION_TIME } from './orders';

/**
 * For whoever shows devices and does not poll: looks again once they have had their time after a command, and until
 * an answer comes. Call it while the service is being created.
 */
export function lookWhenSettled(
  isShown: (device: DeviceChange['device']) => boolean,
  look: () => Promise<boolean>,
): void {
  const timers = new Timers();
  const lookUntilAnswered = async () => {
    if (!(await look())) timers.after(REACTION_TIME, lookUntilAnswered, 'look');
  };
  hear('devicesSettled', (devices) => {
    if (devices.some(isShown)) void lookUntilAnswered();
  });
}
