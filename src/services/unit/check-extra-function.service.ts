import { Injectable, inject } from '@angular/core';
import { CommonService } from '../common.service';
import { CheckDeviceModeService } from './check-device-mode.service';
import { CheckSwitchService } from './check-switch.service';
import type { ExtraFunction, ExtraFunctionCode } from './extra-function-handler.service';
import { FUNCTION_RULES, type RuleSet } from './extra-function-rules';
import { isSet } from './registers';

/** Lists are never changed in place: every operation returns the new one. */
@Injectable({ providedIn: 'root' })
export class CheckExtraFunctionService {
  readonly xkqDict = FUNCTION_RULES;
  private readonly checkDeviceModeService = inject(CheckDeviceModeService);
  private readonly checkSwitchService = inject(CheckSwitchService);
  private readonly commonService = inject(CommonService);

  /** Enables what may be used now. The dry flag belongs to auto dehumidify, which has no rules of its own. */
  checkExtraFunctionByDeviceMode(
    entries: readonly ExtraFunction[],
    mode: number,
    ruleSet: RuleSet,
    isOn: boolean,
    isDry: boolean,
  ): ExtraFunction[] {
    const state = isOn ? 'bootAvailable' : 'shutdownAvailable';
    const bySwitch = this.checkSwitchService.checkExtraFunBySwitch(state, entries, ruleSet);
    if (!isOn) return bySwitch;
    return this.checkDeviceModeService
      .checkExtraFunctionByDeviceMode(mode, entries, ruleSet, isDry)
      .map((entry, index) => ({ ...entry, enable: entry.enable && bySwitch[index].enable }));
  }

  /** Whether turning on the first function ends the other. */
  hasMutuallyExclusiveRelationship(
    turnedOn: ExtraFunctionCode,
    other: ExtraFunctionCode,
    ruleSet: RuleSet,
  ): boolean {
    return this[`${ruleSet}Dict`][turnedOn].excludes.includes(other);
  }

  /** After the entry at this position was toggled: ends what cannot run beside it. */
  checkXkqExtraFunction(entries: readonly ExtraFunction[], position: number): ExtraFunction[] {
    const { isSelected, additionalId: turnedOn } = entries[position];
    if (!isSelected) return [...entries];
    return deselect(entries, ({ additionalId }) =>
      this.hasMutuallyExclusiveRelationship(turnedOn, additionalId, 'xkq'),
    );
  }

  checkModeChangeCancelSelection(entries: readonly ExtraFunction[]): ExtraFunction[] {
    return deselect(entries, ({ additionalId }) => !!this.xkqDict[additionalId].endsWithMode);
  }

  shutdownCancelFunction(entries: readonly ExtraFunction[]): ExtraFunction[] {
    return deselect(entries, () => true);
  }

  checkTemperatureNotAdjust(entries: readonly ExtraFunction[]): boolean {
    return !!this.temperatureLock(entries);
  }

  checkAirVolumeNotAdjust(entries: readonly ExtraFunction[]): boolean {
    return !!this.windLock(entries);
  }

  /** Says why the temperature cannot be set, while a function keeps the user from it. */
  clickTemperatureAdjust(entries: readonly ExtraFunction[]): void {
    const lock = this.temperatureLock(entries);
    if (lock) this.commonService.showToast(`${lock.additionalName}设定中，温度不可更改`);
  }

  clickAirVolumeAdjust(entries: readonly ExtraFunction[]): void {
    const lock = this.windLock(entries);
    if (lock) this.commonService.showToast(`${lock.additionalName}设定中，风量不可更改`);
  }

  /** Whether the unit is cleaning itself. */
  checkHasAutoCleanStatus(iu36: string | undefined): boolean {
    return isSet(iu36, 8);
  }

  private temperatureLock(entries: readonly ExtraFunction[]): ExtraFunction | undefined {
    return entries.find(
      ({ isSelected, additionalId }) => isSelected && this.xkqDict[additionalId].locksTemperature,
    );
  }

  private windLock(entries: readonly ExtraFunction[]): ExtraFunction | undefined {
    return entries.find(({ isSelected, additionalId }) => isSelected && this.xkqDict[additionalId].locksWind);
  }
}

function deselect(
  entries: readonly ExtraFunction[],
  ends: (entry: ExtraFunction) => boolean,
): ExtraFunction[] {
  return entries.map((entry) => (ends(entry) ? { ...entry, isSelected: false } : entry));
}
