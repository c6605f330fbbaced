import { spawn } from 'node:child_process';
import { env, root } from './tools.ts';

const port = process.env['PORT'] ?? '8100';
const address = `http://localhost:${port}/`;

/** The stand-in of the cloud service; it prints its sample accounts and, later, the SMS codes. */
const cloud = spawn('node', ['cloud/main.ts', ...process.argv.slice(2)], {
  cwd: root,
  env,
  stdio: 'inherit',
});
const app = spawn('ng', ['serve', '--port', port], { cwd: root, env, stdio: ['ignore', 'pipe', 'inherit'] });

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
  cloud.kill();
  app.kill();
  process.exit(code ?? 0);
}
cloud.on('exit', stop);
app.on('exit', stop);
process.on('SIGINT', () => stop(0));
process.on('SIGTERM', () => stop(0));
