/*
 * Registers the drawings of the family pages under the names by which app-picture asks for them.
 * It exports nothing: importing it is what runs the registration, as the member picture component
 * does for family_member and family_admin. The SVG files are imported as text, so the registry
 * gets their markup, not an address to load.
 */
import accountMultiplePlusOutline from '@mdi/svg/svg/account-multiple-plus-outline.svg' with {
  loader: 'text',
};
import accountOutline from '@mdi/svg/svg/account-outline.svg' with { loader: 'text' };
import chevronUp from '@mdi/svg/svg/chevron-up.svg' with { loader: 'text' };
import crown from '@mdi/svg/svg/crown.svg' with { loader: 'text' };
import homeOutline from '@mdi/svg/svg/home-outline.svg' with { loader: 'text' };
import homePlusOutline from '@mdi/svg/svg/home-plus-outline.svg' with { loader: 'text' };
import imageOffOutline from '@mdi/svg/svg/image-off-outline.svg' with { loader: 'text' };
import trayArrowDown from '@mdi/svg/svg/tray-arrow-down.svg' with { loader: 'text' };
import '../../ui/picture/common-pictures';
import { addPictures } from '../../core/picture/pictures';
import house from './drawings/house.svg' with { loader: 'text' };
import monitorLite from '../../ui/picture/drawings/monitor-lite-large.svg' with { loader: 'text' };
import monitor from '../../ui/picture/drawings/monitor-large.svg' with { loader: 'text' };
import pillow from '../../ui/picture/drawings/pillow-large.svg' with { loader: 'text' };

// These keys are plain strings in templates, for example name="family_member", so renaming one
// here means changing its uses as well.
addPictures({
  family_admin: crown,
  family_fold: chevronUp,
  family_home: homeOutline,
  family_house: house,
  family_join: accountMultiplePlusOutline,
  family_member: accountOutline,
  family_monitor: monitor,
  family_monitor_lite: monitorLite,
  family_new: homePlusOutline,
  family_no_code: imageOffOutline,
  family_pillow: pillow,
  family_save: trayArrowDown,
});
