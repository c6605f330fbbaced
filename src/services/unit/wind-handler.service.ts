import { Injectable } from '@angular/core';
import type { WIND_CODE } from '../../core/codes/device-dictionary';
import { sameId } from '../../core/ids';
import type { IuStatusRecord } from '../../core/records/unit';
import type { ControlTexts } from './control-texts';
import { isSet, isSupported } from './registers';

export interface WindEntry {
  /** The speed's code, sent as `wind`. */
  windId: number;
  windName: string;
  /** The picture's number; it grows with the speed, and 0 is automatic. */
  imgIndex: number;
  isChoose: boolean;
}

/**
 * The speeds by their position in register 21. The first two positions stand for none, and automatic, which has no
 * position there, comes behind the others.
 */
export type WindDict = readonly (WindEntry | undefined)[];

type Speed = keyof typeof WIND_CODE;

const SPEEDS: readonly (Speed | undefined)[] = [
  undefined,
  undefined,
  'WIND_6',
  'WIND_5',
  'WIND_4',
  'WIND_3',
  'WIND_2',
  'WIND_1',
  'WIND_AUTO',
];

const LOW = SPEEDS.indexOf('WIND_5');
const AUTOMATIC = SPEEDS.indexOf('WIND_AUTO');

/** The codes do not grow with the speed; the numbers of pictures and texts do. */
const STRENGTH = {
  WIND_AUTO: 0,
  WIND_6: 1,
  WIND_3: 2,
  WIND_5: 3,
  WIND_2: 4,
  WIND_1: 5,
  WIND_4: 6,
} as const satisfies Record<Speed, number>;

@Injectable({ providedIn: 'root' })
export class WindHandlerService {
  getWindDict(windCode: typeof WIND_CODE, texts: ControlTexts): WindDict {
    return SPEEDS.map((speed) => {
      if (!speed) return undefined;
      const imgIndex = STRENGTH[speed];
      return { windId: windCode[speed], windName: texts[`WIND_NEW${imgIndex}`], imgIndex, isChoose: false };
    });
  }

  /** The speeds that a unit offers, from the weakest to the strongest, then automatic. */
  getWindArray(
    dict: WindDict,
    modbus21: string,
    modbus20: string,
    status: Pick<IuStatusRecord, 'iu30Wind'>,
  ): WindEntry[] {
    const speeds = dict
      .filter((speed, position): speed is WindEntry => !!speed && isSupported(modbus21, position))
      .sort((one, other) => one.imgIndex - other.imgIndex);
    const low = dict[LOW];
    if (low && this.isThirdGearWind(modbus21)) speeds[0] = { ...speeds[0], windName: low.windName };
    const automatic = dict[AUTOMATIC];
    return automatic && this.hasWindAuto(modbus20, status) ? [...speeds, automatic] : speeds;
  }

  /** A unit that runs on automatic keeps the choice, whatever its register says. */
  hasWindAuto(modbus20: string, status: Pick<IuStatusRecord, 'iu30Wind'>): boolean {
    return isSet(modbus20, 11) || sameId(status.iu30Wind, 0);
  }

  /** On a unit with exactly three speeds the weakest is called low instead of super-low. */
  isThirdGearWind(modbus21: string): boolean {
    return [2, 3, 4, 5, 6, 7].filter((position) => isSupported(modbus21, position)).length === 3;
  }
}
