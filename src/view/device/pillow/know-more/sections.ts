/*
 * Holds the texts of the explanation pages as data, with no markup. Small builders turn strings
 * into elements, and `section` joins these into one flat list under a title. Wording that differs
 * only in the rate or the period comes from functions that fill in the word, so a change there
 * shows in several sections at once. The page looks a section up by its number and renders the
 * elements in the order given here.
 */
import type { Drawing } from './drawings';

/**
 * Inside this module the name hides the DOM's global `Element`.
 */
interface Element {
  /**
   * The page's template has one case for each of these and no default, so a further kind would
   * show nothing until it gets a case there.
   */
  kind: 'heading' | 'paragraph' | 'picture';
  /** For a picture, its name. */
  text: string;
}

/**
 * What the page needs for one number. The title becomes the heading of the card, not that of the
 * page.
 */
interface Explanation {
  title: string;
  elements: Element[];
}

const heading = (text: string): Element => ({ kind: 'heading', text });
/**
 * Several lines make one paragraph with line breaks, not several paragraphs. The three score
 * levels in section 1 are a single element this way, and stand closer together than separate
 * paragraphs, which have a margin between them.
 */
const paragraph = (...lines: string[]): Element => ({ kind: 'paragraph', text: lines.join('\n') });
/**
 * `text` itself accepts any string. The parameter's type is what ties a picture to a registered
 * drawing, so pictures should be built through this function.
 */
const picture = (text: Drawing): Element => ({ kind: 'picture', text });
/**
 * Gives a pair of elements, not one. `section` takes such a pair as a single argument, whereas
 * `rateTopics` has to spread it.
 */
const topic = (name: string, text: string) => [heading(name), paragraph(text)];
/**
 * Takes elements and lists of them side by side and flattens by one level only. Section 4, for
 * example, passes a picture, a paragraph, a heading and the list of twelve from `rateTopics`,
 * which makes 15 elements. A list within a list would stay nested, and the template could not read
 * its `kind`.
 */
const section = (title: string, ...elements: (Element | Element[])[]) => ({
  title,
  elements: elements.flat(),
});

/** The heart and the breath are read in the same way. */
const rateTopics = (rate: string, normal: string) => [
  ...topic(`1.${rate}值`, `这一晚的平均${rate}，以及其中的最高值和最低值。`),
  ...topic(
    `2.${rate}趋势箭头`,
    `与前一天的报告相比，平均${rate}升高时箭头向上，降低时箭头向下，两天相同则不显示箭头。`,
  ),
  ...topic(`3.${rate}评价`, `评价依据平均${rate}得出，正常的平均${rate}大约在${normal}之间。`),
  ...topic(`4.${rate}变化曲线`, `曲线记录了整晚的${rate}，可以看出它是否平稳。`),
  ...topic(`5.${rate}正常区间标注`, '浅色区域的上下两条边线，标出了第3点所说的正常区间。'),
  ...topic('6.睡眠周期表', `曲线背后是这一晚的睡眠周期，方便对照各个睡眠阶段的${rate}。`),
];

/** What the cards of a week and of a month say alike. */
const about = (period: '周' | '月') => ({
  score: paragraph(
    `${period}报告中的睡眠评分和体动评测，是这一${period}里各晚数据的平均值，是对整${period}睡眠的总体评价，所以会与其中某一晚的结果不同。`,
  ),
  snoring: paragraph(
    `浅色柱是每天的打鼾次数，旁边的深色柱是智能枕当天的干预次数。把一${period}的数据放在一起，可以看出打鼾的变化和干预的效果。`,
  ),
  scores: paragraph(
    `这里并排列出一${period}中每天的睡眠评分，方便比较哪天睡得更好，也可以对比工作日与周末的睡眠。`,
  ),
  span: paragraph(
    `每根竖条从当天的入睡时间画到起床时间，浅色区域是22:00至7:00。一${period}的竖条越整齐，说明你的作息越规律。`,
  ),
  phases: paragraph(
    `每一行把当天的深睡眠、浅睡眠、REM和清醒时长累加在一起，方便比较一${period}中每天的睡眠构成。`,
  ),
  heart: paragraph(
    `每根竖条从当晚的最低心率画到最高心率。对比一${period}中的每一天，可以看出睡眠时的心率是否稳定。`,
  ),
  breath: paragraph(
    `每根竖条从当晚的最低呼吸频率画到最高呼吸频率。对比一${period}中的每一天，可以看出睡眠时的呼吸是否平稳。`,
  ),
  movement: paragraph(
    `浅色柱是每天的微小体动次数，深色柱是翻身次数。对比一${period}中的每一天，可以看出哪几晚睡得更安稳。`,
  ),
});
/**
 * Built once for each period and placed before `SECTIONS`, whose initializer reads both at once. A
 * text changed in `about` therefore changes for the week and for the month, for example in
 * sections 6 and 7.
 */
const [week, month] = [about('周'), about('月')];

/**
 * Used both as the key of the last section and by the page to recognise it, so the two cannot
 * drift apart. It has to differ from 1 to 22: the entry comes last in the object and would replace
 * an earlier one with the same number.
 */
export const SUGGESTIONS = 23;

/** By the number that a card's hint opens. */
export const SECTIONS: Partial<Record<number, Explanation>> = {
  1: section(
    '什么是睡眠评分?',
    picture('more-sleep-score'),
    topic(
      '1.睡眠评分',
      '睡眠评分是对整晚睡眠质量的总体评价，综合了深睡眠、浅睡眠和REM的时长，以及睡眠时长、离床时间、入睡用时和打鼾次数。',
    ),
    paragraph('·极好：85分以上', '·正常偏多：70-85分', '·欠佳：70分以下'),
    paragraph('评分是综合计算的结果，仅供参考，可能与你自己的感受有所不同。'),
    topic(
      '2.体动评价',
      '体动是衡量睡眠的重要指标。体动次数是整个睡眠过程中微小体动与翻身的总和，正常的一晚在20到40次。',
    ),
    paragraph(
      '·频繁：体动70次以上',
      '·正常偏多：体动40-70次',
      '·正常：体动20-40次',
      '·偶尔：体动5-20次',
      '·很少：体动5次以下',
    ),
    paragraph('体动偏多或频繁，通常说明这一晚睡得不够好。'),
  ),
  2: section(
    '什么是睡眠周期表?',
    paragraph('一整晚的睡眠可以分为四种状态。'),
    topic('1.深睡眠', '最能恢复体力和精力的阶段，约占睡眠时间的25%。'),
    topic('2.浅睡眠', '约占睡眠时间的50%，这时容易被外界的干扰吵醒。'),
    topic('3. REM', '快速眼动期，大多数梦都发生在这个阶段。'),
    topic('4.清醒期', '睡眠开始或结束时的状态，夜间离床的时间也会被记录下来。'),
    picture('more-sleep-state'),
    paragraph('从四种状态的占比和分布，可以看出这一晚睡眠的全过程。'),
    picture('more-sleep-state2'),
    paragraph(
      '合理区间标注，表现你各睡眠状态是否达标',
      '深睡眠的合理时长为1-3小时',
      '浅睡眠的合理时长为3-5小时',
      'REM的合理时长为1-3小时',
    ),
  ),
  3: section(
    '打鼾及干预图标如何解读?',
    paragraph('这张图表记录了你整晚的打鼾情况，以及智能枕所做的干预。'),
    picture('more-sleep-state3'),
    topic('1.打鼾标注', '每十分钟统计一次打鼾次数，这十分钟里打鼾越多，圆圈就越大。'),
    topic(
      '2.干预标注',
      '智能枕的传感薄膜监测到鼾声后就会进行干预，两次干预间隔约20秒，震动的方式和强度会随打鼾情况调整。',
    ),
    topic('3.打鼾程度', '打鼾程度按打鼾次数划分。'),
    paragraph(
      '·严重：2000次以上',
      '·重度：1000~2000次,不包括2000次',
      '·中度：200~1000次,不包括1000次',
      '·轻度：200次以下,不包括200次',
    ),
  ),
  4: section(
    '睡眠中的心率对我们睡眠有什么影响?',
    picture('more-heart-rate'),
    paragraph('睡眠中的心率既影响睡眠，也反映出这一晚睡得怎么样。'),
    heading('那我们如何解读心率图标呢?'),
    rateTopics('心率', '30到120 BPM'),
  ),
  5: section(
    '睡眠中的呼吸频率对我们睡眠有什么影响?',
    picture('more-breath-rate'),
    paragraph('要了解一晚的睡眠，呼吸频率和心率同样重要。'),
    heading('那我们如何解读呼吸频率图表呢?'),
    rateTopics('呼吸频率', '每分钟10到25次'),
  ),
  6: section('为什么周报告中的睡眠评分与日报不一样？', picture('more-sleep-score-week'), week.score),
  7: section('为什么月报告中的睡眠评分与日/周报不一样?', picture('more-sleep-score-month'), month.score),
  8: section('鼾声次数及干预周报告', week.snoring, picture('more-snore')),
  9: section('鼾声次数及干预月报告', month.snoring, picture('more-snore-month')),
  10: section(
    '体动是更加直接反映睡眠状况的数据?',
    picture('more-move'),
    topic('1.体动值', '这一晚微小体动的次数和翻身的次数。'),
    topic('2.微小体动趋势箭头', '与前一天的报告相比，上升时箭头向上，下降时箭头向下，两天相同则不显示箭头。'),
    topic('3.体动评价', '体动次数是微小体动与翻身的总和，正常情况下大约在20到40次之间。'),
    topic('4.翻身标注', '每十分钟统计一次翻身次数，每次统计画成一条向上的竖线。'),
    topic('5.微小体动标注', '微小体动画成向下的橙色竖线，次数越多，竖线越长。'),
  ),
  11: section('每周睡眠评分概览表如何解读?', week.scores, picture('more-sleep-score-week2')),
  12: section('每月睡眠评分概览表如何解读?', month.scores, picture('more-sleep-score-month2')),
  13: section('什么是周睡眠时间分布表?', week.span, picture('more-sleep-time')),
  14: section('什么是月睡眠时间分布表?', month.span, picture('more-sleep-time-month')),
  15: section('睡眠周期表的周表怎么解读?', week.phases, picture('more-sleep-cycle')),
  16: section('睡眠周期表的月表怎么解读?', month.phases, picture('more-sleep-cycle-month')),
  17: section('周体征统计都表现了什么?', week.heart, picture('more-week-data')),
  18: section('周体征统计都表现了什么?', week.breath, picture('more-week-data2')),
  19: section('周体征统计都表现了什么?', week.movement, picture('more-week-data3')),
  20: section('月体征统计都表现了什么?', month.heart, picture('more-month-data')),
  21: section('月体征统计都表现了什么?', month.breath, picture('more-month-data2')),
  22: section('月体征统计都表现了什么?', month.movement, picture('more-month-data3')),
  // Everybody reads these, whatever their night was like: none may sound like a finding.
  [SUGGESTIONS]: section(
    '分析与建议',
    topic('睡眠时长', '如果睡得很久却仍然觉得累，不必再延长睡眠。睡得多不等于睡得好，深睡眠的质量更重要。'),
    topic(
      '入睡时间',
      '如果经常难以入睡，可以试着每天在固定的时间上床，睡前调暗灯光、少看屏幕，让身体慢慢放松。',
    ),
    topic('深睡眠占比', '如果深睡眠偏短，晚上尽量不喝咖啡、浓茶等提神饮料，也可以看看床垫的软硬是否合适。'),
    topic(
      'REM',
      '如果REM的占比在成年人中显得少见，可以先多观察几晚。它会随年龄变化：婴幼儿最高，成年后逐渐降低并趋于稳定。',
    ),
    topic('浅睡眠占比', '如果浅睡眠偏短，请留意睡前是否饮酒。酒精会打乱睡眠的节奏，让人后半夜更容易醒来。'),
    topic('平均呼吸频率', '如果呼吸频率在正常范围内，请继续保持。适量运动、按时起床，都有助于夜间呼吸平稳。'),
    topic(
      '平均心率',
      '如果睡眠中的心率经常偏快，心脏的负担会加重。睡前请避免剧烈运动和情绪激动，持续偏快时请咨询医生。',
    ),
    topic('打鼾状况', '如果只是偶尔打鼾，一般不必担心。可以对照呼吸频率的数据，看看打鼾时呼吸是否平稳。'),
    topic('体动状况', '如果体动非常频繁，可以先检查卧室的温度和寝具。长期如此并且白天困倦时，建议去看医生。'),
    topic(
      '睡眠评分',
      '如果评分较高，说明目前的作息适合你。选择高度合适的枕头和支撑良好的床垫，有助于保持好的睡眠。',
    ),
  ),
};
