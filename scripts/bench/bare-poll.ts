import type { SentRequest } from '../../cloud/server.ts';
import { type Bench, type Screen, busyWhile, medianOf, pause } from './tools.ts';

/** Tells the bare page's requests from the app's. */
export const BARE = 'bare';

/** Fetches a small answer, changes one word and stores as much as the list of 200 devices takes. */
const barePage = (
  path: string,
  request: RequestInit,
) => `<!doctype html><meta name="viewport" content="width=device-width"><p></p><script>
  let round = 0;
  setInterval(async () => {
    await (await fetch('http://localhost:8101${path}', ${JSON.stringify(request)})).json();
    document.querySelector('p').textContent = ++round;
    localStorage.setItem('list', String(round % 10).repeat(99_000));
  }, 2000);
</script>`;

/** What the main thread is busy with from one poll to the next. */
export function busyWithPoll(screen: Screen, polls: () => number): Promise<number> {
  const before = polls();
  return busyWhile(screen, async () => {
    while (polls() === before) await pause(20);
    await pause(600);
  });
}

/**
 * What the browser itself needs for a poll: the measure of this machine. Given a request that the app has sent, the
 * page sends that one, and from another host as the app does.
 */
export async function timeBarePoll(bench: Bench, like?: SentRequest, rounds = 9): Promise<number> {
  const screen = await bench.open();
  const { method = 'GET', path = '/api/v', headers = {}, body } = like ?? {};
  const own = Object.entries(headers).filter(([name]) => /^(x-|authorization|content-type)/.test(name));
  const request = like && { method, headers: own as [string, string][], body: JSON.stringify(body) };
  // Only a page that has really come from this machine may ask it; the stand-in's answer serves as a blank one.
  await screen.page.goto(`http://${like ? '127.0.0.1' : 'localhost'}:8101/api/v`);
  await screen.page.setContent(barePage(`${path}?${BARE}`, request ?? {}));
  const polls = () => bench.cloud.sent(method, path).filter(({ search }) => search === BARE).length;
  return medianOf(rounds, () => busyWithPoll(screen, polls));
}
