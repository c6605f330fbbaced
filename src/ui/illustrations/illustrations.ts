/*
 * Composes finished SVG strings from small app screens and scenes of a home, keyed by name. Pairs
 * of the two go through picture() for the large format or card() for the wide one, while bofang
 * and frame use frame(). The drawing is done once, when the module loads; the module of
 * IllustrationComponent then registers the results under a guide- prefix.
 */
import { all, at, box, disc, line, sheet, shrunk, sized, ticks, veiled } from './pen';
import * as scene from './scenes';
import * as screen from './screens';
import type { Sign } from './signs';
import { cooledHouse, tree } from './things';
import { round } from './widgets';

/** A page of the app, and what it does at home. */
type Subject = readonly [screen: string, scene: string];

/**
 * The ticks stay outside the veil, so they keep their full colour around the faint disc.
 */
const halo = all(veiled(0.3, disc(0, 0, 86, 'glow')), ticks(0, 0, 'glow', 22, 122, 132, -40, 40));

/**
 * Later parts cover earlier ones: halo, floor line, scene, phone. A scene 160 wide centred on 280
 * begins at 200, clear of a phone 150 wide that starts at 24 and ends at 174.
 */
const picture = ([phone, home]: Subject) =>
  sheet(380, 320, at(280, 158, halo), line('M190 296h176', 'faint'), at(280, 296, home), at(24, 12, phone));

/** The lower left is kept free for a label. */
const card = (topic: Sign, [phone, home]: Subject) =>
  sheet(
    358,
    136,
    disc(302, 84, 128, 'pale'),
    round(topic, 33, 32, 17),
    line('M190 125h78', 'faint', 1.5),
    shrunk(228, 125, 0.46, home),
    shrunk(279, 11, 0.39, phone),
  );

/** The place of a film. */
const frame = (...inside: string[]) =>
  sheet(380, 320, box(24, 50, 332, 220, 18, 'white'), ticks(190, 168, 'glow', 56, 78, 92), ...inside);

/**
 * The const assertion keeps these entries as pairs; as plain string arrays they would not fit
 * Subject. SLIDES and the cards reuse several of them, so a change to voice also alters
 * instruction-img9 and demonstration8.
 */
const GUIDE = {
  function1: [screen.signIn, scene.openHouse],
  function2: [screen.emptyHome, scene.furnishing],
  function3: [screen.showroom, scene.tryingUnit],
  air1: [screen.chooseUnit, scene.newUnits],
  air2: [screen.scanLabel, scene.labelled],
  air3: [screen.searching, scene.connecting],
  air4: [screen.unitsFound, scene.found],
  adddevice1: [screen.chooseAccessory, scene.accessories],
  adddevice2: [screen.chooseGateway, scene.sameLine],
  adddevice3: [screen.scanAccessory, scene.labelledSocket],
  adddevice4: [screen.nameAccessory, scene.placedSocket],
  adddevice5: [screen.accessoriesAdded, scene.connected],
  home: [screen.homeSwitch, scene.storeys],
  home_share: [screen.invitation, scene.inviting],
  home_share2: [screen.scanInvitation, scene.joined],
  control1: [screen.control, scene.lounge],
  ctl1: [screen.socketPage, scene.boiling],
  ctl2: [screen.curtainPage, scene.daylight],
  ctl3: [screen.lampPage, scene.lamplight],
  ctl4: [screen.panelPage, scene.keys],
  delet_air: [screen.unbinding, scene.released],
  intelligence1: [screen.scenes, scene.oneTap],
  intelligence2: [screen.sceneEditor, scene.morning],
  voice: [screen.listening, scene.spokenTo],
  sale: [screen.service, scene.visit],
  leave_home: [screen.reminder, scene.leftOn],
} as const;

const SLIDES = {
  'instruction-img1-1': [screen.allOff, scene.loungeAtRest],
  'instruction-img1-2': [screen.byRoom, scene.storeys],
  'instruction-img2': GUIDE.home_share,
  'instruction-img3-1': [screen.newHome, scene.connecting],
  'instruction-img3-2': [screen.addMenu, scene.newUnits],
  'instruction-img4': [screen.deleting, scene.removed],
  'instruction-img5': [screen.wifi, scene.newRouter],
  'instruction-img6': [screen.naming, scene.found],
  'instruction-img7': GUIDE.intelligence2,
  'instruction-img8': GUIDE.intelligence1,
  'instruction-img9': GUIDE.voice,
  'instruction-img10': GUIDE.leave_home,
  'instruction-img11': GUIDE.control1,
} as const;

/**
 * On a shared name the later spread would win without an error, so the keys of the two tables have
 * to differ.
 */
const SUBJECTS = { ...GUIDE, ...SLIDES };

/**
 * Object.fromEntries forgets the single keys, and the cast brings them back for IllustrationName.
 */
export const ILLUSTRATIONS = {
  ...(Object.fromEntries(
    Object.entries(SUBJECTS).map(([name, subject]) => [name, picture(subject)]),
  ) as Record<keyof typeof SUBJECTS, string>),
  demonstration1: card('home', GUIDE.home),
  demonstration2: card('invite', GUIDE.home_share),
  demonstration3: card('compass', [screen.showroom, scene.openHouse]),
  demonstration4: card('wifi', GUIDE.air3),
  demonstration5: card('snow', GUIDE.control1),
  demonstration6: card('bin', GUIDE.delet_air),
  demonstration7: card('scene', [screen.scenes, scene.morning]),
  demonstration8: card('microphone', GUIDE.voice),
  demonstration9: card('headset', GUIDE.sale),
  demonstration10: card('bell', GUIDE.leave_home),
  addairdevice: card('plug', GUIDE.adddevice1),
  devicecontrol: card('bulb', [screen.curtainPage, scene.lamplight]),
  bofang: frame(
    sized(66, 246, 0.4, cooledHouse),
    at(322, 246, tree),
    line('M36 246h308', 'faint'),
    round('play', 190, 168, 36, 'lit'),
  ),
  frame: frame(),
};
/**
 * Taken from the table itself, so a name without a drawing does not compile.
 */
export type IllustrationName = keyof typeof ILLUSTRATIONS;
