import accountPlusOutline from '@mdi/svg/svg/account-plus-outline.svg' with { loader: 'text' };
import airFilter from '@mdi/svg/svg/air-filter.svg' with { loader: 'text' };
import autorenew from '@mdi/svg/svg/autorenew.svg' with { loader: 'text' };
import brightnessAuto from '@mdi/svg/svg/brightness-auto.svg' with { loader: 'text' };
import clockOutline from '@mdi/svg/svg/clock-outline.svg' with { loader: 'text' };
import cogOutline from '@mdi/svg/svg/cog-outline.svg' with { loader: 'text' };
import dotsHorizontal from '@mdi/svg/svg/dots-horizontal.svg' with { loader: 'text' };
import fan from '@mdi/svg/svg/fan.svg' with { loader: 'text' };
import homeVariantOutline from '@mdi/svg/svg/home-variant-outline.svg' with { loader: 'text' };
import homeVariant from '@mdi/svg/svg/home-variant.svg' with { loader: 'text' };
import leaf from '@mdi/svg/svg/leaf.svg' with { loader: 'text' };
import lightbulbGroupOutline from '@mdi/svg/svg/lightbulb-group-outline.svg' with { loader: 'text' };
import lightbulbMultipleOutline from '@mdi/svg/svg/lightbulb-multiple-outline.svg' with { loader: 'text' };
import lightbulbOutline from '@mdi/svg/svg/lightbulb-outline.svg' with { loader: 'text' };
import powerPlugOutline from '@mdi/svg/svg/power-plug-outline.svg' with { loader: 'text' };
import radiator from '@mdi/svg/svg/radiator.svg' with { loader: 'text' };
import snowflake from '@mdi/svg/svg/snowflake.svg' with { loader: 'text' };
import starFourPointsOutline from '@mdi/svg/svg/star-four-points-outline.svg' with { loader: 'text' };
import swapHorizontal from '@mdi/svg/svg/swap-horizontal.svg' with { loader: 'text' };
import viewGridOutline from '@mdi/svg/svg/view-grid-outline.svg' with { loader: 'text' };
import waterMinusOutline from '@mdi/svg/svg/water-minus-outline.svg' with { loader: 'text' };
import waterOutline from '@mdi/svg/svg/water-outline.svg' with { loader: 'text' };
import waterPercent from '@mdi/svg/svg/water-percent.svg' with { loader: 'text' };
import waterPlusOutline from '@mdi/svg/svg/water-plus-outline.svg' with { loader: 'text' };
import waterSync from '@mdi/svg/svg/water-sync.svg' with { loader: 'text' };
import weatherSunny from '@mdi/svg/svg/weather-sunny.svg' with { loader: 'text' };
import whiteBalanceSunny from '@mdi/svg/svg/white-balance-sunny.svg' with { loader: 'text' };
import { addPictures } from '../../ui/picture/pictures';
import '../../ui/picture/scene-pictures';
import curtain from './drawings/curtain.svg' with { loader: 'text' };
import curtains from './drawings/curtains.svg' with { loader: 'text' };
import monitorLite from './drawings/monitor-lite.svg' with { loader: 'text' };
import monitor from './drawings/monitor.svg' with { loader: 'text' };
import pillow from './drawings/pillow.svg' with { loader: 'text' };
import socketThree from './drawings/socket-three.svg' with { loader: 'text' };
import socket from './drawings/socket.svg' with { loader: 'text' };
import virtualHome from './drawings/virtual-home.svg' with { loader: 'text' };
import cloudy from './drawings/weather-cloudy.svg' with { loader: 'text' };
import fog from './drawings/weather-fog.svg' with { loader: 'text' };
import haze from './drawings/weather-haze.svg' with { loader: 'text' };
import overcast from './drawings/weather-overcast.svg' with { loader: 'text' };
import rain from './drawings/weather-rain.svg' with { loader: 'text' };
import snow from './drawings/weather-snow.svg' with { loader: 'text' };
import sunny from './drawings/weather-sunny.svg' with { loader: 'text' };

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

  // What stands in the line under a card's name
  icon_fan: fan,
  icon_filter: airFilter,

  // Devices
  lamp: lightbulbOutline,
  lamp_double: lightbulbMultipleOutline,
  lamp_triple: lightbulbGroupOutline,
  curtain,
  curtain_double: curtains,
  socket_five: socket,
  socket_three: socketThree,
  scene_panel: viewGridOutline,
  pillow,
  monitor,
  monitor_lite: monitorLite,
});

/** Modes by the end of their picture's class. A unit that is off or away shows the same drawing in grey. */
const MODES = {
  auto: brightnessAuto,
  atuo: brightnessAuto,
  code: snowflake,
  wet: waterOutline,
  wind: fan,
  hot: whiteBalanceSunny,
  atuo_wet: waterSync,
  dry_wet: waterMinusOutline,
  strong_wet: waterPlusOutline,
  fresh_wet: leaf,
  year_wet: waterPercent,
  supply_hot: radiator,
  villa_atuo: brightnessAuto,
  common_air: swapHorizontal,
  save_air: leaf,
  loop_clean: autorenew,
};
for (const [mode, drawing] of Object.entries(MODES)) {
  addPictures({ [`backgroundOnline_${mode}`]: drawing, [`backgroundOutline_${mode}`]: drawing });
}
