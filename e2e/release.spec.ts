/*
 * Checks what a release depends on: the settings, by laying small changes over the example file,
 * and the styles of the finished build, which must exist in dist before the second test runs.
 */
import { expect, test } from '@playwright/test';
import { readFileSync, readdirSync } from 'node:fs';
import { settingsFault } from '../scripts/release-settings.ts';

const example = JSON.parse(readFileSync('settings.example.json', 'utf8'));
const NOT_SAFE = 'must be an https address, or one of this machine.';

test('the example holds every setting, and a release is refused for a wrong one', () => {
  // A case without a text expects undefined, that is, no fault.
  const cases: [object, string?][] = [
    [{}],
    [{ mapHost: 'http://127.0.0.1:9000' }],
    [{ apiKey: undefined }, 'The setting "apiKey" is missing.'],
    [{ apikey: 'x' }, 'The setting "apikey" is unknown.'],
    [{ isDevelopmentBuild: 'no' }, 'The setting "isDevelopmentBuild" must be of the kind boolean.'],
    [{ hostServer: example.hostServer.slice(1) }, 'The setting "hostServer.5" is missing.'],
    [{ mapHost: 'http://localhost.example' }, `The setting "mapHost" ${NOT_SAFE}`],
    [{ hostServer: example.hostServer.with(2, 'service.example') }, `The setting "hostServer.2" ${NOT_SAFE}`],
  ];
  for (const [change, fault] of cases) expect(settingsFault({ ...example, ...change })).toBe(fault);
});

test('what is drawn but not read out is also drawn by browsers that cannot tell the two apart', () => {
  const folder = 'dist/app/browser/';
  const files = readdirSync(folder).filter((name) => /\.(css|js)$/.test(name));
  const styles = files.map((name) => readFileSync(folder + name, 'utf8')).join('\n');
  // For content:"x";content:"x"/"" the first group is the plain declaration and the second the
  // same without its semicolon, so both must agree.
  const unread = [...styles.matchAll(/(content:[^;}]+;)?(content:[^;}/]+)\/ ?(""|'')/g)];
  // Without a match the loop would check nothing and pass.
  expect(unread).not.toHaveLength(0);
  for (const [, before, content] of unread) expect(before).toBe(`${content};`);
});
