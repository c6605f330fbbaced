/*
 * Puts together the home halves of the illustrations as strings of SVG groups. Things are scaled
 * and placed, dotted lines tie them together, and badges say what happens; later parts cover
 * earlier ones. Heights are negative because y grows downwards and the floor is at 0. Pieces such
 * as seat, lounge and household() are shared, so an edit to one shows in every scene that uses it.
 */
import { all, at, box, disc, dotted, each, figure, line, shape, sized, ticks, turned, veiled } from './pen';
import type { Sign } from './signs';
import {
  bed,
  clock,
  cloud,
  cooledHouse,
  curtains,
  floorLamp,
  house,
  kettle,
  keyPanel,
  label,
  litFloorLamp,
  marker,
  outdoorUnit,
  pendant,
  plant,
  router,
  socket,
  sofa,
  sun,
  table,
  tree,
  unit,
  unitAtRest,
  van,
  wallSwitch,
  waves,
} from './things';
import { round, sign } from './widgets';

/** What goes on at home meanwhile. A scene stands on (0, 0), is 160 wide and at most 250 high. */

/** Says in a sign what happens to the thing beside it. */
const badge = (name: Sign, x: number, y: number, look: Parameters<typeof round>[4] = 'lit') =>
  disc(x, y, 19, 'white') + round(name, x, y, 16, look);

/**
 * The outline stays 2.2 thick: the group's width is 2.2 / 0.72, about 3.06, and the scale shrinks
 * it back.
 */
const seat = sized(0, 0, 0.72, sofa);
const online = (y: number) => at(0, y, cloud, sign('wifi', 0, -3, 26, 'deep'));

/**
 * tryingUnit and found add to this scene, so their marker and badge must follow if the unit moves.
 */
export const lounge = all(sized(0, -190, 0.9, unit), seat);
export const loungeAtRest = all(sized(0, -180, 0.9, unitAtRest), seat, badge('power', 56, -152, 'grey'));
export const tryingUnit = all(lounge, at(30, -194, marker));
export const found = all(lounge, badge('check', 58, -214));

export const openHouse = all(
  at(-46, -196, sun),
  house(
    box(-22, -70, 44, 70, 5, 'glow', 'grey'),
    shape('M-22-70l28 10V8l-28-8z', 'white', 'grey'),
    line('M-1-28v5'),
    round('compass', 0, -101, 14),
  ),
);

export const furnishing = all(
  sized(-30, -84, 0.58, curtains),
  sized(52, 0, 0.7, litFloorLamp),
  sized(-22, 0, 0.55, sofa),
  at(-58, -186, marker),
  at(52, -136, marker),
);

export const newUnits = all(
  sized(0, -180, 0.9, unitAtRest),
  dotted('M0-146v50'),
  outdoorUnit,
  badge('plus', 58, -206),
);

/**
 * The veiled beam narrows from 72 wide under the big label to 20, the width of the small box on
 * the outdoor unit, which is drawn later and covers its foot.
 */
export const labelled = all(
  outdoorUnit,
  veiled(0.5, shape('M-34-134h72L46-66H26z', 'glow')),
  box(26, -70, 20, 22, 3, 'white', 'deep'),
  at(0, -172, turned(-5, sized(0, 0, 1.15, label))),
);

export const connecting = all(online(-206), dotted('M0-176v40'), at(0, -94, waves), outdoorUnit);

export const accessories = all(
  sized(-36, -186, 1.2, wallSwitch),
  sized(36, -158, 1.2, socket),
  sized(-28, -116, 1.2, keyPanel),
  badge('plus', 44, -214),
  at(0, 0, table),
);

/**
 * The wires come first so that the devices cover their ends; the disc marks the joint at (0,
 * -126).
 */
export const sameLine = all(
  line('M-44-166v40h88v-40M0-126v38', 'deep'),
  disc(0, -126, 4, 'deep'),
  sized(-44, -186, 1.15, wallSwitch),
  sized(44, -186, 1.15, socket),
  outdoorUnit,
);

export const labelledSocket = all(
  sized(-22, -74, 1.7, socket),
  dotted('M-22-120q0-50 20-56'),
  at(38, -180, turned(6, label)),
  at(54, 0, plant),
);

export const placedSocket = all(sized(-8, -156, 1.6, socket), badge('pencil', 32, -190), seat);

export const connected = all(
  online(-204),
  dotted('M-16-176l-32 62M0-176v80M16-176l32 62'),
  at(-54, -86, wallSwitch),
  at(0, -66, socket),
  at(54, -86, keyPanel),
  badge('check', 42, -224),
);

/**
 * Inside the outline, lines at -80 and -158 part the storeys, and one at x 4 splits the upper one.
 * The smallest things take a weight below the usual 2.2, which would crowd their details.
 */
export const storeys = all(
  shape('M-68 0v-170L0-222l68 52V0z', 'white', 'grey'),
  line('M-79-162L0-222l79 60'),
  line('M-68-80H68M-68-158H68M4-158v78', 'faint'),
  disc(0, -184, 10, 'pale', 'faint'),
  sized(-32, -132, 0.36, unit),
  sized(36, -86, 0.27, curtains, 1.5),
  sized(-20, -62, 0.3, unit, 1.8),
  sized(-20, -1, 0.3, sofa, 1.8),
  sized(42, -1, 0.3, floorLamp, 1.8),
);

/**
 * Two people have their places here; the third dotted line leads to the right, where the caller
 * must put the newcomer near (58, -182).
 */
const household = (newcomer: string) =>
  all(
    dotted('M-52-162l18 34M0-196v44M52-162l-18 34'),
    cooledHouse,
    badge('person', -58, -182, 'pale'),
    badge('person', 0, -218, 'pale'),
    round('crown', 15, -231, 9, 'sun'),
    newcomer,
  );
export const inviting = household(disc(58, -182, 17, 'white', 'deep') + sign('plus', 58, -182, 20));
export const joined = household(badge('person', 58, -182) + round('check', 72, -195, 8, 'done'));

/**
 * The cable runs from (-36, -150) to (-6, -44) at the kettle, and the plug drawn over it hides its
 * upper end.
 */
export const boiling = all(
  sized(-36, -160, 1.35, socket),
  line('M-36-150v40c0 40-30 66 30 66'),
  box(-53, -180, 34, 36, 12, 'pale', 'grey'),
  badge('clock', 36, -196),
  line('M-46-30l-6 30M46-30l6 30', 'faint'),
  box(-66, -40, 132, 10, 5, 'white', 'faint'),
  sized(20, -41, 1.1, kettle),
);

export const daylight = all(sized(0, -24, 0.86, curtains), badge('openCurtain', 0, -34));
export const lamplight = all(at(0, -180, pendant), seat);

/**
 * The lines stop short of the badges: the middle one ends at -188, while the badge's white disc
 * reaches down to -191.
 */
export const keys = all(
  dotted('M-14-112l-32-46M0-116v-72M14-112l32-46'),
  badge('bulb', -56, -176, 'pale'),
  badge('unit', 0, -210, 'pale'),
  badge('curtains', 56, -176, 'pale'),
  sized(0, -72, 1.7, keyPanel),
);

/**
 * The dotted line is left open from -166 to -114 to make room for the badge, whose disc covers
 * -159 to -121.
 */
export const released = all(
  veiled(0.6, at(0, -210, cloud)),
  dotted('M0-180v14M0-114v18', 'grey'),
  badge('unlink', 0, -140, 'danger'),
  outdoorUnit,
);
export const removed = all(
  sized(0, -180, 0.9, unitAtRest),
  dotted('M0-146v50', 'grey'),
  outdoorUnit,
  badge('bin', 56, -96, 'danger'),
  round('crown', 70, -110, 9, 'sun'),
);

export const oneTap = all(
  dotted('M-18-190l-24 30M18-190l24 30'),
  badge('tap', 0, -210),
  sized(-38, -130, 0.52, unitAtRest),
  sized(48, 0, 0.64, floorLamp),
  sized(-24, 0, 0.52, sofa),
);

export const morning = all(at(-42, -200, clock), at(44, -208, sun), sized(22, -138, 0.56, unit), bed);

/**
 * The bars are centred on -101, the middle of the speech bubble: a height of 28 runs from -115 to
 * -87.
 */
export const spokenTo = all(
  sized(0, -204, 0.85, unit),
  shape(
    'M-50-128H50a16 16 0 0 1 16 16v22a16 16 0 0 1-16 16h-76l-22 16v-16h-2a16 16 0 0 1-16-16v-22a16 16 0 0 1 16-16z',
    'white',
    'deep',
  ),
  each([6, 16, 28, 12, 22, 8], (height, index) =>
    line(`M${-48 + 8 * index} ${-101 - height / 2}v${height}`, 'accent', 3.5),
  ),
  figure(30, -101, '26°', 30),
  at(46, 0, plant),
);

export const visit = all(
  sized(20, -62, 0.8, cooledHouse),
  line('M-50-62H84', 'faint'),
  at(-18, 0, van),
  at(66, 0, plant),
  badge('headset', -46, -186),
);

export const leftOn = all(
  sized(-14, 0, 0.85, cooledHouse),
  at(66, 0, tree),
  dotted('M-4-134c10-40 50-6 52-46'),
  sign('pin', 48, -204, 46, 'deep'),
  ticks(-44, -178, 'sun', 7, 24, 31, -70, 70),
  badge('bell', -44, -178, 'sun'),
);

/**
 * The cross lies outside the veil, so it keeps its full strength while the old router fades.
 */
export const newRouter = all(
  veiled(0.45, sized(-44, -176, 0.75, router)),
  round('close', -44, -160, 9, 'grey'),
  sign('next', -3, -186, 20, 'grey'),
  sized(44, -176, 0.85, router),
  sized(44, -208, 0.7, waves),
  dotted('M44-166c0 40-44 30-44 70'),
  outdoorUnit,
);
