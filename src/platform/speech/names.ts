import { UNIT_TYPE, type VoiceDeviceEntry } from './engine';
import { closeUp, wordsOf } from './words';

/** What a name can mean: one device, all units, or several devices that were joined. */
export interface Named {
  devices: VoiceDeviceEntry[];
  areJoined?: boolean;
}

/** Everything that each name can mean. */
export type Names = Map<string, Named[]>;

/** Words and signs that make no difference within a name. */
const SILENT = /^(?:的|the|my|[-'’"._()])$/;

const spoken = (words: string[]) => closeUp(words.filter((word) => !SILENT.test(word)));
const spokenName = (name: string) => spoken(wordsOf(name).filter((word) => /[\p{L}\p{N}]/u.test(word)));

/** What a device may be called besides its name: the unit "餐厅" is also "餐厅空调", but never "餐厅灯". Blanks do not count. */
const KINDS: Record<string, string[]> = {
  [UNIT_TYPE]: ['空调', 'airconditioner', 'airconditioners', 'conditioner', 'conditioners', 'ac'],
  '010008': ['灯', 'light', 'lights', 'lamp', 'lamps'],
  '010077': ['窗帘', 'curtain', 'curtains'],
  '010011': ['插座', 'socket', 'plug'],
};
const ALL_KINDS = Object.values(KINDS).flat();

/** Those of the whole home: the engine knows no rooms. */
const ALL_UNITS = [
  ...['所有空调', '全部空调', '家里所有空调', '家里全部空调'],
  ...['都', '全', '全都', '全部'].flatMap((all) => [`空调${all}`, `家里空调${all}`]),
  ...['all conditioners', 'all air conditioners', 'all of the air conditioners'],
];

const JOINERS = ['和', '、', 'and'];

export function namesOf(devices: readonly VoiceDeviceEntry[]): Names {
  const names: Names = new Map();
  const add = (name: string, named: VoiceDeviceEntry[]) =>
    names.set(name, [...(names.get(name) ?? []), { devices: named }]);

  const called = devices
    .filter((device) => !isNamelessWay(device, devices))
    .map((device) => ({ device, name: spokenName(device.nickName) }))
    .filter(({ name }) => name);
  for (const { device, name } of called) add(name, [device]);
  const units = devices.filter(({ deviceType }) => deviceType === UNIT_TYPE);
  if (units.length) for (const all of ALL_UNITS) add(spokenName(all), units);

  // "卧室空调" is the unit of that name, even beside one that is called "卧室".
  const ownNames = new Set(names.keys());
  for (const { device, name } of called) {
    const withKinds = (KINDS[device.deviceType] ?? []).map((kind) => name + kind);
    for (const longer of withKinds) if (!ownNames.has(longer)) add(longer, [device]);
  }
  return names;
}

/** A way without a name of its own is reported by that of its accessory, which then means the whole. */
function isNamelessWay(way: VoiceDeviceEntry, devices: readonly VoiceDeviceEntry[]): boolean {
  const isWay = ({ deviceType }: VoiceDeviceEntry) => deviceType.includes('key');
  const isItsWhole = (one: VoiceDeviceEntry) =>
    !isWay(one) && one.deviceID === way.deviceID && one.nickName === way.nickName;
  return isWay(way) && devices.some(isItsWhole);
}

/** Everything that these words can mean as a name, or as several joined ones. */
export function meaningsOf(words: string[], names: Names): Named[] {
  if (SILENT.test(words[0]) || SILENT.test(words.at(-1)!)) return [];
  const joined = joinedDevices(words, names);
  return [...(names.get(spoken(words)) ?? []), ...(joined ? [{ devices: joined, areJoined: true }] : [])];
}

/** The devices of "沙发区和床头空调". Each name has to mean exactly one. */
function joinedDevices(words: string[], names: Names): VoiceDeviceEntry[] | undefined {
  if (!words.some((word) => JOINERS.includes(word))) return undefined;
  const parts = splitAtJoiners(words).map(spoken);
  if (parts.includes('')) return undefined;
  // The last one's kind is also that of the names before it that have none.
  const lastKind = kindOf(parts.at(-1)!);
  const meanings = parts.map((part) => names.get(kindOf(part) ? part : part + lastKind) ?? []);
  if (meanings.some(({ length }) => length !== 1)) return undefined;
  return [...new Set(meanings.flatMap(([{ devices }]) => devices))];
}

const kindOf = (name: string) => ALL_KINDS.find((kind) => name.endsWith(kind) && name !== kind) ?? '';

function splitAtJoiners(words: string[]): string[][] {
  const parts: string[][] = [[]];
  for (const word of words) {
    if (JOINERS.includes(word)) parts.push([]);
    else parts.at(-1)!.push(word);
  }
  return parts;
}
