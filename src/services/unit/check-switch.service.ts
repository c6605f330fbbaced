/*
 * Decides which extra functions are usable by comparing the power state that each one needs with
 * the state asked about. CheckExtraFunctionService takes the result as it is while the unit is
 * off, and combines it with the rules of the mode while the unit is on.
 */
import { Injectable, inject } from '@angular/core';
import { Logger } from '../../platform/logger';
import type { ExtraFunction, ExtraFunctionCode } from './extra-function-handler.service';
import { FUNCTION_NEEDS, type RuleSet, type SwitchState } from './extra-function-rules';

@Injectable({ providedIn: 'root' })
export class CheckSwitchService {
  readonly xkqDict = FUNCTION_NEEDS;
  private readonly logger = inject(Logger);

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
    const needed = this[`${ruleSet}Dict`][code];
    if (needed === undefined)
      this.logger.info(`checkSwitchHandler 检查字典错误:${needed},extraFunctionId:${code}`);
    // A code without an entry equals neither state, so it is disabled whether the unit is on or
    // off.
    return needed === state;
  }
}
