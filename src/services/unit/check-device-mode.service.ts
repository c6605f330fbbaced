import { Injectable } from '@angular/core';
import { MODE_CODE } from '../../core/codes/device-dictionary';
import type { ExtraFunction, ExtraFunctionCode } from './extra-function-handler.service';
import { FUNCTIONS_OF_MODE, type RuleSet } from './extra-function-rules';

@Injectable({ providedIn: 'root' })
export class CheckDeviceModeService {
  readonly xkqDict = FUNCTIONS_OF_MODE;

  /** Enables what may be used in this mode. With the dry flag the rules of dry hold, whatever the mode. */
  checkExtraFunctionByDeviceMode(
    mode: number,
    entries: readonly ExtraFunction[],
    ruleSet: RuleSet,
    isDry: boolean,
  ): ExtraFunction[] {
    return entries.map((entry) => ({
      ...entry,
      enable: this.hasMutuallyExclusiveRelationship(mode, entry.additionalId, ruleSet, isDry),
    }));
  }

  /** Despite its name: whether the function may be used in the mode. */
  hasMutuallyExclusiveRelationship(
    mode: number,
    code: ExtraFunctionCode,
    ruleSet: RuleSet,
    isDry: boolean,
  ): boolean {
    return this[`${ruleSet}Dict`][isDry ? MODE_CODE.MODE_WET : mode]?.includes(code) ?? false;
  }
}
