import { hear } from '../../core/event-bus';
import type { DeviceChange } from '../../core/records/command';
import { Timers } from '../../core/timers';
import type { RequestOptions } from '../requests/http.service';
import { REACTION_TIME } from './orders';

/** A state that is older may have been changed by somebody else. */
export const FRESH_FOR = 3000;
/** A phone that has just woken up finds its network within moments. */
export const SHORT_PAUSE = 3000;
const QUIETLY = { noNetTip: true };

/** What is asked for in vain is asked for more and more seldom. */
export const longerPause = (pause: number) => Math.min(2 * pause, REACTION_TIME);

/**
 * Makes a question one that is asked until an answer comes. Only what follows from something that the user does tells
 * of a first failure. Call it while the page or service that asks is being created.
 */
export function untilAnswered(
  look: (options: RequestOptions) => Promise<boolean>,
  firstPause = SHORT_PAUSE,
): (options?: RequestOptions) => Promise<void> {
  const timers = new Timers();
  const ask = async (options: RequestOptions, pause: number): Promise<void> => {
    const next = () => void ask(QUIETLY, longerPause(pause));
    if (await look(options)) timers.stop('look');
    else timers.after(pause, next, 'look');
  };
  return (options = QUIETLY) => ask(options, firstPause);
}

/**
 * For whoever shows devices and does not poll: looks again once they have had their time after a command, and until
 * an answer comes. Call it while the service is being created.
 */
export function lookWhenSettled(
  isShown: (device: DeviceChange['device']) => boolean,
  look: (options: RequestOptions) => Promise<boolean>,
): void {
  const lookUntilAnswered = untilAnswered(look, REACTION_TIME);
  hear('devicesSettled', (devices) => {
    if (devices.some(isShown)) void lookUntilAnswered({});
  });
}
