import { type Bench, type Screen, busyWhile, medianOf, pause } from './tools.ts';

/** Fetches a small answer, changes one word and stores as much as the list of 200 devices takes. */
const BARE_PAGE = `<!doctype html><meta name="viewport" content="width=device-width"><p></p><script>
  let round = 0;
  setInterval(async () => {
    await (await fetch('http://localhost:8101/api/v')).json();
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

/** What the browser itself needs for a poll: the measure of this machine. */
export async function timeBarePoll(bench: Bench): Promise<number> {
  const screen = await bench.open();
  // Only a page that has really come from this machine may ask it; the stand-in's answer serves as a blank one.
  await screen.page.goto('http://localhost:8101/api/v');
  await screen.page.setContent(BARE_PAGE);
  return medianOf(9, () => busyWithPoll(screen, () => bench.cloud.sent('GET', '/api/v').length));
}
