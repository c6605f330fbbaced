import { Injectable, computed, inject } from '@angular/core';
import { MODE_CODE } from '../../core/codes/device-dictionary';
import { DeviceModeHandlerService } from '../unit/device-mode-handler.service';
import { UnitControl, needsHeating } from './unit-control';

/** A full-heat ventilation unit: power, ventilation mode and fan speed. */
@Injectable()
export class VentilationControl extends UnitControl {
  private readonly deviceModeHandlerService = inject(DeviceModeHandlerService);

  readonly modeArray = computed(() =>
    this.deviceModeHandlerService.getFullHeatModeDict(MODE_CODE, this.texts, this.iuFunction().modbus22),
  );

  /** Whether a finger may choose this mode. The numbers that mean auto and heat elsewhere count here as well. */
  mayChoose(index: number): boolean {
    const isRefused =
      this.limits().isSingleCold && !this.faultFlag() && needsHeating(this.modeArray()[index].modeId);
    if (isRefused) this.tell('MODE_IS_SINGLE_COLD');
    return !isRefused;
  }

  switchModel(index: number): void {
    this.stage({ mode: this.modeArray()[index].modeId });
  }
}
