/*
 * Registers the drawings of the service pages by name, in one `addPictures` call that runs when
 * the module is first loaded. It exports nothing: pages import it for that effect and then refer
 * to a drawing by its string name. The `loader: 'text'` attribute makes each SVG arrive as its
 * source text, not as a URL.
 */
import airFilter from '@mdi/svg/svg/air-filter.svg' with { loader: 'text' };
import calendarCheckOutline from '@mdi/svg/svg/calendar-check-outline.svg' with { loader: 'text' };
import clipboardTextOutline from '@mdi/svg/svg/clipboard-text-outline.svg' with { loader: 'text' };
import compassOutline from '@mdi/svg/svg/compass-outline.svg' with { loader: 'text' };
import messageTextOutline from '@mdi/svg/svg/message-text-outline.svg' with { loader: 'text' };
import shieldCheckOutline from '@mdi/svg/svg/shield-check-outline.svg' with { loader: 'text' };
import shimmer from '@mdi/svg/svg/shimmer.svg' with { loader: 'text' };
import textSearch from '@mdi/svg/svg/text-search.svg' with { loader: 'text' };
import truckOutline from '@mdi/svg/svg/truck-outline.svg' with { loader: 'text' };
import wrenchOutline from '@mdi/svg/svg/wrench-outline.svg' with { loader: 'text' };
import { addPictures } from '../../core/picture/pictures';
import filter from './drawings/filter.svg' with { loader: 'text' };
import grille from './drawings/grille.svg' with { loader: 'text' };
import order from './drawings/order.svg' with { loader: 'text' };
import readings from './drawings/readings.svg' with { loader: 'text' };
import steam from './drawings/steam.svg' with { loader: 'text' };
import steamer from './drawings/steamer.svg' with { loader: 'text' };
import visit from './drawings/visit.svg' with { loader: 'text' };

// The keys must match strings used elsewhere: `img01` to `img05` are named by the work entries in
// `introductions.ts`, the `icon_` names and `baoneifeiyong` by the cards in
// `maintenance-service.page.ts`. A key renamed only here no longer matches them. One drawing may
// serve two names, as `shieldCheckOutline` does.
addPictures({
  'serve-banner': visit,
  'serve-repair': wrenchOutline,
  'serve-repair-orders': clipboardTextOutline,
  'serve-reservations': calendarCheckOutline,
  'serve-faults': textSearch,
  'serve-policy': shieldCheckOutline,
  'serve-guide': compassOutline,
  'serve-feedback': messageTextOutline,
  'serve-order': order,

  // The services that can be booked, and the work that they do
  icon_baoyangfuwu_2: airFilter,
  icon_qingxifuwu: shimmer,
  icon_yuyueyiji: truckOutline,
  baoneifeiyong: shieldCheckOutline,
  img01: filter,
  img02: readings,
  img03: grille,
  img04: steam,
  img05: steamer,
});
