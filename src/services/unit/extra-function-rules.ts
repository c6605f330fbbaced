/*
 * Holds the rules of the extra functions as constant tables keyed by function code or mode number.
 * One table says what a function ends, locks and survives, one what each mode permits, and one
 * which power state a function needs. The checking services expose them as `xkqDict` and do the
 * lookups. While the unit is on, a function has to pass both the mode table and the power table;
 * while it is off, the power table alone decides.
 */
import { ADDITIONAL_CODE, MODE_CODE } from '../../core/codes/device-dictionary';
import type { ExtraFunctionCode } from './extra-function-handler.service';

const {
  ADDITIONAL_SAVE_ENERGY: ECO,
  ADDITIONAL_MUTE: MUTE,
  ADDITIONAL_SLEEP: SLEEP,
  ADDITIONAL_HEALTHY: HEALTH,
  ADDITIONAL_AUX_ELE: AUX_HEAT,
  ADDITIONAL_NO_WIND: WIND_FREE,
  ADDITIONAL_FOREST_WIND: FOREST,
  ADDITIONAL_CLEAN_SELF: CLEAN,
  ADDITIONAL_HUMIDIFICATION: HUMIDIFY,
  ADDITIONAL_STRONG: STRONG,
  ADDITIONAL_GMSJ: STERILISE,
  ADDITIONAL_HUMAN_FEELING2: MOTION,
} = ADDITIONAL_CODE;

/** Units of one kind share a set of rules; so far there is one kind. */
export type RuleSet = 'xkq';

export interface ExtraFunctionRule {
  /** What ends when this function is turned on. */
  excludes: readonly ExtraFunctionCode[];
  /**
   * While the function is selected, the temperature counts as not adjustable, and trying to change
   * it brings up a message naming the function.
   */
  locksTemperature?: boolean;
  locksWind?: boolean;
  /**
   * A change of mode deselects the function. Where this is left out, as for HEALTH, the selection
   * outlasts the change.
   */
  endsWithMode?: boolean;
}

/**
 * Only the row of the function being turned on is read, so two functions that must end each other
 * have to be named in both rows, as ECO and MUTE are. Turning on STRONG beside MOTION ends
 * neither, since neither row names the other.
 */
export const FUNCTION_RULES: Record<ExtraFunctionCode, ExtraFunctionRule> = {
  [ECO]: {
    excludes: [MUTE, SLEEP, AUX_HEAT, WIND_FREE, FOREST, CLEAN, STRONG, STERILISE, MOTION],
    locksTemperature: true,
    locksWind: true,
    endsWithMode: true,
  },
  [MUTE]: {
    excludes: [ECO, SLEEP, WIND_FREE, FOREST, CLEAN, STRONG, STERILISE, MOTION],
    locksWind: true,
    endsWithMode: true,
  },
  [SLEEP]: { excludes: [ECO, MUTE, WIND_FREE, FOREST, CLEAN, STRONG, STERILISE, MOTION], endsWithMode: true },
  [HEALTH]: { excludes: [AUX_HEAT, CLEAN, STERILISE] },
  [AUX_HEAT]: { excludes: [ECO, WIND_FREE, FOREST, CLEAN, STERILISE, MOTION], endsWithMode: true },
  [WIND_FREE]: { excludes: [ECO, MUTE, SLEEP, AUX_HEAT, FOREST, CLEAN, STRONG, STERILISE, MOTION] },
  [FOREST]: {
    excludes: [ECO, MUTE, SLEEP, AUX_HEAT, WIND_FREE, CLEAN, STRONG, STERILISE, MOTION],
    endsWithMode: true,
  },
  [CLEAN]: {
    excludes: [ECO, MUTE, SLEEP, HEALTH, AUX_HEAT, WIND_FREE, FOREST, STRONG, STERILISE, MOTION],
    endsWithMode: true,
  },
  [HUMIDIFY]: { excludes: [] },
  [STRONG]: { excludes: [ECO, MUTE, SLEEP, WIND_FREE, FOREST, CLEAN, STERILISE] },
  [STERILISE]: { excludes: [ECO, MUTE, SLEEP, HEALTH, AUX_HEAT, WIND_FREE, FOREST, CLEAN, STRONG, MOTION] },
  [MOTION]: { excludes: [ECO, MUTE, SLEEP, AUX_HEAT, WIND_FREE, FOREST, CLEAN, STERILISE] },
};

/**
 * Shared by the three dehumidifying modes below. Auto dehumidify reaches it through the dry flag,
 * which makes the lookup use MODE_WET instead of the unit's own mode.
 */
const DRY: readonly ExtraFunctionCode[] = [ECO, MUTE, SLEEP, HEALTH, WIND_FREE, CLEAN, STERILISE, MOTION];

/** What may be used in a mode. A mode that is missing allows nothing. */
export const FUNCTIONS_OF_MODE: Partial<Record<number, readonly ExtraFunctionCode[]>> = {
  [MODE_CODE.MODE_AUTO]: [HEALTH, CLEAN, STERILISE, MOTION],
  [MODE_CODE.MODE_COLD]: [ECO, MUTE, SLEEP, HEALTH, WIND_FREE, FOREST, CLEAN, STRONG, STERILISE, MOTION],
  [MODE_CODE.MODE_WET]: DRY,
  [MODE_CODE.MODE_WIND]: [MUTE, HEALTH, WIND_FREE, CLEAN, STERILISE, MOTION],
  [MODE_CODE.MODE_HOT]: [ECO, MUTE, SLEEP, HEALTH, AUX_HEAT, WIND_FREE, CLEAN, STRONG, STERILISE, MOTION],
  [MODE_CODE.MODE_DRY_WET]: DRY,
  [MODE_CODE.MODE_STRONG_WET]: DRY,
};

/**
 * These names are compared as they stand with the state that CheckExtraFunctionService derives
 * from whether the unit is on.
 */
export type SwitchState = 'bootAvailable' | 'shutdownAvailable';

/** Whether a function works while the unit is on or while it is off; none does both. */
export const FUNCTION_NEEDS: Record<ExtraFunctionCode, SwitchState> = {
  [ECO]: 'bootAvailable',
  [MUTE]: 'bootAvailable',
  [SLEEP]: 'bootAvailable',
  [HEALTH]: 'bootAvailable',
  [AUX_HEAT]: 'bootAvailable',
  [WIND_FREE]: 'bootAvailable',
  [FOREST]: 'bootAvailable',
  [CLEAN]: 'shutdownAvailable',
  [HUMIDIFY]: 'bootAvailable',
  [STRONG]: 'bootAvailable',
  [STERILISE]: 'shutdownAvailable',
  [MOTION]: 'bootAvailable',
};
