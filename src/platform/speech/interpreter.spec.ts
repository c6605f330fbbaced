/*
 * Runs whole sentences through `interpret` against one fixed list of devices, and compares the
 * commands in a short form such as "bed 1,9,1". The first table holds sentences with what they
 * must send, often nothing. The second test takes its sentences from the app's own help texts, so
 * a change to those translations can break it as well as a change to the interpreter.
 */
import JSON5 from 'json5';
import en from '../../assets/i18n/en_US.json';
import zh from '../../assets/i18n/zh_CN.json';
import type { SemanticResult } from './engine';
import { interpret } from './interpreter';

/**
 * The names overlap, and many rows depend on that. "书房空调" belongs to two units, so it never means
 * one of them. "客房" is a lamp and a unit: "打开" fits both and sends nothing, while "26度" fits only
 * the unit. "快乐房" contains "乐房" behind the filler "快", which must not count as a filler there.
 */
const devices = [
  ['sofa', '013', '沙发区空调'],
  ['bed', '013', '床头空调'],
  ['bedroom', '013', '卧室空调'],
  ['small', '013', '小卧室空调'],
  ['parents', '013', '爸爸和妈妈房空调'],
  ['boiler', '013', '制热间空调'],
  ['dining', '013', '餐厅'],
  ['living', '013', '客厅'],
  ['den', '013', 'Living room'],
  ['bedside', '013', 'Bedside'],
  ['two', '013', 'Sofa-2'],
  ['twin', '013', '书房空调'],
  ['other twin', '013', '书房空调'],
  ['attic', '013', '阁楼'],
  ['attic two', '013', '阁楼二'],
  ['eleven', '013', '1-11'],
  ['now', '013', '现在'],
  ['happy', '013', '快乐房'],
  ['music', '013', '乐房'],
  ['fan room', '013', 'Fan room'],
  ['nameless', '013', ''],
  ['lamp', '010008', '客厅灯'],
  ['lamp', '010009key1', '客厅灯'],
  ['lamp', '010009key2', '客厅灯灯带'],
  ['guest lamp', '010008', '客房'],
  ['guest unit', '013', '客房'],
  ['curtain', '010077', '客厅窗帘'],
  ['fan', '010011', 'Bedside fan'],
  ['plug', '010011', `Ann's "plug"`],
].map(([deviceID, deviceType, nickName]) => ({ wifiID: '', deviceID, deviceType, nickName }));
/**
 * Includes the unit without a name, which only a request for all units can reach.
 */
const units = devices.filter(({ deviceType }) => deviceType === '013');

/**
 * The result is JSON in single quotes, which `JSON.parse` would refuse.
 */
const meaningOf = (sentence: string) =>
  JSON5.parse<Required<SemanticResult>>(interpret(sentence, devices).semanticResult!);
/**
 * Shortens each command to its device, the key of a way if there is one, and the command text:
 * `010009key2` of "lamp" gives "lamp key2 1,1,0". As many commands as there are units count as
 * "all", shown with the first command, since `interpret` gives every device of a request the same
 * one.
 */
const sentFor = (sentence: string) => {
  const { data } = meaningOf(sentence);
  if (data.length === units.length) return [`all ${data[0].command}`];
  return data.map(({ deviceID, deviceType, command }) =>
    [deviceID, ...(/key\d/.exec(deviceType) ?? []), command].join(' '),
  );
};

describe('interpret', () => {
  // A row without commands must send nothing. In "bed 2,9,1,12,26" the 2 counts the pairs: 9 is
  // set to 1 and 12 to 26. "阁楼二十八度" sends nothing because it can be "阁楼" at 28 or "阁楼二" at 18.
  it.each<[said: string, ...sent: string[]]>([
    ['打开床头空调', 'bed 1,9,1'],
    ['请帮我把床头的空调打开一下吧。', 'bed 1,9,1'],
    ['把床头空调关了', 'bed 1,9,0'],
    ['床头空调调到二十六度', 'bed 1,12,26'],
    ['请将床头空调的温度调到二十六点五度', 'bed 1,12,26.5'],
    ['床头空调开到26℃', 'bed 2,9,1,12,26'],
    ['打开床头空调，把模式设为制热，温度调到22度', 'bed 3,9,1,10,16,12,22'],
    ['床头空调风速调到高', 'bed 1,11,2'],
    ['把所有的空调都关掉', 'all 1,9,0'],
    ['Turn the Bedside air conditioner off, please.', 'bedside 1,9,0'],
    ['Turn on Bedside and set it to 26 degrees', 'bedside 2,9,1,12,26'],
    ['Set the fan speed of my sofa 2 AC to high', 'two 1,11,2'],
    ["turn on Ann's plug", 'plug 1,1,1'],
    ['现在打开床头空调', 'bed 1,9,1'],
    ['你好，请马上把床头空调的风速调成中档', 'bed 1,11,4'],
    ['我想先打开床头空调，然后再调到26度', 'bed 2,9,1,12,26'],
    ['快打开床头空调，再调高到27度', 'bed 2,9,1,12,27'],
    ['把客厅灯给我关了', 'lamp 1,1,0'],
    ['把家里的空调都关了', 'all 1,9,0'],
    ['Set Fan room fan to high', 'fan room 1,11,2'],
    ['Turn Bedside up to 27 degrees', 'bedside 1,12,27'],
    ['I want to turn on Bedside, then set it to 26 degrees now', 'bedside 2,9,1,12,26'],
    ['快乐房打开', 'happy 1,9,1'],
    ['打开小卧室空调', 'small 1,9,1'],
    ['关闭次卧室空调'],
    ['打开制热间空调', 'boiler 1,9,1'],
    ['打开爸爸和妈妈房空调', 'parents 1,9,1'],
    ['关闭餐厅空调', 'dining 1,9,0'],
    ['打开餐厅灯'],
    ['Turn on the bedside light'],
    ['打开客厅灯的开关', 'lamp 1,1,1'],
    ['关闭客厅灯的灯带', 'lamp key2 1,1,0'],
    ['打开客厅灯带'],
    ['打开书房空调'],
    ['打开客房'],
    ['打开客房的灯', 'guest lamp 1,1,1'],
    ['把客房调到26度', 'guest unit 1,12,26'],
    ['阁楼二十八度'],
    ['打开1-11', 'eleven 1,9,1'],
    ['打开11-1'],
    ['打开车库空调'],
    ['turn on sofa 21'],
    ['关闭爸妈家沙发区空调'],
    ['关闭二楼的所有空调'],
    ['Turn off all the conditioners in the attic'],
    ['打开沙发区和床头空调', 'sofa 1,9,1', 'bed 1,9,1'],
    ['打开客厅灯、客厅窗帘', 'lamp 1,1,1', 'curtain 1,1,1'],
    ['Set the temperature of Bedside and the living room to 24', 'bedside 1,12,24', 'den 1,12,24'],
    ['打开沙发区和床头空调，制热'],
    ['打开床头空调和客厅灯'],
    ['打开床头空调和电视'],
    ['Turn on Bedside and'],
    ['打开床头空调，关闭沙发区空调'],
    ['Turn Bedside off and Sofa 2 on'],
    ['关闭所有空调，只留床头空调'],
    ['只留床头空调，其他都关掉'],
    ['Turn off all the conditioners but Bedside'],
    ['禁止打开床头空调'],
    ['取消床头空调的关机定时'],
    ['床头空调停止制热'],
    ['打开再关闭床头空调'],
    ['Never turn off bedside'],
    ['待会儿打开床头空调'],
    ['晚上十点打开床头空调'],
    ['床头空调开二十分钟'],
    ['温度超过28度打开床头空调'],
    ['温度到28度床头空调制冷'],
    ['床头空调26度关闭'],
    ['Turn on bedside at 7'],
    ['Turn on bedside when I get home'],
    ['床头空调打开了没有'],
    ['床头空调打开？'],
    ['床头空调关了吧'],
    ['床头空调给关了'],
    ['我把床头空调关了'],
    ['床头空调现在26度'],
    ['现在，床头空调26度'],
    ['床头空调到26度再制冷'],
    ['把二楼的空调都关了'],
    ['Bedside 26 degrees now'],
    ['Bedside up to 27 degrees'],
    ['Turn on Bedside up to 27 degrees'],
    ['Why is bedside on?'],
    ["Bedside's on"],
    ['客厅窗帘开一半'],
    ['停止客厅窗帘'],
    ['把客厅灯关小一点'],
    ['客厅灯调到26度'],
    ['床头空调调高2度'],
    ['床头空调风量高'],
    ['床头空调强力除湿'],
    ['Set the temperature of Bedside to low'],
    ['Set Bedside fan to high'],
    ['Set Bedside to -20 degrees'],
    ['Set Bedside to 78 degrees'],
  ])('does what was said or nothing: %s', (said, ...sent) => {
    // The order of joined devices counts too. The reply has to agree with the commands, but the
    // pattern does not tell an ambiguous name from an unclear request.
    expect(sentFor(said)).toEqual(sent);
    const reply = sent.length ? /^(好的|OK)/ : /^(没有听懂|没有找到|I did not understand|I found no device)/;
    expect(meaningOf(said).ttscontent).toMatch(reply);
  });

  it.each([
    { texts: zh.VOICE, name: '床头', device: 'bed', invited: 'living' },
    { texts: en.VOICE, name: 'Bedside', device: 'bedside', invited: 'den' },
  ])('understands what the app invites to say: $texts.HELP1', ({ texts, name, device, invited }) => {
    // One help line can stand for several sentences, which keep the order of its choices.
    const card = [texts.HELP_1, texts.HELP_2, texts.HELP_3, texts.HELP_4, texts.HELP_5].flatMap(spelledOut);
    const said = [texts.HELP1, texts.HELP2, ...card];
    // In the order of the help card: on and off, two temperatures, the speeds from low to high,
    // then heating, drying, cooling and air supply.
    const values = [
      ...['9,1', '9,0', '12,17', '12,30', '11,8', '11,4', '11,2'],
      ...['10,16', '10,4', '10,2', '10,8'],
    ];
    // All results form one list, so a sentence that is not understood leaves a gap and fails the
    // test. Only the first "**" of a text becomes the name.
    expect(said.flatMap((text) => sentFor(text.replace(/["“”]/g, '').replace('**', name)))).toEqual([
      `${invited} 1,9,1`,
      `${invited} 1,10,2`,
      ...values.map((value) => `${device} 1,${value}`),
      'all 1,9,0',
    ]);
  });
});

/** A sentence for each of the choices that an example writes between slashes. */
function spelledOut(example: string): string[] {
  // The first choice is just the two Han characters, the word or the number right before the
  // slash, so the text ahead of it stays in the sentence. "17/~~/30" gives one sentence with 17
  // and one with 30, as "~~" only stands for the values between. An example without slashes comes
  // back once, unchanged.
  const slashed = /(?:\p{Script=Han}{2}|[a-z]+|\d+)(?:\/(?:\p{Script=Han}{2}|[a-z]+(?: [a-z]+)?|\d+|~~))+/u;
  const [choices = ''] = slashed.exec(example) ?? [];
  return choices.split('/').flatMap((one) => (one === '~~' ? [] : example.replace(choices, one)));
}
