/** Fails with a "TimeoutError" when nothing has come after so many milliseconds. */
export function within<T>(time: number, answer: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const limit = setTimeout(() => reject(new DOMException('No answer in time', 'TimeoutError')), time);
    answer.then(resolve, reject).finally(() => clearTimeout(limit));
  });
}
