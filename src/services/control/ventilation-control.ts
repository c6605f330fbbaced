/*
 * Fills in what UnitControl leaves open for a ventilation unit: the modes it offers, derived from
 * `modbus22` and following the loaded record, and the choice of one, which is only staged until
 * `controlAir` sends it.
 */
import { Injectable, computed, inject } from '@angular/core';
import { MODE_CODE } from '../../core/codes/device-dictionary';
import { DeviceModeHandlerService } from '../unit/device-mode-handler.service';
import { UnitControl } from './unit-control';

/** A full-heat ventilation unit: power, ventilation mode and fan speed. */
@Injectable()
export class VentilationControl extends UnitControl {
  private readonly deviceModeHandlerService = inject(DeviceModeHandlerService);

  readonly modeArray = computed(() =>
    this.deviceModeHandlerService.getFullHeatModeDict(MODE_CODE, this.texts, this.iuFunction().modbus22),
  );

  switchModel(index: number): void {
    this.stage({ mode: this.modeArray()[index].modeId });
  }
}
