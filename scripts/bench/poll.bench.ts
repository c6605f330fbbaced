import { unitReports } from '../../cloud/state.ts';
import { BARE, busyWithPoll, timeBarePoll } from './bare-poll.ts';
import { LARGE_HOME, type Measurement, median, pause } from './tools.ts';

/** Single polls differ by a factor of two, so it takes many to place their median. */
const CHANGING_POLLS = 40;
const IDLE_POLLS = 8;

export const measure: Measurement = async (bench) => {
  const { cloud } = bench;
  const screen = await bench.open();
  await bench.signIn(screen);
  // From the second poll on, only changes are asked for.
  await pause(5000);
  const unit = Object.keys(cloud.state.units).find((iuId) => iuId.startsWith('861500041005'))!;
  const sent = () =>
    cloud.sent('POST', `/api/appstatus/homes/${LARGE_HOME}/status`).filter(({ search }) => search !== BARE);
  const polls = () => sent().length;
  const idle: number[] = [];
  const changing: number[] = [];
  const timeApp = async () => {
    for (let round = 0; round < IDLE_POLLS; round++) idle.push(await busyWithPoll(screen, polls));
    for (let round = 0; round < CHANGING_POLLS; round++) {
      unitReports(cloud.state, unit, { iu31Temp: 20 + (round % 8) });
      changing.push(await busyWithPoll(screen, polls));
    }
  };
  // Asking about 200 devices costs a page without the app more than a small question does. A machine's speed
  // drifts by more than the two differ, so both are timed in the same minute.
  const [bare] = await Promise.all([
    timeBarePoll(bench, sent().at(-1), IDLE_POLLS + CHANGING_POLLS),
    timeApp(),
  ]);
  return [
    {
      name: 'a poll that changes one card among 200',
      value: median(changing),
      bound: 1.5 * bare,
      unit: 'ms',
      isFixed: true,
      remark: `a poll without a change takes ${median(idle).toFixed(1)} ms, a bare page with the same request ${bare.toFixed(1)} ms`,
    },
  ];
};
