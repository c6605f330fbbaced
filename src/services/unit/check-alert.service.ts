/*
 * Looks up whether an extra function has to wait for an alert, and ends the selection of those
 * that do in a list of functions. The list check asks the single lookup about each entry; it
 * copies an entry whose selection it ends and passes the others on as the same objects.
 */
import { Injectable } from '@angular/core';
import { ADDITIONAL_CODE } from '../../core/codes/device-dictionary';
import type { ExtraFunction, ExtraFunctionCode } from './extra-function-handler.service';
import type { RuleSet } from './extra-function-rules';

@Injectable({ providedIn: 'root' })
export class CheckAlertService {
  /** Whether a function is switched only after an alert: none is so far. */
  readonly xkqDict: Partial<Record<ExtraFunctionCode, boolean>> = {
    [ADDITIONAL_CODE.ADDITIONAL_SAVE_ENERGY]: false,
    [ADDITIONAL_CODE.ADDITIONAL_MUTE]: false,
    [ADDITIONAL_CODE.ADDITIONAL_SLEEP]: false,
    [ADDITIONAL_CODE.ADDITIONAL_HEALTHY]: false,
    [ADDITIONAL_CODE.ADDITIONAL_FOREST_WIND]: false,
    [ADDITIONAL_CODE.ADDITIONAL_CLEAN_SELF]: false,
    [ADDITIONAL_CODE.ADDITIONAL_HUMAN_FEELING2]: false,
  };

  checkAlertByExtraFunctionId(code: ExtraFunctionCode, ruleSet: RuleSet): boolean {
    // The rule set's name picks the table, 'xkq' giving `xkqDict`, so a further rule set needs a
    // field named in the same way.
    const needsAlert = this[`${ruleSet}Dict`][code];
    // False is a valid answer; only a missing entry is logged, and it then counts as needing no
    // alert.
    if (needsAlert === undefined)
      console.error(`The alerts of "${ruleSet}" lack the extra function ${code}.`);
    return needsAlert ?? false;
  }

  /** Ends the selection of the functions that need an alert first. */
  checkAlertByExtraFuncArray(entries: readonly ExtraFunction[], ruleSet: RuleSet): ExtraFunction[] {
    return entries.map((entry) =>
      this.checkAlertByExtraFunctionId(entry.additionalId, ruleSet) ? { ...entry, isSelected: false } : entry,
    );
  }
}
