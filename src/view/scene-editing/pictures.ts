/*
 * Registers the drawings of the scene editing screens under the names by which they are looked up.
 * Nothing is exported: the module works by being imported, and the SVG files come in as plain
 * text.
 */
import autorenew from '@mdi/svg/svg/autorenew.svg' with { loader: 'text' };
import clockOutline from '@mdi/svg/svg/clock-outline.svg' with { loader: 'text' };
import gestureTap from '@mdi/svg/svg/gesture-tap.svg' with { loader: 'text' };
import helpCircleOutline from '@mdi/svg/svg/help-circle-outline.svg' with { loader: 'text' };
import linkVariant from '@mdi/svg/svg/link-variant.svg' with { loader: 'text' };
import thermometerChevronDown from '@mdi/svg/svg/thermometer-chevron-down.svg' with { loader: 'text' };
import thermometerChevronUp from '@mdi/svg/svg/thermometer-chevron-up.svg' with { loader: 'text' };
import { addPictures } from '../../core/picture/pictures';

// The chosen and the unchosen name of a curve step share one drawing, so the drawing alone does
// not tell them apart.
addPictures({
  // Kinds of new scenes
  icon_shoudong: gestureTap,
  icon_dingshi: clockOutline,
  icon_zidong: autorenew,

  // Sleep curves: a degree cooler or warmer, chosen and not
  icon_dakai_jiangwen: thermometerChevronDown,
  icon_guanbi_jiangwen: thermometerChevronDown,
  icon_dakai_shengwen: thermometerChevronUp,
  icon_guanbi_shengwen: thermometerChevronUp,
  icon_liandong: linkVariant,
  icon_yiwen: helpCircleOutline,
});
