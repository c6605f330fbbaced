import { Injectable } from '@angular/core';
import { ADDITIONAL_CODE, type AdditionalName } from '../../core/codes/device-dictionary';
import type { ControlTexts } from './control-texts';
import { isSet } from './registers';

/** The functions that a unit can offer as such; the other codes belong to the louvres or to no unit. */
export type ExtraFunctionName = Exclude<
  AdditionalName,
  'ADDITIONAL_FAR_SEND_WIND' | 'ADDITIONAL_3D_SEND_WIND' | 'ADDITIONAL_ZHYZ' | 'ADDITIONAL_FWD'
>;
export type ExtraFunctionCode = (typeof ADDITIONAL_CODE)[ExtraFunctionName];

export interface ExtraFunction {
  additionalId: ExtraFunctionCode;
  additionalName: string;
  additionalImg: string;
  /** Its place in `afCtrl`; the motion sensor has fields of its own instead. */
  postValue?: number;
  /** Its place in `modbus19` and `iu36`. */
  index: number;
  isSelected: boolean;
  /** Whether it may be used now. */
  enable: boolean;
}

/** The functions by their place in `modbus19` and `iu36`. Some places stand for none. */
export type ExtraFunctionDict = readonly (ExtraFunction | undefined)[];

interface Slot {
  code: ExtraFunctionName;
  name: keyof ControlTexts;
  picture: string;
}

const PLACES = 16;
/** Where units report that they supply air in three dimensions. */
const AIR_SUPPLY_3D_PLACE = 3;

/** By bit of the registers, which is counted from the right. */
const SLOTS: Partial<Record<number, Slot>> = {
  0: { code: 'ADDITIONAL_SAVE_ENERGY', name: 'SPECIAL_FUNCTION_1', picture: 'icon_additional_jieneng' },
  1: { code: 'ADDITIONAL_MUTE', name: 'SPECIAL_FUNCTION_2', picture: 'icon_additional_mute' },
  2: { code: 'ADDITIONAL_SLEEP', name: 'SPECIAL_FUNCTION_3', picture: 'icon_additional_sleep' },
  3: { code: 'ADDITIONAL_HEALTHY', name: 'SPECIAL_FUNCTION_4', picture: 'icon_additional_health' },
  4: { code: 'ADDITIONAL_AUX_ELE', name: 'SPECIAL_FUNCTION_5', picture: 'icon_additional_aux_ele' },
  5: { code: 'ADDITIONAL_NO_WIND', name: 'SPECIAL_FUNCTION_6', picture: 'icon_additional_no_wind' },
  6: { code: 'ADDITIONAL_FOREST_WIND', name: 'SPECIAL_FUNCTION_7', picture: 'icon_additional_forest_wind' },
  7: { code: 'ADDITIONAL_CLEAN_SELF', name: 'SPECIAL_FUNCTION_8', picture: 'icon_additional_clean_self' },
  8: {
    code: 'ADDITIONAL_HUMIDIFICATION',
    name: 'SPECIAL_FUNCTION_9',
    picture: 'icon_additional_humidification',
  },
  9: {
    code: 'ADDITIONAL_HUMAN_FEELING2',
    name: 'SPECIAL_FUNCTION_13',
    picture: 'icon_additional_human_feeling',
  },
  14: { code: 'ADDITIONAL_STRONG', name: 'SPECIAL_FUNCTION_STRONG', picture: 'icon_additional_strong' },
  15: { code: 'ADDITIONAL_GMSJ', name: 'SPECIAL_FUNCTION_GMSJ', picture: 'icon_additional_gwsj' },
};

/** Lists are never changed in place: every operation returns the new one. */
@Injectable({ providedIn: 'root' })
export class ExtraFunctionHandlerService {
  getExtraFunctionDict(texts: ControlTexts): ExtraFunctionDict {
    return Array.from({ length: PLACES }, (_, index) => {
      const slot = SLOTS[PLACES - 1 - index];
      if (!slot) return undefined;
      const additionalId = ADDITIONAL_CODE[slot.code];
      return {
        additionalId,
        additionalName: texts[slot.name],
        additionalImg: slot.picture,
        postValue: additionalId === ADDITIONAL_CODE.ADDITIONAL_HUMAN_FEELING2 ? undefined : additionalId,
        index,
        isSelected: false,
        enable: false,
      };
    });
  }

  /** Selects the functions that run. */
  setExtraFunctionArray(iu36: string, dict: ExtraFunctionDict): ExtraFunctionDict {
    return dict.map((entry, index) => entry && { ...entry, isSelected: isSet(iu36, index) });
  }

  /** The functions that the unit has. */
  getExtraFunctionArray(dict: ExtraFunctionDict, modbus19: string): ExtraFunction[] {
    return dict.filter((entry, index): entry is ExtraFunction => !!entry && isSet(modbus19, index)).reverse();
  }

  /** The `afCtrl` of a command: the functions that shall run, in another order than units report them. */
  buildPostValue(entries: readonly ExtraFunction[], hasAirSupply3D: boolean): string {
    const places = entries.filter(({ isSelected }) => isSelected).map(({ postValue }) => postValue);
    // Units take 3D air supply at the place of auxiliary heating.
    if (hasAirSupply3D) places.push(ADDITIONAL_CODE.ADDITIONAL_AUX_ELE);
    return bits(places);
  }

  /** The `iu36` that a unit reports while these functions run. */
  buildReportedValue(entries: readonly ExtraFunction[], hasAirSupply3D: boolean): string {
    const places = entries.filter(({ isSelected }) => isSelected).map(({ index }) => index);
    if (hasAirSupply3D) places.push(AIR_SUPPLY_3D_PLACE);
    return bits(places);
  }

  /** The function while it is selected. */
  getActiveStatusByExtraFunctionId(
    entries: readonly ExtraFunction[],
    code: number,
  ): ExtraFunction | undefined {
    return entries.find(({ additionalId, isSelected }) => isSelected && additionalId === code);
  }
}

function bits(places: (number | undefined)[]): string {
  return Array.from({ length: PLACES }, (_, place) => (places.includes(place) ? '1' : '0')).join('');
}
