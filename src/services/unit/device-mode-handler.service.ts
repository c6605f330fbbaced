import { Injectable } from '@angular/core';
import type { MODE_CODE, ModeName } from '../../core/codes/device-dictionary';
import type { ControlTexts } from './control-texts';
import { isSet, isSupported } from './registers';

export interface ModeEntry {
  modeId: number;
  modeName: string;
  /** What the mode's slide says; ventilation modes show their `modeName`. */
  showModeName?: string;
  /** Its picture's name. Ventilation modes beyond the known four have neither name nor picture. */
  modeImg?: string;
  isChoose: boolean;
}

interface OfferedMode {
  mode: ModeName;
  /** Where register 22 says whether the unit has the mode. */
  position: number;
  name: keyof ControlTexts;
  shownAs?: keyof ControlTexts;
  picture: string;
}

const AUTO: OfferedMode = { mode: 'MODE_AUTO', position: 3, name: 'MODE_0', picture: 'icon_auto' };

/** In the order in which people find them. */
const MODES: readonly OfferedMode[] = [
  { mode: 'MODE_COLD', position: 7, name: 'MODE_1', picture: 'icon_mode_cold' },
  { mode: 'MODE_WET', position: 6, name: 'MODE_2', picture: 'icon_mode_wet' },
  { mode: 'MODE_WIND', position: 5, name: 'MODE_3', picture: 'icon_mode_wind' },
  { mode: 'MODE_HOT', position: 4, name: 'MODE_4', picture: 'icon_mode_hot' },
  AUTO,
  { mode: 'MODE_HEAT', position: 2, name: 'MODE_10', picture: 'icon_mode_heating' },
  { mode: 'MODE_AUTO_WET', position: 1, name: 'MODE_5', shownAs: 'MODE_2', picture: 'icon_mode_year_wet' },
];

/** The modes of full-heat ventilation units by their number. */
const VENTILATION_MODES: readonly (keyof ControlTexts | undefined)[] = [
  'MODE_11',
  'MODE_12',
  'MODE_13',
  'MODE_14',
];

/** The numbers of the modes that a full-heat ventilation unit has, in the order in which they are offered. */
export function fullHeatModes(modbus22: string): number[] {
  return [7, 6, 5, 4, 3, 2, 1, 0].filter((modeId) => isSupported(modbus22, 7 - modeId));
}

@Injectable({ providedIn: 'root' })
export class DeviceModeHandlerService {
  /** The modes of an ordinary unit. `word2` is the second word of `modbus5766`. */
  getDeviceModeDict(
    modeCode: typeof MODE_CODE,
    texts: ControlTexts,
    modbus22: string,
    word2: string,
    isHeatExchanger: boolean,
  ): ModeEntry[] {
    const modes = MODES.filter(({ position }) => isSupported(modbus22, position));
    const hasExtraAuto = isSet(word2, 13) && !isHeatExchanger;
    if (hasExtraAuto && !modes.includes(AUTO)) modes.push(AUTO);
    return modes.map(({ mode, name, shownAs = name, picture }) => ({
      modeId: modeCode[mode],
      modeName: texts[name],
      showModeName: texts[shownAs],
      modeImg: picture,
      isChoose: false,
    }));
  }

  /** The modes of a full-heat ventilation unit, whose numbers have nothing to do with those of `MODE_CODE`. */
  getFullHeatModeDict(_modeCode: typeof MODE_CODE, texts: ControlTexts, modbus22: string): ModeEntry[] {
    return fullHeatModes(modbus22).map((modeId) => {
      const name = VENTILATION_MODES[modeId];
      const known = name ? { modeName: texts[name], modeImg: 'icon_mode_heating' } : { modeName: '' };
      return { modeId, ...known, isChoose: false };
    });
  }
}
