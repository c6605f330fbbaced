/*
 * Draws miniature app pages as SVG strings for the phone half of the illustrations. Pages that
 * look alike are made by a shared function, such as dashboard(), chooser(), scanner(),
 * homeDetail() or accessory(), which takes the parts that differ. Painting order decides what lies
 * on top, so menus, veils and hands come after what they cover. Outside chooser(), a hand has a
 * fixed position and does not follow its target, so whoever moves a row has to move the hand too.
 */
import {
  all,
  at,
  box,
  disc,
  each,
  figure,
  line,
  shape,
  shrunk,
  sized,
  ticks,
  turned,
  veiled,
  words,
} from './pen';
import { ROOM_MARKERS, room } from './room';
import type { Sign } from './signs';
import {
  code,
  cooledHouse,
  curtains,
  hand,
  keyPanel,
  label,
  marker,
  outdoorUnit,
  pendant,
  socket,
  sofa,
  unit,
  van,
  wallSwitch,
} from './things';
import {
  button,
  caption,
  card,
  dial,
  entry,
  header,
  menu,
  phone,
  pills,
  round,
  rows,
  sign,
  smallRing,
  steps,
  tabBar,
  toggle,
  unitCard,
} from './widgets';

/** The app's pages in small, each on a phone, with a hand where the next tap goes. */

const tap = (x: number, y: number) => at(x, y, hand);
/** A thing within a screen has a finer line. */
const small = (x: number, y: number, scale: number, thing: string) => sized(x, y, scale, thing, 1.3);
/**
 * Centred on (0, 0), so that an entry or at() can place it.
 */
const tick = round('check', 0, 0, 7, 'done');
const devices = small(-11, -6, 0.6, wallSwitch) + small(10, 7, 0.6, socket);

// Before there are devices

export const signIn = phone(
  'pale',
  ticks(140, 26, 'glow', 16, 46, 58, 178, 275),
  at(28, 60, line('M-9 9a13 13 0 1 1 18 0', 'deep', 2), sign('home', 0, 0, 13)),
  words(17, 90, 30, 'ink', 6),
  card(106, 24, sign('person', 13, 12, 11, 'grey'), words(26, 12, 56)),
  card(
    136,
    24,
    each([0, 1, 2, 3, 4, 5], (dot) => disc(12 + 8 * dot, 12, 2, 'grey')),
  ),
  button(170),
  words(13, 206, 26, 'teal'),
  words(108, 206, 29, 'teal'),
  tap(120, 207),
);

const homeTop = all(
  words(13, 26, 38, 'ink', 5),
  sign('down', 62, 26, 11, 'ink'),
  sign('plus', 136, 26, 13, 'ink'),
  disc(29, 48, 7, 'sun'),
  shape('M14 61a5 5 0 0 1 0-10 7.5 7.5 0 0 1 14-1 5.5 5.5 0 0 1 2 11z', 'white'),
  figure(53, 52, '31°', 22),
  caption(116, 52, 21),
);

export const emptyHome = phone(
  'pale',
  homeTop,
  card(76, 66, round('plus', 67, 26, 14, 'lit'), words(45, 53, 44)),
  card(
    150,
    100,
    ticks(67, 48, 'glow', 28, 32, 38),
    small(67, 68, 0.3, cooledHouse),
    words(39, 88, 56, 'teal'),
  ),
  tabBar('home'),
  tap(102, 208),
);

/**
 * Markers are drawn in the room's own coordinates and shrink with it: 390 * 0.38 is about 148,
 * which fits a screen 150 wide. The hand points at the unit's marker: 1 + 296 * 0.38 is about 113,
 * and 54 + 60 * 0.38 about 77.
 */
export const showroom = phone(
  'pale',
  header(),
  sized(1, 54, 0.38, room + each(Object.values(ROOM_MARKERS), ([x, y]) => at(x, y, marker)), 1.2),
  button(),
  tap(114, 78),
);

/**
 * The pale land follows the foot of the card, 134 wide and 104 high, with corners of 8; another
 * card height needs another path.
 */
export const newHome = phone(
  'page',
  header(),
  rows(42, ['home', 'pin']),
  card(
    94,
    104,
    shape('M0 70q40-26 70 0t64-6v32a8 8 0 0 1-8 8H8a8 8 0 0 1-8-8z', 'pale'),
    line('M4 34h126M40 4v96M98 4l-10 96', 'hair', 5),
    sign('pin', 67, 42, 30, 'deep'),
  ),
  entry(206, 'unit', sign('plus', 0, 0, 14)),
  button(),
  tap(132, 231),
);

// The dashboard

const dashboard = (...parts: string[]) => phone('pale', homeTop, tabBar('home'), ...parts);

/**
 * With areOn false all the unit cards show as off; with true the first two are on and the third
 * stays off. They start at 132, 172 and 212.
 */
const byDevice = (areOn: boolean) =>
  all(
    each<Sign>(['leaving', 'homeComing', 'moon'], (scene, index) =>
      at(
        8 + 46 * index,
        72,
        box(0, 0, 42, 30, 7, 'white'),
        sign(scene, 12, 11),
        words(8, 23, 24, 'faint', 3),
      ),
    ),
    pills(118, 0),
    each(['25', '26', '24'], (degrees, index) => unitCard(132 + 40 * index, degrees, areOn && index < 2)),
  );

/**
 * The menu is passed in as an extra part, so dashboard() paints it over the cards and the tab bar.
 */
export const homeSwitch = dashboard(byDevice(true), menu(8, ['home', 'home', 'cog']), tap(68, 54));
export const addMenu = dashboard(
  byDevice(true),
  menu(62, ['plug', 'invite', 'scene', 'homeComing']),
  tap(126, 54),
);
/**
 * The hand lies on the first scene tile, which spans 8 to 50 across and 72 to 102 down, and the
 * cards already show the result.
 */
export const allOff = dashboard(byDevice(false), tap(38, 88));

/**
 * Index 0 is falsy, so the first of the two wide buttons gets the accent and the second stays
 * white; the hand at (58, 238) is on the first.
 */
export const byRoom = dashboard(
  pills(82, 1),
  unitCard(96, '25'),
  unitCard(136, '26'),
  entry(176, 'bulb', round('power', 1, 0, 9, 'lit')),
  each(
    [8, 78],
    (x, index) =>
      box(x, 222, 64, 24, 12, index ? 'white' : 'accent') +
      sign('power', x + 18, 234, 12, 'ink') +
      words(x + 30, 234, 18, 'teal'),
  ),
  tap(58, 238),
);

// Adding devices

const chooser = (chosen: number) =>
  phone(
    'page',
    header(),
    each(
      [
        small(0, -5, 0.3, unit),
        shrunk(0, 0, 0.8, devices),
        box(-19, -11, 38, 22, 8, 'white', 'grey', 1.3) + line('M-11 0h6l3-5 4 10 3-5h6', 'deep', 1.3),
        box(-14, -14, 28, 28, 7, 'white', 'grey', 1.3) + line('M-5 5a7 7 0 1 1 10 0', 'deep', 1.3),
      ],
      (thing, index) =>
        card(
          42 + 59 * index,
          53,
          index === chosen ? box(0, 0, 134, 53, 8, undefined, 'deep', 1.5) : '',
          disc(34, 26, 21, 'pale'),
          at(34, 26, thing),
          words(68, 26, 36, 'quiet'),
        ),
    ),
    tap(122, 74 + 59 * chosen),
  );
export const chooseUnit = chooser(0);
/**
 * For 1, both the outline and the hand move down by 59: the row starts at 101 and the hand is at
 * 133.
 */
export const chooseAccessory = chooser(1);

/**
 * What is seen must be drawn around (0, 0): it is tilted by 5 degrees and moved to (75, 118), the
 * middle of corner marks that run from 25 to 125 across and 68 to 168 down. The veiled band ends
 * at 122, exactly where the bright line is.
 */
const scanner = (seen: string) =>
  phone(
    'ink',
    header(undefined, 'white'),
    at(75, 118, turned(-5, seen)),
    line(
      'M25 84v-8a8 8 0 0 1 8-8h8M109 68h8a8 8 0 0 1 8 8v8M125 152v8a8 8 0 0 1-8 8h-8M41 168h-8a8 8 0 0 1-8-8v-8',
      'accent',
      2.5,
    ),
    veiled(0.3, box(29, 108, 92, 14, 0, 'accent')),
    words(29, 122, 92, 'accent', 2),
    round('torch', 75, 198, 12, 'grey'),
    words(39, 228, 72, 'grey'),
    words(53, 238, 44, 'grey'),
  );
export const scanLabel = scanner(label);
export const scanAccessory = scanner(
  box(-36, -36, 72, 72, 15, 'white') + shrunk(-8, -8, 0.85, code) + sized(21, 21, 0.42, socket, 1.3),
);
export const scanInvitation = scanner(
  box(-30, -42, 60, 84, 10, 'pale') +
    round('home', 0, -28, 8, 'white') +
    box(-25, -15, 50, 50, 5, 'white') +
    shrunk(0, 10, 0.95, code),
);

export const searching = phone(
  'pale',
  header(),
  steps(3),
  dial(154, 45, small(0, -7, 0.38, unit)),
  words(57, 220, 36, 'quiet'),
);

export const unitsFound = phone(
  'pale',
  header(),
  steps(4),
  each([70, 110, 150, 190], (y) => entry(y, 'unit', tick)),
  button(),
  tap(112, 267),
);

/**
 * Entries start at 42, 110 and 178, each with its pills 47 lower. The index also picks the pill,
 * so each unit shows another choice.
 */
export const naming = phone(
  'page',
  header(),
  each(
    [0, 1, 2],
    (index) => entry(42 + 68 * index, 'unit', sign('pencil', 0, 0)) + pills(89 + 68 * index, index),
  ),
  button(),
  tap(131, 135),
);

/**
 * Index 0 is the chosen one, pale and outlined. The tick is placed in page coordinates near its
 * upper right corner and has to move with it.
 */
export const chooseGateway = phone(
  'page',
  header(),
  each([8, 78], (x, index) =>
    at(
      x,
      46,
      box(0, 0, 64, 80, 8, index ? 'white' : 'pale', index ? undefined : 'deep', 1.5),
      small(32, 54, 0.36, outdoorUnit),
      words(16, 67, 32, 'quiet'),
    ),
  ),
  at(62, 56, tick),
  words(25, 238, 100),
  words(45, 247, 60),
  button(),
  tap(56, 106),
);

export const nameAccessory = phone(
  'page',
  header(),
  disc(75, 88, 38, 'pale'),
  sized(75, 88, 1, socket, 1.8),
  card(
    142,
    26,
    box(0, 0, 134, 26, 8, undefined, 'deep', 1.2),
    words(12, 13, 44, 'quiet'),
    line('M63 7v12', 'deep', 1.2),
    sign('pencil', 121, 13),
  ),
  words(12, 186, 26),
  pills(204, 1),
  button(),
  tap(62, 207),
);

export const accessoriesAdded = phone(
  'pale',
  header(),
  dial(100, 135, sign('check', 0, 0, 38, 'deep')),
  entry(168, 'plug', tick),
  entry(208, 'bulb', tick),
  button(),
);

// A home and its members

export const invitation = phone(
  'pale',
  header(),
  card(
    54,
    170,
    round('home', 67, 26, 15),
    words(47, 52, 40, 'quiet', 4),
    shrunk(67, 106, 1.8, code),
    words(35, 158, 64),
  ),
  words(39, 244, 72),
);

/**
 * Index 0 gets the crown and the others a minus. The faces are 31 apart, so the plus at 113 takes
 * the next place after 82.
 */
const members = card(
  42,
  62,
  words(10, 12, 30, 'quiet'),
  each(
    [20, 51, 82],
    (x, index) =>
      round('person', x, 35, 12) +
      words(x - 7, 54, 14, 'faint', 3) +
      (index ? round('minus', x + 9, 26, 4.5, 'grey') : round('crown', x + 9, 43, 5.5, 'sun')),
  ),
  disc(113, 35, 11, undefined, 'deep', 1),
  sign('plus', 113, 35),
);

/**
 * Extra parts come last, which lets deleting lay a veil and a question over the whole page.
 */
const homeDetail = (...parts: string[]) =>
  phone(
    'page',
    header(),
    members,
    words(12, 117, 34),
    card(126, 96),
    rows(128, ['unit', 'unit', 'plug']),
    words(9, 196, 132, 'hair', 0.8),
    words(20, 209, 22, 'teal'),
    words(62, 209, 22, 'teal'),
    round('unlink', 120, 209, 10, 'danger'),
    button(232, 'glow'),
    ...parts,
  );
export const unbinding = homeDetail(tap(130, 218));
/**
 * Order matters: the veil, as large as the screen, comes first, then the box with its buttons,
 * then the hand, which would be dimmed if it came earlier.
 */
export const deleting = homeDetail(
  veiled(0.45, box(0, 0, 150, 290, 19, 'ink')),
  box(14, 110, 122, 104, 12, 'white'),
  round('bin', 75, 136, 15, 'danger'),
  words(39, 163, 72, 'quiet'),
  words(51, 173, 48),
  button(185, 'pale', 22, 50),
  button(185, 'accent', 78, 50),
  tap(116, 199),
);

export const wifi = phone(
  'page',
  header(),
  disc(75, 88, 38, 'pale'),
  sign('wifi', 75, 88, 42, 'deep'),
  entry(142, 'wifi', tick),
  card(
    184,
    26,
    each([0, 1, 2, 3, 4, 5, 6, 7], (dot) => disc(14 + 8 * dot, 13, 2, 'grey')),
  ),
  button(),
  tap(112, 267),
);

// Controlling

export const control = phone(
  'pale',
  header('cog'),
  sign('fan', 39, 50, 12, 'grey'),
  round('snow', 75, 50, 11, 'lit'),
  sign('drop', 111, 50, 12, 'grey'),
  dial(128, 21, figure(0, 0, '25', 40), disc(23, -13, 2.2, undefined, 'ink', 1.2)),
  each([45, 75, 105], (x) => sign('fan', x, 190, x === 75 ? 15 : 11, x === 75 ? 'teal' : 'grey')),
  round('minus', 33, 226, 13, 'white'),
  round('power', 75, 226, 17, 'lit'),
  round('plus', 117, 226, 13, 'white'),
  button(),
  tap(112, 267),
);

/**
 * Made for the foot of a card 84 high: the rule is at 58, and 71 is the middle of the 26 left
 * below it. The round buttons above are centred on 29, half of 58.
 */
const timerRow = all(
  words(1, 58, 132, 'hair', 0.8),
  sign('clock', 14, 71),
  figure(44, 71, '00:30:00', 12),
  sign('bin', 121, 71, 11, 'grey'),
);
const accessory = (...parts: string[]) => phone('pale', header('cog'), ...parts);

export const socketPage = accessory(
  ticks(75, 80, 'accent', 30, 30, 38),
  sized(75, 80, 0.8, socket, 1.6),
  card(
    120,
    68,
    each([8, 6, 10, 26, 34, 18, 12, 22, 16, 30, 46, 32, 14], (height, hour) =>
      line(`M${13 + 9 * hour} 58v${-height}`, height > 40 ? 'accent' : 'faint', 4.5),
    ),
  ),
  card(194, 84, round('power', 67, 29, 19, 'lit'), timerRow),
  tap(91, 225),
);

export const curtainPage = accessory(
  small(75, 182, 0.57, curtains),
  card(194, 84, round('openCurtain', 40, 29, 17, 'lit'), round('closeCurtain', 94, 29, 17, 'off'), timerRow),
  tap(62, 221),
);

export const lampPage = accessory(
  small(75, 84, 0.7, pendant),
  small(75, 184, 0.42, sofa),
  card(
    194,
    84,
    round('power', 34, 29, 17, 'lit'),
    line('M67 8v42', 'hair', 0.8),
    round('power', 100, 29, 17, 'off'),
    timerRow,
  ),
  tap(56, 221),
);

/**
 * The index gives column and row: 3 has remainder 1 and quotient 1, so the plus tile is at (78,
 * 206), and the hand at (124, 242) falls into it.
 */
export const panelPage = accessory(
  ticks(75, 84, 'accent', 30, 32, 40),
  sized(75, 84, 0.9, keyPanel, 1.6),
  each<Sign>(['homeComing', 'leaving', 'movie', 'plus'], (scene, index) =>
    at(
      8 + 70 * (index % 2),
      134 + 72 * Math.floor(index / 2),
      box(0, 0, 64, 66, 8, 'white'),
      round(scene, 32, 26, 15),
      words(18, 53, 28, 'quiet'),
    ),
  ),
  tap(124, 242),
);

// Scenes, voice and service

const run = box(-14, -7, 26, 14, 7, 'glow') + sign('play', -1, 0, 11);

export const scenes = phone(
  'page',
  header('plus'),
  ticks(75, 136, 'glow', 25, 82, 92, -46, 46),
  disc(52, 52, 7, 'sun'),
  entry(78, 'leaving', run),
  entry(118, 'homeComing', run),
  entry(158, 'clock', toggle(-1, 0)),
  entry(198, 'sunrise', toggle(-1, 0, false)),
  tabBar('scene'),
  tap(134, 103),
);

/**
 * Days sit 17 apart with a radius of 7, which leaves 3 between the discs: day 1 is at 16, day 7 at
 * 118. Days 1 to 5 are marked, 6 and 7 are not.
 */
export const sceneEditor = phone(
  'page',
  header('check'),
  card(
    42,
    86,
    sign('clock', 18, 27, 16),
    figure(72, 27, '07:30', 32),
    words(10, 52, 123, 'hair', 0.8),
    each(
      [1, 2, 3, 4, 5, 6, 7],
      (day) =>
        disc(17 * day - 1, 69, 7, day < 6 ? 'accent' : 'hair') + figure(17 * day - 1, 69, String(day), 9),
    ),
  ),
  each(['26', '24'], (degrees, index) =>
    at(
      8 + 70 * index,
      136,
      box(0, 0, 64, 58, 8, 'white'),
      words(9, 12, 30, 'quiet'),
      smallRing(21, 38, degrees),
      round('power', 49, 38, 7, 'lit'),
    ),
  ),
  entry(202, 'curtains', round('openCurtain', 1, 0, 9, 'lit')),
  button(),
  tap(95, 121),
);

/**
 * The sound ring is made of 15 short groups of marks, each starting 18 after the one before: index
 * 0 spans -129 to -117, index 14 spans 123 to 135. The uneven reach makes the wave, and a longer
 * list would need a smaller step.
 */
export const listening = phone(
  'pale',
  words(16, 56, 96, 'ink', 6),
  words(16, 72, 56, 'ink', 6),
  figure(94, 72, '26°', 18, 'teal'),
  words(15, 94, 70),
  ticks(75, 196, 'glow', 46, 38, 60),
  each([46, 52, 58, 50, 44, 54, 60, 52, 46, 55, 49, 57, 51, 45, 50], (reach, index) =>
    ticks(75, 196, 'deep', 3, 38, reach, -129 + 18 * index, -117 + 18 * index),
  ),
  disc(75, 196, 32, 'white'),
  round('microphone', 75, 196, 24, 'lit'),
  round('close', 128, 268, 10, 'white'),
  tap(88, 210),
);

/**
 * Icon and words of a tile use the same step of 31, so they stay in line: the last tile has its
 * icon at 113 and its words start at 105.
 */
export const service = phone(
  'pale',
  words(59, 26, 32, 'ink', 4),
  sign('headset', 134, 26),
  ticks(75, 108, 'glow', 32, 56, 63, -86, 86),
  small(97, 108, 0.32, cooledHouse),
  small(48, 108, 0.38, van),
  card(
    118,
    50,
    each<Sign>(
      ['wrench', 'order', 'fan', 'calendar'],
      (tile, index) => round(tile, 20 + 31 * index, 20, 12) + words(12 + 31 * index, 40, 16, 'faint', 3),
    ),
  ),
  rows(176, ['bell', 'shield', 'compass']),
  tabBar('headset'),
  tap(34, 146),
);

/**
 * Two buttons 55 wide at 9 and 70 leave 9 at either side of the card's 134 and 6 between them.
 */
export const reminder = phone(
  'page',
  header(),
  entry(44, 'leaving', toggle(-1, 0)),
  words(16, 90, 96, 'faint', 3),
  words(16, 98, 60, 'faint', 3),
  rows(112, ['pin', 'wifi'], 'check'),
  card(
    178,
    84,
    box(0, 0, 134, 84, 8, undefined, 'sun', 1.5),
    round('bell', 22, 24, 13, 'sun'),
    caption(44, 24, 70),
    button(54, 'pale', 9, 55),
    button(54, 'accent', 70, 55),
  ),
  tap(133, 69),
);
