import { PlcType } from '../../core/codes/device-codes';
import type { PlcControlJson } from '../../core/records/command';

const LAMP = '010008';
const CURTAIN = '010077';
const SOCKET = '010011';
/** The types of ways are these with "key" and the way's number. */
const OF_TWO = '010009';
const OF_THREE = '010010';
const OF_FOUR = LAMP;

/** How the speech engine knows a kind of accessory: the type of the whole, and the type and field of each way. */
interface VoiceKind {
  whole: string;
  ways: { type: string; field: string }[];
}

const waysOf = (count: number, type: string, field: string) =>
  Array.from({ length: count }, (_, way) => ({ type: `${type}key${way + 1}`, field: `${field}${way + 1}` }));

/** Kinds that are missing here, such as the scene panels, cannot be spoken to. */
export const VOICE_KINDS: Partial<Record<PlcType, VoiceKind>> = {
  [PlcType.ONE_KEY_LIGHT]: { whole: LAMP, ways: [] },
  [PlcType.TWO_KEY_LIGHT]: { whole: LAMP, ways: waysOf(2, OF_TWO, 'onoffLamp') },
  [PlcType.THREE_KEY_LIGHT]: { whole: LAMP, ways: waysOf(3, OF_THREE, 'onoffLamp') },
  [PlcType.FOUR_KEY_LIGHT]: { whole: LAMP, ways: waysOf(4, OF_FOUR, 'onoffLamp') },
  [PlcType.MONORAIL_CURTAIN]: { whole: CURTAIN, ways: [] },
  [PlcType.DOUBLE_CURTAIN]: { whole: CURTAIN, ways: waysOf(2, OF_TWO, 'onoffCurtain') },
  [PlcType.AMPERE_SOCKET_10]: { whole: SOCKET, ways: [] },
  [PlcType.AMPERE_SOCKET_16]: { whole: SOCKET, ways: [] },
};

/** The field of an accessory that has only one. */
const ONLY_FIELDS = new Map([
  [LAMP, 'onoffLamp1'],
  [CURTAIN, 'onoffCurtain1'],
  [SOCKET, 'onoffPlug'],
]);

export const isAccessoryType = (deviceType: string) =>
  [LAMP, OF_TWO, OF_THREE, SOCKET, CURTAIN].some((type) => deviceType.includes(type));

/** Sets the ways that the voice type names: all of them, one, or none where it does not fit the kind. */
export function getPlcControlJson(kind: PlcType | null, deviceType: string, value: number): PlcControlJson {
  const known = VOICE_KINDS[kind ?? PlcType.NONE];
  if (!known) return {};
  if (!known.ways.length) {
    const field = ONLY_FIELDS.get(deviceType);
    return field ? { [field]: value } : {};
  }
  const named = known.ways.filter(({ type }) => deviceType === known.whole || deviceType === type);
  return Object.fromEntries(named.map(({ field }) => [field, value]));
}
