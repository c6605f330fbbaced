import { Injectable } from '@angular/core';
import { sameId } from '../../core/ids';
import type { Flag } from '../../core/records/session';
import { isFullHeat } from './unit-state';

/** By mode: how the classes of the lit and of the outline picture end. */
type ModeIcons = Record<number, readonly [lit: string, outline: string]>;

const same = (name: string) => [name, name] as const;

const MODE_ICONS: ModeIcons = {
  0: ['atuo', 'auto'],
  1: same('code'),
  2: same('wet'),
  3: same('wind'),
  4: same('hot'),
  5: same('atuo_wet'),
  6: same('dry_wet'),
  7: same('strong_wet'),
  8: same('fresh_wet'),
  9: same('year_wet'),
  10: same('supply_hot'),
};

const VENTILATION_MODE_ICONS: ModeIcons = {
  0: same('villa_atuo'),
  1: same('common_air'),
  2: same('save_air'),
  3: same('loop_clean'),
};

@Injectable({ providedIn: 'root' })
export class ModeIconService {
  /** The class of a card's mode picture: lit while the unit runs and can be reached, an outline otherwise. */
  getIUModeIcon(
    onoff: Flag | undefined,
    offline: boolean | undefined,
    mode: number,
    iuType?: string,
  ): string | undefined {
    const icon = (isFullHeat(iuType) ? VENTILATION_MODE_ICONS : MODE_ICONS)[mode];
    const isOn = sameId(onoff, 1);
    if (!icon || !(isOn || sameId(onoff, 0))) return undefined;
    return isOn && !offline ? `backgroundOnline_${icon[0]}` : `backgroundOutline_${icon[1]}`;
  }
}
