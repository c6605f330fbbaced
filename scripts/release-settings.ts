/*
 * Compares given settings with those of development, key by key and level by level, and returns a
 * sentence about the first difference in shape, or undefined if there is none. Values may differ,
 * but an address must also pass the host check.
 */
import { settings as development } from '../src/core/settings.ts';

const LOOPBACK = ['localhost', '127.0.0.1', '[::1]'];

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : value === null ? 'null' : typeof value);

function isSafeHost(address: string): boolean {
  const url = URL.parse(address);
  return url?.protocol === 'https:' || (url?.protocol === 'http:' && LOOPBACK.includes(url.hostname));
}

/** The first thing that is wrong with the settings of a release. Those of development say what there must be. */
export function settingsFault(given: unknown, model: unknown = development, path = ''): string | undefined {
  const name = path ? `The setting "${path}"` : 'The settings';
  if (given === undefined) return `${name} is missing.`;
  if (kindOf(given) !== kindOf(model)) return `${name} must be of the kind ${kindOf(model)}.`;
  if (typeof model === 'string' && /^https?:/.test(model) && !isSafeHost(given as string)) {
    return `${name} must be an https address, or one of this machine.`;
  }
  if (typeof model !== 'object') return undefined;
  const [inGiven, inModel] = [given, model] as Record<string, unknown>[];
  // The model's keys come first, so missing settings are found before unknown ones on the same
  // level. With a model of {a: {b: 1}}, {a: {}} yields 'The setting "a.b" is missing.'
  return Object.keys({ ...inModel, ...inGiven })
    .map((key) => {
      const inner = path ? `${path}.${key}` : key;
      return key in inModel
        ? settingsFault(inGiven[key], inModel[key], inner)
        : `The setting "${inner}" is unknown.`;
    })
    .find(Boolean);
}
