import airFilter from '@mdi/svg/svg/air-filter.svg' with { loader: 'text' };
import autorenew from '@mdi/svg/svg/autorenew.svg' with { loader: 'text' };
import brightnessAuto from '@mdi/svg/svg/brightness-auto.svg' with { loader: 'text' };
import fan from '@mdi/svg/svg/fan.svg' with { loader: 'text' };
import leaf from '@mdi/svg/svg/leaf.svg' with { loader: 'text' };
import radiator from '@mdi/svg/svg/radiator.svg' with { loader: 'text' };
import snowflake from '@mdi/svg/svg/snowflake.svg' with { loader: 'text' };
import swapHorizontal from '@mdi/svg/svg/swap-horizontal.svg' with { loader: 'text' };
import waterMinusOutline from '@mdi/svg/svg/water-minus-outline.svg' with { loader: 'text' };
import waterOutline from '@mdi/svg/svg/water-outline.svg' with { loader: 'text' };
import waterPercent from '@mdi/svg/svg/water-percent.svg' with { loader: 'text' };
import waterPlusOutline from '@mdi/svg/svg/water-plus-outline.svg' with { loader: 'text' };
import waterSync from '@mdi/svg/svg/water-sync.svg' with { loader: 'text' };
import whiteBalanceSunny from '@mdi/svg/svg/white-balance-sunny.svg' with { loader: 'text' };
import { addPictures } from './pictures';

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
for (const [mode, drawing] of Object.entries(MODES)) {
  addPictures({ [`backgroundOnline_${mode}`]: drawing, [`backgroundOutline_${mode}`]: drawing });
}
