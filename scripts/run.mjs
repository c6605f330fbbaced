// Runs one of the project's commands on the project's own Node, after installing what is missing.
// Plain JavaScript without packages, so that it works right after a clone on any Node of the last years.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readFileSync } from 'node:fs';
import { createInterface } from 'node:readline';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));
const [command, ...rest] = process.argv.slice(2);

/** The packages that a lock file names, by their folder. */
const packagesIn = (file) =>
  existsSync(root + file) ? JSON.parse(readFileSync(root + file, 'utf8')).packages : {};

/** Compared by content: a copy or another branch gives the same lock file a new date. */
function isInstalled() {
  const installed = packagesIn('node_modules/.package-lock.json');
  return Object.entries(packagesIn('package-lock.json')).every(([folder, wanted]) => {
    // The project itself is not installed, and some optional packages are made for other machines.
    if (!folder || (wanted.optional && !installed[folder])) return true;
    return installed[folder]?.version === wanted.version && installed[folder].integrity === wanted.integrity;
  });
}

if (!isInstalled()) {
  console.log('Installing packages …');
  // Every download is a line, and so is every one that failed and is tried again.
  const install = spawn('npm', ['ci', '--no-fund', '--no-audit', '--loglevel=http'], {
    cwd: root,
    stdio: ['inherit', 'inherit', 'pipe'],
    shell: process.platform === 'win32',
  });
  // The packages are not for the Node that installs them, but for the project's own.
  createInterface(install.stderr).on('line', (line) => line.includes('EBADENGINE') || console.error(line));
  const [code] = await once(install, 'close');
  if (code !== 0) process.exit(code ?? 1);
}

const run = spawn(root + 'node_modules/.bin/node', [`scripts/${command}.ts`, ...rest], {
  cwd: root,
  stdio: 'inherit',
});
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => run.kill(signal));
// A signal to npm ends the shell between npm and this program, and gets no further.
const shell = process.ppid;
setInterval(() => process.ppid === shell || run.kill(), 500);
run.on('exit', (code) => process.exit(code ?? 1));
