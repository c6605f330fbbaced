/** Like the machine's, the stand-in's time is one for the whole process; a test can let some pass at once. */
let ahead = 0;
let wakeUp: NodeJS.Timeout | undefined;
const waiting = new Set<{ due: number; act: () => void }>();

export const currentTime = () => Date.now() + ahead;

/** Does something at a certain time; what is due at the same one follows in the order of the calls. */
export function doAt(due: number, act: () => void): void {
  waiting.add({ due, act });
  sleepUntilNext();
}

export const after = (ms: number, act: () => void) => doAt(currentTime() + ms, act);

export const pause = (ms: number) => new Promise<void>((resolve) => after(ms, resolve));

/** Lets time pass at once. What becomes due in it happens at its own moment, one after the other. */
export async function letTimePass(ms: number): Promise<void> {
  const end = currentTime() + ms;
  for (let next = earliest(); next && next.due <= end; next = earliest()) {
    ahead += Math.max(0, next.due - currentTime());
    doWhatIsDue();
    // Whoever waited for this moment goes on in it.
    await new Promise(setImmediate);
  }
  ahead += Math.max(0, end - currentTime());
  sleepUntilNext();
}

/** Back to the machine's time. What was still to happen never does. */
export function resetClock(): void {
  ahead = 0;
  waiting.clear();
  clearTimeout(wakeUp);
}

const earliest = () => [...waiting].sort((one, other) => one.due - other.due).at(0);

function doWhatIsDue(): void {
  for (let next = earliest(); next && next.due <= currentTime(); next = earliest()) {
    waiting.delete(next);
    next.act();
  }
  sleepUntilNext();
}

function sleepUntilNext(): void {
  clearTimeout(wakeUp);
  const next = earliest();
  if (next) wakeUp = setTimeout(doWhatIsDue, Math.max(0, next.due - currentTime())).unref();
}
