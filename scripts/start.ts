import { spawn } from 'node:child_process';
import { createServer } from 'node:net';
import { runStandIn } from './stand-in.ts';
import { env, root } from './tools.ts';

const isFree = (port: number, host: string) =>
  new Promise<boolean>((resolve) => {
    const server = createServer();
    server.once('error', ({ code }: NodeJS.ErrnoException) => resolve(code !== 'EADDRINUSE'));
    server.listen({ port, host }, () => server.close(() => resolve(true)));
  });

/** The first port from there on that is free together with the next one, whatever "localhost" means here. */
async function freePair(first: number): Promise<number> {
  for (let port = first; ; port += 2) {
    const both = [port, port + 1].flatMap((one) => [isFree(one, '127.0.0.1'), isFree(one, '::1')]);
    if ((await Promise.all(both)).every(Boolean)) return port;
  }
}

const port = await freePair(Number(process.env['PORT'] ?? 8100));
const address = `http://localhost:${port}/`;

/** The app looks for it at the port after its own. It prints its sample accounts and, later, the SMS codes. */
const stopStandIn = runStandIn([`--port=${port + 1}`, ...process.argv.slice(2)], stop);
/** In a group of its own, to be stopped together with the compilers that it starts. */
const app = spawn('ng', ['serve', `--port=${port}`], {
  cwd: root,
  env,
  stdio: ['ignore', 'pipe', 'inherit'],
  detached: true,
});

console.log('Building the app …');
let isReady = false;
app.stdout.on('data', (output: Buffer) => {
  // Its first lines are long lists of files; whoever starts the app wants the address.
  if (isReady || output.includes('ERROR')) process.stdout.write(output);
  if (isReady || !output.includes('Local:')) return;
  isReady = true;
  console.log(`\nThe app is at ${address}`);
  console.log(`As on a phone: ${address}?phone=android or ${address}?phone=ios\n`);
});

/** Both or none: an app without its service, or the reverse, only confuses. */
function stop(code: number | null): void {
  stopStandIn();
  if (app.exitCode === null && !app.signalCode) process.kill(-app.pid!);
  process.exit(code ?? 0);
}
app.on('exit', stop);
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => stop(0));
