/*
 * Registers the pictures of the unit pages under the names by which templates and code ask for
 * them. It exports nothing and works by being imported, as the unit page's base class does, so
 * that import must stay although no name is taken from it. The loader attribute makes each import
 * the text of the SVG, which is the form the louvre pictures built at the end have as well.
 */
import accountArrowLeft from '@mdi/svg/svg/account-arrow-left.svg' with { loader: 'text' };
import accountArrowRight from '@mdi/svg/svg/account-arrow-right.svg' with { loader: 'text' };
import accountOff from '@mdi/svg/svg/account-off.svg' with { loader: 'text' };
import airFilter from '@mdi/svg/svg/air-filter.svg' with { loader: 'text' };
import airHumidifier from '@mdi/svg/svg/air-humidifier.svg' with { loader: 'text' };
import alert from '@mdi/svg/svg/alert.svg' with { loader: 'text' };
import arrowLeftRight from '@mdi/svg/svg/arrow-left-right.svg' with { loader: 'text' };
import arrowUpDown from '@mdi/svg/svg/arrow-up-down.svg' with { loader: 'text' };
import autorenew from '@mdi/svg/svg/autorenew.svg' with { loader: 'text' };
import chevronDown from '@mdi/svg/svg/chevron-down.svg' with { loader: 'text' };
import cogOutline from '@mdi/svg/svg/cog-outline.svg' with { loader: 'text' };
import feather from '@mdi/svg/svg/feather.svg' with { loader: 'text' };
import heartPulse from '@mdi/svg/svg/heart-pulse.svg' with { loader: 'text' };
import heatingCoil from '@mdi/svg/svg/heating-coil.svg' with { loader: 'text' };
import leaf from '@mdi/svg/svg/leaf.svg' with { loader: 'text' };
import lightningBolt from '@mdi/svg/svg/lightning-bolt.svg' with { loader: 'text' };
import minus from '@mdi/svg/svg/minus.svg' with { loader: 'text' };
import motionSensor from '@mdi/svg/svg/motion-sensor.svg' with { loader: 'text' };
import pineTree from '@mdi/svg/svg/pine-tree.svg' with { loader: 'text' };
import plus from '@mdi/svg/svg/plus.svg' with { loader: 'text' };
import power from '@mdi/svg/svg/power.svg' with { loader: 'text' };
import rotate3d from '@mdi/svg/svg/rotate-3d.svg' with { loader: 'text' };
import shimmer from '@mdi/svg/svg/shimmer.svg' with { loader: 'text' };
import thermometerHigh from '@mdi/svg/svg/thermometer-high.svg' with { loader: 'text' };
import weatherNight from '@mdi/svg/svg/weather-night.svg' with { loader: 'text' };
import '../../ui/picture/mode-pictures';
import { addPictures } from '../../core/picture/pictures';

// The keys are plain strings elsewhere, such as icon_control_set in the unit header and
// icon_filter in the filter reminder. The picture component takes any string, so the compiler does
// not notice a key renamed here alone.
addPictures({
  icon_control_set: cogOutline,
  icon_control_power: power,
  icon_control_minus: minus,
  icon_control_plus: plus,
  icon_control_down: chevronDown,
  icon_control_fault: alert,
  icon_filter: airFilter,

  icon_additional_jieneng: leaf,
  icon_additional_sleep: weatherNight,
  icon_additional_health: heartPulse,
  icon_additional_aux_ele: heatingCoil,
  icon_additional_no_wind: feather,
  icon_additional_forest_wind: pineTree,
  icon_additional_clean_self: shimmer,
  icon_additional_humidification: airHumidifier,
  icon_additional_human_feeling: motionSensor,
  icon_additional_strong: lightningBolt,
  icon_additional_gwsj: thermometerHigh,

  icon_air_to_person: accountArrowLeft,
  icon_air_avoids_person: accountArrowRight,
  icon_nobody_saves: accountOff,

  icon_additional_3d: rotate3d,
  icon_baffle_up_down: arrowUpDown,
  icon_baffle_left_right: arrowLeftRight,
  icon_baffle_auto: autorenew,
});

/** A louvre under its ceiling, from nearly flat to straight down. */
for (let position = 1; position <= 7; position++) {
  // Position 1 gives 6 degrees, position 4 gives 45 and position 7 gives 84. The slat turns about
  // 6.3, 10.3, the middle of its rounded left end (5 + 1.3 and 9 + 1.3), so that end stays in
  // place while the right one swings down. Even at 84 degrees it ends just inside the 24 units of
  // the view box.
  const angle = 6 + 13 * (position - 1);
  addPictures({
    [`icon_baffle_direction_${position}`]:
      '<svg viewBox="0 0 24 24"><rect x="3" y="4" width="18" height="2" rx="1"/>' +
      `<rect x="5" y="9" width="14" height="2.6" rx="1.3" transform="rotate(${angle} 6.3 10.3)"/></svg>`,
  });
}
