/*
 * Registers the pictures of the sleep reports under their names as a side effect of being
 * imported. It exports nothing, so SectionCardComponent imports it bare, and without that import
 * the names would not be registered here. The loader attribute brings in each SVG as text.
 */
import arrowDown from '@mdi/svg/svg/arrow-down.svg' with { loader: 'text' };
import arrowUp from '@mdi/svg/svg/arrow-up.svg' with { loader: 'text' };
import briefcaseOutline from '@mdi/svg/svg/briefcase-outline.svg' with { loader: 'text' };
import chartBar from '@mdi/svg/svg/chart-bar.svg' with { loader: 'text' };
import heartOutline from '@mdi/svg/svg/heart-outline.svg' with { loader: 'text' };
import homeOutline from '@mdi/svg/svg/home-outline.svg' with { loader: 'text' };
import lightbulbOnOutline from '@mdi/svg/svg/lightbulb-on-outline.svg' with { loader: 'text' };
import lungs from '@mdi/svg/svg/lungs.svg' with { loader: 'text' };
import rotate3dVariant from '@mdi/svg/svg/rotate-3d-variant.svg' with { loader: 'text' };
import waveform from '@mdi/svg/svg/waveform.svg' with { loader: 'text' };
import { addPictures } from '../../../../core/picture/pictures';

// The keys are what the reports pass on as picture names, such as sleep_heart in a verdict, so a
// renamed key must change there too.
addPictures({
  sleep_average: chartBar,
  sleep_breathe: lungs,
  sleep_disturb: waveform,
  sleep_down: arrowDown,
  sleep_exercise: rotate3dVariant,
  sleep_heart: heartOutline,
  sleep_suggestion: lightbulbOnOutline,
  sleep_up: arrowUp,
  sleep_weekend: homeOutline,
  sleep_workday: briefcaseOutline,
});
