// Runs one of the project's commands on the project's own Node, after installing what is missing.
// Plain JavaScript without packages, so that it works right after a clone on any Node of the last years.
import { spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));
const [command, ...rest] = process.argv.slice(2);

const changed = (file) => (existsSync(root + file) ? statSync(root + file).mtimeMs : 0);

if (changed('package-lock.json') > changed('node_modules/.package-lock.json')) {
  console.log('Installing packages …');
  const install = spawnSync('npm', ['ci', '--no-fund', '--no-audit', '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  if (install.status !== 0) process.exit(install.status ?? 1);
}

const run = spawnSync(root + 'node_modules/.bin/node', [`scripts/${command}.ts`, ...rest], {
  cwd: root,
  stdio: 'inherit',
});
process.exit(run.status ?? 1);
