import { Injectable } from '@angular/core';
import type { Code } from '../../core/records/scene';
import { isFullHeat } from '../unit/unit-state';
import { VENTILATION_MODES, isOff, isOn } from './scene-codes';

type Entry = readonly [picture: string, name: string];

/** By `SceneMode`. */
const MODES: readonly Entry[] = [
  ['icon_auto', '自动'],
  ['icon_mode_cold', '制冷'],
  ['icon_mode_wet', '除湿'],
  ['icon_mode_wind', '送风'],
  ['icon_mode_hot', '制热'],
  ['icon_mode_auto_wet', '自动除湿'],
  ['icon_mode_dry', '干爽除湿'],
  ['icon_mode_strong_dry', '强力除湿'],
  ['icon_mode_easily', '舒爽'],
  ['icon_mode_year_wet', '全年除湿'],
  ['icon_mode_heating', '供热模式'],
];

/** By `SceneWind`. */
const WINDS: readonly Entry[] = [
  ['icon_auto', '自动'],
  ['icon_wind_high', '高风'],
  ['icon_wind_middle', '中风'],
  ['icon_wind_low', '低风'],
  ['icon_wind_more_high', '超高风'],
  ['icon_wind_middle_low', '中低风'],
  ['icon_additional_mute', '静音'],
  ['icon_additional_mute', '微风'],
];

const entryOf = (table: readonly Entry[], code: Code | undefined): Entry | undefined =>
  table[Number(code ?? NaN)];
const lit = (picture: string | undefined) => picture && `${picture}_selected`;

/** The pictures of a scene's modes and fan speeds, lit and plain, and their Chinese names. */
@Injectable({ providedIn: 'root' })
export class SceneModeImgService {
  /** Lit for a unit that is to be on, plain for one that is to be off, nothing where that is not known. */
  getIUModeImg(onoff: Code | undefined, mode: Code | undefined, iuType?: string): string | undefined {
    if (isOn(onoff)) return this.getIUModeImgOk(mode, iuType);
    return isOff(onoff) || onoff === '' ? this.getIUModeImgError(mode, iuType) : undefined;
  }

  getIUModeImgOk(mode: Code | undefined, iuType?: string): string | undefined {
    return lit(this.getIUModeImgError(mode, iuType));
  }

  getIUModeImgError(mode: Code | undefined, iuType?: string): string | undefined {
    const picture = entryOf(MODES, mode)?.[0];
    if (!picture || !isFullHeat(iuType)) return picture;
    return Number(mode) < VENTILATION_MODES ? 'icon_mode_heating' : undefined;
  }

  getIuModeName(mode: Code | undefined): string | undefined {
    return entryOf(MODES, mode)?.[1];
  }

  /** Lit for the text "1" alone. */
  getIuWindImg(wind: Code | undefined, onoff: Code | undefined): string | undefined {
    const picture = entryOf(WINDS, wind)?.[0];
    return onoff === '1' ? lit(picture) : picture;
  }

  getIuWindName(wind: Code | undefined): string | undefined {
    return entryOf(WINDS, wind)?.[1];
  }
}
