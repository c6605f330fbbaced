/*
 * Registers the drawings for modes and fan speeds under all the names by which they may be asked
 * for. It exports nothing and works by being imported, which has to happen before such a name is
 * drawn. Most names are put together from a table key and a fixed beginning or end, so renaming a
 * key renames the pictures too.
 */
import airFilter from '@mdi/svg/svg/air-filter.svg' with { loader: 'text' };
import autorenew from '@mdi/svg/svg/autorenew.svg' with { loader: 'text' };
import brightnessAuto from '@mdi/svg/svg/brightness-auto.svg' with { loader: 'text' };
import fan from '@mdi/svg/svg/fan.svg' with { loader: 'text' };
import fanAuto from '@mdi/svg/svg/fan-auto.svg' with { loader: 'text' };
import fanMinus from '@mdi/svg/svg/fan-minus.svg' with { loader: 'text' };
import fanPlus from '@mdi/svg/svg/fan-plus.svg' with { loader: 'text' };
import fanSpeed1 from '@mdi/svg/svg/fan-speed-1.svg' with { loader: 'text' };
import fanSpeed2 from '@mdi/svg/svg/fan-speed-2.svg' with { loader: 'text' };
import fanSpeed3 from '@mdi/svg/svg/fan-speed-3.svg' with { loader: 'text' };
import leaf from '@mdi/svg/svg/leaf.svg' with { loader: 'text' };
import radiator from '@mdi/svg/svg/radiator.svg' with { loader: 'text' };
import snowflake from '@mdi/svg/svg/snowflake.svg' with { loader: 'text' };
import swapHorizontal from '@mdi/svg/svg/swap-horizontal.svg' with { loader: 'text' };
import volumeOff from '@mdi/svg/svg/volume-off.svg' with { loader: 'text' };
import waterMinusOutline from '@mdi/svg/svg/water-minus-outline.svg' with { loader: 'text' };
import waterOutline from '@mdi/svg/svg/water-outline.svg' with { loader: 'text' };
import waterPercent from '@mdi/svg/svg/water-percent.svg' with { loader: 'text' };
import waterPlusOutline from '@mdi/svg/svg/water-plus-outline.svg' with { loader: 'text' };
import waterSync from '@mdi/svg/svg/water-sync.svg' with { loader: 'text' };
import weatherWindy from '@mdi/svg/svg/weather-windy.svg' with { loader: 'text' };
import whiteBalanceSunny from '@mdi/svg/svg/white-balance-sunny.svg' with { loader: 'text' };
import { addPictures } from '../../core/picture/pictures';

/** What stands in the line under a unit's name. */
addPictures({ icon_fan: fan, icon_filter: airFilter });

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
// The keys become part of the names letter by letter, which is why `auto` and `atuo` both stand in
// the table with the same drawing.
for (const [mode, drawing] of Object.entries(MODES)) {
  // `wet` becomes `backgroundOnline_wet` and `backgroundOutline_wet`, both with the text of
  // `waterOutline`. An entry missing from the table leaves both states without a picture from
  // here.
  addPictures({ [`backgroundOnline_${mode}`]: drawing, [`backgroundOutline_${mode}`]: drawing });
}

/** The modes and fan speeds that a unit can be set to. A lit one is the same drawing in another colour. */
const SETTINGS = {
  icon_auto: brightnessAuto,
  icon_mode_cold: snowflake,
  icon_mode_wet: waterOutline,
  icon_mode_wind: fan,
  icon_mode_hot: whiteBalanceSunny,
  icon_mode_auto_wet: waterSync,
  icon_mode_dry: waterMinusOutline,
  icon_mode_strong_dry: waterPlusOutline,
  icon_mode_easily: leaf,
  icon_mode_year_wet: waterSync,
  icon_mode_heating: radiator,

  icon_additional_mute: volumeOff,
  icon_wind_low: fanSpeed1,
  icon_wind_middle_low: fanMinus,
  icon_wind_middle: fanSpeed2,
  icon_wind_high: fanSpeed3,
  icon_wind_more_high: fanPlus,
};
for (const [name, drawing] of Object.entries(SETTINGS)) {
  // `icon_mode_cold` is registered as it stands and once more as `icon_mode_cold_selected`, both
  // with the snowflake. The two have to stay alike, as only the colour is to tell them apart.
  addPictures({ [name]: drawing, [`${name}_selected`]: drawing });
}

/** Fan speeds by the number of their picture, which grows with the speed. */
const FAN_PICTURES = [fanAuto, weatherWindy, fanMinus, fanSpeed1, fanSpeed2, fanSpeed3, fanPlus];
// The position in the list is the number in the name: `icon_wind_0` is `fanAuto`, `icon_wind_1` is
// `weatherWindy` and `icon_wind_6` is `fanPlus`. A drawing put in anywhere but at the end would
// shift the numbers of those after it.
FAN_PICTURES.forEach((picture, speed) => addPictures({ [`icon_wind_${speed}`]: picture }));
