/** Guards against a double tap: while one action runs, a further one is not started and brings nothing back. */
export function oneAtATime(): <T>(action: () => Promise<T>) => Promise<T | undefined> {
  let isRunning = false;
  return async (action) => {
    if (isRunning) return undefined;
    isRunning = true;
    return action().finally(() => (isRunning = false));
  };
}
