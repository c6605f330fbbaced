/*
 * Combines a unit's own limits with the offsets from its registers into the span for one mode.
 * Callers work out the range first and then fit a temperature into it; the step depends on
 * neither.
 */
import { MODE_CODE } from '../../core/codes/device-dictionary';
import { sameId } from '../../core/ids';
import { clamp } from '../../core/numbers';
import type { IuFunctionRecord } from '../../core/records/unit';
import { unitLimits } from './registers';

export interface TemperatureRange {
  minTemp: number;
  maxTemp: number;
}

type Limits = Pick<IuFunctionRecord, 'coldMin' | 'coldMax' | 'heatMin' | 'heatMax' | 'modbus5766'>;

/** The temperatures that can be set in a mode. */
export function temperatureRange(mode: number, unit: Limits): TemperatureRange {
  const { codeAdd, heatLess } = unitLimits(unit.modbus5766);
  switch (mode) {
    case MODE_CODE.MODE_HOT:
      return { minTemp: unit.heatMin, maxTemp: unit.heatMax - heatLess };
    // Spans heating's lowest to cooling's highest, without either offset.
    case MODE_CODE.MODE_AUTO:
      return { minTemp: unit.heatMin, maxTemp: unit.coldMax };
    default:
      // Heat supply (10) lands here too: `coldMin` 16 with `codeAdd` 2 starts at 18.
      return { minTemp: unit.coldMin + codeAdd, maxTemp: unit.coldMax };
  }
}

/** The nearest temperature that the range allows. */
export function fitTemperature(temp: number, { minTemp, maxTemp }: TemperatureRange): number {
  return clamp(temp, minTemp, maxTemp);
}

export function temperatureStep(unit: Pick<IuFunctionRecord, 'halfSupport'>): number {
  return sameId(unit.halfSupport, 1) ? 0.5 : 1;
}
