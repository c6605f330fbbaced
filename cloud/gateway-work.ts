import { after, currentTime, doAt } from './clock.ts';
import { chanceOf } from './socket-use.ts';
import type { CloudState } from './state.ts';

/** The least time between two things that a gateway does. */
const MOMENT = 500;

/** Whether gateways take their time, as real ones do, and have a result only when the devices are done. */
export const takeTheirTime = ({ reactionTime }: CloudState) => typeof reactionTime !== 'number';

/** Lets a gateway do something after all that it was told before. Returns when its result is there. */
export function letGatewayWork(state: CloudState, tiroCode: string, work: () => void): number {
  const { reactionTime, busyUntil, seed } = state;
  const now = currentTime();
  if (typeof reactionTime === 'number') {
    after(reactionTime, work);
    return now;
  }
  const [least, most] = reactionTime;
  const time = least + (most - least) * chanceOf(seed, tiroCode, state.worksDone++);
  const end = Math.max((busyUntil[tiroCode] ?? 0) + MOMENT, now + Math.round(time));
  busyUntil[tiroCode] = end;
  doAt(end, work);
  return end;
}
