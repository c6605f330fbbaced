import { Injectable } from '@angular/core';
import type { ExtraFunction, ExtraFunctionCode } from './extra-function-handler.service';
import type { RuleSet } from './extra-function-rules';

@Injectable({ providedIn: 'root' })
export class CheckAlertService {
  /** The functions that are not switched without an alert: none so far. */
  readonly xkqDict: Partial<Record<ExtraFunctionCode, boolean>> = {};

  checkAlertByExtraFunctionId(code: ExtraFunctionCode, ruleSet: RuleSet): boolean {
    return this[`${ruleSet}Dict`][code] ?? false;
  }

  /** Ends the selection of the functions that need an alert first. */
  checkAlertByExtraFuncArray(entries: readonly ExtraFunction[], ruleSet: RuleSet): ExtraFunction[] {
    return entries.map((entry) =>
      this.checkAlertByExtraFunctionId(entry.additionalId, ruleSet) ? { ...entry, isSelected: false } : entry,
    );
  }
}
