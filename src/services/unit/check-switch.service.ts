import { Injectable } from '@angular/core';
import type { ExtraFunction, ExtraFunctionCode } from './extra-function-handler.service';
import { FUNCTION_NEEDS, type RuleSet, type SwitchState } from './extra-function-rules';

@Injectable({ providedIn: 'root' })
export class CheckSwitchService {
  readonly xkqDict = FUNCTION_NEEDS;

  /** Enables what may be used while the unit is on, or while it is off. */
  checkExtraFunBySwitch(
    state: SwitchState,
    entries: readonly ExtraFunction[],
    ruleSet: RuleSet,
  ): ExtraFunction[] {
    return entries.map((entry) => ({
      ...entry,
      enable: this.checkSwitchHandler(state, entry.additionalId, ruleSet),
    }));
  }

  checkSwitchHandler(state: SwitchState, code: ExtraFunctionCode, ruleSet: RuleSet): boolean {
    return this[`${ruleSet}Dict`][code] === state;
  }
}
