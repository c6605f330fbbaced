// Takes every measurement in `bench/`, or those that are named: `npm run bench -- poll heap`.
import { readdirSync } from 'node:fs';
import { startCloud } from '../cloud/server.ts';
import { timeBarePoll } from './bench/bare-poll.ts';
import { Bench, type Figure, type Measurement } from './bench/tools.ts';
import { serveApp } from './serve-app.ts';
import { root, run } from './tools.ts';

/** Bounds of times hold where the bare poll takes this long, and stretch where it takes longer. */
const USUAL_BARE_POLL = 32;
const ENDING = '.bench.ts';

/**
 * A measurement is known by its file alone: `poll.bench.ts` can be asked for as `poll`.
 */
const known = readdirSync(`${root}scripts/bench`)
  .filter((file) => file.endsWith(ENDING))
  .map((file) => file.slice(0, -ENDING.length));
const asked = process.argv.slice(2);
// A mistyped name stops the run before the build, which takes long.
if (asked.some((name) => !known.includes(name))) {
  console.error(`The measurements are: ${known.join(', ')}.`);
  process.exit(1);
}

const built = await run('ng', ['build']);
if (built.code !== 0) process.exit(built.code);
const cloud = await startCloud({ log: () => undefined });
const served = await serveApp(0, { isWeighed: true });
const bench = new Bench(served.address, cloud);

bench.barePoll = await timeBarePoll(bench);
/**
 * A bare poll of 48 ms stretches the times by 1.5, so a bound of 100 ms becomes 150. A faster
 * machine stays at 1 and gets no tighter bounds.
 */
const stretch = Math.max(1, bench.barePoll / USUAL_BARE_POLL);
console.log('\nRelease build in Chromium, processor slowed down fourfold, medians.');
console.log(
  `The bare poll takes ${bench.barePoll.toFixed(1)} ms: times may stretch by ${stretch.toFixed(2)}.\n`,
);

/** Returns whether the figure is within its bound. */
function report({ name, value, bound, unit, isFixed, remark }: Figure): boolean {
  // Only times depend on the speed of the machine. Other units, and figures marked as fixed, keep
  // their bound.
  const limit = (unit === 'ms' || unit === 's') && !isFixed ? bound * stretch : bound;
  const shown = (figure: number) => figure.toFixed(unit === 's' ? 2 : 1);
  const verdict = value <= limit ? '' : '  ← too much';
  console.log(
    `${name.padEnd(60)} ${shown(value).padStart(7)} ${unit.padEnd(2)}  (at most ${shown(limit)})${verdict}`,
  );
  if (remark) console.log(`  (${remark})`);
  return value <= limit;
}

const verdicts: boolean[] = [];
for (const name of asked.length ? asked : known) {
  // Each measurement starts without open browsers and with a reset cloud, so its figures do not
  // depend on those taken before.
  await bench.closeBrowsers();
  cloud.reset();
  const { measure } = (await import(`./bench/${name}${ENDING}`)) as { measure: Measurement };
  try {
    verdicts.push(...(await measure(bench)).map(report));
  } catch (error) {
    console.error(`${name} could not be measured:`, error);
    // A measurement that throws counts as failed, and the others are still taken.
    verdicts.push(false);
  }
}

await bench.closeBrowsers();
await served.close();
await cloud.close();
process.exit(verdicts.every(Boolean) ? 0 : 1);
