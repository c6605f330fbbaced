import { Injectable } from '@angular/core';
import { MODE_CODE } from '../../core/codes/device-dictionary';
import type { IuControlJson } from '../../core/records/command';
import type { ControlTexts } from './control-texts';
import { isSet } from './registers';

export type WindDirectionAlias = 'windUpAndDown' | 'windLeftAndRight' | 'airSupply3D';

/** A way of directing the air, shown as a tab. */
export interface WindDirection {
  alias: WindDirectionAlias;
  /** A whole translation key. */
  name: string;
  icon: string;
  isSelect: boolean;
  disabled: boolean;
}

export type GearAlias = 'gear1' | 'gear2' | 'gear3' | 'gear4' | 'gear5' | 'gear6' | 'gear7' | 'auto';

/** A position of a louvre. */
export interface WindshieldGear {
  name: keyof ControlTexts;
  icon: string;
  /** What units report and commands carry for this position. */
  classNameIndex: string;
  isSelect: boolean;
}

/** How many louvres blow up and down, and left and right, in the unit's own code. */
export type LouvrePair = readonly [upAndDown: number, leftAndRight: number];

export type LouvreModel = 'fourDirections0' | 'fourDirections' | 'oneDirections';

const DIRECTIONS: Record<WindDirectionAlias, { name: `CONTROL.${keyof ControlTexts}`; icon: string }> = {
  windUpAndDown: { name: 'CONTROL.UP_DOWN_WIND', icon: 'icon_baffle_up_down' },
  windLeftAndRight: { name: 'CONTROL.LEFT_RIGHT_WIND', icon: 'icon_baffle_left_right' },
  airSupply3D: { name: 'CONTROL.SPECIAL_FUNCTION_12', icon: 'icon_additional_3d' },
};

const DIRECTIONS_OF_MODEL: Record<LouvreModel, readonly WindDirectionAlias[]> = {
  fourDirections0: ['windUpAndDown'],
  fourDirections: ['windUpAndDown'],
  oneDirections: ['windUpAndDown', 'windLeftAndRight', 'airSupply3D'],
};

const GEARS: Record<GearAlias, { name: keyof ControlTexts; value: string }> = {
  gear1: { name: 'FIRST_GEAR', value: '1' },
  gear2: { name: 'SECOND_GEAR', value: '2' },
  gear3: { name: 'THIRD_GEAR', value: '3' },
  gear4: { name: 'FOURTH_GEAR', value: '4' },
  gear5: { name: 'FIFTH_GEAR', value: '5' },
  gear6: { name: 'SIXTH_GEAR', value: '6' },
  gear7: { name: 'SEVENTH_GEAR', value: '7' },
  auto: { name: 'AUTOMATIC', value: '0' },
};

const ALL_GEARS: readonly GearAlias[] = [
  'gear1',
  'gear2',
  'gear3',
  'gear4',
  'gear5',
  'gear6',
  'gear7',
  'auto',
];
/** Without the two positions that only heat and fan have. */
const UPPER_GEARS: readonly GearAlias[] = ['gear1', 'gear2', 'gear3', 'gear4', 'gear5', 'auto'];

/** Lists are never changed in place: every operation returns the new one. */
@Injectable({ providedIn: 'root' })
export class WindDirectionHandlerService {
  /** The louvres of a unit; nothing when it has none, or a pair that no model has. */
  analysisOfWindDeflector(modbus20: string): LouvrePair | undefined {
    if (!isSet(modbus20, 15)) return undefined;
    const pair = [Number(modbus20.slice(2, 4)), Number(modbus20.slice(0, 2))] as const;
    return this.getMachineFunction(pair) && pair;
  }

  getMachineFunction([upAndDown, leftAndRight]: LouvrePair): LouvreModel | undefined {
    if (upAndDown === 1) return leftAndRight === 1 ? 'oneDirections' : 'fourDirections';
    if (upAndDown === 0 && leftAndRight === 0) return 'fourDirections0';
    console.warn('未知导风板 机型', upAndDown, leftAndRight);
    return undefined;
  }

  createWindDirectionMode(model: LouvreModel): WindDirection[] {
    return DIRECTIONS_OF_MODEL[model].map((alias) => {
      const { name, icon } = DIRECTIONS[alias];
      return { alias, name, icon, isSelect: false, disabled: false };
    });
  }

  /** Selects this direction alone, or none. */
  setWindDirectionMode(
    alias: WindDirectionAlias,
    isOn: boolean,
    directions: readonly WindDirection[],
  ): WindDirection[] {
    return directions.map((direction) => ({ ...direction, isSelect: isOn && direction.alias === alias }));
  }

  getCurrentWindDirectionMode(directions: readonly WindDirection[]): WindDirectionAlias | undefined {
    return directions.find(({ isSelect }) => isSelect)?.alias;
  }

  checkWindDirectionModeByOnoff(isOn: boolean, directions: readonly WindDirection[]): WindDirection[] {
    return directions.map((direction) => ({ ...direction, disabled: !isOn }));
  }

  createWindshieldMode(gears: readonly GearAlias[]): WindshieldGear[] {
    return gears.map((gear) => {
      const { name, value } = GEARS[gear];
      const icon = gear === 'auto' ? 'icon_baffle_auto' : `icon_baffle_direction_${value}`;
      return { name, icon, classNameIndex: value, isSelect: false };
    });
  }

  createUpAndDownWindshieldModeByDeviceMode(mode: number): readonly GearAlias[] {
    return mode === MODE_CODE.MODE_HOT || mode === MODE_CODE.MODE_WIND ? ALL_GEARS : UPPER_GEARS;
  }

  createLeftAndRightWindshieldMode(model: LouvreModel): WindshieldGear[] {
    return model === 'oneDirections' ? this.createWindshieldMode(ALL_GEARS) : [];
  }

  /**
   * The up and down positions for a new mode. The chosen one is kept, or the nearest that the mode has; its index goes
   * into the page.
   */
  checkWindshieldModeByDeviceMode(
    mode: number,
    gears: WindshieldGear[],
    index: number,
    page: { windUpAndDownBoardIndex: number },
  ): WindshieldGear[] {
    const newGears = this.createWindshieldMode(this.createUpAndDownWindshieldModeByDeviceMode(mode));
    if (newGears.length === gears.length) return gears;
    const automatic = newGears.length - 1;
    const newIndex = index === gears.length - 1 ? automatic : Math.min(index, automatic - 1);
    newGears[newIndex].isSelect = true;
    page.windUpAndDownBoardIndex = newIndex;
    return newGears;
  }

  /** The louvre fields of a command; a louvre without a chosen position has none. */
  buildPostValue(
    model: LouvreModel,
    directions: readonly WindDirection[],
    upAndDown: readonly WindshieldGear[],
    leftAndRight: readonly WindshieldGear[],
  ): Pick<IuControlJson, 'adCtrl1' | 'adCtrl2'> {
    if (this.checkHasAirSupply3D(directions)) return { adCtrl1: '0', adCtrl2: '0' };
    const adCtrl1 = upAndDown.find(({ isSelect }) => isSelect)?.classNameIndex;
    const adCtrl2 = leftAndRight.find(({ isSelect }) => isSelect)?.classNameIndex;
    return model === 'oneDirections' ? { adCtrl1, adCtrl2 } : { adCtrl1 };
  }

  hasAirSupply3DByIu36(iu36: string | undefined): boolean {
    return isSet(iu36, 3);
  }

  /** The 3D direction while it is selected. */
  checkHasAirSupply3D(directions: readonly WindDirection[]): WindDirection | undefined {
    return directions.find(({ alias, isSelect }) => alias === 'airSupply3D' && isSelect);
  }
}
