/*
 * Hands a page's drawings to addPictures as soon as the module is loaded. It exports nothing, so
 * importing it for its side effect is the whole use of it, just as it imports scene-pictures
 * itself. The text loader turns each SVG into its source string, which is then registered under a
 * name for templates to ask for, the way the strength slider asks for icon_knob.
 */
import accountPlusOutline from '@mdi/svg/svg/account-plus-outline.svg' with { loader: 'text' };
import autorenew from '@mdi/svg/svg/autorenew.svg' with { loader: 'text' };
import clockOutline from '@mdi/svg/svg/clock-outline.svg' with { loader: 'text' };
import cogOutline from '@mdi/svg/svg/cog-outline.svg' with { loader: 'text' };
import dotsHorizontal from '@mdi/svg/svg/dots-horizontal.svg' with { loader: 'text' };
import homeVariantOutline from '@mdi/svg/svg/home-variant-outline.svg' with { loader: 'text' };
import homeVariant from '@mdi/svg/svg/home-variant.svg' with { loader: 'text' };
import leaf from '@mdi/svg/svg/leaf.svg' with { loader: 'text' };
import powerPlugOutline from '@mdi/svg/svg/power-plug-outline.svg' with { loader: 'text' };
import snowflake from '@mdi/svg/svg/snowflake.svg' with { loader: 'text' };
import starFourPointsOutline from '@mdi/svg/svg/star-four-points-outline.svg' with { loader: 'text' };
import waterOutline from '@mdi/svg/svg/water-outline.svg' with { loader: 'text' };
import weatherSunny from '@mdi/svg/svg/weather-sunny.svg' with { loader: 'text' };
import whiteBalanceSunny from '@mdi/svg/svg/white-balance-sunny.svg' with { loader: 'text' };
import { addPictures } from '../../core/picture/pictures';
import '../../ui/picture/scene-pictures';
import virtualHome from './drawings/virtual-home.svg' with { loader: 'text' };
import cloudy from './drawings/weather-cloudy.svg' with { loader: 'text' };
import fog from './drawings/weather-fog.svg' with { loader: 'text' };
import haze from './drawings/weather-haze.svg' with { loader: 'text' };
import overcast from './drawings/weather-overcast.svg' with { loader: 'text' };
import rain from './drawings/weather-rain.svg' with { loader: 'text' };
import snow from './drawings/weather-snow.svg' with { loader: 'text' };
import sunny from './drawings/weather-sunny.svg' with { loader: 'text' };

// The values are all plain strings, so the compiler cannot notice two that are swapped. Watch the
// near-twins: icon_duoyun is the cloudy drawing and icon_cloud the overcast one, while icon_sun
// takes the local sunny drawing and icon_scene_sunlight the weather-sunny icon of the Material
// set. Renaming a key breaks whoever asks for it by that string.
addPictures({
  virtual_home: virtualHome,

  // The add menu and the list of homes
  icon_add_device: powerPlugOutline,
  icon_add_member: accountPlusOutline,
  icon_add_scene: starFourPointsOutline,
  icon_home: homeVariantOutline,
  icon_home_selected: homeVariant,
  icon_home_manage: cogOutline,

  // Weather
  icon_sun: sunny,
  icon_duoyun: cloudy,
  icon_cloud: overcast,
  icon_rain: rain,
  icon_snow: snow,
  icon_mai: haze,
  icon_fog: fog,

  // Kinds of scenes that only this page shows
  icon_scene_timed: clockOutline,
  icon_scene_auto: autorenew,
  icon_scene_sunlight: weatherSunny,
  icon_scene_more: dotsHorizontal,

  // Linkage scenes of air monitors
  scene_summer: snowflake,
  scene_winter: whiteBalanceSunny,
  scene_dry: waterOutline,
  scene_purify: leaf,
});
