/*
 * Holds the texts that explain the readings, as a constant table from a reading's code to its
 * sections in the order in which they are read. The `Record` type demands an entry for each code,
 * so a new reading does not compile until it has a text here.
 */
import { CO2, HUMI, PM10, PM25, type ReadingCode, TEMP, TVOC } from '../../../services/air-monitor/readings';

/**
 * The heading may be left out where a single text needs no question above it.
 */
interface Section {
  heading?: string;
  text: string;
}

/**
 * These two questions are shared, so that they are worded alike for each reading that asks them.
 */
const SOURCE = '它来自哪里？';
const HEALTH = '它对我们的健康有什么影响？';

/**
 * Temperature and humidity point to this same array, so a change here shows under both.
 */
const FELT_TEMPERATURE: Section[] = [
  {
    text: '人体感受到的温度取决于多项因素，例如气温、热辐射、湿度、风速、人体活动和健康状况、着装等。其中温度和湿度是影响人体舒适度的两个主要因素。',
  },
];

/** What each reading means. The texts are Chinese in every language. */
export const EXPLANATIONS: Record<ReadingCode, Section[]> = {
  [TEMP]: FELT_TEMPERATURE,
  [HUMI]: FELT_TEMPERATURE,
  [PM25]: [
    { heading: '什么是PM2.5?', text: 'PM2.5即细颗粒物，指空气中直径小于或等于2.5微米的固体颗粒或液滴。' },
    {
      heading: SOURCE,
      text: '自然来源有土壤扬尘、海盐、花粉、孢子、细菌，以及火山喷发和森林火灾。更主要的是人为来源：工业燃烧化石燃料、汽车尾气、焚烧秸秆和垃圾，以及各种扬尘。在室内，它主要来自二手烟和烹饪油烟。',
    },
    { heading: HEALTH, text: '细颗粒物能随呼吸深入肺部，滞留在肺泡中，损害呼吸系统和心血管系统。' },
  ],
  [CO2]: [
    { heading: '什么是CO₂?', text: 'CO₂即二氧化碳，是空气中常见的气体，约占大气体积的0.04%（400ppm）。' },
    { heading: SOURCE, text: '有机物的燃烧、生物的呼吸和发酵都会产生二氧化碳。在室内，它主要来自人的呼吸。' },
    {
      heading: HEALTH,
      text: '浓度超过1000ppm时，有些人会感到困倦；超过2000ppm时，有些人会恶心、头痛；超过5000ppm时，停留时间不应超过8小时。',
    },
  ],
  [TVOC]: [
    {
      heading: '什么是TVOC？',
      text: 'TVOC即总挥发性有机化合物，是数千种物质的总称。室内人数增多，或者烹饪、用餐、清洁、化妆时，读数会升高；活动结束或通风之后，读数会回落。附近有未密封的酒精、胶粘剂或油漆时，读数也会升高。',
    },
    { heading: SOURCE, text: '室内的TVOC主要来自建筑材料、装修材料、家具和家用电器。' },
    {
      heading: HEALTH,
      text: '浓度过高会引起头痛、恶心、呕吐和乏力，严重时会导致抽搐、昏迷，并损害肝脏、肾脏、大脑和神经系统。',
    },
    {
      heading: '我们应该如何应对？',
      text: '开窗通风或开启新风系统可以降低浓度。同时请找出污染源，并将它移除。',
    },
    {
      heading: '注意事项',
      text: '不同厂家或不同原理的检测仪，读数可能相差很大；在不同环境中开机的检测仪也是如此。如需比较多台检测仪，请先把它们放在同一环境中，同时重置TVOC传感器。',
    },
  ],
  [PM10]: [
    { heading: '什么是PM10?', text: 'PM10即可吸入颗粒物，指空气中直径小于10微米的颗粒物。' },
    { heading: SOURCE, text: '它来自在未铺装路面上行驶的车辆、材料的破碎和碾磨，以及被风扬起的尘土。' },
    {
      heading: HEALTH,
      text: '可吸入颗粒物能在空气中长时间飘浮，降低能见度。被吸入后，它会在呼吸系统中积累，引发疾病。',
    },
  ],
};
