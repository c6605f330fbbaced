/*
 * Loads the icons of the tab bar as SVG text and registers them under the names that the tabs page
 * uses. Importing it is enough, since the registration runs as the module loads. The common
 * pictures are registered by their own import.
 */
import accountOutline from '@mdi/svg/svg/account-outline.svg' with { loader: 'text' };
import account from '@mdi/svg/svg/account.svg' with { loader: 'text' };
import headset from '@mdi/svg/svg/headset.svg' with { loader: 'text' };
import homeOutline from '@mdi/svg/svg/home-variant-outline.svg' with { loader: 'text' };
import home from '@mdi/svg/svg/home-variant.svg' with { loader: 'text' };
import microphone from '@mdi/svg/svg/microphone.svg' with { loader: 'text' };
import starFourPointsOutline from '@mdi/svg/svg/star-four-points-outline.svg' with { loader: 'text' };
import starFourPoints from '@mdi/svg/svg/star-four-points.svg' with { loader: 'text' };
import '../../ui/picture/common-pictures';
import { addPictures } from '../../core/picture/pictures';

// A place's picture has a second entry under the same name with '-selected' added. The voice
// button is no place that can be selected, so it has one entry.
addPictures({
  'tab-home': homeOutline,
  'tab-home-selected': home,
  'tab-smart': starFourPointsOutline,
  'tab-smart-selected': starFourPoints,
  'tab-voice': microphone,
  'tab-service': headset,
  'tab-service-selected': headset,
  'tab-mine': accountOutline,
  'tab-mine-selected': account,
});
