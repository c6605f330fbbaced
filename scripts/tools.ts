import { spawn, type SpawnOptions } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter } from 'node:path';

export const root = new URL('..', import.meta.url).pathname;

/** The project's own programs first, so that every tool runs on the project's own Node. */
export const env = {
  ...process.env,
  PATH: `${root}node_modules/.bin${delimiter}${process.env['PATH']}`,
  NG_CLI_ANALYTICS: 'false',
};

/** Runs a program, shows what it prints, and returns it with the exit code. */
export function run(
  program: string,
  args: string[],
  options: SpawnOptions = {},
): Promise<{ code: number; output: string }> {
  return new Promise((resolve) => {
    const child = spawn(program, args, { cwd: root, env, ...options, stdio: ['ignore', 'pipe', 'pipe'] });
    let output = '';
    child.stdout?.on('data', (data) => {
      output += data;
      process.stdout.write(data);
    });
    child.stderr?.on('data', (data) => {
      output += data;
      process.stderr.write(data);
    });
    child.on('error', (error) => resolve({ code: 1, output: String(error) }));
    child.on('close', (code) => resolve({ code: code ?? 1, output }));
  });
}

const BROWSER_NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** The browser named by CHROMIUM, or the first one found on the path. */
export function findBrowser(): string | undefined {
  if (process.env['CHROMIUM']) return process.env['CHROMIUM'];
  const folders = (process.env['PATH'] ?? '').split(delimiter);
  return folders
    .flatMap((folder) => BROWSER_NAMES.map((name) => `${folder}/${name}`))
    .find((file) => existsSync(file));
}

/** Waits for up to ten minutes while another program is installing something. */
async function aptGet(...args: string[]): Promise<void> {
  const quiet = { env: { ...env, DEBIAN_FRONTEND: 'noninteractive', LC_ALL: 'C' } };
  for (let tries = 120; tries > 0; tries--) {
    const { output } = await run('apt-get', args, quiet);
    if (!output.includes('Could not get lock')) return;
    await new Promise((resolve) => setTimeout(resolve, 5_000));
  }
}

/** Finds the browser, installing Debian's where that is allowed; otherwise says how and stops. */
export async function needBrowser(): Promise<string> {
  const found = findBrowser();
  if (found) return found;
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium …');
    await aptGet('update', '-qq');
    await aptGet('install', '-y', '-qq', 'chromium');
    const installed = findBrowser();
    if (installed) return installed;
  }
  console.error(
    '\nThe journeys need Chromium. Install it with this command, then run this one again:\n\n  sudo apt-get install -y chromium\n',
  );
  process.exit(1);
}
