/*
 * Runs floorButton over a table of homes and compares the button it offers, where undefined stands
 * for none.
 */
import { BY_KIND, BY_ROOM } from '../../services/dashboard/home-store';
import { floorButton } from './floor-button';

// The flags are the bare numbers of HomeFlag, so renumbering that enum breaks these rows. Both
// undefined and 0 leave by the falsy test, and slide 2 hides the button that flag 1 gets on slide
// 0.
it.each([
  ['a home that has not come yet', undefined, BY_ROOM, false, 0, undefined],
  ['another home on its way', 5, BY_ROOM, true, 0, undefined],
  ['no home', 0, BY_ROOM, false, 0, undefined],
  ['devices in rooms', 1, BY_ROOM, true, 0, 'rooms'],
  ['the slide of one room', 1, BY_ROOM, true, 2, undefined],
  ['devices without rooms', 1, BY_ROOM, false, 0, 'newRoom'],
  ['devices by kind', 1, BY_KIND, true, 0, undefined],
  ['nothing at all', 3, BY_ROOM, false, 0, 'newRoom'],
  ['nothing at all, by kind', 3, BY_KIND, false, 0, 'device'],
  ['rooms without devices, by kind', 3, BY_KIND, true, 0, 'device'],
  ['gateways without units', 4, BY_ROOM, false, 0, 'units'],
  ['gateways without units, by kind', 4, BY_KIND, false, 0, 'units'],
] as const)('%s: %s, %s, %s, %s offers %s', (_what, flag, view, haveRoom, slide, button) => {
  expect(floorButton({ flag, view, haveRoom, slide })).toBe(button);
});
