import { type SemanticCommand, type SemanticResult, UNIT_TYPE } from '../../platform/speech/engine';
import { isAccessoryType } from './voice-types';

/** The code with which the engine asks for a louvre position. */
const LOUVRE_CODE = '13';

/** A reply with one of these goes on about things that this app does not have. */
const CUT_SHORT = ['并到CorvelDorixAPP中授权后使用', '洗羽绒服'];

const REWORDED = [
  ['手机端Pellam', ''],
  ['PellamAPP', ''],
  ['该空调无风向设置功能', '这个空调无这项功能'],
  ['50不在空调温度设置范围内', '不在空调温度设置范围内'],
  ['指令不明确。', '说法有些模糊'],
];

export const shownSentence = (heard: string) => heard.replace(/[，。]$/, '');

/** Other sorts of answer may have something else than a list in `data`. */
export const commandsOf = ({ data }: SemanticResult): SemanticCommand[] => (Array.isArray(data) ? data : []);

/** The pairs of code and value in a command's text; nothing when their number is not the one that it begins with. */
export function pairsOf(command: string): [code: string, value: string][] | undefined {
  const [count, ...items] = command.split(',');
  if (count !== String(items.length / 2)) return undefined;
  return Array.from({ length: Math.floor(items.length / 2) }, (_, at) => [items[2 * at], items[2 * at + 1]]);
}

/** The codes of all valid commands that name a device. */
export function parseVoiceCmdArray(result: SemanticResult): string[] {
  const namesDevice = ({ deviceType, deviceID }: SemanticCommand) =>
    deviceType === UNIT_TYPE
      ? deviceID.split('|').length >= 3
      : isAccessoryType(deviceType) && deviceID.split('|').length >= 2;
  return commandsOf(result)
    .filter(namesDevice)
    .flatMap(({ command }) => pairsOf(command) ?? [])
    .map(([code]) => code);
}

/** The engine's reply as it is shown. */
export function filterVoiceResultWords(result: SemanticResult): string {
  if (parseVoiceCmdArray(result).includes(LOUVRE_CODE)) return '暂不支持相关功能';
  const whole = (result.ttscontent ?? '').replaceAll('负', '');
  const reply = CUT_SHORT.some((words) => whole.includes(words)) ? whole.split('，')[0] : whole;
  return REWORDED.reduce((text, [words, better]) => text.replace(words, better), reply);
}
