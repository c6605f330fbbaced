import { inFigures } from './words';

/** A command code and its value. */
export type Pair = [code: string, value: string];

/** Stands in a sentence where the name was. */
export const NAME = '…';

/** Patterns are written with blanks, and held against sentences without any. */
const pattern = (...parts: string[]) => new RegExp(parts.join('').replace(/\s/g, ''), 'y');

const DEVICE = `(?:把 | 将 | the | my)? ${NAME} (?:的开关)?`;

/** May stand first of all. */
const GREETING = '^ (?:[你您]好 | hello | hi | hey)';

/** May lead in what is to be done. Beside a mere name they tell how things are: "床头空调现在26度". */
const LEAD_IN = `(?<! (?<! [把将]) ${NAME} .*)
  (?:现在 | 马上 | 立[刻即] | 赶[紧快] | 快点? | 先 | 再 | 给我? | 我 (?:现在)? (?:想要? | 要) |
    (?:right)? now | i want to | i (?:['’]d | would) like to)
  (?! ,? (?:the | my)? ${NAME})`;

/** May stand before a wish. */
const FILLERS = `(?:${GREETING} | ${LEAD_IN} | ${DEVICE} [的都]? | (?:请 | 麻烦) 你? | 帮我 | 一下 | , |
  please | turn | switch | set (?:it)?)*`;

/** May stand between two wishes. What comes "再" after a figure would wait for it. */
const LINK = pattern(`(?:(?:${DEVICE})? ,? (?:并且? | 然后再? | (?<! \\d .*) 再 | and (?:then)? | then))?`);

/** May stand behind the last wish. "Bedside 26 degrees now" tells how things are. */
const ENDING = pattern(
  `(?:${DEVICE} | 一下 | 吧 | 谢谢 | please | (?<! ^ ${DEVICE} .*) (?:right)? now | [,.。!])* $`,
);

const SET_TO = `(?:(?:[调设改换切升降] [高低]? | 设置 | 设定 | 切换) [到为成至] | 设置 | 设定 |
  (?<=set it | (?:set | turn) ${DEVICE}) to)`;
const TO = `(?:${SET_TO} | 到 | to)`;

const about = (words: string) => `(?:把 | 将 | the)? (?:${words}) (?:of ${DEVICE})? 都?`;
const MODE = about('模式 | mode');
const SPEED = about('风量 | 风速 | speed | fan (?:speed)?');
const TEMPERATURE = about('温度 | temperature');
const FIGURE = String.raw`(\d+ (?:\.\d+)?)`;

/** What is set comes after the name: before it, "26度" or "制热" would be a condition. */
const AFTER_NAME = `(?<=${NAME}.*)`;

interface Wish {
  code: string;
  /** Without one, it is the figure that was said. */
  value?: string;
  pattern: RegExp;
}

/** A wish for each value of a code, from the words for it. */
const choices = (code: string, values: Record<string, string>, before = '', after = ''): Wish[] =>
  Object.entries(values).map(([value, words]) => ({
    code,
    value,
    pattern: pattern(FILLERS, before, `(?:${words})`, after),
  }));

const power = (code: string, more: Record<0 | 1, string>) =>
  choices(code, {
    1: `打开 | 开启 | 开 | turn on | switch on | open | (?<=${NAME}) on | ${more[1]}`,
    // Without "把", "关了" tells or asks how things are.
    0: `关闭 | 关掉 | 关上 | (?<=把 ${NAME} .*) 关了 | 关 |
      turn off | switch off | close | (?<=${NAME}) off | ${more[0]}`,
  });

const UNIT_WISHES: Wish[] = [
  ...power('9', { 1: '启动 | start', 0: '停止 | stop' }),
  ...choices(
    '10',
    {
      2: '制冷 | cooling | (?<=to) cool',
      4: '除湿 | dehumidification | (?<=to) dry',
      8: '送风 | air supply',
      16: '制热 | heating | (?<=to) heat',
    },
    `(?:${MODE})? ${TO}?`,
    `(?:模式 | mode)? ${AFTER_NAME}`,
  ),
  ...choices('11', { 2: '高[风档挡]', 4: '中[风档挡]', 8: '低[风档挡]' }, `(?:${SPEED})? ${TO}?`, AFTER_NAME),
  ...choices('11', { 2: '高 | high', 4: '中 | medium', 8: '低 | low' }, `${SPEED} ${TO}`, AFTER_NAME),
  ...[
    `(?:${TEMPERATURE})? (?:${TO} | 调)? ${FIGURE} (?:(?:摄氏)? 度 | °c? | degrees? (?:celsius)?)`,
    `(?:${TEMPERATURE} ${TO} | ${SET_TO}) ${FIGURE}`,
  ].map((degrees) => ({ code: '12', pattern: pattern(FILLERS, degrees, AFTER_NAME) })),
];

const ACCESSORY_WISHES: Wish[] = power('1', { 1: '拉开', 0: '拉上' });

/** What the sentence asks for, or nothing when any word of it remains unexplained. */
export function wishesIn(sentence: string, isForUnits: boolean): Pair[] {
  // "Turn Bedside up to 27" says no more than "turn Bedside to 27".
  const said = inFigures(sentence).replace(/(?<=turn(?!on).*)(?:up|down)(?=.*to\d)/, '');
  const pairs: Pair[] = [];
  let at = 0;
  while (!matchAt(at, ENDING, said)) {
    if (pairs.length) at += matchAt(at, LINK, said)![0].length;
    const [next] = (isForUnits ? UNIT_WISHES : ACCESSORY_WISHES).flatMap((wish) => {
      const match = matchAt(at, wish.pattern, said);
      return match ? { ...wish, match } : [];
    });
    if (!next) return [];
    pairs.push([next.code, next.value ?? next.match[1]]);
    at += next.match[0].length;
  }
  return makeSense(pairs) ? pairs : [];
}

function matchAt(at: number, sticky: RegExp, text: string) {
  sticky.lastIndex = at;
  return sticky.exec(text);
}

function makeSense(pairs: Pair[]): boolean {
  const codes = pairs.map(([code]) => code);
  const isSwitch = ([code]: Pair) => code === '9' || code === '1';
  const hasOpposites = new Set(codes).size < codes.length;
  // "26度关闭" and "26度打开" are conditions.
  const isCondition = pairs.slice(1).some(isSwitch);
  // "关闭制热" would leave the unit on.
  const isOffAndMore = pairs.length > 1 && isSwitch(pairs[0]) && pairs[0][1] === '0';
  const isInRange = pairs.every(([code, value]) => code !== '12' || isTemperature(Number(value)));
  return !hasOpposites && !isCondition && !isOffAndMore && isInRange;
}

/** What units can be set to, in halves of a degree. */
const isTemperature = (degrees: number) => degrees >= 16 && degrees <= 32 && Number.isInteger(2 * degrees);
