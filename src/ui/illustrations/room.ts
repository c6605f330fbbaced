/*
 * Draws one room in fixed coordinates and offers it twice: bare for the small showroom screen, and
 * as a full image with floor and lamplight behind it. Moving a device means moving its marker too.
 */
import { all, at, line, sheet, style } from './pen';
import { curtains, floorLamp, shelf, socket, sofa, table, unit } from './things';

/**
 * Both the viewBox and the percentages in ROOM_PLACES rest on these: a marker at x 296 is 100 *
 * 296 / 390, about 75.9 from the left.
 */
const [WIDTH, HEIGHT] = [390, 519];

/** Where the markers of the four devices stand. */
export const ROOM_MARKERS = { unit: [296, 60], curtain: [53, 96], lamp: [338, 217], socket: [68, 322] };

/** The same in percent of the picture. */
export const ROOM_PLACES = Object.fromEntries(
  Object.entries(ROOM_MARKERS).map(([device, [x, y]]) => [
    device,
    { left: (100 * x) / WIDTH, top: (100 * y) / HEIGHT },
  ]),
);

/** The living room of the virtual experience. */
export const room = all(
  line(`M0 392h${WIDTH}`, 'faint'),
  at(104, 277, curtains),
  at(296, 66, unit),
  at(246, 250, shelf),
  at(338, 411, floorLamp),
  at(46, 344, socket),
  `<ellipse cx="202" cy="455" rx="140" ry="26" ${style('pale')}/>`,
  at(202, 418, sofa),
  at(202, 470, table),
);

/**
 * With x2 at 0 and y2 at 1 the gradient runs downwards. Ids count across the whole page, so each
 * call needs its own.
 */
const fading = (id: string, colour: string, path: string) =>
  `<linearGradient id="${id}" x2="0" y2="1"><stop stop-color="var(${colour})"/><stop offset="1" stop-color="var(${colour})" stop-opacity="0"/></linearGradient><path d="${path}" fill="url(#${id})" stroke="none"/>`;

export const roomPicture = sheet(
  WIDTH,
  HEIGHT,
  fading('room-floor', '--surface-card', 'M0 392h390v127H0z'),
  fading('room-lamplight', '--surface-warning', 'M304 246h68l16 140H288z'),
  room,
);
