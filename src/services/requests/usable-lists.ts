/**
 * By the name of a list: the fields of which one says what an entry is about. A name counts in every reply and at
 * every depth, so it needs the code of each kind of record that comes under it: a firmware offer has `deviceCode`.
 */
const CODES = new Map<string, string[]>([
  ['homeList', ['homeId']],
  ['allHomeDeviceList', ['homeId']],
  ['userList', ['userId']],
  ['groupList', ['groupId']],
  ['deviceList', ['tiroCode', 'deviceCode']],
  ['iuList', ['iuId']],
  ['values', ['iuId']],
  ['plcList', ['plcCode']],
  ['boxList', ['boxCode']],
  ['sbrList', ['deviceMac']],
  ['reportList', ['yearMonth']],
]);

/** By the name of a list: the name that each of its entries has, be it an empty one. */
const NAMES = new Map([
  ['smartList', 'smartName'],
  ['curveList', 'curveName'],
  ['groupList', 'groupName'],
]);

const isGiven = (value: unknown) => (value ?? null) !== null;

/**
 * Mends the lists of a reply in place. A list that is null counts as left out, and an entry that is null or lacks its
 * code is passed over: nothing can be shown of it or asked about it. Series of figures keep their gaps.
 */
export function keepUsableLists(record: unknown): void {
  if (!record || typeof record !== 'object') return;
  if (Array.isArray(record)) return record.forEach(keepUsableLists);
  const fields = record as Record<string, unknown>;
  // A reply may have thousands of rows, so a plain field costs no more than this one look.
  for (const name in fields) {
    const value = fields[name];
    if (typeof value !== 'object') continue;
    if (name.endsWith('List') || CODES.has(name)) {
      if (value === null) fields[name] = undefined;
      if (Array.isArray(value)) fields[name] = usableOf(value, name);
    }
    keepUsableLists(fields[name]);
  }
}

type Entry = Record<string, unknown> | string | null;

function usableOf(entries: Entry[], list: string): Entry[] {
  const name = NAMES.get(list);
  return entries
    .filter((entry) => isUsable(entry, CODES.get(list)))
    .map((entry) => (name && typeof entry === 'object' ? { ...entry, [name]: entry?.[name] ?? '' } : entry));
}

function isUsable(entry: Entry, codes: string[] | undefined): boolean {
  if (!entry || typeof entry !== 'object' || !codes) return isGiven(entry);
  return codes.some((code) => isGiven(entry[code]));
}
