// Makes a release for the hosts and keys of a settings file: `npm run build -- release.settings.json`.
import { readFileSync } from 'node:fs';
import type { settings as development } from '../src/core/settings.ts';
import { drawDownloadCodes } from './download-codes.ts';
import { settingsFault } from './release-settings.ts';
import { run } from './tools.ts';

function stop(reason: string): never {
  console.error(reason);
  process.exit(1);
}

function read(file: string): unknown {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch (error) {
    // The parser's own message would quote the file, keys and all.
    return stop(`${file} ${error instanceof SyntaxError ? 'is not JSON' : 'cannot be read'}.`);
  }
}

const [file] = process.argv.slice(2);
if (!file) stop('Name a file like settings.example.json: npm run build -- release.settings.json');
const settings = read(file);
const fault = settingsFault(settings);
if (fault) stop(`${file}: ${fault}`);

const asText = JSON.stringify(JSON.stringify(settings));
const { code } = await run('ng', [
  'build',
  '--output-path=dist/release',
  `--define=RELEASE_SETTINGS=${asText}`,
]);
if (code === 0) await drawDownloadCodes(settings as typeof development, 'dist/release/browser');
process.exit(code);
