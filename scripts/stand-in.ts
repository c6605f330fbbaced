import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { watch } from 'node:fs';
import { env, root } from './tools.ts';

/** An editor may write several files, or one in several steps. */
const SETTLED_AFTER = 200;

/** Runs the stand-in of the cloud service, and runs it afresh when its files change. Returns what stops it. */
export function runStandIn(args: string[], onEnd: (code: number | null) => void): () => void {
  const start = (...more: string[]) =>
    spawn('node', ['cloud/main.ts', ...args, ...more], { cwd: root, env, stdio: 'inherit' });
  let hasChanged = false;
  let running = start();
  // Once it was changed it may be broken, until the next change.
  running.on('exit', (code) => hasChanged || onEnd(code));

  async function startAfresh(file: string): Promise<void> {
    hasChanged = true;
    console.log(`\ncloud/${file} has changed. The cloud service starts afresh: sign in again.`);
    if (running.kill()) await once(running, 'exit');
    running = start('--again');
  }

  let settling: NodeJS.Timeout | undefined;
  watch(`${root}cloud`, { recursive: true }, (_, file) => {
    if (!file?.endsWith('.ts')) return;
    clearTimeout(settling);
    settling = setTimeout(() => void startAfresh(file), SETTLED_AFTER);
  });
  return () => void running.kill();
}
