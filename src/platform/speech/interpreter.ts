import {
  SMART_HOME,
  type SemanticCommand,
  type SemanticResult,
  type SpeechResult,
  UNIT_TYPE,
  type VoiceDeviceEntry,
} from './engine';
import { type Named, meaningsOf, namesOf } from './names';
import { NAME, wishesIn } from './wishes';
import { closeUp, isFigure, wordsOf } from './words';

const REPLIES = {
  understood: { zh: '好的，正在为您处理', en: 'OK, working on it' },
  unknownName: { zh: '没有找到这个设备，请说出它的名称', en: 'I found no device of that name' },
  ambiguous: {
    zh: '没有听懂是哪个设备，有几个都符合',
    en: 'I did not understand which device is meant. More than one fits',
  },
  unclear: {
    zh: '没有听懂。可以怎么说，请看帮助',
    en: 'I did not understand. See Help for what you can say',
  },
};

/**
 * Answers a sentence as the phone's engine would, for where there is none. It knows only the reported devices.
 * Names, wishes and a few fillers have to account for the whole sentence, and in one way only: whoever ignores a
 * word does something else than was said.
 */
export function interpret(sentence: string, devices: readonly VoiceDeviceEntry[]): SpeechResult {
  const { readings, isNameKnown } = read(wordsOf(sentence), devices);
  const obstacle = readings.length ? 'ambiguous' : isNameKnown ? 'unclear' : 'unknownName';
  const reply = readings.length === 1 ? 'understood' : obstacle;
  const ttscontent = REPLIES[reply][/\p{Script=Han}/u.test(sentence) ? 'zh' : 'en'];
  const data = readings.length === 1 ? readings[0] : [];
  return {
    success: true,
    speechResult: sentence,
    semanticResult: singleQuoted({ sort: SMART_HOME, ttscontent, data }),
  };
}

/** Takes every part of the sentence for the name in turn, and keeps what makes sense with all that is left. */
function read(words: string[], devices: readonly VoiceDeviceEntry[]) {
  const names = namesOf(devices);
  const readings = new Map<string, SemanticCommand[]>();
  let isNameKnown = false;
  for (let start = 0; start < words.length; start++) {
    let isPartOfName = false;
    for (let end = words.length; end > start; end--) {
      // "Set Bedside fan to high" is not for "Bedside" where there is a "Bedside fan". A figure may still be a setting.
      if (isPartOfName && !isFigure(words[end])) continue;
      for (const named of meaningsOf(words.slice(start, end), names)) {
        isNameKnown = isPartOfName = true;
        const rest = closeUp([...words.slice(0, start), NAME, ...words.slice(end)]);
        const commands = commandsFor(named, rest);
        if (commands.length) readings.set(JSON.stringify(commands), commands);
      }
    }
  }
  return { readings: [...readings.values()], isNameKnown };
}

function commandsFor({ devices, areJoined }: Named, rest: string): SemanticCommand[] {
  const units = devices.filter(({ deviceType }) => deviceType === UNIT_TYPE);
  // A request holds either units or accessories, and would leave out the others.
  if (units.length && units.length < devices.length) return [];
  const pairs = wishesIn(rest, units.length > 0);
  // "打开沙发区和床头空调，制热" may want heat from both or from the last.
  if (!pairs.length || (areJoined && pairs.length > 1)) return [];
  const command = [pairs.length, ...pairs.flat()].join(',');
  return devices.map((device) => ({ ...device, command }));
}

function singleQuoted(result: SemanticResult): string {
  const swapped: Record<string, string> = { '"': "'", "'": '\\u0027' };
  return JSON.stringify(result).replace(/\\.|["']/g, (sign) => swapped[sign] ?? sign);
}
