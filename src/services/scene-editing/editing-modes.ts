/** How the scene page edits one type of scene. */
export interface EditingMode {
  secen_mode?: number;
  tip?: string;
  /** The user made it, names it and may delete it. */
  isOwn?: boolean;
  timerFlag?: boolean;
  needsDevices?: boolean;
  /** The keys of the words above its devices. */
  readyStart?: readonly string[];
}

const readyStart = ['SCENE.CLICK_START', 'SCENE.READY_START'];

const MODES: Partial<Record<string, EditingMode>> = {
  1: { secen_mode: 1, readyStart, tip: '离开家时，推荐关闭家中的灯、插座、空调等设备。' },
  2: { secen_mode: 2, readyStart, tip: '回到家时，可按需打开空调、插座、灯等设备。' },
  3: {
    secen_mode: 3,
    readyStart,
    tip: '建议在快速制热/制冷后，家中温度较适宜时，为空调设定适宜的温度，舒适且节能。',
  },
  4: { secen_mode: 4 },
  5: { secen_mode: 5, isOwn: true, needsDevices: true, readyStart },
  6: { secen_mode: 6, isOwn: true, needsDevices: true, timerFlag: true },
  7: { secen_mode: 7, isOwn: true },
  A: { secen_mode: 8, readyStart, tip: '起床时，推荐关闭空调，打开窗帘，打开新风。' },
  B: { secen_mode: 9, readyStart, tip: '睡觉前，窗帘关闭，灯光定时关闭，空调按需设定，准备入睡。' },
  C: {
    secen_mode: 10,
    timerFlag: true,
    readyStart: ['SCENE.READY_START'],
    tip: '可设定通常起床时间，定时自动打开窗帘，唤醒新的一天。',
  },
  D: {
    secen_mode: 11,
    readyStart,
    tip: '夏天炎热天气，建议关闭窗帘，按需开灯，空调设定温度提高1℃，可有效节能。',
  },
  E: { secen_mode: 12, readyStart, tip: '观影场景下，可以关闭窗帘，按需设定空调。' },
  F: { secen_mode: 13 },
};

/** A type that is not known shows its devices and nothing else. */
export const editingMode = (type: string): EditingMode => MODES[type] ?? {};
