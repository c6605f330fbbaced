import {
  SMART_HOME,
  type SemanticResult,
  type SpeechResult,
  UNIT_TYPE,
  type VoiceDeviceEntry,
} from './engine';

/** The words for each value that a command code can have. */
type Choices = Record<string, RegExp>;

const POWER: Choices = {
  1: /开(?!关)|启动|\b(on|open|start)\b/,
  0: /(?<!开)关|拉上|停止|\b(off|close|shut|stop)\b/,
};
const MODES: Choices = {
  2: /制冷|\bcool(ing)?\b/,
  4: /(?<!强力|干爽)除湿|\b(dehumidif\w+|dry)\b/,
  8: /送风|\b(air supply|fan mode)\b/,
  16: /制热|\bheat(ing)?\b/,
};
const SPEEDS: Choices = {
  2: /高风|风[量速].*[为到成]高|\bhigh\b/,
  4: /中风|风[量速].*[为到成]中|\bmedium\b/,
  8: /低风|风[量速].*[为到成]低|\blow\b/,
};
const TEMPERATURE =
  /(?:温度\D*[到为成至]|temperature\D*\bto)\s*(\d+(?:\.\d+)?)|(\d+(?:\.\d+)?)\s*(?:度|°|degree)/;

/** Those of the whole home: the engine knows no rooms, so "all in the living room" must not fit. */
const ALL_UNITS =
  /(?<=^|[开关闭掉止动把将]|家[里中]?的?)(所有|全部)的?空调|\ball (of )?(the |my )?(air[ -]?)?conditioners\b(?! (in|of|upstairs|downstairs)\b)/;

/** Taken at their other words, these would do the wrong thing. */
const BEYOND_ME = {
  denial: /[不别]|n['’]t\b|\bnot\b/,
  question: /吗|^\s*(is|are)\b/,
  exception: /除了|[以之除]外|\b(except|but)\b/,
  later:
    /分钟|小时|明[天早晚]|[\d二两三四五六七八九十]\s*点(?!\d)|\d:\d|\b(minutes?|hours?|tomorrow|tonight|o['’]clock)\b|\d\s*[ap]\.?m\b/,
  step: /[高低升降]\s*\d|\b(by|up|down) \d+\b/,
};

const REPLIES = {
  understood: { zh: '好的，正在为您处理', en: 'OK, working on it' },
  unknownName: { zh: '没有找到这个设备，请说出它的名称', en: 'I found no device of that name' },
  severalNames: { zh: '请一次只说一个设备', en: 'Please name one device at a time' },
  unknownWish: { zh: '没有听懂您想做什么，请换个说法', en: 'I did not understand what to do' },
};

/** Answers a sentence as the phone's engine would, for where there is none. It knows only the reported devices. */
export function interpret(sentence: string, devices: readonly VoiceDeviceEntry[]): SpeechResult {
  const words = plain(sentence);
  const { name, named } = longestName(words, devices);
  // A name may hold words that would be taken for a wish.
  const rest = words.replace(name, ' ');
  // The success of one device would be read as that of both.
  const namesMore = longestName(rest, devices).named.some((device) => !named.includes(device));
  const pairs = named.length && !namesMore ? wishes(rest, named[0].deviceType === UNIT_TYPE) : [];

  const obstacle = namesMore ? 'severalNames' : named.length ? 'unknownWish' : 'unknownName';
  const reply = pairs.length ? 'understood' : obstacle;
  const ttscontent = REPLIES[reply][/[a-z]{2}/.test(rest) ? 'en' : 'zh'];
  const command = [pairs.length, ...pairs.flat()].join(',');
  const data = pairs.length ? named.map((device) => ({ ...device, command })) : [];
  const semanticResult = singleQuoted({ sort: SMART_HOME, ttscontent, data });
  return { success: true, speechResult: sentence, semanticResult };
}

const plain = (text: string) => text.normalize('NFKC').toLowerCase();

function longestName(words: string, devices: readonly VoiceDeviceEntry[]) {
  const units = devices.filter(({ deviceType }) => deviceType === UNIT_TYPE);
  const candidates = [
    { name: ALL_UNITS.exec(words)?.[0] ?? '', named: units },
    ...devices.map((device) => ({ name: nameIn(words, device.nickName), named: [device] })),
  ];
  const nobody: (typeof candidates)[number] = { name: '', named: [] };
  return candidates.reduce((best, one) => (one.name.length > best.name.length ? one : best), nobody);
}

/** A name as it stands in the sentence. Blanks, signs and "的" do not count; half a word or half a number is no name. */
function nameIn(words: string, nickName: string): string {
  const letters = plain(nickName).match(/[\p{L}\p{N}]/gu);
  if (!letters) return '';
  const edge = (letter: string) => (/\w/.test(letter) ? '\\b' : '');
  const pattern = edge(letters[0]) + letters.join('(?:的|[^\\p{L}\\p{N}])*') + edge(letters.at(-1)!);
  return new RegExp(pattern, 'u').exec(words)?.[0] ?? '';
}

/** The pairs of code and value that the words ask for; none where they ask for opposites. */
function wishes(words: string, isUnit: boolean): string[][] {
  if (Object.values(BEYOND_ME).some((sign) => sign.test(words))) return [];
  const chosen = (choices: Choices) => Object.keys(choices).filter((value) => choices[value].test(words));
  const degrees = TEMPERATURE.exec(words)?.slice(1).filter(Boolean) ?? [];
  const asked = Object.entries<string[]>(
    isUnit ? { 9: chosen(POWER), 10: chosen(MODES), 11: chosen(SPEEDS), 12: degrees } : { 1: chosen(POWER) },
  );
  if (asked.some(([, values]) => values.length > 1)) return [];
  return asked.flatMap(([code, values]) => values.map((value) => [code, value]));
}

function singleQuoted(result: SemanticResult): string {
  const swapped: Record<string, string> = { '"': "'", "'": '\\u0027' };
  return JSON.stringify(result).replace(/\\.|["']/g, (sign) => swapped[sign] ?? sign);
}
