/** What the code says with which an administrator invites to a home. */
export interface HomeInvitationCode {
  homeId: number;
  homeName: string;
  token: string;
  iuCount: string;
  userCount: string;
  adminId: string;
  brand: string;
}

const OUR_BRAND = '1';

/** Nothing when the text is no invitation of this app. */
export function readInvitation(text: string): HomeInvitationCode | undefined {
  const [address, query = ''] = text.split('?');
  const pairs = query.split('&').map((pair) => pair.split('='));
  const value = (wanted: string) => decoded(pairs.find(([key]) => key === wanted)?.[1] ?? '');
  const homeId = address.slice(address.lastIndexOf('/') + 1);
  if (value('brand') !== OUR_BRAND || !/^\d*$/.test(homeId)) return undefined;
  return {
    homeId: Number(homeId),
    homeName: value('homeName'),
    token: value('token'),
    iuCount: value('iuCount'),
    userCount: value('userCount'),
    adminId: value('adminId'),
    brand: OUR_BRAND,
  };
}

function decoded(value: string): string {
  try {
    return decodeURIComponent(value);
  } catch {
    return value;
  }
}

/** The name under which a home is joined: its own, counted up in brackets until none of the user's homes has it. */
export function nameRepeat(name: string, taken: readonly string[]): string {
  if (!taken.includes(name)) return name;
  const number = parseInt(/\(([^)]+)\)/.exec(name)?.[1] ?? '', 10);
  const counted = Number.isNaN(number) ? name : name.replace(/\([^)]*\)/g, `(${number + 1})`);
  return nameRepeat(counted === name ? `${name}(1)` : counted, taken);
}
