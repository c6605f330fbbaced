/*
 * Runs the project's checks in the order of `steps` and ends at the first one that fails, with
 * that step's exit code. The output of each step is read for its counts of passed and failed
 * tests, which add up over the whole run. `close` prints these sums and ends the process on
 * success and failure alike.
 */
import { needBrowser, run } from './tools.ts';

type Step = { name: string; program: string; args: string[] };

const steps: Step[] = [
  { name: 'format', program: 'prettier', args: ['--check', '--log-level=warn', '.'] },
  { name: 'lint', program: 'eslint', args: ['.', '--max-warnings=0'] },
  { name: 'types', program: 'tsc', args: ['-p', 'tsconfig.node.json'] },
  { name: 'unit tests', program: 'ng', args: ['test', '--watch=false'] },
  { name: 'release build', program: 'ng', args: ['build'] },
  { name: 'journeys', program: 'playwright', args: ['test'] },
];

/** Test runners close with lines such as "Tests  3 failed | 120 passed (123)" or "  12 passed (30s)". */
function count(output: string, word: 'passed' | 'failed'): number {
  const lines = output
    .split('\n')
    .filter((line) => /^\s*Tests\s/.test(line) || /^\s+\d+ (passed|failed)/.test(line));
  // The first example above gives 3 for "failed" and 120 for "passed"; a line without the word
  // adds 0.
  return lines.reduce((sum, line) => sum + Number(new RegExp(`(\\d+) ${word}`).exec(line)?.[1] ?? 0), 0);
}

/** The journeys that needed one, listed below a line such as "  2 flaky". */
const secondTries = (output: string) =>
  /^ +\d+ flaky\n((?: {4}.*\n)+)/m.exec(output)?.[1].replace(/ ─+$/gm, '') ?? '';

await needBrowser();
let passed = 0;
let failed = 0;
let triedTwice = '';

function close(code: number): never {
  if (triedTwice) console.log(`\nThese needed a second try:\n${triedTwice}`);
  console.log(`\n${passed} passed, ${failed} failed`);
  process.exit(code);
}

for (const { name, program, args } of steps) {
  const start = Date.now();
  console.log(`\n— ${name} —`);
  // Colour codes would stand between the spaces, numbers and words that the patterns look for, so
  // they are taken out before counting.
  const { code, output: coloured } = await run(program, args);
  // eslint-disable-next-line no-control-regex
  const output = coloured.replace(/\x1b\[[0-9;]*m/g, '');
  passed += count(output, 'passed');
  failed += count(output, 'failed');
  triedTwice += secondTries(output);
  console.log(`${name}: ${code === 0 ? 'ok' : 'FAILED'} after ${Math.round((Date.now() - start) / 1000)} s`);
  if (code !== 0) {
    // A step that prints no test counts, such as the linter, still shows as one failure in the
    // sum.
    failed ||= 1;
    close(code);
  }
}
close(0);
